namespace Crownmere;

/// <remarks>What an attack does to the units it strikes.</remarks>
public abstract partial class AttackController
{
    /// <summary>Strikes or heals one unit, at once or at the skill's times, and puts the skill's effects on it.</summary>
    protected void DoExecute(GameObject? target)
    {
        if (target.IsNullOrDead())
            return;
        try
        {
            AddTargetEffects(target);
            var type = DamageObject.GetFinalDamageType(attackCxt.damageType, attackCxt.camp, target.GetPropController().GetString("camp"));
            if (type == DAMAGE_TYPE.HEAL)
            {
                var heal = new HealObject(target, HealObject.GetHealContext(attackCxt));
                AtHitTimes(target, depth => CombatController.DoHeal(heal, depth));
            }
            else if (type is DAMAGE_TYPE.PHYSICAL_ATTACK or DAMAGE_TYPE.MAGICAL_ATTACK)
                AtHitTimes(target, depth => CombatController.DoDamage(target, DamageObject.GetDamageContext(attackCxt), depth));
        }
        catch (Exception ex)
        {
            // One broken skill must not stop the battle.
            GlobalManager.LogError($"skill id:{Skill.GetString("id")} {ex}");
        }
    }

    protected void DoExecute(List<GameObject> targets)
    {
        foreach (var target in targets)
            DoExecute(target);
    }

    /// <summary>Strikes all units around a point where something of the skill lands.</summary>
    protected void DoExecuteAround(Vector3 pos) => DoExecute(XSkillExecuteState.FindTargetInSmallRange(Skill, attackCxt.camp, pos));

    /// <summary>Puts an effect on a unit in the attacker's name. The dead get none.</summary>
    protected void AddEffect(GameObject? target, string effectID) =>
        EffectBuilder.AddXObjectEffect(attackCxt.attacker, target, attackCxt, effectID);

    /// <summary>Leaves what the skill summons at its first spot, if it summons something.</summary>
    protected void CreateLandMine()
    {
        var monster = Skill.GetString("summon_monster_id");
        if (monster == "")
            return;
        var pos = attackCxt.spots is [var spot, ..] ? spot : attackCxt.areaCenter;
        DelayCall(Skill.GetFloat("summon_delay"), _ =>
        {
            if (IsAttackerDead() || CreateSummonMonster(attackCxt.attacker!, Skill, pos, monster) is not { } unit)
                return;
            var battle = GlobalManager.currentBattleState!;
            battle.GetMasterPlayer(attackCxt.attacker!).GetFormationController().AddHero(unit);
            unit.GetEventController().SetEventListener("die", unit.GetPropController(), battle.OnDie);
        });
    }

    void AtHitTimes(GameObject target, Action<float> strike)
    {
        var times = Skill.GetFloatList("execute_begin_time");
        var depths = Skill.GetFloatList("execute_depth");
        for (var i = 0; i < (times.Count > 0 ? times : depths).Count; i++)
        {
            var depth = depths[i];
            DelayCall(times.Count > 0 ? times[i] : 0, _ =>
            {
                m_hasArrived |= !target.IsNullOrDead();
                strike(depth);
            });
        }
    }

    void AddTargetEffects(GameObject target)
    {
        foreach (var entry in Skill.GetEntries("target_effect"))
        {
            var id = entry.GetString("id");
            if (ConfigManager.GetConfig("effect", id) is null)
            {
                GlobalManager.LogError("effect config error" + id);
                return;
            }
            DelayCall(entry.GetFloat("begin_time"), _ => AddEffect(target, id));
        }
    }
}
