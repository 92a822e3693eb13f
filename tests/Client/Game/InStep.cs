using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <summary>Compares what the game believes the player has with what the server knows.</summary>
static partial class InStep
{
    /// <summary>Both clocks count whole seconds, and an answer is on its way for a moment.</summary>
    public const int ClockError = 2;

    const double Rounding = 2e-6;

    /// <summary>Where the player's data say the same on both sides.</summary>
    static readonly string[] s_shared =
    [
        "group.gid", "group.status", "group.group_title_id", "group.g_name", "group.g_s_name",
        "x", "y", "lord.k", "lord.x", "lord.y", "user_info.vip_lv", "user_info.vip_score", "update_buff", "lord.jail",
        "soldier_formation", "ladyInfo",
        "user_info.score", "bagView.item_list", "bagView.hero_equip_new", "soldier_list", "wall_data.traps_list", "maincity.queue",
        "wall_data.wall_info.max_hp",
        "maincity.building_list", "lord.lv", "lord.exp", "lord.lordState",
        "TaskView", "dungeonView.dungeon", "dungeonView.star", "dungeonView.dayoff", "heroView.had",
        "genius", "genius_point", "genius_page", "dragon.d_a", "dragon.sk", "dragon.ipt", "dragon.i_lk", "dragon.i_bag",
        "lord.equip_on", "lord.equip_bag", "lord.ancient_equip_on", "lord.preset", "lord.sword", "techView.tech", "crystal", "pokedex",
        .. new[] { 6, 16, 39, 44, 45, 46, 47, 51, 52, 53, 54, 61, 62, 63, 64 }.Select(static goal => $"growth_stat.{goal}"),
    ];

    /// <summary>Each difference: its path, and a line with what the game has and what the server has.</summary>
    /// <param name="game">The player's data in the game.</param>
    /// <param name="truth">The same at the server.</param>
    /// <param name="now">The server's time.</param>
    public static IEnumerable<(string Path, string Line)> Differences(JsonTree game, JsonTree truth, long now)
    {
        var queues = truth.GetTree("maincity.queue");
        // The game shows the old level until a build is over.
        var growing = queues.Values.OfType<JsonTree>().Where(queue => queue.GetInt64("time") > now - ClockError)
            .Select(static queue => $"maincity.building_list.{queue.GetString("build_idu")}.build_lv").ToHashSet();
        return s_shared.SelectMany(path => Compare(path, game.GetObject(path), truth.GetObject(path)));

        IEnumerable<(string, string)> Compare(string path, object? here, object? there)
        {
            if (here is JsonTree || there is JsonTree)
            {
                var (mine, theirs) = (here as JsonTree ?? JsonTree.Empty, there as JsonTree ?? JsonTree.Empty);
                return mine.GetKeysArray().Union(theirs.GetKeysArray())
                    .SelectMany(key => Compare($"{path}.{key}", mine.GetObject(key), theirs.GetObject(key)));
            }
            if (Plain(here) == Plain(there) || IsSameShare(here, there) || growing.Contains(path) || Own().IsMatch(path)
                || path.EndsWith("time") && IsSameTime(here, there))
                return [];
            return [(path, $"{path}: {Plain(here)} in the game, {Plain(there)} at the server")];
        }

        bool IsSameTime(object? here, object? there) =>
            long.TryParse(Plain(here), out var mine) && long.TryParse(Plain(there), out var theirs)
            && (Math.Abs(mine - theirs) <= ClockError || Math.Max(mine, theirs) <= now + ClockError);
    }

    /// <summary>Shares lose their last digits on the way.</summary>
    static bool IsSameShare(object? here, object? there) =>
        (here is float or double || there is float or double) && double.TryParse(Plain(here), CultureInfo.InvariantCulture, out var mine)
        && double.TryParse(Plain(there), CultureInfo.InvariantCulture, out var theirs)
        && Math.Abs(mine - theirs) <= Rounding * Math.Max(Math.Abs(mine), Math.Abs(theirs));

    /// <summary>Numbers arrive as texts too, and nothing is as good as 0.</summary>
    static string Plain(object? value) => value switch
    {
        IList list => $"[{string.Join(',', list.Cast<object>())}]",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) is { Length: > 0 } text ? text : "0",
    };

    /// <summary>What the game notes for itself, or doesn't care about.</summary>
    [GeneratedRegex(@"^maincity\.(queue\.\d+\.(queue|start_time|help)|building_list\.[^.]+\.(start_time|time))$|" +
        @"^bagView\.hero_equip_new\.[^.]+\.unid$|^heroView\.had\.[^.]+\.(soul_stone$|soldier_|military\.|talent_data)|" +
        @"^ladyInfo\..+\.(D\d_offset|uplv|add_talent_sword|last_add_values\..+)$")]
    private static partial Regex Own();
}
