/*
 * Returns a hostile hit to its attacker, scaled by "depth", and cancels it for the unit.
 */
namespace Crownmere;

/// <summary>Throws the damage meant for its unit back at the attacker.</summary>
public sealed class ReflectDamageEffect(JsonTree prop) : HitEffect(prop)
{
    protected override void OnHit(DamageCalContext hit, GameObject? attacker)
    {
        if (!IsHostile(attacker))
            return;
        var damage = (int)MathF.Round(prop.GetFloat("depth", 1) * hit.value);
        if (!attacker.IsNullOrDead())
        {
            DoReflectDirectDamage(attacker, damage, hit.damageType);
            AddEffects(attacker);
        }
        // This comes after the damage is worked out from the value, and holds for a dead
        // attacker's hit too.
        hit.value = 0;
        Tell(master, "flow_reflect_dmg", $"{damage}");
    }
}
