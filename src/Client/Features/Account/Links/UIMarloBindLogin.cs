namespace Crownmere;

/// <summary>Lets a guest go on, or give himself a name and a password with which he finds his city anywhere.</summary>
public sealed class UIMarloBindLogin : XUI
{
    public UIMarloBindLogin() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("MarloBindLoginUI");

    public override void OnStart()
    {
        xButton("Register").SetListener(_ =>
        {
            if (UIMarloLogin.HasBoth(this, out var username, out var password))
                PublisherLoginMgr.instance.PublisherRequestRegister(username, password, PublisherLoginMgr.Named);
        });
        xButton("Login").SetListener(static _ => PublisherLoginMgr.instance.PublisherRequestLogin(
            PublisherLoginMgr.UserName, SecretStore.Get("password"), PublisherLoginMgr.Guest));
    }

    // Nobody gets on without an account.
    public override void OnEscape() { }
}
