/*
 * Maps each effect type name to a function that builds a new effect object from the tree
 * describing one effect. CreateEffect looks the name up here, but only after it has tried to give
 * the tree its config row as prototype and has checked that the master is alive, so no constructor
 * runs for a dead master. A name without an entry ends there in a logged error and null. The
 * methods after the table are callbacks that entries hand to their effects; they turn an on/off
 * switch into the matching call on one of the unit's controllers.
 */
namespace Crownmere;

/// <remarks>What the column "effect_type" of the table "effect" may say.</remarks>
public static partial class EffectBuilder
{
    /// <summary>
    /// Keys match exactly, case included. Entries are set by index, so of two with the same key the
    /// later silently wins instead of throwing. A new type also needs a row in "effect_buf_type":
    /// IsBufEffect and IsBatiImmunityEffect look there for every type but ObjectNumeric and
    /// Composite. Without it they log an error and answer false, so an invincible unit refuses the
    /// effect and super armour lets it through. EffectController searches for "NoMove" and "Vortex"
    /// by name; NoMove ignores its switch because UpdateNoMove looks afresh whether either still
    /// runs.
    /// </summary>
    static readonly Dictionary<string, Func<JsonTree, XEffect>> s_createFuncs = new()
    {
        ["Basic"] = ps => new XObjectEffect(ps),

        // Behaviour states of the same name.
        ["LeanBack"] = Behave,
        ["LeanBackAndDizzy"] = Behave,
        ["HitBack"] = Behave,
        ["Dizzy"] = Behave,
        ["Bounce"] = Behave,
        ["Frozen"] = Behave,
        ["Charge"] = Behave,
        ["Hidden"] = Behave,
        ["HitFly"] = Behave,
        ["Nightmare"] = Behave,
        ["TongXinYiTi"] = Behave,
        ["JingShiYiBang"] = Behave,
        ["CircleMove"] = Behave,
        ["YueLi"] = Behave,
        ["GoAndBackMove"] = Behave,
        ["ShunShenZhuaJi"] = Behave,
        ["JumpAndAttack"] = Behave,
        ["JumpToTarget"] = Behave,
        ["BlinkGoBack"] = Behave,

        // Conditions of the unit.
        ["Flag"] = ps => new FlagEffect(ps),
        ["Wudi"] = ps => new FlagEffect(ps, static (unit, on) => unit.GetBehaviorController().SetWudi(on)),
        ["Bati"] = ps => new FlagEffect(ps, static (unit, on) => SetBati(unit.GetBehaviorController(), on), isCounted: true),
        ["NoMove"] = ps => new FlagEffect(ps, static (unit, _) => unit.GetEffectController().UpdateNoMove()),
        ["NoMiss"] = ps => new FlagEffect(ps, static (unit, on) => unit.GetBehaviorController().SetNoMiss(on)),
        ["NoDmg"] = ps => new FlagEffect(ps, static (unit, on) => unit.GetBehaviorController().SetNoDamage(on)),
        ["NoDirectDmg"] = ps => new FlagEffect(ps, static (unit, on) => unit.GetBehaviorController().SetNoDirectDmg(on)),
        ["NoAutoRestoreHp"] = ps => new FlagEffect(ps),
        ["CanNotBeHeal"] = ps => new FlagEffect(ps, static (unit, on) => unit.GetPropController().SetBool("can_not_be_heal", on, true)),
        ["ForbidSkill"] = ps => new ForbidSkillEffect(ps, "skill_attr", ForbidAttribute),
        ["ForbidSkillType"] = ps => new ForbidSkillEffect(ps, "skill_type", ForbidType),

        // Numbers.
        ["ObjectNumeric"] = ps => new ObjectNumericEffect(ps),
        ["ObjectNumericBaseAttackerEffect"] = ps => new ObjectNumericEffect(ps, ofSender: true),
        ["AddSkillNumeric"] = ps => new AddSkillNumericEffect(ps),
        ["AddSkillPropNumeric"] = ps => new SkillPropNumberEffect(ps),
        ["ChangeSkillProp"] = ps => new ChangeSkillPropEffect(ps),
        ["StealNumeric"] = ps => new StealNumericEffect(ps),
        ["SkillCritical"] = ps => new SkillCriticalEffect(ps),
        ["Scale"] = ps => new ScaleEffect(ps),

        // What happens to hits.
        ["DamageDecrease"] = ps => new DamageDecreaseEffect(ps),
        ["DamagePercentDecrease"] = ps => new DamagePercentDecreaseEffect(ps),
        ["DunJi"] = ps => new DunJiEffect(ps),
        ["DamageMulti"] = ps => new DamageMultiEffect(ps),
        ["DamageToHp"] = ps => new DamageToHpEffect(ps),
        ["DamageTransfer"] = ps => new DamageTransferEffect(ps),
        ["Reflect"] = ps => new ReflectDamageEffect(ps),
        ["Thorn"] = ps => new ReflectAttack(ps),
        ["MoNengYongDong"] = ps => new MoNengYongDongEffect(ps),
        ["SuckBlood"] = ps => new SuckBloodEffect(ps),
        ["SuckBlood2"] = ps => new SuckBloodEffect(ps, ofSkill: true),
        ["DoWhenBeDamage"] = ps => new DoWhenBeDamageEffect(ps),
        ["MissTrigger"] = ps => new MissTriggerEffect(ps),

        // Blows and heals that last.
        ["Bleed"] = ps => new BleedEffect(ps),
        ["Curse"] = ps => new CurseEffect(ps),
        ["CurseSpread"] = ps => new CurseSpreadEffect(ps),
        ["Heal"] = ps => new HealEffect(ps),
        ["DamageGenerator"] = ps => new DamageGenerateEffect(ps),
        ["ColliderDamage"] = ps => new ColliderDamageEffect(ps),

        // Places.
        ["Move"] = ps => new MoveEffect(ps),
        ["Teleport"] = ps => new TeleportEffect(ps),
        ["TeleportBack"] = ps => new TeleportBackEffect(ps),
        ["Vortex"] = ps => new VortexEffect(ps),

        // What leads to other effects, to death and back.
        ["Composite"] = ps => new CompositeEffect(ps),
        ["Condition"] = ps => new ConditionEffect(ps),
        ["DoIfHasFlag"] = ps => new DoIfHasFlagEffect(ps),
        ["XiangZhan"] = ps => new XiangZhanEffect(ps),
        ["WeiHe"] = ps => new WeiHeEffect(ps),
        ["CastFxToSender"] = ps => new CastFxToSender(ps),
        ["Material"] = ps => new MaterialEffect(ps),
        ["Kill_Percent"] = ps => new KillPercentEffect(ps),
        ["Death"] = ps => new DeathEffect(ps),
        ["Reborn"] = ps => new RebornEffect(ps),

        // What only one hero can do.
        ["Diyuheiyan"] = ps => new DiyuheiyanEffect(ps),
        ["HouYiExChangeNuHuo"] = ps => new HouYiExChangeNuHuo(ps),
        ["HuZhu"] = ps => new HuZhuEffect(ps),
        ["MieShi"] = ps => new MieShiEffect(ps),
        ["QiShiErBian"] = ps => new QiShiErBianEffect(ps),
        ["TakeSoul"] = ps => new TakeSoulEffect(ps),
        ["WangShe"] = ps => new WangSheEffect(ps),
        ["XueJi"] = ps => new XueJiEffect(ps),
        ["ZhanShenZhiNu"] = ps => new ZhanShenZhiNuEffect(ps),
        ["ZhouYin"] = ps => new ZhouYinEffect(ps),
    };

    /// <summary>
    /// One class serves all these names and the key is not handed on, so BehavoirEffect can tell
    /// the states apart only by what the tree holds, such as its "effect_type".
    /// </summary>
    static XEffect Behave(JsonTree ps) => new BehavoirEffect(ps);

    /// <summary>
    /// BehaviorController takes super armour through a pair of methods instead of one setter, so
    /// the switch picks one of them. Bati is the only entry that passes isCounted.
    /// </summary>
    static void SetBati(BehaviorController unit, bool on)
    {
        if (on)
            unit.AddBati();
        else
            unit.ReduceBati();
    }

    /// <summary>
    /// Goes with the column "skill_attr". The number becomes the enum by a plain cast, so a value
    /// that SKILL_ATTRIBUTE does not define reaches CombatController unchanged instead of throwing
    /// here.
    /// </summary>
    static void ForbidAttribute(CombatController unit, int attribute, bool on)
    {
        if (on)
            unit.ForbidSkill((SKILL_ATTRIBUTE)attribute);
        else
            unit.UnForbidSkill((SKILL_ATTRIBUTE)attribute);
    }

    /// <summary>
    /// Goes with "skill_type". It has the same signature as ForbidAttribute, so the compiler would
    /// not notice if the two were swapped, yet the same number would then forbid other skills.
    /// </summary>
    static void ForbidType(CombatController unit, int type, bool on)
    {
        if (on)
            unit.ForbidSkillByType((SKILL_TYPE)type);
        else
            unit.UnForbidSkillByType((SKILL_TYPE)type);
    }
}
