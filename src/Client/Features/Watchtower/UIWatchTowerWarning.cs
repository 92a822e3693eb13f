/*
 * Lists the marches that are still on their way, and lets the player ignore their alarm singly or
 * all at once. Show first fetches the log from the server, then goes to the building and opens the
 * screen, so Refresh can draw from the player's stored data. StatusChange, the lord's guide and
 * each finished countdown lead back to Refresh. The ignored ids live in WatchTowerController,
 * which fires StatusChange when they change, so a click on an ignore button redraws the list by
 * that way and not directly.
 */
namespace Crownmere;

/// <summary>The watchtower's own screen: who marches on the city, and what can be done before they arrive.</summary>
public sealed class UIWatchTowerWarning : BuildingScreen
{
    /// <summary>From this level on the tower tells when they arrive.</summary>
    const int TimeLevel = 9;

    const int RowHeight = 126;

    /// <param name="build_idu">The watchtower's place.</param>
    /// <param name="back_world_pos">Where on the map the player comes from.</param>
    /// <param name="is_need_back_world">He returns there when the screen closes.</param>
    public static void Show(string build_idu, Vector2 back_world_pos = default, bool is_need_back_world = false) =>
        WatchTower.GetArmyInfoLog(_ =>
            CityLinks.MoveTo(build_idu, () => CityLinks.CloseUp(build_idu, 0, () => UIMgr.instance.ShowUI("WatchTowerWarningUI",
                JsonTree.Create("build_idu", build_idu, "x", (int)back_world_pos.X, "y", (int)back_world_pos.Y,
                    "is_need_back_world", is_need_back_world)))));

    /// <summary>What a watchtower of a level tells of those who come, as a text key.</summary>
    public static string EffectOf(int level) => ZemCityController.GetBuildingCfg("B13", level)?.GetString("extra_effect") ?? "";

    public override void OnStart()
    {
        UIMgr.instance.eventService.SetEventListener(WatchTowerController.StatusChange, this, OnNews);
        xButton("DetailBtn").SetListener(static _ => UIWatchTowerWarningColor.Show());
        xButton("btn_B31").SetListener(static _ => UIRefugeBuildingInfo.Show(City.GetBuildIduById(EnumBuildName.Soldiers_Cave)));
        xButton("btn_INCREASE").SetListener(static _ => UICastleBuildingIncrease.Show());
        xButton("btn_Genius").SetListener(static _ => UILordTech.Show(""));
        PlayerEvents.SetEventListener(CommonEventName.CloseUI, this, OnClosed);
        Guide.SetEventListener("lord.genius", this, OnNews);
    }

    /// <summary>
    /// Refresh needs m_build_idu for the tower's level, and this class doesn't set it, so the base
    /// call stays first.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Refresh();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // Both must hold: the screen is really left, and Show was told to lead back. The place
        // comes from the whole numbers that Show stored in the view data.
        if (IsLeft && viewData!.GetBool("is_need_back_world"))
            UIWorldMap.ShowAndMove(viewData!.GetInt("x"), viewData!.GetInt("y"), isShowArrowToPos: false, k: Lord.k);
    }

    protected override void Refresh()
    {
        var (level, log) = (City.GetBuildLvByIdu(m_build_idu), WatchTowerController.Coming);
        xLabel("EffectLabel").SetTextKey(EffectOf(level));
        xSubObject("AssaulterList").SetActive(true);
        xWidget<XList>("AssaulterList").Fill(log, (row, march) => Fill(row, march, level));
        // Three marches ask for 3 * 126 = 378. With none, the frame keeps room for the tip that
        // takes the list's place.
        xSubObject("frame").FitTo(xWidget<ScrollView>("AssaulterList"), log.Count > 0 ? log.Count * RowHeight : EmptyState.Room);
        xSubObject("AssaulterList").SetActive(log.Count > 0);
        xWidget<EmptyState>("AssaulterTip").Show(log.Count == 0);
        // Hands over just the ids listed now, so the button for all doesn't touch a march that
        // comes in later.
        ShowIgnoreAll([.. log.Select(static march => march.GetString("marching_id"))]);
    }

    void OnNews(XEvent e)
    {
        if (IsActive())
            Refresh();
    }

    /// <summary>The city shows the watchtower again after the refuge.</summary>
    void OnClosed(XEvent e)
    {
        // CloseUI is fired for other screens too, so the name is checked before the city turns
        // back to the tower.
        if (IsActive() && e.ps.GetString("uiName") == "RefugeBuildingInfoUI")
            CityLinks.CloseUp(m_build_idu, 0, static () => { });
    }

    void Fill(GameObject row, JsonTree march, int level)
    {
        var id = march.GetString("marching_id");
        var type = march.GetInt("type");
        var left = march.GetInt("offensive.end_time") - Now;
        ZemCityController.GetassaultTypeIcon(type, out var icon, out var text, out _);
        row.GetWidget<Sprite>("AssaultTypeIcon").SetSpriteName(icon);
        // Wave 0 is a rebel wave as well; only a missing or negative number falls through to the
        // usual name of the type.
        row.GetWidget<Label>("AssaultTypeName").SetText(march.GetInt("offensive.rebel", -1) is >= 0 and var wave
            ? $"{Localization.Get("word_traitor")} ({Localization.Get("word_wave", wave)})" : Localization.Get(text));
        // Passes the id and not the march, as the log may have changed by the time of the click.
        row.GetElement("ViewBtn").SetListener(_ => UIWatchTowerFunction.Show(id));
        // Advice and time exclude each other: at level 8 an attack shows the advice, at level 9
        // each march shows its bar and countdown instead.
        row.GetElement("Advice").SetActive(level < TimeLevel && type == (int)WatchTowerController.WatchTowerType.BE_ATK);
        row.GetElement("TimeProgress").SetActive(level >= TimeLevel);
        if (level >= TimeLevel)
        {
            row.GetWidget<XProgressSlideBar>("ProgressBar").StartProgress(left,
                march.GetInt("offensive.end_time") - march.GetInt("time"), false);
            // When the time is up, Coming no longer holds this march, so Refresh drops its row.
            row.GetWidget<XCountdown>("time").StartCountdown(left, Refresh);
        }
        var isIgnored = WatchTower.IsIgnoreAttackAlert(id);
        row.GetWidget<Label>("Ignore/Label").SetTextKey(isIgnored ? "word_heed" : "word_ignore");
        // The click does the opposite of what the row showed when it was filled. The redraw after
        // it sets a new listener with the new state.
        row.GetElement("Ignore").SetListener(_ => Ignore([id], !isIgnored, "one"));
    }

    void ShowIgnoreAll(List<string> ids)
    {
        // One march that isn't ignored is enough to offer "ignore all"; with two of three ignored,
        // the click adds the third. TrueForAll is also true for an empty list, but then the button
        // is hidden.
        var isAllIgnored = ids.TrueForAll(WatchTower.IsIgnoreAttackAlert);
        xSubObject("IgnoreAllBtn").SetActive(ids.Count > 0);
        xLabel("IgnoreAllBtn/Label").SetTextKey(isAllIgnored ? "word_ignoreCancel" : "word_ignoreAll");
        xSubObject("IgnoreAllBtn").SetListener(_ => Ignore(ids, !isAllIgnored, "all"));
        var boons = Buffs.GetCityBuffCount();
        xSubObject("btn_INCREASE/point").SetActive(boons > 0);
        xLabel("btn_INCREASE/point/Label").SetInt(boons);
        xSubObject("btn_Genius").SetGuidePoint(Guide.IsNeedHandle("lord.genius"));
        xSubObject("BottomContainer").LayRow();
    }

    static void Ignore(List<string> ids, bool isIgnored, string howMany)
    {
        // Ids that are already in the wanted state change nothing, and if none changes, no
        // StatusChange is fired. The message appears in either case.
        if (isIgnored)
            WatchTower.AddAllIgnore(ids);
        else
            WatchTower.RemoveAllIgnore(ids);
        // Builds the text key from both parts, such as "msg_ignoreCancel_all".
        UIMgr.instance.ShowMessage((isIgnored ? "msg_ignore_" : "msg_ignoreCancel_") + howMany);
    }
}
