namespace Crownmere;

/// <remarks>
/// What the dragon gives, as lists to show: an entry for each bonus, by its key, with its "name", its "value" as text and the number "val".
/// </remarks>
public sealed partial class DragonController
{
    const string Power = "word_fightingF";

    /// <summary>The power that a quality, a star and a level are worth.</summary>
    public static int GetPower(int quality, int star, int lv) =>
        (GetQualityInfo(quality, star)?.GetInt("strength") ?? 0) + (Level(lv)?.GetInt("strength") ?? 0);

    /// <param name="power">Begins with the power.</param>
    public static JsonTree GetDragonBuff(int quality, int star, int lv, bool power)
    {
        var buffs = new JsonTree();
        if (power)
            buffs["power"] = PowerEntry(GetPower(quality, star, lv));
        var stage = GetQualityInfo(quality, star);
        var sign = SignOf(stage);
        Put(buffs, stage, sign, 1);
        // What only the level gives has no sign.
        foreach (var (key, value) in EffectsOf(Level(lv)))
            if (buffs.ContainsKey(key))
                Add(buffs, key, value, sign);
            else
                buffs[key] = Entry(key, value, "");
        return buffs;
    }

    /// <summary>What a new level adds, by the text keys of the bonuses.</summary>
    public static JsonTree DragonLvAddBuff(int lv)
    {
        var (before, gains) = (Level(lv - 1), new JsonTree());
        foreach (var (key, value) in EffectsOf(Level(lv)))
            gains["buff_name_" + key] = value - (before?.GetFloat("effect." + key[(key.IndexOf('_') + 1)..]) ?? 0);
        return gains;
    }

    /// <summary>What a level of a skill gives without any star.</summary>
    public static JsonTree SkillBuffByLv(string id, int lv) => ScaledSkillBuff(id, lv, 1);

    public static JsonTree SkillBuff(string id, int star, int lv) => ScaledSkillBuff(id, lv, 1 + SkillAddByStar(id, star));

    /// <summary>What an imprint gives at a level, its power first.</summary>
    public static JsonTree ImprintBuff(string id, int lv)
    {
        var (buffs, groups) = (new JsonTree(), ConfigManager.GetRow(Reinforcements, $"{id}.{lv}"));
        if (groups.GetSubJsonTree("1") is { } first)
            buffs["power"] = PowerEntry(first.GetInt("strength"));
        foreach (var group in groups.Values.OfType<JsonTree>())
            Put(buffs, group, SignOf(group), 1);
        return buffs;
    }

    /// <summary>All that the player's dragon gives him now.</summary>
    public JsonTree GetAllBuff()
    {
        var buffs = GetDragonBuff(CurQuality(), CurStar(), CurLv(), false);
        foreach (var (id, skill) in Player.GetTree(Skills).Rows)
            foreach (var group in Groups(id, skill.GetInt("lv")))
                foreach (var (key, effect) in EffectsOf(group))
                    Add(buffs, key, effect * (1 + SkillAddByStar(id, skill.GetInt("star"))), SignOf(group));
        foreach (var imprint in Enumerable.Range(1, ImprintName.Places).Select(Imprint.Worn).OfType<Imprint>())
            foreach (var group in ConfigManager.GetRow(Reinforcements, $"{imprint.Item}.{imprint.Lv}").Values.OfType<JsonTree>())
                foreach (var (key, effect) in EffectsOf(group))
                    Add(buffs, key, effect, SignOf(group));
        return buffs;
    }

    static JsonTree ScaledSkillBuff(string id, int lv, float factor)
    {
        var buffs = new JsonTree();
        foreach (var group in Groups(id, lv))
            Put(buffs, group, SignOf(group), factor);
        return buffs;
    }

    static IEnumerable<JsonTree> Groups(string skill, int lv) =>
        ConfigManager.GetRow(SkillLevels, $"{skill}.{lv}").Values.OfType<JsonTree>();

    /// <summary>The bonuses of a row by their keys, such as "29_atk_a".</summary>
    static IEnumerable<(string Key, float Value)> EffectsOf(JsonTree? row)
    {
        var effects = row?.GetSubJsonTree("effect") ?? JsonTree.Empty;
        return effects.GetKeys().ConvertAll(name => ($"{row!.GetInt("target_f")}_{name}", effects.GetFloat(name)));
    }

    static string SignOf(JsonTree? row) => row?.GetInt("judge") == 1 ? "+" : "-";

    static void Put(JsonTree buffs, JsonTree? row, string sign, float factor)
    {
        foreach (var (key, value) in EffectsOf(row))
            buffs[key] = Entry(key, value * factor, sign);
    }

    static void Add(JsonTree buffs, string key, float value, string sign) =>
        buffs[key] = Entry(key, value + buffs.GetFloat(key + ".val"), sign);

    static JsonTree PowerEntry(int power) => JsonTree.Create("name", Localization.Get(Power), "value", $"+{power:N0}", "val", power);

    static JsonTree Entry(string key, float value, string sign) => JsonTree.Create("name", Localization.Get("buff_name_" + key),
        "value", sign + PropertyFormatMgr.FormatPropValue(key, value, false, false), "val", value);
}
