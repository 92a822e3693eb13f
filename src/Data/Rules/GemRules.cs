using System.Globalization;

namespace Crownmere;

/// <summary>Gems and crystals: an id is a kind, "_" and a level, and four of a level make one of the next.</summary>
public static class GemRules
{
    public const int Ratio = 4, HighestLevel = 9, Sockets = 6;

    /// <summary>The first sockets open by the quality of a piece, the others by its strength.</summary>
    const int ByQuality = 4;

    public static int LevelOf(string id) =>
        int.TryParse(id.AsSpan(id.IndexOf('_') + 1), NumberStyles.None, CultureInfo.InvariantCulture, out var level) ? level : 0;

    public static string AtLevel(string id, int level) => $"{id.Split('_')[0]}_{level}";

    /// <summary>How many it takes to make one that is some levels higher.</summary>
    public static int Price(int levels) => (int)Math.Pow(Ratio, levels);

    public static bool IsOpen(ITables tables, int socket, int quality, int strength) => socket > ByQuality
        ? tables["lord_eq_str"].GetInt($"{strength}.unlock_gem") >= socket - ByQuality
        : quality >= tables["gem_unlock"].GetInt($"{socket}");
}
