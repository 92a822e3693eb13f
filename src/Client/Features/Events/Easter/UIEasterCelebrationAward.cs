/*
 * Fills a row for each level in the easter_reward table, where the player collects what his
 * alliance has earned or is led to buy the pass. No state is kept here: Refresh reads the Easter
 * view in the player's data afresh, on opening and, through RefreshOn, when that view changes. So
 * claims and purchases only have to bring new data, and their requests go without a callback.
 */
namespace Crownmere;

/// <summary>The rewards of the levels that an alliance reaches with its eggs, and what the pass adds to them.</summary>
public sealed class UIEasterCelebrationAward : XUI
{
    public UIEasterCelebrationAward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree m_data => ZemActivityController.Easter.View;

    static bool HasPass => m_data.GetInt("payment") != 0;

    static bool IsOver => Now >= m_data.GetInt("act_info.end_time");

    public static void Show() => UIMgr.instance.ShowUI("EasterCelebrationAwardUI");

    public override void OnStart()
    {
        xButton("PayBtn").SetListener(static _ => Shop.BuyPassCard(PackIds.FeastPass));
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        RefreshOn(ZemActivityController.Easter.Place);
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    protected override void Refresh()
    {
        // These two go only when the event is over and no pass was bought: a buyer still sees his
        // track, and others are not offered a pass too late.
        xSubObject("Pass").SetActive(HasPass || !IsOver);
        xSubObject("levels").ShowHead(HasPass || !IsOver);
        xButton("PayBtn").IsEnabled = !HasPass;
        xButton("PayBtn").SetText(HasPass ? Localization.Get("word_alreadyBuy")
            : PayController.GetPrice(PaymentPriceType.price, ConfigManager.GetRow("payment_pc_h5", PackIds.FeastPass)));
        var levels = ConfigManager.GetTable("easter_reward");
        xWidget<XList>("list").Fill(levels.GetKeys(), (cell, level) =>
        {
            var (row, step) = (levels.GetSubJsonTree(level)!, cell.GetComponent<PassLevel>()!);
            step.Show($"{Localization.Get("castle_grade")} {level}", row.GetSubJsonTree("free_reward"), row.GetSubJsonTree("reward"));
            // A score equal to need_score is enough. The lambdas read HasPass at the press, so a
            // row filled before the purchase still asks with "2".
            step.Offer(m_data.GetInt("stage." + level), m_data.GetInt("group_score") >= row.GetInt("need_score"), HasPass, !IsOver,
                () => Take(level, HasPass ? "2" : "1"), () => TakePaid(level));
        });
    }

    static void Take(string level, string free) => Activities.GetEasterStageReward(level, free, null);

    static void TakePaid(string level)
    {
        if (HasPass)
            Take(level, "2");
        else
            Shop.OfferPass(PackIds.FeastPass, "easter_pass_needed", !IsOver);
    }

    void OnPayNotice(XEvent e)
    {
        // Purchases of other packs are passed over. For this one the view is fetched again,
        // because HasPass reads its "payment".
        if (e.ps.GetString("data.info.id") == PackIds.FeastPass)
            Activities.GetEasterInfo(null);
    }
}
