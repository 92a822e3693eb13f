namespace Crownmere;

/// <remarks>The warning when a boss comes close, once in a battle.</remarks>
public partial class BattleState
{
    const double BossLookSeconds = 0.3;

    bool m_isWarned;
    double m_nextBossLook;

    /// <summary>Looks from time to time whether a boss has come near the foremost of the player's heroes.</summary>
    void CheckShowBossAppearPrompt()
    {
        if (m_isWarned || name != GlobalManager.SN_MAINLINE || BattleMgr.isNoGraphics || Time.RealNow < m_nextBossLook
            || ConfigManager.misc.GetInt("boss_appear_prompt_dict") is not (> 0 and var cells)) // sic
            return;
        m_nextBossLook = Time.RealNow + BossLookSeconds;
        if (aPlayerFormation.GetFrontHero() is not { } hero || bPlayerFormation is null)
            return;
        foreach (var unit in bPlayerFormation)
            if (GridManager.IsBoss(unit) && GridManager.instance.GetGridDistanceSquare(hero.Position, unit.Position) <= cells * cells)
            {
                m_isWarned = true;
                UIMgr.instance.ShowUI(UIBossAppearPrompt.Name);
                return;
            }
    }
}
