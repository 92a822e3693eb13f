namespace Crownmere;

/// <summary>One hit on its way: from the values of both units to the hp that it takes.</summary>
public sealed partial class DamageObject : IResetable
{
    static readonly SimplePool<DamageObject> s_pool = new();

    public GameObject? source { get; private set; }

    public GameObject? target { get; private set; }

    public JsonTree? skillProp { get; private set; }

    public DAMAGE_TYPE dmg_type { get; private set; }

    public int skillLevel => skillProp?.GetInt("level", 1) ?? 1;

    public static DamageObject AllocateDamage(GameObject target, in DamageContext dmgCxt)
    {
        var damage = s_pool.Allocate();
        damage.Init(target, dmgCxt);
        return damage;
    }

    public static void FreeDamage(DamageObject dmg) => s_pool.Free(dmg);

    /// <summary>Skills of a mixed kind heal friends and hurt enemies.</summary>
    public static DAMAGE_TYPE GetFinalDamageType(DAMAGE_TYPE damageType, string atk_camp, string target_camp) => throw new NotImplementedException();

    public void Init(GameObject target, in DamageContext dmgCxt) => throw new NotImplementedException();

    public void Reset() => throw new NotImplementedException();

    /// <summary>Strikes. <paramref name="depth"/> scales the attack; a plain hit has 1.</summary>
    public DamageCalResult DoDamage(float depth) => throw new NotImplementedException();
}
