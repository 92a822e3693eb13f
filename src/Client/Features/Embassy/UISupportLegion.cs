/*
 * Lists the soldiers that allies keep in the player's city, and their number against the limit.
 * OnShow draws at once from the tree that WorldMap holds, then asks the server for a newer one.
 * The answer replaces that tree in WorldController, which calls OnEmbassyHelpData by name, and
 * Refresh redraws from the same tree when bonuses change. All these paths therefore end in
 * OnEmbassyHelpData, which must cope with an empty list.
 */
namespace Crownmere;

/// <summary>The embassy: the allies' soldiers who help to defend the city, and the way to help allies in turn.</summary>
public sealed class UISupportLegion : BuildingScreen
{
    public UISupportLegion() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="build_idu">The embassy's place.</param>
    public static void Show(string build_idu) => UIMgr.instance.ShowUI("SupportLegionUI", JsonTree.Create("build_idu", build_idu));

    public override void OnStart()
    {
        RefreshOn("update_buff");
        // Type 1, which sends the helpers home, goes out only after the player has confirmed.
        xButton("EmbassyRepatriate").SetListener(static _ =>
            UIMgr.instance.ShowOKCancelMessageBox("Maincity_129", static () => WorldMap.ReqEmbassyRepatriate(1)));
        xButton("SupportBtn").SetListener(static _ =>
        {
            if (Alliance.isJoinUnion)
            {
                UIStrongestUnionMember.Show("supportFriend", Alliance.gid);
                return;
            }
            UIMgr.instance.ShowMessage("clan_power24");
            UIStrongestUnionJoin.Show(false);
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xWidget<Sprite>("view").SetSpriteName(CityBuildings.OwnViewOf("B18"));
        // The last known state fills the screen until the answer to the request below arrives.
        OnEmbassyHelpData(WorldMap.helpFormation);
        WorldMap.ReqEmbassyHelp();
    }

    protected override void Refresh() => OnEmbassyHelpData(WorldMap.helpFormation);

    /// <summary>Others call this by its name when allies have come or gone.</summary>
    public void OnEmbassyHelpData(JsonTree embassy)
    {
        var soldiers = embassy.GetSubJsonTreeList("helpFormation.soldier");
        // The server lets in as many as bonuses allow.
        var most = ArmyRules.Guests(ZemCityController.GetBuildingCfg(EnumBuildName.Embassy, City.GetBuildLvByIdu(m_build_idu)),
            Buffs.GetTotalBuffValue("10_friendly_forces_limit"));
        xLabel("SupportNum").SetText($"{TroopList.Sum(soldiers)}/{XUtil.ToFormatString(most, 1)}");
        // An earlier call without soldiers has left the list hidden, so it is switched on before
        // it is filled and measured. The last line hides it again when there is nobody.
        xSubObject("soldierList").SetActive(true);
        TroopList.Show(xWidget<XList>("soldierList"), soldiers);
        xWidget<EmptyState>("SupportTip").Show(soldiers.Count == 0);
        xSubObject("EmbassyRepatriate").SetActive(soldiers.Count > 0);
        xSubObject("buttons").LayRow(gap: 12);
        topFrame!.FitTo(xWidget<ScrollView>("soldierList"), soldiers.Count * TroopList.RowHeight, EmptyState.Room);
        xSubObject("soldierList").SetActive(soldiers.Count > 0);
    }
}
