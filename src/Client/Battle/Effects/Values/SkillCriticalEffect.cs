/*
 * Counts the crit checks on its unit that carry the row's skill id, and forces a critical each
 * time the count is full.
 */
namespace Crownmere;

/// <summary>Lets every so many hits of one skill strike its unit hard.</summary>
public sealed class SkillCriticalEffect(JsonTree prop) : XObjectEffect(prop)
{
    readonly string m_skillID = prop.GetString("skill_id");
    int m_criticalAttackNum;
    int m_attackNum;

    protected override void OnStart()
    {
        m_criticalAttackNum = (int)MathF.Round(GetAddValue(prop, skillProp.GetInt("level")));
        Listen(master, "crit_modify", CheckAttackCritical);
    }

    void CheckAttackCritical(XEvent xev)
    {
        var chance = (DamageCrit)xev.ps["damage_crit"]!;
        // At a count of 3, two hits return here and the third goes on; other skills' hits aren't
        // counted.
        if (chance.skillProp?.GetString("id") != m_skillID || ++m_attackNum < m_criticalAttackNum)
            return;
        m_attackNum = 0;
        chance.crit = 1;
    }
}
