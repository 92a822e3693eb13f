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
public readonly record struct SkillFindTargetsResult(Vector3 areaFront, Vector3 areaCenter, Vector3 areaFar, bool error)
{
    public static readonly SkillFindTargetsResult Failed = new(default, default, default, error: true);
}

/// <remarks>The search for a skill's targets.</remarks>
public sealed partial class XSkillExecuteState
{
    static readonly FindParam s_findParam = new();

    /// <summary>Whom, or which spots, a unit would hit with a skill aimed at a point.</summary>
    public static SkillFindTargetsResult FindTarget(
        GameObject gameObject, Vector3 refPos, JsonTree skillProp, out List<GameObject> targets, out List<Vector3> spots)
    {
        var pos = gameObject.Position;
        var direction = skillProp.GetBool("rear_to_front") ? FindParam.DISTANCES_TYPE.REAR : FindParam.DISTANCES_TYPE.DIRECTION;
        XXXZZ area;
        FillSearch(gameObject, refPos, skillProp);
        (targets, spots) = ([], []);
        switch (skillProp.GetEnum<TARGET_TYPE>("target_type"))
        {
            case TARGET_TYPE.MYSELF:
                targets.Add(gameObject);
                spots.Add(pos);
                return new(pos, pos, pos, error: false);

            case TARGET_TYPE.RANDOM_SPOT_AROUND_MYSELF:
                var cell = GridManager.instance.FindEmptyGridNearby(gameObject);
                if (cell == -1)
                    return SkillFindTargetsResult.Failed;
                spots.Add(GridManager.instance.GetGridCenter(cell));
                return default;

            case TARGET_TYPE.SPOT_FRONT:
                ObjectSearcher.GetXXZZ(direction, pos, refPos, s_findParam.attackerCamp, s_findParam.targetCamp,
                    s_findParam.near, s_findParam.far, out area);
                break;

            case TARGET_TYPE.RANGE_BASE_ON_TARGET:
                s_findParam.distanceType = direction;
                targets = ObjectSearcher.FindXObjects(s_findParam, out area);
                break;

            case TARGET_TYPE.RANGE_BASE_ON_MYSELF:
                (s_findParam.refPos, s_findParam.distanceType) = (pos, direction);
                targets = ObjectSearcher.FindXObjects(s_findParam, out area);
                break;

            case TARGET_TYPE.RANGE_AROUND_MYSELF:
                (s_findParam.refPos, s_findParam.distanceType) = (pos, FindParam.DISTANCES_TYPE.RECT);
                if (skillProp.GetIntList("target_type_params") is [var width, var length])
                    (s_findParam.near, s_findParam.far) = (width, length);
                targets = ObjectSearcher.FindXObjects(s_findParam, out area);
                break;

            case var unknown:
                GlobalManager.LogError($"unknow target_type:{unknown} skillID:{skillProp.GetString("id")}");
                return SkillFindTargetsResult.Failed;
        }
        var grid = GridManager.instance;
        spots.Add(grid.ToWorldCoord(area.center));
        return new(grid.ToWorldCoord(area.front), spots[0], grid.ToWorldCoord(area.rear), error: false);
    }

    /// <summary>
    /// Lets a skill turn to another place, unless that lies behind its unit or out of its reach, which a long way uses up.
    /// </summary>
    /// <param name="attackerPos">Where the unit stands.</param>
    /// <param name="formationRow">How many rows it keeps from its enemy.</param>
    /// <param name="oldRefPos">The place that the skill was aimed at.</param>
    /// <param name="newRefPos">The new place; the old one when the skill can't turn.</param>
    /// <param name="skillRange">The reach in rows.</param>
    public static void WrapRefPos(Vector3 attackerPos, int formationRow, Vector3 oldRefPos, ref Vector3 newRefPos, ref int skillRange)
    {
        var (before, now) = (Rows(oldRefPos), Rows(newRefPos));
        if (before == now)
            return;
        var way = Math.Abs(now);
        if (before * now < 0 || way > Math.Abs(before) && way > formationRow + skillRange)
            newRefPos = oldRefPos;
        else if (way > Math.Abs(before) && way > formationRow)
            skillRange += formationRow - way;

        int Rows(Vector3 pos)
        {
            GridManager.instance.GetGridXZ(pos, out _, out var row);
            GridManager.instance.GetGridXZ(attackerPos, out _, out var own);
            return row - own;
        }
    }

    /// <summary>The skill aims at points of the ground, not at one unit.</summary>
    public static bool IsSkillFindSpot(JsonTree skillProp) =>
        skillProp.GetIntList("small_target_range").Count == 2 || skillProp.GetIntList("landmine_range").Count == 2;

    /// <summary>Whether a skill may find nobody though there is an enemy: one for other friends, or for the fallen.</summary>
    public static bool NeedsSearch(JsonTree skillProp) => skillProp.GetEnum<TARGET_CAMP>("target_camp") switch
    {
        TARGET_CAMP.CORPSE => true,
        TARGET_CAMP.MY_TREAM => !skillProp.GetBool("is_include_self"),
        _ => false,
    };

    /// <summary>Whether a search has led to something. One for units names the middle of its area also when nobody is there.</summary>
    public static bool HasFound(JsonTree skillProp, List<GameObject> targets, List<Vector3> spots) => targets.Count > 0 || spots.Count > 0
        && skillProp.GetEnum<TARGET_TYPE>("target_type") is TARGET_TYPE.SPOT_FRONT or TARGET_TYPE.RANDOM_SPOT_AROUND_MYSELF;

    /// <summary>The units around a point where something of the skill lands.</summary>
    public static List<GameObject> FindTargetInSmallRange(JsonTree skillProp, string attackCamp, Vector3 ref_pos)
    {
        var (width, length) = skillProp.GetIntList("small_target_range") is [var w, var l] ? (w, l) : (1, 1);
        return ObjectSearcher.FindXObjectsByRect(attackCamp, skillProp.GetEnum<TARGET_CAMP>("small_target_range_camp"), ref_pos,
            width, length, null, skillProp.GetInt("small_target_range_count"), null);
    }

    static void FillSearch(GameObject unit, Vector3 refPos, JsonTree skillProp)
    {
        var p = s_findParam;
        p.Reset();
        (p.near, p.far) = skillProp.GetIntList("target_range") is [var near, var far] ? (near, far) : (0, -1);
        (p.self, p.attackerPos, p.refPos) = (unit, unit.Position, refPos);
        p.attackerCamp = unit.GetCombatController().camp;
        p.includeSelf = skillProp.GetBool("is_include_self");
        p.num = skillProp.GetInt("target_count");
        p.targetCamp = skillProp.GetEnum<TARGET_CAMP>("target_camp");
        p.filter = skillProp.GetEnum<TARGET_FILTER_TYPE>("target_filter_type");
        p.priorityType = skillProp.GetEnum<PRIORITY_TYPE>("priority_type");
        p.priorityParams = skillProp.GetString("priority_params");
    }
}
