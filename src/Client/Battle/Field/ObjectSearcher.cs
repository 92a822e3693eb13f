/*
 * Picks the units of a camp that stand in a box of cells, then orders them and cuts them to the
 * number wanted. FindXObjects runs these steps: GetCandidates chooses the lists, GetArea works out
 * the box, IsWanted tests each unit, and the ordering methods arrange what is left. The searches
 * by rectangle fill a FindParam and take the same path, while GetXXZZ stops once the box is known.
 */
namespace Crownmere;

/// <summary>Finds the units that a skill or an effect reaches, in the order in which it hits them.</summary>
public static partial class ObjectSearcher
{
    /// <summary>Columns to either side that cover any field.</summary>
    const int AllColumns = 100;

    public static List<GameObject> FindXObjects(FindParam p) => FindXObjects(p, out _);

    /// <summary>Also gives the searched cells, shrunk to the units found.</summary>
    public static List<GameObject> FindXObjects(FindParam p, out XXXZZ xxzz)
    {
        var candidates = GetCandidates(p.targetCamp, p.attackerCamp);
        var area = GetArea(p.distanceType, p.attackerPos, p.refPos, p.attackerCamp, candidates, p.near, p.far, p.self.Alive());
        // GetCandidates can return the battle's own list, and the steps below reorder and cut, so
        // they need a separate one.
        var found = new List<GameObject>();
        foreach (var unit in candidates)
            if (unit.IsAlive() && IsWanted(unit, p, area))
                found.Add(unit);

        if (found.Count > 1 && p.num != 0)
            Order(found, p, area.dir_z);
        // Comes after Order so that preference outranks the filter, and before the cut so that
        // preferred units survive it.
        if (p.priorityType != PRIORITY_TYPE.INVALID)
            MovePreferredToFront(found, p);
        // Leaves one unit whatever num is: index 2 of five, and also index 2 of four.
        if (p.filter == TARGET_FILTER_TYPE.MIDDLE && found.Count > 1)
            found = [found[found.Count / 2]];
        if (p.num != 0 && found.Count > p.num)
            found.RemoveRange(p.num, found.Count - p.num);
        // With nobody found the box to clip to isn't valid, and the whole searched area comes
        // back.
        xxzz = area.ClipTo(XXXZZ.Around(found));
        return found;
    }

    /// <summary>The units in a box around a place, in random order when a number of them is wanted.</summary>
    public static List<GameObject> FindXObjectsByRect(string attackerCamp, TARGET_CAMP targetCamp, Vector3 refPos, int width, int length,
        Predicate<GameObject>? pred, int num, GameObject? self) =>
        FindXObjectsByRect2(attackerCamp, targetCamp, refPos, width, length, pred, num, self, out _);

    public static List<GameObject> FindXObjectsByRect2(string attackerCamp, TARGET_CAMP targetCamp, Vector3 refPos, int width, int length,
        Predicate<GameObject>? pred, int num, GameObject? self, out XXXZZ xxzz)
    {
        // RECT reads near as the width and far as the length. With both positions the same, the
        // direction comes from self or the camp.
        var p = FindParam.Allocate();
        (p.attackerCamp, p.targetCamp, p.attackerPos, p.refPos) = (attackerCamp, targetCamp, refPos, refPos);
        (p.near, p.far, p.num, p.pred, p.self) = (width, length, num, pred, self);
        (p.includeSelf, p.distanceType) = (true, FindParam.DISTANCES_TYPE.RECT);
        var found = FindXObjects(p, out xxzz);
        FindParam.Free(p);
        return found;
    }

    /// <summary>Only the cells that a search would look at.</summary>
    public static void GetXXZZ(FindParam.DISTANCES_TYPE distanceType, Vector3 attackerPos, Vector3 refPos, string attackerCamp,
        TARGET_CAMP targetCamp, int near, int far, out XXXZZ xxzz) =>
        xxzz = GetArea(distanceType, attackerPos, refPos, attackerCamp, GetCandidates(targetCamp, attackerCamp), near, far, null);

    static List<GameObject> GetCandidates(TARGET_CAMP targetCamp, string attackerCamp)
    {
        var battle = GlobalManager.currentBattleState!;
        if (targetCamp == TARGET_CAMP.CORPSE)
            return battle.m_corpseList;
        var own = battle.aPlayerFormation.m_heros;
        var other = battle.bPlayerFormation?.m_heros ?? [];
        if (targetCamp == TARGET_CAMP.ENEMY_AND_SELF_TREAM)
            return [.. own, .. other];
        // Here own is the a-player's side, not the attacker's. A b-player attacker aiming at
        // MY_TREAM gives false == true, so other; aiming at the enemy gives false == false, so
        // own.
        return attackerCamp == battle.aPlayerCamp == (targetCamp == TARGET_CAMP.MY_TREAM) ? own : other;
    }

    static bool IsWanted(GameObject unit, FindParam p, XXXZZ area)
    {
        if (p.targetCamp != TARGET_CAMP.CORPSE && (!unit.IsTrackable() || (!p.includeSelf && unit == p.self)))
            return false;
        // A negative far switches the test by cells off.
        if (p.far >= 0)
        {
            GridManager.instance.GetGridXZ(unit, out var x, out var z);
            if (!area.IsIn(x, z))
                return false;
        }
        // Without a predicate the left side is null, which is not false, so the unit is accepted.
        return p.pred?.Invoke(unit) != false;
    }

    static XXXZZ GetArea(FindParam.DISTANCES_TYPE distanceType, Vector3 attackerPos, Vector3 refPos, string attackerCamp,
        List<GameObject> candidates, int near, int far, GameObject? self)
    {
        var at = GridManager.instance.GetGridPos(refPos);
        var dir = Math.Sign(at.z - GridManager.instance.GetGridPos(attackerPos).z);
        if (dir == 0)
            dir = self is null ? GlobalManager.GetCampAttackDirFactor(attackerCamp) : GridManager.instance.GetDirZFactor(self);

        var camp = XXXZZ.Around(candidates);
        // Halves are whole numbers: widths 2 and 3 both reach 1 column to each side, 3 columns in
        // all.
        if (distanceType == FindParam.DISTANCES_TYPE.RECT)
            return new XXXZZ(at.x - near / 2, at.z - far / 2, at.x + near / 2, at.z + far / 2, dir).ClipTo(camp);

        // Rows that would lie behind the last unit slide back towards the front.
        var depth = camp.IsValid() ? Math.Max(0, (dir > 0 ? camp.max_z - at.z : at.z - camp.min_z)) : 0;
        var last = Math.Clamp(far, 0, depth);
        // Keeps the band as deep as asked while there is room: near 2, far 4 and depth 3 give last
        // 3 and first 2 - 4 + 3 = 1.
        var first = Math.Clamp(near - far + last, 0, last);
        // Counts the same band from the last row instead: depth 5 with rows 0 to 1 becomes 4 to 5.
        if (distanceType == FindParam.DISTANCES_TYPE.REAR)
            (first, last) = (depth - last, depth - first);
        // With dir -1 a is the higher row, hence Min and Max below.
        var (a, b) = (at.z + dir * first, at.z + dir * last);
        return new XXXZZ(at.x - AllColumns, Math.Min(a, b), at.x + AllColumns, Math.Max(a, b), dir).ClipTo(camp);
    }
}
