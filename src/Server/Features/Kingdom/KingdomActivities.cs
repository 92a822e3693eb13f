namespace Crownmere.Server;

/// <summary>One of the activities of a whole kingdom, a row of the table "kingdom_activity".</summary>
public abstract class KingdomActivity(GameServer server, string id)
    : DeedActivity(server, "kingdom", id, ZemMsgNo.ACK_KINGDOM_ACTIVITY_DATA);

/// <summary>The kingdom arms itself: who trains soldiers.</summary>
public sealed class KingdomMuster(GameServer server) : KingdomActivity(server, "1");

/// <summary>The roads are made safe: who hunts monsters.</summary>
public sealed class KingdomHunt(GameServer server) : KingdomActivity(server, "2");

/// <summary>The granaries fill: who gathers on the map.</summary>
public sealed class KingdomHarvest(GameServer server) : KingdomActivity(server, "3");

/// <summary>What all activities of a kingdom have in common: their view, and how their tasks are taken.</summary>
[Answers("FeedAction")]
public sealed class KingdomActivityActions(GameServer server) : ActionGroup(server)
{
    const string Highest = "his_Sword";

    List<KingdomActivity> All => [.. Server.Actions.Groups.OfType<KingdomActivity>()];

    /// <summary>The greatest power that a lord has ever had stands beside his tasks.</summary>
    public override void Settle(Player player)
    {
        var power = player.State.GetInt64("lord.sword");
        if (!player.State.ContainsKey(Highest) || power > player.State.GetInt64(Highest))
            player.State[Highest] = power;
    }

    /// <summary>All go on at once for a lord who shall see everything.</summary>
    public override void MakeVeteran(Player player) => All.ForEach(activity => Calendar.Bring(activity.Key));

    public override void Greet(Player player, JsonTree info) => info["kingdomActivity"] = kingdomActivity(player, info);

    public JsonTree? kingdomActivity(Player player, JsonTree request)
    {
        var (periods, users) = (new JsonTree(), new JsonTree());
        foreach (var activity in All)
            if (activity.PeriodOf(player) is { } period)
                (periods[activity.Id], users[activity.Id]) = (period, activity.UserOf(player));
        return JsonTree.Create("periodActivityData", periods, DeedActivity.Users, users);
    }

    public JsonTree? getKingdomReward(Player player, JsonTree request) => Find(request.Id("activityId")).Claim(player, request.Id("index"));

    internal KingdomActivity Find(string id) => All.Find(activity => activity.Id == id) ?? throw new Refusal(Refusal.BadRequest);
}

/// <summary>The rankings of the activities of a kingdom.</summary>
[Answers("RankingAction")]
public sealed class KingdomActivityRanking(GameServer server) : ActionGroup(server)
{
    public JsonTree? kingdomActivityView(Player player, JsonTree request) =>
        Group<KingdomActivityActions>().Find(request.Id("activityId")).Ranking(player);
}
