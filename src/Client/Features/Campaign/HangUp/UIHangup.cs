/*
 * Shows the goods gathered since the last visit, with their running time and the rates per minute,
 * and collects them. ShowUI asks for the goods first and opens the window with the answer. OnShow
 * hands them to ShowFinds, which keeps them in viewData, where Take looks to decide between
 * collecting and merely closing. Collecting goes through the server, and the window closes once
 * the answer has been handled.
 */
namespace Crownmere;

/// <summary>What the heroes have brought home by themselves since the player last looked, to be taken.</summary>
public sealed class UIHangup : XUI
{
    /// <summary>Their packs are full then.</summary>
    public const int MostSeconds = 12 * Span.Hour;

    /// <summary>Amounts of the reply, and the items that show them; the last one stands first.</summary>
    static readonly (string Amount, string Item)[] s_amounts = [("M", "M"), ("HEP", "HEP"), ("lord_exp", "EXP_L"), ("H_DUST", "H_DUST")];

    public UIHangup() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Told when the player has taken it all.</param>
    public static void ShowUI(UIEventCallback? cb) => HangUp.ShowHangUpReward(info =>
        UIMgr.instance.ShowUI("HangupUI", JsonTree.Create("gj_reward", info.GetSubJsonTree("gj_reward"), "cb", cb)));

    public override void OnStart()
    {
        // The cross takes it too: nobody leaves anything lying.
        xButton("takeBtn").SetListener(_ => Take());
        xButton("Close").SetListener(_ => Take());
    }

    public override void OnShow(XEvent e)
    {
        // Cut off at the limit, so both the starting value and the display mode stay within twelve
        // hours.
        var elapsed = Math.Min(HangUp.Elapsed, MostSeconds);
        xWidget<XCountdown>("hangupTime/time").StartIncrease(elapsed, XCountdown.GetModeBySeconds(elapsed), null, MostSeconds);
        var level = MainlineController.GetLevelCfg(Campaign.GetCurrentLevel()) ?? JsonTree.Empty;
        ShowRate("gemReward/reward", level.GetInt("crystal"));
        ShowRate("expReward/reward", level.GetInt("hero_exp"));

        ShowFinds(e.ps.GetSubJsonTree("gj_reward"));
        xSubObject("double").SetActive(IsDoubled());
    }

    void ShowFinds(JsonTree? reward)
    {
        // Take reads this entry, so finds that arrive later must be stored here too, or the button
        // would only close the window.
        viewData!["gj_reward"] = reward;
        xSubObject("nonReward").SetActive(reward is null);
        xSubObject("takeBtn").SetActive(reward is not null);
        xWidget<XList>("rewardList").Fill(Items(reward),
            static (cell, item) => cell.GetComponent<XZemViewBox>()!.SetItem(item.id, item.count));
        // The first finds come while he looks.
        if (reward is null && Campaign.GetCurrentLevel() != "" && HangUp.Elapsed < Span.Minute)
            TimerMgr.instance.SetDelayTimer(this, "first finds", Span.Minute - HangUp.Elapsed + 1,
                () => HangUp.ShowHangUpReward(WhileOpen(info => ShowFinds(info.GetSubJsonTree("gj_reward")))));
        // What lies here lets him rise.
        if (reward is not null && WeakGuideManager.IsLed)
            ArrowManager.ShowArrowAtObj(xSubObject("takeBtn"), ArrowDirection.BUTTOM);
    }

    public override void OnClose(XEvent e) => PlayerEvents.FireEvent(CommonEventName.Show_Level_Arrow, JsonTree.Create("isShow", true));

    static List<ID_Count> Items(JsonTree? reward)
    {
        var items = JsonTree.ToID_CountArray(reward?.GetSubJsonTree("item") ?? JsonTree.Empty);
        // Each amount above zero goes in at index 0, ahead of the items. With M 500 and H_DUST 20
        // the list begins H_DUST, M. A null reward counts as zero throughout and gives an empty
        // list.
        foreach (var (amount, item) in s_amounts)
            if ((reward?.GetInt(amount) ?? 0) is > 0 and var count)
                items.Insert(0, new(item, count));
        return items;
    }

    static bool IsDoubled()
    {
        var (time, now) = (Player.GetTree("double_act.gjBoxDouble"), GuaJiController.currentTimeStamp);
        // The start second counts as doubled, the end second no longer does.
        return time.GetInt("start_time") <= now && now < time.GetInt("end_time");
    }

    void ShowRate(string label, int perMinute) =>
        xLabel(label).SetText($"+{XUtil.ToFormatString(perMinute, 1)}/{Localization.Get("word_minute")}");

    void Take()
    {
        // With nothing to collect, no request is sent and the caller's callback isn't told.
        if (viewData!.GetSubJsonTree("gj_reward") is null)
        {
            CloseUI();
            return;
        }
        // The window stays open until the reply comes; the callback runs before it closes and may
        // be null.
        HangUp.GetHangUpReward(reply =>
        {
            HangUp.hangUpTime = reply.GetInt("gj_start_time");
            GuaJiController.PlayRewardAni(reply);
            viewData.GetUIEventCallback("cb")?.Invoke(reply);
            CloseUI();
        });
    }
}
