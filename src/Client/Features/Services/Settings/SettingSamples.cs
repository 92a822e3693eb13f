namespace Crownmere;

/// <summary>The settings, and what the game asks of the player now and then.</summary>
sealed class SettingSamples : ISamples
{
    const string Page = "https://example.com/crownmere";

    public Dictionary<string, Action> Screens => new()
    {
        ["OtherUI"] = UIOther.Show,
        ["PingFenUI"] = static () => UIMgr.instance.ShowUI("PingFenUI"),
        ["PrizeSurveryUI"] = UIPrizeSurvery.Show,
        ["UserAgreementMessageBox"] = static () =>
        {
            Player.SetString("terms_url", Page + "/terms", false);
            Player.SetString("privacy_url", Page + "/privacy", false);
            UIUserAgreementMessageBox.Show();
        },
    };
}
