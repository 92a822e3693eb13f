namespace Crownmere;

/// <summary>
/// What lies over a battle: both sides and the time above, the player's heroes and the switches below. Whatever he does here is written
/// down for the next tick, so that a record of the battle does the same.
/// </summary>
public sealed partial class UICombatMain : XUI
{
    const int AdvancedArena = (int)BattleMgr.enPkType.AdvancedArena, TapsForRotation = 5;
    const float Quarter = -30;

    /// <summary>Taps on the hidden place that brings out the button to turn the screen.</summary>
    static int CLICK_COUNT;

    /// <summary>The player's units, as long as they are on the field.</summary>
    List<GameObject> m_heros = [];

    /// <summary>The kind of battle: the name of the game's state.</summary>
    string m_battleType = "";

    public UICombatMain() => (m_uiType, m_isNeedGoBack, m_waitInterval) = (UI_TYPE.FULL_SCREEN, true, 0.4f);

    static GameObject? Actor => GlobalManager.main_actor.Alive();

    static BattleState Battle => GlobalManager.currentBattleState!;

    static BattleUserInputMgr Inputs => BattleMgr.instance.battleUserInputMgr;

    static int Tick => GlobalManager.battleTimeMgr.m_frameCount;

    public override void OnStart()
    {
        base.OnStart();
        xSubObject("btn_show_screen_rotate").SetListener(_ => xSubObject("btn_screen_rotate")!.SetActive(++CLICK_COUNT >= TapsForRotation));
        xButton("btn_screen_rotate").SetListener(static _ => UIMgr.instance.SetScreenOrientation(!UIMgr.instance.IsLandscape));
        xSubObject("btn_screen_rotate")!.SetActive(CLICK_COUNT >= TapsForRotation);
        xButton("btn_rotate_camera").SetListener(static _ =>
            (GlobalManager.mainCamera.gameObject.GetCameraController()?.current_state as CameraFollowFormationState)?.TransformYaw(Quarter));
        xSubObject("TimeScale").SetListener(_ => NextSpeed());
        xButton("AutoBattle").SetListener(_ => SwitchAuto());
        xButton("PauseBtn").SetListener(static _ => UIBattlePause.Show());
        xButton("SkipBtn").SetListener(static _ => FeatureLinks.SkipArenaRounds());
        Actor?.GetGuideController()?.SetEventListener("hero", this, OnHeroNews);
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The battle clears its events at its end.
        GlobalManager.battleEventService.SetEventListener("freeze_combat_state_start", this, ActiveSkillStart);
        GlobalManager.battleEventService.SetEventListener("freeze_combat_state_end", this, ActiveSkillEnd);
        (m_heros, m_battleType, m_isPVPMode) = (Battle.aPlayerFormation.m_heros, Battle.name, false);
        InitUI();
        UpdateSkillBtn();
        UpdateTimeInfo();
        UpdateLevelInfo();
        if (m_battleType is GlobalManager.SN_ARENA or GlobalManager.SN_TEST_COMBAT or GlobalManager.SN_MAINLINE)
            DefenseTeamBtns();
        CheckShowAdvancedArenaTip();
    }

    /// <summary>Offers the hero whose skill is ready; asked for now and then, since it depends on much.</summary>
    public override void SmartUpdate()
    {
        foreach (var button in m_skillBtnList)
            if (button.m_heroObj.Alive() is { } hero)
                button.SetCanUseSkill(hero.GetActiveSkillController().IsCanUseActiveSkill());
    }

    /// <summary>The back key pauses; nobody leaves a battle by mistake.</summary>
    public override void OnEscape() => UIBattlePause.Show();

    static void ActiveSkillStart(XEvent e) => ScreenEffectManager.instance?.ShowScreenDimmed(true);

    static void ActiveSkillEnd(XEvent e) => ScreenEffectManager.instance?.ShowScreenDimmed(false);

    void InitUI()
    {
        InitSpeed();
        UpdateArenaInfo();
        InitAuto();
        xSubObject("SkipBtn")!.SetActive(Battle.context?.pkType == AdvancedArena);
        xWidget<UIGridEx>("gird_Container")!.Reposition();
    }

    void UpdateTimeInfo()
    {
        var hasEnd = Battle.maxBattleTime > 0;
        xSubObject("Time")!.SetActive(hasEnd);
        if (!hasEnd)
            return;
        var clock = xWidget<XBattleTimeCountDown>("MaxTime")!;
        clock.flash = true;
        clock.StartCountdown(XCountdown.MODE.M_S);
    }

    void UpdateLevelInfo()
    {
        var level = Battle.context?.level_id ?? "";
        xSubObject("LevelInfo")!.SetActive(level != "");
        if (level != "")
            xLabel("levelNum").SetText(Localization.Get("chapter_index", MainlineController.GetSortByBarrierId(level)));
    }

    static void CheckShowAdvancedArenaTip()
    {
        if (Battle.context?.pkType == AdvancedArena)
            UIMgr.instance.ShowMessage(Localization.Get("round" + FeatureLinks.ArenaRound()));
    }
}
