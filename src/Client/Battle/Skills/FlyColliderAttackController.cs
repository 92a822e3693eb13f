/*
 * Launches effects that strike units of the wanted camp on touch, through on_fx_hit_target, and
 * passes Explode as the second callback, which spreads further effects around a point.
 */
namespace Crownmere;

/// <summary>Strikes whom its projectile touches on the way, and may burst at the end of it.</summary>
public sealed class FlyColliderAttackController() : AttackController("fly_collider")
{
    protected override void StartAttack()
    {
        if (IsAttackerDead())
            return;
        base.StartAttack();
        PlayFx(on_fx_hit_target, Explode);
    }

    void on_fx_hit_target(XEvent e)
    {
        if (e.ps.GetGameObject("target") is not { } target)
            return;
        var isFriend = target.GetCombatController().camp == attackCxt.camp;
        // A "target_camp" other than ENEMY or MY_TREAM lets a touched unit of either side be
        // struck.
        var isMeant = Skill.GetEnum<TARGET_CAMP>("target_camp") switch
        {
            TARGET_CAMP.ENEMY => !isFriend,
            TARGET_CAMP.MY_TREAM => isFriend,
            _ => true,
        };
        if (isMeant)
            DoExecute(target);
    }

    void Explode(XEvent e)
    {
        var effects = Skill.GetStringList("small_target_effect_ids");
        // Without effect ids or a reported position there is no burst.
        if (effects.Count == 0 || e.ps.GetObject("pos") is not Vector3 pos)
            return;
        foreach (var target in XSkillExecuteState.FindTargetInSmallRange(Skill, attackCxt.camp, pos))
            foreach (var effect in effects)
                AddEffect(target, effect);
    }
}
