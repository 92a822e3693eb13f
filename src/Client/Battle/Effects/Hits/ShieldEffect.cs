namespace Crownmere;

/// <summary>Soaks up the damage that its unit takes until it is used up.</summary>
public abstract class ShieldEffect : HitEffect
{
    readonly string m_change;
    readonly bool m_wears;
    float m_left;

    /// <param name="prop">The effect's tree.</param>
    /// <param name="change">The end of the row's "numeric_type", see <see cref="HitEffect.Concerns"/>.</param>
    /// <param name="wears">Whether it can be used up.</param>
    protected ShieldEffect(JsonTree prop, string change, bool wears) : base(prop)
    {
        (m_change, m_wears) = (change, wears);
        m_left = GetStrength();
    }

    protected override void OnUpdate()
    {
        if (m_wears && m_left <= 0)
            Stop();
        else
            base.OnUpdate();
    }

    protected override void OnHit(DamageCalContext hit, GameObject? attacker)
    {
        if (m_left <= 0 || !Concerns(hit, m_change, m_change))
            return;
        var soaked = Math.Min(m_left, hit.value);
        hit.value = (int)(hit.value - soaked);
        if (m_wears)
            m_left -= soaked;
        OnSoaked(soaked);
    }

    protected virtual float GetStrength() => LevelValue;

    protected abstract void OnSoaked(float damage);
}

/// <summary>A plain shield. Its strength may be a share of its unit's hp.</summary>
public sealed class DamageDecreaseEffect(JsonTree prop)
    : ShieldEffect(prop, "decrease_damage", !prop.GetBool("is_decrease_has_not_limit"))
{
    protected override float GetStrength()
    {
        if (!ObjectNumericEffect.IsPercent(prop))
            return LevelValue;
        var combat = master.GetCombatController();
        return LevelValue * (prop.GetInt("base_current_hp") == 1 ? combat.GetHP() : combat.GetMaxHP());
    }

    protected override void OnSoaked(float damage)
    {
        if (!prop.GetBool("is_decrease_has_not_limit"))
            TellAbsorbed(damage);
        else
            Tell(master, NumericType == "physical_decrease_damage" ? "flow_block_physical_dmg" : "flow_block_magic_dmg");
    }
}

/// <summary>A shield that turns part of what it soaks up into hp.</summary>
public sealed class DamageToHpEffect(JsonTree prop) : ShieldEffect(prop, "damage_to_hp", prop.GetBool("is_decrease_damage_limit", true))
{
    protected override void OnSoaked(float damage)
    {
        var hp = (int)MathF.Round(prop.GetFloat("percent") * damage);
        if (hp > 0)
            Restore(master, hp, "flow_damage_to_hp", $"+{hp}");
    }
}
