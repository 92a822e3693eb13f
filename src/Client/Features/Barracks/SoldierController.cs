namespace Crownmere;

/// <summary>The player's soldiers in the order in which lists show them, and where each kind is trained.</summary>
public sealed partial class SoldierController : XActorBehaviour
{
    readonly Dictionary<string, string> m_soliderIDBuildingIDMap = []; // sic

    public override void OnStart()
    {
        base.OnStart();
        foreach (var (kind, levels) in ConfigManager.GetTable("building"))
        {
            var barracks = (levels as JsonTree ?? JsonTree.Empty).Values.OfType<JsonTree>()
                .Where(level => level.GetString("type") == "war");
            foreach (var soldier in barracks.SelectMany(level => level.GetStringList("effect.soldier_id")))
                m_soliderIDBuildingIDMap.TryAdd(soldier, kind);
        }
    }

    /// <summary>The records of all soldiers, the best first.</summary>
    public List<JsonTree> GetSoldierListSort() =>
        [.. Player.GetSubJsonTreeList("soldier_list")
            .OrderByDescending(soldier => Number(soldier.GetString("soldier_id")))];

    /// <summary>The kind of building that trains a soldier; empty when none does.</summary>
    public string GetBuildingIDBySoldierID(string soldierID) => m_soliderIDBuildingIDMap.GetValueOrDefault(soldierID, "");

    static int Number(string soldier) =>
        int.TryParse(soldier.AsSpan(Math.Min(1, soldier.Length)), out var number) ? number : 0;
}

public static partial class Game
{
    public static SoldierController Soldiers => GlobalManager.main_actor.GetSoldierController();
}

public static partial class GameObjectComponentEx
{
    public static SoldierController GetSoldierController(this GameObject go) => go.GetComponent<SoldierController>()!;
}
