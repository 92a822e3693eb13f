namespace Crownmere.Server;

/// <summary>Something that lords do for their kingdom, and in which kingdoms are measured against each other.</summary>
/// <param name="Best">What only the very best of the server's lords reach.</param>
/// <param name="Round">The war or season.</param>
/// <param name="Done">How much of it is over, from 0 to 1.</param>
/// <param name="Earned">What a player has earned by himself.</param>
/// <param name="Left">What of it he has left with former allies, by their alliances.</param>
readonly record struct Effort(long Best, Round Round, double Done, Func<Player, long> Earned, Func<Player, JsonTree> Left);

/// <summary>
/// How kingdoms and alliances do against each other. The server's lords get on by the clock, and do more when a player leads the way. What
/// somebody has done counts for his kingdom whoever his allies are, and for those who were his allies then when he leaves them.
/// Few lords of most kingdoms are known here, so all of theirs together are measured by those of one in which players live: without what
/// these do, it wins every other round, whatever the age of the world and however many kingdoms take part.
/// </summary>
public sealed class KingdomContest(GameServer server) : ActionGroup(server)
{
    /// <summary>So much more allies do for a player who earns as much as the very best.</summary>
    const double Zeal = 0.5;

    /// <summary>And so many lords of his kingdom do that.</summary>
    const int Followers = 12;

    /// <summary>A kingdom is ahead or behind by so much at the most, and mostly by far less.</summary>
    const double Widest = 0.6;

    /// <summary>By so much that can still change on the way.</summary>
    const double Swing = 0.3;

    internal long ScoreOf(Player lord, Effort effort)
    {
        if (lord.HasAccount)
            return effort.Earned(lord);
        var byClock = ByClock(lord, effort);
        return byClock + (long)(byClock * (Alliances.FightsFor(lord, effort.Round) is { } alliance ? ZealOf(alliance, effort) : 0));
    }

    /// <summary>The points of all who have fought for an alliance, also of those who have left it since.</summary>
    internal long ScoreOf(Alliance alliance, Effort effort) => Server.Players.WithAccount.Sum(player => EarnedFor(alliance, player, effort))
        + Alliances.FightersOf(alliance, effort.Round).Sum(ally => ScoreOf(ally, effort));

    /// <summary>A player is about to leave his allies. What he has done by now stays theirs, and doesn't count for others again.</summary>
    /// <returns>What he has left with all of them.</returns>
    internal JsonTree Leave(Player player, Alliance alliance, Effort effort)
    {
        var left = effort.Left(player).Clone();
        left.SetInt64(alliance.Id, EarnedFor(alliance, player, effort));
        return left;
    }

    /// <param name="k">The kingdom.</param>
    /// <param name="rivals">How many other kingdoms take part.</param>
    /// <param name="effort">What they do.</param>
    /// <param name="homes">Those in which players live, the one by which all are measured first.</param>
    internal long ScoreOf(int k, int rivals, Effort effort, List<int> homes)
    {
        var elders = Neighbours.Elders.ConvertAll(lord => ByClock(lord, effort));
        var byOther = elders.Average();
        return Neighbours.Competitors.Sum(lord => ByClock(lord, effort))
            + (k == homes[0] ? 0 : (long)(LeadOf(k, homes.Contains(k) ? 1 : rivals, effort) * elders.Sum()))
            + Server.Players.WithAccount.Where(player => MoveActions.HomeOf(player) == k).Sum(player => GainBy(player, effort, byOther));
    }

    /// <summary>What a kingdom has because of a player: what he has earned, and what others do more for his sake.</summary>
    /// <param name="byOther">What one of them does by himself.</param>
    static long GainBy(Player player, Effort effort, double byOther) => effort.Earned(player)
        + (long)(ZealFor(effort.Earned(player), effort) * Followers * byOther);

    /// <summary>What a player has done for an alliance. Whoever comes when all is over brings it nothing.</summary>
    static long EarnedFor(Alliance alliance, Player player, Effort effort) => effort.Left(player).GetInt64(alliance.Id)
        + (alliance.Has(player.Id) && Alliances.CameTo(alliance, player) < effort.Round.End ? Free(player, effort) : 0);

    /// <summary>What a player has earned and not left with others.</summary>
    static long Free(Player player, Effort effort)
    {
        var left = effort.Left(player);
        return effort.Earned(player) - left.GetKeys().Sum(id => left.GetInt64(id));
    }

    static long ByClock(Player lord, Effort effort) => Contest.ScoreOf(lord, effort.Best, effort.Round.Number, effort.Done);

    static double ZealFor(long earned, Effort effort) => Zeal * Math.Min(1, earned / (double)effort.Best);

    double ZealOf(Alliance alliance, Effort effort) =>
        Server.Players.WithAccount.Sum(player => ZealFor(EarnedFor(alliance, player, effort), effort));

    /// <summary>How far a kingdom is ahead of the one by which it is measured, as a share of what is done there, or below 0 behind.</summary>
    double LeadOf(int k, int rivals, Effort effort)
    {
        // One string of luck for all its rounds: strings that belong to numbers in a row begin much alike.
        var luck = Server.Realm.LuckOf(effort.Best + k);
        for (var earlier = 0; earlier < 2 * effort.Round.Number; earlier++)
            luck.Next();
        var (place, isBehind) = (luck.NextDouble(), Math.Pow(0.5, 1.0 / rivals));
        var distance = place < isBehind ? (place - isBehind) / isBehind : (place - isBehind) / (1 - isBehind);
        return Widest * distance * Math.Abs(distance) + Swing * (luck.NextDouble() * 2 - 1) * (1 - effort.Done);
    }
}
