namespace Crownmere;

/// <summary>Who has hurt the kingdom's boss most: lords and alliances.</summary>
public sealed class UIMonsterInvadeRank : XUI
{
    const string Personal = "personal", Union = "union";

    JsonTree m_data = JsonTree.Empty;

    public UIMonsterInvadeRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="tab">"personal" or "union".</param>
    public static void Show(string tab = Personal) => WorldBoss.ViewWorldBossRank(ranking => Show(tab, ranking));

    internal static void Show(string tab, JsonTree ranking) =>
        UIMgr.instance.ShowUI("MonsterInvadeRankUI", JsonTree.Create("tab", tab, "data", ranking));

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("Tabs").SetListener(Refresh);
        xButton("RewardIcon").SetListener(static _ => UIMonsterInvadeReward.Show(Union));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_data = e.ps.GetSubJsonTree("data") ?? JsonTree.Empty;
        xLabel("myRank").SetText($"{Localization.Get("island_myRank")}: {(m_data.GetInt("my_rank") is > 0 and var place ? $"{place}" : "-")}");
        xLabel("myDameage").SetText($"{Localization.Get("Damage_mine")}: {XUtil.ToFormatString(m_data.GetInt64("my_hurt"), 1)}"); // sic
        xWidget<UIToggleEx>("Tabs").SetTab(e.ps.GetString("tab", Personal), true);
    }

    protected override void Refresh()
    {
        var isOfAlliances = xWidget<UIToggleEx>("Tabs").currentTab?.gameObject.Name == Union;
        xSubObject("UnionTip").SetActive(isOfAlliances);
        xSubObject("PersonalTip").SetActive(!isOfAlliances);
        var rows = m_data.GetSubJsonTreeList(isOfAlliances ? "group_rank" : "rank");
        xWidget<XList>("RankContent").Fill(rows, (row, info) =>
        {
            var panel = row.GetComponent<XRankContentPanel>()!;
            panel.SetRankNo(info.GetInt("rank"));
            panel.SetIcon(info.GetString(isOfAlliances ? "g_img" : "head"), isOfAlliances ? XRankContentPanel.IconType.Flag : XRankContentPanel.IconType.Head,
                info.GetString("headBox"), info.GetString("lordShow"), info.GetString("uidk"), info.GetInt("p_head"));
            panel.XPlayerName.SetName(info.GetString(isOfAlliances ? "gName" : "name"), gs_name: info.GetString("gSName"));
            panel.Info2.SetText(Markup.Escape(isOfAlliances ? Localization.Get("clan_function_2", info.GetString("name"))
                : $"{Localization.Get("clan_function_1")}: {(info.GetString("gName") is { Length: > 0 } alliance ? alliance : Localization.Get("Maincity_292"))}"));
            panel.Info3.SetText(XUtil.ToFormatString(info.GetInt64("hurt"), 1));
            foreach (var part in (string[])["DetailBtn", "UnionBtns", "UnionCountry"])
                row.GetElement(part).SetActive(false);
            panel.btn_click.SetListener(isOfAlliances ? _ => UIOthersStrongestUnion.Show(info.GetString("gid"), false, false) : _ => RankEntry.Visit(info));
        });
        xWidget<EmptyState>("none").Show(rows.Count == 0);
        xWidget<ScrollView>("RankContent").ResetPosition();
    }
}
