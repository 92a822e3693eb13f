namespace Crownmere;

/// <summary>One use of a skill, as handed to <see cref="AttackMgr"/>: who attacks whom and where, with which values.</summary>
public sealed record AttackContext
{
    public string attackerUID { get; init; } = "";

    public string attackerID { get; init; } = "";

    /// <summary>May die while the attack runs.</summary>
    public GameObject? attacker { get; init; }

    public int attackerLevel { get; init; }

    public JsonTree? attackerNakedNcp { get; init; }

    public JsonTree? attackerNakedNcp2 { get; init; }

    public JsonTree? effectEcp { get; init; }

    public JsonTree? effectEcpPercent { get; init; }

    public required JsonTree skillProp { get; init; }

    public DAMAGE_TYPE damageType { get; init; }

    public string camp { get; init; } = "";

    public List<GameObject> targets { get; init; } = [];

    public List<Vector3> spots { get; init; } = [];

    public Vector3 areaFront { get; init; }

    public Vector3 areaCenter { get; init; }

    public Vector3 areaFar { get; init; }

    /// <summary>The attacker as his blows, heals and effects know him.</summary>
    public Striker Striker => new()
    {
        attacker = attacker,
        attackerID = attackerID,
        attackerUID = attackerUID,
        attackerLevel = attackerLevel,
        attackerNcp = attackerNakedNcp,
        attackerNcp2 = attackerNakedNcp2,
        attackerEcp = effectEcp,
        attackerEcpPercent = effectEcpPercent,
        skillProp = skillProp,
        camp = camp,
    };
}
