/*
 * Offers three rewards for a mushroom plot and pays out the one picked, which empties the plot and
 * raises the day's count. The offers aren't stored: viewing and picking both work them out from
 * the building's start_time. Settle resets the count that CheckSomeLeft holds against the row's
 * day_num.
 */
namespace Crownmere.Server;

/// <summary>The mushroom plot: a few a day may be grown, and each gives one of three rewards.</summary>
[Answers("BuildingAction")]
public sealed class MushroomActions(GameServer server) : ActionGroup(server)
{
    const int Offers = 3;

    public JsonTree? mushroomView(Player player, JsonTree request) =>
        JsonTree.Create("reward_keys", Rewards(CityOf(player), request.Id("build_idu")));

    /// <summary>Picks a grown mushroom; its plot is free again.</summary>
    public JsonTree? mushroomReward(Player player, JsonTree request)
    {
        var city = CityOf(player);
        var (idu, id) = (request.Id("build_idu"), request.Number("id"));
        // During its first build a mushroom has build_lv 1, less 1 for the running queue, so level
        // 0 is refused.
        if (!Rewards(city, idu).Contains(id) || city.Level(idu) < 1)
            throw new Refusal(Refusal.BadRequest);

        var reward = Server.Tables["mushroom_house"].GetSubJsonTree(id.ToString())!;
        // Must follow the checks, which read the building; a repeated request then finds none and
        // is refused.
        city.Buildings.Remove(idu);
        player.State.AddInt("mushroom_num", 1);
        return JsonTree.Create("syncItem", new List<JsonTree> { player.Change(reward.GetString("item"), reward.GetInt64("num")) });
    }

    internal static void CheckSomeLeft(Player player, JsonTree row)
    {
        if (player.State.GetInt("mushroom_num") >= row.GetInt("day_num"))
            throw new Refusal(Refusal.BadRequest);
    }

    public override void Settle(Player player)
    {
        // The note holds the midnight that ends the counted day.
        if (player.Notes.GetInt64("mushroom_day") > Now)
            return;
        (player.Notes["mushroom_day"], player.State["mushroom_num"]) = (Server.Clock.NextMidnight, 0);
    }

    /// <summary>What a mushroom offers is settled when it is planted.</summary>
    List<int> Rewards(City city, string idu)
    {
        var mushroom = city.Building(idu);
        if (mushroom.GetString("build_id") != EnumBuildName.Mushroom_House)
            throw new Refusal(Refusal.BadRequest);
        var rewards = Server.Tables["mushroom_house"].Keys.Select(key => int.Parse(key)).ToArray();
        // City.SetEnd sets start_time to the build's end, so moving that end changes the draw.
        Server.Realm.LuckOf(mushroom.GetInt64("start_time")).Shuffle(rewards);
        return [.. rewards.Take(Offers)];
    }
}
