namespace Crownmere;

/// <summary>Tells what today's log-in brought in VIP points, and what tomorrow's will. A tap anywhere closes it.</summary>
public sealed class UILoginShowVip : XUI
{
    const string Screen = "LoginShowVipUI";

    public UILoginShowVip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI(Screen);

    /// <summary>Shows it at the first log-in of each day, to those who have a VIP level.</summary>
    public static void Greet()
    {
        if (Lord.vip_level > 0)
            UIShowQueueMgr.instance!.ShowOnce(Screen, TimeMgr.instance.GetNextDayStartTimeStamp() - Now);
    }

    /// <summary>The server may tell of the visit when this shows already.</summary>
    public override void OnStart() => RefreshOn("user_info");

    protected override void Refresh()
    {
        var (level, days) = (Lord.vip_level, Player.GetInt("user_info.vip_login"));
        xWidget<Sprite>("vip_lv").SetSpriteName($"vip_{level}");
        xLabel("VipScore").SetText(Localization.Get("VIP_Login_tips1", Player.GetInt("user_info.vip_login_score")));
        xLabel("ContinuousLogin").SetText(Localization.Get("VIP_Login_tips2", days));
        xLabel("NextLoginScore").SetText(Localization.Get("VIP_Login_tips3", Player.GetInt("user_info.vip_next_score")));
    }

    public override void OnClickScreen() => CloseUI();
}
