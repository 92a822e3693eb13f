namespace Crownmere;

/// <remarks>Whom the unit fights.</remarks>
public sealed partial class BehaviorController
{
    GameObject? m_refTarget;

    /// <summary>The present target. Looks for another one first when that is gone, dead or out of reach.</summary>
    public GameObject? refTarget
    {
        get
        {
            if (m_refTarget.IsNullOrDead() || !m_refTarget.IsTrackable())
                RefreshEnemy(false);
            return m_refTarget;
        }
    }

    /// <summary>Chooses a target: the closest enemy in sight, or else that of an ally nearby.</summary>
    /// <param name="isForce">Also for a unit that doesn't look for enemies by itself.</param>
    public void RefreshEnemy(bool isForce)
    {
        if ((autoFindEnemy || isForce) && GlobalManager.currentBattleState is { } battle)
            m_refTarget = battle.FindClosestEnemy(gameObject, (int)alertRadius) ?? BorrowTarget(battle);
    }

    GameObject? BorrowTarget(BattleState battle)
    {
        if (callRadius <= 0 || battle.GetFormationController(gameObject) is not { } allies)
            return null;
        foreach (var ally in allies.m_heros)
            if (ally != gameObject && ally.Alive()?.GetBehaviorController()?.m_refTarget.Alive() is { } target
                && GridManager.instance.GetGridZDistance(gameObject.Position, ally.Position) < callRadius)
                return target;
        return null;
    }
}
