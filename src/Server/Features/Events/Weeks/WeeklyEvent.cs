namespace Crownmere.Server;

/// <summary>
/// A week in which one deed counts. Each number that is reached brings a gift by mail, and after the last one it begins anew, a few
/// times. There is a free box too, and packs of its own.
/// </summary>
/// <param name="place">Where the client has the player's week.</param>
/// <param name="name">How the week's tables, rules and mails begin.</param>
/// <param name="freeBox">Its row in the table "weekly_free_reward".</param>
/// <param name="family">The type of its packs.</param>
public abstract class WeeklyEvent(GameServer server, string key, string place, string name, string freeBox, string family, Deed counts)
    : TimedEvent(server, key), ISellPacks
{
    const string Score = "score", Turn = "id", Bought = "buy_list", Boxes = "box_get";

    /// <summary>The button on the main screen shows the time, and asks for nothing.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        if (Calendar.RoundOf(player, Key) is not { } round)
            return;
        var view = JsonTree.Create("st", round.Start, "et", round.End);
        view.Merge(Standing(player));
        if (BookOf(player) is { } book)
            (view[Bought], view[Boxes]) = (Part(book, Bought).Clone(), Part(book, Boxes).Clone());
        info[place] = view;
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (PlayOf(player) is not { } book)
            return;
        if (deed == counts)
            Add(player, book, count);
        else if (deed == Deed.Purchase && Server.Tables["payment_pc_h5"].GetString(what + ".type") == family)
            Part(book, Bought).AddInt(what, 1);
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => row.GetString("type") != family ? null
        : PlayOf(player) is not { } book ? "pack_not_on_sale"
        : Part(book, Bought).GetInt(pack) >= row.GetInt("limit") ? "pack_sold_out" : null;

    /// <summary>Seals and shovels are good in any week, and one pack more brings as many of them.</summary>
    bool ISellPacks.IsVoid(Player player, string pack, JsonTree row) => false;

    /// <summary>The player's score, and how often it has begun anew.</summary>
    internal JsonTree Standing(Player player) =>
        JsonTree.Create(Score, BookOf(player)?.GetInt64(Score) ?? 0, Turn, BookOf(player)?.GetInt(Turn, 1) ?? 1);

    protected JsonTree TakeFreeBox(Player player)
    {
        var boxes = Part(TakeBook(player, isPlay: true), Boxes);
        var row = Server.Tables.Row("weekly_free_reward", freeBox);
        if (boxes.GetInt(freeBox) >= row.GetInt("limit"))
            throw new Refusal(Refusal.BadRequest);
        boxes.AddInt(freeBox, 1);
        return JsonTree.Create("syncItem", player.Receive(row.GetSubJsonTree("reward")));
    }

    void Add(Player player, JsonTree book, long count)
    {
        var before = book.GetInt64(Score);
        var steps = Server.Tables[name + "_reward"].Values.OfType<JsonTree>().ToList();
        var (score, last) = (before + count, steps.Max(static step => step.GetInt64("need")));
        foreach (var step in steps.Where(step => before < step.GetInt64("need") && step.GetInt64("need") <= score))
            Mail.Send(player, name + "_mail", step.GetSubJsonTree("reward"), step.GetString("need"));
        var turn = book.GetInt(Turn, 1);
        var isNewTurn = score >= last && turn < Rules.GetInt(name + "_num");
        (book[Score], book[Turn]) = (isNewTurn ? 0 : score, isNewTurn ? turn + 1 : turn);
        if (isNewTurn && score > last)
            Add(player, book, score - last);
    }
}

/// <summary>The week of open doors in the tavern.</summary>
[Answers("FeedAction")]
public sealed class CallingWeek(GameServer server)
    : WeeklyEvent(server, "WEEK_CALL", "limit_call", "week_call", "2", "call", Deed.Draw)
{
    public override void MakeVeteran(Player player) => Calendar.Begin("WEEK_CALL");

    public JsonTree? getLimitCallReward(Player player, JsonTree request) => TakeFreeBox(player);
}

/// <summary>The week of the treasure diggers.</summary>
[Answers("FeedAction")]
public sealed class DiggingWeek(GameServer server)
    : WeeklyEvent(server, "WEEK_WABAO", "limit_treasure", "week_wabao", "1", "wabao", Deed.Dig)
{
    public JsonTree? getLimitTreasureReward(Player player, JsonTree request) => TakeFreeBox(player);
}
