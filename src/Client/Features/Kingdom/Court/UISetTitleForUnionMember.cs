/*
 * Offers the player's own allies on one tab and the strongest alliances on another, and hands the
 * result of the choice to the callback that came with the request. Open packs the type, index and
 * callback into the data that viewData later yields. OnShow picks the tab and, on the side of the
 * other alliances, asks for the ranking. A tap on a ranked alliance opens the inherited member
 * screen for it, and its result closes this screen before the callback hears it.
 */
namespace Crownmere;

/// <summary>Looks for somebody who shall have a title: among the ruler's own allies, or in another alliance.</summary>
public sealed class UISetTitleForUnionMember : UIStrongestUnionMember
{
    const string Name = "SetTitleForUnionMemberUI", Own = "myUnion", Others = "otherUnion", StrongestAlliances = "4";

    /// <summary>So many of the strongest alliances are offered.</summary>
    const int Offered = 20;

    UIToggleEx Sides => xWidget<UIToggleEx>("UnionToggle");

    public static void ShowKingdomTitle(string type, string gid, int index, UIEventCallback? cb) =>
        Open(type, gid, index, cb, "isKingdomTitle");

    public static void ShowAncientTitle(string type, string gid, int index, UIEventCallback? cb) =>
        Open(type, gid, index, cb, "isAncientTitle");

    public override void OnStart()
    {
        base.OnStart();
        Sides.SetListener(OnSide);
    }

    public override void OnShow(XEvent e)
    {
        // A king may have no allies.
        xSubObject(Own).SetActive(Alliance.isJoinUnion);
        // Without an alliance the own tab is hidden just above, so the other one must be chosen.
        Sides.SetTab(Alliance.isJoinUnion ? Own : Others, false);
        var isOwn = ShowSide();
        base.OnShow(e);
        if (!isOwn)
            AskForAlliances();
    }

    /// <summary>
    /// The family is itself a key, set to true, so the two ways in differ only by that flag.
    /// </summary>
    static void Open(string type, string gid, int index, UIEventCallback? cb, string family) =>
        UIMgr.instance.ShowUI(Name, JsonTree.Create("type", type, "gid", gid, "index", index, "cb", cb, family, true));

    bool ShowSide()
    {
        // With no current tab the comparison is false, and the alliances are shown.
        var isOwn = Sides.currentTab?.gameObject.Name == Own;
        xSubObject("Members").SetActive(isOwn);
        xSubObject("UnionPanel").SetActive(!isOwn);
        return isOwn;
    }

    void OnSide()
    {
        if (ShowSide())
            UpdateRequest(null);
        else
            AskForAlliances();
    }

    void AskForAlliances() => RankController.GetRankView(StrongestAlliances, 1, Offered, WhileOpen(reply =>
        UpdateRankList(reply.GetSubJsonTreeList("rank_list"))));

    void UpdateRankList(List<JsonTree> list)
    {
        xWidget<XList>("UnionPanel").Fill(list, (row, alliance) =>
        {
            var item = row.GetComponent<XRankItem>()!;
            item.SetRankNo(alliance.GetInt("rank"), 0);
            RankEntry.ShowPicture(row, alliance.GetString("g_img"), alliance.GetString("headBox"));
            item.SetLabInfo(RankEntry.WithTag(alliance, RankEntry.AllianceOf(alliance)),
                alliance.GetString("cu_name") is { Length: > 0 } leader
                ? Localization.Get("clan_function_2", Markup.Escape(leader)) : "", XUtil.ToFormatString(alliance.GetInt64("g_sword"), 1),
                    "", "");
            row.Name = alliance.GetString("gid");
            row.SetListener(_ => ShowMembers(alliance.GetString("gid")));
        });
    }

    void ShowMembers(string alliance)
    {
        // Taken out before the member screen opens, so that the handler of its result needs
        // nothing from viewData after CloseUI.
        var type = viewData!.GetString("type");
        var title = viewData.GetInt("index");
        var then = viewData.GetUIEventCallback("cb");
        Show(type, alliance, title, result =>
        {
            CloseUI();
            then?.Invoke(result);
        });
    }
}
