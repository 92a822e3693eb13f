namespace Crownmere;

/// <remarks>Levels: what the next one costs, and how far a hero may rise.</remarks>
public sealed partial class HeroController
{
    /// <summary>All experience with which a hero reaches each level.</summary>
    static readonly Dictionary<int, int> s_heroGrowList = [];

    static IEnumerable<JsonTree> Levels => ConfigManager.GetTable("hero_exp").Select(static row => row.Value).OfType<JsonTree>();

    int LordLevel => Lord.level;

    public static void InitIndex()
    {
        s_heroGrowList.Clear();
        foreach (var row in Levels)
            s_heroGrowList.Add(row.GetInt("hero_lv"), row.GetInt("exp_need"));
    }

    /// <summary>What it costs to rise from one level to another.</summary>
    public static void GetHeroLvUpCondition(int cur_lv, int next_lv, out int exp_need, out int gold_need, out int need_dust) =>
        (exp_need, gold_need, need_dust) = HeroGrowth.Price(Tables, cur_lv, next_lv);

    public static void GetHeroNextLvUpCondition(int cur_lv, out int exp_need, out int gold_need, out int need_dust) =>
        GetHeroLvUpCondition(cur_lv, cur_lv + 1, out exp_need, out gold_need, out need_dust);

    /// <summary>Whether a hero may rise now and the player can pay for it.</summary>
    /// <param name="hero">The hero.</param>
    /// <param name="cur_lv">His level.</param>
    /// <param name="exp_need">What it costs.</param>
    /// <param name="gold_need">What it costs.</param>
    /// <param name="need_dust">What it costs.</param>
    /// <param name="show_message">Tells the player what is in the way.</param>
    public bool CheckHeroCanUpLV(JsonTree hero, int cur_lv, int exp_need, int gold_need, int need_dust, bool show_message)
    {
        if (MagicDoor.CheckHeroIsInLan(hero.GetString("id")) > 0)
            return false;
        var obstacle = WhyNotUp(hero, cur_lv, exp_need, gold_need, need_dust);
        if (obstacle is not null && show_message)
            UIMgr.instance.ShowMessage(obstacle);
        return obstacle is null;
    }

    public bool HeroCanUpLV(JsonTree hero, bool show_message)
    {
        var level = hero.GetInt("lv");
        GetHeroNextLvUpCondition(level, out var exp, out var gold, out var dust);
        return CheckHeroCanUpLV(hero, level, exp, gold, dust, show_message);
    }

    /// <summary>The first level that is out of reach now; the player is told why.</summary>
    public int CheckHeroCanUpMaxLv(string hero_id)
    {
        if (GetHeroByID(hero_id) is not { } hero)
            return 0;
        var level = hero.GetInt("lv");
        var target = level + 1;
        for (; s_heroGrowList.ContainsKey(target); target++)
        {
            GetHeroLvUpCondition(level, target, out var exp, out var gold, out var dust);
            if (!CheckHeroCanUpLV(hero, target, exp, gold, dust, true))
                break;
        }
        return target;
    }

    /// <summary>The highest level at a quality and a number of stars.</summary>
    public static int GetHeroMaxLevel(int quality, int grade, int star) =>
        HeroGrowth.MostLevels(Tables, grade, quality, star);

    public static int GetHeroMaxLevel(JsonTree hero) => GetHeroMaxLevel(hero.GetInt("quality"), GradeOf(hero), hero.GetInt("star"));

    /// <summary>The highest level that the hero can ever reach.</summary>
    public static int GetHeroMaxGradeQualityStarLevel(JsonTree hero) => HeroGrowth.LastLevel(Tables, hero);

    public static int GetHeroLevelupNeedExp(JsonTree hero) => GetHeroLevelupNeedExp(hero.GetInt("level"));

    public static int GetHeroLevelupNeedExp(int heroLevel) => s_heroGrowList[heroLevel];

    /// <summary>A hero with the level that he has learned himself, also while the magic door lends him another.</summary>
    public JsonTree? GetHeroWithOwnLevel(string hero_id)
    {
        var hero = GetHeroByID(hero_id);
        if (hero?.GetInt("old_lv") is > 0 and var own)
            hero["lv"] = own;
        return hero;
    }

    /// <summary>The experience that a hero can take until he is as far as his lord.</summary>
    public int GetHeroCanAddExp(JsonTree hero) => Math.Max(0, s_heroGrowList.GetValueOrDefault(LordLevel) - hero.GetInt("exp"));

    /// <summary>The experience that a hero can take before he would pass his lord, or what his stars allow.</summary>
    public int GetHeroCanAddExp(string hero_id) =>
        GetHeroWithOwnLevel(hero_id) is { } hero ? HeroGrowth.Room(Tables, hero, hero.GetInt("lv", 1), LordLevel) : 0;

    /// <summary>What is in the way of a hero who can't take any more experience, as a text key.</summary>
    /// <param name="hero">The hero.</param>
    /// <param name="lord">Says that it is his lord.</param>
    public static string WhyNoRoom(JsonTree hero, string lord)
    {
        var limit = GetHeroMaxLevel(hero);
        return limit > Lord.level ? lord
            : limit == GetHeroMaxGradeQualityStarLevel(hero) ? "castle_tipsB3" : "Hero_inten_equi1";
    }

    /// <summary>The level that more experience brings, at most the lord's.</summary>
    public int GetAddExpHeroLevel(JsonTree hero, int val)
    {
        var level = hero.GetInt("level");
        return Math.Clamp(GetLevelByExp(hero.GetInt("exp") + val), level, Math.Max(level, LordLevel));
    }

    /// <summary>The level that belongs to all experience of a hero.</summary>
    public static int GetLevelByExp(int exp) =>
        Levels.TakeWhile(row => row.GetInt("exp_need") <= exp).LastOrDefault()?.GetInt("hero_lv") ?? 0;

    /// <summary>A hero's "level" by his experience, with that ("rExp") and what the next level needs ("nExp").</summary>
    public static JsonTree GetHeroLevelAndExp(JsonTree hero)
    {
        var exp = hero.GetInt("exp");
        var result = new JsonTree { ["level"] = GetLevelByExp(exp) };
        if (Levels.FirstOrDefault(row => row.GetInt("exp_need") > exp) is { } next)
            (result["rExp"], result["nExp"]) = (exp, next.GetInt("exp_need"));
        return result;
    }

    string? WhyNotUp(JsonTree hero, int level, int exp, int gold, int dust)
    {
        var limit = GetHeroMaxLevel(hero.GetInt("quality"), hero.GetInt("grade"), hero.GetInt("star"));
        if (limit > 0 && level == limit)
            return level == GetHeroMaxGradeQualityStarLevel(hero) ? "castle_tipsB3" : "Hero_inten_equi1";
        if (Purse("HEP") < exp)
            return "Hero_inten_equi5";
        if (Purse("M") < gold)
            return Localization.Get("mail_function_365", Localization.Get("item_name_M"));
        if (Purse("H_DUST") < dust)
            return "Hero_inten_equi6";
        return level == GetHeroMaxLevel(hero) ? "Hero_inten_equi1" : null;

        long Purse(string id) => Player.GetInt64("user_info.score." + id);
    }
}
