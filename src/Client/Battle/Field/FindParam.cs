namespace Crownmere;

/// <summary>Among which units a search looks.</summary>
public enum TARGET_CAMP
{
    ENEMY,
    MY_TREAM, // sic
    ENEMY_AND_SELF_TREAM,
    CORPSE,
}

/// <summary>Which of the found units come first.</summary>
public enum TARGET_FILTER_TYPE
{
    RANDOM = 0,
    CLOSET = 1, // sic
    FARTHEST = 2,
    MAX_HP = 3,
    MIN_HP = 4,
    MAX_MAX_HP = 7,
    MIN_MAX_HP = 8,
    MAX_ATTACK = 9,
    MAX_HP_PERCENT = 10,
    MIN_HP_PERCENT = 11,
    /// <summary>The farthest along the attack.</summary>
    TREAM_ATTACKER_DIR_MAX_Z = 12,
    MAX_PHYSICAL_DEFENSE = 13,
    MIN_PHYSICAL_DEFENSE = 14,
    MAX_MAGICAL_DEFENSE = 15,
    MIN_MAGICAL_DEFENSE = 16,
    /// <summary>Only the one in the middle, counted from the nearest.</summary>
    MIDDLE = 17,
}

/// <summary>Units that are hit before all others.</summary>
public enum PRIORITY_TYPE
{
    INVALID,
    EFFECT_ID,
    HERO_TYPE,
}

/// <summary>What a search for units is told. Take one with <see cref="Allocate"/> and give it back with <see cref="Free"/>.</summary>
public sealed class FindParam : IResetable
{
    static readonly SimplePool<FindParam> s_pool = new();

    public FindParam() => Reset();

    public enum DISTANCES_TYPE
    {
        /// <summary>Rows near to far, counted from the reference place along the attack.</summary>
        DIRECTION,
        /// <summary>Rows near to far, counted from the last row of the targets towards the attacker.</summary>
        REAR,
        /// <summary>A box around the reference place, near wide and far long.</summary>
        RECT,
    }

    public Vector3 attackerPos { get; set; }

    public Vector3 refPos { get; set; }

    public int near { get; set; }

    /// <summary>Below 0 places don't matter.</summary>
    public int far { get; set; }

    /// <summary>How many units are wanted; 0 for all, in no particular order.</summary>
    public int num { get; set; }

    public GameObject? self { get; set; }

    public string attackerCamp { get; set; } = "";

    public TARGET_CAMP targetCamp { get; set; }

    public TARGET_FILTER_TYPE filter { get; set; }

    public bool includeSelf { get; set; }

    public Predicate<GameObject>? pred { get; set; }

    public DISTANCES_TYPE distanceType { get; set; }

    public PRIORITY_TYPE priorityType { get; set; }

    /// <summary>The effect id or hero type that <see cref="priorityType"/> asks for.</summary>
    public string priorityParams { get; set; } = "";

    public static FindParam Allocate() => s_pool.Allocate();

    /// <summary>Takes the record back; the caller must not touch it any more.</summary>
    public static void Free(FindParam p) => s_pool.Free(p);

    public void Reset()
    {
        (attackerPos, refPos, near, far, num) = (Vector3.Zero, Vector3.Zero, 0, -1, 0);
        (self, attackerCamp, targetCamp, filter, includeSelf) = (null, "", TARGET_CAMP.ENEMY, TARGET_FILTER_TYPE.RANDOM, false);
        (pred, distanceType, priorityType, priorityParams) = (null, DISTANCES_TYPE.DIRECTION, PRIORITY_TYPE.INVALID, "");
    }
}
