namespace Crownmere;

/// <summary>Takes a share of its unit's full hp at intervals, until the unit is healed of it or dead.</summary>
public sealed class BleedEffect(JsonTree prop) : PulseEffect(prop, prop.GetFloat("interval"))
{
    int m_bleed;

    protected override void OnStart()
    {
        WaitForNextPulse();
        m_bleed = (int)MathF.Round(prop.GetFloat("percent", 1) * master.GetCombatController().GetMaxHP());
    }

    /// <summary>Whoever can't lose a share of his life doesn't bleed.</summary>
    protected override void FlowTip()
    {
        if (!master.GetBehaviorController().isNoDirectDmg)
            base.FlowTip();
    }

    protected override void Pulse() => DoDirectDamage(master, m_bleed, GetDamageType());
}
