namespace Crownmere;

/// <summary>An effect that acts on hits while they are reckoned, and may change them.</summary>
/// <param name="prop">The effect's tree.</param>
/// <param name="hits">Which hits: "damage_modify" for those that a unit takes, "do_damage_modify" for those that it deals.</param>
public abstract class HitEffect(JsonTree prop, string hits = "damage_modify") : XObjectEffect(prop)
{
    protected string NumericType { get; } = prop.GetString("numeric_type");

    /// <summary>The unit whose hits are meant.</summary>
    protected virtual GameObject? Fighter => master;

    protected override void OnStart()
    {
        if (Fighter is { } fighter && !fighter.IsDead())
            Listen(fighter, hits, Hear);
        else
            Stop();
    }

    protected abstract void OnHit(DamageCalContext hit, GameObject? attacker);

    /// <summary>Whether the row's "numeric_type" means such a hit: the change after a kind only one of that kind.</summary>
    /// <param name="hit">A hit.</param>
    /// <param name="change">What the effect does to hits.</param>
    /// <param name="all">The types that mean hits of any kind.</param>
    protected bool Concerns(DamageCalContext hit, string change, params ReadOnlySpan<string> all) => hit.value > 0 && hit.damageType switch
    {
        DAMAGE_TYPE.PHYSICAL_ATTACK when NumericType == "physical_" + change => true,
        DAMAGE_TYPE.MAGICAL_ATTACK when NumericType == "magical_" + change => true,
        _ => all.Contains(NumericType),
    };

    /// <summary>
    /// Whether a blow comes from the other side. What a mirror throws at a unit counts as the unit's own, and what a guard takes for a
    /// friend as that friend's.
    /// </summary>
    protected bool IsHostile(GameObject? attacker) => master.GetCombatController().IsEnemy(attacker);

    /// <summary>Whether an enemy strikes, and can be answered.</summary>
    protected bool IsEnemyBlow(DamageCalContext hit, GameObject? attacker) => hit.isBlow && IsHostile(attacker);

    protected void TellAbsorbed(float damage) => Tell(master,
        NumericType == "physical_decrease_damage" ? "flow_absorb_physical_dmg" : "flow_absorb_magic_dmg", $"{(int)damage}");

    void Hear(XEvent e) => OnHit((DamageCalContext)e.ps["damage_result"]!, e.ps.GetGameObject("attacker"));
}
