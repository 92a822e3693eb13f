namespace Crownmere;

/// <summary>Serves the account screens: checks accounts without entering the game, and knows the device.</summary>
public sealed partial class AccountMgr : XSmartBehaviour
{
    public enum enLoginActionType
    {
        Login,

        /// <summary>The account is only looked up, to bind it or to change over to it.</summary>
        Verify,
    }

    public static AccountMgr instance { get; private set; } = null!;

    public enLoginActionType loginActionType { get; set; }

    protected override void Awake() => instance = this;

    public string GetDeviceUniqueIdentifier() => Device.Id;

    /// <summary>Tries an e-mail address with its password or with a code. What is wrong the player is told, and nobody else.</summary>
    public void CheckFidIsRight(string l_mail, string pw, string code, UIEventCallback cb) => Ask("ClientAction2.checkAccounts",
        code == "" ? JsonTree.Create("fid", l_mail, "pw", ZemActivityController.Digest(pw), "lang", LocalizationMgr.languageShortCode)
            : JsonTree.Create("l_mail", l_mail, "code", code, "lang", LocalizationMgr.languageShortCode),
        _ => cb(JsonTree.Create("result", "ok")));
}
