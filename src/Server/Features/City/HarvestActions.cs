namespace Crownmere.Server;

/// <summary>What the fields and houses yield.</summary>
[Answers("BuildingAction")]
public sealed class HarvestActions(GameServer server) : ActionGroup(server)
{
    /// <summary>Collects from the buildings in a list such as "[3,7]".</summary>
    public JsonTree? win(Player player, JsonTree request)
    {
        var city = CityOf(player);
        var (yields, starts) = (new JsonTree(), new JsonTree());
        foreach (var idu in request.Ids("build_list").Where(city.Buildings.ContainsKey))
        {
            yields[idu] = Collect(player, city, idu);
            starts[idu] = city.Building(idu)["start_time"];
        }
        if (HarvestRules.Brought(yields) is > 0 and var fields)
            Report(player, Deed.Harvest, count: fields);
        return JsonTree.Create("money", player.Money, "build_list_win", yields, "start_times", starts);
    }

    public JsonTree? getResourceStorageLimitData(Player player, JsonTree request) =>
        JsonTree.Create("resource_storage_time", new JsonTree());

    /// <summary>Puts what a building has produced into the store, as far as there is room. The rest stays where it is.</summary>
    /// <param name="isLast">The building goes, so nothing can stay there.</param>
    internal JsonTree Collect(Player player, City city, string idu, bool isLast = false)
    {
        var building = city.Building(idu);
        var effect = city.Row(idu)?.GetSubJsonTree("effect") ?? JsonTree.Empty;
        var resource = effect.GetString("p_target");
        if (resource.Length == 0 || building.GetInt64("start_time") > Now)
            return new();

        var start = HarvestRules.Start(building, Now);
        building["start_time"] = start;
        building.Remove(HarvestRules.Waiting);
        // A field counts by whole seconds, so a part of the first one may be in the store already.
        var given = "harvested." + idu;
        var produced = Math.Max(0, Produced(player, effect, start) - player.Notes.GetInt64(given));
        var amount = isLast ? produced : Math.Min(produced, Math.Max(0, StorageLimit(city, resource) - player.Count(resource)));
        if (amount == 0)
            return new();
        player.Notes.Remove(given);
        building["start_time"] = Now;
        if (produced - amount is > 0 and var rest)
        {
            building["start_time"] = start = StartOfRest(player, effect, start, rest);
            player.Notes.SetInt64(given, Produced(player, effect, start) - rest);
        }
        player.Change(resource, amount);
        return JsonTree.Create(resource, amount);
    }

    /// <summary>What a building has produced since a time.</summary>
    long Produced(Player player, JsonTree effect, long start)
    {
        // A field is full after the same time, however much it yields. Bonuses count for as long as they ran.
        var speed = effect.GetDouble("p_speed");
        var plain = Math.Min(speed * (Now - start), effect.GetDouble("h_limit"));
        var end = start + (long)Math.Ceiling(plain / speed);
        return (long)(plain * (1 + YieldBonuses(effect.GetString("p_target")).Sum(bonus =>
            player.Buff(bonus, start, end) + Group<StudyActions>().Missed(player, bonus, start, end))));
    }

    /// <summary>The latest time from which a field would have produced what is left in it.</summary>
    long StartOfRest(Player player, JsonTree effect, long start, long rest)
    {
        for (var end = Now; end - start > 1;)
        {
            var middle = start + (end - start) / 2;
            if (Produced(player, effect, middle) >= rest)
                start = middle;
            else
                end = middle;
        }
        return start;
    }

    /// <summary>Since when a bonus that has ended still matters: for yields that is the oldest harvest that waits.</summary>
    internal long Since(Player player, string bonus)
    {
        var city = CityOf(player);
        return city.Buildings.Keys.Where(idu => YieldBonuses(city.Row(idu)?.GetString("effect.p_target") ?? "").Contains(bonus))
            .Select(idu => HarvestRules.Start(city.Building(idu), Now)).Append(Now).Min();
    }

    static string[] YieldBonuses(string resource) => resource == "" ? [] : [$"10_{resource}_yield", "10_RES_yield"];

    /// <summary>How much of a resource robbers don't find in the warehouse.</summary>
    internal long Hidden(Player player, string resource) =>
        TransportRules.Hidden(resource, Warehouse(CityOf(player)), player.Buff("10_cy_cellar", Now));

    /// <summary>The warehouse limits what fields bring in; rewards and packs go beyond it.</summary>
    static long StorageLimit(City city, string resource) =>
        Warehouse(city).GetInt64("resource_storage_limit." + resource, long.MaxValue);

    static JsonTree Warehouse(City city) => city.Row("B20", Math.Max(1, city.LevelOf("B20")));
}
