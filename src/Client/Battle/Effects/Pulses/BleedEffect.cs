namespace Crownmere;

/// <summary>Takes a share of its unit's full hp at intervals, until the unit is healed of it or dead.</summary>
public sealed class BleedEffect(JsonTree prop) : PulseEffect(prop, prop.GetFloat("interval"))
{
    int m_bleed;

    protected override void OnStart()
    {
        base.OnStart();
        WaitForNextPulse();
        m_bleed = (int)MathF.Round(prop.GetFloat("percent", 1) * master.GetCombatController().GetMaxHP());
    }

    protected override void Pulse() => DoDirectDamage(master, m_bleed, GetDamageType());
}
