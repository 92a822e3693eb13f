namespace Crownmere.Server;

/// <summary>Lords of other alliances who burn a flag of the player's now and then, while he is there to defend it.</summary>
public sealed class Raiders(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>So long an alliance has its peace after a raid, at least and at most.</summary>
    const int ShortestRest = Span.Day, LongestRest = 3 * Span.Day;

    const string Peace = "raided_until";

    int ILife.Pause(Player player) => Server.Chance.Next(15 * Span.Minute, 45 * Span.Minute);

    void ILife.Act(Player player)
    {
        if (Alliances.Of(player) is { } alliance && alliance.Notes.GetInt64(Peace) <= Now
            && Group<SiteActions>().Besiege(player, flagsOnly: true))
            Alliances.Take(alliance.Id).Notes[Peace] = Now + Server.Chance.Next(ShortestRest, LongestRest);
    }

    /// <summary>Every other time they set out as soon as he is back, so that he sees them coming even on a short visit.</summary>
    void ILife.CatchUp(Player player, long since)
    {
        if (Server.Chance.Next(2) == 0)
            ((ILife)this).Act(player);
    }
}
