namespace Crownmere.Server;

/// <summary>What the fields and houses yield.</summary>
[Answers("BuildingAction")]
public sealed class HarvestActions(GameServer server) : ActionGroup(server)
{
    /// <summary>Collects from the buildings in a list such as "[3,7]".</summary>
    public JsonTree? win(Player player, JsonTree request)
    {
        var city = CityOf(player);
        var yields = new JsonTree();
        foreach (var idu in request.Ids("build_list").Where(city.Buildings.ContainsKey))
            yields[idu] = Collect(player, city, idu);
        // The player's game counts every field that he asked for, also those whose yield found no room.
        if (yields.Count > 0)
            Report(player, Deed.Harvest, count: yields.Count);
        return JsonTree.Create("money", player.Money, "build_list_win", yields);
    }

    public JsonTree? getResourceStorageLimitData(Player player, JsonTree request) =>
        JsonTree.Create("resource_storage_time", new JsonTree());

    /// <summary>Puts what a building has produced into the store, as far as there is room.</summary>
    internal JsonTree Collect(Player player, City city, string idu)
    {
        var building = city.Building(idu);
        var effect = city.Row(idu)?.GetSubJsonTree("effect") ?? JsonTree.Empty;
        var resource = effect.GetString("p_target");
        var seconds = Now - building.GetInt64("start_time");
        if (resource.Length == 0 || seconds <= 0)
            return new();

        var speed = effect.GetDouble("p_speed") * (1 + player.Buff($"10_{resource}_yield", Now) + player.Buff("10_RES_yield", Now));
        var produced = (long)Math.Min(speed * seconds, effect.GetDouble("h_limit"));
        var room = StorageLimit(city, resource) - player.Count(resource);
        var amount = Math.Clamp(produced, 0, Math.Max(0, room));
        building["start_time"] = Now;
        if (amount == 0)
            return new();
        player.Change(resource, amount);
        return JsonTree.Create(resource, amount);
    }

    /// <summary>How much of a resource robbers don't find in the warehouse.</summary>
    internal long Hidden(Player player, string resource) =>
        (long)(Warehouse(CityOf(player)).GetInt64("effect.limit_" + resource.ToLowerInvariant()) * (1 + player.Buff("10_cy_cellar", Now)));

    /// <summary>The warehouse limits what fields bring in; rewards and packs go beyond it.</summary>
    static long StorageLimit(City city, string resource) =>
        Warehouse(city).GetInt64("resource_storage_limit." + resource, long.MaxValue);

    static JsonTree Warehouse(City city) => city.Row("B20", Math.Max(1, city.LevelOf("B20")));
}
