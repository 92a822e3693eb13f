/*
 * Runs the buttons over the map and decides when each may be seen. InitButtons connects them;
 * afterwards changes of the player's data, UpdateMainUIViewState and the war's countdown lead to a
 * new check. All of these go through SetButtonActive, which joins the caller's wish with the rule
 * in MayShow, so a caller can hide a button but can't show one against its rule.
 * UpdateCrossServerInfo names the kingdom while the player is abroad, and UpdateReturnHomeBtn
 * turns the arrow towards the castle.
 */
using System.Globalization;

namespace Crownmere;

/// <remarks>The buttons over the map, whose kingdom it shows, and the way home.</remarks>
public sealed partial class UIWorldMap
{
    /// <summary>
    /// The first three are names of widgets and of features at once, so they must match both the
    /// layout and what IsOpen asks for. FindMonster is only a widget and borrows the feature of
    /// Search.
    /// </summary>
    const string Search = "SEARCH", Map = "MAP", War = "CROSS_TIME", FindMonster = "FindMonster";

    static readonly string[] s_rightButtons = [Map, Search, War];

    public override void OnEscape() => UICloudLoading.Show(true, static _ => UIMainCity.Show());

    public void UpdateCrossServerInfo()
    {
        var (isAway, k) = (WorldMap.IsAbroad, Player.GetInt("k"));
        xSubObject("CrossInfo").SetActive(isAway);
        if (isAway)
        {
            // Home is wherever the lord came from, even while his castle stands elsewhere.
            var isHome = GlobalManager.SELF_IN_ANCIENT && k == WorldMap.GetSourceKidInAncient()
                || CrossWar.IsJoinCrossWar() && k == CrossWarController.GetPreKid();
            var (color, text) = isHome ? (Tints.Link, "mainTips_browse_kingdom_1") : (Tints.Worse, "Maincity_283");
            xLabel("CrossServerDes").SetText($"{color}{Localization.Get(text)} K:{k}[-]");
        }
        UpdateRightBtn();
    }

    /// <summary>Shows or hides one of the buttons by the rules of its own.</summary>
    public void SetButtonActive(string btnName, bool show = true) =>
        Optional<Widget>(btnName)?.gameObject.SetActive(show && MayShow(btnName));

    void InitButtons()
    {
        foreach (var id in s_rightButtons)
            xWidget<UIFunctionButton>(id).SetButton(id);
        xButton("goTo").SetListener(_ => UIWorldMapGoTo.Show(CurPos));
        xButton("bookmarks").SetListener(static _ => UIBookMarkShow.Show());
        xButton(FindMonster).SetListener(static _ => UIFunctionButton.OpenWindow(Search, null));
        m_returnHomeBtn.SetListener(_ =>
        {
            // Read at the tap and not when the listener is set, so that the way leads to where the
            // castle stands now.
            var player = GlobalManager.main_actor.GetZemPropController();
            OnScrollTo(player.x, player.y);
            // Fired without a position, which makes XMapResource drop the last search.
            PlayerEvents.FireEvent(CommonEventName.FindResGrid);
        });
        // MayShow reads info.firstKillNpc, so a change of it must run the rules again.
        foreach (var path in (string[])["crossWarView", "info.firstKillNpc"])
            Player.SetPropertyChangeEventListener(path, this, _ => UpdateRightBtn());
        PlayerEvents.SetEventListener(CommonEventName.UpdateMainUIViewState, this, OnUpdateMainUIViewState);
    }

    void UpdateRightBtn()
    {
        foreach (var id in s_rightButtons)
            SetButtonActive(id);
        SetButtonActive(FindMonster);
        CountToWar();
        // Comes last, when it is settled which buttons show, so that the grid arranges the right
        // ones.
        xWidget<UIGridEx>("ContainerRigntBox").Reposition(); // sic
    }

    /// <summary>
    /// The war's button shows from GetPreTime to GetEndTime, both included, thus also before the
    /// opening. Names without a rule yield true, so for them the caller alone decides.
    /// </summary>
    bool MayShow(string button) => button switch
    {
        Search => IsOpen(Search) && !WorldMap.IsAbroad && !GlobalManager.is_mine_war_map,
        // For those who have never beaten one.
        FindMonster => IsOpen(Search) && Player.GetBool("info.firstKillNpc"),
        War => IsOpen(Search) && !GlobalManager.is_mine_war_map && CrossWarController.GetPreTime() <= Now
            && Now <= CrossWarController.GetEndTime(),
        Map => IsOpen(Map) && !GlobalManager.is_mine_war_map,
        _ => true,
    };

    static bool IsOpen(string feature) => FeatureDoors.Leads(feature) && Features.CheckFeatureIsUnlock(feature);

    /// <summary>Below the button of the war stands how long it is until it begins, or ends.</summary>
    void CountToWar()
    {
        // With the opening at 100 and the end at 300, 60 are left at 40, and 200 at 100. The
        // callback leads back here through UpdateRightBtn, so the count to the end can follow the
        // one to the opening.
        var left = (Now < CrossWarController.GetOpenTime() ? CrossWarController.GetOpenTime() : CrossWarController.GetEndTime()) - Now;
        xWidget<UIFunctionButton>(War).SetActiveTime(left, UpdateRightBtn);
    }

    void OnUpdateMainUIViewState(XEvent e)
    {
        if (e.ps.GetBool("close_build_rect"))
            m_mapScoller.CloseBuildRect();
        // Sides that the event doesn't mention count as shown, subject to the rules.
        SetButtonActive(FindMonster, e.ps.GetBool("left", true));
        foreach (var id in s_rightButtons)
            SetButtonActive(id, e.ps.GetBool("right", true));
        xWidget<UIGridEx>("ContainerRigntBox").Reposition(); // sic
    }

    /// <summary>An arrow points to the castle, and says how far it is.</summary>
    void UpdateReturnHomeBtn()
    {
        var player = GlobalManager.main_actor.GetZemPropController();
        var distance = XUtil.GetCastleDistance(player.x, player.y, m_mapScoller.centerX, m_mapScoller.centerY);
        // The distance is text, so zero is written the same way to compare them: "0.0", or "0,0"
        // in cultures with a comma. If GetCastleDistance changes its format, this must follow, or
        // the arrow would show even at the castle.
        var isAway = !WorldMap.IsAbroad && distance != 0.ToString("F1", CultureInfo.CurrentCulture);
        m_returnHomeBtn.SetActive(isAway);
        if (!isAway)
            return;
        // The castle's place on the map plus the map's own shift gives its direction from the
        // origin of the map's parent.
        var way = MapMgr.instance.MapItemWorldCoordToLocalPos(player.x, player.y)
            + new Vector2(m_mapNode.LocalPosition.X, m_mapNode.LocalPosition.Y);
        // Atan2 gives radians, turned into degrees here: a way of (50, 50) makes 45, and (0, -50)
        // makes -90. At 0 the castle lies to the right.
        m_returnHomeBtnArow.LocalAngles = new(0, 0, MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        xLabel("returnHome/distance").SetText(distance + "km");
    }
}
