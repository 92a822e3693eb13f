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

    /// <summary>Takes all from a unit that heals at this moment.</summary>
    public void Init(GameObject attacker, JsonTree? skillProp)
    {
        var unit = attacker.GetPropController();
        this = new()
        {
            attackerUID = unit.GetString("uid"),
            attacker = attacker,
            attackerLevel = unit.GetInt("level"),
            attackerNcp = unit.GetSubJsonTree("n_cp"),
            attackerNcp2 = unit.GetSubJsonTree("n_cp_2"),
            attackerEcp = unit.GetSubJsonTree("e_cp"),
            attackerEcpPercent = unit.GetSubJsonTree("e_cp_p"),
            skillProp = skillProp,
            camp = unit.GetString("camp"),
        };
    }
}
