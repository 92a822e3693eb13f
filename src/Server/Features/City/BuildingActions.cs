namespace Crownmere.Server;

/// <summary>The city: building, upgrading and removing.</summary>
[Answers("BuildingAction")]
public sealed class BuildingActions(GameServer server) : ActionGroup(server)
{
    const string NotYet = "msg_code_434";
    const int VeteranHours = 8;

    /// <summary>How high the buildings of each kind were that a lord has torn down and not built again yet.</summary>
    const string Razed = "razed";

    public override void Prepare(Player player)
    {
        var first = Server.Tables["new_player"];
        player.Default("user_info.score", first.GetSubJsonTree("score")!.Clone());
        player.Default("bagView.item_list", first.GetSubJsonTree("items")!.Clone());
        player.Default("maincity.queue", JsonTree.Create("1", JsonTree.Create("time", 0), "2", JsonTree.Create("time", 0)));
        player.Default("techView.tech", new JsonTree());
        if (player.State.GetSubJsonTree("soldier_list") is null)
        {
            player.State["soldier_list"] = new JsonTree();
            foreach (var (id, count) in first.GetSubJsonTree("soldiers")!)
                BarracksActions.AddSoldiers(player, id, Convert.ToInt64(count));
        }

        var isNew = player.State.GetSubJsonTree("maincity.building_list") is null;
        player.Default("maincity.building_list", new JsonTree());
        var city = CityOf(player);
        foreach (var (idu, kind) in first.GetSubJsonTree("buildings")!)
            // A field may have been removed since; no plot offers the others, so every city must have them.
            if (!city.Buildings.ContainsKey(idu) && (isNew || !city.IsRemovable($"{kind}")))
                city.Buildings[idu] = Building(idu, $"{kind}", CityPlots.FirstLevel($"{kind}"));
    }

    /// <summary>A castle as high as it goes, a building on every plot, and a night's harvest on the fields.</summary>
    public override void MakeVeteran(Player player)
    {
        var (city, kinds) = (CityOf(player), Server.Tables["building"]);
        foreach (var building in city.Buildings.Values.OfType<JsonTree>())
            building["build_lv"] = Highest(building.GetString("build_id"));
        foreach (var plot in Server.Tables["building_pos"].Keys)
            if (kinds.Keys.Where(kind => kind != EnumBuildName.Mushroom_House && city.IsAllowed(kind, plot))
                .MinBy(kind => city.Positions(kind).Count()) is { } kind)
                city.Buildings[plot] = Building(plot, kind, Highest(kind));
        foreach (var building in city.Buildings.Values.OfType<JsonTree>())
            building["start_time"] = Now - VeteranHours * Span.Hour;

        // Stars are still ahead of him.
        int Highest(string kind) =>
            Math.Min(kinds.GetSubJsonTree(kind)?.Keys.Max(int.Parse) ?? 1, Math.Max(LevelRules.LastLevel, CityPlots.FirstLevel(kind)));
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        var city = CityOf(player);
        foreach (var queue in city.Queues.Values.OfType<JsonTree>())
            Server.Standing.IsAhead(queue.GetInt64("time"));
        foreach (var idu in city.Buildings.Keys)
            if (city.Row(idu)?.GetSubJsonTree("effect") is { } effects)
                foreach (var (key, _) in effects)
                    if (key.StartsWith("10_", StringComparison.Ordinal))
                        buffs[key] = buffs.GetDouble(key) + effects.GetDouble(key);
    }

    public override long Power(Player player)
    {
        var city = CityOf(player);
        return city.Buildings.Keys.Sum(idu => city.Row(idu)?.GetInt64("effect_show.strength") ?? 0);
    }

    public JsonTree? add(Player player, JsonTree request)
    {
        var city = CityOf(player);
        var (idu, kind) = (request.Id("index"), request.Id("build_id"));
        var level = CityPlots.FirstLevel(kind);
        var row = city.Row(kind, level);
        city.CheckPlot(kind, idu);
        if (kind == EnumBuildName.Mushroom_House)
            MushroomActions.CheckSomeLeft(player, row);
        city.CheckConditions(row);

        var queue = request.Number("quick") == 1 ? null : city.FreeQueue(request.Id("queue"));
        if (queue is null)
            Prices.PayNow(player, city.Cost(row), 1, Prices.PaidSeconds(player, city.Seconds(row)));
        else
            player.Pay(city.Cost(row));

        var building = Building(idu, kind, level);
        if (player.Notes.GetStringList($"{Razed}.{kind}") is { Count: > 0 } razed)
        {
            building[LevelRules.Before] = razed.Max(int.Parse);
            razed.Remove(building.GetString(LevelRules.Before));
            player.Notes.SetStringList($"{Razed}.{kind}", razed);
        }
        city.Buildings[idu] = building;
        if (queue is not null)
            city.Start(queue, idu, city.Seconds(row));
        return JsonTree.Create("building", building);
    }

    public JsonTree? buildingUpgrade(Player player, JsonTree request)
    {
        var city = CityOf(player);
        var idu = request.Id("build_idu");
        var queue = city.FreeQueue(request.Id("queue"));
        var (building, row) = NextLevel(city, idu);
        player.Pay(city.Cost(row));

        Group<HarvestActions>().Collect(player, city, idu);
        var gifts = Raise(player, building);
        var end = city.Start(queue, idu, city.Seconds(row));
        return JsonTree.Create("end_time", end, "building", building, "cityUpReward", gifts, "syncItem", gifts,
            "show_star", IsProud(building));
    }

    /// <summary>
    /// Ends a build that is due or within the free time. A build that has ended stays ended however often it is asked for.
    /// </summary>
    public JsonTree? freeBuild(Player player, JsonTree request)
    {
        var city = CityOf(player);
        var idu = request.Id("build_idu");
        if (city.QueueOf(idu) is { } queue)
        {
            if (!Prices.IsRestFree(player, queue.GetInt64("time") - Now))
                throw new Refusal(NotYet, JsonTree.Create("end_time", queue.GetInt64("time")));
            city.SetEnd(queue, Now);
        }
        return JsonTree.Create("lv", city.Level(idu));
    }

    /// <summary>Ends a running build, or buys the next level outright: with diamonds (type 1) or speed-up items (type 2).</summary>
    public JsonTree? immediatelyBuildingUpgrade(Player player, JsonTree request)
    {
        var city = CityOf(player);
        var idu = request.Id("build_idu");
        var queue = city.QueueOf(idu);
        var (building, row) = queue is null ? NextLevel(city, idu) : (city.Building(idu), null);
        var seconds = Prices.PaidSeconds(player, row is null ? queue!.GetInt64("time") - Now : city.Seconds(row));
        var items = Prices.PayNow(player, request.Number("type"), row is null ? new() : city.Cost(row), 1, seconds, "spd_build");

        List<JsonTree> gifts = [];
        if (queue is not null)
            city.SetEnd(queue, Now);
        else
        {
            Group<HarvestActions>().Collect(player, city, idu);
            gifts = Raise(player, building);
        }
        return JsonTree.Create(
            "building", building, "cityUpReward", gifts, "syncItem", (List<JsonTree>)[.. items, .. gifts],
            "show_star", IsProud(building));
    }

    /// <summary>The player has seen that a building has a new star.</summary>
    public void delBuildingTips(Player player, JsonTree request) => CityOf(player).Building(request.Id("build_idu"))["tips"] = 0;

    public void agreeDelet(Player player, JsonTree request) // sic
    {
        var city = CityOf(player);
        var idu = request.Id("build_idu");
        if (!city.IsRemovable(city.Building(idu).GetString("build_id")) || city.QueueOf(idu) is not null)
            throw new Refusal(Refusal.BadRequest);
        var building = city.Building(idu);
        if (building.ContainsKey("curetime"))
            throw new Refusal("Maincity_171");
        Group<HarvestActions>().Collect(player, city, idu, isLast: true);
        city.Buildings.Remove(idu);
        var razed = $"{Razed}.{building.GetString("build_id")}";
        player.Notes.SetStringList(razed, [.. player.Notes.GetStringList(razed),
            $"{Math.Max(building.GetInt("build_lv"), building.GetInt(LevelRules.Before))}"]);
    }

    /// <summary>The row of a building's next level, once nothing but its price stands in the way.</summary>
    (JsonTree Building, JsonTree Row) NextLevel(City city, string idu)
    {
        var building = city.Building(idu);
        if (city.QueueOf(idu) is not null)
            throw new Refusal(Refusal.BadRequest);
        var row = city.Row(building.GetString("build_id"), city.Level(idu) + 1);
        city.CheckConditions(row);
        return (building, row);
    }

    /// <summary>A castle of these levels is a good moment to ask its lord how he likes the game.</summary>
    static bool IsProud(JsonTree building) =>
        building.GetString("build_id") == EnumBuildName.Castle && building.GetInt("build_lv") is 8 or 16;

    /// <summary>Counts the next level. A new star is announced until the player has seen it, and a higher castle brings gifts.</summary>
    List<JsonTree> Raise(Player player, JsonTree building)
    {
        var level = building.GetInt("build_lv") + 1;
        building["build_lv"] = level;
        if (LevelRules.IsStar(level))
            building["tips"] = level;
        if (LevelRules.IsProgress(building))
            Report(player, Deed.BuildingLevel);
        return player.Receive(CityOf(player).Row(building.GetString("build_id"), level).GetSubJsonTree("gift"));
    }

    /// <summary>Puts a building on the first plot for it, if the castle is high enough.</summary>
    internal void Found(Player lord, string kind, int level)
    {
        var (city, plots) = (CityOf(lord), Server.Tables["building_pos"].Keys);
        if (city.Row(kind, 1).GetInt("need_build.B1") <= city.Level(City.Castle)
            && plots.FirstOrDefault(plot => city.IsAllowed(kind, plot)) is { } free)
            city.Buildings[free] = Building(free, kind, level);
    }

    JsonTree Building(string idu, string kind, int level) =>
        JsonTree.Create("build_idu", idu, "build_id", kind, "build_lv", level, "start_time", Now);
}
