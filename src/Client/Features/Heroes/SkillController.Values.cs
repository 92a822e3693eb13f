namespace Crownmere;

/// <remarks>What the effects of skills are worth at their level.</remarks>
public sealed partial class SkillController
{
    public static float GetSkillEffectValue(JsonTree skill, string effect_id)
    {
        var effect = ConfigManager.GetConfig("effect", effect_id) ?? JsonTree.Empty;
        var level = Math.Clamp(skill.GetInt("level", 1), 0, effect.GetInt("max_level"));
        return effect.GetFloat("base_value_added") + effect.GetFloat("level_grow") * level;
    }
}
