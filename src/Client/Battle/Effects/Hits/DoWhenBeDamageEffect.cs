namespace Crownmere;

/// <summary>Puts effects on whoever hits its unit.</summary>
public sealed class DoWhenBeDamageEffect(JsonTree prop) : HitEffect(prop)
{
    float m_nextTime;

    protected override void OnHit(DamageCalContext hit, GameObject? attacker)
    {
        if (state != STATE.STARTED)
            return;
        if (master.IsNullOrDead())
        {
            Stop();
            return;
        }
        var kinds = prop.GetIntList("skill_type");
        // The poison of a dead enemy strikes too, and there is nobody to answer.
        if (attacker.IsNullOrDead() || !IsEnemyBlow(hit, attacker) || GetTime() < m_nextTime
            || kinds.Count > 0 && !kinds.Contains(hit.skillProp?.GetInt("skill_type") ?? 0))
            return;
        m_nextTime = GetTime() + prop.GetFloat("cd");
        AddEffects(attacker);
    }
}
