/*
 * Ranks lords and alliances by the damage they did to the boss. One request brings both lists;
 * OnShow keeps the answer in m_data and then sets the tab. Refresh, which also listens to the
 * tabs, picks the matching list from m_data, so switching needs no new request. ShowLord and
 * ShowAlliance each fill a row, starting from the shared Show and adding their own icon and click.
 */
namespace Crownmere;

/// <summary>Who has hurt the kingdom's boss most: lords and alliances.</summary>
public sealed class UIMonsterInvadeRank : XUI
{
    /// <summary>
    /// These are also the names of the tab objects, which Refresh compares with Union; renaming one
    /// side alone breaks the choice.
    /// </summary>
    const string Personal = "personal", Union = "union";

    JsonTree m_data = JsonTree.Empty;

    public UIMonsterInvadeRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="tab">"personal" or "union".</param>
    public static void Show(string tab = Personal) => WorldBoss.ViewWorldBossRank(ranking => Show(tab, ranking));

    /// <summary>
    /// Opens the screen with a ranking that is already at hand, without asking for one.
    /// </summary>
    internal static void Show(string tab, JsonTree ranking) =>
        UIMgr.instance.ShowUI("MonsterInvadeRankUI", JsonTree.Create("tab", tab, "data", ranking));

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Tabs").SetListener(Refresh);
        xButton("RewardIcon").SetListener(static _ => UIMonsterInvadeReward.Show(Union));
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps.GetTree("data");
        // A place of 0 or less means unranked and is shown as a dash.
        var place = m_data.GetInt("my_rank");
        xLabel("myRank").SetText($"{Localization.Get("island_myRank")}: {(place > 0 ? $"{place}" : "-")}");
        xLabel("myDameage").SetText($"{Localization.Get("Damage_mine")}: {XUtil.ToFormatString(m_data.GetInt64("my_hurt"), 1)}"); // sic
        // Comes after m_data is set, because Refresh draws the tab's rows from it.
        xWidget<UIToggleEx>("Tabs").SetTab(e.ps.GetString("tab", Personal), true);
    }

    protected override void Refresh()
    {
        // With no current tab the comparison is false, so the lords are shown.
        var isOfAlliances = xWidget<UIToggleEx>("Tabs").currentTab?.gameObject.Name == Union;
        xSubObject("UnionTip").SetActive(isOfAlliances);
        xSubObject("PersonalTip").SetActive(!isOfAlliances);
        var rows = m_data.GetSubJsonTreeList(isOfAlliances ? "group_rank" : "rank");
        xWidget<XList>("RankContent").Fill(rows, isOfAlliances ? ShowAlliance : ShowLord);
        xWidget<EmptyState>("none").Show(rows.Count == 0);
    }

    static void ShowLord(GameObject row, JsonTree info)
    {
        // A lord whose alliance name is missing or empty gets a fixed text in its place, so the
        // line never ends after the colon.
        var alliance = info.GetString("gName") is { Length: > 0 } name ? name : Localization.Get("Maincity_292");
        var panel = Show(row, info, "name", $"{Localization.Get("clan_function_1")}: {alliance}");
        panel.SetIcon(info.GetString("head"), XRankContentPanel.IconType.Head,
            info.GetString("headBox"), info.GetString("lordShow"), info.GetString("uidk"), info.GetInt("p_head"));
        panel.btn_click.SetListener(_ => RankEntry.Visit(info));
    }

    /// <summary>
    /// The keys swap roles here: "gName" is the heading and "name" goes into the line below, while
    /// a lord's row has them the other way round.
    /// </summary>
    static void ShowAlliance(GameObject row, JsonTree info)
    {
        var panel = Show(row, info, "gName", Localization.Get("clan_function_2", info.GetString("name")));
        panel.SetIcon(info.GetString("g_img"), XRankContentPanel.IconType.Flag, "", "", "", 0);
        panel.btn_click.SetListener(_ => UIOthersStrongestUnion.Show(info.GetString("gid"), false, false));
    }

    /// <summary>
    /// Fills what both kinds of row share and returns the panel for the caller to finish. The name
    /// parameter is the key under which the heading is found, not the heading itself.
    /// </summary>
    static XRankContentPanel Show(GameObject row, JsonTree info, string name, string line)
    {
        var panel = row.GetComponent<XRankContentPanel>()!;
        panel.SetRankNo(info.GetInt("rank"));
        panel.XPlayerName.SetName(info.GetString(name), gs_name: info.GetString("gSName"));
        // The line contains names from the ranking, which could otherwise be read as markup.
        panel.Info2.SetText(Markup.Escape(line));
        panel.Info3.SetText(XUtil.ToFormatString(info.GetInt64("hurt"), 1));
        foreach (var part in (string[])["DetailBtn", "UnionBtns", "UnionCountry"])
            row.GetElement(part).SetActive(false);
        return panel;
    }
}
