namespace Crownmere;

/// <summary>When a piece of work began and when it ends.</summary>
public readonly record struct WorkTime(int Start, int End)
{
    /// <summary>Seconds that are left.</summary>
    public int Left => Math.Max(0, End - Now);

    /// <summary>Seconds in all. Work that began before its start was noted counts from now on.</summary>
    public int Total => Start > 0 ? Math.Max(End - Start, Left) : Left;

    public static WorkTime OfBuild(JsonTree queue) => new(queue.GetInt("start_time"), queue.GetInt("time"));

    public static WorkTime OfResearch(JsonTree institute) => new(institute.GetInt("study_time"), institute.GetInt("end_time"));

    public static WorkTime OfTraps(JsonTree work) => new(work.GetInt("start_time"), work.GetInt("end_time"));
}
