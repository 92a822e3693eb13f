/*
 * Shows the periodic activities in one view and hands claims, store purchases and ranking requests
 * to the activity whose id the client sends. Find turns that id into an activity and refuses
 * unknown ones, and the store and the rankings reach it through DailyActions. The goods and their
 * coin are the same for all activities, but purchases are booked with the activity named in the
 * request.
 */
namespace Crownmere.Server;

/// <summary>What all activities of the days have in common: their view, and how their tasks are taken.</summary>
[Answers("FeedAction")]
public sealed class DailyActions(GameServer server) : ActionGroup(server)
{
    /// <summary>Some of them go on at once for a lord who shall see everything.</summary>
    static readonly string[] s_shown = ["2", "3", "5", "9", "10"];

    /// <summary>
    /// Gathered anew from the registered groups at each call, so a new DailyActivity group turns up
    /// here without being listed.
    /// </summary>
    List<DailyActivity> All => [.. Server.Actions.Groups.OfType<DailyActivity>()];

    public override void MakeVeteran(Player player)
    {
        foreach (var activity in s_shown)
            Calendar.Bring(Find(activity).Key);
        player.Change("AC", 240);
    }

    /// <summary>
    /// The view never reads its request, so info can stand in for one.
    /// </summary>
    public override void Greet(Player player, JsonTree info) => info[DailyActivity.View] = dailyActivity(player, info);

    public JsonTree? dailyActivity(Player player, JsonTree request)
    {
        var (periods, users) = (new JsonTree(), new JsonTree());
        // An activity with no period for this player is left out of both trees, so their keys
        // always match.
        foreach (var activity in All)
            if (activity.PeriodOf(player) is { } period)
                (periods[activity.Id], users[activity.Id]) = (period, activity.UserOf(player));
        return JsonTree.Create("periodActivityData", periods, DailyActivity.Users, users);
    }

    public JsonTree? getDailyReward(Player player, JsonTree request) => Find(request.Id("activityId")).Claim(player, request.Id("index"));

    public JsonTree? luckyWheelLottery(Player player, JsonTree request) => Group<WheelDays>().Turn(player, request.Number("num", 1, 100));

    internal DailyActivity Find(string id) => All.Find(activity => activity.Id == id) ?? throw new Refusal(Refusal.BadRequest);
}

/// <summary>The store of the activities of the days, where their coins are spent.</summary>
[Answers("ShopAction")]
public sealed class DailyStore(GameServer server) : ActionGroup(server)
{
    JsonTree Goods => Server.Tables["daily_activity_store"];

    public JsonTree? activityStoreView(Player player, JsonTree request)
    {
        var bought = Group<DailyActions>().Find(request.Id("activity_id")).TakeBought(player);
        // The reply carries a copy, apart from the counts that a purchase works with.
        return JsonTree.Create("store_item", ItemIds.EventCoin, "hadBuyNum", JsonTree.Create("buy_num", bought.Clone()),
            "list", Goods.Values.OfType<JsonTree>().Select(static (good, place) =>
                JsonTree.Create("index", $"{place}", "item_id", good["item"],
                "item_num", good["num"], "limit", good["limit"],
                "consume_item_id", ItemIds.EventCoin, "consume_item_num", good["price"])).ToList());
    }

    public JsonTree? buyActivityStore(Player player, JsonTree request)
    {
        var bought = Group<DailyActions>().Find(request.Id("activity_id")).TakeBought(player);
        var index = request.Id("index");
        // The index is a good's place among the rows, from 0, not its table key: "2" buys the
        // third. It must be counted as in activityStoreView. Trade gets the same index along with
        // the purchases, so moving rows during an activity would tie earlier purchases to other
        // goods.
        var good = Goods.Values.OfType<JsonTree>().Where((_, place) => index == $"{place}").FirstOrDefault()
            ?? throw new Refusal(Refusal.BadRequest);
        return JsonTree.Create("syncItem", Group<Exchange>().Trade(player, JsonTree.Create(ItemIds.EventCoin, good["price"]),
            JsonTree.Create(good.GetString("item"), good["num"]), bought, index, request.Count("num"), good.GetInt64("limit")));
    }
}

/// <summary>The rankings of the activities of the days.</summary>
[Answers("RankingAction")]
public sealed class DailyRanking(GameServer server) : ActionGroup(server)
{
    public JsonTree? dailyActivityView(Player player, JsonTree request) =>
        Group<DailyActions>().Find(request.Id("activityId")).Ranking(player);
}
