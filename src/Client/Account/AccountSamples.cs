/*
 * Pairs screen names with actions that open those account screens with made-up arguments, and
 * lists in Meant a name whose screen doesn't open, with the reason.
 */
namespace Crownmere;

/// <summary>What can stand between a player and his city.</summary>
sealed class AccountSamples : ISamples
{
    /// <summary>
    /// Each read builds a new dictionary. The maintenance times are taken when the action runs: 600
    /// and 4200 past the current timestamp, so 3600 apart.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["PlatformLoginUI"] = static () => UIPlatformLogin.Show(GlobalManager.currentState!),
        ["EmailLoginErrorUI"] = static () => UIEmailLoginError.ShowUI("word_FriendlyNotice", "otherEqi", null),
        ["SelectLoginPlatformUI"] = static () => UISelectLoginPlatform.Show(static _ => { },
            [JsonTree.Create("name", "Guest", "type", "mobile"), JsonTree.Create("name", "Mail", "type", "MAIL")]),
        ["MaintenanceUI"] = static () => UIMaintenance.Show(JsonTree.Create("key", "server_pause_notice",
            "stime", TimeMgr.instance.GetTimeStamp() + 600, "etime", TimeMgr.instance.GetTimeStamp() + 4200)),
        ["DeleteAccountPromptUI"] = static () => UIDeleteAccountPrompt.Show("1001", "", "", false),
    };

    // It stays only while something arrives.
    public Dictionary<string, string[]> Meant => new() { ["UpdateResource"] = ["It doesn't open."] };
}
