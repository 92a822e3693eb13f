namespace Crownmere;

/// <summary>Describes what a hero does for his army. What he can't reach yet is told with what it takes.</summary>
public static class LegionText
{
    const int MostStars = 5;

    public static string Of(JsonTree hero)
    {
        var beginner = hero.Clone();
        (beginner["quality"], beginner["star"]) = (1, 1);
        var best = HeroController.GetHeroGradeMaxQuality().GetInt(hero.GetString("grade"));
        var lines = HeroController.GetLegionSkills(hero).Zip(HeroController.GetLegionSkills(beginner), (skill, first) =>
        {
            var (quality, star) = (skill.GetInt("unlock_cfg.need_quality"), skill.GetInt("unlock_cfg.need_star"));
            if (quality < best || quality == best && star <= MostStars)
                return Lines(skill, skill, "[FFE5C4]{0}[-] [36A756]{1}[-]");
            var need = Localization.Get("panelLe_activation", XColorTable.HeroQualityToBBCode(quality) + HeroController.QualityToName(quality, false),
                star + "[FF0000]");
            return Lines(skill, first, "[FFE5C4]{0}[-] [36A756]{1}[-]") + Lines(skill, skill, $"[7E7E7E]{{0}}{{1}}[-][FF0000]{need}[-]");
        });
        return string.Concat(lines);
    }

    /// <summary>A line for each effect, in the words of one skill with the values of another.</summary>
    static string Lines(JsonTree words, JsonTree values, string format) =>
        string.Concat((values.GetSubJsonTree("effect") ?? JsonTree.Empty).GetKeys().Select(key =>
        {
            var value = values.GetFloat("effect." + key);
            var amount = (value > 0 ? "+" : "") + PropertyFormatMgr.FormatPropValue($"{words.GetString("target_f")}_{key}", value);
            return string.Format(format, Localization.Get(words.GetString("desc_name")), amount) + "\n";
        }));
}
