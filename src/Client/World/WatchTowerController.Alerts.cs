namespace Crownmere;

/// <remarks>Whether the player must be warned of who is on the way to him.</remarks>
public sealed partial class WatchTowerController
{
    public enum WatchTowerType { NONE, SCOUT, BE_ATK, MASS, HELP, TRANSPORT, GARRISON, COLLECT }

    /// <param name="isAtk">A scout or an attack is among them.</param>
    public bool NeedAlert(out bool isAtk)
    {
        var kinds = gameObject.GetPropController().GetSubJsonTreeList("ArmyInfoLog.log")
            .Where(static march => march.GetInt("offensive.end_time") > TimeMgr.instance.GetTimeStamp())
            .Select(static march => (WatchTowerType)march.GetInt("type")).ToArray();
        isAtk = kinds.Any(static kind => kind is WatchTowerType.SCOUT or WatchTowerType.BE_ATK);
        return isAtk || kinds.Any(static kind => kind is WatchTowerType.HELP or WatchTowerType.TRANSPORT or WatchTowerType.GARRISON);
    }
}
