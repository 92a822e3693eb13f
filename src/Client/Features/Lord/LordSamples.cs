namespace Crownmere;

/// <summary>The lord's page and its dialogs.</summary>
sealed class LordSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["ResetLordGeniusUI"] = static () => UIResetLordGenius.Show("REBIRTH", "", static () => { }, 1),
        ["ResetLordGeniusUI many"] = static () => UIResetLordGenius.Show("POISON", "", static () => { }, 3),
    };
}
