/*
 * Shows the ranking by time held on one tab and the prizes for each place on the other, and a
 * simple page with the prizes alone. The ranking is fetched before the page opens and stays in
 * m_data, so changing tabs asks nothing of the server. Both pages fill their prizes through
 * ShowPrizes, from the table mine_war_occupy_rank.
 */
namespace Crownmere;

/// <summary>Who held the great smeltery longest, and what that brings.</summary>
public sealed class UIMiningAreaOccupyReward : XUI
{
    JsonTree m_data = JsonTree.Empty;

    public static void Show(string type, string war_no) => Calendar.MineWarActionGetRankList(type, war_no, Show);

    /// <param name="d">The ranking.</param>
    public static void Show(JsonTree d) => UIMgr.instance.ShowUI("MiningAreaOccupyRewardUI", JsonTree.Create("data", d));

    public override void OnStart() => xWidget<UIToggleEx>("Toggles").SetListener(UpdateUI);

    public override void OnShow(XEvent e)
    {
        // Set before the tab is chosen, since UpdateUI, the listener of the tabs, draws from it.
        m_data = e.ps.GetTree("data");
        xWidget<UIToggleEx>("Toggles").SetTab("1", true);
    }

    public void UpdateUI()
    {
        // No chosen tab counts as the ranking too.
        var isRanking = xWidget<UIToggleEx>("Toggles").currentTab?.gameObject.Name != "2";
        xSubObject("rankInfo").SetActive(isRanking);
        xSubObject("rankRewardInfo").SetActive(!isRanking);
        if (isRanking)
            MineRanking.Show(xSubObject("rankInfo"), MineRanking.Held, m_data);
        else
            ShowPrizes(xWidget<XList>("rankRewardList"));
    }

    /// <summary>The crystals that each place brings.</summary>
    internal static void ShowPrizes(XList list) =>
        list.Fill(ConfigManager.GetTable("mine_war_occupy_rank").Values.OfType<JsonTree>(), static (row, prize) =>
        {
            PlaceMark.Show(row, "rankIcon", "labRank", prize.GetInt("rank_min"), prize.GetInt("rank_max"));
            row.GetWidget<Label>("labValue").SetText($"x{XUtil.ToFormatString(prize.GetInt("spar_reward"), 1)}");
            var crystals = row.GetWidget<XZemViewBox>("vb");
            // The amount already stands in labValue, so the box shows the item without a count.
            crystals.showCount = false;
            crystals.SetItem("MINE_SPAR", 1);
        });
}

/// <summary>What it brings to hold the great smeltery.</summary>
public sealed class UIMiningAreaOccupyRewardSimple : XUI
{
    public static void Show() => UIMgr.instance.ShowUI("MiningAreaOccupyRewardSimpleUI");

    public override void OnShow(XEvent e) => UIMiningAreaOccupyReward.ShowPrizes(xWidget<XList>("rankRewardList"));
}
