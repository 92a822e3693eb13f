namespace Crownmere.Server;

/// <summary>
/// The feast of roses. Lords give them to each other, and those who give most and who are given most are honoured, at home and in all
/// kingdoms.
/// </summary>
[Answers("TaskAction")]
public sealed class CharmActions(GameServer server) : TimedEvent(server, "GLAMOUR"), ILife
{
    const string Rose = "ROSE", Got = "got", Given = "given", Log = "log", Honoured = "honoured", Feast = "roses";
    const int BestGot = 260, BestGiven = 180, Shown = 50, LogLength = 40, VeteranRoses = 99;

    /// <summary>When the next lord thinks of the player, in seconds, and how many roses he brings at most.</summary>
    const int Soonest = 30 * Span.Minute, Latest = 90 * Span.Minute, Bunch = 3;

    /// <summary>The rankings, with the rewards of each in the table "glamour_rank".</summary>
    static readonly (string Name, string What, bool IsWorld, string Prizes)[] s_ranks =
        [("rank", Got, false, "1"), ("w_rank", Got, true, "2"), ("give_rank", Given, false, "3"), ("w_give_rank", Given, true, "4")];

    public override void MakeVeteran(Player player)
    {
        Calendar.Begin("GLAMOUR");
        player.Change(Rose, VeteranRoses);
    }

    /// <summary>The button, and what chat and castles offer, follow from it.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        if (Calendar.RoundOf(player, "GLAMOUR") is { } round)
            info["charmerView"] = About(round);
    }

    /// <summary>The best are honoured while the roses are still in bloom.</summary>
    public override void Settle(Player player)
    {
        if (BookOf(player) is { } book && book.GetInt64(PlayEnd) <= Now)
            Honour(player, book);
        base.Settle(player);
    }

    int ILife.Pause(Player player) => Server.Chance.Next(Soonest / 3, Latest / 3);

    /// <summary>A lord of the server brings a player a few roses.</summary>
    void ILife.Act(Player player)
    {
        if (PlayOf(player) is not { } book || book.GetInt64("next") > Now
            || Group<Lives>().Choose("roses", Neighbours.Around(player), one => !BlackListActions.IsBlocked(player, one.Key)) is not { } lord)
            return;
        Bring(player, lord, Server.Chance.Next(Bunch) + 1);
        book["next"] = Now + Server.Chance.Next(Soonest, Latest);
    }

    public JsonTree? charmerView(Player player, JsonTree request)
    {
        var (book, view) = (TakeBook(player), About(RoundOf(player)!));
        foreach (var (name, what, isWorld, _) in s_ranks)
        {
            var ranking = Rank(player, book, what, isWorld, Now);
            view[name] = JsonTree.Create("rank_list", ranking.Take(Shown).ToList(), "my_rank", $"{PlaceOf(player, ranking)}");
        }
        return view;
    }

    public void sendRose(Player player, JsonTree request)
    {
        // When the feast is over nobody counts them, so he keeps them for the next one.
        var (book, count) = (PlayOf(player) ?? throw new Refusal("roses_later"), request.Count("num"));
        var other = Server.Players.ByKey(PlayerKey.Unmask(request.Text("fid")));
        if (other is null || other.Id == player.Id)
            throw new Refusal(Refusal.BadRequest);
        BlackListActions.CheckHears(other, player);
        if (other.HasAccount && BookOf(Server.Players.Take(other)) is null)
            throw new Refusal("roses_no_guest");
        player.Pay(JsonTree.Create(Rose, count));
        Note(player, book, other, Given, count);
        Report(player, Deed.GiveRoses, count: count);
        Bring(Server.Players.Take(other), player, count);
    }

    public JsonTree? getCharmerLog(Player player, JsonTree request) =>
        JsonTree.Create("log", TakeBook(player).GetSubJsonTreeList(Log).Select(entry =>
    {
        var row = Group<ArmyReports>().Describe(Neighbours.Get(entry.GetString("lord")));
        row.Merge(entry);
        row["fuidk"] = row["uidk"];
        return row;
    }).Reverse().ToList());

    protected override void EndRound(Player player, JsonTree book) => Honour(player, book);

    /// <summary>Once, when the feast is over.</summary>
    void Honour(Player player, JsonTree book)
    {
        if (book.GetInt(Honoured) == 1)
            return;
        book[Honoured] = 1;
        foreach (var (name, what, isWorld, prizes) in s_ranks)
        {
            if (book.GetInt64(what) < 1)
                continue;
            var place = PlaceOf(player, Rank(player, book, what, isWorld, book.GetInt64(PlayEnd)));
            if (Contest.PrizeOf(Server.Tables["glamour_rank"].GetSubJsonTree(prizes), place) is { } prize)
                Mail.Send(player, "charm_" + name, prize, $"{place}");
        }
    }

    static JsonTree About(Round round) => JsonTree.Create("glamor_item", Rose,
        "times", JsonTree.Create("start_time", round.Start, "end_time", round.End, "prize_time", round.Gone));

    void Bring(Player to, Player from, long count)
    {
        if (!to.HasAccount)
        {
            // He has no book, so he remembers himself at which feast he got them. Nobody counts those that come when it's over.
            var feast = Calendar.RoundOf("GLAMOUR")!;
            if (Now < feast.End)
                to.Notes[Feast] = JsonTree.Create(PlayStart, feast.Start, Got, GiftsTo(to, feast.Start) + count);
        }
        else if (BookOf(to) is { } book)
        {
            Note(to, book, from, Got, count);
            var today = book.GetSubJsonTreeList(Log).FindAll(entry =>
                entry.GetInt("type") == 2 && entry.GetInt64("time") >= Server.Clock.DayOf(Now));
            Mail.SendOnceADay(to, "charm_gift",
                string.Join(", ", today.Select(entry => Neighbours.Get(entry.GetString("lord")).Name).Distinct()),
                $"{today.Sum(static entry => entry.GetInt64("num"))}");
        }
    }

    /// <summary>Writes down a gift. It counts as long as the feast goes on.</summary>
    void Note(Player player, JsonTree book, Player other, string what, long count)
    {
        if (PlayOf(player) is not null)
            book.AddInt64(what, count);
        book[Log] = book.GetSubJsonTreeList(Log).TakeLast(LogLength - 1)
            .Append(JsonTree.Create("type", what == Given ? 1 : 2, "lord", other.Id, "num", count, "time", Now)).ToList();
    }

    /// <summary>The lords of the player's kingdom or of all, with what they have given or got. Who has none has no place.</summary>
    List<JsonTree> Rank(Player player, JsonTree book, string what, bool isWorld, long now)
    {
        var (start, end) = (book.GetInt64(PlayStart), book.GetInt64(PlayEnd));
        var ranking = Group<Contest>().Rank(Group<RankingActions>().Rivals(player, isWorld).Where(lord => Roses(lord) > 0), Roses);
        ranking.ForEach(static row => row["num"] = row["score"]);
        return ranking;

        long Roses(Player lord) => lord.HasAccount ? BookOf(lord, book.GetInt(Number))?.GetInt64(what) ?? 0
            : what == Got ? Contest.ScoreOf(lord, BestGot, start, end, now) + GiftsTo(lord, start)
                : Contest.ScoreOf(lord, BestGiven, start - Span.Hour, end, now);
    }

    static long GiftsTo(Player lord, long start) =>
        lord.Notes.GetInt64($"{Feast}.{PlayStart}") == start ? lord.Notes.GetInt64($"{Feast}.{Got}") : 0;

    static int PlaceOf(Player player, List<JsonTree> ranking) => ranking.FindIndex(row => row.GetString("uid") == player.Key) + 1;
}
