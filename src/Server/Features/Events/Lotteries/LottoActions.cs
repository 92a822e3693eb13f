namespace Crownmere.Server;

/// <summary>A wheel that turns once for so many diamonds that a lord has spent, with chests for those who turn it often.</summary>
[Answers("ActivityAction")]
public sealed class LottoActions(GameServer server) : TaskEvent(server, "BIG_LOTTO", "big_lotto_task", "lotto_left")
{
    const string Draws = "box_times", Before = "spent_before";
    const int VeteranDraws = 6;

    int Price => Server.Tables["tolvar_rule"].GetInt("diamond_use");

    public override void MakeVeteran(Player player)
    {
        Group<CalendarActions>().Bring(Key);
        Settle(player);
        BookOf(player)?.AddInt64(Before, -VeteranDraws * Price);
    }

    /// <summary>Only what is spent from the first day on counts.</summary>
    public override void Settle(Player player)
    {
        base.Settle(player);
        if (BookOf(player) is { } book && !book.ContainsKey(Before))
            book[Before] = player.DiamondsSpent;
    }

    public JsonTree? bigLottoView(Player player, JsonTree request) => ViewOf(player, TakeBook(player));

    public JsonTree? bigLottoRoll(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        var prizes = Server.Tables["big_lotto"].Values.OfType<JsonTree>().ToList();
        if (SpentIn(player, book) / Price <= book.GetInt(Draws))
            throw new Refusal("DiaTargetNo");
        var prize = Lots.Draw(prizes, Server.Chance);
        book.AddInt(Draws, 1);
        var view = ViewOf(player, book);
        view["reward"] = JsonTree.Create("index", prizes.IndexOf(prize) + 1);
        view["syncItem"] = new List<JsonTree> { player.Change(prize.GetString("item"), prize.GetInt64("num")) };
        return view;
    }

    public JsonTree? bigLottoBox(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var changes = player.Receive(Take(book, request.Id("index")));
        var view = ViewOf(player, book);
        view["syncItem"] = changes;
        return view;
    }

    protected override long ProgressOf(JsonTree book, string id) => book.GetInt64(Draws);

    static long SpentIn(Player player, JsonTree book) => player.DiamondsSpent - book.GetInt64(Before);

    static JsonTree ViewOf(Player player, JsonTree book) =>
        JsonTree.Create("box_diamond", SpentIn(player, book), Draws, book.GetInt(Draws), "box_reward", Part(book, Taken).GetKeys());
}
