namespace Crownmere;

/// <remarks>How strong values, heroes and monsters are, as one number.</remarks>
public sealed partial class HeroController
{
    /// <summary>The power that the server gave a hero; without one it is worked out from his values.</summary>
    public static int GetHeroSword(JsonTree hero)
    {
        if (hero.GetInt("sword") is > 0 and var known)
            return known;
        var level = hero.GetInt("lv") is not 0 and var lv ? lv : hero.GetInt("level");
        return GetHeroSword(hero.GetSubJsonTree("n_cp") ?? GetHeroProp(hero).GetSubJsonTree("n_cp")!, level);
    }

    public static int GetHeroSword(JsonTree hero_n_cp, int lv) => (int)MathF.Round(PowerOf(hero_n_cp, hero_n_cp.GetKeysArray(), lv));

    /// <summary>A hero's power if he were at another level, star or quality: what he has, and the difference that it would make.</summary>
    public int PowerAt(string heroId, int level, int star, int quality)
    {
        var hero = GetHeroServerDataByID(heroId)!;
        return GetHeroSword(hero) + Reckon(level, star, quality) - Reckon(hero.GetInt("lv"), hero.GetInt("star"), hero.GetInt("quality"));

        int Reckon(int lv, int stars, int rank) => (int)HeroGrowth.Power(Tables, heroId, lv, rank, stars);
    }

    public static int GetCombatPower(JsonTree hero) => hero.GetInt("sword");

    public static int GetTeamCombatPower(IEnumerable<JsonTree> hero_list) => hero_list.Sum(GetCombatPower);

    public int GetAllHeroCombatPower() => GetTeamCombatPower(this);

    public static int GetMonsterCombatPower(JsonTree prop)
    {
        var monster = new JsonTree
        {
            ["level"] = prop.GetInt("level"),
            ["id"] = prop.GetString("id"),
            ["wave_monster_factor"] = prop.GetSubJsonTree("wave_monster_factor"),
        };
        ObjectBuilder.CalMonsterProp(monster);
        return GetHeroSword(monster);
    }

    public static int GetMonstersCombatPower(IEnumerable<JsonTree> hero_list) => hero_list.Sum(GetMonsterCombatPower);

    /// <summary>How much stronger a hero's stars have made him since he came.</summary>
    public float GetHeroStarCpGrow(JsonTree hero)
    {
        var id = hero.GetString("id");
        return AwakeGrowth(GetHeroStar(id)) is > 0 and var now && AwakeGrowth(GetHeroInitStar(id)) is > 0 and var first ? now / first : 1;
    }

    public float GetHeroStarCpGrow(string heroID) => GetHeroServerDataByID(heroID) is { } hero ? GetHeroStarCpGrow(hero) : 1;

    /// <summary>How much stronger a hero's stars will have made him with one more.</summary>
    public float GetHeroNextStarCpGrow(JsonTree hero)
    {
        var id = hero.GetString("id");
        var first = AwakeGrowth(ConfigManager.GetRow("object", id).GetInt("star"));
        return AwakeGrowth(GetHeroStar(id) + 1) is > 0 and var next && first > 0 ? next / first : 1;
    }

    /// <summary>Adds a hero's new power to changes of the player's data, also for his copies in the arenas.</summary>
    public void SetHeroSwordToJsonTree(string heroIdu, int sword, JsonTree jt)
    {
        jt[$"{Roster}.{heroIdu}.sword"] = sword;
        jt[$"{Roster}.{heroIdu}.fsword"] = sword;
        foreach (var copies in (ReadOnlySpan<string>)["heroView.arenaHad", "heroView.ancientArenaHad", "heroView.defenceHad"])
            if (Player.GetSubJsonTree($"{copies}.{heroIdu}") is not null)
                jt[$"{copies}.{heroIdu}.fsword"] = sword;
    }

    public void SetHeroSword(string heroIdu, int sword)
    {
        var changes = new JsonTree();
        SetHeroSwordToJsonTree(heroIdu, sword, changes);
        Player.UpdatePropertySet(changes);
    }

    /// <summary>Single-precision sums in a fixed order, as the server has them.</summary>
    static float PowerOf(JsonTree values, IEnumerable<string> names, int level)
    {
        var attack = values.GetFloat("attack") * ConfigManager.GetRow("property_desc", "attack").GetFloat("combat_power_conversion");
        var sum = 0f;
        foreach (var name in names)
        {
            if (ConfigManager.GetConfig("property_desc", name) is not { } row)
                continue;
            var (value, unit) = (values.GetFloat(name), row.GetFloat("combat_power_unit"));
            sum += row.GetInt("formula") switch
            {
                0 when unit != 0 => value * row.GetFloat("combat_power_conversion") / unit,
                1 => attack * value * row.GetFloat("factor"),
                2 => attack * PropertyFormatMgr.GetPropRateByFloat(name, value, level) * row.GetFloat("factor"),
                _ => 0,
            };
        }
        return sum;
    }

    static float AwakeGrowth(int star) => ConfigManager.GetRow("hero_awake_grow", star).GetFloat("grow");
}
