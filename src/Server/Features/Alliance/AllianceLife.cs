namespace Crownmere.Server;

/// <summary>What the lords of the server do in alliances while somebody is there to see it: help, admit, and look for company.</summary>
public sealed class AllianceLife(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>What founders may say of those whom they look for; 1 is anybody.</summary>
    internal const int ForWarriors = 2, ForBuilders = 3;

    /// <summary>One visit of an ally in so many ends with a chest that he shares.</summary>
    const int VisitsForChest = 8;

    /// <summary>One in so many ends with a task that he takes from the board of the alliance.</summary>
    const int VisitsForTask = 4;

    /// <summary>Whoever comes back finds a plea for each quarter of an hour, as long as their work takes.</summary>
    const int BetweenPleas = 15 * Span.Minute;

    int ILife.Pause(Player player) => Server.Chance.Next(Span.Minute, 6 * Span.Minute);

    /// <summary>An ally begins a build and asks for help; others give and study.</summary>
    void ILife.Act(Player player)
    {
        if (Alliances.Of(player) is not { } known)
            return;
        if (Server.Chance.Next(VisitsForChest) == 0)
            Group<AllianceGiftActions>().Give(player, Group<AllianceGiftActions>().AnyChest);
        if (!Group<Lives>().IsFirst(player, other => known.Has(other.Id)))
            return;
        var alliance = Alliances.Take(known.Id);
        Group<Promotions>().Consider(alliance);
        Plead(alliance);
        if (alliance.People.FindAll(Neighbours.IsActive) is { Count: > 0 } allies)
            Group<StudyActions>().Visit(alliance, Neighbours.Get(Server.Chance.Pick(allies)));
        if (Server.Chance.Next(VisitsForTask) == 0)
            Group<LeagueActions>().Visit(alliance);
    }

    void ILife.CatchUp(Player player, long since)
    {
        if (Alliances.Of(player) is not { } alliance)
            return;
        for (var ago = Math.Min(Now - since, HelpActions.TheirWork) - BetweenPleas; ago > 0; ago -= BetweenPleas)
            Plead(Alliances.Take(alliance.Id), ago);
    }

    [Command(": the player's alliance throws him out")]
    public string expel(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
        {
            if (Alliances.Of(player) is not { } alliance || alliance.PostOf(player.Id) == Alliance.Leader)
                return "Nobody can dismiss him.";
            Alliances.Leave(Alliances.Take(alliance.Id), player, keepsPost: false, isDismissed: true);
            player.Push(ZemMsgNo.ACK_GUILD_KICKED, JsonTree.Create("kick", player.Key));
        }
        return "";
    }

    [Command(": a lord without an alliance wants to join the player's")]
    public void applicant(string arguments)
    {
        foreach (var alliance in Server.Players.TakePresent().Select(Alliances.Of).OfType<Alliance>().Distinct().ToList())
            if (Listeners(alliance).FirstOrDefault() is { } lord)
                Apply(JsonTree.Create("gid", alliance.Id, "uid", lord.Id));
    }

    [Command(": an ally of everyone who has logged in asks for help")]
    public void plead(string arguments)
    {
        foreach (var alliance in Alliances.All.Where(alliance => alliance.People.Exists(id => !Neighbours.Has(id))).ToList())
            Group<HelpActions>().Plead(Alliances.Take(alliance.Id), Neighbours.Get(alliance.People.First(Neighbours.Has)));
    }

    /// <summary>
    /// Lets an officer of the server think about an applicant. Where a player leads, nobody does it for him; where he may decide as a
    /// deputy, the others leave him a day for it.
    /// </summary>
    internal void ConsiderApplicant(Alliance alliance, Player player)
    {
        if (!Neighbours.Has(alliance.LeaderId))
            return;
        var mayPlayersDecide = Alliances.Members(alliance).Exists(member =>
            member.HasAccount && Alliances.MayDo(alliance, member, Rights.Admit));
        Server.Agenda.Add(Now + (mayPlayersDecide ? Span.Day : Server.Chance.Next(20, Span.Minute)), Admit,
            JsonTree.Create("gid", alliance.Id, "uid", player.Id));
    }

    /// <summary>Some lords hear of an alliance, and come one after the other.</summary>
    /// <param name="kind">Whom its founder wishes for: anybody, the strongest, or those with the greatest cities.</param>
    internal void SpreadWord(Alliance alliance, int kind = 0)
    {
        var delay = 0;
        foreach (var lord in Listeners(alliance).OrderByDescending(lord => kind switch
        {
            ForWarriors => lord.State.GetInt64("lord.sword"),
            ForBuilders => CityOf(lord).Level(City.Castle),
            _ => 0,
        }).Take(3))
            AskToJoin(alliance, lord, delay += Server.Chance.Next(20, 2 * Span.Minute));
    }

    /// <summary>
    /// Those who would come to an alliance, in any order: lords without one, and one who leaves a weaker one for it. Who is on his way
    /// to another hears nothing.
    /// </summary>
    internal List<Player> Listeners(Alliance alliance)
    {
        var coming = Server.Agenda.All.Where(entry => entry.Method == ActionTable.NameOf(Apply))
            .Select(static entry => entry.Arguments.GetString("uid")).ToHashSet();
        var all = Neighbours.Of(alliance.State.GetInt("s_id"))
            .Where(lord => !coming.Contains(lord.Id) && Group<Wanderers>().Suits(alliance, lord)).OrderBy(_ => Server.Chance.Next())
            .ToLookup(lord => Alliances.Of(lord) is null);
        return [.. all[true], .. all[false].Take(1)];
    }

    internal void AskToJoin(Alliance alliance, Player lord, int seconds) =>
        Server.Agenda.Add(Now + seconds, Apply, JsonTree.Create("gid", alliance.Id, "uid", lord.Id));

    /// <summary>Sends members to help with a plea, one after the other.</summary>
    internal void CallHelpers(Player player, string idu, int type)
    {
        // Somebody may be on his way.
        if (!Server.Agenda.All.Any(entry => entry.Method == ActionTable.NameOf(LendHand) && entry.Arguments.GetString("uid") == player.Id
            && entry.Arguments.GetString("idu") == idu && entry.Arguments.GetInt("type") == type))
            Server.Agenda.Add(Now + Server.Chance.Next(8, 30), LendHand, JsonTree.Create("uid", player.Id, "idu", idu, "type", type));
    }

    internal void Admit(JsonTree about)
    {
        var (gid, player) = (about.GetString("gid"), Server.Players.Take(about.GetString("uid")));
        if (Alliances.Find(gid) is not { } alliance || !alliance.Applicants.ContainsKey(player.Id) || Alliances.Of(player) is not null)
            return;
        // When all places are taken, he gets one that becomes free.
        if (alliance.IsFullFor(player.Id) || Group<MembershipActions>().AreFoes(alliance, player))
            Server.Agenda.Add(Server.Agenda.NextTime(Now + Span.Hour, Span.Hour), Admit, about.Clone());
        else
            Alliances.Enter(Alliances.Take(gid), player);
    }

    internal void Apply(JsonTree about)
    {
        var (gid, lord) = (about.GetString("gid"), Neighbours.Get(about.GetString("uid")));
        if (Alliances.Find(gid) is not { } known || !Group<Wanderers>().Suits(known, lord))
            return;
        if (Alliances.Of(lord) is { } weaker)
            Alliances.Leave(Alliances.Take(weaker.Id), Server.Players.Take(lord), keepsPost: false, isDismissed: false);
        var alliance = Alliances.Take(gid);
        if (alliance.State.GetInt("wait") == 0 || alliance.Notes.HaveOwnValue("invited." + lord.Id))
            Alliances.Enter(alliance, lord);
        else
        {
            alliance.Applicants[lord.Id] = Now;
            ConsiderApplicant(alliance, lord);
        }
        Group<AllianceNews>().TellOfApplicants(alliance);
    }

    internal void LendHand(JsonTree about)
    {
        var player = Server.Players.Take(about.GetString("uid"));
        if (Alliances.Of(player) is { } alliance
            && Group<HelpActions>().HelpBySomebody(Alliances.Take(alliance.Id), player, about.GetString("idu"), about.GetInt("type")))
            Server.Agenda.Add(Now + Server.Chance.Next(20, Span.Minute), LendHand, about.Clone());
    }

    /// <summary>A member who has no plea open asks for help.</summary>
    void Plead(Alliance alliance, long ago = 0)
    {
        if (alliance.People.FindAll(id => Neighbours.IsActive(id) && !Group<HelpActions>().IsPleading(alliance, id)) is { Count: > 0 } lords)
            Group<HelpActions>().Plead(alliance, Neighbours.Get(Server.Chance.Pick(lords)), ago);
    }
}
