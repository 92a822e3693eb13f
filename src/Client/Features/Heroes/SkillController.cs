namespace Crownmere;

/// <summary>When heroes learn their skills, and what these are worth at their level.</summary>
public sealed partial class SkillController : XActorBehaviour
{
    static readonly int[] s_places = [1, 2, 3, 4];

    /// <summary>A unit's own entry of a skill, with its level; all else is read from the skill's row.</summary>
    public static JsonTree GetSkillProp(JsonTree hero, string id) => new()
    {
        ["level"] = hero.GetString("type") == "hero" ? hero.GetSubJsonTree("skills")?.GetInt(id) ?? 0 : hero.GetInt("level"),
        ["skill_id"] = id,
        prototype = ConfigManager.GetConfig("skill", id),
    };

    /// <summary>The place of a skill among those of its hero, from 1; 0 for one that no hero has.</summary>
    public static int GetSkillInHeroPos(string skill_id)
    {
        foreach (var (_, row) in ConfigManager.GetConfig("hero") ?? JsonTree.Empty)
        {
            if (row is JsonTree hero && hero.GetString("type") == "hero" && PlaceIn(hero, skill_id) is > 0 and var place)
                return place;
        }
        return 0;
    }

    /// <summary>The hero's level at which a skill reaches a level of its own; 0 when it never does.</summary>
    public static int GetSkillLvUnLockNeedHeroLv(string skill_id, int skill_lv)
    {
        if (GetSkillInHeroPos(skill_id) is not (> 0 and var place))
            return 0;
        foreach (var (_, row) in ConfigManager.GetConfig("hero_exp") ?? JsonTree.Empty)
        {
            if (row is JsonTree level && skill_lv != 0 && level.GetInt($"unlock_lv_sk{place}") == skill_lv)
                return level.GetInt("hero_lv");
        }
        return 0;
    }

    /// <summary>The level that a skill has reached in a hero of a level; 0 while it is locked.</summary>
    public static int getSkillUnlockLvById(string heroId, int heroLv, string skill_id)
    {
        if (PlaceIn(ConfigManager.GetConfig("hero", heroId), skill_id) is not (> 0 and var place))
            return 0;
        for (var level = heroLv; level > 0; level--)
            if (ConfigManager.GetConfig("hero_exp", $"herolv_{level}")?.GetInt($"unlock_lv_sk{place}") is > 0 and var reached)
                return reached;
        return 0;
    }

    /// <summary>Whether one of the player's heroes has learned the skill.</summary>
    public static bool SkillIsActive(string skill_id)
    {
        foreach (var (id, own) in Game.Player.GetSubJsonTree("heroView.had") ?? JsonTree.Empty)
        {
            if (own is JsonTree hero && PlaceIn(ConfigManager.GetConfig("hero", id), skill_id) > 0)
                return hero.GetInt("lv") >= GetSkillLvUnLockNeedHeroLv(skill_id, 1);
        }
        return false;
    }

    public static float GetSkillEffectValue(JsonTree skill, string effect_id)
    {
        var effect = ConfigManager.GetConfig("effect", effect_id) ?? JsonTree.Empty;
        var level = Math.Clamp(skill.GetInt("level", 1), 0, effect.GetInt("max_level"));
        return effect.GetFloat("base_value_added") + effect.GetFloat("level_grow") * level;
    }

    /// <summary>Adds the levels that a hero's skills reach at just this level of his to changes of the player's data.</summary>
    public void SetUpdateSkillLevelToJsonTree(string heroIdu, int hero_lv, JsonTree jt)
    {
        if (!Heroes.IsOwnHero(heroIdu))
            return;
        foreach (var skill in GetHeroLvCanUnLockSkillIdLvs(ConfigManager.GetConfig("hero", heroIdu) ?? JsonTree.Empty, hero_lv))
            jt[$"heroView.had.{heroIdu}.skills.{skill.GetString("id")}"] = skill.GetInt("lv");
    }

    /// <summary>The skills that reach a new level of theirs ("lv") at just this level of a hero.</summary>
    public static List<JsonTree> GetHeroLvCanUnLockSkillIdLvs(JsonTree hero, int lv)
    {
        List<JsonTree> skills = [];
        var level = ConfigManager.GetConfig("hero_exp", $"herolv_{lv}") ?? JsonTree.Empty;
        foreach (var place in s_places)
            if (level.GetInt($"unlock_lv_sk{place}") is > 0 and var reached && hero.GetString($"sk{place}") is { Length: > 0 } skill)
                skills.Add(JsonTree.Create("id", skill, "lv", reached, "pos", place));
        return skills;
    }

    static int PlaceIn(JsonTree? hero, string skill_id) => Array.Find(s_places, place => hero?.GetString($"sk{place}") == skill_id);
}

public static partial class GameObjectComponentEx
{
    public static SkillController GetSkillController(this GameObject go) => go.GetComponent<SkillController>()!;
}
