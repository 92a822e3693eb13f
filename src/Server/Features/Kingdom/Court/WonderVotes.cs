namespace Crownmere.Server;

/// <summary>Lords vote on when they fight next: for the throne of their kingdom, and for each kind of holy site.</summary>
[Answers("WorldwarAction")]
public sealed class WonderVotes(GameServer server) : ActionGroup(server)
{
    const string View = "wonderVote", Votes = "votes", Settled = "settled";

    /// <summary>Lords vote in a part of the time from one contest to the next, and choose among times around the usual one.</summary>
    const int Parts = 7, FirstPart = 3, LastPart = 1, Choices = 5, Steps = 28;

    /// <summary>So many of the server's strongest lords vote. They never agree, so a player's vote decides.</summary>
    const int Voters = 10;

    /// <summary>Tells a lord when a vote begins or ends.</summary>
    public override void Settle(Player player)
    {
        if (!player.HasAccount || Kingdoms.Find(PollOf(player)) is null)
            return;
        var news = Describe(player);
        if (player.State.GetInt64(View + ".end_time") != news.GetInt64("end_time")
            || !player.State.GetTree(View + ".vote_list").GetKeys().SequenceEqual(news.GetTree("vote_list").GetKeys()))
            player.State.SetSubJsonTree(View, news);
    }

    /// <summary>Votes for a time, or only reads how the vote stands.</summary>
    public JsonTree? wonderVote(Player player, JsonTree request)
    {
        var k = PollOf(player);
        var site = request.OptionalId("wonder_id");
        var vote = request.Number("vote");
        var wonders = WondersOf(k, site);
        if (wonders.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        var wonder = wonders[0];
        if (vote > 0)
        {
            if (!IsOpen(wonder))
                throw new Refusal("voteOver");
            if (site != "" && VoteOf(player, wonder) > 0)
                throw new Refusal("word_alreadyVoted");
            if (!Times(wonder).Contains(vote))
                throw new Refusal(Refusal.BadRequest);
            var notes = Wonders.Take(k, wonder.Id).Notes;
            if (notes.GetSubJsonTree(Votes) is null)
                Server.Agenda.Add(EndOf(wonder), Close, JsonTree.Create("k", k, "site", site));
            notes.SetInt($"{Votes}.{player.Id}", vote);
            player.State.SetSubJsonTree(View, Describe(player));
        }
        wonder = Wonders.Find(k, wonder.Id)!;
        return JsonTree.Create("start_time", wonder.Start, "end_time", IsOpen(wonder) ? EndOf(wonder) : 0,
            "list", IsOpen(wonder) ? Times(wonder) : [], "user_vote", VoteOf(player, wonder));
    }

    /// <summary>The time with most votes has won. Of equal ones it is that nearest to the usual one.</summary>
    internal void Close(JsonTree about)
    {
        var wonders = WondersOf(about.GetInt("k"), about.GetString("site"));
        var (first, usual) = (wonders[0], wonders[0].Start);
        var times = Times(first);
        var votes = first.Notes.GetTree(Votes).Values.Select(Convert.ToInt64).ToList();
        var lords = Neighbours.In(first.K).TakeLast(Voters).Select((_, i) => times[i % times.Count]);
        var chosen = times.OrderByDescending(time => votes.Count(vote => vote == time) + lords.Count(vote => vote == time))
            .ThenBy(time => Math.Abs(time - usual)).First();
        foreach (var wonder in wonders)
        {
            var taken = Wonders.Take(wonder.K, wonder.Id);
            taken.Notes.Remove(Votes);
            taken.Notes[Settled] = chosen;
            Wonders.Plan(taken, chosen);
            Wonders.Tell(taken);
        }
    }

    /// <summary>What the main screen must know: until when a lord may vote, and for which of the sites that are open he has.</summary>
    internal JsonTree Describe(Player player)
    {
        var k = PollOf(player);
        var (isInRealm, sites) = (Kingdoms.Plan(k) == LandPlan.Ancient, new JsonTree());
        var open = (isInRealm ? Sites(k) : [""]).Select(site => (Site: site, Wonder: WondersOf(k, site).FirstOrDefault()))
            .Where(one => one.Wonder is not null && IsOpen(one.Wonder)).ToList();
        if (isInRealm)
            foreach (var (site, wonder) in open)
                sites[site] = VoteOf(player, wonder!);
        return JsonTree.Create("end_time", open.Select(static one => EndOf(one.Wonder!)).DefaultIfEmpty().Max(),
            "inAncient", isInRealm, "vote_list", sites);
    }

    /// <summary>Where a lord votes: in the ancient realm while he is there, else at home, whatever war he has gone to.</summary>
    int PollOf(Player player) => Castles.Place(player).K is var k && Kingdoms.Plan(k) == LandPlan.Ancient
        ? k : MoveActions.HomeOf(player);

    static long EndOf(Wonder wonder) => wonder.Start - wonder.Round * LastPart / Parts;

    static int VoteOf(Player player, Wonder wonder) => wonder.Notes.GetInt($"{Votes}.{player.Id}");

    /// <summary>Whole hours, or less where contests follow each other quickly.</summary>
    static List<long> Times(Wonder wonder)
    {
        var exact = wonder.Round / Steps;
        var step = exact > Span.Hour ? exact / Span.Hour * Span.Hour : Span.Hour / 2;
        return [.. Enumerable.Range(0, Choices).Select(i => wonder.Start + (i - Choices / 2) * step)];
    }

    bool IsOpen(Wonder wonder) => wonder.HasContests && wonder.Notes.GetInt64(Settled) != wonder.Start
        && Now >= wonder.Start - wonder.Round * FirstPart / Parts && Now < EndOf(wonder);

    /// <summary>The holy sites for which lords vote one by one. All of a kind are fought for at the same time.</summary>
    IEnumerable<string> Sites(int k) => Server.Tables[Kingdoms.Plan(k).Places].Values.OfType<JsonTree>()
        .Select(static row => row.GetString("vote")).Where(static site => site != "").Distinct();

    /// <summary>The throne, or all sites of a kind.</summary>
    List<Wonder> WondersOf(int k, string site) => site == "" ? Wonders.Find(k, WonderRules.Throne) is { } throne ? [throne] : []
        : [.. Wonders.Of(Kingdoms.Of(k)).Where(wonder => wonder.Row.GetString("vote") == site)];
}
