namespace Crownmere;

/// <summary>
/// What the player knows of the world: what stands around the place he looks at and whose land it is, the marches, the wonders, and the
/// other realms.
/// </summary>
public sealed partial class WorldController : XActorBehaviour
{
    /// <summary>The end of a skin that never ends.</summary>
    const string ForEver = "1945413375";

    const int EmpireMap = 4;

    /// <summary>Seconds that the button to renew a march held up in battle rests.</summary>
    public const int WaitMarchHaltRefTime = 60;

    /// <summary>In kingdoms from the second number on, a small wonder that opens so many days from now isn't shown yet.</summary>
    public const int WonderHideDay = 10, WonderHideSever = 58; // sic

    /// <summary>The size of a castle's picture from each level on. Beyond the last one it looks as at first.</summary>
    static readonly (int Level, int Size)[] s_castles = [(90, 1), (80, 7), (70, 6), (60, 5), (30, 4), (20, 3), (10, 2), (int.MinValue, 1)];

    ZemSocketController? Socket => gameObject.GetComponent<ZemSocketController>();

    /// <summary>Seconds that a march may be held up in battle at its goal.</summary>
    public static int WaitMarchHaltTime => ConfigManager.rules.GetInt("bug_time", 300);

    /// <summary>The player is in another kingdom than his lord, and so is the map that he sees.</summary>
    public bool IsAbroad => gameObject.GetZemPropController().isCrossServer;

    public override void OnStart()
    {
        if (gameObject.GetComponent<ZemMsgDispatch>() is not { } dispatch)
            return;
        ListenToCells(dispatch);
        ListenToNews(dispatch);
        ListenToMarches(dispatch);
        ListenToRallies(dispatch);
        ListenToEmbassy(dispatch);
        ListenToBuildings(dispatch);
        Player.SetPropertyChangeEventListener(SeasonsPath, this, _ => InitAncientHistoryTimeListData());
        InitAncientHistoryTimeListData();
        StartSmartUpdate();
    }

    public override void SmartUpdate() => AskAgain();

    /// <summary>Whether the kingdoms of a map stay out of the lists.</summary>
    public static bool HideInServer(int map_id) => map_id == EmpireMap;

    /// <param name="serverData">A kingdom's record in the list of servers.</param>
    /// <param name="checkTestServer">Hides those too that are open for tests only.</param>
    public static bool HideInServer(JsonTree serverData, bool checkTestServer) =>
        serverData.GetInt("earth_hide") is not 0 and var shown && shown != serverData.GetInt("kid")
        || HideInServer(serverData.GetInt("map_id"))
        || checkTestServer && serverData.GetInt("open") == MoveRules.ForTests;

    /// <summary>The picture of a castle on the map.</summary>
    public static int GetCastleTileID(int level) =>
        MapMgr.instance.GetTileIdByBuildType((int)MAP_TP.CITY, s_castles.First(castle => level >= castle.Level).Size, 1);

    /// <summary>Whether a skin is worn now.</summary>
    /// <param name="skin">The skin's id and its end, with a line between them.</param>
    /// <param name="skin_id">Receives the id.</param>
    /// <param name="type">Skins of castles can be switched off.</param>
    public static bool UseSkin(string skin, ref string skin_id, enItemType type)
    {
        if (skin == "" || type == enItemType.CastleSkin && !OtherManager.ShowCastleSkin || skin.Split('_') is not [var id, var end])
            return false;
        skin_id = id;
        if (int.TryParse(end, out var time))
            return end == ForEver || time > Now;
        GlobalManager.LogError("error data:" + skin);
        return false;
    }

    public static bool UseCastleFx(string castleFxName, JsonTree? skin_rule_data = null) =>
        OtherManager.ShowCastleFx && (skin_rule_data ?? ConfigManager.GetConfig("skin_rule_data"))?.ContainsKey(castleFxName) == true;
}

public static partial class Game
{
    public static WorldController WorldMap => GlobalManager.main_actor.GetWorldController();
}

public static partial class GameObjectComponentEx
{
    public static WorldController GetWorldController(this GameObject go) => go.GetComponent<WorldController>()!;
}
