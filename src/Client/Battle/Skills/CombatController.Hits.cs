namespace Crownmere;

/// <remarks>Blows and heals that reach the unit.</remarks>
public sealed partial class CombatController
{
    /// <summary>Strikes a unit once; <paramref name="depth"/> scales the blow.</summary>
    public static DamageCalResult DoDamage(GameObject? target, in DamageContext dmgCxt, float depth) => throw new NotImplementedException();

    public static HealObject? DoHeal(GameObject? target, in HealContext healCxt, float depth) => throw new NotImplementedException();

    public static HealObject? DoHeal(HealObject heal, float depth) => throw new NotImplementedException();

    /// <summary>Takes the damage of a settled hit from the hp and returns what is left.</summary>
    public int __DamageHP(DamageCalContext r) => throw new NotImplementedException();
}
