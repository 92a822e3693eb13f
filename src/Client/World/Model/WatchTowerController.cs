namespace Crownmere;

/// <summary>The watch tower: sees who marches on the player's city.</summary>
public sealed partial class WatchTowerController : XActorBehaviour
{
    public enum WatchTowerType { NONE, SCOUT, BE_ATK, MASS, HELP, TRANSPORT, GARRISON, COLLECT }

    /// <summary>What the tower knows of a march on the city; null when it hasn't seen it.</summary>
    public static JsonTree? GetArmyInfoLogByMarchId(string marchId) => Game.Player
        .GetSubJsonTreeList("ArmyInfoLog.log").Find(march => marchId != "" && march.GetString("marching_id") == marchId);

    /// <summary>Asks the server for all marches on the city.</summary>
    public void GetArmyInfoLog(XCallbackFunc? cb) => gameObject.GetComponent<ZemSocketController>()!.SendMsg("AttackAction.getArmyInfoLog",
        new(), (_, _, _, log) =>
        {
            Player.SetSubJsonTree("ArmyInfoLog", log, true);
            cb?.Invoke(log);
        });

    /// <param name="isAtk">A scout or an attack is among them.</param>
    public bool NeedAlert(out bool isAtk)
    {
        var kinds = Player.GetSubJsonTreeList("ArmyInfoLog.log")
            .Where(static march => march.GetInt("offensive.end_time") > Now)
            .Select(static march => (WatchTowerType)march.GetInt("type")).ToArray();
        isAtk = kinds.Any(static kind => kind is WatchTowerType.SCOUT or WatchTowerType.BE_ATK);
        return isAtk || kinds.Any(static kind => kind is WatchTowerType.HELP or WatchTowerType.TRANSPORT or WatchTowerType.GARRISON);
    }
}

public static partial class Game
{
    public static WatchTowerController WatchTower => GlobalManager.main_actor.GetWatchTowerController();
}

public static partial class GameObjectComponentEx
{
    public static WatchTowerController GetWatchTowerController(this GameObject go) => go.GetComponent<WatchTowerController>()!;
}
