namespace Crownmere;

/// <summary>Kills its unit when its time is over; a captive also when nobody is left to fight him.</summary>
public sealed class DeathEffect(JsonTree prop) : XObjectEffect(prop)
{
    readonly float m_deathTime = GlobalManager.battleTimeMgr.m_currentTime + prop.GetFloat("keep_time");

    protected override void OnUpdate()
    {
        if (GetTime() >= m_deathTime || master.IsCaptive() && IsOldSideGone())
            master.Alive()?.GetBehaviorController().OnDeath(sender);
        else
            base.OnUpdate();
    }

    bool IsOldSideGone()
    {
        if (GlobalManager.currentBattleState is not { } battle)
            return false;
        var oldSide = master.GetCombatController().camp == battle.aPlayerCamp ? battle.bPlayerFormation : battle.aPlayerFormation;
        return oldSide is { Count: 0 };
    }
}
