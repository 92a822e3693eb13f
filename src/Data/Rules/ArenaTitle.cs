namespace Crownmere;

/// <summary>A step of a title in the advanced arena.</summary>
/// <param name="Top">The title, from 1 for the lowest to 5.</param>
/// <param name="Sub">The step: 5 is the first of a title and 1 the last.</param>
/// <param name="Row">What it needs and brings, from the table "h_arena_level".</param>
public sealed record ArenaTitle(int Top, int Sub, JsonTree Row)
{
    public long Need => Row.GetInt64("need");

    /// <summary>What it brings in a minute.</summary>
    public int Coins => Row.GetInt("coin_get");

    /// <summary>All steps, the lowest first.</summary>
    public static IEnumerable<ArenaTitle> All(JsonTree? titles) =>
        from top in titles ?? JsonTree.Empty
        from step in top.Value as JsonTree ?? JsonTree.Empty
        select new ArenaTitle(int.Parse(top.Key), int.Parse(step.Key), (JsonTree)step.Value!);

    /// <summary>What a score has reached; none when it is below all of them.</summary>
    public static ArenaTitle? Of(JsonTree? titles, long score) => All(titles).TakeWhile(title => title.Need <= score).LastOrDefault();
}
