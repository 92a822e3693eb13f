using System.Collections;

namespace Crownmere;

public enum BATTLE_STATE
{
    /// <summary>Loading; nobody moves yet.</summary>
    IDLE,
    START,

    /// <summary>Decided, or given up.</summary>
    END,
}

/// <summary>
/// The game while a battle runs. Two sides fight in ticks of fixed length until one is wiped out or the time is up. With
/// the same seed and the same inputs the same battle comes out.
/// </summary>
public partial class BattleState(string name, XSmartBehaviour owner) : GameState(name, owner), ILoadLevelCallback
{
    /// <summary>An hour. A battle without pictures must end some time, whatever its record says.</summary>
    const int MostTicks = 108000;

    protected XEventHandler? m_onOverCb;

    bool m_isCallbattleOverCb;

    /// <summary>How fast it goes on after a pause. Whatever lies over it meanwhile keeps its usual pace.</summary>
    float m_speed = 1;

    public BATTLE_STATE battleState { get; protected set; }

    public BattleContext? context { get; private set; }

    /// <summary>Seconds; 0 or less is no limit.</summary>
    public int maxBattleTime { get; protected set; }

    /// <summary>The side objects: the attacker's or the player's, and his opponent's.</summary>
    public GameObject m_aPlayer { get; protected set; } = null!;

    public GameObject m_bPlayer { get; protected set; } = null!;

    public FormationController aPlayerFormation { get; protected set; } = null!;

    public FormationController? bPlayerFormation { get; protected set; }

    /// <summary>Both null while the battle runs, and after one that was given up.</summary>
    public GameObject? m_winner { get; private set; }

    public GameObject? m_loser { get; private set; }

    public GameObject? winner => m_winner;

    /// <summary>Scratch values of this battle, such as the experience that the heroes had before it.</summary>
    public JsonTree battleTempData { get; } = [];

    /// <summary>Ticks since the battle began.</summary>
    public int tickCount { get; private set; }

    /// <summary>Whoever hasn't won by then has lost.</summary>
    public bool IsTimeUp => maxBattleTime > 0 && remainingBattleTime <= 0 || BattleMgr.isNoGraphics && tickCount >= MostTicks;

    public virtual bool isNeedRecord => true;

    /// <summary>The battle behind the city's screens, which has no beginning and no end for the player.</summary>
    protected bool isCity => name == GlobalManager.SN_CITY;

    static BattleTimeMgr Clock => GlobalManager.battleTimeMgr;

    static BattleUserInputMgr Inputs => BattleMgr.instance.battleUserInputMgr;

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        battleState = BATTLE_STATE.IDLE;
        if (isCity && cfg.GetBool("team_empty"))
            return;
        if (!isCity)
        {
            var hud = HudMgr.instance;
            (hud.xVpPercent, hud.yVpPercent, hud.xVpOffset, hud.yVpOffset) = (1, 1, 0, 0);
            hud.SetDepth(1);
            GlobalManager.mainCamera.gameObject.SetActive(true);
        }
        Clock.Init();
        BattleLocalUIDGenerator.Init();
        (m_isCallbattleOverCb, m_startOK, m_isWarned) = (false, false, false);
        (m_winner, m_loser, m_aPlayerCamp, m_bPlayerCamp) = (null, null, "", "");
        context = cfg.GetObject(BattleConst.BattleContextKey) as BattleContext;
        if (context is not null)
            Prepare(context);
    }

    public override void OnRenderFrameUpdate()
    {
        if (!m_startOK)
        {
            StepBossShow();
            return;
        }
        // A battle without pictures runs through at once.
        for (var ticks = Clock.GetNeedUpdateTimes(); ticks > 0 && battleState == BATTLE_STATE.START;)
        {
            if (!BattleMgr.isNoGraphics)
                ticks--;
            Tick();
        }
        CheckShowBossAppearPrompt();
    }

    public GameObject GetAPlayer() => m_aPlayer;

    public GameObject GetBPlayer() => m_bPlayer;

    /// <summary>Shows a battle on record, without deciding anything.</summary>
    public virtual bool IsPlayBackState() => false;

    public override bool CanTransferTo(string new_state, JsonTree ps)
    {
        if (!m_startOK)
            GlobalManager.Log("battlestate not state ok, want to transfer to:" + new_state);
        return m_startOK;
    }

    public override void Pause()
    {
        if (IsPause())
            return;
        base.Pause();
        (m_speed, Time.Scale) = (Time.Scale, 1);
        GlobalManager.Log("battle state: Pause" + Time.Frame);
        GlobalManager.battleEventService.FireEvent("battle_pause");
        BatteryMgr.instance.OnBattlePause();
    }

    public override void Resume()
    {
        if (!IsPause())
            return;
        GlobalManager.Log("battle state: Resume" + Time.Frame);
        BatteryMgr.instance.OnBattleResume();
        base.Resume();
        Time.Scale = m_speed;
        GlobalManager.battleEventService.FireEvent("battle_resume");
    }

    public override void OnFocusLost()
    {
        // A battle that waits for another screen goes on with that one, and a series needs nobody who looks.
        if (!isCity && !IsPause() && context?.is_auto_battle != true)
            UIBattlePause.Show();
    }

    public override void ReturnToLastUI() => CityMgr.instance.EnterCity();

    /// <summary>Creates both sides when the scene is there.</summary>
    public virtual IEnumerator StartLoad(string name, JsonTree ps)
    {
        yield break;
    }

    void Prepare(BattleContext battle)
    {
        (m_aPlayer, m_bPlayer) = (battle.aPlayer, battle.bPlayer);
        BattleMgr.instance.SetIsNoGraphics(battle.displayMode != BattleDisplayType.Normal);
        BattleMgr.instance.SetNoWinnerAni(battle.displayMode == BattleDisplayType.NoGraphicsNoWinnerAni);
        aPlayerFormation = m_aPlayer.CheckAddComponent<FormationController>();
        bPlayerFormation = m_bPlayer.CheckAddComponent<FormationController>();
        m_cameraSetting = [.. battle.cameraSetting];
        m_onOverCb = battle.onBattleOver;
        maxBattleTime = battle.maxBattleTime;
        if (battle.randomSeed != 0)
            GlobalManager.SetCombatRandomSeed(battle.randomSeed);
        else
            battle.randomSeed = GlobalManager.InitCombatRandomSeed();
        SpawnMgr.instance.Init();
    }

    void Tick()
    {
        Inputs.Update(Clock.m_frameCount, aPlayerFormation, bPlayerFormation);
        UpdateBattleTime();
        if (!IsPlayBackState() && IsTimeUp)
            MarkGameOver(m_bPlayer, m_aPlayer);
        BattleMgr.instance.BattleMainUpdate(Clock.m_frameCount);
        tickCount++;
        Clock.ManualUpdate();
        // A battle that was given up has no winner, and nobody to tell.
        if (battleState != BATTLE_STATE.END || m_isCallbattleOverCb || m_winner is null)
            return;
        m_isCallbattleOverCb = true;
        OnBattleOver(m_winner, m_loser!);
    }
}
