namespace Crownmere;

/// <summary>Sets a value of one of its unit's skills, such as how many it hits, and sets it back at the end.</summary>
public class ChangeSkillPropEffect(JsonTree prop) : XObjectEffect(prop)
{
    readonly string m_type = prop.GetString("numeric_type");
    JsonTree? m_skill;
    float m_oldValue;

    protected override void OnStart()
    {
        var skillID = prop.GetString("skill_id");
        m_skill = master.GetCombatController().GetSkillProp(skillID);
        if (m_skill is null)
        {
            GlobalManager.LogError($"fail to find skill {skillID}, effect id:{effectID}");
            return;
        }
        m_oldValue = m_skill.GetFloat(m_type);
        m_skill.SetFloat(m_type, Change(m_oldValue));
    }

    protected virtual float Change(float value) => LevelValue;

    protected override void OnStop() => m_skill?.SetFloat(m_type, m_oldValue);
}

/// <summary>Adds to the value instead, as long as that is below a limit.</summary>
public sealed class SkillPropNumberEffect(JsonTree prop) : ChangeSkillPropEffect(prop)
{
    protected override float Change(float value) => value < prop.GetInt("value_added_limit") ? value + LevelValue : value;
}
