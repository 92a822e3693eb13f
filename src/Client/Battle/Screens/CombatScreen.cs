namespace Crownmere;

/// <summary>
/// What lies over a battle, whether it is fought or shown again: both sides and the time above, the heroes of side A below, and a way to
/// pause and to look from elsewhere.
/// </summary>
public abstract partial class CombatScreen : XUI
{
    const int TapsForRotation = 5;
    const float Quarter = -30;

    /// <summary>Taps on the hidden place that brings out the button to turn the screen.</summary>
    static int CLICK_COUNT;

    /// <summary>Side A's units, as long as they are on the field.</summary>
    protected List<GameObject> m_heros = [];

    /// <summary>The kind of battle: the name of the game's state.</summary>
    protected string m_battleType = "";

    protected CombatScreen() => (m_uiType, m_isNeedGoBack) = (UI_TYPE.FULL_SCREEN, true);

    protected static GameObject? Actor => GlobalManager.main_actor.Alive();

    protected static BattleState Battle => GlobalManager.currentBattleState!;

    protected virtual string BattleType => Battle.name;

    protected virtual bool HasEnd => Battle.maxBattleTime > 0;

    public override void OnStart()
    {
        xSubObject("btn_show_screen_rotate").SetListener(_ =>
            xSubObject("btn_screen_rotate").SetActive(++CLICK_COUNT >= TapsForRotation));
        xButton("btn_screen_rotate").SetListener(static _ => UIMgr.instance.SetScreenOrientation(!UIMgr.instance.IsLandscape));
        xSubObject("btn_screen_rotate").SetActive(CLICK_COUNT >= TapsForRotation);
        xButton("btn_rotate_camera").SetListener(static _ => TurnCamera());
        xButton("PauseBtn").SetListener(static _ => UIBattlePause.Show());
    }

    public override void OnShow(XEvent e)
    {
        // The battle clears its events at its end.
        GlobalManager.battleEventService.SetEventListener("freeze_combat_state_start", this, ActiveSkillStart);
        GlobalManager.battleEventService.SetEventListener("freeze_combat_state_end", this, ActiveSkillEnd);
        GlobalManager.battleEventService.SetEventListener("battle_over", this, LeaveVictorAlone);
        ShowCommands(true);
        (m_heros, m_battleType, m_isPVPMode) = (Battle.aPlayerFormation.m_heros, BattleType, false);
        InitUI();
        UpdateSkillBtn();
        UpdateTimeInfo();
        if (m_battleType is GlobalManager.SN_ARENA or GlobalManager.SN_TEST_COMBAT or GlobalManager.SN_MAINLINE)
            DefenseTeamBtns();
    }

    public override void OnClose(XEvent e) => StandUpright();

    /// <summary>The back key pauses; nobody leaves a battle by mistake.</summary>
    public override void OnEscape() => UIBattlePause.Show();

    protected virtual void InitUI()
    {
        UpdateArenaInfo();
        xWidget<UIGridEx>("gird_Container").Reposition();
    }

    static void TurnCamera()
    {
        if (GlobalManager.mainCamera.gameObject.GetCameraController()?.current_state is CameraFollowFormationState view)
            view.TransformYaw(Quarter);
    }

    /// <summary>Only battles can be turned: other screens need the height.</summary>
    protected static void StandUpright()
    {
        if (!UIMgr.instance.IsLandscape)
            UIMgr.instance.SetScreenOrientation(true);
    }

    void LeaveVictorAlone(XEvent e)
    {
        ShowCommands(false);
        StandUpright();
    }

    /// <summary>Whatever the player could still do.</summary>
    void ShowCommands(bool isShown)
    {
        foreach (var part in (ReadOnlySpan<string>)["SkillBtnList", "gird_Container", "views", "foot"])
            xSubObject(part).SetActive(isShown);
    }

    static void ActiveSkillStart(XEvent e) => ScreenEffectManager.instance?.ShowScreenDimmed(true);

    static void ActiveSkillEnd(XEvent e) => ScreenEffectManager.instance?.ShowScreenDimmed(false);

    void UpdateTimeInfo()
    {
        xSubObject("Time").SetActive(HasEnd);
        if (!HasEnd)
            return;
        var clock = xWidget<XBattleTimeCountDown>("MaxTime");
        clock.flash = true;
        clock.StartCountdown(XCountdown.MODE.M_S);
    }
}
