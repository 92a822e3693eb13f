namespace Crownmere;

/// <summary>What a level costs a hero, and what it does for him.</summary>
public static class HeroGrowth
{
    /// <summary>A hero's notes of the coins and the dust that his levels would have cost, had he not won them.</summary>
    public const string FreeCoins = "free_coins", FreeDust = "free_dust";

    /// <summary>Stars of a quality, where a hero's record doesn't say.</summary>
    public const int Stars = 5;

    /// <summary>The legion learns so many skills with each quality, one with each star.</summary>
    public const int LegionSkills = 5;

    /// <summary>How often a talent is studied: once, or as often as one tap allows.</summary>
    public const int Once = 1, Many = 10;

    /// <summary>How far a hero rises in quality with one tap: by a step, or as far as he can.</summary>
    public const int OneStep = 1, AllSteps = 2;

    /// <summary>The lowest grade of heroes who find talents.</summary>
    const int Champion = 3;

    /// <summary>The columns of the table "hero" that say how a hero of each quality grows.</summary>
    public static IReadOnlyList<string> Columns { get; } =
        ["", "grow_up", "rare_grow_up", "epic_grow_up", "legend_grow_up", "super_grow_up", "supreme_grow_up"];

    /// <summary>Whether a hero has come so far. With each quality his stars begin anew.</summary>
    public static bool HasReached(JsonTree hero, int quality, int star) =>
        (hero.GetInt("quality", 1), hero.GetInt("star", 1)).CompareTo((quality, star)) >= 0;

    /// <summary>The most stars that a hero has had: whoever has risen in quality had all of them, though he has one again.</summary>
    public static int MostStars(ITables tables, JsonTree hero) =>
        hero.GetInt("quality", 1) > tables["hero"].GetInt(hero.GetString("id") + ".quality") ? hero.GetInt("max_star") : hero.GetInt("star");

    /// <summary>The price of the way from one level to another.</summary>
    public static (int Exp, int Coins, int Dust) Price(ITables tables, int from, int to)
    {
        var levels = tables["hero_exp"];
        return (Cost("exp_need"), Cost("crystal_need"), Cost("need_dust"));

        int Cost(string column) => Math.Max(0, levels.GetInt($"herolv_{to}.{column}") - levels.GetInt($"herolv_{from}.{column}"));
    }

    /// <summary>
    /// What comes back when a hero begins anew: all that he has learned, also beyond his level, and what was paid for his levels. Those
    /// that battles and books have brought cost no coins and no dust.
    /// </summary>
    public static (int Exp, int Coins, int Dust) Refund(ITables tables, JsonTree hero)
    {
        var (exp, coins, dust) = Price(tables, 1, hero.GetInt("lv"));
        return (Math.Max(exp, hero.GetInt("exp")), Math.Max(0, coins - hero.GetInt(FreeCoins)),
            Math.Max(0, dust - hero.GetInt(FreeDust)));
    }

    /// <summary>The last quality that a hero can reach.</summary>
    public static int LastQuality(ITables tables, string id) => tables["hero_star"].GetTree(tables["hero"].GetString(id + ".grade")).Count;

    /// <summary>Only champions and titans find talents, once they have their last quality and its last star.</summary>
    public static bool FindsTalents(ITables tables, JsonTree hero) => tables["hero"].GetInt(hero.GetString("id") + ".grade") >= Champion
        && hero.GetInt("quality") == LastQuality(tables, hero.GetString("id")) && hero.GetInt("star") == hero.GetInt("max_star", Stars);

    /// <summary>The highest level at a quality and a number of stars.</summary>
    public static int MostLevels(ITables tables, int grade, int quality, int star) =>
        tables["hero_star"].GetInt($"{grade}.{quality}.{star}.lv_limit");

    /// <summary>The highest level that a hero can ever reach.</summary>
    public static int LastLevel(ITables tables, JsonTree hero)
    {
        var id = hero.GetString("id");
        return MostLevels(tables, tables["hero"].GetInt(id + ".grade"), LastQuality(tables, id), hero.GetInt("max_star", Stars));
    }

    /// <summary>
    /// The experience that a hero can take before he would pass his lord, or what his stars allow. Beyond his last level it is of no use.
    /// </summary>
    /// <param name="tables">The game's tables.</param>
    /// <param name="hero">The hero.</param>
    /// <param name="level">His own level, also while he is lent another.</param>
    /// <param name="lordLevel">That of his lord.</param>
    public static int Room(ITables tables, JsonTree hero, int level, int lordLevel)
    {
        var (grade, last) = (tables["hero"].GetInt(hero.GetString("id") + ".grade"), LastLevel(tables, hero));
        var top = Math.Min(lordLevel, MostLevels(tables, grade, hero.GetInt("quality"), hero.GetInt("star")));
        if (level > top || level >= last)
            return 0;
        return Math.Max(0, (top < last ? Need(top + 1) - 1 : Need(top)) - hero.GetInt("exp"));

        int Need(int lv) => tables["hero_exp"].GetInt($"herolv_{lv}.exp_need");
    }

    /// <summary>How often the growth of one level counts at a level.</summary>
    public static float Factor(ITables tables, int level)
    {
        var (levels, factor) = (tables["hero_exp"], 0f);
        for (var one = 1; one <= level; one++)
            factor += levels.GetFloat($"herolv_{one}.lv_coefficient") * (levels.GetFloat($"herolv_{one}.equal_coefficient") + 1);
        return factor;
    }

    /// <summary>
    /// What a hero's level, quality and stars make of his power. The table gives it for the first of each; all values rise alike from
    /// there.
    /// </summary>
    public static long Power(ITables tables, string id, int level, int quality, int star)
    {
        var row = tables["hero"].GetTree(id);
        return (long)Math.Round(row.GetInt64("sword") * (Grown(level, quality, star) / Grown(1, 1, 1)));

        double Grown(int lv, int rank, int stars) =>
            1 + row.GetDouble($"{Columns[rank]}.{stars}.max_hp") / row.GetDouble("cp.max_hp") * Factor(tables, lv);
    }

    /// <summary>The level that the skill in a place has in a hero of a level; 0 while it is locked.</summary>
    public static int SkillLevel(ITables tables, int place, int level)
    {
        for (var levels = tables["hero_exp"]; level > 0; level--)
            if (levels.GetInt($"herolv_{level}.unlock_lv_sk{place}") is > 0 and var reached)
                return reached;
        return 0;
    }
}
