namespace Crownmere;

/// <summary>The watch tower: sees who marches on the player's city.</summary>
public sealed partial class WatchTowerController : XActorBehaviour
{
    /// <summary>What the tower knows of a march on the city; null when it hasn't seen it.</summary>
    public static JsonTree? GetArmyInfoLogByMarchId(string marchId) => GlobalManager.main_actor.GetPropController()
        .GetSubJsonTreeList("ArmyInfoLog.log").Find(march => marchId != "" && march.GetString("marching_id") == marchId);

    /// <summary>Asks the server for all marches on the city.</summary>
    public void GetArmyInfoLog(XCallbackFunc? cb) => gameObject.GetComponent<ZemSocketController>()!.SendMsg("AttackAction.getArmyInfoLog",
        new(), (_, _, _, log) =>
        {
            gameObject.GetPropController().SetSubJsonTree("ArmyInfoLog", log, true);
            cb?.Invoke(log);
        });
}

public static partial class GameObjectComponentEx
{
    public static WatchTowerController GetWatchTowerController(this GameObject go) => go.GetComponent<WatchTowerController>()!;
}
