namespace Crownmere;

/// <summary>One use of a skill, as handed to <see cref="AttackMgr"/>: who attacks whom and where, with which values.</summary>
public sealed record AttackContext
{
    public Striker Striker { get; init; } = new();

    /// <summary>May die while the attack runs.</summary>
    public GameObject? attacker => Striker.attacker;

    public JsonTree skillProp => Striker.skillProp ?? JsonTree.Empty;

    public string camp => Striker.camp;

    public DAMAGE_TYPE damageType { get; init; }

    public List<GameObject> targets { get; init; } = [];

    public List<Vector3> spots { get; init; } = [];

    public Vector3 areaFront { get; init; }

    public Vector3 areaCenter { get; init; }

    public Vector3 areaFar { get; init; }
}
