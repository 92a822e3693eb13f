namespace Crownmere;

/// <summary>What a partner's players see first.</summary>
sealed class PlatformSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["BriselLoginUI"] = static () =>
        {
            PlayerPrefs.SetString(BriselPlatformAdapter.LastId, "aldric");
            UIBriselLogin.Show(static (_, _) => UIMgr.instance.CloseUI("BriselLoginUI"));
        },
    };
}
