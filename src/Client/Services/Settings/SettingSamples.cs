namespace Crownmere;

/// <summary>The settings, as long as no feature stands beside them.</summary>
sealed class SettingSamples : ISamples
{
    public Dictionary<string, Action> Screens => new() { ["OtherUI"] = UIOther.Show };
}
