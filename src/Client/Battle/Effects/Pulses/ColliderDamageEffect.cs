namespace Crownmere;

/// <summary>A zone that its unit carries along: whom it touches is hurt or healed, once.</summary>
public sealed class ColliderDamageEffect(JsonTree prop) : XObjectEffect(prop)
{
    readonly HashSet<GameObject> m_memory = [];
    readonly float m_radius = prop.GetFloat("radius");
    Vector3 m_lastCheckPos;

    // The zone has no time of its own; it ends with what carries it.
    protected override void OnUpdate()
    {
        var pos = BodyPoint;
        if (Vector3.DistanceSquared(pos, m_lastCheckPos) <= m_radius || GlobalManager.currentBattleState is not { } battle)
            return;
        m_lastCheckPos = pos;
        foreach (var unit in battle.OverlapSphere(pos, m_radius))
            if (!unit.IsNullOrDead() && m_memory.Add(unit) && HurtOrHeal(unit, prop.GetFloat("depth", 1)) is not null)
                battle.CreateCorpse(pos);
    }
}
