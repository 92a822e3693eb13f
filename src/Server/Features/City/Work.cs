namespace Crownmere.Server;

/// <summary>Kinds of timed work in a building that speed-ups can shorten; the numbers are those of the requests.</summary>
public enum WorkKind { Build = 1, Train = 2, Cure = 4, UpgradeSoldiers = 6, Research = 7, Forge = 8 }

/// <summary>Timed work that goes on in a building: when it ends, and which speed-ups suit it.</summary>
public sealed record Work(WorkKind Kind, string Effect, long End, Action<long> SetEnd);

/// <summary>The work that goes on in the city's buildings.</summary>
public sealed partial class City
{
    static readonly (WorkKind Kind, string End, string Effect)[] s_workInBuildings =
    [
        (WorkKind.Train, "train.time", "spd_soldier"),
        (WorkKind.UpgradeSoldiers, "upgrade.time", "spd_soldier"),
        (WorkKind.Cure, "curetime", "spd_treat"),
        (WorkKind.Research, "end_time", "spd_research"),
        (WorkKind.Forge, "eq_f_t", "forging_time"),
    ];

    /// <summary>All work that hasn't ended in a building.</summary>
    public IEnumerable<Work> WorkIn(string idu)
    {
        var building = Building(idu);
        if (QueueOf(idu) is { } queue)
            yield return new(WorkKind.Build, "spd_build", queue.GetInt64("time"), end => SetEnd(queue, end));
        foreach (var (kind, path, effect) in s_workInBuildings)
        {
            var time = building.GetInt64(path);
            if (time > now)
                yield return new(kind, effect, time, end => building.SetInt64(path, kind == WorkKind.Forge && end <= now ? 0 : end));
        }
    }
}
