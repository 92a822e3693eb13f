namespace Crownmere;

/// <summary>Describes what a hero does for his army. What he can't reach yet is told with what it takes.</summary>
public static class LegionText
{
    const int LastCompared = 4;
    const string Active = $"{Tints.Plain}{{0}}[-] {Tints.Better}{{1}}[-]", Indent = "    ";

    /// <summary>What he does now, and what else he could do at his best.</summary>
    public static string Of(JsonTree hero)
    {
        var beginner = hero.Clone();
        (beginner["quality"], beginner["star"]) = (1, 1);
        var best = LastQuality(hero);
        return Write(HeroController.GetLegionSkills(hero).Zip(HeroController.GetLegionSkills(beginner)).SelectMany(pair =>
        {
            var (skill, first) = pair;
            var (quality, star) = (skill.GetInt("unlock_cfg.need_quality"), skill.GetInt("unlock_cfg.need_star"));
            return quality < best || quality == best && star <= HeroGrowth.Stars ? EffectsOf(skill, skill, Active)
                : EffectsOf(skill, first, Active).Concat(EffectsOf(skill, skill, $"{Tints.Quiet}{{0}}{{1}}[-]{Need(quality, star)}"));
        }));
    }

    /// <summary>The skills of his quality: those that he has, and what each will be with more stars or the next quality.</summary>
    public static string OfQuality(JsonTree hero)
    {
        var (quality, star) = (hero.GetInt("quality", 1), hero.GetInt("star", 1));
        var before = At(quality - 1);
        // The fifth quality brings new skills, not better ones.
        var next = quality != LastCompared && LastQuality(hero) > quality ? At(quality + 1) : [];
        return string.Concat(At(quality).Select((skill, i) =>
        {
            var (needQuality, needStar) = (skill.GetInt("unlock_cfg.need_quality"), skill.GetInt("unlock_cfg.need_star"));
            var name = $"{XColorTable.HeroQualityToBBCode(quality)}{Localization.Get(skill.GetString("skill_name"))}[-]\n";
            return quality > needQuality || quality == needQuality && star >= needStar
                ? name + Lines(skill, skill, Indent + Active) + Locked(next.ElementAtOrDefault(i), needQuality + 1)
                : name + Lines(skill, before.ElementAtOrDefault(i), Indent + Active) + Locked(skill, needQuality);

            string Locked(JsonTree? values, int atQuality) => values is null ? "" :
                Lines(skill, values, $"{Indent}{Tints.Quiet}{{0}} {{1}}[-]{Need(atQuality, needStar)}");
        }));

        List<JsonTree> At(int other)
        {
            var changed = hero.Clone();
            changed["quality"] = other;
            return HeroController.GetLegionSkills(changed);
        }
    }

    /// <summary>The skill that a star of a quality brings.</summary>
    public static JsonTree? SkillOf(JsonTree hero, int quality, int star) =>
        ConfigManager.GetConfig("skill_legion", hero.GetString($"sk{HeroController.GetLegionSkillsStartIndex(quality) + star - 1}"));

    /// <summary>What a skill does, without its name.</summary>
    public static string Effects(JsonTree skill) => Lines(skill, skill, Active).TrimEnd('\n');

    static int LastQuality(JsonTree hero) => HeroController.GetHeroGradeMaxQuality().GetInt(hero.GetString("grade"));

    static string Need(int quality, int star) => Tints.Worse + Localization.Get("panelLe_activation",
        XColorTable.HeroQualityToBBCode(quality) + HeroController.QualityToName(quality, false), star + Tints.Worse) + "[-]";

    /// <summary>A line for each effect, in the words of one skill with the values of another.</summary>
    static string Lines(JsonTree words, JsonTree? values, string format) => Write(EffectsOf(words, values, format));

    static IEnumerable<(string Format, string Name, string Kind, float Value)> EffectsOf(JsonTree words, JsonTree? values, string format) =>
        (values?.GetSubJsonTree("effect") ?? JsonTree.Empty).GetKeys().Select(key =>
            (format, Localization.Get(words.GetString("desc_name")), $"{words.GetString("target_f")}_{key}",
                values!.GetFloat("effect." + key)));

    /// <summary>What says the same is added up.</summary>
    static string Write(IEnumerable<(string Format, string Name, string Kind, float Value)> effects) =>
        string.Concat(effects.GroupBy(static one => (one.Format, one.Name, one.Kind), static one => one.Value).Select(static same =>
        {
            var (format, name, kind) = same.Key;
            return string.Format(format, name, (same.Sum() > 0 ? "+" : "") + PropertyFormatMgr.FormatPropValue(kind, same.Sum())) + "\n";
        }));
}
