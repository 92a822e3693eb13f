namespace Crownmere;

/// <summary>Gems and crystals: an id is a kind, "_" and a level, and four of a level make one of the next.</summary>
public static class GemRules
{
    public const int Ratio = 4, HighestLevel = 9, Sockets = 6;

    /// <summary>What is done with one.</summary>
    public const int SetIn = 1, TakeOut = 2;

    /// <summary>The first sockets open by the quality of a piece, the others by its strength.</summary>
    public const int ByQuality = 4;

    public static int LevelOf(string id) => id.AsSpan(id.IndexOf('_') + 1).ToInt() ?? 0;

    public static string AtLevel(string id, int level) => $"{id.Split('_')[0]}_{level}";

    /// <summary>How many it takes to make one that is some levels higher.</summary>
    public static int Price(int levels) => (int)Math.Pow(Ratio, levels);

    public static bool IsOpen(ITables tables, int socket, int quality, int strength) => socket > ByQuality
        ? tables["lord_eq_str"].GetInt($"{strength}.unlock_gem") >= socket - ByQuality
        : quality >= tables["gem_unlock"].GetInt($"{socket}");

    /// <summary>Whether a socket of a lord's piece is open. Ancient pieces have none.</summary>
    public static bool IsOpen(ITables tables, JsonTree piece, int socket) => piece.GetString("id") is var id
        && tables["lord_eq_advance"].GetInt(id + ".type") != GearRules.Ancient
        && IsOpen(tables, socket, tables["item"].GetInt(id + ".quality"), piece.GetInt("lv"));

    /// <summary>
    /// Where the gems of an outfit go in a piece: each into its own socket, and those whose sockets have closed since into others that are
    /// open. What finds no place is left out.
    /// </summary>
    /// <param name="kept">The piece as the outfit knows it.</param>
    public static Dictionary<int, string> Fit(ITables tables, JsonTree piece, JsonTree kept)
    {
        var open = Enumerable.Range(1, Sockets).Where(socket => IsOpen(tables, piece, socket)).ToList();
        var gems = kept.GetTree("gem").Where(static gem => gem.Value is string { Length: > 0 })
            .ToLookup(gem => open.Contains(int.Parse(gem.Key)), static gem => (Socket: int.Parse(gem.Key), Gem: (string)gem.Value!));
        var fit = gems[true].ToDictionary(static gem => gem.Socket, static gem => gem.Gem);
        foreach (var (socket, (_, gem)) in open.FindAll(socket => !fit.ContainsKey(socket)).Zip(gems[false]))
            fit[socket] = gem;
        return fit;
    }

    /// <summary>What a piece has earned with many good gems: the best row of "lord_eq_fullgem"; null for none.</summary>
    /// <param name="gems">Those that it holds.</param>
    public static JsonTree? Light(ITables tables, IReadOnlyCollection<string> gems) => tables["lord_eq_fullgem"].Rows
        .Select(static light => light.Row)
        .Where(row => gems.Count(gem => LevelOf(gem) >= row.GetInt("gem_lv_min")) >= row.GetInt("gem_fullnum"))
        .MaxBy(static row => row.GetFloat("fullgem_plus"));
}
