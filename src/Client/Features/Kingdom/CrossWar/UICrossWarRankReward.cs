/*
 * Lists the prizes by place, with one tab for this war and one for the world. OnShow takes the
 * type, which sets the captions of the tabs and the rules behind "DetailBtn"; the list itself
 * depends on the tab alone. Refresh fills it when a tab is chosen and at the end of OnShow.
 */
namespace Crownmere;

/// <summary>What a place among the lords at war brings, in this war and in the whole world.</summary>
public sealed class UICrossWarRankReward : XUI
{
    const string Personal = "personal";

    /// <summary>The first rows have medals, whatever their places are.</summary>
    const int Medals = 3;

    string m_type = Personal;

    public UICrossWarRankReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Tabs");

    /// <param name="reward_type">"personal" or "union".</param>
    public static void Show(string reward_type) =>
        UIMgr.instance.ShowUI("CrossWarRankRewardUI", JsonTree.Create("reward_type", reward_type));

    /// <summary>Explains how lords, or alliances, earn points.</summary>
    internal static void ShowRules(string type) =>
        UIRule.Show(0, Localization.Get(type == Personal ? "personal_activity_21" : "personal_activity_22"), "word_ruleDescription");

    public override void OnStart()
    {
        Tabs.SetListener(Refresh);
        Tabs.SetTab("1", false);
        // Reads m_type at the click, so the rules fit the type of the latest OnShow.
        xButton("DetailBtn").SetListener(_ => ShowRules(m_type));
    }

    public override void OnShow(XEvent e)
    {
        m_type = e.ps.GetString("reward_type");
        var (war, world) = m_type == Personal
            ? ("crossWarPersonalAwards", "crossWarPersonalAwards2") : ("word_matchedKingdom", "word_world");
        xLabel("Tabs/1/Label").SetTextKey(war);
        xLabel("Tabs/2/Label").SetTextKey(world);
        Refresh();
    }

    protected override void Refresh()
    {
        var (list, tab) = (xWidget<XList>("list"), Tabs.currentTab?.gameObject.Name ?? "");
        // The tabs are named "1" and "2", which are also the rows of the table.
        list.Fill(ConfigManager.GetRow("cross_task_rank", tab), static (row, range) =>
        {
            if (range.Value is not JsonTree prize)
                return;
            // The key numbers the row, not the place: row 4 may stand for places 4 to 10 and then
            // reads "4-10", while equal bounds give a single number.
            var number = int.Parse(range.Key);
            var (from, to) = (prize.GetInt("rank_min"), prize.GetInt("rank_max"));
            PlaceMark.Show(row, "st", "st_lbl", number, number <= Medals, from == to ? $"{from}" : $"{from}-{to}");
            RewardRow.Wrap(row, "RewardsList", prize.GetSubJsonTree("reward"));
        });
        list.Layout(false);
    }
}
