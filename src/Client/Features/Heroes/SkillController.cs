namespace Crownmere;

/// <summary>When heroes learn their skills, and what these are worth at their level.</summary>
public sealed partial class SkillController : XActorBehaviour
{
    static readonly int[] s_places = [1, 2, 3, 4];

    /// <summary>A unit's own entry of a skill, with its level; all else is read from the skill's row.</summary>
    public static JsonTree GetSkillProp(JsonTree hero, string id) => new()
    {
        ["level"] = hero.GetString("type") == "hero" ? hero.GetTree("skills").GetInt(id) : hero.GetInt("level"),
        ["skill_id"] = id,
        prototype = ConfigManager.GetConfig("skill", id),
    };

    /// <summary>What a unit has learned.</summary>
    /// <param name="hero">The unit.</param>
    /// <param name="includingCommonAttack">Also gives his plain blow.</param>
    public static List<JsonTree> GetSkillList(JsonTree hero, bool includingCommonAttack = false) =>
    [
        .. hero.GetTree("skills").GetKeys().Select(id => GetSkillProp(hero, id))
            .Where(skill => includingCommonAttack || skill.GetEnum<SKILL_TYPE>("skill_type") != SKILL_TYPE.GENERAL_SKILL),
    ];

    public static float GetSkillEffectValue(JsonTree skill, string effect_id) => GetSkillEffectValue(skill.GetInt("level", 1), effect_id);

    public static float GetSkillEffectValue(int quality, string effect_id) =>
        XEffect.GetAddValue(ConfigManager.GetRow("effect", effect_id), quality);

    /// <summary>A hero's skills by their places, and with the one that he shows off first.</summary>
    public static List<string> GetHeroSkillIds(string heroIdu) => IdsOf(ConfigManager.GetRow("hero", heroIdu), s_places);

    public static List<string> GetSkillsIDs(JsonTree hero) => IdsOf(hero, [3, 1, 2, 4]);

    public static string GetHeroSkillIdByPos(JsonTree hero, int pos) => hero.GetString($"sk{pos}");

    /// <summary>The place of a skill among those of its hero, from 1; 0 for one that no hero has.</summary>
    public static int GetSkillInHeroPos(string skill_id)
    {
        foreach (var (_, row) in ConfigManager.GetTable("hero"))
        {
            if (row is JsonTree hero && hero.GetString("type") == "hero" && PlaceIn(hero, skill_id) is > 0 and var place)
                return place;
        }
        return 0;
    }

    /// <summary>The hero's level at which a skill reaches a level of its own; 0 when it never does.</summary>
    public static int GetSkillLvUnLockNeedHeroLv(string skill_id, int skill_lv) =>
        GetSkillLvUnLockNeedHeroLv(GetSkillInHeroPos(skill_id), skill_lv);

    public static int GetSkillLvUnLockNeedHeroLv(int skill_pos, int skill_lv)
    {
        if (skill_pos == 0 || skill_lv == 0)
            return 0;
        foreach (var (_, level) in ConfigManager.GetTable("hero_exp").Rows)
            if (level.GetInt($"unlock_lv_sk{skill_pos}") == skill_lv)
                return level.GetInt("hero_lv");
        return 0;
    }

    /// <summary>The level that the skill in a place has in a hero of a level; 0 while it is locked.</summary>
    public static int getSkillUnlockLvByPos(int heroLv, int skill_pos) => HeroGrowth.SkillLevel(Tables, skill_pos, heroLv); // sic

    public static int getSkillUnlockLvById(string heroId, int heroLv, string skill_id) => // sic
        PlaceIn(ConfigManager.GetConfig("hero", heroId), skill_id) is > 0 and var place ? getSkillUnlockLvByPos(heroLv, place) : 0;

    /// <summary>The hero of the player who has a skill.</summary>
    public static JsonTree? GetHeroBySkillId(string skill_id) =>
        Heroes.ownHero.GetKeys().Find(id => PlaceIn(ConfigManager.GetConfig("hero", id), skill_id) > 0) is { } hero
            ? Heroes.GetHeroByID(hero)
            : null;

    /// <summary>Whether one of the player's heroes has learned the skill.</summary>
    public static bool SkillIsUnLock(string skill_id) =>
        GetHeroBySkillId(skill_id) is { } hero && SkillIsUnLock(hero.GetInt("lv"), skill_id);

    public static bool SkillIsUnLock(int hero_lv, string skill_id) => hero_lv >= GetSkillLvUnLockNeedHeroLv(skill_id, 1);

    public static bool SkillIsActive(string skill_id) => SkillIsUnLock(skill_id);

    /// <summary>Lets a hero's skills be what his level makes of them.</summary>
    public void UpdateSkillLevel(string heroIdu)
    {
        if (Heroes.GetHeroServerDataByID(heroIdu) is not { } hero)
            return;
        var changes = new JsonTree();
        SetUpdateSkillLevelToJsonTree(heroIdu, hero.GetInt("lv"), changes);
        Player.UpdatePropertySet(changes);
    }

    /// <summary>Takes the skills from a hero that only a level lent to him had taught.</summary>
    public static void ForgetSkills(JsonTree hero)
    {
        var row = ConfigManager.GetRow("hero", hero.GetString("id"));
        foreach (var place in s_places)
            if (getSkillUnlockLvByPos(hero.GetInt("lv"), place) == 0)
                hero.GetSubJsonTree("skills")?.Remove(GetHeroSkillIdByPos(row, place));
    }

    /// <summary>Adds the levels that a hero's skills have at a level of his to changes of the player's data.</summary>
    public void SetUpdateSkillLevelToJsonTree(string heroIdu, int hero_lv, JsonTree jt)
    {
        if (!Heroes.IsOwnHero(heroIdu))
            return;
        var hero = ConfigManager.GetRow("hero", heroIdu);
        // He may have risen by several levels at once.
        foreach (var place in s_places)
            if (getSkillUnlockLvByPos(hero_lv, place) is > 0 and var reached && GetHeroSkillIdByPos(hero, place) is { Length: > 0 } skill)
                jt[$"heroView.had.{heroIdu}.skills.{skill}"] = reached;
    }

    /// <summary>The skills that reach a new level of theirs ("lv") at just this level of a hero.</summary>
    public static List<JsonTree> GetHeroLvCanUnLockSkillIdLvs(JsonTree hero, int lv) =>
    [
        .. GetHeroLvCanUnLockSkillPos(lv).Where(change => GetHeroSkillIdByPos(hero, change.GetInt("pos")) != "")
            .Select(change =>
                JsonTree.Create("id", GetHeroSkillIdByPos(hero, change.GetInt("pos")), "lv", change["lv"], "pos", change["pos"])),
    ];

    /// <summary>The places ("pos") whose skills reach a new level ("lv") at just this level of a hero.</summary>
    public static List<JsonTree> GetHeroLvCanUnLockSkillPos(int lv) => GetHeroLvCanUnLockSkillPos(LevelRow(lv));

    public static List<JsonTree> GetHeroLvCanUnLockSkillPos(JsonTree lv_cfg) =>
        [.. s_places.Select(place => JsonTree.Create("pos", place, "lv", lv_cfg.GetInt($"unlock_lv_sk{place}")))
            .Where(static change => change.GetInt("lv") != 0)];

    static JsonTree LevelRow(int level) => ConfigManager.GetRow("hero_exp", $"herolv_{level}");

    static List<string> IdsOf(JsonTree hero, int[] places) => [.. places.Select(place => GetHeroSkillIdByPos(hero, place))];

    static int PlaceIn(JsonTree? hero, string skill_id) => Array.Find(s_places, place => hero?.GetString($"sk{place}") == skill_id);
}

public static partial class GameObjectComponentEx
{
    public static SkillController GetSkillController(this GameObject go) => go.GetComponent<SkillController>()!;
}
