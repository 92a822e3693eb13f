/*
 * Runs a daily chain of gifts whose progress lies in the player's notes: the day's end, the id of
 * the next gift and the time its wait began. TakeLeft starts the chain anew when the day is over
 * and returns a gift that was ready but not fetched. The view and getAccumulateReward work from
 * the same notes, and both also serve the login, level and card gifts of other groups.
 */
namespace Crownmere.Server;

/// <summary>
/// Gifts for lords who stay a while. Each day begins with the first, and each is awaited from the moment when the last was taken.
/// </summary>
[Answers("FeedAction")]
public sealed class OnlineGiftActions(GameServer server) : ActionGroup(server), IKeepsRewards
{
    const string Book = "online_gifts";

    JsonTree Gifts => Server.Tables["d_reward_online"];

    string IKeepsRewards.Letter => "online_left";

    /// <summary>A new day, new gifts. The one that was there while the player still was comes by mail.</summary>
    JsonTree? IKeepsRewards.TakeLeft(Player player)
    {
        var end = player.Notes.GetInt64(Book + ".day_end");
        if (end > Now)
            return null;
        // The gift must have been ready before both the day's end and the player's last visit:
        // ready at 23:50 and last seen at 23:40 yields nothing. This has to be read before the
        // book is overwritten below.
        var left = NextGift(player) is { } gift && ReadyAt(player) <= Math.Min(end, Group<Visits>().LastSeen(player))
            ? gift.GetSubJsonTree("reward") : null;
        player.Notes[Book] = JsonTree.Create("day_end", Server.Clock.NextMidnight, "id", 1, "since", Now);
        return left;
    }

    /// <summary>
    /// The view never reads its request, so the greeting itself can stand in for one.
    /// </summary>
    public override void Greet(Player player, JsonTree info) => info["ViewAccumulateReward"] = ViewAccumulateReward(player, info);

    public JsonTree? ViewAccumulateReward(Player player, JsonTree request)
    {
        var id = player.Notes.GetString(Book + ".id");
        var left = Left(player);
        var list = new JsonTree();
        foreach (var gift in Gifts.Keys)
            list[gift] = JsonTree.Create("get", gift != id ? 0 : left > 0 ? VisitGifts.Awaited : VisitGifts.Ready);
        // After the last gift the id has no row, and -1 tells the client that nothing is awaited.
        var view = JsonTree.Create("online_reward", JsonTree.Create("id", id, "last_time", Gifts.ContainsKey(id) ? left : -1, "list", list),
            "month_card_list", Group<CardActions>().View(player));
        Group<LoyaltyGifts>().Describe(player, view);
        return view;
    }

    /// <summary>Hands the next gift over.</summary>
    public JsonTree? getAccumulateReward(Player player, JsonTree request)
    {
        // A card's id takes precedence, and "type" is then not read.
        if (request.OptionalId("pay_id") is { Length: > 0 } card)
            return Group<CardActions>().Take(player, card);
        var kind = request.Number("type");
        if (kind is VisitGifts.Login or VisitGifts.Level)
            return Group<LoyaltyGifts>().Take(player, kind);
        if (kind != VisitGifts.Online || NextGift(player) is not { } gift || Left(player) > 0)
            throw new Refusal(Refusal.BadRequest);
        player.Receive(gift.GetSubJsonTree("reward"));
        player.Notes.SetInt64(Book + ".since", Now);
        Report(player, Deed.OnlineGift);
        // The id moves on before Left is called, so "last_time" is the wait for the following
        // gift, counted from now.
        return JsonTree.Create("id", player.Notes.AddInt(Book + ".id", 1), "last_time", Left(player), "item_list", gift["reward"]);
    }

    JsonTree? NextGift(Player player) => Gifts.GetSubJsonTree(player.Notes.GetString(Book + ".id"));

    /// <summary>
    /// Without a next gift the wait counts as zero.
    /// </summary>
    long ReadyAt(Player player) => player.Notes.GetInt64(Book + ".since") + (NextGift(player)?.GetInt64("time") ?? 0);

    long Left(Player player) => Math.Max(0, ReadyAt(player) - Now);
}
