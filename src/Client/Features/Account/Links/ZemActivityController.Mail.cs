using System.Text;

namespace Crownmere;

/// <remarks>
/// The e-mail address that opens the account on any device. Passwords leave the game as digests only. The log-in screens ask before there
/// is a player, so they need no controller.
/// </remarks>
public sealed partial class ZemActivityController
{
    const string Address = "mailBindInfo";

    public bool IsBindEmail() => Player.GetInt(Address + ".mail_bind") == 1;

    public string BoundMail => Player.GetString(Address + ".mail");

    /// <summary>Has a code sent to the address that shall be linked.</summary>
    /// <param name="change">1 when it takes the place of another one.</param>
    public static void ReqBindMailCode(string mail, int change, UIEventCallback? cb) =>
        Ask("ClientAction.sendBindingMail", JsonTree.Create("mail", mail, "change", change), cb);

    /// <summary>Has a code sent to the address that is linked now.</summary>
    public static void SendChangeCode(UIEventCallback? cb) => Ask("ClientAction.sendChangeCode", null, cb);

    public void CheckChangeCode(string code, UIEventCallback? cb) =>
        Ask("ClientAction.checkChangeCode", JsonTree.Create("code", code), cb);

    public void ReqBindMail(string mail, string bindCode, int change, string pw, UIEventCallback? cb) =>
        Ask("ClientAction.setBindingMail", JsonTree.Create("mail", mail, "code", bindCode, "change", change, "pw", Digest(pw)), info =>
        {
            Player.SetInt(Address + ".mail_bind", info.GetInt("mail_bind"), false);
            Player.SetInt(Address + ".m_b_time", info.GetInt("m_b_time"), false);
            Player.SetString(Address + ".mail", info.GetString("mail"), true);
            StayLoggedIn(info.GetString("mail"), pw);
            cb?.Invoke(info);
            UIMgr.instance.eventService.FireEvent(CommonEventName.Update_Email_Bind);
        });

    public static void ReqMailLoginCodeUnLogin(string mail, string code, UIEventCallback? cb) =>
        Ask("ClientAction2.sendMailLogin", JsonTree.Create("mail", mail, "lang", LocalizationMgr.languageShortCode, "code", code), cb);

    public static void ReqMailPwdForgetCode(string mail, UIEventCallback? cb) =>
        Ask("SiteAction.mailPwdForget", JsonTree.Create("mail", mail, "lang", LocalizationMgr.languageShortCode), cb);

    public static void ReqMailPwdReset(string mail, string mpw, string code, UIEventCallback? cb) =>
        Ask("SiteAction.mailPwdReset",
            JsonTree.Create("mail", mail, "mpw", Digest(mpw), "code", code, "lang", LocalizationMgr.languageShortCode), info =>
            {
                StayLoggedIn(mail, mpw);
                cb?.Invoke(info);
            });

    /// <summary>What the game sends and keeps in place of a password.</summary>
    internal static string Digest(string password) => XUtil.CalMD5(Encoding.UTF8.GetBytes(password));

    /// <summary>
    /// A device that logs in with the old address or password would be shut out at its next start. Another account's password, which the
    /// player can have forgotten too, changes nothing here.
    /// </summary>
    static void StayLoggedIn(string mail, string password)
    {
        if (GlobalManager.main_actor is not null && PlayerPrefs.GetString("login_platform_id") is "PASSWORD" or "MAIL"
            && mail.Equals(Activities.BoundMail, StringComparison.OrdinalIgnoreCase))
            UISwitchMailLogin.Remember(mail, password);
    }
}
