/*
 * Lists the prizes for damage to the boss, taken wholly from the config table
 * "tolvar_monster_rank". Show passes the wanted tab, OnShow sets it, and Refresh rebuilds the list
 * for whichever tab is current.
 */
namespace Crownmere;

/// <summary>What lords and alliances get for hurting the kingdom's boss.</summary>
public sealed class UIMonsterInvadeReward : XUI
{
    const string Personal = "personal";

    public UIMonsterInvadeReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="tab">"personal" or "union".</param>
    public static void Show(string tab = Personal) => UIMgr.instance.ShowUI("MonsterInvadeRewardUI", JsonTree.Create("tab", tab));

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Tabs").SetListener(Refresh);
        xButton("DetailBtn").SetListener(static _ => UITip.ShowTextTip(Localization.Get("monster_world_rule2")));
    }

    public override void OnShow(XEvent e) => xWidget<UIToggleEx>("Tabs").SetTab(e.ps.GetString("tab", Personal), true);

    protected override void Refresh()
    {
        // The tab object's name is used directly as the key into the table, so the two must match.
        // Without a current tab the lords' prizes are shown.
        var tab = xWidget<UIToggleEx>("Tabs").currentTab?.gameObject.Name ?? Personal;
        var prizes = ConfigManager.GetTable("tolvar_monster_rank");
        var rows = prizes.GetTree(tab).Values.OfType<JsonTree>().ToList();
        // The prize for the last blow lies apart from the ranks, under "kill.1". It is added only
        // for lords, as the last row.
        if (tab == Personal && prizes.GetSubJsonTree("kill.1") is { } lastBlow)
            rows.Add(lastBlow);
        xWidget<XList>("RankContent").Fill(rows, static (row, prize) =>
        {
            var item = row.GetComponent<XArenaRewardItem>()!;
            var from = prize.GetInt("rank_min");
            var to = prize.GetInt("rank_max");
            // Ranks start at 1, so a range of 0 to 0 stands for the last blow and gets words
            // instead of numbers.
            if ((from, to) == (0, 0))
                item.SetRankNoText(Localization.Get("Reward_Last_Blow"));
            else
                item.SetRankNo(from, to);
            item.SetRewards(JsonTree.ToID_CountArray(prize.GetTree("reward")));
        });
    }
}
