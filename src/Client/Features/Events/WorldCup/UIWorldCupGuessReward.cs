/*
 * Lists the cup's prizes by rank range, for one stage or for the whole cup. Show passes the tab
 * and the stage as event data, OnShow has the toggle select that tab, and OnToggle reads the
 * matching config row and fills the list.
 */
namespace Crownmere;

/// <summary>What the best guessers of the cup get.</summary>
public sealed class UIWorldCupGuessReward : XUI
{
    string m_tab = "";

    public UIWorldCupGuessReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Toggle => xWidget<UIToggleEx>("Toggle");

    /// <param name="tabName">"Stage" or "Overall".</param>
    public static void Show(string tabName, string stage_rank_type) =>
        UIMgr.instance.ShowUI("WorldCupGuessRewardUI", JsonTree.Create("tabName", tabName, "stage_rank_type", stage_rank_type));

    public override void OnStart() => Toggle.SetListener(OnToggle);

    public override void OnShow(XEvent e)
    {
        // OnToggle skips a tab equal to m_tab, so without this a window reopened on the same tab
        // for another stage would keep the old rows.
        m_tab = "";
        xLabel("Stage/Label").SetText(CupStages.GetStageName(e.ps.GetString("stage_rank_type"), "World_Cup_Rankings3"));
        Toggle.SetTab(e.ps.GetString("tabName"), true);
    }

    void OnToggle()
    {
        if (Toggle.currentTab?.gameObject.Name is not { } tab || tab == m_tab)
            return;
        m_tab = tab;
        var prizes = ConfigManager.GetRow("world_cup_rank", tab == "Stage" ? viewData!.GetString("stage_rank_type") : CupRules.Overall);
        var list = xWidget<XList>("List");
        list.Fill(prizes.Values.OfType<JsonTree>(),
            static (row, prize) => row.GetComponent<XRankingReward2>()!.SetItem(prize.GetInt("rank_min"), prize.GetInt("rank_max"),
                prize.GetSubJsonTree("reward")));
    }
}
