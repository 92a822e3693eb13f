namespace Crownmere;

/// <summary>Chooses what kind of account this device shall change over to.</summary>
public sealed class UISwitch : XUI
{
    public UISwitch() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("SwitchUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("Email").SetListener(static _ => Leave(Activities.IsBindEmail(), static () => UISwitchMailLogin.Show(true)));
        xButton("Phone").SetListener(static _ => Leave(Account.BoundPhone != "", UISwitchLoginPhone.Show));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xSubObject("Email").SetActive(Features.CheckFeatureIsUnlock("SWITCH_EMAIL"));
        xWidget<UIGridEx>("Container").Reposition();
    }

    /// <param name="isKnown">The player already has such an account, which this device would leave.</param>
    static void Leave(bool isKnown, Action change)
    {
        if (isKnown)
            UIMgr.instance.ShowOKCancelMessageBox("remplace_account", change);
        else
            change();
    }
}
