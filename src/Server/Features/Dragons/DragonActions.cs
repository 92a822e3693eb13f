namespace Crownmere.Server;

/// <summary>The lord's dragon. It hatches when its lair stands, grows by what it eats, and changes its form as it gets nobler.</summary>
[Answers("DragonAction")]
public sealed class DragonActions(GameServer server) : ActionGroup(server)
{
    internal const string Dragon = "dragon", Body = Dragon + ".d_a", Skills = Dragon + ".sk";

    const int YoungestKeeper = 12, Food = 714;

    JsonTree Stages => Server.Tables["lair_star_effect"];

    JsonTree Levels => Server.Tables["lair_lv"];

    public override void Settle(Player player)
    {
        if (player.State.GetSubJsonTree(Dragon) is not null || player.State.GetSubJsonTree("maincity.building_list") is null
            || CityOf(player).LevelOf(EnumBuildName.Dragon_Roost) < 1)
            return;
        player.State[Dragon] = JsonTree.Create("d_a", JsonTree.Create("eq", 1, "star", 1, "lv", 1, "exp", 0), "sk", new JsonTree(),
            "ipt", new JsonTree(), "i_lk", new JsonTree(), "i_bag", new JsonTree());
    }

    /// <summary>His dragon has its third form, and can still grow in every way.</summary>
    public override void MakeVeteran(Player player)
    {
        const int level = 47;
        Settle(player);
        player.State.SetSubJsonTree(Body,
            JsonTree.Create("eq", 3, "star", 3, "lv", level, "exp", Levels.GetInt($"{level}.need_exp") + 1000));
        Learn(player);
        foreach (var (i, skill) in player.State.GetSubJsonTreeList(Skills).Index())
            skill.Merge(JsonTree.Create("lv", 6 - i, "star", Math.Max(0, 6 - 2 * i),
                "exp", DragonSkillActions.ExpOf(Server.Tables, $"LSK{i + 1}", 6 - i)));
        foreach (var (item, count) in new[]
        {
            ("LS_FOOD1", 240), ("LS_FOOD2", 60), ("LS_FOOD3", 25), ("LS_LORE1", 80), ("LS_LORE2", 20), ("LS_LORE3", 5), ("LS_STAR", 90),
            ("LS_RISE", 40), ("LS_FANG", 120),
        })
            player.Change(item, count);
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (player.State.GetSubJsonTree(Body) is { } body)
            buffs.AddNumberic(Effects.Sum(JsonTree.Create(
                "stage", Stage(body.GetInt("eq"), body.GetInt("star")), "level", Level(body.GetInt("lv")))));
    }

    public override long Power(Player player) => player.State.GetSubJsonTree(Body) is { } body
        ? (Stage(body.GetInt("eq"), body.GetInt("star"))?.GetInt64("strength") ?? 0)
            + (Level(body.GetInt("lv"))?.GetInt64("strength") ?? 0) : 0;

    public JsonTree? trainView(Player player, JsonTree request) => Answer(player);

    /// <summary>Feeds the dragon, level by level, until it has the one that is asked for.</summary>
    public JsonTree? updateDragon(Player player, JsonTree request)
    {
        var body = BodyOf(player);
        var goal = request.Number("lv", 1);
        var items = new List<JsonTree>();
        // A level that the dragon has already was asked for twice, by fast clicks.
        if (goal > Cap(body))
            throw new Refusal(Refusal.BadRequest);
        var kinds = Server.Tables["item"].Values.OfType<JsonTree>().Where(static item => item.GetInt("type") == Food)
            .Take(DragonMeal.Kinds).ToList();
        while (body.GetInt("lv") < goal)
        {
            var next = body.GetInt("lv") + 1;
            var need = Level(next)!.GetInt("need_exp") - body.GetInt("exp");
            var food = kinds.Select(item =>
                (item.GetString("id"), (int)player.Count(item.GetString("id")), item.GetInt("effect.LS_EXP")));
            var meal = DragonMeal.Choose(need, food, out var surplus) ?? throw new Refusal(Refusal.NotEnough);
            items.AddRange(meal.Select(eaten => player.Change(eaten.Key, -eaten.Value)));
            body.AddInt("exp", need + surplus);
            body["lv"] = next;
        }
        Learn(player);
        return Answer(player, items);
    }

    /// <summary>Feeds the dragon so many of one kind; it gets as many levels as that is worth.</summary>
    public JsonTree? addDragonExp(Player player, JsonTree request)
    {
        var body = BodyOf(player);
        var item = request.Id("item_id");
        var count = (int)request.Count("num");
        var row = Server.Tables.Row("item", item);
        if (row.GetInt("type") != Food || body.GetInt("lv") >= Cap(body))
            throw new Refusal(Refusal.BadRequest);
        player.Pay(JsonTree.Create(item, count));
        body["exp"] = (int)Math.Min(int.MaxValue, body.GetInt64("exp") + row.GetInt64("effect.LS_EXP") * count);
        Grow(player, body);
        return Answer(player);
    }

    /// <summary>
    /// Gives the dragon its next star (type 1) or, after the last one, its next quality (2), if the kingdom is old enough.
    /// </summary>
    public JsonTree? updateDragonStar(Player player, JsonTree request)
    {
        var (body, type) = (BodyOf(player), request.Number("type", 1, 2));
        var (quality, star) = (body.GetInt("eq"), body.GetInt("star") + 1);
        if (type == 2)
            (quality, star) = Stage(quality, star) is null ? (quality + 1, 1) : throw new Refusal(Refusal.BadRequest);
        if (Stage(quality, star) is not { } stage || type == 2 && Age(player) < stage.GetInt("open_day"))
            throw new Refusal(Refusal.BadRequest);
        var need = stage.GetSubJsonTree("need");
        player.Pay(need);
        (body["eq"], body["star"]) = (quality, star);
        Grow(player, body);
        return Answer(player);
    }

    /// <summary>A lord's dragon as others see it. The server's own lords feed theirs as well as they build; young ones have none.</summary>
    internal JsonTree? Seen(Player lord)
    {
        if (!Neighbours.Has(lord.Id))
            return lord.State.GetSubJsonTree(Body);
        var castle = CityOf(lord).Level(City.Castle);
        var (quality, star) = (Math.Clamp(castle / 7, 1, 4), 1 + castle % 5);
        return castle < YoungestKeeper ? null : JsonTree.Create("eq", quality, "star", star,
            "lv", Math.Max(1, (Stage(quality, star)?.GetInt("lv") ?? 0) - castle % 3));
    }

    /// <summary>Refuses who has no dragon yet.</summary>
    internal static JsonTree BodyOf(Player player) => player.State.GetSubJsonTree(Body) ?? throw new Refusal(Refusal.BadRequest);

    internal static JsonTree Answer(Player player, List<JsonTree>? items = null) => JsonTree.Create(
        "d_a", BodyOf(player), "sk", player.State.GetSubJsonTree(Skills), "syncItem", items ?? []);

    /// <summary>The dragon has the level that it has eaten for, as far as its stars let it.</summary>
    void Grow(Player player, JsonTree body)
    {
        body["lv"] = Math.Clamp(Steps.LevelOf(Levels, "need_exp", body.GetInt("exp")), body.GetInt("lv"), Cap(body));
        Learn(player);
    }

    /// <summary>The dragon can do what its level teaches, as well as its level lets it.</summary>
    void Learn(Player player)
    {
        var (level, skills) = (BodyOf(player).GetInt("lv"), player.State.GetSubJsonTree(Skills)!);
        foreach (var skill in Enumerable.Range(1, level).Select(lv => Level(lv)?.GetString("unlock") ?? "")
            .Where(id => id != "" && !skills.ContainsKey(id)))
            skills[skill] = JsonTree.Create("lv", 1, "exp", 0, "star", 0);
        Group<DragonSkillActions>().Rise(player);
    }

    /// <summary>Whole days since the lord's kingdom began, as his game counts them.</summary>
    long Age(Player player) =>
        (Server.Clock.DayOf(Now) - Server.Clock.DayOf(Kingdoms.StartOf(player))) / Span.Day;

    int Cap(JsonTree body) => Stage(body.GetInt("eq"), body.GetInt("star"))?.GetInt("lv") ?? 0;

    JsonTree? Stage(int quality, int star) => Stages.GetSubJsonTree($"{quality}.{star}");

    JsonTree? Level(int level) => Levels.GetSubJsonTree($"{level}");
}
