namespace Crownmere.Server;

/// <summary>A match of the cup. All is drawn before the first one begins, and comes to light by the clock.</summary>
/// <param name="Stage">Its row of the table "world_cup_guess".</param>
/// <param name="IsOnA">Whether the first team wins.</param>
/// <param name="Trust">How many of the lords bet on the first team, from 0 to 1.</param>
/// <param name="Before">The two matches that decide who plays; none in the first stage.</param>
public sealed record CupMatch(int Number, JsonTree Stage, long Start, string TeamA, string TeamB, bool IsOnA, double Trust,
    CupMatch[] Before)
{
    const int Length = 2 * Span.Hour;

    /// <summary>Each team has some who trust in it.</summary>
    const double Least = 0.25;

    public string Id => $"{Number}";

    public long End => Start + Length;

    public string Winner => IsOnA ? TeamA : TeamB;

    /// <summary>Since when both teams are known.</summary>
    public long Open => Before.Length == 0 ? 0 : Before.Max(static match => match.End);

    /// <summary>All matches of a cup.</summary>
    /// <param name="stages">The table "world_cup_guess".</param>
    /// <param name="luck">Each cup has its own.</param>
    /// <param name="start">When the first day begins.</param>
    public static List<CupMatch> Draw(JsonTree stages, Random luck, long start)
    {
        var matches = new Dictionary<int, CupMatch>();
        var teams = new Queue<string>(CupRules.Flags.Keys.OrderBy(_ => luck.Next()));
        foreach (var stage in stages.Values.OfType<JsonTree>())
            for (var (match, first) = (stage.GetInt("from"), stage.GetInt("from")); match <= stage.GetInt("to"); match++)
            {
                // Those who lose the last but one play for the third place.
                var before = CupRules.Before(match == CupRules.Third ? CupRules.Final : match).ConvertAll(one => matches[one]);
                var (a, b) = before is [var left, var right] ? (Comer(left, match), Comer(right, match))
                    : (teams.Dequeue(), teams.Dequeue());
                var kickoff = start + (stage.GetInt("first") + (match - first) * stage.GetInt("every")) * Span.Hour;
                matches[match] = new(match, stage, kickoff, a, b,
                    luck.Next(2) == 0, Least + (1 - 2 * Least) * luck.NextDouble(), [.. before]);
            }
        return [.. matches.Values.OrderBy(static match => match.Number)];
    }

    /// <summary>A team as far as it is known.</summary>
    public string Known(bool isA, long now) => Before.Length > 0 && Before[isA ? 0 : 1].End > now ? "" : isA ? TeamA : TeamB;

    static string Comer(CupMatch from, int to) => from.IsOnA != (to == CupRules.Third) ? from.TeamA : from.TeamB;
}
