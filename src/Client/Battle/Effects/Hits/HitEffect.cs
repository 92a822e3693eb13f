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
        base.OnStart();
        if (Fighter is { } fighter && !fighter.IsDead())
            Listen(fighter, hits, Hear);
        else
            Stop();
    }

    protected abstract void OnHit(DamageCalContext hit, GameObject? attacker);

    /// <summary>Whether the row's "numeric_type" means such a hit: a change alone means all, after a kind only that kind.</summary>
    protected bool Concerns(DamageCalContext hit, string change) => hit.value > 0
        && NumericType.EndsWith(change, StringComparison.Ordinal)
        && NumericType.AsSpan(0, NumericType.Length - change.Length) switch
        {
            "physical_" => hit.damageType == DAMAGE_TYPE.PHYSICAL_ATTACK,
            "magical_" => hit.damageType == DAMAGE_TYPE.MAGICAL_ATTACK,
            "" or "all_" => true,
            _ => false,
        };

    protected void TellAbsorbed(float damage) => Tell(master,
        NumericType == "physical_decrease_damage" ? "flow_absorb_physical_dmg" : "flow_absorb_magic_dmg", $"{(int)damage}");

    void Hear(XEvent e) => OnHit((DamageCalContext)e.ps["damage_result"]!, e.ps.GetGameObject("attacker"));
}
