/*
 * Works out a lord's turns afresh from his book, which holds the diamond total his count starts
 * from and the turns already made. Both the roll and the clearing of leftovers go through Turn,
 * which books a turn as it draws. The same count of turns is the progress that opens the chests.
 */
namespace Crownmere.Server;

/// <summary>A wheel that turns once for so many diamonds that a lord has spent, with chests for those who turn it often.</summary>
[Answers("ActivityAction")]
public sealed class LottoActions(GameServer server) : TaskEvent(server, "BIG_LOTTO", "big_lotto_task", "lotto_left")
{
    const string Draws = "box_times", Before = "spent_before";
    const int VeteranDraws = 6;

    int Price => Rules.GetInt("diamond_use");

    public override void MakeVeteran(Player player)
    {
        Calendar.Bring(Key);
        Settle(player);
        // Lowering the starting total counts as spending: at a price of 100 it drops by 600, which
        // makes six turns due.
        BookOf(player)?.AddInt64(Before, -VeteranDraws * Price);
    }

    /// <summary>Only what is spent from the first day on counts.</summary>
    protected override void BeginRound(Player player, JsonTree book) => book[Before] = player.DiamondsSpent;

    public JsonTree? bigLottoView(Player player, JsonTree request) => ViewOf(player, TakeBook(player));

    public JsonTree? bigLottoRoll(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        if (TurnsOf(player, book) <= 0)
            throw new Refusal("DiaTargetNo");
        var prize = Turn(book);
        var view = ViewOf(player, book);
        // The client counts places from 1, the list from 0.
        view["reward"] = JsonTree.Create("index", Prizes.IndexOf(prize) + 1);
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

    /// <summary>The wheel turns as often as the player had still earned, and then the chests open.</summary>
    protected override JsonTree TakeLeft(Player player, JsonTree book)
    {
        var left = new JsonTree();
        // Turn raises the count of draws, so TurnsOf falls by one each time and the loop ends.
        while (TurnsOf(player, book) > 0)
        {
            var prize = Turn(book);
            left.AddInt64(prize.GetString("item"), prize.GetInt64("num"));
        }
        // The chests come after the loop, since the turns made there may have opened more of them.
        left.AddNumberic(base.TakeLeft(player, book));
        return left;
    }

    List<JsonTree> Prizes => [.. Server.Tables["big_lotto"].Values.OfType<JsonTree>()];

    JsonTree Turn(JsonTree book)
    {
        book.AddInt(Draws, 1);
        return Lots.Draw(Prizes, Server.Chance);
    }

    /// <summary>
    /// Whole turns only: with a price of 100, 250 spent and one turn made, one is left.
    /// </summary>
    long TurnsOf(Player player, JsonTree book) => SpentIn(player, book) / Price - book.GetInt(Draws);

    static long SpentIn(Player player, JsonTree book) => player.DiamondsSpent - book.GetInt64(Before);

    static JsonTree ViewOf(Player player, JsonTree book) =>
        JsonTree.Create("box_diamond", SpentIn(player, book), Draws, book.GetInt(Draws), "box_reward", Part(book, Taken).GetKeys());
}
