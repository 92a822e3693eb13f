/*
 * Offers the publisher's log-in form, with ways to register, change the password, bind a lord or
 * play as a guest. OnShow fills in the stored name and password and decides which extra buttons
 * are seen. Name and password pass through HasBoth, which the registration form shares, before
 * PublisherLoginMgr gets them.
 */
namespace Crownmere;

/// <summary>Logs in with an account of the publisher, or as a guest.</summary>
public sealed class UIMarloLogin : XUI
{
    public UIMarloLogin() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("LoginUI");

    public override void OnStart()
    {
        xButton("Register").SetListener(static _ => UIMarloRegister.Show());
        xButton("Login").SetListener(_ =>
        {
            if (HasBoth(this, out var username, out var password))
                PublisherLoginMgr.instance.PublisherRequestLogin(username, password, "");
        });
        xButton("ChangePassword").SetListener(static _ => UIMarloChangePassword.Show());
        xButton("bind").SetListener(static _ => UIMarloBindActor.Show());
        xButton("guest").SetListener(static _ => UIMgr.instance.ShowOKCancelMessageBox("s_is_anonymity_login", PlayAsGuest));
    }

    public override void OnShow(XEvent e)
    {
        xWidget<TextInput>("username").Value = PublisherLoginMgr.UserName;
        xWidget<TextInput>("password").Value = SecretStore.Get("password");
        var settings = ResourceManager.serverConfig;
        var isForKnown = settings.GetBool("show_marlo_bind_account");
        xSubObject("bind").SetActive(isForKnown);
        // Binding and guest play exclude each other: with show_marlo_bind_account on, "guest"
        // stays hidden whatever hide_guest_login says.
        xSubObject("guest").SetActive(!isForKnown && !settings.GetBool("hide_guest_login"));
    }

    // Nobody gets on without an account.
    public override void OnEscape() { }

    /// <summary>Reads a form's name and password, and tells the player which is missing.</summary>
    internal static bool HasBoth(XUI form, out string username, out string password)
    {
        // Spaces around the name are dropped, but those in the password count: a name of blanks is
        // refused, a password of blanks is not.
        username = form.xWidget<TextInput>("username").Value.Trim();
        password = form.xWidget<TextInput>("password").Value;
        // The name is checked first, so a player who left both empty is told of the name alone.
        var fault = username == "" ? "s_username_can_not_empty" : password == "" ? "s_password_can_not_empty" : "";
        if (fault != "")
            UIMgr.instance.ShowMessage(fault);
        return fault == "";
    }

    /// <summary>The device's guest comes back, if there was one.</summary>
    static void PlayAsGuest()
    {
        var username = PlayerPrefs.GetString("guest_username");
        var password = SecretStore.Get("guest_password");
        // A guest needs both name and password to come back. If either is missing, a new guest is
        // registered with both empty.
        if (username == "" || password == "")
            PublisherLoginMgr.instance.PublisherRequestRegister("", "", PublisherLoginMgr.Guest);
        else
            PublisherLoginMgr.instance.PublisherRequestLogin(username, password, PublisherLoginMgr.Guest);
    }
}
