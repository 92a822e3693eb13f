namespace Crownmere;

/// <summary>How rare a hero has become. Stored as its number.</summary>
public enum HERO_QUALITY
{
    INVALID,
    WHITE,
    GREEN,
    BLUE,
    PURPLE,
    ORGANE, // sic
    RED,
}

/// <remarks>Stars and qualities: a hero fills his stars with soul stones, then breaks through to the next quality.</remarks>
public sealed partial class HeroController
{
    /// <summary>The models of heroes who show themselves in the city.</summary>
    public static List<string> s_tds { get; } = [];

    /// <summary>Five skills for the army belong to each quality; the place of the first one among all skills.</summary>
    public static int GetLegionSkillsStartIndex(int quality) => quality is >= 1 and <= 6 ? 5 * quality + 1 : 0;

    /// <summary>What a hero does for his army at his quality, each with what it takes ("unlock_cfg").</summary>
    public static List<JsonTree> GetLegionSkills(JsonTree hero)
    {
        List<JsonTree> skills = [];
        var first = GetLegionSkillsStartIndex(hero.GetInt("quality"));
        for (var place = first; place < first + 5; place++)
        {
            if (ConfigManager.GetConfig("skill_legion", hero.GetString($"sk{place}")) is not { } row)
                continue;
            var skill = JsonTree.Create("id", hero.GetString($"sk{place}"),
                "unlock_cfg", ConfigManager.GetConfig("skill_hero_unlock", $"sk{place}"));
            skill.prototype = row;
            skills.Add(skill);
        }
        return skills;
    }

    /// <summary>The highest quality that heroes of each grade can reach.</summary>
    public static JsonTree GetHeroGradeMaxQuality()
    {
        var most = new JsonTree();
        foreach (var (grade, row) in ConfigManager.GetTable("hero_star"))
            most[grade] = (row as JsonTree)?.Count ?? 0;
        return most;
    }

    /// <summary>The highest quality that a hero can reach; no limit for one without a grade.</summary>
    public static int GetHeroMaxQuality(string heroId) =>
        ConfigManager.GetConfig("hero_star", HeroRow(heroId).GetInt("grade"))?.Count ?? int.MaxValue;

    public static int GetHeroMaxStarByQuality(string heroId, int quality) =>
        ConfigManager.GetConfig("hero_soulstone", heroId)?.GetSubJsonTree($"{quality}")?.Count ?? 0;

    public static int GetHeroInitStar(string heroID) => HeroRow(heroID).GetInt("star");

    /// <summary>A hero's stars; those that he comes with while the player lacks him.</summary>
    public int GetHeroStar(string heroID) => GetHeroServerDataByID(heroID)?.GetInt("star") ?? GetHeroInitStar(heroID);

    public static int GetHeroStar(JsonTree hero) => hero.GetInt("star");

    public bool HeroCanUpStar(JsonTree? hero) => HeroCanUpStar(hero, out _, out _);

    public bool CanStarUp(JsonTree? hero) => HeroCanUpStar(hero);

    /// <summary>Whether the player has the soul stones for a hero's next star.</summary>
    public bool HeroCanUpStar(JsonTree? hero, out int own, out int need)
    {
        (own, need) = (0, 0);
        if (hero is null || hero.IsEmpty() || hero.GetInt("star") >= hero.GetInt("max_star", HeroGrowth.Stars))
            return false;
        need = Soulstones.ForNextStar(Tables, hero);
        own = Bag.GetItemCount(SoulStone(hero.GetString("id")));
        return own >= need;
    }

    public bool CanQualityUp(JsonTree? hero) => HeroCanUpQuality(hero, true);

    /// <summary>Whether a hero is ready for the next quality.</summary>
    /// <param name="hero">The hero.</param>
    /// <param name="check_item">Also asks whether the player has what a step on the way there costs.</param>
    public bool HeroCanUpQuality(JsonTree? hero, bool check_item)
    {
        if (hero is null || hero.IsEmpty() || hero.GetInt("star") < hero.GetInt("max_star"))
            return false;
        var quality = hero.GetInt("quality");
        if (quality >= BestQuality(GradeOf(hero)))
            return false;
        if (!check_item)
            return true;
        var price = GetBreckCfg(quality, hero.GetInt("brech"))?.GetSubJsonTree("train_consume") ?? JsonTree.Empty;
        return price.GetKeysArray() is not [.., var item] || Bag.GetItemCount(item) >= price.GetInt(item);
    }

    /// <summary>The step on the way from a quality to the next that a hero is on.</summary>
    public static JsonTree? GetBreckCfg(int quality, int brech) => BreachRules.At(Tables, quality, brech).Row;

    /// <summary>The "quality" that belongs to a number on the long scale of qualities and their steps.</summary>
    public static JsonTree QualityLevelToQuality(int q_level)
    {
        if (ConfigManager.GetConfig("level2quality", q_level) is { } row)
            return row;
        GlobalManager.LogException(new ArgumentOutOfRangeException(nameof(q_level), "hero quality level out of range, level:" + q_level));
        return new() { ["quality"] = 1, ["sub_quality"] = 0 };
    }

    /// <summary>The grade in a hero's record, else the one that he comes with.</summary>
    static int GradeOf(JsonTree hero) =>
        hero.GetInt("grade") is not 0 and var grade ? grade : HeroRow(hero.GetString("id")).GetInt("grade");

    static int BestQuality(int grade) => GetHeroGradeMaxQuality().GetInt($"{grade}");
}
