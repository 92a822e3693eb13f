namespace Crownmere;

/// <summary>Some packs hold more for players who come back after a long time.</summary>
public static class ReturnGifts
{
    internal const string Family = "return_gift";

    const string Growing = "2";

    /// <summary>What the tasks of the welcome ask for, by their column "task_show": days, or diamonds spent.</summary>
    public const int ForDays = 1, ForSpending = 2;

    /// <summary>How many times as much such a pack holds; 1 for all others.</summary>
    /// <param name="rules">The table "tolvar_rule".</param>
    public static float Factor(JsonTree pack, JsonTree rules, int daysAway) =>
        pack.GetString("type") != Family || pack.GetString("sort") != Growing
            || rules.GetSubJsonTree("return_gift_discount") is not { } factors ? 1
            : factors.GetKeys().FindLast(days => int.Parse(days) <= daysAway) is { } step
                ? factors.GetFloat(step)
                : 1;

    /// <summary>How many come on top, in whole percents and rounded up.</summary>
    public static long More(long count, float factor) =>
        (long)Math.Ceiling(count * Math.Round((decimal)factor * 100, MidpointRounding.ToEven) / 100) - count;

    /// <summary>What a task of the welcome brings: the longer the player was away, the more.</summary>
    public static JsonTree? RewardOf(JsonTree? task, int daysAway) => daysAway < 10 ? null
        : task?.GetSubJsonTree(daysAway switch { <= 30 => "reward1", <= 60 => "reward2", <= 90 => "reward3", _ => "reward4" });
}
