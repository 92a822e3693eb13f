/*
 * Leads a player through the numbered slots of a table in order while a round lasts. The index in
 * his book counts the slots he has passed, and Next reads the one after them, null past the end.
 * Free rewards are claimed by request, a pack's slot is passed when its purchase is counted, and
 * EndRound mails rewards left open.
 */
namespace Crownmere.Server;

/// <summary>A row of gifts and packs that are taken one after the other while the market is on.</summary>
[Answers("TaskAction")]
public sealed class VarietyActions(GameServer server) : ShownEvent(server, "VARIETY", "varietyStore"), ISellPacks
{
    const string Place = "index", Family = "variety";

    JsonTree Slots => Server.Tables["variety_store"];

    public override void Count(Player player, Deed deed, string what, long count)
    {
        // Only the pack in the next slot moves the player on, so the index can't skip a gift.
        if (deed == Deed.Purchase && BookOf(player) is { } book && Next(book)?.GetString("payment_id") == what)
            book.AddInt(Place, 1);
    }

    public JsonTree? getActivityVarietyStoreView(Player player, JsonTree request) =>
        JsonTree.Create("act_info", View(player, TakeBook(player)));

    /// <summary>Hands over the next gift, if it is free.</summary>
    public JsonTree? getActivityVarietyStoreReward(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        if (Next(book)?.GetSubJsonTree("reward") is not { } reward)
            throw new Refusal(Refusal.BadRequest);
        book.AddInt(Place, 1);
        return JsonTree.Create("syncItem", player.Receive(reward), "act_info", View(player, book));
    }

    /// <summary>The gifts behind the pack that the player has bought last.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var left = new JsonTree();
        // Stops at a slot without a reward or past the last one, and gives nothing at index 0. At
        // index 2, with gifts in slots 3 and 4 and a pack in 5, both gifts go out.
        for (; book.GetInt(Place) > 0 && Next(book)?.GetSubJsonTree("reward") is { } reward; book.AddInt(Place, 1))
            left.AddNumberic(reward);
        Mail.SendGoods(player, "variety_left", left);
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => row.GetString("type") != Family
        || BookOf(player) is { } book && Next(book)?.GetString("payment_id") == pack ? null : "pack_not_on_sale";

    JsonTree? Next(JsonTree book) => Slots.GetSubJsonTree($"{book.GetInt(Place) + 1}");

    internal override JsonTree View(Player player) => View(player, BookOf(player)!);

    JsonTree View(Player player, JsonTree book)
    {
        var round = RoundOf(player)!;
        return JsonTree.Create("st", round.Start, "et", round.End, Place, book.GetInt(Place));
    }
}
