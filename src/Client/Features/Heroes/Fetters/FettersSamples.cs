namespace Crownmere;

/// <summary>All bonds, and two of them: one that is awake in part, and one whose heroes aren't all there.</summary>
sealed class FettersSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["FettersListUI"] = UIFettersList.Show,
        ["FettersInfoUI"] = static () => UIFettersInfo.Show("1"),
        ["FettersInfoUI missing"] = static () => UIFettersInfo.Show("2"),
    };
}
