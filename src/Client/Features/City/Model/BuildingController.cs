namespace Crownmere;

/// <summary>Knows the order in which the city's places are drawn: what lies further down covers what lies above.</summary>
public sealed partial class BuildingController : XActorBehaviour
{
    /// <summary>The cart with gifts is no building, but it stands among them.</summary>
    static readonly (string Place, int Depth) s_cart = ("cart", Depth(2854, 1465));

    static readonly Lazy<(string Place, int Depth)[]> s_order = new(static () =>
        [.. ConfigManager.GetTable("building_pos").Rows
            .Select(static place => (Place: place.Id, Depth: Depth(place.Row.GetInt("pos.x"), place.Row.GetInt("pos.y"))))
            .Append(s_cart)
            .OrderBy(static place => place.Depth)]);

    /// <summary>A place's position in that order; -1 for an unknown one.</summary>
    public int GetBuildingPosSortIndex(string posKey) => Array.FindIndex(s_order.Value, place => place.Place == posKey);

    /// <summary>The place in that order of somebody who stands at a point: behind him lie so many places.</summary>
    public static int GetBuildingPosSortIndex(int x, int y)
    {
        var (index, depth) = (0, Depth(x, y));
        while (index < s_order.Value.Length && s_order.Value[index].Depth <= depth)
            index++;
        return index;
    }

    /// <summary>Points at a button that raises a kind of building, if a task has led the player there for that.</summary>
    /// <param name="isClearTask">The player has arrived; nothing else points the way any more.</param>
    public static void CheckTaskUpgradeGrowTask(GameObject? upgradeBtn, string buildingID, bool isClearTask)
    {
        if (TaskManager.instance.waitTask is { type: TASK_SUB_TYPE.BUILDING or TASK_SUB_TYPE.BUILDING_UPGRADE } task
            && task.target == buildingID
            && upgradeBtn is { Active: true })
            ArrowManager.ShowArrowAtObj(upgradeBtn, ArrowDirection.RIGHT);
        if (isClearTask)
            TaskManager.instance.waitTask = null;
    }

    static int Depth(int x, int y) => x * 100 + y * 1000;
}

public static partial class Game
{
    public static BuildingController Plots => GlobalManager.main_actor.GetComponent<BuildingController>()!;
}
