namespace Crownmere;

/// <summary>The root of the game: its shared services, its player and its log.</summary>
public sealed partial class GlobalManager : XSmartBehaviour
{
    public const string TAG_LOGIC_OBJECT = "XObject";
    public const string TAG_CORPSE = "Corpse", TAG_TRIGGER_OBJECT = "Trigger", TAG_TERRAIN = "Terrain", TAG_RTT = "RTT", TAG_UI = "UI";
    public const string LAYER_HIDE_UI = "HIDE_UI", DEFAULT_UI_NAME = "MainCityUI";
    public const string HERO_CONFIG_NAME = "hero", MONSTER_CONFIG_NAME = "monster";
    public const string ThemeAtlas = nameof(ThemeAtlas), InterestingPuzzleAtlas = nameof(InterestingPuzzleAtlas);
    public const float MAX_RANK = 11;
    public const int MAX_LEVEL = 100;

    static GameObject? s_mainActor;

    /// <summary>The player's object with all feature controllers. Each log-in makes a new one.</summary>
    public static GameObject main_actor
    {
        get => s_mainActor.Alive()!;
        set => s_mainActor = value;
    }

    /// <summary>News for all who care.</summary>
    public static EventController eventService { get; set; } = null!;

    /// <summary>News of the running battle, delivered with its ticks.</summary>
    public static EventController battleEventService { get; set; } = null!;

    public static BattleTimeMgr battleTimeMgr { get; } = new();

    /// <summary>Properties of the game that belong to no player.</summary>
    public static PropController globalProperties { get; set; } = null!;

    public static GuideManager guideMgr => GuideManager.instance;

    public static GameObject root { get; set; } = null!;

    public static GameObject uiRoot { get; set; } = null!;

    public static GameObject sceneRoot { get; set; } = null!;

    /// <summary>The player asked before the log-in to change over to another account.</summary>
    public static bool openSwitch { get; set; }

    public static GameObject pool_node { get; set; } = null!;

    /// <summary>Seconds after which unused pooled objects may go.</summary>
    public static int defaultCacheClearInterval { get; set; } = 180;

    public static DateTime serverUTCTime => TimeMgr.instance.serverUTCTime;

    public static DateTime serverLocalTime => TimeMgr.instance.GetServerLocalTime();

    /// <summary>When today's counts of the game began or will begin.</summary>
    public static DateTime todayResetTime => XDateEx.GetSpecifiedHourTime(6, 0);

    public static string GetString(params string[]? arr) => string.Concat(arr ?? []);
}
