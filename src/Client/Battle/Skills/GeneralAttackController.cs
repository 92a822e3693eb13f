/*
 * Plays its effects without callbacks and deals the blow in the same call, either around spots or
 * on the target list.
 */
namespace Crownmere;

/// <summary>Strikes at once; its visual effects are only seen.</summary>
public sealed class GeneralAttackController() : AttackController("general")
{
    protected override void StartAttack()
    {
        base.StartAttack();
        PlayFx(null, null);
        if (XSkillExecuteState.IsSkillFindSpot(Skill))
            StrikeSpots();
        else
            DoExecute(attackCxt.targets);
        CreateLandMine();
    }

    void StrikeSpots()
    {
        foreach (var target in attackCxt.targets)
        {
            if (!target.IsAlive())
                continue;
            DoExecuteAround(target.GetPosition());
            // Done after the blow, which needs the corpse's position; the target is checked again
            // because the blow may have changed it.
            if (target.IsAlive() && target.IsCorpse())
                GlobalManager.currentBattleState?.DestroyCorpse(target);
        }
        foreach (var spot in attackCxt.spots)
            DoExecuteAround(spot);
    }
}
