/*
 * Runs the screen of a timed auction in which a bid can be raised. Show asks for the view first
 * and opens the screen with the answer. Take is the one entry for new data: it stores the view,
 * sets the clock and buttons, and redraws the figures. Views arrive through OnShow, through
 * AskAgain and, after a bid, from the player's data. Bid checks time and purse before it opens the
 * price dialog, whose callback sends the bid.
 */
namespace Crownmere;

/// <summary>The auction of the day: what is up, what others bid, and the player's own bid.</summary>
public sealed class UIMysteryBidding : XUI
{
    /// <summary>
    /// Where the player's data holds the view that is read back after a successful bid.
    /// </summary>
    const string Property = "mysteriousBiddingView";

    JsonTree m_data = JsonTree.Empty;

    public UIMysteryBidding() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Money => m_data.GetString("item_id");

    public static void Show() => Shop.MysteriousBiddingView(static view =>
        UIMgr.instance.ShowUI("MysteryBiddingUI", JsonTree.Create("data", view)));

    public override void OnStart()
    {
        // The handlers read m_data when clicked, so they need no new wiring when Take replaces it.
        xButton("DetailBtn").SetListener(_ =>
            UIRule.Show(-1, Localization.Get("bidEventRule", m_data.GetInt("user_num")), "word_ruleDescription"));
        xButton("auctionBtn").SetListener(_ => Bid());
        xButton("AddBtn").SetListener(_ => UIBuyItem.Show(Money));
        xButton("resultBtn").SetListener(_ => ShowResult());
        RefreshOn("bagView.item_list");
        RenewOn(AskAgain, OthersDeeds);
    }

    public override void OnShow(XEvent e) => Take(e.ps.GetTree("data"));

    protected override void Refresh()
    {
        var reward = m_data.GetTree("reward");
        var own = m_data.GetInt("my_price");
        var last = m_data.GetInt("last_price");
        // Without a reward the figures stay as they are, since there would be no first key to read
        // below.
        if (reward.IsEmpty())
            return;
        var prize = reward.GetKeys()[0];
        xWidget<XZemViewBox>("Top/vb").SetItem(prize, reward.GetInt(prize));
        xLabel("vbName").SetText(ZemItemController.GetItemName(prize));
        xWidget<Sprite>("coin").SetSpriteName(ZemItemController.GetItemIcon(Money));
        xLabel("label02").SetText(ZemItemController.GetItemName(Money));
        xLabel("label03").SetInt(m_data.GetInt("item_num"));
        xLabel("label04").SetText(own > 0 ? $"{own}" : "-");
        xLabel("label05").SetText(Localization.Get("tenth_price", m_data.GetInt("user_num")));
        xLabel("lastPrice").SetInt(last);
        // Blank without a bid of one's own. Otherwise equal counts as winning: with a last price
        // of 500, a bid of 500 leads and 450 does not.
        xLabel("standing").SetText(own < 1 ? "" : own >= last ? Tints.Better + Localization.Get("bidEventWinning")
            : Tints.Worse + Localization.Get("bidEventLosing"));
        xLabel("auctionLabel").SetText(Localization.Get("nowHaveZero",
            $"{XUtil.ToFormatString(Bag.GetItemCount(Money), 1)} {ZemItemController.GetItemName(Money)}"));
        xSubObject("owned").LayRow();
        xWidget<Label>("auctionBtn/Label").SetTextKey(own > 0 ? "bidEventAddPrice" : "bidEventBuyNow");
    }

    protected internal override void OnRefused() => AskAgain();

    void Take(JsonTree view)
    {
        // Must come first, as both calls below read the view from this field.
        m_data = view;
        ShowClock();
        Refresh();
    }

    void ShowClock()
    {
        var clock = xWidget<XCountdown>("countdown01");
        var start = m_data.GetInt("start_time");
        var end = m_data.GetInt("end_time");
        // The end itself already counts as over. With start 100 and end 200, bidding is possible
        // from 100 to 199 and the result from 200.
        var isOver = Now >= end;
        xSubObject("resultBtn").SetPossible(isOver);
        xSubObject("auctionBtn").SetPossible(!isOver && Now >= start);
        if (isOver)
        {
            // Clock and label sit on the same element, so the count stops before the word is
            // written there.
            clock.StopCountDown();
            xLabel("countdown01").SetTextKey("bidEventOver");
            return;
        }
        clock.before_string = Localization.Get(Now < start ? "update_time1" : "bidEventTime") + " ";
        // Counts to the start first and to the end afterwards: at 40 with start 100 it runs for
        // 60. When it runs out, AskAgain brings a new view, and Take sets the clock for the next
        // phase.
        clock.StartCountdown((Now < start ? start : end) - Now, AskAgain, false);
    }

    void AskAgain() => Shop.MysteriousBiddingView(WhileOpen(Take));

    void Bid()
    {
        // Taken before the dialog opens, so the bid carries the start time of the auction the
        // player was looking at even if Take replaces m_data meanwhile.
        var (reward, least, start) = (m_data.GetSubJsonTree("reward")!, m_data.GetInt("item_num"), m_data.GetString("start_time"));
        if (Now >= m_data.GetInt("end_time"))
        {
            UIMgr.instance.ShowMessage("msg_event_end");
            return;
        }
        var (prize, own) = (reward.GetKeys()[0], m_data.GetInt("my_price"));
        // Only the difference to the player's standing bid has to be in the bag: with least 100
        // and own 80 it is 20. With own 150 it is still 1, because a raise costs something.
        if (Bag.GetItemCount(Money) < Math.Max(1, least - own))
        {
            UIBuyItem.Show(Money, least);
            return;
        }
        // The standing bid counts as money at hand: 30 in the bag and 80 bid make 110. The later
        // Math.Max is the lowest useful bid: least 100 gives 100 with own 80, but 151 with own
        // 150.
        UIBuyItemsOtherCurrency.ShowUI(prize, 1, Bag.GetItemCount(Money) + own, ZemItemController.GetItemIcon(Money),
            Math.Max(least, own + 1), 999999999, chosen =>
        {
            // A count below the least price ends with a message, and no request is sent.
            if (chosen.GetInt("count") < least)
                UIMgr.instance.ShowMessage("bidEventMail2");
            else
                Shop.SetMysteriousBiddingPrice(chosen.GetInt("count"), WhileOpen(_ =>
                {
                    UIMgr.instance.ShowMessage("bidEventMail0");
                    // The reply is ignored; the new view is read from the player's data.
                    Take(Player.GetSubJsonTree(Property)!);
                }), start);
        }, reward.GetInt(prize), false, Localization.Get("bidEventPrice"), own);
    }

    void ShowResult()
    {
        // Zero or less matches isOver in ShowClock. Before that, a click tells the time left.
        var left = m_data.GetInt("end_time") - Now;
        if (left <= 0)
            UIMysteryBiddingResult.Show();
        else
            UIMgr.instance.ShowMessage($"{Localization.Get("bidEventTime")} {XCountdown.GetTimeString(XCountdown.MODE.H_M_S, left)}");
    }
}
