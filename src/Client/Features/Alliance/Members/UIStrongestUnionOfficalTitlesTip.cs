namespace Crownmere;

/// <summary>Says how long something takes, and goes when the time is over.</summary>
public sealed class UIStrongestUnionOfficalTitlesTip : XUI // sic
{
    public UIStrongestUnionOfficalTitlesTip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(int timestamp) =>
        UIMgr.instance.ShowUI("StrongestUnionOfficalTitlesTipUI", JsonTree.Create("timestamp", timestamp));

    public override void OnStart() => xButton("btn_ok").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e) =>
        xWidget<XCountdown>("time").StartCountdown(Math.Max(e.ps.GetInt("timestamp") - Now, 0), () => CloseUI());
}
