namespace Crownmere;

/// <remarks>The lord's trial: its aims, and how far a number of points is on the way to them.</remarks>
public sealed partial class ActivityController
{
    const float Third = 0.333f, Nearly = 0.999f;

    internal static EventView Trial { get; } = new("PERSONAL_ACTIVITY", "personActivityView", "TaskAction.personActivityView");

    public static JsonTree GetPersonalActivityCfg(int section, int rewardId) =>
        ConfigManager.GetConfig("personal_activity_reward")?.GetSubJsonTree($"{section}.{rewardId}") ?? new();

    /// <summary>How much of the bar the points fill: each aim takes a third of it.</summary>
    /// <param name="num">So many aims count; -1 for all three.</param>
    public static float GetPersonalActivitySliderVal(JsonTree cfg, int scores, int num)
    {
        var filled = 0f;
        for (var i = 1; i <= (num == -1 ? 3 : num); i++)
        {
            var target = cfg.GetInt($"target.{i}");
            if (target >= scores)
                return Full(filled + (target == 0 ? 0 : (float)scores / target * Third));
            filled += Third;
        }
        return Full(filled);

        static float Full(float value) => value >= Nearly ? 1 : value;
    }
}
