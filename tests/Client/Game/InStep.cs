using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <summary>Compares all that the server knows of a player with what his game believes, but for what <see cref="MayDiffer"/>.</summary>
static partial class InStep
{
    /// <summary>Both clocks count whole seconds, and an answer is on its way for a moment.</summary>
    public const int ClockError = 2;

    const double Rounding = 2e-6;

    /// <summary>What a developer reads above the differences.</summary>
    const string Advice = """
        Game and server know otherwise what the player has. The server tells all that a turn changes in his "State", but for what
        "Player.News.cs" leaves to the game. So the game reckons wrongly what stands there, or has changed something later by itself. What a
        test sets on one side only it names in "SetsByHand", and what no page relies on stands in "InStep.MayDiffer".
        """;

    /// <summary>The lines of all differences, below a few words for whoever has to mend them; none without any.</summary>
    public static List<string> Explain(IEnumerable<(string Path, string Line)> differences) =>
        differences.Select(static one => one.Line).ToList() is { Count: > 0 } lines ? [Advice, .. lines] : [];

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
        // Whoever has left his alliance has none at the server.
        return truth.GetKeys().Union(["group"]).SelectMany(path => Compare(path, game.GetObject(path), truth.GetObject(path)));

        IEnumerable<(string, string)> Compare(string path, object? here, object? there)
        {
            if (MayDiffer().IsMatch(path))
                return [];
            if (here is JsonTree || there is JsonTree)
            {
                var (mine, theirs) = (here as JsonTree ?? JsonTree.Empty, there as JsonTree ?? JsonTree.Empty);
                return mine.GetKeysArray().Union(theirs.GetKeysArray())
                    .SelectMany(key => Compare($"{path}.{key}", mine.GetObject(key), theirs.GetObject(key)));
            }
            if (here is IList { Count: > 0 } some && there is IList others && some.Count == others.Count)
                return Enumerable.Range(0, some.Count).SelectMany(i => Compare($"{path}.{i}", some[i], others[i]));
            if (Plain(here) == Plain(there) || IsSameShare(here, there) || growing.Contains(path)
                || IsSameTime(path, here, there) || path is ("stamina" or "a_power") && Recovered(path, game) == Recovered(path, truth))
                return [];
            return [(path, $"{path}: {Plain(here)} in the game, {Plain(there)} at the server")];
        }

        // The lord's vigour and energy come back by themselves, and each side counts that when somebody looks.
        int Recovered(string path, JsonTree of) => path == "stamina"
            ? VigourRules.At(Game.Tables, of.GetInt(path), of.GetInt64("re_st"), now)
            : EnergyRules.At(Game.Tables, of.GetInt(path), of.GetInt64("a_power_t"), now, truth.GetFloat("update_buff.10_limit_energy"),
                truth.GetFloat("update_buff.10_recover_energy"));

        // What is over is over, whenever that was.
        bool IsSameTime(string path, object? here, object? there) =>
            long.TryParse(Plain(here), out var mine) && long.TryParse(Plain(there), out var theirs)
            && (Math.Abs(mine - theirs) <= ClockError && Math.Abs(mine - now) < 52 * Span.Week
                || path.EndsWith("time", StringComparison.OrdinalIgnoreCase) && Math.Max(mine, theirs) <= now + ClockError);
    }

    /// <summary>Shares lose their last digits on the way.</summary>
    static bool IsSameShare(object? here, object? there) =>
        (here is float or double || there is float or double) && double.TryParse(Plain(here), CultureInfo.InvariantCulture, out var mine)
        && double.TryParse(Plain(there), CultureInfo.InvariantCulture, out var theirs)
        && Math.Abs(mine - theirs) <= Rounding * Math.Max(Math.Abs(mine), Math.Abs(theirs));

    /// <summary>Numbers arrive as texts too, and nothing is as good as 0.</summary>
    static string Plain(object? value) => value switch
    {
        IList { Count: > 0 } list => $"[{string.Join(',', list.Cast<object>())}]",
        IList => "0",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) is { Length: > 0 } text ? text : "0",
    };

    /// <summary>What the game needn't know as the server does, by its path, with all that lies below it.</summary>
    [GeneratedRegex("""
        ^(
        # The game asks for these when they are to be seen.
        ancientView | friendList | celebration | formation | ArmyInfoLog\.log | avatarView | recommend_group | wonderVote |
        shelter_data | hero_slot_view\.hero_strong_list | lord\.(kill_num|lordShow|stat|buff_info|lord_buff) |
        group\.(?!(gid|status|group_title_id|g_name|g_s_name)$).* |
        # These it reckons from the clock by itself.
        a_power_t | re_st | login_days | login_days_fn | noobView\.login_days | gold_egg_num | dungeonView\.end_time |
        wall_data\.wall_info\.(hp|fire_time) |
        # It counts only the deeds that growth tasks ask for, and sees all others in what they have changed.
        growth_stat\.(?!(6|16|39|44|45|46|47|51|52|53|54|61|62|63|64)\b).* |
        # These are notes of its own, such as where he looks.
        k |
        churchView\.(water_btn|replace_switch) | mainCityBuff\.buff_info\.[^.]+\.startTime | maincity\.is_lottery_free | show_star |
        wall_data\.(fire_tips|rand_city_tips|traps_data) |
        # Pages read these goods from the bag, and what all lords of a land have bought grows by itself.
        (bakeMasterView|alchemistView)\.CAKE | autumnView\.item_num | \w+\.paynum |
        maincity\.queue\.\d+\.(queue|start_time|help) | maincity\.building_list\.[^.]+\.(start_time|time) |
        bagView\.hero_equip_new\.[^.]+\.unid |
        heroView\.had\.[^.]+\.(soul_stone|soldier_.*|military\..*|talent_data) |
        ladyInfo\..+\.(D\d_offset|uplv|add_talent_sword|last_add_values)
        )(\.|$)
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex MayDiffer();
}
