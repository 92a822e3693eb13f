/*
 * Opens the windows of this feature in chosen states, each under a name of its own. Where a window
 * reads the player's data, the entry writes that data first and opens the window afterwards, as
 * the drawing depends on it. The helpers below hold the data for the variants of the growth plan,
 * the funds and the gift codes.
 */
namespace Crownmere;

/// <summary>A lord who comes nearly every day, buys now and then, and has found most of what there is.</summary>
sealed class WelfareSamples : ISamples
{
    public string[] OnlyHere => ["LoginInsUI"];

    public Dictionary<string, Action> Screens => new()
    {
        ["DailySignInUI"] = static () =>
        {
            // Days 1 to 16 without 4 and 11 make 14, which must agree with "num" below; day 17 is
            // today and not yet signed.
            var signed = new JsonTree();
            foreach (var day in Enumerable.Range(1, 16).Where(static day => day is not (4 or 11)))
                signed[$"{day}"] = 1;
            UIMgr.instance.ShowUI("DailySignInUI", JsonTree.Create("data", JsonTree.Create(
                "day", 17, "list", signed, "num", 14, "re_num", 1, "reward", JsonTree.Create("1", 1))));
        },
        ["WelfareActivityUI"] = static () => Show(UIWelfareActivity.WelfareActivityConst.VipGift),
        ["WelfareActivityUI cards"] = static () => Show(UIWelfareActivity.WelfareActivityConst.MonthCardGift),
        ["WelfareActivityUI chests"] = static () => Show(UIWelfareActivity.WelfareActivityConst.RandomGift),
        ["WelfareActivityUI growth"] = static () => ShowPlan(1, 0),
        ["WelfareActivityUI old growth"] = static () => ShowPlan(0, 1),
        ["WelfareActivityUI late growth"] = static () => ShowPlan(1, 0, 0),
        ["WelfareActivityUI funds"] = static () => Show(UIWelfareActivity.WelfareActivityConst.InvestmentsGift),
        ["WelfareActivityUI address"] = static () => Show(UIWelfareActivity.WelfareActivityConst.BindMail),
        ["GrowthPlanRewardsUI"] = static () => UIGrowthPlanRewards.Show(3),
        ["InvestmentsInfoUI"] = static () => ShowFund(null),
        ["InvestmentsInfoUI running"] = static () => ShowFund(JsonTree.Create("id", 2, "principal", 1500, "expire", Now + Span.Day)),
        ["GiftCodeUI"] = static () => ShowCode(2),
        ["GiftCodeUI subscribed"] = static () => ShowCode(1),
        ["LoginInsUI"] = static () =>
        {
            Player.UpdatePropertySet(new() { ["login_days"] = 15, ["login_days_fn"] = JsonTree.Create("1", 2, "2", 1, "3", 0) });
            UILoginIns.Show();
        },
    };

    /// <summary>
    /// Without force the hub would ignore the tab and begin with its first one.
    /// </summary>
    static void Show(string tab) => UIWelfareActivity.Show(tab, force: true);

    static void ShowCode(int subscription)
    {
        // 2 shows the offer of letters and 1 hides it. The window is opened directly, since
        // UIGiftCode.Show would send a request first.
        Player.UpdatePropertySet(new() { ["subscribeView.subscribe"] = subscription });
        UIMgr.instance.ShowUI("GiftCodeUI");
    }

    /// <param name="days">So long the plan can still be bought.</param>
    static void ShowPlan(int canGetFree, int isBought, int days = 9)
    {
        // buy_time counts from the login, so LoginTime plus buy_time is now plus the given days: 9
        // leaves nine days of sale, 0 none. The free gift of step 1 is already taken.
        Player.UpdatePropertySet(new()
        {
            [ZemActivityController.GrowthPlan] = JsonTree.Create("canGetFree", canGetFree, "payment", isBought,
                "buy_time", Now - TimeMgr.instance.LoginTime + days * Span.Day,
                "status", JsonTree.Create("list", new JsonTree()), "freeStatus", JsonTree.Create("list", JsonTree.Create("1", 1))),
        });
        Show(UIWelfareActivity.WelfareActivityConst.GrowthPlanGift);
    }

    static void ShowFund(JsonTree? fund)
    {
        // Null brings up the chooser, a fund the view of a running one. The data must be set
        // before the window opens.
        Player.UpdatePropertySet(new() { [ZemActivityController.Fund] = fund });
        var row = ConfigManager.GetConfig("founds", "2")!.Clone();
        // The window expects the number of the fund in its row; it goes into a copy, and matches
        // the id of the running sample.
        row["index"] = 2;
        UIMgr.instance.ShowUI("InvestmentsInfoUI", row);
    }
}
