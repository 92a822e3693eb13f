namespace Crownmere;

/// <summary>One hit on its way: from the values of both units to the hp that it takes.</summary>
public sealed partial class DamageObject : IResetable
{
    /// <summary>Smaller thefts of life show no text.</summary>
    const int LeastShownLife = 50;

    static readonly SimplePool<DamageObject> s_pool = new();

    DamageContext m_context = new();

    public GameObject? source => Striker.attacker;

    public GameObject target { get; private set; } = null!;

    public JsonTree? skillProp => Striker.skillProp;

    public DAMAGE_TYPE dmg_type => m_context.damageType;

    Striker Striker => m_context.Striker;

    /// <summary>A guard takes the blow for a friend, or a unit pays with it for its own strength.</summary>
    bool IsAmongFriends => Striker.camp == TargetCombat.camp;

    /// <summary>Who gains life and rage by the blow. Nobody does among friends, nor by a blow of his own that a mirror throws back.</summary>
    GameObject? Winner => IsAmongFriends || source == target || source.IsNullOrDead() ? null : source;

    CombatController TargetCombat => target.GetCombatController();

    public static DamageObject AllocateDamage(GameObject target, in DamageContext dmgCxt)
    {
        var damage = s_pool.Allocate();
        damage.Init(target, dmgCxt);
        return damage;
    }

    public static void FreeDamage(DamageObject dmg) => s_pool.Free(dmg);

    /// <summary>Skills of a mixed kind heal friends and hurt enemies.</summary>
    public static DAMAGE_TYPE GetFinalDamageType(DAMAGE_TYPE damageType, string atk_camp, string target_camp) => damageType switch
    {
        DAMAGE_TYPE.PHYSICAL_AND_HEAL or DAMAGE_TYPE.MAGICAL_AND_HEAL when atk_camp == target_camp => DAMAGE_TYPE.HEAL,
        DAMAGE_TYPE.PHYSICAL_AND_HEAL => DAMAGE_TYPE.PHYSICAL_ATTACK,
        DAMAGE_TYPE.MAGICAL_AND_HEAL => DAMAGE_TYPE.MAGICAL_ATTACK,
        _ => damageType,
    };

    /// <summary>A hit of an attack, whose damage is reckoned.</summary>
    public static DamageContext GetDamageContext(AttackContext attackCxt) => new()
    {
        Striker = attackCxt.Striker,
        damageType = attackCxt.damageType,
        directDmgValue = -1,
    };

    public void Init(GameObject target, in DamageContext dmgCxt) => (this.target, m_context) = (target, dmgCxt);

    public void Reset() => (target, m_context) = (null!, new());

    /// <summary>Strikes. <paramref name="depth"/> scales the attack; a plain hit has 1.</summary>
    public DamageCalResult DoDamage(float depth)
    {
        if (target.IsNullOrDead() || target.IsArtifact() || !GlobalManager.isBattleStart)
            return DamageCalResult.EMPTY;
        var behaviour = target.GetBehaviorController();
        if (behaviour.isWudi || behaviour.noDamage)
        {
            Tell(target, behaviour.isWudi ? "flow_wudi" : "flow_block_physical_dmg");
            return DamageCalResult.EMPTY;
        }

        var s_cp = Striker.SumValues();
        var t_cp = TargetCombat.GetCombatProps();
        var result = DamageCalResult.EMPTY;
        if (Calculate(s_cp, t_cp, depth) is { } hit)
        {
            result = Land(hit, s_cp, t_cp);
            DamageCalContext.Free(hit);
        }
        JsonTree.FreeJsonTree(s_cp);
        return result;
    }

    /// <summary>Lets the effects of both units change the hit, then takes the hp.</summary>
    DamageCalResult Land(DamageCalContext hit, JsonTree s_cp, JsonTree t_cp)
    {
        if (hit.type == DMG_RESULT.MISS)
        {
            Tell(target, "flow_miss");
            Fire(target, "dmg_miss", "attacker", source);
            return new(hit);
        }
        (hit.skillProp, hit.isBlow) = (skillProp, m_context.isBlow);
        var factor = Math.Max(1 + s_cp.GetFloat("dmg_incr") - t_cp.GetFloat("dmg_decr"), 0)
            + CalcPropAttackAddPercent(AttackerHeroID, target.GetPropController().GetString("id"));
        hit.value = (int)MathF.Round(factor * (hit.value + __CalElementAttack(s_cp, t_cp, AttackerHeroID)));

        Fire(target, "damage_modify", "damage_result", hit, "attacker", source);
        if (Winner is { } winner)
            Fire(winner, "do_damage_modify", "damage_result", hit);
        // An answer to this hit may have killed the target meanwhile, and nobody dies twice.
        if (hit.value < 1 || target.IsNullOrDead())
            return DamageCalResult.EMPTY;

        TargetCombat.BeHitRecoverRage(hit.value);
        target.GetBehaviorController().OnDamage(this);
        Fire(target, "be_damage", "attacker", source);
        var hp = TargetCombat.__DamageHP(hit);
        CombatStatMgr.instance.PushCombatDamage(
            IsAmongFriends ? null : Striker.attackerUID, target.GetPropController().GetString("uid"), hit.value);
        __DoBloodSucking(s_cp, t_cp, hit.value);
        GlobalManager.playbackRecorder.RecordDamage(target);
        if (hp == 0)
            OnTargetKilled();
        return new(hit);
    }

    void __DoBloodSucking(JsonTree s_cp, JsonTree t_cp, int dmg)
    {
        var rate = GetBloodAbsorbRate(Math.Max(s_cp.GetFloat("blood_absorb") - t_cp.GetFloat("re_blood"), 0));
        var life = (int)MathF.Round(rate * dmg);
        if (life < 1 || Winner is not { } winner)
            return;
        HealObject.GiveHp(Striker.attackerUID, winner, life);
        if (life >= LeastShownLife)
            Tell(winner, "flow_absorb_blood", $"+{life}");
    }

    void OnTargetKilled()
    {
        Winner?.GetCombatController().KillRecoverRage(target);
        target.GetBehaviorController().OnDeath(source);
    }

    static void Tell(GameObject unit, string tip, string text = "") => unit.GetAvatarController().FlowTextByID(tip, text);

    static void Fire(GameObject unit, string name, params ReadOnlySpan<object?> args)
    {
        var ps = JsonTree.Create(args);
        unit.GetEventController().FireEvent(name, ps);
        JsonTree.FreeJsonTree(ps);
    }
}
