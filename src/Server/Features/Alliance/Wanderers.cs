namespace Crownmere.Server;

/// <summary>Lords on the move: new ones settle, and some look for an alliance or for a better one.</summary>
public sealed class Wanderers(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>After one has chosen an alliance, all stay where they are for so long.</summary>
    const int Between = 3 * Span.Day;

    /// <summary>Whoever has joined an alliance gives it so long.</summary>
    const int Trial = 14 * Span.Day;

    /// <summary>
    /// An alliance in which a player is gets talked about until it has grown up: so many of all who look for one go there.
    /// </summary>
    const int Known = 2, Whole = 3, Grown = 24;

    /// <summary>So many always stay, so that the others grow too.</summary>
    const int Core = 10;

    /// <summary>So many lords of a kingdom join no alliance that has all others. Else nobody there would be its rival.</summary>
    const int Rivals = 4;

    int ILife.Pause(Player player) => Server.Chance.Next(20 * Span.Minute, 40 * Span.Minute);

    void ILife.Act(Player player)
    {
        foreach (var lord in Neighbours.Expected.ConvertAll(Neighbours.Get))
        {
            Castles.Tell(lord);
            Group<ChatLife>().Spread(Castles.Place(lord).K, "settler", lord);
        }
        var lords = Neighbours.Around(player);
        if (Alliances.All.Where(alliance => alliance.State.GetInt("s_id") == MoveActions.HomeOf(player))
            .SelectMany(static alliance => alliance.People.Select(id => alliance.Members.GetInt64(id + ".join_time")))
            .DefaultIfEmpty().Max() + Between > Now)
            return;
        var own = Alliances.Of(player);
        // With one every few days, a player would be alone for weeks.
        if (own is not null && own.People.Count + own.Applicants.Count < Alliances.Few)
        {
            Group<AllianceLife>().SpreadWord(own);
            return;
        }
        var known = Server.Chance.Next(Whole) < Known && own?.People.Count < Grown && lords.Exists(lord => Suits(own, lord)) ? own : null;
        if (Group<Lives>().Choose("company", lords, lord => known is null ? Aims(lord).Any() : Suits(known, lord)) is { } wanderer)
            Group<AllianceLife>().AskToJoin(known ?? Aims(wanderer).MinBy(static alliance => alliance.People.Count)!, wanderer,
                Span.Minute);
    }

    void ILife.CatchUp(Player player, long since) => ((ILife)this).Act(player);

    /// <summary>
    /// Whether a lord would come to an alliance: he has none, or a weaker one in which he has no post and no player. The last ones of a
    /// kingdom want to be invited.
    /// </summary>
    internal bool Suits(Alliance alliance, Player lord) => MembershipActions.WhyNot(alliance, lord) is null
        && !alliance.Applicants.ContainsKey(lord.Id) && !Group<MembershipActions>().AreFoes(alliance, lord)
        && (Alliances.Of(lord) is not { } own || own != alliance && MayLeave(own, lord)
            && Alliances.Power(own) < Alliances.Power(alliance))
        && (alliance.Notes.HaveOwnValue("invited." + lord.Id) || LeavesRivals(alliance, lord));

    /// <summary>
    /// Whether enough others stay who may come for an alliance's cities. Where none of them has allies, only the strongest dares to.
    /// </summary>
    bool LeavesRivals(Alliance alliance, Player lord)
    {
        var others = Neighbours.In(alliance.State.GetInt("s_id")).FindAll(id => !alliance.Has(id));
        return others.Count > Rivals
            && (others[^1] != lord.Id || others.Exists(id => Server.Players.Find(id) is { } other && Alliances.Of(other) is not null));
    }

    bool MayLeave(Alliance own, Player lord) => own.PostOf(lord.Id) == Alliance.Newcomer && own.People.Count > Core
        && own.Members.GetInt64(lord.Id + ".join_time") + Trial <= Now && !Alliances.HasPlayers(own);

    IEnumerable<Alliance> Aims(Player lord) => Alliances.All.Where(alliance => Suits(alliance, lord));
}
