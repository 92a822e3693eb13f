namespace Crownmere;

/// <remarks>What a hero's values come to at his level, stars and quality, with his gear.</remarks>
public sealed partial class HeroController
{
    /// <summary>Which type of hero has the better of which.</summary>
    public static IReadOnlyDictionary<int, int> sHeroTypeStrongAgainst { get; } = new Dictionary<int, int> { [1] = 3, [3] = 2, [2] = 1 };

    public static string GetHeroSkinPath(string res_path, int skin_id) => skin_id < 1 ? res_path : $"{res_path}_{skin_id}";

    /// <summary>A hero's record with his values ("n_cp"); what it lacks is read from the table.</summary>
    public static JsonTree GetHeroProp(JsonTree heroBaseInfo) =>
        GetHeroProp(heroBaseInfo, heroBaseInfo.GetInt("lv", 1), heroBaseInfo.GetInt("star", 1), heroBaseInfo.GetInt("quality", 1));

    public static JsonTree GetHeroProp(JsonTree heroProp, int level, int star, int quality)
    {
        var hero = GetHeroBaseProp(heroProp, level, star, quality);
        hero.GetSubJsonTree("n_cp")!.AddNumberic(GetHeroAllEquipCp(heroProp), true);
        if (heroProp.GetInt("guard") == 1)
            hero.GetSubJsonTree("n_cp")!.AddNumberic(GuardBonus.Of(heroProp), true);
        return hero;
    }

    /// <summary>A hero's record with his values, but without his gear.</summary>
    public static JsonTree GetHeroBaseProp(JsonTree heroProp) =>
        GetHeroBaseProp(heroProp, heroProp.GetInt("lv", 1), heroProp.GetInt("star", 1), heroProp.GetInt("quality", 1));

    public static JsonTree GetHeroBaseProp(JsonTree heroProp, int level, int star, int quality)
    {
        var id = heroProp.GetString("id");
        var row = HeroRow(id);
        var hero = new JsonTree();
        foreach (var key in heroProp.GetKeysArray())
            hero[key] = heroProp[key];

        var (values, growth, gained) = (new JsonTree(), new JsonTree(), new JsonTree());
        values.AddNumberic(row.GetSubJsonTree("cp", JsonTree.Empty), true);
        growth.AddNumberic(GetHeroGrowUp(id, quality, star), true);
        gained.AddNumberic(growth, true);
        gained.EachMulNumber(GetGrowLevelFactor(level));
        values.AddNumberic(gained, true);
        values.AddNumberic(Awakened(heroProp, row, values, growth), true);
        (hero["level"], hero["n_cp"], hero["n_cp_grow"], hero.prototype) = (level, values, growth, row);
        return hero;
    }

    /// <summary>What his awakenings add to all that grows with a hero.</summary>
    static JsonTree Awakened(JsonTree heroProp, JsonTree row, JsonTree values, JsonTree growth)
    {
        var gained = new JsonTree();
        if (heroProp.GetInt("awake_lv") is not (> 0 and var level))
            return gained;
        foreach (var key in growth.GetKeysArray())
            gained[key] = values.GetFloat(key);
        gained.EachMulNumber(AwakeningTable.Level(row.GetString("ur_gift1"), level).GetFloat("values"));
        return gained;
    }

    /// <summary>What a hero gains with each level.</summary>
    public static JsonTree GetHeroGrowUp(string id, int quality, int star)
    {
        if (quality >= 1 && quality < HeroGrowth.Columns.Count && HeroRow(id).GetSubJsonTree(HeroGrowth.Columns[quality]) is { } stars)
            return stars.GetSubJsonTree($"{star}") ?? new();
        GlobalManager.LogError($"GetHeroGrowUp grow_up not found, id = {id}, quality = {quality}");
        return new();
    }

    /// <summary>How often the growth of one level counts at a level.</summary>
    public static float GetGrowLevelFactor(int level) => HeroGrowth.Factor(Tables, level);

    /// <summary>What all gear of a hero adds.</summary>
    public static JsonTree GetHeroAllEquipCp(JsonTree heroProp)
    {
        var sum = new JsonTree();
        foreach (var (_, gear) in heroProp.GetSubJsonTree("military", JsonTree.Empty).Rows)
            if (ZemItemController.GetEquipCp(gear) is { } values)
                sum.AddNumberic(values, true);
        return sum;
    }

    /// <summary>The values that the server has worked out for a hero.</summary>
    public static JsonTree GetCombatProps(JsonTree hero)
    {
        if (hero.GetSubJsonTree("cp") is { } known)
            return known;
        var values = new JsonTree();
        hero["cp"] = values;
        return values;
    }

    public JsonTree GetCombatProps(string heroID) => GetHeroByID(heroID) is { } hero ? GetCombatProps(hero) : new();

    /// <summary>What changed from one set of values to another.</summary>
    public static JsonTree CompaerNcp(JsonTree? ncpA, JsonTree? ncpB) // sic
    {
        var before = ncpA ?? JsonTree.Empty;
        var after = ncpB ?? JsonTree.Empty;
        var changes = new JsonTree();
        foreach (var key in before.GetKeysArray().Union(after.GetKeysArray()))
            changes[key] = after.GetFloat(key) - before.GetFloat(key);
        return changes;
    }

    /// <summary>Lets the changes rise over the screen.</summary>
    public static void FlowPropChange(JsonTree? ncp_old, JsonTree? ncp_new) =>
        UIFlowList.FlowNcpChangeList(CompaerNcp(ncp_old, ncp_new), "flow_tip", 2);
}
