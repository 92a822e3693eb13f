/*
 * Checks the name and password of a new publisher account and registers it once the player has
 * confirmed them.
 */
namespace Crownmere;

/// <summary>Makes an account with the publisher.</summary>
public sealed class UIMarloRegister : XUI
{
    public UIMarloRegister() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("RegisterUI");

    public override void OnStart() => xButton("register").SetListener(_ => Register());

    void Register()
    {
        if (!UIMarloLogin.HasBoth(this, out var username, out var password))
            return;
        // HasBoth has already refused an empty name, which All would let pass. "Aldric_7" is
        // accepted, "Aldric-7" and letters with accents are not.
        if (!username.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '@' or '.' or '_'))
            UIMgr.instance.ShowMessage("s_username_format_error");
        else
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_register_tip", username, new string('*', password.Length)),
                () => PublisherLoginMgr.instance.PublisherRequestRegister(username, password, PublisherLoginMgr.Named));
    }
}
