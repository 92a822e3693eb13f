/*
 * Shows one step of the growth plan while the plan is still on sale, and lets the player take the
 * free gift of that step. OnShow draws the step through UpdateUI and sets a timer for the end of
 * the sale. After a claim UpdateUI runs again for the same step. On closing, the hub is told to
 * redraw, as its list may be out of date.
 */
namespace Crownmere;

/// <summary>What one step of the growth plan brings: the gift for everybody, and those of the plan.</summary>
public sealed class UIGrowthPlanRewards : XUI
{
    public UIGrowthPlanRewards() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(int index) => UIMgr.instance.ShowUI("GrowthPlanRewardsUI", JsonTree.Create("index", index));

    public override void OnStart() => xButton("planBtn").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e)
    {
        UpdateUI(e.ps.GetInt("index"));
        TimerMgr.instance.SetDelayTimer(this, uiName + " goes", ZemActivityController.GrowthPlanTimeLeft, () =>
        {
            // The payment may have come while the window was open; then the end of the sale no
            // longer matters and the window stays.
            if (ZemActivityController.IsGrowthPlanBought)
                return;
            UIMgr.instance.ShowMessage("pack_not_on_sale");
            CloseUI();
        });
    }

    public override void OnClose(XEvent e) => UIMgr.instance.OnEvent("WelfareActivityUI", "RefreshView");

    public void UpdateUI(int index)
    {
        var row = ConfigManager.GetRow("citygrowth_new", index);
        var isTaken = Player.GetInt($"{ZemActivityController.GrowthPlan}.freeStatus.list.{index}") == 1;
        xLabel("need").SetText(Localization.Get("NewKingdom_Tasks_3", row.GetInt("maincity")));
        // One box serves the free gift, so each entry replaces the one before it.
        foreach (var (item, count) in row.GetTree("free_reward"))
            xWidget<XZemViewBox>("freeItem").SetItem(item, Convert.ToInt64(count));
        xSubObject("freeTaken").SetActive(isTaken);
        XListEx.UpdateReward(xWidget<XList>("gifts"), row.GetSubJsonTree("reward"));
        var button = xButton("freeBtn");
        button.IsEnabled = !isTaken;
        button.SetTextKey(isTaken ? "word_aReceive" : "word_receive");
        // The listener keeps the index, so a claim redraws the same step, and its button goes grey
        // once freeStatus holds 1 for it.
        button.SetListener(_ =>
        {
            UIMgr.instance.PlayClaim();
            // Whoever has bought the plan meanwhile gets its gifts too.
            ZemActivityController.GetGrowthPlanReward($"{index}", true, Player.GetInt(ZemActivityController.GrowthPlan + ".payment") == 1,
                WhileOpen(_ => UpdateUI(index)));
        });
    }
}
