namespace Crownmere;

/// <summary>When heroes learn their skills, and what these are worth at their level.</summary>
public sealed partial class SkillController
{
    static readonly int[] s_places = [1, 2, 3, 4];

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

    /// <summary>Whether one of the player's heroes has learned the skill.</summary>
    public static bool SkillIsActive(string skill_id)
    {
        foreach (var (id, own) in GlobalManager.main_actor.GetPropController().GetSubJsonTree("heroView.had") ?? JsonTree.Empty)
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

    /// <summary>A unit's own entry of a skill, with its level; all else is read from the skill's row.</summary>
    public static JsonTree GetSkillProp(JsonTree hero, string id) => throw new NotImplementedException();

    /// <summary>The level that a skill has reached in a hero of a level; 0 while it is locked.</summary>
    public static int getSkillUnlockLvById(string heroId, int heroLv, string skill_id) => throw new NotImplementedException();

    static int PlaceIn(JsonTree? hero, string skill_id) => Array.Find(s_places, place => hero?.GetString($"sk{place}") == skill_id);
}
