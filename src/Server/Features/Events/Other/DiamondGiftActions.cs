/*
 * Rewards what a player spends during a round, measured as his running total of spent diamonds
 * less the total noted in BeginRound. Gifts are taken one by one through getDiamondGift, and
 * EndRound mails those reached but not taken.
 */
namespace Crownmere.Server;

/// <summary>Gifts for the diamonds that a player spends in a few days.</summary>
[Answers("FeedAction")]
public sealed class DiamondGiftActions(GameServer server) : TimedEvent(server, "D_C")
{
    const string Before = "before", Taken = "list", Tiers = "diamond_cost_reward";
    const int VeteransCost = 1500;

    protected override void BeginRound(Player player, JsonTree book) => book[Before] = player.DiamondsSpent;

    public override void MakeVeteran(Player player)
    {
        Calendar.Begin(Key);
        // Settled first, so that the book is there before its starting total is set back.
        Settle(player);
        if (BookOf(player) is { } book)
            book[Before] = player.DiamondsSpent - VeteransCost;
    }

    public JsonTree? diamondGiftView(Player player, JsonTree request) => View(player, TakeBook(player));

    public JsonTree? getDiamondGift(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player), request.Id("index"));
        var row = Server.Tables.Row(Tiers, id);
        // The taken marks lie in the book under the tier's id, where EndRound looks for them.
        Ladder.Take(JsonTree.Create(id, row["num"]), Part(book, Taken), id, Cost(player, book));
        var view = View(player, book);
        view["syncItem"] = player.Receive(row.GetSubJsonTree("reward"));
        return view;
    }

    protected override void EndRound(Player player, JsonTree book)
    {
        var (tiers, left) = (Server.Tables[Tiers], new JsonTree());
        // With 1500 spent, tiers of 500 and 1500 are due and one of 2000 is not; a mark of 1
        // leaves a tier out.
        foreach (var (id, tier) in tiers.Rows)
            if (tier.GetInt64("num") <= Cost(player, book) && Part(book, Taken).GetInt(id) != 1)
                left.AddNumberic(tier.GetSubJsonTree("reward")!);
        Mail.SendGoods(player, "diamond_gift_left", left);
    }

    static long Cost(Player player, JsonTree book) => player.DiamondsSpent - book.GetInt64(Before);

    static JsonTree View(Player player, JsonTree book) => JsonTree.Create("cost", Cost(player, book), Taken, Part(book, Taken));
}
