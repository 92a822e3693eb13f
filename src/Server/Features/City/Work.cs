namespace Crownmere.Server;

/// <summary>Kinds of timed work in a building that speed-ups can shorten; the numbers are those of the requests.</summary>
public enum WorkKind { Build = 1, Train = 2, Cure = 4, UpgradeSoldiers = 6, Research = 7, Forge = 8 }

/// <summary>Timed work that goes on in a building: when it ends, and which speed-ups suit it.</summary>
/// <param name="Place">Where its lord's state has the end.</param>
/// <param name="Bonus">What makes it quicker; nothing for some.</param>
public sealed record Work(WorkKind Kind, string Effect, long End, Action<long> SetEnd, string Place = "", string Bonus = "");

/// <summary>The work that goes on in the city's buildings.</summary>
public sealed partial class City
{
    static readonly (WorkKind Kind, string End, string Effect, string Bonus)[] s_workInBuildings =
    [
        (WorkKind.Train, "train.time", "spd_soldier", "10_spd_train"),
        (WorkKind.UpgradeSoldiers, "upgrade.time", "spd_soldier", "10_spd_train"),
        (WorkKind.Cure, "curetime", "spd_treat", "10_spd_treat"),
        (WorkKind.Research, "end_time", "spd_research", "10_spd_technology"),
        (WorkKind.Forge, "eq_f_t", "forging_time", "10_forging_time"),
    ];

    /// <summary>All work that hasn't ended in a building.</summary>
    public IEnumerable<Work> WorkIn(string idu)
    {
        var building = Building(idu);
        if (QueueOf(idu) is { } queue)
            yield return new(WorkKind.Build, "spd_build", queue.GetInt64("time"), end => SetEnd(queue, end),
                $"maincity.queue.{(queue == Queues[OwnQueue] ? OwnQueue : HiredQueue)}.time", "10_spd_build");
        foreach (var (kind, path, effect, bonus) in s_workInBuildings)
        {
            var time = building.GetInt64(path);
            if (time > now)
                yield return new(kind, effect, time, end => building.SetInt64(path, kind == WorkKind.Forge && end <= now ? 0 : end),
                    $"maincity.building_list.{idu}.{path}", bonus);
        }
    }

    /// <summary>How many seconds of some work would be done in one if it began now.</summary>
    public double Pace(Work work) => work.Kind switch
    {
        WorkKind.Build => (1 + player.Buff(work.Bonus, now)) / EarlyBuilders.PartLeft(player, now),
        WorkKind.Forge => 1 + player.Buff(work.Bonus, now)
            + Row(EnumBuildName.Blacksmith, Math.Max(1, LevelOf(EnumBuildName.Blacksmith))).GetFloat("effect.forging_time"),
        _ => 1 + player.Buff(work.Bonus, now),
    };
}
