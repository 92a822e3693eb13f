/*
 * Turns a prize wheel, one draw for every full Price of diamonds spent. OnDraw checks the draws
 * left and settles whether to skip the animation, then ClickTurnBtn asks the server. With
 * animation Spin turns the wheel, without it the slot is hit at once, and both ways end in
 * ShowPrizes. While m_inRotation is set, new draws, refreshes and the refilling of the wheel are
 * held back. UITimeLotteryTask reads the same Data for its chests.
 */
using System.Collections;

namespace Crownmere;

/// <summary>The spenders' wheel: so many diamonds that were spent turn it once.</summary>
public sealed class UITimeLottery : XUI
{
    internal const string Screen = "TimeLotteryUI", Boxes = "big_lotto_task";

    const float HitSeconds = 0.8f;

    Routine? m_spin;
    bool m_inRotation;

    /// <summary>What the wheel brings, until it stands still.</summary>
    JsonTree m_waitForPopRewards = new();

    public UITimeLottery() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("BIG_LOTTO"));

    internal static JsonTree Data => Player.GetTree(ZemActivityController.Lotto);

    /// <summary>
    /// At least 1, because it is used as a divisor and a missing rule must not lead to a division
    /// by zero.
    /// </summary>
    static int Price => Math.Max(1, ConfigManager.rules.GetInt("diamond_use"));

    /// <summary>
    /// Whole prices only: 2500 spent at a price of 1000 earn 2 draws, and with one used 1 is left.
    /// </summary>
    static int DrawsLeft => Data.GetInt("box_diamond") / Price - Data.GetInt("box_times");

    static string SkipAnimation => Lord.uidk + "TIME_LOTTERY_ANI";

    PrizeWheel Wheel => xWidget<PrizeWheel>("wheel");

    public static void Show() => Activities.BigLottoView(static view => UIMgr.instance.ShowUI(Screen, JsonTree.Create("data", view)));

    public override void OnStart()
    {
        xButton("ExtraRewardsBtn").SetListener(static _ => UITimeLotteryTask.Show());
        xButton("TurnBtn").SetListener(_ => OnDraw());
        // Diamonds can be spent elsewhere while this is open.
        RefreshOn("user_info.score.D");
    }

    public override void OnShow(XEvent e)
    {
        // OnClose can stop Spin before it clears this flag. Left set, it would block further
        // draws.
        m_inRotation = false;
        xLabel("TitleTip").SetText(Localization.Get("limitedTimeDrawRule", XUtil.ToFormatString(Price, 1)));
        UpdateGemLotteryInfo();
    }

    /// <summary>Who leaves while the wheel turns finds his prize in the bag.</summary>
    public override void OnClose(XEvent e) => StopRoutine(m_spin);

    /// <summary>Shows whether a chest can be opened.</summary>
    public void SetBoxRedPoint() => xSubObject("ExtraRewardsBtn").SetGuidePoint(
        ConfigManager.GetTable(Boxes).Any(static row => row.Value is JsonTree box
            && !Data.GetStringList("box_reward").Contains(row.Key) && box.GetInt("num") <= Data.GetInt("box_times")));

    public void ClickTurnBtn(bool playAni) => Activities.BigLottoRoll(WhileOpen(draw =>
    {
        // Kept in a field because the prizes are known before the turn but may only be shown after
        // it.
        m_waitForPopRewards = ZemItemController.GainsOf(draw.GetSubJsonTreeList("syncItem"));
        // The server counts slots from 1, the wheel from 0.
        var slot = draw.GetInt("reward.index") - 1;
        if (playAni)
        {
            m_spin = StartRoutine(Spin(slot));
            return;
        }
        Wheel.Hit(slot);
        ShowPrizes();
    }));

    void UpdateGemLotteryInfo()
    {
        // Runs from Price down to 1 and is not 0: 2300 spent at 1000 leave 700 and fill the slider
        // to 0.3, while exactly 2000 leave 1000 and empty it.
        var toNext = Price - Data.GetInt("box_diamond") % Price;
        xLabel("NextTip").SetText(Localization.Get("limitedTimeDrawContinue", XUtil.ToFormatString(toNext, 1)));
        xWidget<Slider>("toNext").Value = 1 - (float)toNext / Price;
        xLabel("LeftTimes").SetText($"{Localization.Get("limitedTimeDrawLeftTime")} {DrawsLeft}");
        Phase.Count(xWidget<XCountdown>("EndTime"), null,
            ("personal_activity_3", ActivityController.FirstTime("BIG_LOTTO").GetInt("endTime")));
        // The event may end while the wheel turns.
        if (!m_inRotation)
            Wheel.Show(Enumerable.Range(1, 12).Select(static slot => ConfigManager.GetConfig("big_lotto", $"{slot}") is { } prize
                ? JsonTree.Create(prize.GetString("item"), prize.GetInt64("num")) : null));
        SetBoxRedPoint();
    }

    /// <summary>
    /// A refresh during a turn is dropped. ShowPrizes redraws the numbers when the wheel has
    /// stopped.
    /// </summary>
    protected override void Refresh()
    {
        if (!m_inRotation)
            Activities.BigLottoView(WhileOpen(_ => UpdateGemLotteryInfo()));
    }

    void OnDraw()
    {
        if (m_inRotation)
            return;
        if (DrawsLeft < 1)
            UIMgr.instance.ShowMessage("DiaTargetNo");
        else
            UIMgr.instance.AskDaily(SkipAnimation, skip => UIMgr.instance.ShowOKCancelMessageBox3("wantSkipAni", WhileOpen(skip),
                WhileOpen(_ => ClickTurnBtn(true)), "word_prompt", customTexts: UIMgr.S_BtnKeys_OK_CANCLE, check_box: true),
                () => ClickTurnBtn(false));
    }

    /// <summary>
    /// The flag must fall before ShowPrizes, since the redraw in there refills the wheel only when
    /// nothing turns. The wait after the hit lets the player see the slot before the prize window
    /// opens.
    /// </summary>
    IEnumerator Spin(int slot)
    {
        m_inRotation = true;
        yield return Wheel.TurnTo(slot);
        Wheel.Hit(slot);
        yield return new WaitSeconds(HitSeconds);
        m_inRotation = false;
        ShowPrizes();
    }

    void ShowPrizes()
    {
        // The field is emptied before the window opens, so the same prizes are not shown twice.
        // The local keeps them for the callback.
        var prizes = m_waitForPopRewards;
        m_waitForPopRewards = new();
        if (prizes.Count > 0)
            UISpecialReward.ShowUI(prizes, _ => UITaskReward.ShowGetRewardsFlowToTopLeft(prizes));
        UpdateGemLotteryInfo();
    }
}
