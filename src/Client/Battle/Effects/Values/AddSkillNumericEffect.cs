namespace Crownmere;

/// <summary>Changes the values that its unit fights with while it uses one of its skills.</summary>
public sealed class AddSkillNumericEffect(JsonTree prop) : XObjectEffect(prop)
{
    string m_effectUID = "";

    SkillObject? Skill => master.GetCombatController().GetSkillObject(prop.GetString("skill_id"));

    protected override void OnStart() =>
        m_effectUID = Skill?.AddSkillNumberEffect(sender.Alive() ?? master, belongSkillID, skillProp.GetInt("level"), effectID) ?? "";

    protected override void OnStop()
    {
        if (m_effectUID != "" && !prop.GetBool("forever") && master.IsAlive())
            Skill?.RemoveEffect(m_effectUID);
    }
}
