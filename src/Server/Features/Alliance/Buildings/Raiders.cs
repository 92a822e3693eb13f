namespace Crownmere.Server;

/// <summary>Lords of other alliances who burn a flag of the player's now and then, while he is there to defend it.</summary>
public sealed class Raiders(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>So long an alliance has its peace after a raid.</summary>
    const int Rest = 2 * Span.Day;

    const string Peace = "raided_until";

    int ILife.Pause(Player player) => Server.Chance.Next(15 * Span.Minute, 45 * Span.Minute);

    void ILife.Act(Player player)
    {
        if (Group<Alliances>().Of(player) is { } alliance && alliance.Notes.GetInt64(Peace) <= Now
            && Group<SiteActions>().Besiege(player, flagsOnly: true))
            Group<Alliances>().Take(alliance.Id).Notes[Peace] = Now + Rest;
    }

    /// <summary>They set out as soon as he is back, so that he sees them coming even on a short visit.</summary>
    void ILife.CatchUp(Player player, long since) => ((ILife)this).Act(player);
}
