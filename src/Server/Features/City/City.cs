namespace Crownmere.Server;

/// <summary>A player's city with the rules of the tables: finished levels, what may be built and where.</summary>
public sealed partial class City(Player player, GameTables tables, long now)
{
    public const string Castle = "1";

    public JsonTree Buildings => player.State.GetSubJsonTree("maincity.building_list")!;

    /// <summary>Technologies by their finished levels. The stored level already counts a research that is still going on.</summary>
    public Dictionary<string, int> Researched
    {
        get
        {
            var levels = player.State.GetSubJsonTree("techView.tech")!;
            var busy = Buildings.Values.OfType<JsonTree>().FirstOrDefault(building => building.GetInt64("end_time") > now)
                ?.GetString("tech_id");
            return levels.Keys.ToDictionary(id => id, id => levels.GetInt(id) - (id == busy ? 1 : 0));
        }
    }

    public JsonTree Building(string idu) => Buildings.GetSubJsonTree(idu) ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>The table's row for a level of a kind of building.</summary>
    public JsonTree Row(string kind, int level) =>
        tables["building"].GetSubJsonTree($"{kind}.{level}") ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>The row of a building as it stands. None for one still in its first build, nor for those that have no levels.</summary>
    public JsonTree? Row(string idu) => tables["building"].GetSubJsonTree($"{Building(idu).GetString("build_id")}.{Level(idu)}");

    public bool IsRemovable(string kind) => tables["building"].GetInt(kind + ".1.removable") != 0;

    /// <summary>Resources and items that a level costs.</summary>
    public JsonTree Cost(JsonTree row)
    {
        var cost = new JsonTree();
        var (saved, left) = (player.Buff("10_spd_build_res", now), EarlyBuilders.PartLeft(player, now));
        if (row.GetSubJsonTree("need_res") is { } resources)
            foreach (var id in resources.Keys)
                cost[id] = LevelRules.Price(resources.GetInt64(id), saved, left);
        if (row.GetSubJsonTree("need_item") is { } items)
            cost.Merge(items);
        return cost;
    }

    /// <summary>How long a level takes.</summary>
    public long Seconds(JsonTree row) =>
        LevelRules.Seconds(row.GetInt("need_time"), player.Buff("10_spd_build", now), EarlyBuilders.PartLeft(player, now));

    /// <summary>A finished level. The record names the level that a running build will reach, as the client expects it.</summary>
    public int Level(string idu) => Building(idu).GetInt("build_lv") - (QueueOf(idu) is null ? 0 : 1);

    /// <summary>The highest finished level of a kind; 0 when there is none.</summary>
    public int LevelOf(string kind) => Positions(kind).Select(Level).DefaultIfEmpty().Max();

    public IEnumerable<string> Positions(string kind) => Buildings.Keys.Where(idu => Building(idu).GetString("build_id") == kind);

    /// <summary>Refuses a level whose other conditions than its price aren't met.</summary>
    public void CheckConditions(JsonTree row)
    {
        var buildings = row.GetSubJsonTree("need_build");
        if (player.State.GetInt("lord.lv") < row.GetInt("lord_lv")
            || buildings is not null && buildings.Keys.Any(kind => LevelOf(kind) < buildings.GetInt(kind)))
            throw new Refusal(Refusal.NotEnough);
    }

    /// <summary>
    /// Refuses a new building on a plot that is taken, locked or meant for another kind, and one more than the castle allows.
    /// </summary>
    public void CheckPlot(string kind, string idu)
    {
        if (!IsAllowed(kind, idu))
            throw new Refusal(Refusal.BadRequest);
    }

    public bool IsAllowed(string kind, string idu)
    {
        var plot = tables["building_pos"].GetSubJsonTree(idu);
        var castle = Level(Castle);
        return !Buildings.ContainsKey(idu) && CityPlots.Fits(idu, plot, Row(kind, CityPlots.FirstLevel(kind)), castle)
            && Positions(kind).Count() < CityPlots.Limit(tables, kind, castle);
    }
}
