namespace Crownmere;

/// <summary>The steward begins the story.</summary>
sealed class StorySamples : ISamples
{
    public Dictionary<string, Action> Screens => new() { ["NpcDlgUI"] = static () => UINpcDlg.Show(Tasks.mainTaskObj!.Speaker) };
}
