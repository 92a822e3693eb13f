/*
 * Scales a hit's value in place while the base class passes it to OnHit.
 */
namespace Crownmere;

/// <summary>Multiplies the damage that its unit takes, up to a limit.</summary>
public sealed class DamageMultiEffect(JsonTree prop) : HitEffect(prop)
{
    protected override void OnHit(DamageCalContext hit, GameObject? attacker)
    {
        if (!Concerns(hit, "damage"))
            return;
        var limit = prop.GetInt("multi_dmg_limit");
        var damage = LevelValue * hit.value;
        // A limit below 1 means no cap: 2.5 times 101 gives 252, or 200 under a limit of 200.
        hit.value = (int)(limit >= 1 ? Math.Min(damage, limit) : damage);
        Tell(master, NumericType == "physical_damage" ? "flow_mutil_physical_dmg" : "flow_mutil_magic_dmg", $"X{LevelValue}");
    }
}
