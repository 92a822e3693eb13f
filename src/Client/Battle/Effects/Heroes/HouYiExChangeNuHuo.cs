namespace Crownmere;

/// <summary>Turns the points that its unit has gathered into more targets for the next use of one skill.</summary>
public sealed class HouYiExChangeNuHuo(JsonTree prop) : XObjectEffect(prop)
{
    const string Points = "houyi_nuhuo";
    const string TargetCount = "target_count";

    readonly string m_skillID = prop.GetString("skill_id");
    JsonTree? m_skill;
    float m_oldValue;
    int m_totalNuhuo;

    protected override void OnStart()
    {
        var combat = master.GetCombatController();
        m_totalNuhuo = combat.skillTempProps.GetInt(Points);
        m_skill = combat.GetSkillProp(m_skillID);
        if (m_skill is null)
        {
            GlobalManager.LogError("fail to find skill " + m_skillID);
        }
        else
        {
            var price = prop.GetInt("exchange");
            m_oldValue = m_skill.GetFloat(TargetCount);
            m_skill.SetFloat(TargetCount, m_oldValue + (price == 0 ? 0 : Math.Min(m_totalNuhuo / price, prop.GetInt("max_value"))));
        }
        Listen(master, "skill_exe_state_end", CheckStop);
    }

    protected override void OnStop() => m_skill?.SetFloat(TargetCount, m_oldValue);

    void CheckStop(XEvent e)
    {
        // A use that is broken off before the shot costs nothing.
        if (e.ps.GetString("skill_id") != m_skillID || !e.ps.GetBool("is_attack"))
            return;
        master.GetCombatController().skillTempProps.AddInt(Points, -m_totalNuhuo);
        Stop();
    }
}
