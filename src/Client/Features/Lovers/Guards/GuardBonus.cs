namespace Crownmere;

/// <summary>What a hero gains while a lover is in his care, by the table "hero_guard".</summary>
public static class GuardBonus
{
    /// <summary>Values whose names other screens have under keys of their own.</summary>
    static readonly Dictionary<string, string> s_keys = new()
    {
        ["hit"] = "hero_hit", ["physical_through"] = "name_SK563_H13", ["critical_attack"] = "word_crit", ["attack"] = "word_attack",
        ["physical_defense"] = "word_equp_armor",
    };

    /// <summary>The last row that he has reached. The first one that is too high for him ends the way.</summary>
    public static JsonTree Of(JsonTree? hero) => hero is null ? JsonTree.Empty
        : ConfigManager.GetTable("hero_guard").Values.OfType<JsonTree>()
        .TakeWhile(row => row.GetInt("lv") <= hero.GetInt("lv") && row.GetInt("quality") <= hero.GetInt("quality"))
        .LastOrDefault()?.GetSubJsonTree("effect") ?? JsonTree.Empty;

    public static string GetKey(string value) => value == "magical_through"
        ? Localization.Get("effect_flow_tip_magical_through_buf_text").Replace("+", "") : s_keys.GetValueOrDefault(value, value);

    /// <summary>Lists a hero's bonus, or says that he has none.</summary>
    public static void Show(XUI screen, JsonTree? hero)
    {
        var bonus = Of(hero);
        screen.xSubObject("PropertyList").SetActive(bonus.Count > 0);
        screen.xSubObject("PropertyDes").SetActive(hero is not null && bonus.Count == 0);
        screen.xWidget<XList>("PropertyList").Fill(bonus.GetKeys(), (line, value) =>
            line.GetComponent<Label>().SetText($"{Localization.Get(GetKey(value))}: +{XUtil.ToFormatString(bonus.GetInt(value), 1)}"));
    }
}
