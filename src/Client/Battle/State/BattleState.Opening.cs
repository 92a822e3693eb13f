using System.Collections;

namespace Crownmere;

/// <remarks>The beginning: the entrance of a boss, the camera, and the first tick.</remarks>
public partial class BattleState
{
    /// <summary>Rows of the table "scene_camera".</summary>
    List<string> m_cameraSetting = [];

    /// <summary>A boss makes his entrance.</summary>
    public bool m_isOnBossShow { get; private set; }

    public GameObject? m_bossShowMonster { get; private set; }

    /// <summary>Both sides are in place: the battle begins, in a level after the entrance of its boss.</summary>
    public virtual void LateStart()
    {
        if (FindShowingBoss() is { } boss)
            BossShow(boss, StartBattle);
        else
            StartBattle();
    }

    public void StartBattle() => Attempt(Begin);

    public virtual void SetBattleCamera()
    {
        var (from, to) = (m_cameraSetting, name) switch
        {
            ([var only], _) => ("", only),
            ([var first, var second, ..], _) => (first, second),
            (_, GlobalManager.SN_ARENA or GlobalManager.SN_AUTO_COMBAT or GlobalManager.SN_TEST_COMBAT) => ("arena_side", "arena_side"),
            _ => ("back", "side"),
        };
        SceneCamera.GotoState("FormationFollow",
            JsonTree.Create("from", ConfigManager.GetConfig("scene_camera", from), "to", ConfigManager.GetConfig("scene_camera", to)));
    }

    public void BossShow(GameObject boss, StdCallbackFunc cb)
    {
        (m_isOnBossShow, m_bossShowMonster) = (true, boss);
        aPlayerFormation.GotoState("Idle");
        bPlayerFormation?.GotoState("Idle");
        Time.Scale = GameValue.Time_Scale_1;
        var monster = boss.GetPropController();
        var clip = monster.GetString("timeline_animation");
        boss.GetAnimationController().Play(clip, JsonTree.Create("sound", $"{monster.GetString("res_path")}_s_{clip}"));
        boss.GetAnimationController().PlayQueue("Idle");
        ShowOthers(false);
        UIMgr.instance.HideAllUI();
        SceneCamera.GotoState("BossShow", JsonTree.Create("cb", (CsCallbackFunc)(_ =>
        {
            // The way from the first view to the second is behind the camera now.
            if (m_cameraSetting.Count == 2)
                m_cameraSetting[0] = m_cameraSetting[1];
            m_isOnBossShow = false;
            ShowOthers(true);
            Clock.Init();
            cb();
        }), "timelineName", monster.GetString("timeline"), "boss", boss));
    }

    protected static CameraController SceneCamera => GlobalManager.mainCamera.gameObject.CheckAddComponent<CameraController>();

    protected IEnumerator OnSceneReady(string name, JsonTree ps)
    {
        // His entrance is seen from its beginning, on ground that is painted.
        while (FindShowingBoss() is not null && UICloudLoading.IsViewCovered)
            yield return null;
        Attempt(LateStart);
        yield break;
    }

    /// <summary>A battle that can't start is left for the city.</summary>
    void Attempt(Action step)
    {
        try
        {
            step();
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex);
            if (!isCity)
                CityMgr.instance.StartRoutine(CityMgr.instance.EnterCityAsync(JsonTree.Create("force", true)));
        }
    }

    void Begin()
    {
        CombatFreezeManager.instance.Init();
        BatteryMgr.instance.OnBattleStart();
        if (isCity)
            maxBattleTime = int.MaxValue;
        else
        {
            SetBattleCamera();
            GlobalManager.PlayBackGroundMusic(context?.bgmName ?? "");
        }
        GlobalManager.globalProperties.SetBool("show_grid", true, true);
        InitBattleTime();
        Inputs.Init(context?.userInput);
        Time.Scale = 1;
        if (GlobalManager.main_actor is { } player && !isCity)
        {
            battleTempData.SetInt("lord_exp", player.GetPropController().GetInt("lord.exp"));
            Inputs.SetBattleTimeScale(Clock.m_frameCount, GameValue.Time_Scale_1);
        }
        aPlayerFormation.GotoState("Alert");
        bPlayerFormation?.GotoState("Alert");
        (m_isOnBossShow, battleState) = (false, BATTLE_STATE.START);
        AddCombatEffect();
        Resume();
        GlobalManager.battleEventService.FireEvent("battle_start");
        TellGuide();
        if (!isCity)
        {
            ResumeAuotBattleSetting(name);
            // Replays begin with automatic skills, unless they are told.
            if (!IsTeamAutoUseActiveSkill())
                Inputs.SetAutoUseActiveSkill(Clock.m_frameCount, false);
            ShowCombatScreen();
        }
        m_startOK = true;
        GlobalManager.Log("battle state all ready" + name);
        // There is nothing to miss of a battle without pictures.
        if (GlobalManager.instance.isAway && !BattleMgr.isNoGraphics)
            OnFocusLost();
    }

    /// <summary>Lets every unit take on what it has from the start: its lasting skills, full health and its first rage.</summary>
    void AddCombatEffect()
    {
        if (name == GlobalManager.SN_PLAYBACK)
            return;
        aPlayerFormation.StartStateSkillObj();
        bPlayerFormation?.StartStateSkillObj();
        // Twice, since what one unit takes on may add to others.
        for (var i = 0; i < 2; i++)
            foreach (var unit in Units)
                unit.GetEffectController().OnLogicFrameUpdate();
        foreach (var unit in Units)
        {
            unit.GetCombatController().RestoreHP(true);
            unit.GetCombatController().ResetRage(true);
        }
    }

    void TellGuide()
    {
        // Battles are fought again without a player.
        if (GlobalManager.main_actor is null)
            return;
        if (m_statePs?.GetSubJsonTree("level_info") is { } level)
            GuideManager.Tell("EnterBattle",
                JsonTree.Create("0", level.GetInt("pk_type"), "1", level.GetString("level_id")).ToString());
        else if (name is not (GlobalManager.SN_TEST_COMBAT or GlobalManager.SN_PLAYBACK_GENERAL))
            GuideManager.Tell("EnterBattle", "");
    }

    void ShowCombatScreen() => UIMgr.instance.ShowUI(name switch
    {
        GlobalManager.SN_SKILL => PreviewScreen,
        GlobalManager.SN_PLAYBACK_GENERAL or GlobalManager.SN_TEST_COMBAT => PlaybackScreen,
        _ => CombatScreen,
    }, m_statePs);

    /// <summary>The boss enters alone: the camera goes back to where the others stand.</summary>
    void ShowOthers(bool shown)
    {
        foreach (var unit in Units)
            if (unit != m_bossShowMonster)
                unit.GetAvatarController().SetVisible(shown);
    }

    GameObject? FindShowingBoss()
    {
        if (name != GlobalManager.SN_MAINLINE || BattleMgr.isNoGraphics)
            return null;
        foreach (var unit in bPlayerFormation!)
            if (unit.GetPropController().GetString("timeline") != "")
                return unit;
        return null;
    }

    /// <summary>Nothing ticks yet, but the boss moves.</summary>
    void StepBossShow()
    {
        if (!m_isOnBossShow || m_bossShowMonster.Alive() is not { } boss)
            return;
        boss.GetAnimationController().ManualUpdate();
        boss.GetAnimationController().ManualLateUpdate();
        Clock.ManualUpdate();
    }
}
