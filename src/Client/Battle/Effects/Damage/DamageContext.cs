namespace Crownmere;

/// <summary>Who strikes, with which values and which skill: all that is known about a hit before it lands.</summary>
public record struct DamageContext()
{
    public string attackerUID { get; set; } = "";

    /// <summary>The attacking unit, which may be gone when the hit lands.</summary>
    public GameObject? attacker { get; set; }

    public int attackerLevel { get; set; }

    public JsonTree? attackerNcp { get; set; }

    public JsonTree? attackerNcp2 { get; set; }

    public JsonTree? attackerEcp { get; set; }

    public JsonTree? attackerEcpPercent { get; set; }

    public JsonTree? skillProp { get; set; }

    public DAMAGE_TYPE damageType { get; set; }

    public string camp { get; set; } = "";

    /// <summary>A fixed damage. From 1 on it takes the place of the reckoned one.</summary>
    public int directDmgValue { get; set; }

    /// <summary>Damage added before anything multiplies it.</summary>
    public int addDmgValue { get; set; }
}
