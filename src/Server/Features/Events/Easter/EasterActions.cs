namespace Crownmere.Server;

/// <summary>
/// The eggs of the spring feast. Lords find them by the way and hand them in for their alliance, which reaches levels with rewards. Each so
/// many eggs wake a beast, which officers call and all may hunt.
/// </summary>
[Answers("ActivityAction")]
public sealed partial class EasterActions(GameServer server) : ActionGroup(server), ISellPacks, ISharedByAllies
{
    const string Egg = "mystical_egg", Feast = "EASTER", HasPass = "payment", Taken = "stage", Levels = "easter_reward";

    /// <summary>What an alliance's notes hold of the feast, by its members' ids and otherwise.</summary>
    const string Notes = "easter", Number = "round", Eggs = "eggs", Calls = "calls";

    /// <summary>What a player's own notes hold of it, besides his eggs, when he or an ally has left.</summary>
    const string Reached = "reached", Place = "place", Sum = "sum";

    const string Asleep = "easter_asleep", Awake = "easter_awake";

    /// <summary>How many eggs the busiest lord of the server hands in.</summary>
    const int MostEggs = 60;

    const int VeteranEggs = 400;

    const double FoundBefore = 0.15;

    static readonly PassTrack s_track = new("free_reward", "reward");

    Round Round => Calendar.RoundOf("THEME_ACTIVITY")!;

    /// <summary>How much of the round's play is over, from 0 to 1. The first eggs were found before it began.</summary>
    double Length => Math.Clamp((Now - Round.Start) / (double)(Round.End - Round.Start), FoundBefore, 1);

    int EggsOfCall => Rules.GetInt("easter_contribute_call");

    public override void MakeVeteran(Player player) => player.Change(Egg, VeteranEggs);

    /// <summary>Eggs are found by the way.</summary>
    public override void Count(Player player, Deed deed, string what, long count)
    {
        // A payment may come in late.
        if (deed == Deed.Purchase && what == PackIds.FeastPass && Group<ThemeActions>().FeastOf(player, Feast) is { } book)
            book[HasPass] = 1;
        if (Group<ThemeActions>().FeastOf(player, Feast, isPlay: true) is not null)
            Finds.Give(player, Server.Tables["easter_egg"], Egg, deed, count);
    }

    public JsonTree? getEasterInfo(Player player, JsonTree request) => View(player, TakeBook(player));

    /// <summary>Hands eggs in. Each leaves a flower.</summary>
    public JsonTree? easterDonate(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        var alliance = Alliances.TakeOf(player);
        var eggs = request.Count("num");
        if (player.Count(Egg) < eggs)
            throw new Refusal(Refusal.NotEnough);
        NotesOf(alliance, Round.Number).AddInt64($"{Eggs}.{player.Id}", eggs);
        Group<AllianceNews>().TellPages(alliance, player);
        var changes = new List<JsonTree> { player.Change(Egg, -eggs),
            player.Change(Server.Tables["theme"].GetString(Feast + ".item"), eggs) };
        return JsonTree.Create("view", View(player, book), "syncItem", changes);
    }

    /// <summary>Takes a level's reward; with "free" 2 also what the pass adds to it.</summary>
    public JsonTree? getEasterStageReward(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var level = request.Count("index");
        var withPass = request.Id("free") == "2";
        if (Server.Tables.Row(Levels, $"{level}").GetInt64("need_score") > ReachedBy(player, Round.Number, Length))
            throw new Refusal(Refusal.BadRequest);
        var taken = Part(book, Taken);
        var gains = s_track.Claim(player, Server.Tables[Levels], taken, (int)level, (int)level, withPass && book.GetInt(HasPass) > 0);
        return JsonTree.Create(Taken, taken.Clone(), "syncItem", gains);
    }

    /// <summary>An officer calls a beast that the eggs have woken.</summary>
    public JsonTree? easterCallBoss(Player player, JsonTree request)
    {
        TakeBook(player, isPlay: true);
        var alliance = Alliances.TakeOf(player);
        if (alliance.PostOf(player.Id) < Alliance.Deputy)
            throw new Refusal(Alliances.NoRight);
        if (BeastOf(alliance) is not null)
            throw new Refusal(Awake);
        if (Left(alliance) < 1)
            throw new Refusal(Asleep);
        return Show(Call(alliance, player));
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => pack != PackIds.FeastPass ? null
        : Group<ThemeActions>().FeastOf(player, Feast, isPlay: true) is not { } book ? "msg_event_end"
        : Alliances.Of(player) is null ? "alliance_needed"
        : book.GetInt(HasPass) > 0 ? "pack_sold_out" : null;

    bool ISellPacks.IsVoid(Player player, string pack, JsonTree row) =>
        pack == PackIds.FeastPass && (Group<ThemeActions>().FeastOf(player, Feast) is not { } book || book.GetInt(HasPass) > 0);

    /// <summary>The feast is over: what a player's alliance has reached and he hasn't taken, and the prizes for places.</summary>
    /// <param name="start">When play began.</param>
    /// <param name="end">When it was over.</param>
    internal void End(Player player, JsonTree book, int round, long start, long end)
    {
        var mails = Mail;
        var level = Steps.LevelOf(Server.Tables[Levels], "need_score", ReachedBy(player, round, 1));
        var left = s_track.Take(Server.Tables[Levels], Part(book, Taken), 1, level, book.GetInt(HasPass) > 0);
        if (left.Count > 0)
            mails.Send(player, "easter_left", left);
        if (EggsOf(player, round, 1) == 0)
            return;
        foreach (var type in s_rankings.Keys.Where(static type => !s_rankings[type].IsOfAlliances))
            if (PlaceOf(player, Rank(player, type, round, 1), type, round) is > 0 and var place
                && Contest.PrizeOf(Prizes(type), place) is { } prize)
                mails.Send(player, "easter_rank_" + type, prize, $"{place}");
        Alliances.Pay(player, PrizesOf(player, round, start, end));
    }

    IEnumerable<SharedPrize> ISharedByAllies.PrizesOf(Player player) =>
        Group<ThemeActions>().FeastOf(player, Feast) is null ? [] : PrizesOf(player, Round.Number, Round.Start, Round.End);

    /// <summary>What the places of his alliance bring a player who has handed eggs in.</summary>
    IEnumerable<SharedPrize> PrizesOf(Player player, int round, long start, long end) => s_rankings.Keys
        .Where(static type => s_rankings[type].IsOfAlliances).Select(type => new SharedPrize("easter_rank_" + type, start, end, alliance =>
        {
            var length = round == Round.Number ? Length : 1;
            var place = Rank(player, type, round, length).FindIndex(row => row.GetString("gid") == alliance.Id) + 1;
            return EggsOf(player, round, length) > 0 && Contest.PrizeOf(Prizes(type), place) is { } prize
                ? new(-place, MailActions.Letter("easter_rank_" + type, prize, $"{place}")) : null;
        }));

    static JsonTree Part(JsonTree book, string name) => (book[name] ??= new JsonTree()) as JsonTree ?? new();

    /// <summary>What the player has done at this feast; refuses when it is another one's time.</summary>
    JsonTree TakeBook(Player player, bool isPlay = false) =>
        Group<ThemeActions>().FeastOf(player, Feast, isPlay) ?? throw new Refusal("msg_event_end");

    JsonTree View(Player player, JsonTree book)
    {
        var (round, alliance) = (Round, Alliances.Of(player));
        var view = JsonTree.Create("act_info", JsonTree.Create("start_time", round.Start, "end_time", round.End, "reward_time", round.Gone),
            "group_score", ReachedBy(player, round.Number, Length), "has_num", alliance is null ? 0 : Left(alliance),
            HasPass, book.GetInt(HasPass), Taken, Part(book, Taken).Clone());
        if (alliance is not null && BeastOf(alliance) is { } beast)
            view.Merge(Show(beast));
        return view;
    }

    /// <summary>What an alliance has at this feast, to change. That of the last one goes when all have their prizes for it.</summary>
    JsonTree NotesOf(Alliance alliance, int round)
    {
        if (alliance.Notes.GetSubJsonTree(Notes) is { } known)
        {
            if (known.GetInt(Number) == round)
                return known;
            Server.Players.WithAccount.ToList().ForEach(lord => Server.Players.Take(lord));
        }
        var notes = JsonTree.Create(Number, round, Eggs, new JsonTree(), Calls, 0);
        alliance.Notes[Notes] = notes;
        return notes;
    }

    /// <summary>Levels stay, although an ally takes his eggs along.</summary>
    void ISharedByAllies.Keep(Player member, Alliance alliance)
    {
        if (Group<ThemeActions>().FeastOf(member, Feast) is null)
            return;
        var (round, parted) = (Round.Number, PartedOf(member, Round.Number).Clone());
        parted.Merge(JsonTree.Create(Number, round, Reached, ReachedBy(member, round, Length)));
        member.Notes[Notes] = parted;
    }

    /// <summary>
    /// The eggs and the place among his allies go along with who loses them. When play is over, his allies keep the eggs that have won them
    /// their place, and he only remembers how many they were.
    /// </summary>
    void ISharedByAllies.Part(Player player, Alliance alliance)
    {
        var round = Round.Number;
        if (PartedOf(player, round) is not { Count: > 0 } parted)
            return;
        var place = PlaceOf(player, Rank(player, Allies, round, Length), Allies, round);
        var isPlay = Now < Round.End;
        (parted[isPlay ? Eggs : Sum], parted[Place]) = (EggsOf(player, round, Length), place);
        if (isPlay)
            NotesOf(alliance, round).GetSubJsonTree(Eggs)!.Remove(player.Id);
    }

    void ISharedByAllies.GoOver(Player player, Alliance from, Alliance to)
    {
        if (Group<ThemeActions>().FeastOf(player, Feast, isPlay: true) is null
            || PartedOf(player, Round.Number) is not { Count: > 0 } parted)
            return;
        NotesOf(to, Round.Number).AddInt64($"{Eggs}.{player.Id}", parted.GetInt64(Eggs));
        parted[Eggs] = 0;
    }

    /// <summary>What a player has of this feast from alliances that he has lost since.</summary>
    static JsonTree PartedOf(Player player, int round) =>
        player.Notes.GetSubJsonTree(Notes) is { } parted && parted.GetInt(Number) == round ? parted : JsonTree.Empty;

    /// <summary>The eggs that make a player's level: those of his alliance, or of an earlier one that had more.</summary>
    long ReachedBy(Player player, int round, double length) =>
        Math.Max(PartedOf(player, round).GetInt64(Reached), ScoreOf(Alliances.Of(player), round, length));

    /// <summary>All eggs that a lord has handed in, for whomever. Those of the server's lords follow from luck and time.</summary>
    long EggsOf(Player lord, int round, double length) => !lord.HasAccount ? Contest.ScoreOf(lord, MostEggs, round, length)
        : PartedOf(lord, round) is var parted && parted.ContainsKey(Sum) ? parted.GetInt64(Sum)
        : Alliances.All.Sum(alliance => EggsFor(alliance, round).GetInt64(lord.Id)) + parted.GetInt64(Eggs);

    /// <summary>What players have handed in for an alliance. Whoever leaves it after the feast changes nothing about that.</summary>
    static JsonTree EggsFor(Alliance alliance, int round) =>
        alliance.Notes.GetInt($"{Notes}.{Number}", -1) == round ? alliance.Notes.GetTree($"{Notes}.{Eggs}") : JsonTree.Empty;

    long ScoreOf(Alliance? alliance, int round, double length)
    {
        if (alliance is null)
            return 0;
        var eggs = EggsFor(alliance, round);
        return eggs.GetKeys().Sum(id => eggs.GetInt64(id))
            + Alliances.Members(alliance).Where(static lord => !lord.HasAccount).Sum(lord => EggsOf(lord, round, length));
    }

    /// <summary>How many beasts are awake and wait for their call. Who leaves the alliance takes his eggs along.</summary>
    long Left(Alliance alliance) => Math.Max(0, ScoreOf(alliance, Round.Number, Length) / EggsOfCall
        - (alliance.Notes.GetInt($"{Notes}.{Number}") == Round.Number ? alliance.Notes.GetInt($"{Notes}.{Calls}") : 0));
}
