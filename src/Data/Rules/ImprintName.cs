namespace Crownmere;

/// <summary>How the dragon's imprints are named: an item, "#" and a level.</summary>
public static class ImprintName
{
    /// <returns>Null for what names no imprint.</returns>
    public static (string Id, int Level)? Split(string imprint) =>
        imprint.Split('#') is [var id, var text] && text.ToInt() is { } level ? (id, level) : null;
}
