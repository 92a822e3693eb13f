namespace Crownmere;

/// <summary>Heals its unit by a share of the damage that it deals.</summary>
/// <param name="prop">The effect's tree.</param>
/// <param name="ofSkill">Counts all hits of the skill that the row names, instead of the next few of any skill.</param>
public sealed class SuckBloodEffect(JsonTree prop, bool ofSkill = false) : HitEffect(prop, "do_damage_modify")
{
    int m_count = prop.GetInt("count");

    protected override void OnHit(DamageCalContext hit, GameObject? attacker)
    {
        if (ofSkill ? hit.skillProp?.GetString("id") != prop.GetString("skill_id") : m_count-- < 1)
            return;
        var hp = (int)MathF.Round((ofSkill ? LevelValue : prop.GetFloat("percent")) * hit.value);
        if (hp >= 1)
            Restore(master, hp, "flow_suck_blood", $"+{hp}");
    }
}
