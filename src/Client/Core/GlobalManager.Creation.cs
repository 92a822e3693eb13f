namespace Crownmere;

/// <remarks>How the game comes to life: states, then managers, then the first state.</remarks>
public sealed partial class GlobalManager
{
    public static GlobalManager instance { get; private set; } = null!;

    /// <summary>Where the bridges to shops and accounts of other firms live.</summary>
    public static GameObject sdk_node => root.CheckCreateChildObject("Sdk");

    public static GameObject Scene2DRoot => root.CheckCreateChildObject("Bg2D");

    /// <summary>Starts the game in the scene that <see cref="StartScene"/> has built.</summary>
    public static void Begin()
    {
        BringToLife();
        GotoState(SN_UPDATE);
    }

    /// <summary>Brings all managers to life. Nothing happens yet: that takes a state.</summary>
    public static void BringToLife() => new GameObject(nameof(GlobalManager)) { Persistent = true }.AddComponent<GlobalManager>();

    protected override void Awake()
    {
        instance = this;
        m_isQuiting = false;
        Time.Scale = 1;
        xRandom.InitSeed();
        Log("Qandle start..." + Time.Frame);
        Log(DebugInfo.GetHostInfo());
        defaultCacheClearInterval = CacheClearInterval(Device.Megabytes);
        Log(" def cache clear interval " + defaultCacheClearInterval);

        foreach (var state in CreateStates())
            m_fsm.AddState(state);
        m_fsm.SetDefaultState(SN_UPDATE);
        AddManagers();
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        try
        {
            m_fsm.OnSmartUpdate();
        }
        catch (Exception ex)
        {
            // A failure here must not switch off the root of all.
            LogException(ex);
        }
    }

    public override void OnLogicFrameUpdate() => m_fsm.OnLogicFrameUpdate();

    public override void OnRenderFrameUpdate() => m_fsm.OnRenderFrameUpdate();

    /// <summary>The object at a path from the top; what is missing on the way is made.</summary>
    public static GameObject? CheckCreateGameObject(string path)
    {
        GameObject? at = null;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            at = (at is null ? World.Find("/" + name) : at.Find(name)) ?? new GameObject(name, at);
        return at;
    }

    public static GameObject? FindObject(string path) => World.Find(path);

    /// <summary>Seconds that unused things stay on a device with so much memory.</summary>
    public static int CacheClearInterval(int megabytes)
    {
        var steps = Math.Min((megabytes - 512) >> 9, 10);
        return megabytes < 1024 ? 30 : Math.Min(30 + 10 * steps * steps, 180);
    }

    /// <summary>What has to wait for tables and texts; runs in each start-up.</summary>
    public static System.Collections.IEnumerator LateInit()
    {
        LocalizationMgr.LateStart();
        UIOpenRecordMgr.instance.Init();
        BatteryMgr.instance.LateInit();
        SettingMgr.Start();
        yield return null;
    }

    GameState[] CreateStates() =>
    [
        new UpdateState(SN_UPDATE, this), new PuxUserPlatformLoginState(SN_PLATFORM_LOGIN, this),
        new NewbieGuideState(SN_ROLE_CREATE, this),
        new CityState(SN_CITY, this), new RegionSelectState(SN_REGION_SELECT, this), new GeneralBattleState(SN_ARENA, this),
        new GeneralBattleState(SN_MAINLINE, this), new GeneralBattleState(SN_TEST_COMBAT, this), new PlayBackBattleState(SN_PLAYBACK, this),
        new GeneralBattleState(SN_PLAYBACK_GENERAL, this), new SkillBattleState(SN_SKILL, this),
    ];

    /// <summary>Brings all managers to life in their order.</summary>
    void AddManagers()
    {
        ThreadManager.Initialize();
        Add(root, typeof(ObjectBuilder), typeof(HttpController), typeof(PropController), typeof(AssetBundleManager),
            typeof(ResourceManager), typeof(SoldierkManager), typeof(TimeMgr), typeof(ConfigManager), typeof(ConfigBytesMgr),
            typeof(CombatFreezeManager), typeof(BattleMgr), typeof(MainlineBattleMgr), typeof(ArenaBattleMgr), typeof(ScreenEffectManager),
            typeof(AttackMgr), typeof(FxBuilder), typeof(LoadingMgr), typeof(GuideManager), typeof(CityMgr), typeof(TipManager),
            typeof(BatteryMgr), typeof(AccountMgr), typeof(ScreenshotsManager), typeof(TimerMgr), typeof(UIShowQueueMgr),
            typeof(ZemBridge));
        eventService = gameObject.AddComponent<EventController>();
        eventService.isAutoUpdate = true;
        battleEventService = gameObject.AddComponent<EventController>();
        Add(gameObject, typeof(GridManager), typeof(ResourceObjectPool), typeof(EmptyObjectPool), typeof(UIObjectPool));
        Add(mainCamera.gameObject, typeof(CameraController));
        Add(root, typeof(PlaybackRecorder), typeof(PlaybackRunner));
        Add(gameObject, typeof(UIMgr), typeof(NetworkCheckMgr));

        globalProperties = root.GetPropController();
        http = root.GetComponent<HttpController>()!;
        requestMgr = root.GetComponent<ZemBridge>()!;
        ConfigManager.AddPreloadScriptNames(["world_map", "ancient_monster", "effect_flow_tip", "script_fix"]);
    }

    static void Add(GameObject to, params ReadOnlySpan<Type> managers)
    {
        foreach (var type in managers)
            if (to.GetComponent(type) is null)
                to.AddComponent(type);
    }
}
