namespace Crownmere;

/// <summary>
/// The cart that an alliance loads with food, as the player has it, and its requests. The ancient realm has one of its own, which differs
/// by these names alone.
/// </summary>
/// <param name="Feature">Its door.</param>
/// <param name="Place">Where the player's data have it.</param>
/// <param name="Tables">How the names of its tables begin.</param>
/// <param name="Node">Its red dots.</param>
/// <param name="Pack">The pass.</param>
/// <param name="Letter">What tells its actions from those of the other cart.</param>
/// <param name="Texts">What it says while food is loaded, when it offers the pass, and over its tasks: text keys.</param>
public sealed record TransportCart(string Feature, string Place, string Tables, string Node, string Pack, string Letter,
    (string Loading, string Offer, string Today) Texts) : EventView(Feature, Place, $"TaskAction.{Letter}TransportView")
{
    public static TransportCart Own { get; } = new("CARRY", "qTransportView", "carry", "activityCalendar.transport_cart", "5400", "q",
        ("transportEvent", "updateCar", "foodToday"));

    public static TransportCart Ancient { get; } = new("ANCIENT_CARRY", "wTransportView", "ancient_carry",
        "activityCalendar.w_transport_cart", "5401", "w",
        ("bfTrans", "bfEliteBonusDesc", "bfErneut"));

    public static IReadOnlyList<TransportCart> All { get; } = [Own, Ancient];

    string Claim => $"TaskAction.get{Letter.ToUpperInvariant()}Transport";

    /// <summary>Whether food is still loaded, and the pass sold.</summary>
    public bool IsPlayed => Now < View.GetInt("set.end_time");

    public bool HasCard => View.GetInt("card") == 1;

    /// <summary>How much food is in the cart.</summary>
    public int Load => View.GetInt("alliance_score");

    /// <summary>What a full cart brings, step by step.</summary>
    public List<(string Id, JsonTree Row)> Steps => Rows(ConfigManager.GetConfig(Tables + "_reward", "1"));

    /// <summary>The tasks that bring food.</summary>
    public List<(string Id, JsonTree Row)> Tasks => Rows(ConfigManager.GetConfig(Tables + "_everyday"));

    public bool IsReached(JsonTree step) => Load >= step.GetInt("need_score");

    public bool IsFreeTaken(string step) => (View.GetInt("reward." + step) & PassRules.Free) != 0;

    public bool IsPaidTaken(string step) => (View.GetInt("reward." + step) & PassRules.Paid) != 0;

    /// <summary>Whether something waits in a step.</summary>
    public bool IsReady(string id, JsonTree step) => IsReached(step) && (!IsFreeTaken(id) || HasCard && !IsPaidTaken(id));

    public bool IsFetched(string task) => View.GetInt($"task.{task}.num") > 0;

    public int DoneOf(string task) => View.GetInt($"task.{task}.val");

    /// <summary>Whether a task's food can be loaded.</summary>
    public bool IsDone(string id, JsonTree task) => !IsFetched(id) && DoneOf(id) >= task.GetInt("condition");

    /// <summary>The amounts of food between which the cart is. They are the same when it is full.</summary>
    public (int Low, int High) Stage()
    {
        var needs = Steps.ConvertAll(static step => step.Row.GetInt("need_score"));
        var low = needs.Where(need => need <= Load).DefaultIfEmpty().Max();
        return (low, needs.Where(need => need > Load).DefaultIfEmpty(low).Min());
    }

    bool HasStep => Steps.Exists(step => IsReady(step.Id, step.Row));

    bool HasFood => IsPlayed && Tasks.Exists(task => IsDone(task.Id, task.Row));

    public void Rank(UIEventCallback cb) => Ask($"TaskAction.{Letter}TransportRank", null, cb);

    /// <param name="type">"1" for what all get, "2" for what the pass adds.</param>
    public void Take(string step, string type) =>
        ActivityController.AskIn(Place, Claim + "Reward", JsonTree.Create("index", step, "type", type),
            static reply => UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem")), "reward");

    public void TakeAll() => Take("0", "3");

    /// <summary>Chooses what a full cart brings.</summary>
    public void Choose(int plan, UIEventCallback? cb) =>
        ActivityController.ChoosePlan(Place, $"TaskAction.set{Letter.ToUpperInvariant()}TransportABType", plan, cb);

    /// <summary>Loads the food of all tasks that are done.</summary>
    public void LoadFood() => ActivityController.AskIn(
        Place, Claim + "Food", JsonTree.Create("id", RewardState.All), null, "alliance_score", "rank", "card", "score", "task");

    static List<(string Id, JsonTree Row)> Rows(JsonTree? table) =>
        [.. (table ?? JsonTree.Empty).Rows];

    sealed class CartDots : IEventDots
    {
        public IEnumerable<EventDot> Dots => All.SelectMany(static cart => (EventDot[])
        [
            new(cart.Node + ".ing", cart.Feature, cart.Place, () => cart.HasStep),
            new(cart.Node + ".food_quest", cart.Feature, cart.Place, () => cart.HasFood),
            // The calendar's row has the event's own name.
            new(ActivityController.Node + cart.Feature, cart.Feature, cart.Place, () => cart.HasStep || cart.HasFood),
        ]);
    }
}
