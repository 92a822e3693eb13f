namespace Crownmere;

/// <summary>The root of the game: its shared services, its player and its log.</summary>
public sealed partial class GlobalManager : XSmartBehaviour
{
    public const string TAG_LOGIC_OBJECT = "XObject";
    public const string TAG_CORPSE = "Corpse";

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
}
