namespace Crownmere;

/// <summary>The lord's page and its dialogs.</summary>
sealed class LordSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["ViewLordInfoUI"] = static () => UIViewLordInfo.Show($"GU_{Lord.k}_523"),
        ["ViewLordInfoUI strong"] = static () => UIViewLordInfo.Show($"GU_{Lord.k}_555"),
        ["ResetLordGeniusUI"] = static () => UIResetLordGenius.Show("REBIRTH", "", static () => { }, 1),
        ["ResetLordGeniusUI many"] = static () => UIResetLordGenius.Show("POISON", "", static () => { }, 3),
    };
}
