namespace Crownmere.Server;

/// <summary>What the fields and houses yield.</summary>
[Answers("BuildingAction")]
public sealed class HarvestActions(GameServer server) : ActionGroup(server)
{
    /// <summary>Where a player's notes have what is in each field, and when that was booked.</summary>
    const string Grown = "grown";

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
        return JsonTree.Create("build_list_win", yields, "start_times", starts);
    }

    public JsonTree? getResourceStorageLimitData(Player player, JsonTree request) =>
        JsonTree.Create("resource_storage_time", new JsonTree());

    /// <summary>The fields of a lord late in the game have grown since last night, whatever was booked before.</summary>
    public override void MakeVeteran(Player player) => player.Notes.Remove(Grown);

    public override void BookGains(Player player)
    {
        if (!player.HasAccount)
            return;
        var city = CityOf(player);
        foreach (var idu in city.Buildings.GetKeys())
            Grow(player, city, idu);
    }

    /// <summary>Puts what a building has produced into the store, as far as there is room. The rest stays where it is.</summary>
    /// <param name="isLast">The building goes, so nothing can stay there.</param>
    internal JsonTree Collect(Player player, City city, string idu, bool isLast = false)
    {
        if (Grow(player, city, idu) is not { } field)
            return new();
        var building = city.Building(idu);
        building["start_time"] = field.Start;
        building.Remove(HarvestRules.Waiting);
        var resource = city.Row(idu)!.GetString("effect.p_target");
        // Sums of fractions may lie a hair below a whole number.
        var produced = (long)Math.Round(field.Goods, 3);
        var amount = isLast ? produced : Math.Min(produced, Math.Max(0, StorageLimit(city, resource) - player.Count(resource)));
        if (amount == 0)
            return new();
        var rest = amount < produced ? field.Goods - amount : 0;
        // As if the field had grown only for as long as the rest took it.
        building["start_time"] = Now - (long)((field.End - field.Start) * rest / field.Goods);
        player.Notes.GetTree(Grown).GetTree(idu)["goods"] = rest;
        player.Change(resource, amount);
        return JsonTree.Create(resource, amount);
    }

    /// <summary>Books what a field has produced until now.</summary>
    /// <returns>All that is in it, and from when until when it has grown; nothing for a building that yields nothing now.</returns>
    (double Goods, long Start, long End)? Grow(Player player, City city, string idu)
    {
        var (building, effect) = (city.Building(idu), city.Row(idu)?.GetSubJsonTree("effect") ?? JsonTree.Empty);
        if (effect.GetString("p_target") is not { Length: > 0 } resource || building.GetInt64("start_time") > Now)
            return null;
        var (speed, limit, start) = (effect.GetDouble("p_speed"), effect.GetDouble("h_limit"), HarvestRules.Start(building, Now));
        // A field is full after the same time, however much it yields.
        var end = Math.Min(Now, start + (long)Math.Ceiling(limit / speed));
        var booked = player.Notes.GetTree($"{Grown}.{idu}");
        // While it was being built, it rested.
        var from = booked.IsEmpty() ? start : Math.Max(booked.GetInt64("time"), building.GetInt64("start_time"));
        var goods = booked.GetDouble("goods");
        if (from < end)
            goods += (Plain(end) - Plain(from)) * (1 + YieldBonuses(resource).Sum(bonus => player.Buff(bonus, from, end)));
        player.Notes.SetSubJsonTree($"{Grown}.{idu}", JsonTree.Create("goods", goods, "time", Now));
        return (goods, start, end);

        double Plain(long time) => Math.Min(speed * (time - start), limit);
    }

    static string[] YieldBonuses(string resource) => [$"10_{resource}_yield", "10_RES_yield"];

    /// <summary>How much of a resource robbers don't find in the warehouse.</summary>
    internal long Hidden(Player player, string resource) =>
        TransportRules.Hidden(resource, Warehouse(CityOf(player)), player.Buff("10_cy_cellar", Now));

    /// <summary>The warehouse limits what fields bring in; rewards and packs go beyond it.</summary>
    static long StorageLimit(City city, string resource) =>
        Warehouse(city).GetInt64("resource_storage_limit." + resource, long.MaxValue);

    static JsonTree Warehouse(City city) => city.Row(EnumBuildName.Warehouse, Math.Max(1, city.LevelOf(EnumBuildName.Warehouse)));
}
