/*
 * Draws a month's progress from one tree, m_data: a countdown, a bar with a mark for each gift,
 * and the list of gifts. The first tree comes with the event that opens the screen, later ones
 * from the player's data through Refresh. Both ways end in Show(JsonTree), which stores the tree
 * before anything is drawn, since Bought and Gifts are read from it each time.
 */
namespace Crownmere;

/// <summary>Thanks for the diamonds that the player buys in a month: how many there are, and the gifts that they bring.</summary>
public sealed class UIStoredValueFeedback : XUI
{
    /// <summary>
    /// The "status" of a gift that the player already has.
    /// </summary>
    const int Taken = 1;

    JsonTree m_data = JsonTree.Empty;

    public UIStoredValueFeedback() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    int Bought => m_data.GetInt("act_money");

    /// <summary>The gifts in the order of what they ask for.</summary>
    List<(int Id, JsonTree Gift)> Gifts => m_data.GetSubJsonTree("task") is not { } gifts ? []
        : [.. gifts.GetKeys().Select(id => (Id: int.Parse(id),
            Gift: gifts.GetSubJsonTree(id)!)).OrderBy(static gift => gift.Id)];

    public static void Show() =>
        Activities.GetMonthAccumulatedView(static info => UIMgr.instance.ShowUI("StoredValueFeedbackUI", JsonTree.Create("data", info)));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("payEventRuleDesc"), "word_ruleDescription"));
        xSubObject("btnWealth").SetTip(static () => UITip.ShowTextTip(Localization.Get("wold_Wealth_value_desc")));
        // Taking a gift does not redraw the list itself; that is left to Refresh, which reads the
        // player's data under this same key.
        RefreshOn(ZemActivityController.Rebate);
    }

    public override void OnShow(XEvent e)
    {
        Show(e.ps.GetTree("data"));
    }

    /// <summary>He has taken his gifts, or another month has begun.</summary>
    protected override void Refresh() => Show(Player.GetTree(ZemActivityController.Rebate));

    void Show(JsonTree month)
    {
        m_data = month;
        // An end that has passed gives 0, not a negative time. When the countdown ends, the month
        // is asked for again without a callback, as Refresh does the drawing.
        xWidget<XCountdown>("CountDown").StartCountdown(
            Math.Max(0, m_data.GetInt("e_t") - Now), static () => Activities.GetMonthAccumulatedView(null));
        xLabel("lblWealth").SetText($"{Localization.Get("wold_Wealth_value")}: {XUtil.ToFormatString(m_data.GetInt("avg_money"), 1)}");
        UpdateProgressUI();
        // Sorts by status, then reached gifts first, then by id. With 1800 bought and targets of
        // 500 (taken), 1000 and 2000, the order is 1000, 2000, 500.
        UpdateUI();
    }

    void UpdateProgressUI()
    {
        var gifts = Gifts;
        var bar = xWidget<Slider>("sliderBar");
        // The last gift by id sets the full length of the bar, so targets have to rise with the
        // ids. Without gifts, 1 keeps the division below from being by zero.
        var most = gifts.Count > 0 ? gifts[^1].Gift.GetInt("target") : 1;
        var width = bar.GetComponent<Widget>()!.Width;
        xWidget<XList>("sliderList").Fill(gifts, (mark, gift) =>
            mark.GetWidget<Label>("num").SetText(XUtil.ToFormatString(gift.Gift.GetInt("target"), 1)));
        for (var i = 0; i < gifts.Count; i++)
        {
            // Positions count from the middle of the bar. With a width of 400 and a highest target
            // of 2000, the mark for 500 has a share of 0.25 and stands at -100, and the last one
            // at 200.
            var share = gifts[i].Gift.GetInt("target") / (float)most;
            xWidget<XList>("sliderList")[i].gameObject.LocalPosition = new((share - .5f) * width, 0, 0);
        }
        bar.Value = Math.Clamp(Bought / (float)most, 0, 1);
        // The first target above what was bought, or 0 when all are reached, which leaves the
        // label empty. With 1800 bought and a next target of 2000, the label names 200.
        var next = gifts.Select(static gift => gift.Gift.GetInt("target")).FirstOrDefault(target => target > Bought);
        xLabel("progress").SetText(Localization.Get("nowPa", XUtil.ToFormatString(Bought, 1)));
        xLabel("nextProgress").SetText(next == 0 ? "" : Localization.Get("nextPa", XUtil.ToFormatString(next - Bought, 1)));
    }

    /// <summary>What waits comes first, and what was taken last.</summary>
    void UpdateUI() => xWidget<XList>("List").Fill(
        Gifts.OrderBy(static gift => gift.Gift.GetInt("status")).ThenByDescending(gift => Bought >= gift.Gift.GetInt("target"))
            .ThenBy(static gift => gift.Id), ShowGift);

    void ShowGift(GameObject cell, (int Id, JsonTree Gift) gift)
    {
        var (target, isTaken) = (gift.Gift.GetInt("target"), gift.Gift.GetInt("status") == Taken);
        var (isReached, reward) = (Bought >= target, gift.Gift.GetTree("reward"));
        cell.GetWidget<Label>("buyDesc").SetText(Localization.Get("allDia", XUtil.ToFormatString(target, 1)));
        // Capped at the target, so 1800 bought for a target of 500 counts as 500 of 500.
        cell.GetWidget<Label>("buyProgress").SetText(XUtil.OutOf(Math.Min(Bought, target), target));
        cell.GetWidget<Slider>("slider").Value = Math.Clamp(Bought / (float)target, 0, 1);
        cell.GetWidget<XList>("rewardList").Fill(reward.GetKeys(),
            (box, item) => box.GetComponent<XZemViewBox>()!.SetItem(item, reward.GetInt(item)));
        // Exactly one of the three elements is visible: the mark for a taken gift, the take button
        // for one reached but not taken, and the way to the shop for the rest.
        cell.GetElement("TakeBtn").SetActive(isReached && !isTaken);
        cell.GetElement("GoBtn").SetActive(!isReached && !isTaken);
        cell.GetElement("taken").SetActive(isTaken);
        // The request names no gift, so the rewards shown are those listed in the answer, not
        // those of this cell.
        cell.GetElement("TakeBtn").SetListener(static _ => Activities.GetMonthAccumulatedReward(static info =>
            UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"))));
        cell.GetElement("GoBtn").SetListener(_ =>
        {
            UIStoredValueNew.Show();
            CloseUI();
        });
    }
}
