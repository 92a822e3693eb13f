/*
 * Launches the skill's effects and chooses the blow when one reports a hit: around a point for a
 * skill that seeks a spot, else on the reported target if it lives, else on the whole target list.
 */
namespace Crownmere;

/// <summary>Strikes when a projectile arrives.</summary>
public sealed class FlyAttackController() : AttackController("fly")
{
    bool m_isLandMineLeft;

    protected override void StartAttack()
    {
        if (IsAttackerDead())
        {
            AttackEnd();
            return;
        }
        base.StartAttack();
        m_isLandMineLeft = false;
        PlayFx(on_fx_hit_target, null);
    }

    void on_fx_hit_target(XEvent e)
    {
        if (XSkillExecuteState.IsSkillFindSpot(Skill))
            DoExecuteAround(e.ps.GetObject("pos") is Vector3 pos ? pos : attackCxt.areaCenter);
        else if (e.ps.GetGameObject("target") is { } target && !target.IsNullOrDead())
            DoExecute(target);
        else
            DoExecute(attackCxt.targets);

        // Several hits can come from one attack; only the first leaves a mine.
        if (!m_isLandMineLeft)
            CreateLandMine();
        m_isLandMineLeft = true;
    }
}
