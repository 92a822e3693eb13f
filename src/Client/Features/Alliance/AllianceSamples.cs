namespace Crownmere;

/// <summary>Alliances to look at, for a player with and without one.</summary>
sealed class AllianceSamples : ISamples
{
    static readonly JsonTree s_own = JsonTree.Create(
        "gid", "101", "g_name", "Watchers of the Gate", "g_s_name", "WOG", "g_img", "BAN1", "lang", "en", "country_code", "IE", "s_id", 2, "cKid", 2,
        "cu_name", "Aldric", "cuid", "GU_1_523", "g_sword", 18_240_500, "member", 31, "maxmember", 50, "status", 9,
        "inner_message", "Feast at the old mill on Saturday. Until then: help each other before you sleep, and keep your walls whole.");

    public Dictionary<string, Action> Screens => new()
    {
        ["StrongestUnionUI"] = static () => OpenHub(0),
        ["StrongestUnionUI leader away"] = static () => OpenHub(12),
        ["StrongestUnionNewUI"] = static () => OpenTabs("UnionTab"),
        ["StrongestUnionNewUI war"] = static () => OpenTabs("UnionWarTab"),
        ["StrongestUnionNewUI help"] = static () => OpenTabs("UnionHelpTab"),
        ["StrongestUnionJoinUI"] = static () => UIStrongestUnionJoin.Show(false),
        ["StrongestUnionListUI"] = static () => UIStrongestUnionList.Show(),
        ["CreatStrongestUnionUI"] = static () => UICreatStrongestUnion.Show(),
        ["OthersStrongestUnionUI"] = static () => UIOthersStrongestUnion.Show("102", true, false),
        ["OthersStrongestUnionUI strong"] = static () => UIOthersStrongestUnion.Show("104", true, false),
        ["StrongestUnionChangeNameUI"] = static () => UIStrongestUnionChangeName.Show("changeName", "CN1"),
        ["StrongestUnionChangeNameUI signature"] = static () => UIStrongestUnionChangeName.Show("autograph", "", JsonTree.Create("signature", "Back at dawn.")),
        ["StrongestUnionEditorNoticeUI"] = static () => UIStrongestUnionEditorNotice.Show("inner"),
        ["StrongestUnionDissolveUI"] = static () => UIStrongestUnionDissolve.Show("exit", "", null),
        ["StrongestUnionDissolveUI hand over"] = static () => UIStrongestUnionDissolve.Show("transfer", "GU_1_521", null),
        ["StrongestUnionFunctionNewUI"] = static () => UIStrongestUnionFunctionNew.Show(Lord.lordName, 2),
        ["StrongestUnionFunctionNewUI member"] = static () => UIStrongestUnionFunctionNew.Show("Aldric", 2),
    };

    static void OpenTabs(string tab)
    {
        Player.SetSubJsonTree("group", s_own.Clone(), false);
        UIMgr.instance.ShowUI(UIStrongestUnionNew.Name, JsonTree.Create("tab", tab, "data", Player.GetSubJsonTree("group")));
    }

    static void OpenHub(int daysAway)
    {
        Player.SetSubJsonTree("group", s_own.Clone(), false);
        UIMgr.instance.ShowUI(UIStrongestUnion.Name, JsonTree.Create("data", Player.GetSubJsonTree("group"),
            "leader_manager", daysAway > 0 ? 1 : 0, "leader_offline", daysAway));
    }
}
