namespace Crownmere;

/// <summary>Sells what the heroes would find in the next hours. The first time each day costs nothing.</summary>
public sealed class UIQuickHangup : XUI
{
    public UIQuickHangup() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static int m_endTime => Player.GetInt("dungeonView.end_time");

    public static void ShowUI()
    {
        UIMgr.instance.PlaySound("sound/click_openwin");
        UIMgr.instance.ShowUI("QuickHangupUI");
    }

    public override void OnStart()
    {
        xButton("takeBtn").SetListener(_ => Buy());
        // Diamonds that he buys on the way may raise his rank, and with it the number of times.
        RefreshOn("user_info.vip_lv");
    }

    protected override void Refresh()
    {
        xWidget<XCountdown>("resetTime/time").StartCountdown(m_endTime - GuaJiController.currentTimeStamp,
            () => HangUp.GetHangUpTime(WhileOpen(_ => Refresh())));
        xLabel("desc")
            .SetText($"{Localization.Get("Hangup_Quick_Tips1", ConfigManager.rules.GetInt("fast_on"))}\n"
                + Localization.Get("Hangup_Quick_Tips2"));
        xLabel("remainTime/time").SetInt(Math.Max(0, HangUp.remain_get_times));
        var price = HangUp.gj_reward_price;
        xButton("takeBtn").SetButtonSpriteName(price == 0 ? "button_teal" : "button_amber");
        xWidget<PriceTag>("takeBtn").Show("D", price);
    }

    void Buy()
    {
        if (HangUp.remain_get_times < 1)
            UIMgr.instance.ShowMessage("Hangup_Quick_Tips3");
        else if (HangUp.gj_reward_price is > 0 and var price)
            Shop.UseDiamond(price, Take, ZemShopController.EUseDiamondTipFlag.QUICK_HANG_UP);
        else
            Take();
    }

    void Take() => HangUp.GetQuickHangUpReward(reply =>
    {
        UIMgr.instance.PlaySound("sound/click_finish");
        HangUp.get_gj_reward_times++;
        UIQuickHangupRewards.ShowUI(reply);
        Refresh();
    });
}
