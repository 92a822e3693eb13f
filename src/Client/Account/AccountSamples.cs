namespace Crownmere;

/// <summary>What can stand between a player and his city.</summary>
sealed class AccountSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["PlatformLoginUI"] = static () => UIPlatformLogin.Show(GlobalManager.currentState!),
        ["EmailLoginErrorUI"] = static () => UIEmailLoginError.ShowUI("word_FriendlyNotice", "otherEqi", null),
        ["DeleteAccountPromptUI"] = static () => UIDeleteAccountPrompt.Show("1001", "", "", false),
    };
}
