namespace Crownmere.Server;

/// <summary>The members' vote on their leader. Officers call for it; when most are for it, whoever called leads from then on.</summary>
[Answers("ImpeachAction")]
public sealed class ImpeachActions(GameServer server) : ActionGroup(server)
{
    const int Length = Span.Day, Pause = 7 * Length, LongestLog = 20, Yes = 1, No = 2;

    internal const string Runs = "vote_runs";

    const string NoVoice = "vote_without_you";

    /// <summary>The vote of which a player knows, by its end.</summary>
    const string Told = "vote_told";

    /// <summary>Who has wanted another leader than this one, and when.</summary>
    const string Against = "vote.called.";

    /// <summary>From when somebody may call for a vote again, whoever leads by then.</summary>
    const string Again = "vote_again.";

    /// <summary>Where the leader has been away for long, somebody asks for another one.</summary>
    public override void Welcome(Player player)
    {
        if (Alliances.Of(player) is not { } alliance)
            return;
        Tell(alliance, player);
        if (Alliances.DaysWithoutLeader(alliance) > 0 && Neighbours.Has(alliance.LeaderId)
            && alliance.Notes.GetInt64("vote.end") + Pause < Now)
            Call(Alliances.Take(alliance.Id));
    }

    [Command(": an ally of everyone who is here calls for a vote on their leader")]
    public void impeach(string arguments)
    {
        foreach (var alliance in Server.Players.TakePresent().Select(Alliances.Of).OfType<Alliance>().Distinct().ToList())
            Call(Alliances.Take(alliance.Id));
    }

    public JsonTree? view(Player player, JsonTree request)
    {
        if (Alliances.Of(player) is not { } alliance)
            return JsonTree.Create("voteEndTime", 0, "myVote", 0);
        var (vote, view) = (alliance.Notes.GetSubJsonTree("vote") ?? new(), new JsonTree());
        Describe(view, "leader", alliance, alliance.LeaderId);
        if (IsOn(alliance))
        {
            Describe(view, "publish", alliance, vote.GetString("by"));
            var (agree, disagree) = Count(alliance, vote);
            view.Merge(JsonTree.Create("voteEndTime", vote["end"], "agreeNum", agree, "disagreeNum", disagree));
        }
        view.Merge(JsonTree.Create("myVote", IsOn(alliance) ? vote.GetInt("votes." + player.Id) : 0,
            "log", alliance.Notes.GetSubJsonTreeList("votes")));
        return view;
    }

    public void publish(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        if (alliance.PostOf(player.Id) is not (Alliance.Manager or Alliance.Deputy) || IsOn(alliance))
            throw new Refusal("msg_code_208");
        CheckLeader(alliance, request);
        // Others may: a friend of the leader's could use up the vote.
        if (alliance.Notes.GetInt64(Again + player.Id) > Now)
            throw new Refusal("vote_again_later");
        var voters = Voters(alliance, Now);
        if (!voters.Contains(player.Id) && (voters.Count > 0 || !Neighbours.Has(alliance.LeaderId)))
            throw new Refusal(NoVoice);
        Begin(alliance, player);
    }

    public void vote(Player player, JsonTree request)
    {
        var (alliance, choice) = (Alliances.TakeOf(player), request.Number("type", Yes, No));
        if (!IsOn(alliance) || alliance.Notes.GetInt("vote.votes." + player.Id) != 0)
            throw new Refusal(Refusal.BadRequest);
        CheckLeader(alliance, request);
        if (!Voices(alliance, alliance.Notes.GetTree("vote")).Contains(player.Id))
            throw new Refusal(NoVoice);
        alliance.Notes.SetInt("vote.votes." + player.Id, choice);
        if (choice == Yes)
            alliance.Notes.SetInt64(Against + player.Id, Now);
        Group<AllianceNews>().TellPages(alliance, player);
    }

    /// <summary>Whoever votes means the leader whom he has seen.</summary>
    void CheckLeader(Alliance alliance, JsonTree request) =>
        request.CheckShown(Neighbours.Get(alliance.LeaderId).Key, "vote_new_leader");

    /// <summary>While the members vote, their leader hands over to nobody: two friends could escape each vote by taking turns.</summary>
    internal void CheckIsOver(Alliance alliance)
    {
        if (IsOn(alliance))
            throw new Refusal(Runs);
    }

    /// <summary>Whether a member has wanted another leader in the last month.</summary>
    internal bool IsAgainst(Alliance alliance, Player player) => alliance.Notes.GetInt64(Against + player.Id) + Alliances.Lost > Now;

    /// <summary>Somebody has come or gone. If he has called for a vote, that one comes and goes with him.</summary>
    internal void Meet(Alliance alliance, Player player)
    {
        if (alliance.Notes.GetString("vote.by") == player.Id)
            Tell(alliance);
        Tell(alliance, player);
    }

    /// <summary>Lets a player know whether the members vote on their leader.</summary>
    internal void Tell(Alliance alliance, Player player) =>
        player.Tell((MAIL_RED_TYPE.IMPEACH, alliance.Has(player.Id) && IsOn(alliance) ? 1 : 0));

    /// <summary>Whether the members vote on their leader, and the player hasn't been told yet how that goes. He is now.</summary>
    internal bool IsNews(Alliance alliance, Player player)
    {
        var end = alliance.Notes.GetInt64("vote.end");
        if (!IsOn(alliance) || player.Notes.GetInt64(Told) == end)
            return false;
        player.Notes[Told] = end;
        return true;
    }

    /// <summary>A member of the server votes, and then the next one.</summary>
    internal void VoteNext(JsonTree about)
    {
        if (Alliances.Find(about.GetString("gid")) is not { } alliance || !IsOn(alliance))
            return;
        alliance = Alliances.Take(alliance.Id);
        if (alliance.People.Find(id => Neighbours.IsActive(id)
            && alliance.Notes.GetInt("vote.votes." + id) == 0) is not { } lord)
            return;
        alliance.Notes.SetInt("vote.votes." + lord, lord == alliance.LeaderId || Server.Chance.Next(3) == 0 ? No : Yes);
        Group<AllianceNews>().TellPages(alliance);
        Server.Agenda.Add(Now + Server.Chance.Next(Span.Minute, Span.Hour / 2), VoteNext, about.Clone());
    }

    /// <summary>The leader who was voted on leads no more, and nobody has voted on the new one.</summary>
    internal void CallOff(Alliance alliance)
    {
        var (wasRunning, by) = (IsOn(alliance), alliance.Notes.GetString("vote.by"));
        alliance.Notes.Remove("vote");
        if (!wasRunning)
            return;
        // Nobody has heard him.
        alliance.Notes.Remove(Again + by);
        Tell(alliance);
    }

    internal void End(JsonTree about)
    {
        if (Alliances.Find(about.GetString("gid")) is not { } alliance || alliance.Notes.GetSubJsonTree("vote") is null
            || alliance.Notes.GetInt64("vote.end") > Now)
            return;
        alliance = Alliances.Take(alliance.Id);
        var vote = alliance.Notes.GetSubJsonTree("vote")!;
        var leader = Neighbours.Get(alliance.LeaderId);
        var (agree, disagree) = Count(alliance, vote);
        alliance.Notes.SetSubJsonTreeList("votes",
            [JsonTree.Create("name", leader.Name, "agreeNum", agree, "disagreeNum", disagree, "voteEndTime", vote["end"]),
            .. alliance.Notes.GetSubJsonTreeList("votes").Take(LongestLog - 1)]);
        if (agree <= disagree || !alliance.Has(vote.GetString("by")))
            return;
        // Who plays gives the lead to nobody but another who does.
        var heir = Neighbours.Get(vote.GetString("by"));
        if (heir.HasAccount || !leader.HasAccount)
            Group<OfficeActions>().Crown(alliance, heir);
    }

    /// <summary>Whether the members vote on their leader: as long as he is with them who wants to lead instead.</summary>
    internal bool IsOn(Alliance alliance) =>
        alliance.Notes.GetInt64("vote.end") > Now && alliance.Has(alliance.Notes.GetString("vote.by"));

    /// <summary>
    /// The players who decide on each other when a vote begins: who has long known all others. In a leader's first month those don't whom he
    /// may have brought along for it.
    /// </summary>
    List<string> Voters(Alliance alliance, long time) => alliance.People.FindAll(id => !Neighbours.Has(id)
        && alliance.KnownSince(id) + Alliances.Long <= time
        && (alliance.Since(id) < alliance.OldSince || alliance.LedSince + Alliances.Lost <= time));

    /// <summary>
    /// Whose votes count. The lords of the server decide among themselves, and on a player whom no other one is against. Whoever was here
    /// before all others needs only their consent, not the leader's.
    /// </summary>
    List<string> Voices(Alliance alliance, JsonTree vote)
    {
        var (leader, by) = (alliance.LeaderId, vote.GetString("by"));
        var voters = Voters(alliance, vote.GetInt64("end") - Length);
        if (Neighbours.Has(leader) && (Neighbours.Has(by) || !voters.Exists(id => vote.GetInt("votes." + id) == No)))
            return alliance.People;
        if (voters.TrueForAll(id => id == by || alliance.KnownSince(by) < alliance.KnownSince(id)))
            voters.Remove(leader);
        return voters;
    }

    /// <summary>
    /// The votes for a new leader and against him. Whoever doesn't vote is content with a player who leads, unless he has been away for a
    /// week and for longer than he knew him as one.
    /// </summary>
    (int Agree, int Disagree) Count(Alliance alliance, JsonTree vote)
    {
        var (leader, voters) = (alliance.LeaderId, Voices(alliance, vote));
        return (voters.Count(id => ChoiceOf(id) == Yes), voters.Count(id => ChoiceOf(id) == No || ChoiceOf(id) == 0 && IsContent(id)));

        int ChoiceOf(string id) => vote.GetInt("votes." + id);

        bool IsContent(string id) => !Neighbours.Has(leader) && Group<Visits>().LastSeen(Neighbours.Get(id)) is var seen
            && Now - seen <= Math.Max(Alliances.Long, seen - alliance.LedSince);
    }

    void Call(Alliance alliance)
    {
        if (!IsOn(alliance)
            && alliance.People.Find(id => Neighbours.IsActive(id) && id != alliance.LeaderId) is { } lord)
            Begin(alliance, Neighbours.Get(lord));
    }

    void Begin(Alliance alliance, Player by)
    {
        var called = alliance.Notes.GetTree("vote.called").Clone();
        called[by.Id] = Now;
        // So he has his say before a new leader's week is over.
        alliance.Notes.SetInt64(Again + by.Id, Now + Pause - Length);
        alliance.Notes["vote"] = JsonTree.Create("by", by.Id, "end", Now + Length, "votes", JsonTree.Create(by.Id, Yes), "called", called);
        var about = JsonTree.Create("gid", alliance.Id);
        Server.Agenda.Add(Now + Length, End, about);
        Server.Agenda.Add(Now + Server.Chance.Next(20, 120), VoteNext, about.Clone());
        Tell(alliance);
    }

    void Tell(Alliance alliance)
    {
        Group<AllianceNews>().TellPages(alliance);
        foreach (var member in Alliances.Present(alliance))
            Tell(alliance, member);
    }

    /// <param name="id">A lord, who may have left the alliance since.</param>
    void Describe(JsonTree view, string who, Alliance alliance, string id)
    {
        var seen = Group<AllianceNews>().Describe(alliance, Neighbours.Get(id));
        foreach (var (name, key) in new[] { ("UIDK", "uid"), ("Img", "head"), ("NickName", "nickname"), ("Name", "name"),
            ("Sword", "sword"),
            ("IsOnline", "online"), ("LastLogin", "last_login_time") })
            view[who + name] = seen[key];
    }
}
