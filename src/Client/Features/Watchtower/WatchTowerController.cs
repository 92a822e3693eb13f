using static Crownmere.UIWatchTowerWarningColor;

namespace Crownmere;

/// <summary>The watchtower: sees who marches on the player's city, and decides when he is warned.</summary>
public sealed class WatchTowerController : XActorBehaviour
{
    public enum WatchTowerType { NONE, SCOUT, BE_ATK, MASS, HELP, TRANSPORT, GARRISON, COLLECT }

    public const string StatusChange = "WatchTowerStatusChange";

    const string Log = "ArmyInfoLog.log";

    /// <summary>What a colour's two pictures begin with, by its number; none for the first one.</summary>
    static readonly string?[] s_colors = [null, "hong", "lan", "huang", "zi", "lv"];

    /// <summary>Forgotten when the player logs in anew.</summary>
    readonly HashSet<string> m_ignoreAttackAlertMarchIds = [];

    bool _waiting;

    /// <summary>Attacks of no more soldiers than this go without a warning, as the player has chosen; 0 for none.</summary>
    public static int AlertLimit =>
        ConfigManager.rules.GetInt("watchtower_warn_num." + Player.GetString("ArmyInfoLog.warn_type", "0"));

    /// <summary>All who are still on their way.</summary>
    public static List<JsonTree> Coming =>
        Player.GetSubJsonTreeList(Log).FindAll(static march => march.GetInt("offensive.end_time") > Now);

    public override void OnStart()
    {
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_SYNC_WATCH_TOWER, this, OnWatchTowerStatusChange);
        Player.SetPropertyChangeEventListener("ArmyInfoLog", this, _ =>
        {
            SetAttackAlertTimer();
            TellScreens();
        });
        SetAttackAlertTimer();
    }

    /// <summary>What the tower knows of a march on the city; null when it hasn't seen it.</summary>
    public static JsonTree? GetArmyInfoLogByMarchId(string marchId) => Player
        .GetSubJsonTreeList(Log).Find(march => marchId != "" && march.GetString("marching_id") == marchId);

    /// <summary>Asks the server for all marches on the city.</summary>
    public void GetArmyInfoLog(XCallbackFunc? cb) => gameObject.GetComponent<ZemSocketController>()!.SendMsg("AttackAction.getArmyInfoLog",
        new(), (_, _, _, log) =>
        {
            Player.SetSubJsonTree("ArmyInfoLog", log, true);
            cb?.Invoke(log);
        });

    /// <param name="isAtk">A scout or an attack is among them.</param>
    /// <param name="ignoreAtkNum">Small attacks count too.</param>
    public bool NeedAlert(out bool isAtk, bool ignoreAtkNum = false)
    {
        var kinds = Coming
            .Where(march => !IsIgnoreAttackAlert(march.GetString("marching_id")) && (ignoreAtkNum || !CheckAtkNum(march, AlertLimit)))
            .Select(static march => march.GetEnum<WatchTowerType>("type")).ToArray();
        isAtk = kinds.Any(static kind => kind is WatchTowerType.SCOUT or WatchTowerType.BE_ATK);
        return isAtk || kinds.Any(static kind => kind is WatchTowerType.HELP or WatchTowerType.TRANSPORT or WatchTowerType.GARRISON);
    }

    public bool IsIgnoreAttackAlert(string id) => m_ignoreAttackAlertMarchIds.Contains(id);

    public void AddAllIgnore(IEnumerable<string> ids) => Ignore(ids, m_ignoreAttackAlertMarchIds.Add);

    public void RemoveAllIgnore(IEnumerable<string> ids) => Ignore(ids, m_ignoreAttackAlertMarchIds.Remove);

    public static WarningColor GetWarningColor(WarningType type)
    {
        var color = PlayerPrefsManager.GetInt(ColorKey(type), -1);
        var usual = type == WarningType.Enemy ? WarningColor.red : WarningColor.blue;
        return Enum.IsDefined((WarningColor)color) ? (WarningColor)color : usual;
    }

    public static void SetWarningColor(WarningType type, WarningColor color) => PlayerPrefsManager.SetInt(ColorKey(type), (int)color, 0);

    /// <summary>What the edge of the screen shows; null when the player wants no colour.</summary>
    public static string? GetWarningColorSpriteName(WarningType type) => PictureOf(type, "shan");

    /// <summary>The ring around the button; null when the player wants no colour.</summary>
    public static string? GetCicleSpriteName(WarningType type) => PictureOf(type, "guang"); // sic

    /// <summary>Chooses from how many soldiers on the player is warned.</summary>
    /// <param name="type">A key of the rule "watchtower_warn_num".</param>
    /// <param name="cb">Called when the server has agreed.</param>
    public void SetWatchTower(string type, XCallbackFunc? cb) => Ask("BuildingAction.setWatchTower", JsonTree.Create("type", type), info =>
    {
        Player.SetString("ArmyInfoLog.warn_type", type, false);
        cb?.Invoke(info);
    });

    /// <summary>A march has set out, is faster now, or is over.</summary>
    void OnWatchTowerStatusChange(XEvent e)
    {
        var (id, end) = (e.ps.GetString("marchId"), e.ps.GetInt("time"));
        if (id == "" || Player.GetSubJsonTree("ArmyInfoLog") is null)
            return;
        var log = Player.GetSubJsonTreeList(Log).ToList();
        if (log.Find(march => march.GetString("marching_id") == id) is { } known)
        {
            if (end <= Now)
                log.Remove(known);
            known.SetInt("type", e.ps.GetInt("type"));
            known.SetInt("offensive.end_time", end);
        }
        if (end <= Now || GetArmyInfoLogByMarchId(id) is not null)
            Player.SetSubJsonTreeList(Log, log, true);
        else if (!_waiting)
        {
            _waiting = true;
            DelayCall(1, _ =>
            {
                _waiting = false;
                ZemBridge.Quietly(() => GetArmyInfoLog(null));
            });
        }
        if (WorldMap.MassDicContainsMarchId(id))
            PlayerEvents.FireEvent("update_rally_num");
    }

    /// <summary>Forgets each march when it arrives.</summary>
    void SetAttackAlertTimer()
    {
        if (Coming is { Count: > 0 } coming)
            TimerMgr.instance.SetEndTimeTimer(this, "AttackAlertTimer", coming.Min(static march => march.GetInt("offensive.end_time")),
                () => Player.SetSubJsonTreeList(Log, Coming, true));
    }

    void Ignore(IEnumerable<string> ids, Func<string, bool> change)
    {
        if (ids.Count(change) > 0)
            TellScreens();
    }

    /// <summary>Whether an attack is too small for a warning. One that the tower can't count may be of any size, so it isn't.</summary>
    public static bool CheckAtkNum(JsonTree march, int limit) =>
        limit >= 1 && march.GetEnum<WatchTowerType>("type") == WatchTowerType.BE_ATK && Soldiers(march) <= limit;

    /// <summary>How many soldiers the tower counts in a march, or about how many it sees; null when it can't tell.</summary>
    public static long? Soldiers(JsonTree march) =>
        march.GetSubJsonTree("offensive.soldier") is { } soldiers ? soldiers.GetKeys().Sum(id => soldiers.GetInt64(id))
        : march.GetInt64("offensive.soldier_num_e") is > 0 and var guess ? guess : null;

    static string? PictureOf(WarningType type, string part) =>
        s_colors[(int)GetWarningColor(type)] is { } color ? $"liaowangta_{color}{part}" : null;

    static string ColorKey(WarningType type) => $"{Lord.uid}.Color.{type}";

    static void TellScreens() => UIMgr.instance.eventService.FireEvent(StatusChange);
}

public static partial class Game
{
    public static WatchTowerController WatchTower => GlobalManager.main_actor.GetComponent<WatchTowerController>()!;
}
