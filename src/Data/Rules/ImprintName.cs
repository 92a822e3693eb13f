namespace Crownmere;

/// <summary>How the dragon's imprints are named: an item, "#" and a level.</summary>
public static class ImprintName
{
    /// <summary>So many the dragon wears, each in its own place.</summary>
    public const int Places = 10;

    /// <returns>Null for what names no imprint.</returns>
    public static (string Id, int Level)? Split(string imprint) =>
        imprint.Split('#') is [var id, var text] && text.ToInt() is { } level ? (id, level) : null;
}
