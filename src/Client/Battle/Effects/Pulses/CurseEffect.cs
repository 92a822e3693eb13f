/*
 * Each pulse takes a share of full hp, or deals ordinary effect damage if that share rounds to
 * less than 1.
 */
namespace Crownmere;

/// <summary>Hurts its unit several times, spread over its time.</summary>
public class CurseEffect(JsonTree prop) : PulseEffect(prop)
{
    protected override void Pulse()
    {
        var share = (int)MathF.Round(prop.GetFloat("percent") * master.GetCombatController().GetMaxHP());
        if (share >= 1)
            DoDirectDamage(master, share, GetDamageType());
        else
            DoEffectDamage(master, prop.GetFloat("depth", 1), GetDamageType(), ExtraDamage);
    }
}
