namespace Crownmere;

/// <remarks>Changes to the heroes' records that an answer of the server brings.</remarks>
public sealed partial class HeroController
{
    /// <summary>The heroes with the most stars; see <see cref="GetMaxHeroStar"/>.</summary>
    public List<string> maxStarHeros { get; } = [];

    /// <summary>The record of a hero who has just come.</summary>
    public static JsonTree SetHeroJson(JsonTree heroCfg)
    {
        var id = heroCfg.GetString("id");
        var row = HeroRow(id);
        return new()
        {
            ["id"] = id,
            ["battle_on"] = 0,
            ["lv"] = 1,
            ["exp"] = 0,
            ["star"] = heroCfg.GetInt("star", 1),
            ["max_star"] = HeroGrowth.Stars,
            ["military_lv"] = 1,
            ["skills"] = FirstSkills(row),
            ["lock"] = "",
            ["skill_m"] = new JsonTree(),
            ["quality"] = heroCfg.GetInt("quality", 1),
            ["brech"] = 0,
            ["sword"] = heroCfg.GetInt("sword"),
            ["fairy_"] = new JsonTree(),
            ["hero_pos"] = 0,
            ["soldier_id"] = "S1",
            ["soldier_lv"] = 1,
            ["soldier_num"] = 0,
            ["soldier_max_num"] = 0,
            ["fsword"] = heroCfg.GetInt("sword"),
            ["soul_stone"] = heroCfg.GetInt("soul_stone"),
            ["skin_id"] = 0,
            ["skin_list"] = new JsonTree { ["0"] = 1 },
        };
    }

    /// <summary>The plain blow, and what heroes know from their first level on.</summary>
    public static JsonTree FirstSkills(JsonTree row)
    {
        var skills = new JsonTree { [row.GetString("sk5")] = 1 };
        for (var place = 1; place <= 4; place++)
            if (SkillController.getSkillUnlockLvByPos(1, place) is > 0 and var reached)
                skills[SkillController.GetHeroSkillIdByPos(row, place)] = reached;
        return skills;
    }

    public void AddHeroData(JsonTree hero)
    {
        var id = hero.GetString("id");
        if (hero.GetInt("soul_stone", -1) is not -1 and var stones)
            Bag.SetItemData(SoulStone(id), stones);
        Player.UpdatePropertySet(new() { [$"{Roster}.{id}"] = SetHeroJson(hero) });
        gameObject.FireEvent("hero_count_change");
    }

    public void SetHeroStarData(string heroIdu, int star, int reduceStone)
    {
        var stone = SoulStone(heroIdu);
        Bag.RemoveItemData(stone, reduceStone);
        Change(heroIdu, ("star", star), ("soul_stone", Bag.GetItemCount(stone)));
        if (GetMaxHeroStar() == star && maxStarHeros.Count == 1)
            TaskController.Reach(Deed.HeroStar, star);
    }

    /// <summary>The most stars that a hero has had, -1 without heroes.</summary>
    public int GetMaxHeroStar()
    {
        var best = -1;
        maxStarHeros.Clear();
        foreach (var (id, hero) in ownHero.Rows)
        {
            var stars = HeroGrowth.MostStars(Tables, hero);
            if (stars < best)
                continue;
            if (stars > best)
                maxStarHeros.Clear();
            maxStarHeros.Add(id);
            best = stars;
        }
        return best;
    }

    public void SetHeroExp(string heroIdu, int exp) => Change(heroIdu, ("exp", exp));

    public void SetHeroQualityData(string heroIdu, int quality) => Change(heroIdu, ("quality", quality));

    /// <param name="heroIdu">The hero.</param>
    /// <param name="brech">How far he is on the way to the next quality.</param>
    /// <param name="break_flag">He has reached it, and begins with one star again.</param>
    public void SetHeroBrechData(string heroIdu, int brech, bool break_flag) =>
        Change(heroIdu, break_flag ? [("brech", brech), ("star", 1)] : [("brech", brech)]);

    public void SetHeroLv(string heroIdu, int lv, int sword)
    {
        var changes = LevelChange(heroIdu, lv);
        SetHeroSwordToJsonTree(heroIdu, sword, changes);
        Player.UpdatePropertySet(changes);
    }

    public void SetHeroLv(string heroIdu, int lv) => Player.UpdatePropertySet(LevelChange(heroIdu, lv));

    /// <summary>
    /// Takes over a new power and experience, and the level. That follows from the experience unless the server names it: a hero may
    /// know more than his stars or his lord let him use.
    /// </summary>
    public void SetHeroLv(JsonTree data)
    {
        var (id, exp) = (data.GetString("hero_idu"), data.GetInt("exp"));
        SetHeroExp(id, exp);
        SetHeroLv(id, data.GetInt("lv", GetLevelByExp(exp)), data.GetInt("sword"));
    }

    JsonTree LevelChange(string id, int lv)
    {
        var changes = new JsonTree { [$"{Roster}.{id}.lv"] = lv };
        gameObject.GetSkillController().SetUpdateSkillLevelToJsonTree(id, lv, changes);
        return changes;
    }

    void Change(string id, params ReadOnlySpan<(string Field, int Value)> fields)
    {
        var changes = new JsonTree();
        foreach (var (field, value) in fields)
            changes[$"{Roster}.{id}.{field}"] = value;
        Player.UpdatePropertySet(changes);
    }

    static string SoulStone(string id) => HeroRow(id).GetString("soulstone");
}
