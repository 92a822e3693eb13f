/*
 * Puts found units into the order in which they are hit, working on the given list in place. Order
 * shuffles them, brings the best one to the front, or sorts them all; the last two rely on
 * Compare. MovePreferredToFront lifts units with a wanted effect or hero type above that order, so
 * it has to run after Order. Cutting the list to the number wanted is left to the caller.
 */
namespace Crownmere;

/// <remarks>Whom to hit first.</remarks>
public static partial class ObjectSearcher
{
    static void Order(List<GameObject> units, FindParam p, int dir_z)
    {
        if (p.filter == TARGET_FILTER_TYPE.RANDOM)
        {
            XUtil.ShuffleDefinite(units);
            return;
        }
        var at = GridManager.instance.GetGridPos(p.refPos);
        try
        {
            // For one unit a single pass is enough, as the rest are cut off later. MIDDLE needs
            // the full order, since the caller picks by position.
            if (p.num == 1 && p.filter != TARGET_FILTER_TYPE.MIDDLE)
                MoveFirstToFront(units, p.filter, at, dir_z);
            else
                XUtil.SortStable(units, (a, b) => Compare(a, b, p.filter, at, dir_z));
        }
        catch (Exception ex)
        {
            // Corpses, for one, have no values to compare. They are hit as they lie.
            GlobalManager.LogException(ex);
        }
    }

    static void MoveFirstToFront(List<GameObject> units, TARGET_FILTER_TYPE filter, XGridPos at, int dir_z)
    {
        var best = 0;
        // Only a strictly better unit replaces the best, so the first of equals wins, as in the
        // stable sort: with MIN_HP and 50, 30, 30 best stays at 1.
        for (var i = 1; i < units.Count; i++)
            if (Compare(units[best], units[i], filter, at, dir_z) > 0)
                best = i;
        MoveToFront(units, best);
    }

    /// <summary>Puts preferred units first, the last of them at the very front.</summary>
    static void MovePreferredToFront(List<GameObject> units, FindParam p)
    {
        // Moving unit i shifts only those before it, so the loop skips none. A, B, C, D with C and
        // D preferred becomes D, C, A, B.
        for (var i = 1; i < units.Count; i++)
            if (IsPreferred(units[i], p))
                MoveToFront(units, i);
    }

    /// <summary>
    /// A unit without an effect controller isn't preferred, as null &gt; 0 is false.
    /// </summary>
    static bool IsPreferred(GameObject unit, FindParam p) => p.priorityType switch
    {
        PRIORITY_TYPE.EFFECT_ID => unit.GetEffectController()?.GetEffectCount(p.priorityParams) > 0,
        PRIORITY_TYPE.HERO_TYPE => unit.GetPropController().GetString("hero_type") == p.priorityParams,
        _ => false,
    };

    static void MoveToFront(List<GameObject> units, int i)
    {
        var unit = units[i];
        units.RemoveAt(i);
        units.Insert(0, unit);
    }

    /// <summary>Below 0 when a comes first, above 0 when b does.</summary>
    static int Compare(GameObject a, GameObject b, TARGET_FILTER_TYPE filter, XGridPos at, int dir_z) => filter switch
    {
        TARGET_FILTER_TYPE.CLOSET or TARGET_FILTER_TYPE.MIDDLE => Distance(a, at).CompareTo(Distance(b, at)),
        TARGET_FILTER_TYPE.FARTHEST => Distance(b, at).CompareTo(Distance(a, at)),
        TARGET_FILTER_TYPE.TREAM_ATTACKER_DIR_MAX_Z => dir_z * (Row(b) - Row(a)),
        TARGET_FILTER_TYPE.MAX_HP => Hp(b).CompareTo(Hp(a)),
        TARGET_FILTER_TYPE.MIN_HP => Hp(a).CompareTo(Hp(b)),
        TARGET_FILTER_TYPE.MAX_MAX_HP => MaxHp(b).CompareTo(MaxHp(a)),
        TARGET_FILTER_TYPE.MIN_MAX_HP => MaxHp(a).CompareTo(MaxHp(b)),
        TARGET_FILTER_TYPE.MAX_HP_PERCENT => HpShare(b).CompareTo(HpShare(a)),
        TARGET_FILTER_TYPE.MIN_HP_PERCENT => HpShare(a).CompareTo(HpShare(b)),
        TARGET_FILTER_TYPE.MAX_ATTACK => More(b, a, "attack"),
        TARGET_FILTER_TYPE.MAX_PHYSICAL_DEFENSE => More(b, a, "physical_defense"),
        TARGET_FILTER_TYPE.MIN_PHYSICAL_DEFENSE => More(a, b, "physical_defense"),
        TARGET_FILTER_TYPE.MAX_MAGICAL_DEFENSE => More(b, a, "magical_defense"),
        TARGET_FILTER_TYPE.MIN_MAGICAL_DEFENSE => More(a, b, "magical_defense"),
        _ => 0,
    };

    /// <summary>Rows count before columns.</summary>
    static (int, int) Distance(GameObject unit, XGridPos at)
    {
        // Pairs compare by their first part, so a unit at (0, 5) is nearer than one at (1, 0).
        GridManager.instance.GetGridXZ(unit, out var x, out var z);
        return (Math.Abs(z - at.z), Math.Abs(x - at.x));
    }

    /// <summary>
    /// Compare multiplies the difference by dir_z: with -1, rows 2 and 5 give -1 * (5 - 2) = -3,
    /// and row 2 goes first.
    /// </summary>
    static int Row(GameObject unit) => GridManager.instance.GetGridPos(unit.Position).z;

    static int Hp(GameObject unit) => unit.GetCombatController().GetHP();

    static int MaxHp(GameObject unit) => unit.GetCombatController().GetMaxHP();

    /// <summary>
    /// The cast has to come before the division, which in whole numbers would turn 30 of 40 into 0
    /// instead of 0.75.
    /// </summary>
    static float HpShare(GameObject unit) => (float)Hp(unit) / MaxHp(unit);

    /// <summary>By how many whole points one unit's value is above another's.</summary>
    static int More(GameObject a, GameObject b, string value) => (int)(Value(a, value) - Value(b, value));

    static float Value(GameObject unit, string value) => unit.GetCombatController().GetCombatProps().GetFloat(value);
}
