namespace Crownmere.Server;

/// <summary>The institute: one research at a time.</summary>
[Answers("BuildingAction")]
public sealed class ResearchActions(GameServer server) : ActionGroup(server)
{
    const string ResearchNotYet = "msg_code_434";

    /// <summary>Nearly all is known; every third technology has a level left.</summary>
    public override void MakeVeteran(Player player)
    {
        var levels = player.State.GetSubJsonTree("techView.tech")!;
        foreach (var type in Server.Tables["tolvar_technology"].Values.OfType<JsonTree>())
            foreach (var id in type.Keys)
                levels[id] = type.GetSubJsonTree(id)!.Keys.Max(int.Parse) - (levels.Count % 3 == 2 ? 1 : 0);
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var institute in CityOf(player).Buildings.Values.OfType<JsonTree>().Where(static one => one.ContainsKey("tech_id")))
            Server.Standing.IsAhead(institute.GetInt64("end_time"));
        foreach (var (id, level) in CityOf(player).Researched)
            foreach (var type in Server.Tables["tolvar_technology"].Values.OfType<JsonTree>())
                if (type.GetSubJsonTree($"{id}.{level}.buff_effect") is { } effects)
                    foreach (var key in effects.Keys)
                        buffs[key] = buffs.GetDouble(key) + effects.GetDouble(key);
    }

    public JsonTree? studyTech(Player player, JsonTree request)
    {
        var institute = Institute(player, request);
        var (id, level, row) = NextResearch(player, institute, request);
        player.Pay(ResearchCost(row));
        var end = Now + ResearchTime(player, row);
        Learn(player, institute, id, level, end);
        return JsonTree.Create("end_time", end);
    }

    /// <summary>Ends the running research, or buys the next level outright: with diamonds (type 1) or speed-up items (type 2).</summary>
    public JsonTree? immediatelyStudyTech(Player player, JsonTree request)
    {
        var institute = Institute(player, request);
        var left = institute.GetInt64("end_time") - Now;
        var type = request.Number("type");
        List<JsonTree> items = [];
        if (left > 0)
        {
            if (institute.GetString("tech_id") != request.Id("tech_id"))
                throw new Refusal(Refusal.BadRequest);
            items = Prices.PayNow(player, type, new(), 1, Prices.PaidSeconds(player, left), "spd_research");
            institute["end_time"] = Now;
        }
        else if (!HasLearned(player, request))
        {
            var (id, level, row) = NextResearch(player, institute, request);
            items = Prices.PayNow(player, type, ResearchCost(row), 1,
                Prices.PaidSeconds(player, ResearchTime(player, row)), "spd_research");
            Learn(player, institute, id, level, Now);
        }
        return JsonTree.Create("syncItem", items);
    }

    public void freeTech(Player player, JsonTree request)
    {
        var institute = Institute(player, request);
        var end = institute.GetInt64("end_time");
        if (!Prices.IsRestFree(player, end - Now))
            throw new Refusal(ResearchNotYet, JsonTree.Create("end_time", end));
        institute["end_time"] = Math.Min(end, Now);
    }

    /// <summary>
    /// Whether the player has the level that he was shown. Its research may end while he reads the price; then he pays nothing, and doesn't
    /// buy the next one.
    /// </summary>
    static bool HasLearned(Player player, JsonTree request) => request.Number("tech_lv") is > 0 and var shown
        && shown <= player.State.GetInt($"techView.tech.{request.Id("tech_id")}");

    JsonTree Institute(Player player, JsonTree request)
    {
        var building = CityOf(player).Building(request.Id("build_idu"));
        return building.GetString("build_id") == EnumBuildName.Institute ? building : throw new Refusal(Refusal.BadRequest);
    }

    (string Id, int Level, JsonTree Row) NextResearch(Player player, JsonTree institute, JsonTree request)
    {
        var id = request.Id("tech_id");
        var levels = player.State.GetSubJsonTree("techView.tech")!;
        var level = levels.GetInt(id) + 1;
        var row = Server.Tables["tolvar_technology"].GetSubJsonTree($"{request.Id("tech_type")}.{id}.{level}");
        var needed = row?.GetSubJsonTree("need_tech") ?? JsonTree.Empty;
        var oneOf = row?.GetSubJsonTree("need_either_tech");
        if (row is null
            || institute.GetInt64("end_time") > Now
            || CityOf(player).Level(institute.GetString("build_idu")) < row.GetInt("up_need_buildlv")
            || needed.Keys.Any(other => levels.GetInt(other) < needed.GetInt(other))
            || oneOf?.Keys.All(other => levels.GetInt(other) < oneOf.GetInt(other)) == true)
            throw new Refusal(Refusal.BadRequest);
        return (id, level, row);
    }

    long ResearchTime(Player player, JsonTree row) => LevelRules.Seconds(row.GetInt("need_time"), player.Buff("10_spd_technology", Now));

    static JsonTree ResearchCost(JsonTree row) => row.GetSubJsonTree("need_res") ?? new();

    void Learn(Player player, JsonTree institute, string id, int level, long end)
    {
        Report(player, Deed.ResearchLevel);
        player.State.GetSubJsonTree("techView.tech")![id] = level;
        institute["tech_id"] = id;
        institute["tech_lv"] = level;
        (institute["study_time"], institute["end_time"]) = (Now, end);
        institute["help"] = 0;
    }
}
