namespace Crownmere.Server;

/// <summary>What sets one pass apart from the others, besides the rows of its tables.</summary>
/// <param name="View">Where the client keeps it.</param>
/// <param name="Levels">The table of its levels.</param>
/// <param name="Daily">That of the tasks that come anew each day.</param>
/// <param name="Pack">The type of the packs that hold the pass.</param>
/// <param name="HasPlans">Whether the player has to choose one of two sets of levels first.</param>
/// <param name="Tasks">The table of the tasks for the whole time.</param>
/// <param name="Goals">That of what all lords of the land reach together.</param>
public sealed record PassKind(
    string View, string Levels, string Daily, string Pack, bool HasPlans = false, string Tasks = "", string Goals = "");

/// <summary>
/// A pass of some days. Tasks bring points, points reach levels, and each level has a reward for all players and one for those who have
/// bought the pass.
/// </summary>
public abstract class PassEvent(GameServer server, string key, PassKind kind) : ShownEvent(server, key, kind.View), ISellPacks
{
    const string Points = "score", Plan = "ab_state", Card = "can_buy", Taken = "task", Done = "stat", Buys = "paynum";
    const int MostBuyers = 240;

    static readonly PassTrack s_track = new("free_reward", "reward");

    public override void MakeVeteran(Player player)
    {
        Calendar.BringOthersFirst(Key);
        Settle(player);
        if (BookOf(player) is not { } book)
            return;
        book[Plan] = kind.HasPlans ? 1 : 0;
        book[Points] = Levels(book).GetInt64($"{Levels(book).Count / 2}.need_score");
        s_track.Take(Levels(book), Claimed(book, PassRules.Levels), 1, 2, false);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (BookOf(player) is not { } book)
            return;
        var changes = new JsonTree();
        if (deed == Deed.Purchase)
        {
            // Any purchase gives a share in what the lords of the land reach.
            Progress(book, PassRules.Goals).AddInt64("1", 1);
            (changes[Done], changes[Buys]) = (AllProgress(book), Buyers(player, book));
            if (Server.Tables["payment_pc_h5"].GetString(what + ".type") == kind.Pack)
                changes[Card] = book[Card] = PassRules.Bought;
        }
        foreach (var list in PlayOf(player) is null ? [] : (string[])[PassRules.Daily, PassRules.Tasks])
            foreach (var type in Rows(book, list).Values.OfType<JsonTree>().Where(row => row.GetInt("deed") == (int)deed)
                .Select(static row => row.GetString("task_type")).Distinct())
            {
                Progress(book, list).AddInt64(type, count);
                changes[Done] = AllProgress(book);
            }
        if (changes.Count > 0)
            player.Tell(kind.View, changes);
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => row.GetString("type") != kind.Pack ? null
        : PlayOf(player) is not { } book ? "msg_event_end"
        : book.GetInt(Card) == PassRules.Bought ? "pack_sold_out" : null;

    internal override JsonTree View(Player player)
    {
        var (book, round) = (TakeBook(player), RoundOf(player)!);
        // The client lets players in until the last second, and with it.
        return JsonTree.Create(
            "activity", JsonTree.Create("start_time", round.Start, "reward_time", round.End, "end_time", round.Gone - 1),
            Card, book.GetInt(Card), Points, book.GetInt64(Points), Plan, book.GetInt(Plan), "abtype", 1, Buys, Buyers(player, book),
            Taken, JsonTree.Create(PassRules.Levels, Claimed(book, PassRules.Levels), PassRules.Daily, Claimed(book, PassRules.Daily),
                PassRules.Tasks, Claimed(book, PassRules.Tasks), PassRules.Goals, Claimed(book, PassRules.Goals)),
            Done, AllProgress(book));
    }

    /// <summary>The player chooses once which rewards the levels have.</summary>
    internal void Choose(Player player, int plan)
    {
        var book = TakeBook(player);
        book[Plan] = kind.HasPlans && book.GetInt(Plan) == 0 ? plan : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>Takes what a level, a task or a goal has for the player, or all that waits.</summary>
    /// <param name="list">Of which kind.</param>
    /// <returns>An answer for the client.</returns>
    internal JsonTree Claim(Player player, string list, string id)
    {
        var book = TakeBook(player);
        if (kind.HasPlans && list != PassRules.Goals && book.GetInt(Plan) == 0)
            throw new Refusal(Refusal.BadRequest);
        var gains = list == PassRules.Levels ? ClaimLevels(player, book, id)
            : player.Receive(TakeRows(player, book, list, id) ?? throw new Refusal(Refusal.BadRequest));
        return JsonTree.Create(Points, book.GetInt64(Points), "syncItem", gains);
    }

    /// <summary>What was taken of a kind: 1, and 2 for a level with both its rewards.</summary>
    internal JsonTree ClaimedOf(Player player, string list) => Claimed(TakeBook(player), list);

    /// <summary>Points that a task has brought count, also when nobody has collected them.</summary>
    protected override void EndDay(Player player, JsonTree book, long end) => TakeRows(player, book, PassRules.Daily, RewardState.All);

    protected override void EndRound(Player player, JsonTree book)
    {
        TakeRows(player, book, PassRules.Tasks, RewardState.All);
        var left = s_track.Take(Levels(book), Claimed(book, PassRules.Levels), 1, LevelOf(book), book.GetInt(Card) == PassRules.Bought);
        left.AddNumberic(TakeRows(player, book, PassRules.Goals, RewardState.All) ?? JsonTree.Empty);
        Mail.SendGoods(player, "pass_left", left);
    }

    JsonTree Levels(JsonTree book) => kind.HasPlans
        ? Server.Tables[kind.Levels].GetSubJsonTree($"{Math.Max(1, book.GetInt(Plan))}")! : Server.Tables[kind.Levels];

    int LevelOf(JsonTree book) => Steps.LevelOf(Levels(book), "need_score", book.GetInt64(Points));

    JsonTree Rows(JsonTree book, string list) => list switch
    {
        PassRules.Levels => Levels(book),
        PassRules.Daily => Server.Tables[kind.Daily],
        PassRules.Tasks when kind.Tasks != "" => Server.Tables[kind.Tasks],
        PassRules.Goals when kind.Goals != "" => Server.Tables[kind.Goals],
        _ => JsonTree.Empty,
    };

    static JsonTree Claimed(JsonTree book, string list) => Part(Part(list == PassRules.Daily ? Part(book, Today) : book, Taken), list);

    static JsonTree Progress(JsonTree book, string list) => Part(Part(list == PassRules.Daily ? Part(book, Today) : book, Done), list);

    static JsonTree AllProgress(JsonTree book) =>
        JsonTree.Create(PassRules.Daily, Progress(book, PassRules.Daily),
            PassRules.Tasks, Progress(book, PassRules.Tasks), PassRules.Goals, Progress(book, PassRules.Goals));

    List<JsonTree> ClaimLevels(Player player, JsonTree book, string id)
    {
        var (reached, level) = (LevelOf(book), id.ToInt() ?? 0);
        if (id != RewardState.All && (level < 1 || level > reached))
            throw new Refusal(Refusal.BadRequest);
        return s_track.Claim(player, Levels(book), Claimed(book, PassRules.Levels),
            id == RewardState.All ? 1 : level, id == RewardState.All ? reached : level,
            book.GetInt(Card) == PassRules.Bought);
    }

    /// <summary>Takes what tasks or goals have for the player; null when nothing waits.</summary>
    JsonTree? TakeRows(Player player, JsonTree book, string list, string id)
    {
        var rows = Rows(book, list);
        var taken = Claimed(book, list);
        var reward = new JsonTree();
        var ready = rows.GetKeys().FindAll(row => (id == RewardState.All || id == row) && taken.GetInt(row) != 1
            && IsDone(player, book, list, rows.GetSubJsonTree(row)!));
        foreach (var row in ready)
        {
            taken[row] = 1;
            book.AddInt64(Points, rows.GetInt64(row + ".score"));
            reward.AddNumberic(rows.GetTree(row + ".reward"));
        }
        return ready.Count > 0 ? reward : null;
    }

    bool IsDone(Player player, JsonTree book, string list, JsonTree row) => list == PassRules.Goals
        ? Progress(book, PassRules.Goals).GetInt("1") > 0 && Buyers(player, book) >= row.GetInt("num")
        : Progress(book, list).GetInt64(row.GetString("task_type")) >= row.GetInt64("condition");

    /// <summary>How often the lords of the land have bought something.</summary>
    int Buyers(Player player, JsonTree book)
    {
        var share = RoundOf(player) is { } round && round.Number == book.GetInt(Number)
            ? Math.Min(1, (Now - round.Start) / (double)(round.End - round.Start)) : 1;
        return (int)(MostBuyers * share) + Progress(book, PassRules.Goals).GetInt("1");
    }
}
