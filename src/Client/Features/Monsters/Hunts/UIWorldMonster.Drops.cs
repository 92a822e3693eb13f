namespace Crownmere;

/// <remarks>While some events go on, monsters drop what they ask for.</remarks>
public partial class UIWorldMonster
{
    const string NightfallHeart = "HEART_M";

    /// <summary>Whether an event is open, also to those who were let in before their kingdom was.</summary>
    static bool IsOpen(string key)
    {
        if (ActivityController.GetActivityCalendarData(key) is not { } entry)
            return false;
        var (time, lockedUntil) = (ActivityController.FirstTime(entry), ActivityController.LockedUntil(entry));
        return time.GetInt("status") == 1
            && (ActivityController.CheckUnlock(entry, out _) || Now < lockedUntil && time.GetInt("startTime") >= lockedUntil);
    }

    /// <summary>Whether it is open and its view says that cakes are baked now.</summary>
    static bool IsBaking(string key, string view) => IsOpen(key) && Player.GetSubJsonTree(view) is { } times
        && Now >= times.GetInt("set.start_time") && Now <= times.GetInt("set.end_time");

    static bool IsEaster => Player.GetString("themeActivity.theme_id") == "EASTER"
        && Now >= Player.GetInt("themeActivity.start_time") && Now < Player.GetInt("themeActivity.end_time");

    /// <summary>All that a monster may drop now.</summary>
    internal static IEnumerable<string> Drops(JsonTree row)
    {
        IEnumerable<string> drops = row.GetTree("reward_show").Values.Select(static item => $"{item}");
        // The kingdom's boss has prizes of his own.
        if (!IsAbroad && row.GetInt("type") != Boss)
        {
            if (IsOpen("BITEFIGHT"))
                drops = drops.Append(NightfallHeart);
            if (IsBaking("BAKING", "bakeMasterView"))
                drops = drops.Concat(Items("special_reward2").Take(1));
            if (IsBaking("ANCIENT_BAKING", "alchemistView"))
                drops = drops.Concat(Items("special_reward3").Take(1));
        }
        if (IsEaster)
            drops = drops.Concat(Items("special_reward4"));
        // Other features let monsters guard things of theirs too.
        return drops.Union(row.GetSubJsonTree("reward")?.GetKeys() ?? []);

        IEnumerable<string> Items(string column) => row.GetSubJsonTreeList(column).Select(static drop => drop.GetString("item_id"));
    }
}
