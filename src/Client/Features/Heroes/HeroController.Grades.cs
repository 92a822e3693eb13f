namespace Crownmere;

/// <remarks>What the grade of a hero and the quality of his gear mean.</remarks>
public sealed partial class HeroController
{
    /// <summary>The models of heroes who show themselves in the city.</summary>
    public static List<string> s_tds { get; } = [];

    /// <summary>Five skills for the army belong to each quality; the place of the first one among all skills.</summary>
    public static int GetLegionSkillsStartIndex(int quality) => quality is >= 1 and <= 6 ? 5 * quality + 1 : 0;

    /// <summary>The highest quality that heroes of each grade can reach.</summary>
    public static JsonTree GetHeroGradeMaxQuality()
    {
        var most = new JsonTree();
        foreach (var (grade, row) in ConfigManager.GetConfig("hero_star") ?? JsonTree.Empty)
            most[grade] = (row as JsonTree)?.Count ?? 0;
        return most;
    }

    public static string QualityToName(int q, bool with_color)
    {
        var name = Localization.Get("hero_quality_" + (q is >= 1 and <= 6 ? q : ""));
        return with_color ? $"{XColorTable.HeroQualityToBBCode(q)}{name}[-]" : name;
    }

    /// <summary>The level of a piece of hero equipment, by the experience that it has.</summary>
    public static int GetHeroEquipLv(JsonTree e)
    {
        if (!e.ContainsKey("unid") || !e.ContainsKey("exp") || ConfigManager.GetConfig("hero_eq", e.GetString("id")) is not { } levels)
            return 0;
        var (level, left) = (0, e.GetInt64("exp"));
        while (levels.GetSubJsonTree($"{level + 1}") is { } next && (left -= next.GetInt64("cost_exp")) >= 0)
            level++;
        return level;
    }
}
