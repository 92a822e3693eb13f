/*
 * Runs a charge through the ChargeController, names it the closest enemy ahead anew on each render
 * frame, and strikes the enemies within the radius when it is over. The controller reports the end
 * to OnChargeOver, also when keep_time runs out and StopCharge is called. m_isCharging tells such
 * an end from a state that is broken off, which deals no damage.
 */
namespace Crownmere;

/// <summary>The unit charges at the closest enemy ahead and strikes all around it.</summary>
public sealed class XChargeState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    readonly ChargeController m_chargeCtrl = ctrl.gameObject.GetChargeController();
    bool m_isCharging;
    int m_farRows;

    public override void Start(JsonTree cfg)
    {
        m_isCharging = true;
        // The second number is the reach in rows: [2, 6] gives 6, a shorter list 0. FindTarget
        // reads it, so it is set before the charge starts.
        m_farRows = cfg.GetSubJsonTree("skill_prop")?.GetIntList("bvr_skill_distance") is [_, var far, ..] ? far : 0;
        m_chargeCtrl.Charge(FindTarget(), cfg.GetFloat("speed"), m_farRows, OnChargeOver);
        // Without an enemy ahead the unit would wait for one for ever.
        if (cfg.GetFloat("keep_time") is > 0 and var time)
            After(time, m_chargeCtrl.StopCharge);
    }

    public override void End()
    {
        // A stop calls back, so the charge counts as over before it.
        var isBroken = m_isCharging;
        m_isCharging = false;
        if (isBroken)
            m_chargeCtrl.StopCharge();
    }

    public override void OnRenderFrameUpdate() => m_chargeCtrl.UpdateTarget(FindTarget());

    public override bool IsCanUseActivateSkill() => false;

    /// <summary>
    /// A living refTarget is only the condition for searching; the unit returned is the closest
    /// enemy in the attack direction, which may be another one.
    /// </summary>
    GameObject? FindTarget()
    {
        if (m_behaviorCtrl.refTarget.IsNullOrDead())
            return null;
        var search = FindParam.Allocate();
        (search.refPos, search.attackerPos, search.self) = (gameObject.Position, gameObject.Position, gameObject);
        (search.attackerCamp, search.targetCamp) = (m_combatCtrl.camp, TARGET_CAMP.ENEMY);
        (search.near, search.far, search.num) = (1, m_farRows, 1);
        (search.filter, search.distanceType) = (TARGET_FILTER_TYPE.CLOSET, FindParam.DISTANCES_TYPE.DIRECTION);
        var found = ObjectSearcher.FindXObjects(search);
        FindParam.Free(search);
        return found is [var closest, ..] ? closest : null;
    }

    void OnChargeOver(XEvent e)
    {
        if (!m_isCharging)
            return;
        // Cleared before Finish, so that End doesn't stop a charge that is already over.
        m_isCharging = false;
        var skillID = Param.GetTree("skill_prop").GetString("id");
        var enemies = FindEnemiesAround(Param.GetIntList("radius"), out _);
        if (enemies.Count == 0)
            TellInVain();
        foreach (var enemy in enemies)
        {
            if (!enemy.IsNullOrDead())
                enemy.GetAvatarController().AddFX(gameObject, Param.GetString("hit_fx_id"), skillID);
            DoDamage(enemy, Param.GetFloat("depth", 1));
            AddAttachedEffects(enemy);
        }
        Finish();
    }
}
