namespace Crownmere.Server;

/// <summary>
/// Thanks for those who buy: each month the diamonds that a player buys add up to gifts, which grow with his earlier months.
/// </summary>
[Answers("ActivityAction")]
public sealed class RebateActions(GameServer server) : ShownEvent(server, "PAYMENT_FEEDBACK", Place)
{
    const string Place = "getMonthAccumulatedView", Bought = "bought", Taken = "taken";

    /// <summary>What the player's earlier months come to.</summary>
    const string Wealth = "rebate_wealth";

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed == Deed.Purchase && BookOf(player) is { } book)
            player.Tell(Place, JsonTree.Create("act_money", book.AddInt64(Bought, count)));
    }

    public JsonTree? getMonthAccumulatedView(Player player, JsonTree request) => View(player, TakeBook(player));

    /// <summary>Hands over all that the player has reached.</summary>
    public JsonTree? getMonthAccumulatedReward(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        if (TakeGifts(player, book) is not { Count: > 0 } gifts)
            throw new Refusal(Refusal.BadRequest);
        return JsonTree.Create("syncItem", player.Receive(gifts), "actInfo", View(player, book));
    }

    protected override void EndRound(Player player, JsonTree book)
    {
        if (TakeGifts(player, book) is { Count: > 0 } gifts)
            Mail.Send(player, "rebate_left", gifts);
        player.Notes[Wealth] = (player.Notes.GetInt64(Wealth) + book.GetInt64(Bought)) / 2;
    }

    internal override JsonTree View(Player player) => View(player, BookOf(player)!);

    JsonTree View(Player player, JsonTree book)
    {
        var round = RoundOf(player)!;
        var range = RangeOf(player);
        var gifts = new JsonTree();
        foreach (var (id, gift) in StepsOf(player))
            gifts[id] = JsonTree.Create("target", gift.GetInt("target"), "reward", gift["reward"], "status", book.GetInt($"{Taken}.{id}"));
        return JsonTree.Create("s_t", round.Start, "e_t", round.End, "range_id", range, "avg_money", player.Notes.GetInt64(Wealth),
            "act_money", book.GetInt64(Bought), "task", gifts);
    }

    /// <summary>Marks as taken what the player has reached, and puts it together.</summary>
    JsonTree TakeGifts(Player player, JsonTree book)
    {
        var all = new JsonTree();
        foreach (var (id, gift) in StepsOf(player)
            .Where(step => step.Gift.GetInt64("target") <= book.GetInt64(Bought) && book.GetInt($"{Taken}.{step.Id}") == 0))
        {
            book.SetInt($"{Taken}.{id}", 1);
            foreach (var (item, count) in gift.GetSubJsonTree("reward")!)
                all.AddInt64(item, Convert.ToInt64(count));
        }
        return all;
    }

    IEnumerable<(string Id, JsonTree Gift)> StepsOf(Player player) => Server.Tables.Row("payment_feedback_reward", RangeOf(player)).Rows;

    string RangeOf(Player player)
    {
        var table = Server.Tables["payment_feedback_reward"];
        var wealth = player.Notes.GetInt64(Wealth);
        return table.GetKeys().FindLast(range => table.GetInt64(range + ".1.n_min") <= wealth)!;
    }
}
