/*
 * Sends the unit towards its refTarget for keep_time while a damage_modify listener adds up
 * damage, then plays the attack and adds the sum to the damage of each enemy around. If refTarget
 * is lost during the run, the state ends without a blow; once Attack has begun, that no longer
 * matters. End undoes the armour, the start fx and the movement, however far the state got.
 */
namespace Crownmere;

/// <summary>The unit runs at its enemy, counts all the damage that it suffers, and gives it back in one great blow.</summary>
public sealed class XJingShiYiBangState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    /// <summary>The blow falls so many seconds before its animation ends.</summary>
    const float BlowBeforeEnd = 0.8f;

    bool m_isAbsorbing;
    int m_totalDamage;
    string m_fxUID = "";

    public override void Start(JsonTree cfg)
    {
        // Comes before the check for a target because End takes the armour off in either case, and
        // the two must balance.
        PutOnArmour();
        if (m_behaviorCtrl.refTarget is not { } target || target.IsNullOrDead())
        {
            Finish();
            return;
        }
        m_animCtrl.Play("Attack2_Run");
        m_movCtrl.MoveToFrontLine(target, target.GetPropController().GetInt("formation_row"), -1);
        m_fxUID = AddFx("start_fx_id");
        After(cfg.GetFloat("keep_time"), Attack);
    }

    public override void End()
    {
        TakeOffArmour();
        m_avatarCtrl.RemoveFX(m_fxUID);
        m_movCtrl.StopMove();
    }

    public override void OnSmartUpdate()
    {
        if (m_isAbsorbing && m_behaviorCtrl.refTarget.IsNullOrDead())
        {
            TellInVain();
            Finish();
        }
        else
            base.OnSmartUpdate();
    }

    public override bool IsCanUseActivateSkill() => false;

    /// <summary>Nothing throws the unit off its way, and every blow counts.</summary>
    void PutOnArmour()
    {
        (m_isAbsorbing, m_totalDamage, m_fxUID) = (true, 0, "");
        m_behaviorCtrl.AddBati();
        m_eventCtrl.SetEventListener("damage_modify", m_behaviorCtrl, OnDamage);
    }

    void TakeOffArmour()
    {
        m_behaviorCtrl.ReduceBati();
        m_eventCtrl.RemoveEventListener("damage_modify", m_behaviorCtrl, OnDamage);
    }

    /// <summary>
    /// Listens until End, so hits taken in the attack animation before the blow count too. An event
    /// without a DamageCalContext adds nothing.
    /// </summary>
    void OnDamage(XEvent e) => m_totalDamage += (e.ps.GetObject("damage_result") as DamageCalContext)?.value ?? 0;

    void Attack()
    {
        m_isAbsorbing = false;
        m_animCtrl.Play("Attack2_Attack");
        AddFx("fx_id");
        var end = Now + m_animCtrl.GetAnimationLength("Attack2_Attack");
        // With an animation of 2 seconds the blow falls after 1.2 and the state finishes after 2.
        At(end - BlowBeforeEnd, () =>
        {
            GiveBack();
            At(end, Finish);
        });
    }

    void GiveBack()
    {
        var enemies = FindEnemiesAround(Param.GetIntList("radius"), out var area);
        if (enemies.Count == 0)
            TellInVain();
        var center = GridManager.instance.ToWorldCoord(area.center);
        ShowFx(Param.GetString("complete_fx_id"), center);
        foreach (var enemy in enemies)
        {
            // The sum isn't shared out: after 300 damage, each of three enemies gets the full 300
            // as extra.
            DoDamage(enemy, Param.GetFloat("depth"), extra_dmg: m_totalDamage);
            AddAttachedEffects(enemy);
        }
        ShowFx(Param.GetString("hit_fx_id"), center);
    }
}
