/*
 * Lists rallies from WorldMap.massDic whose attacker or victim, depending on the tab, belongs to
 * the given alliance. Choosing a tab draws what is known and then asks the server for news;
 * "update_rally_num" draws again a frame later. Fill draws each row with the help of RallyView,
 * and pressing a row goes through Open, which picks the page that suits the target.
 */
namespace Crownmere;

/// <summary>All rallies that concern the player's alliance: its own, and those against it.</summary>
public sealed class UIStrongestUnionWarInfo : XUI
{
    const string Attacks = "Atk", Defence = "Defense";

    const int RowHeight = 186;

    public UIStrongestUnionWarInfo() => (m_modal, m_audience) = (MODAL_TYPE.MODAL_WITH_DARK, AUDIENCE.MEMBERS);

    string gid => viewData!.GetString("gid");

    UIToggleEx Tabs => xWidget<UIToggleEx>("WarToggle");

    /// <summary>
    /// Every tab but the defence one counts as attack, and so does having no tab yet.
    /// </summary>
    bool IsOurs => Tabs.currentTab?.gameObject.Name != Defence;

    /// <param name="gid">The player's alliance.</param>
    public static void Show(string gid) => UIMgr.instance.ShowUI("StrongestUnionWarInfoUI", JsonTree.Create("gid", gid));

    /// <summary>Opens it for whoever has an alliance.</summary>
    public static void ShowOwn()
    {
        if (Alliance.isJoinUnion)
            Show(Alliance.gid);
        else
            UIMgr.instance.ShowMessage("msg_join_Clan");
    }

    public override void OnStart()
    {
        PlayerEvents.SetEventListener("update_rally_num", this, OnRallies);
        xWidget<EmptyState>("TipsLbl").SetNext(() =>
        {
            CloseUI();
            UIWorldMap.openSearchResByCloud(EnumKingdom.TYPE_NEST);
        });
    }

    public override void OnShow(XEvent e)
    {
        // The listener is set before the tab is chosen, because choosing it is what this method
        // relies on to fill the page.
        Tabs.SetListener(() =>
        {
            Refresh();
            WorldMap.SendMsgMassGroupReq();
        });
        Tabs.SetTab(Attacks, true);
    }

    protected override void Refresh()
    {
        Tabs.gameObject.GetElement(Attacks).SetGuideCount(WorldMap.rallyList.Count);
        Tabs.gameObject.GetElement(Defence).SetGuideCount(WorldMap.beRallyList.Count);
        // The tab picks the path, "publisher.gId" or "beAttack.gId", which is compared with the
        // alliance the page was opened for.
        var rallies = WorldMap.massDic.Values.Where(rally => rally.GetString((IsOurs ? "publisher" : "beAttack") + ".gId") == gid).ToList();
        // The list is on while it is filled and fitted, and goes off again below if it has no
        // rows.
        xSubObject("list").SetActive(true);
        xWidget<XList>("list").Fill(rallies, Fill);
        xLabel("noRallies").SetTextKey(IsOurs ? "Maincity_492" : "Maincity_493");
        xWidget<EmptyState>("TipsLbl").Show(rallies.Count == 0);
        // Three rallies ask for a height of 558. With none, the height is 0 and the room for the
        // empty state is added instead.
        topFrame!.FitTo(xWidget<ScrollView>("list"), rallies.Count * RowHeight, rallies.Count > 0 ? 0 : EmptyState.RoomWithStep);
        xSubObject("list").SetActive(rallies.Count > 0);
    }

    void OnRallies(XEvent e) => NextFrame(_ =>
    {
        // The page may have closed during the frame that was waited.
        if (IsActive())
            Refresh();
    });

    void Fill(GameObject row, JsonTree rally)
    {
        var (leader, victim) = (rally.GetSubJsonTree("publisher")!, rally.GetSubJsonTree("beAttack")!);
        row.Name = rally.GetString("massId");
        RallyView.ShowSide(row.GetElement("left"), leader);
        RallyView.ShowSide(row.GetElement("right"), victim);
        // When a row's time is over, the server is asked for the rallies again.
        RallyView.ShowTime(row, rally, WorldMap.SendMsgMassGroupReq);
        // The leader's soldiers count only for an own rally. With 500 of his and participants of
        // 300 and 200, that makes 1000; on the defence tab the same participants alone make 500.
        var soldiers = (IsOurs
            ? leader.GetInt64("sum")
            : 0) + rally.GetSubJsonTreeList("participant").Sum(static member => member.GetInt64("sum"));
        // An empty building has no limit yet: that depends on who leads there.
        var limit = (IsOurs ? leader : victim).GetInt64("total") is > 0 and var most ? "/" + XUtil.ToFormatString(most, 1) : "";
        row.GetWidget<Label>("soldiers").SetText(Localization.Get(IsOurs ? "rally_function_20" : "rally_function_43",
            XUtil.ToFormatString(soldiers, 1) + limit));
        // Keeps both sides as they were when the row was filled, while the rally itself is passed
        // on by its id.
        row.SetListener(_ => Open(rally.GetString("massId"), leader, victim));
    }

    /// <summary>
    /// Shows a rally, or the wonder or building that it threatens. What happens in other kingdoms can't be seen from here.
    /// </summary>
    void Open(string rally, JsonTree leader, JsonTree victim)
    {
        // Stays null for own rallies, so these never lead to a building's page.
        var building = IsOurs ? null : ZemUnionController.GetUnionBuildingCfgById(victim.GetString("buildId"));
        // The kingdom is tested first, for the leader of an own rally or else for the victim. Then
        // a threatened wonder goes before a building, and what is neither opens as a rally.
        if ((IsOurs ? leader : victim).GetInt("k") != Lord.k)
            UIMgr.instance.ShowMessage("msg_map1_ac");
        else if (!IsOurs && victim.GetInt("wonder") is > 0 and var wonder)
            UIWonderGarrison.ShowThreatened(victim.GetInt("k"), victim.GetInt("x"), victim.GetInt("y"), wonder);
        else if (building is null)
            UIRallyShow.Show(rally);
        else
            UIUnionBuildingBuild.Show(building.GetInt("map_type", (int)MAP_TP.GUILD_FLAG), victim, victim);
    }
}
