/*
 * Offers the ways to change accounts and shows those that apply on this device. E-mail and phone
 * open their own dialogs, after a question from Leave if the account already has such a link;
 * Google and Facebook go straight to Account.Switch, and the guest button logs in anew. Offer
 * stands apart: callers use it to warn the player before he leaves an account that fails
 * CheckAccountState.
 */
namespace Crownmere;

/// <summary>Chooses what kind of account this device shall change over to.</summary>
public sealed class UISwitch : XUI
{
    const int RowHeight = 76, Columns = 2;

    static readonly string[] s_firms = ["Google", "Facebook"];

    public UISwitch() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("SwitchUI");

    /// <summary>Lets the player choose. Whoever leaves an account that nothing is linked to never finds it again.</summary>
    public static void Offer(Action choose)
    {
        if (Account.CheckAccountState())
            choose();
        else
            UIMgr.instance.ShowMessageBox("account_binding_tips8", MessageBoxMode.CUSTOM_CLOSE, ["word_ok", "word_cancel"], answer =>
            {
                if (answer.GetInt("btnIndex") == 1)
                    choose();
            });
    }

    public override void OnStart()
    {
        xButton("Email").SetListener(static _ => Leave(Activities.IsBindEmail(), static () => UISwitchMailLogin.Show(true)));
        xButton("Google").SetListener(static _ => Account.Switch("GP"));
        xButton("Facebook").SetListener(static _ => Account.Switch("FB"));
        xButton("Phone").SetListener(static _ => Leave(Account.BoundPhone != "", static () => UISwitchLoginPhone.Show(true)));
        xButton("Guest").SetListener(static _ => UISwitchMailLogin.GoOnAsGuest());
    }

    public override void OnShow(XEvent e)
    {
        xSubObject("Email").SetActive(Features.CheckFeatureIsUnlock("SWITCH_EMAIL"));
        foreach (var firm in s_firms)
            xSubObject(firm).SetActive(IHost.Current is not null);
        // Hidden when the stored way to log in is "" or "mobile".
        xSubObject("Guest").SetActive(PlayerPrefs.GetString("login_platform_id") is not ("" or "mobile"));
        // Counted only after the buttons above are switched on or off, because the frame's height
        // depends on it. Division rounds up: three ways make (3 + 1) / 2 = 2 rows, or 152; five
        // make 3 rows, or 228.
        var ways = UIGridEx.ShownChildren(xSubObject("Container")).Count;
        topFrame!.FitTo(xWidget<Widget>("Container"), (ways + Columns - 1) / Columns * RowHeight);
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
