namespace Crownmere;

/// <summary>The working result of one hit. Effects on both units may change it before it lands, and must not keep it.</summary>
public sealed class DamageCalContext : IResetable
{
    static readonly SimplePool<DamageCalContext> s_pool = new();

    public int value { get; set; }

    /// <summary>The hp that the hit really took.</summary>
    public int final_dmg_hp { get; set; }

    public DMG_RESULT type { get; set; } = DMG_RESULT.NORMAL;

    public DAMAGE_TYPE damageType { get; set; } = DAMAGE_TYPE.NONE;

    public JsonTree? skillProp { get; set; }

    /// <inheritdoc cref="DamageContext.isBlow"/>
    public bool isBlow { get; set; }

    public static DamageCalContext Allocate() => s_pool.Allocate();

    public static void Free(DamageCalContext context) => s_pool.Free(context);

    public void Reset()
    {
        (value, final_dmg_hp) = (0, 0);
        (type, damageType, skillProp, isBlow) = (DMG_RESULT.NORMAL, DAMAGE_TYPE.NONE, null, false);
    }
}

/// <summary>The chance that a hit is critical, open to the effects of the struck unit.</summary>
public sealed class DamageCrit : IResetable
{
    static readonly SimplePool<DamageCrit> s_pool = new();

    public float crit { get; set; }

    public JsonTree? skillProp { get; set; }

    public static DamageCrit Allocate() => s_pool.Allocate();

    public static void Free(DamageCrit crit) => s_pool.Free(crit);

    public void Reset() => (crit, skillProp) = (0, null);
}

/// <summary>How a hit ended, for those who dealt it.</summary>
public readonly record struct DamageCalResult(int value, DMG_RESULT type, DAMAGE_TYPE damageType)
{
    /// <summary>A hit that was stopped without missing.</summary>
    public static readonly DamageCalResult EMPTY = new(0, DMG_RESULT.NORMAL, DAMAGE_TYPE.NONE);

    public DamageCalResult(DamageCalContext context) : this(context.value, context.type, context.damageType)
    {
    }
}
