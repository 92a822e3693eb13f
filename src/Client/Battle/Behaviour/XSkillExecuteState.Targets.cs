namespace Crownmere;

/// <summary>Where a skill looks for its targets.</summary>
public enum TARGET_TYPE
{
    RANGE_BASE_ON_TARGET = 1,
    RANGE_BASE_ON_MYSELF = 2,
    MYSELF = 3,
    SPOT_FRONT = 6,
    RANDOM_SPOT_AROUND_MYSELF = 7,
    RANGE_AROUND_MYSELF = 8,
}

/// <summary>The area that a skill's search covered: its cell nearest the attacker, its middle and its far end.</summary>
/// <param name="error">The skill can't be used now.</param>
public readonly record struct SkillFindTargetsResult(Vector3 areaFront, Vector3 areaCenter, Vector3 areaFar, bool error);

/// <remarks>The search for a skill's targets.</remarks>
public sealed partial class XSkillExecuteState
{
    /// <summary>Whom, or which spots, a unit would hit with a skill aimed at a point.</summary>
    public static SkillFindTargetsResult FindTarget(
        GameObject gameObject, Vector3 refPos, JsonTree skillProp, out List<GameObject> targets, out List<Vector3> spots) =>
        throw new NotImplementedException();

    /// <summary>The skill aims at points of the ground, not at one unit.</summary>
    public static bool IsSkillFindSpot(JsonTree skillProp) =>
        skillProp.GetIntList("small_target_range").Count == 2 || skillProp.GetIntList("landmine_range").Count == 2;

    /// <summary>The units around a point where something of the skill lands.</summary>
    public static List<GameObject> FindTargetInSmallRange(JsonTree skillProp, string attackCamp, Vector3 ref_pos) =>
        throw new NotImplementedException();
}
