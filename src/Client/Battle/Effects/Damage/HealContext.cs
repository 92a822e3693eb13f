namespace Crownmere;

/// <summary>Who heals, with which values and which skill.</summary>
public record struct HealContext()
{
    public string attackerUID { get; set; } = "";

    public GameObject? attacker { get; set; }

    public int attackerLevel { get; set; }

    public JsonTree? attackerNcp { get; set; }

    public JsonTree? attackerNcp2 { get; set; }

    public JsonTree? attackerEcp { get; set; }

    public JsonTree? attackerEcpPercent { get; set; }

    public JsonTree? skillProp { get; set; }

    public string camp { get; set; } = "";

    /// <summary>A fixed heal. From 1 on it takes the place of the reckoned one.</summary>
    public int directHealValue { get; set; }

    /// <summary>A heal by the unit that could strike this blow instead.</summary>
    public static HealContext From(in DamageContext blow) => new()
    {
        attackerUID = blow.attackerUID,
        attacker = blow.attacker,
        attackerLevel = blow.attackerLevel,
        attackerNcp = blow.attackerNcp,
        attackerNcp2 = blow.attackerNcp2,
        attackerEcp = blow.attackerEcp,
        attackerEcpPercent = blow.attackerEcpPercent,
        skillProp = blow.skillProp,
        camp = blow.camp,
    };
}
