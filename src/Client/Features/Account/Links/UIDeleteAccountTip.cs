namespace Crownmere;

/// <summary>Tells a player who has asked for the end of his account how long there is still a way back.</summary>
public sealed class UIDeleteAccountTip : XUI
{
    public UIDeleteAccountTip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("DeleteAccountTipUI");

    public override void OnStart()
    {
        xButton("btnCancel").SetListener(_ => Account.CancleDeleteAccount(WhileOpen(_ => CloseUI())));
        xButton("btnExit").SetListener(static _ => GlobalManager.instance.Quit());
    }

    public override void OnShow(XEvent e)
    {
        var countdown = xWidget<XCountdown>("Message");
        countdown.stringFormatStr = Localization.Get("wold_delete");
        countdown.StartCountdown(Player.GetInt("del_account_time") - Now, static () => GlobalManager.instance.Quit());
    }

    // He stays or he goes.
    public override void OnEscape() { }
}
