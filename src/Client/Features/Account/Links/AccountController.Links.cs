namespace Crownmere;

/// <remarks>What is linked to the account, how this device logs in, and the end of it all.</remarks>
public sealed partial class AccountController
{
    internal const string Phone = "PH";

    public string BoundPhone => Player.GetString("binding_data.binding_data." + Phone);

    /// <summary>Asks what is linked, and keeps it.</summary>
    public void GetLinkInfo(UIEventCallback? cb) => Ask("UserAction.MbAccountsBindingView", null, info =>
    {
        Player.UpdatePropertySet(JsonTree.Create("binding_data", info));
        cb?.Invoke(info);
    });

    /// <summary>Gives the account a phone number and a password, with which this device logs in from then on.</summary>
    /// <param name="pw2">The password once more.</param>
    public void BindPhone(string phone, string pw, string pw2, UIEventCallback? cb) =>
        Ask("UserAction.phoneAccountsBinding", JsonTree.Create("phone", phone, "pw", pw, "confirm_pw", pw2), info =>
        {
            Remember(Phone, phone, pw);
            UIMgr.instance.ShowMessage("Maincity_428");
            cb?.Invoke(info);
        });

    /// <summary>
    /// Takes the phone off the account. Whoever came by it goes on as the guest of this device, or by his e-mail address where the guest
    /// has another city.
    /// </summary>
    public void UnBindPhone(string pw)
    {
        var cameByPhone = PlayerPrefs.GetString("login_platform_id") == Phone;
        Ask("UserAction.phoneAccountsUnbinding", JsonTree.Create("pw", pw, "by_phone", cameByPhone ? 1 : 0), info =>
        {
            if (!cameByPhone)
                GlobalManager.GotoState("UserPlatformLogin", restartSame: true);
            else if (info.GetInt("is_guest") == 1 || Activities.BoundMail == "")
                LogInAs("", "", "");
            else
                LogInAs("PASSWORD", Activities.BoundMail, "");
        });
    }

    /// <summary>Changes over to the account of a phone.</summary>
    public void SwitchPhone(string phone, string pw) =>
        Ask("UserAction.checkPhonePassword", JsonTree.Create("phone", phone, "pw", pw), _ => LogInAs(Phone, phone, pw));

    /// <summary>Asks for the end of the account, which comes in a few days. The game begins anew.</summary>
    /// <param name="type">The ids of the reasons, with commas between them.</param>
    public void DeleteAccount(string type, string device, UIEventCallback? cb) =>
        Ask("UserAction.delUser", JsonTree.Create("type", type, "del_device", device), info =>
        {
            cb?.Invoke(info);
            GlobalManager.GotoState(GlobalManager.SN_UPDATE, new());
        });

    public void CancleDeleteAccount(UIEventCallback? cb) => Ask("UserAction.undeleteUser", null, info => // sic
    {
        Player.UpdatePropertySet(JsonTree.Create("del_account_time", 0));
        cb?.Invoke(info);
    });

    internal static void LogInAs(string way, string user, string password)
    {
        Remember(way, user, password);
        GlobalManager.GotoState("UserPlatformLogin", restartSame: true);
    }

    /// <summary>From now on this device logs in so: at its next start, and already when the player goes to another kingdom.</summary>
    internal static void Remember(string way, string user, string password)
    {
        PlayerPrefs.SetString("login_platform_id", way);
        PlayerPrefs.SetString("userID", user);
        SecretStore.Set("userPW", password);
        GlobalManager.userInfo.Merge(JsonTree.Create("login_platform_id", way, "userID", user, "userPW", password));
    }
}
