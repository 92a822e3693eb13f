using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>What a player may do to his words: colour them, and lead to places on the map.</summary>
public static partial class PlayerText
{
    /// <summary>Makes every other bracket a plain one, so that nobody forges a link.</summary>
    public static string Clean(string text) => Bracket().Replace(text, "[\u2060");

    [GeneratedRegex(@"\[(?!\u2060|-\]|[0-9A-F]{6}\]|url='event:KINGDOM_POS,[0-9]{1,5},[0-9]{1,4},[0-9]{1,4}'\])")]
    private static partial Regex Bracket();
}
