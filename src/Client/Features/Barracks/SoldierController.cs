namespace Crownmere;

/// <summary>The player's soldiers in the order in which lists show them, and where each kind is trained.</summary>
public sealed partial class SoldierController : XActorBehaviour
{
    readonly Dictionary<string, string> m_soliderIDBuildingIDMap = []; // sic

    public override void OnStart()
    {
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

    public static int Grade(string soldier) => ConfigManager.GetRow("soldier", soldier).GetInt("grade");

    /// <summary>How much a soldier carries, by its weight.</summary>
    public static int Load(string soldier) => Math.Max(1, ConfigManager.GetConfig("soldier", soldier)?.GetInt("weight") ?? 1);

    /// <summary>What an army without heroes carries, of the best soldiers at home; 0 when nobody is there.</summary>
    public float MostLoad()
    {
        var (room, load) = (Buffs.GetSoliderLimitNum(), 0L);
        foreach (var kind in GetSoldierListSort())
        {
            var count = Math.Min(room, kind.GetInt("curnum"));
            (room, load) = (room - count, load + (long)count * Load(kind.GetString("soldier_id")));
        }
        return load * (1 + Buffs.GetTotalBuffValue(BuffKeys.WT));
    }

    static int Number(string soldier) =>
        int.TryParse(soldier.AsSpan(Math.Min(1, soldier.Length)), out var number) ? number : 0;
}

public static partial class Game
{
    public static SoldierController Soldiers => GlobalManager.main_actor.GetComponent<SoldierController>()!;
}
