namespace Crownmere;

/// <remarks>The decision, and what is left to do when the game goes on elsewhere.</remarks>
public partial class BattleState
{
    const string CombatScreen = "CombatUI", PlaybackScreen = "PlaybackCombatUI", PreviewScreen = "SkillPreviewCombatUI";

    /// <summary>What waits until the winners have cheered; null when nobody cheers.</summary>
    List<BattleResult>? m_afterCheers;

    /// <summary>Shows how a battle has ended when the winners have cheered; at once when nobody does.</summary>
    /// <param name="battle">That battle. The player may have left it meanwhile.</param>
    public static void AfterCheers(BattleContext? battle, BattleResult result)
    {
        result.Take?.Invoke();
        var present = GlobalManager.currentBattleState;
        if (present?.context == battle && present?.m_afterCheers is { } waiting)
            waiting.Add(result);
        else
            (present?.context == battle ? result.Show : result.Tell)?.Invoke();
    }

    public void MarkGameOver(GameObject winner, GameObject loser) =>
        (m_winner, m_loser, battleState) = (winner, loser, BATTLE_STATE.END);

    /// <summary>Ends the battle without a result.</summary>
    public virtual void ForceLeaveBattlefield() => battleState = BATTLE_STATE.END;

    public virtual void OnBattleOver(GameObject winner, GameObject loser)
    {
        battleState = BATTLE_STATE.END;
        // The skill that struck the last blow never ends, and the winners shall stand in the light.
        ScreenEffectManager.instance?.ShowScreenDimmed(false);
        UIMgr.instance.eventService.FireEvent("battle_over");
        GlobalManager.battleEventService.FireEvent("battle_over");
        GlobalManager.playbackRecorder.RecordBattleResule(winner, loser);
        if (name is GlobalManager.SN_CITY or GlobalManager.SN_EDITOR)
            return;
        GlobalManager.playbackRecorder.RecordPlayerData(m_aPlayer);
        GlobalManager.playbackRecorder.RecordPlayerData(m_bPlayer);
        CombatStatMgr.instance.SetCombatResult(winner == m_aPlayer, m_aPlayer, m_bPlayer);
    }

    /// <summary>Hears of the death of every unit; "gameObject" is the unit.</summary>
    public virtual void OnDie(XEvent e) { }

    public override void End()
    {
        var left = m_afterCheers ?? [];
        m_afterCheers = null;
        left.ForEach(static result => result.Tell?.Invoke());
        if (!isCity || m_aPlayer.IsAlive())
        {
            UIMgr.instance.CloseUI(CombatScreen);
            UIMgr.instance.CloseUI(PlaybackScreen);
            UIMgr.instance.CloseUI(PreviewScreen);
            if (GlobalManager.sceneRoot.IsAlive())
                ClearField();
        }
        base.End();
    }

    protected void BeginCheers() => m_afterCheers = [];

    protected void EndCheers()
    {
        var waiting = m_afterCheers ?? [];
        m_afterCheers = null;
        // The results are for reading.
        Time.Scale = 1;
        waiting.ForEach(static result => result.Show());
    }

    /// <summary>A side without anyone left has lost; when both fall at once, side A has.</summary>
    protected void CheckWipedOut()
    {
        if (battleState == BATTLE_STATE.END)
            return;
        if (aPlayerFormation.IsAllDead())
            MarkGameOver(m_bPlayer, m_aPlayer);
        else if (bPlayerFormation?.IsAllDead() == true)
            MarkGameOver(m_aPlayer, m_bPlayer);
    }

    void ClearField()
    {
        PathMotion.StopAll();
        DestroyAllCorpse();
        if (!IsPlayBackState())
            foreach (var unit in Units.ToList())
                if (!unit.IsDead())
                    unit.GetBehaviorController().GotoState("CombatOver");
        FxBuilder.instance.FreeAllFxEffect();
        foreach (var unit in World.FindTagged(GlobalManager.TAG_LOGIC_OBJECT).ToList())
            ObjectBuilder.DestroyXObject(unit);
        ClearHeroPropList();
        battleTempData.Clear();
        battleDebugInfo.Clear();
        BattleMgr.instance.Clear();
        AttackMgr.instance.ClearAllAttackObjects();
        aPlayerFormation.DestroyNow();
        bPlayerFormation?.DestroyNow();

        // The city's music goes on until the next place has loaded and brings its own.
        if (!isCity)
            GlobalManager.StopBackGroundMusic();
        GlobalManager.globalProperties.SetBool("show_grid", false, true);
        ScreenEffectManager.instance?.ShowScreenDimmed(false);
        SceneCamera.GotoState("Idle");
        GlobalManager.sceneRoot.DestroyNow();
        CombatStatMgr.instance.EndCombat(useBattleTime);
        if (GlobalManager.nextState?.name != GlobalManager.SN_PLAYBACK)
            GlobalManager.playbackRecorder.Clear();
        Time.Scale = 1;
        tickCount = 0;
        GlobalManager.battleEventService.ClearAllEvent();
        BatteryMgr.instance.OnBattleEnd();
    }
}
