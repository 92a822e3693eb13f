namespace Crownmere;

/// <summary>Who strikes, heals or puts an effect on somebody, with which values and which skill. He may be gone when it lands.</summary>
public readonly record struct Striker()
{
    public GameObject? attacker { get; init; }

    public string attackerID { get; init; } = "";

    public string attackerUID { get; init; } = "";

    public int attackerLevel { get; init; }

    public JsonTree? attackerNcp { get; init; }

    public JsonTree? attackerNcp2 { get; init; }

    public JsonTree? attackerEcp { get; init; }

    public JsonTree? attackerEcpPercent { get; init; }

    public JsonTree? skillProp { get; init; }

    public string camp { get; init; } = "";

    /// <summary>A unit with its strength of this moment.</summary>
    public static Striker Of(GameObject unit, JsonTree skill)
    {
        var own = unit.GetPropController();
        return new()
        {
            attacker = unit,
            attackerID = own.GetString("id"),
            attackerUID = own.GetString("uid"),
            attackerLevel = own.GetInt("level"),
            attackerNcp = own.GetSubJsonTree("n_cp"),
            attackerNcp2 = own.GetSubJsonTree("n_cp_2"),
            attackerEcp = own.GetSubJsonTree("e_cp"),
            attackerEcpPercent = own.GetSubJsonTree("e_cp_p"),
            skillProp = skill,
            camp = own.GetString("camp"),
        };
    }

    /// <summary>The one who caused an effect, or a state that an effect has led to.</summary>
    public static Striker Behind(JsonTree effect) => new()
    {
        attacker = effect.GetGameObject("sender"),
        attackerID = effect.GetString("attacker_id"),
        attackerUID = effect.GetString("attacker_uid"),
        attackerLevel = effect.GetInt("attacker_level"),
        attackerNcp = effect.GetSubJsonTree("attacker_naked_ncp"),
        attackerNcp2 = effect.GetSubJsonTree("attacker_naked_ncp_2"),
        attackerEcp = effect.GetSubJsonTree("effect_ecp"),
        attackerEcpPercent = effect.GetSubJsonTree("effect_ecp_p"),
        skillProp = effect.GetSubJsonTree("skill_prop"),
        camp = effect.GetString("camp"),
    };

    /// <summary>Lets an effect know who causes it.</summary>
    public void Sign(JsonTree effect)
    {
        effect["sender"] = attacker;
        effect["attacker_id"] = attackerID;
        effect["attacker_uid"] = attackerUID;
        effect["attacker_level"] = attackerLevel;
        effect["attacker_naked_ncp"] = attackerNcp;
        effect["attacker_naked_ncp_2"] = attackerNcp2;
        effect["effect_ecp"] = attackerEcp;
        effect["effect_ecp_p"] = attackerEcpPercent;
        effect["skill_prop"] = skillProp;
        effect["camp"] = camp;
    }

    /// <summary>
    /// His own values, changed by his effects and by the skill, as a tree that the caller gives back with
    /// <see cref="JsonTree.FreeJsonTree"/>.
    /// </summary>
    public JsonTree SumValues()
    {
        var values = JsonTree.AllocateJsonTree();
        values.prototype = attackerNcp;
        var percent = JsonTree.AllocateJsonTree();
        Add(percent, skillProp?.GetSubJsonTree("e_cp_p"), mayFallBelowZero: true);
        Add(percent, attackerEcpPercent, mayFallBelowZero: true);
        values.AddByPercent(percent, true);
        JsonTree.FreeJsonTree(percent);
        Add(values, skillProp?.GetSubJsonTree("e_cp"));
        Add(values, attackerEcp);
        Add(values, attackerNcp2);
        return values;
    }

    static void Add(JsonTree sum, JsonTree? part, bool mayFallBelowZero = false)
    {
        if (part is not null)
            sum.AddNumberic(part, !mayFallBelowZero);
    }
}
