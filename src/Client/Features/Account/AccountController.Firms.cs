namespace Crownmere;

/// <remarks>Accounts of other firms, with which the player finds his city on any device.</remarks>
public sealed partial class AccountController
{
    /// <summary>What the server calls them, and by what name their log-in goes.</summary>
    static readonly Dictionary<string, string> s_firms = new() { ["GP"] = "google", ["FB"] = "facebook", ["HW"] = "HW" };

    public override void OnStart()
    {
        GlobalManager.eventService.SetEventListener("third_party_login_on_success", this,
            AccountMgr.instance.On_third_party_login_on_success);
    }

    /// <summary>What the player is called there; "" when his city isn't linked to the firm.</summary>
    public string NameAt(string firm) => Player.GetString("binding_data.binding_data." + firm) is { Length: > 0 } id
        ? Player.GetString("binding_data.binding_name." + firm) is { Length: > 0 } name ? name : id : "";

    /// <summary>Links the city to the player's account at a firm.</summary>
    public void Bind(string type, UIEventCallback? cb) => Verify(type, account => ReqBind(account.GetString("userID"), type,
        account.GetString("user_name"), type == "FB" ? JsonTree.Create("pf_access_token", account.GetString("token")) : null, cb));

    public void ReqBind(string bindUID, string bindType, string bind_name, JsonTree? extraData, UIEventCallback? cb)
    {
        var request = JsonTree.Create("bind_uid", bindUID, "type", bindType, "bind_name", bind_name);
        request.Merge(extraData ?? JsonTree.Empty);
        Ask("UserAction.MbAccountsBinding", request, info =>
        {
            cb?.Invoke(info);
            Remember(bindType, bindUID, "");
        });
    }

    /// <summary>Takes an account at a firm off the city. Whoever logs in with that one comes back as the guest of this device.</summary>
    public void UnBind(string bindUID, string bindType, UIEventCallback? cb) =>
        Ask("UserAction.MbAccountsUnbinding", JsonTree.Create("bind_uid", bindUID, "type", bindType), info =>
        {
            if (bindUID == PlayerPrefs.GetString("userID"))
                LogInAs("", "", "");
            else
                cb?.Invoke(info);
        });

    /// <summary>Changes over to the city that is linked to the player's account at a firm.</summary>
    public void Switch(string type) => Verify(type, account =>
    {
        var (way, user) = (account.GetString("login_platform_id"), account.GetString("userID"));
        AccountMgr.instance.CheckFidIsExist(user, answer =>
        {
            if (answer.GetString("result") == "ok")
                LogInAs(way, user, "");
        });
    });

    static void Verify(string type, UIEventCallback then)
    {
        if (s_firms.TryGetValue(type, out var service))
            AccountMgr.instance.GetAccountLoginID(service, then, AccountMgr.enLoginActionType.Verify);
    }
}
