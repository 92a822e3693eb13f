namespace Crownmere;

/// <summary>The boxes of the daily tasks hold more, the older the world is.</summary>
public static class DailyBoxes
{
    const float RoundingError = 0.0001f;

    /// <summary>The share of each thing that comes on top.</summary>
    /// <param name="day">The first day of the world is 1.</param>
    public static float Share(ITables tables, int day) => tables["task_daily_reward_add"].Rows
        .TakeWhile(step => step.Row.GetInt("time") <= day).Select(static step => step.Row.GetFloat("add")).LastOrDefault();

    /// <summary>How much a share of a number comes to, rounded up; what is whole but for a rounding error stays.</summary>
    public static int Bonus(int count, float share)
    {
        var exact = share * count;
        var bonus = (int)MathF.Ceiling(exact);
        return MathF.Abs(bonus - exact - 1) <= RoundingError ? bonus - 1 : bonus;
    }
}
