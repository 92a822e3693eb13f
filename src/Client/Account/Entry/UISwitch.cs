/*
 * Offers up to four kinds of account and passes the choice on: Google and Facebook go straight to
 * Account, e-mail and phone open their own login screens through Leave, which asks first if one is
 * already bound.
 */
namespace Crownmere;

/// <summary>Chooses what kind of account this device shall change over to.</summary>
public sealed class UISwitch : XUI
{
    const int RowHeight = 76;

    public UISwitch() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("SwitchUI");

    public override void OnStart()
    {
        base.OnStart();
        // The binding is looked up at the click, not when the screen starts, so a change in
        // between counts.
        xButton("Email").SetListener(static _ => Leave(Activities.IsBindEmail(), static () => UISwitchMailLogin.Show(true)));
        xButton("Google").SetListener(static _ => Account.Switch("GP"));
        xButton("Facebook").SetListener(static _ => Account.Switch("FB"));
        xButton("Phone").SetListener(static _ => Leave(Account.BoundPhone != "", static () => UISwitchLoginPhone.Show(true)));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xSubObject("Email").SetActive(Features.CheckFeatureIsUnlock("SWITCH_EMAIL"));
        foreach (var firm in (string[])["Google", "Facebook"])
            xSubObject(firm).SetActive(IHost.Current is not null);
        // Without a host Google and Facebook are hidden and 76 is enough; with one it takes 152.
        topFrame!.FitTo(xWidget<Widget>("Container"), IHost.Current is null ? RowHeight : 2 * RowHeight);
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
