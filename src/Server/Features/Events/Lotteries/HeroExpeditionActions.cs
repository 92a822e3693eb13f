/*
 * Runs a ring of prizes from which a player draws once or many times at a go, paying in diamonds.
 * Choices of prizes for the open cells go into the book of the round, and a draw is refused until
 * each such cell has one. Each draw raises the round's total of rolls, which in turn decides what
 * may be chosen and serves as the progress for the boxes.
 */
namespace Crownmere.Server;

/// <summary>
/// The heroes' expedition: a ring of prizes, some of which the player chooses himself. The longer he is under way the better are those
/// from which he can choose.
/// </summary>
[Answers("ActivityAction")]
public sealed class HeroExpeditionActions(GameServer server)
    : TaskEvent(server, "HERO_EVENT", "lottery_heroevent_target", "hero_event_left")
{
    /// <summary>
    /// Rolls and Choices lie in the book itself and last the round, while DayRolls and FreeRoll lie
    /// in its part for today.
    /// </summary>
    const string Rolls = "all_roll", DayRolls = "day_roll", FreeRoll = "free_roll", Choices = "user_change";
    const int VeteranRolls = 26;

    JsonTree Ring => Server.Tables["lottery_heroevent"];

    public override void MakeVeteran(Player player)
    {
        Calendar.Bring(Key);
        Settle(player);
        if (BookOf(player) is { } book)
            book[Rolls] = VeteranRolls;
    }

    public JsonTree? heroicExpeditionView(Player player, JsonTree request) => ViewOf(player, TakeBook(player));

    public JsonTree? heroicExpeditionRoll(Player player, JsonTree request)
    {
        var (book, times) = (TakeBook(player, isPlay: true), request.Number("num", 1, EventSizes.Many));
        var today = Part(book, Today);
        // Number lets through whatever lies between 1 and Many, so the sizes in between are
        // refused here.
        if (times is not (1 or EventSizes.Many))
            throw new Refusal(Refusal.BadRequest);
        if (today.GetInt(DayRolls) + times > Rules.GetInt("heroevent_limit"))
            throw new Refusal("msg_code_1257");
        // Looks up all cells before anything is paid or counted, so one cell without a choice
        // refuses the whole draw. The list has the order of the ring, as cells has below, so one
        // index fits both.
        var prizes = Ring.GetKeys().ConvertAll(cell => PrizeOf(book, cell) ?? throw new Refusal("clickPlus"));
        // Whoever goes all steps of a day in tens has his free one among the last.
        var free = today.GetInt(FreeRoll) == 0 && (times == 1 || today.GetInt(DayRolls) + times == Rules.GetInt("heroevent_limit")) ? 1 : 0;
        today.AddInt(FreeRoll, free);
        // Multiplies before it divides, as these are whole numbers: a set of ten for 1000 with a
        // free one costs 1000 * 9 / 10 = 900, and a free single roll 0.
        player.PayDiamonds(Rules.GetInt64(times == 1 ? "heroevent_buy1.D" : "heroevent_buy2.D") * (times - free) / times);
        var cells = Ring.GetKeys().ConvertAll(cell => Ring.GetSubJsonTree(cell)!);
        var drawn = Enumerable.Range(0, times).Select(_ => cells.IndexOf(Lots.Draw(cells, Server.Chance))).ToList();
        today.AddInt(DayRolls, times);
        book.AddInt(Rolls, times);
        var all = new JsonTree();
        drawn.ForEach(cell => all.AddNumberic(prizes[cell]));
        var changes = player.Receive(all);
        var view = ViewOf(player, book);
        // Shows the drawn cell with the lowest odds, counted from 1: indexes 4 and 7 with odds 10
        // and 2 give 8.
        view["pos_roll"] = drawn.MinBy(cell => cells[cell].GetDouble("odds")) + 1;
        view["roll_item"] = drawn.ConvertAll(cell => prizes[cell].Clone());
        view["syncItem"] = changes;
        return view;
    }

    /// <summary>Chooses the prize of a cell from those of its colour.</summary>
    public JsonTree? heroicExpeditionUser(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        var item = request.Id("item");
        var cell = $"{request.Number("pos", 1)}";
        var quality = ExpeditionRing.QualityOf(Server.Tables, Server.Tables.Row("lottery_heroevent", cell).GetInt("tag"),
            book.GetInt(Rolls), book.GetInt(Rolls));
        var count = Server.Tables["lottery_heroevent_item"].GetInt64($"{quality}.{item}");
        if (count <= 0)
            throw new Refusal(Refusal.BadRequest);
        // Keeps the count as of now. More rolls don't better a choice already made; the player
        // must choose again, which replaces it.
        Part(book, Choices)[cell] = JsonTree.Create(item, count);
        return JsonTree.Create(Choices, Part(book, Choices).Clone());
    }

    public JsonTree? heroicExpeditionBox(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var changes = player.Receive(Take(book, request.Id("index")));
        return JsonTree.Create("box_reward", Part(book, Taken).Clone(), "syncItem", changes);
    }

    /// <summary>
    /// Each box is measured by the same total, whatever its id.
    /// </summary>
    protected override long ProgressOf(JsonTree book, string id) => book.GetInt64(Rolls);

    /// <summary>What lies in a cell; none while the player has yet to choose it.</summary>
    JsonTree? PrizeOf(JsonTree book, string cell) =>
        Ring.GetInt(cell + ".tag") == 0 ? Ring.GetSubJsonTree(cell + ".reward") : Part(book, Choices).GetSubJsonTree(cell);

    JsonTree ViewOf(Player player, JsonTree book)
    {
        var (round, today) = (RoundOf(player)!, Part(book, Today));
        // The book counts free rolls used, but the client is told how many are left, hence 1 minus
        // the count.
        return JsonTree.Create("fn", Now < round.End ? 1 : 0, "start_time", round.Start, "end_time", round.End,
            DayRolls, today.GetInt(DayRolls), FreeRoll, 1 - today.GetInt(FreeRoll), Rolls, book.GetInt(Rolls),
            "rate1_roll", book.GetInt(Rolls), "rate2_roll", book.GetInt(Rolls), Choices, Part(book, Choices).Clone(),
            "box_reward", Part(book, Taken).Clone());
    }
}
