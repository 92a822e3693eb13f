using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>A place on the world map as texts name it, "K:1 X:250 Y:311", and the link that leads there.</summary>
public readonly partial record struct MapPlace(int Kingdom, int X, int Y)
{
    public const string Command = "KINGDOM_POS";

    /// <summary>Opens a link, which "[-]" ends.</summary>
    public string Link => $"[url='event:{Command},{Kingdom},{X},{Y}']";

    /// <summary>Makes the places in a text look like links.</summary>
    public static string Mark(string text) => Anywhere().Replace(text, $"[u]{Tints.Link}$0[-][/u]");

    public override string ToString() => $"K:{Kingdom} X:{X} Y:{Y}";

    /// <summary>The first place in a text, if it names one.</summary>
    /// <param name="farAway">Kingdoms may have five digits, else three.</param>
    public static MapPlace? In(string text, bool farAway = false) =>
        (farAway ? Anywhere() : Near()).Match(text) is { Success: true } match ? Read(match) : null;

    /// <summary>All places nearby that a text names.</summary>
    public static IEnumerable<MapPlace> AllIn(string text) => Near().Matches(text).Select(Read);

    static MapPlace Read(Match match)
    {
        var numbers = match.Groups.Values.Skip(1).Select(static part => int.Parse(part.Value)).ToList();
        return new(numbers[0], numbers[1], numbers[2]);
    }

    [GeneratedRegex("K:([0-9]{1,5}) X:([0-9]{1,4}) Y:([0-9]{1,4})")]
    internal static partial Regex Anywhere();

    [GeneratedRegex("K:([0-9]{1,3}) X:([0-9]{1,4}) Y:([0-9]{1,4})")]
    private static partial Regex Near();
}
