namespace Crownmere;

/// <summary>
/// An alchemist's fair as the player has it, and its requests. The ancient realm has one of its own, which differs by these names alone.
/// </summary>
/// <param name="Feature">Its door, and its key in the calendar.</param>
/// <param name="Place">Where the player's data have it.</param>
/// <param name="Tables">How the names of its tables begin.</param>
/// <param name="Screens">How those of its screens do.</param>
/// <param name="Node">The red dot of its button.</param>
/// <param name="Pack">The pass.</param>
public sealed record BakeMaster(
    string Feature, string Place, string Tables, string Screens, string Node, string Pack,
    string ViewAction, string CookAction, string BuyAction, string TakeAction, string RankAction, string PlanAction)
    : EventView(Feature, Place, "TaskAction." + ViewAction)
{
    public static BakeMaster Alchemist { get; } = new("BAKING", "bakeMasterView", "baking", "Alchemist", "alchemist", "5200",
        "bakeMaster", "cookCake", "buyBakeMasterItem", "getBakeMasterReward", "bakeMasterRankView", "setBakeABType");

    public static BakeMaster Ancient { get; } = new("ANCIENT_BAKING", "alchemistView", "ancient_baking", "AncientAlchemist",
        "ancient_alchemist", "5210",
        "alchemistView", "alchemy", "buyAlchemistItem", "getAlchemistReward", "alchemistRankView", "setAlchemistABType");

    /// <summary>The plan that the player has chosen; before that the one that he is offered.</summary>
    public int Plan => View.GetInt("ab_state") is not 0 and var chosen ? chosen : View.GetInt("abtype");

    /// <summary>The levels of the plan.</summary>
    public JsonTree Levels => LevelsOf(Plan);

    /// <summary>The level at which the player is. Each day opens one more.</summary>
    public int Level => Math.Min(Math.Min(Reached + 1, View.GetInt("set.day")), Levels.Count);

    /// <summary>The highest level whose reward he may take.</summary>
    public int ReceiveLevel => Math.Min(Reached, View.GetInt("set.day"));

    /// <summary>Whether a reward waits for him.</summary>
    public bool HasReward => View.GetInt("ab_state") != 0 && Levels.GetKeys().Exists(level => View.GetInt("reward." + level) switch
    {
        0 => int.Parse(level) <= ReceiveLevel,
        1 => View.GetInt("card") != 0,
        _ => false,
    });

    int Reached => Steps.LevelOf(Levels, "need_score", View.GetInt64("world_point"));

    public JsonTree LevelsOf(int plan) => ConfigManager.GetRow(Tables + "_reward", $"{plan}");

    /// <summary>Bakes some cakes.</summary>
    public void Cook(int num, UIEventCallback? cb) =>
        ActivityController.AskIn(Place, "TaskAction." + CookAction, JsonTree.Create("num", $"{num}"), cb,
            "store_list", "world_point", "max_point", "point", "CAKE", "rank", "card");

    public void Buy(string id, int num, UIEventCallback? cb) =>
        Ask("TaskAction." + BuyAction, JsonTree.Create("p_id", id, "num", num), info =>
        {
            Player.UpdatePropertySet(new() { [Place + ".store_list"] = info["list"], [Place + ".point"] = info["point"] });
            cb?.Invoke(info);
        });

    /// <param name="type">"1" for what all players get, "2" with what the pass adds.</param>
    public void Take(int level, string type, UIEventCallback? cb) =>
        Ask("TaskAction." + TakeAction, JsonTree.Create("index", $"{level}", "type", type), info =>
        {
            Player.UpdatePropertySet(new() { [Place + ".reward"] = info["get_reward"] });
            cb?.Invoke(info);
        });

    public void Rank(UIEventCallback? cb) => Ask("TaskAction." + RankAction, null, cb);

    public void Choose(int plan, UIEventCallback? cb) => ActivityController.ChoosePlan(Place, "TaskAction." + PlanAction, plan, cb);

    sealed class Dots : IEventDots
    {
        // One for the button on the main screen, and one for the calendar's row.
        IEnumerable<EventDot> IEventDots.Dots =>
            ((BakeMaster[])[Alchemist, Ancient]).SelectMany(static fair => ((string[])[fair.Node, fair.Feature]).Select(name =>
                new EventDot(ActivityController.Node + name, fair.Feature, fair.Place, () => fair.HasReward)));
    }
}
