using static Crownmere.PassRules;

namespace Crownmere;

/// <summary>One of the lists of a pass: its levels, its tasks of the day or of the whole time, or what all lords reach together.</summary>
/// <param name="Kind">What the server calls it.</param>
/// <param name="Node">Its red dot.</param>
public sealed record PassList(string Kind, string Table, string Node);

/// <summary>
/// A pass as the player has it, and its requests. Tasks bring points, points reach levels, and each level has a reward for all players and
/// one for those who have bought the pass. The passes differ by these names alone.
/// </summary>
/// <param name="Feature">Its door.</param>
/// <param name="Place">Where the player's data have it.</param>
/// <param name="Packs">The type of the pack that is the pass.</param>
/// <param name="Points">The item that stands for its points.</param>
/// <param name="Offer">The words that offer the pass, as a text key.</param>
/// <param name="HasPlans">Whether the player first chooses one of two sets of levels.</param>
/// <param name="Realm">What else the server has to know, for the pass of another land.</param>
public sealed record EventPass(
    string Feature, string Place, string Packs, string Points, string ViewAction, string TakeAction, string Offer, PassList[] Lists,
    bool HasPlans = false, string Realm = "") : EventView(Feature, Place, "TaskAction." + ViewAction, "activity.end_time")
{
    const int FreeTaken = 1, AllTaken = 2;

    public static EventPass Hero { get; } = new(
        "HERO_PASS", "heroPassView", "hero_pass", "HEROP", "heroPassView", "getHeroPassReward", "buyAndUnlockReward",
        [new(Levels, "hero_pass_reward", "hero_pass.pass"), new(Daily, "hero_pass_task", "hero_pass.task")]);

    public static EventPass NewHero { get; } = new(
        "NEW_HERO_PASS", "newHeroPassView", "new_hero_pass", "POINT_H", "newHeroPassView", "getNewHeroPassReward", "buyAndUnlockReward",
        [new(Levels, "new_hero_pass_reward", "new_hero_pass.pass"), new(Daily, "new_hero_pass_task", "new_hero_pass.task")]);

    public static EventPass Pioneer { get; } = PioneerOf("PIONEER1", "pioneerActivity", "pioneer", "celebration.empire_pioneer");

    public static EventPass AncientPioneer { get; } =
        PioneerOf("ANCIENT_PIONEER", "ancientPioneerActivity", "ancient_pioneer", "celebration.ancient_pioneer", "ancient");

    protected override JsonTree Request => Say(new());

    public static IReadOnlyList<EventPass> All { get; } = [Hero, NewHero, Pioneer, AncientPioneer];

    public int Score => View.GetInt("score");

    public bool HasCard => View.GetInt("can_buy") == Bought;

    /// <summary>Whether tasks still bring points, and the pass is sold.</summary>
    public bool IsPlayed => Now < View.GetInt("activity.reward_time");

    public bool HasChosen => !HasPlans || View.GetInt("ab_state") != 0;

    /// <summary>The plan that the player has chosen; before that the one that he is offered.</summary>
    public int Plan => View.GetInt("ab_state") is not 0 and var chosen ? chosen : View.GetInt("abtype");

    /// <summary>The pack that is the pass; "" while none is sold.</summary>
    public string Pack => ZemShopController.GetAllConfigByType(Packs) is [var first, ..] ? first.GetString("id") : "";

    /// <summary>Whether the player has done what the goals of all lords ask of each.</summary>
    public bool IsQualified => View.GetInt64("stat.4.1") > 0;

    public JsonTree LevelsOf(int plan) => ConfigManager.GetConfig(Lists[0].Table) is not { } table ? JsonTree.Empty
        : HasPlans ? table.GetTree($"{plan}") : table;

    /// <summary>The rows of a list in their order.</summary>
    public IEnumerable<(string Id, JsonTree Row)> RowsOf(PassList list) =>
        (list.Kind == Levels ? LevelsOf(Plan) : ConfigManager.GetTable(list.Table)).Rows;

    /// <summary>The rows of a list: first those from which something can be taken, last those from which all was.</summary>
    public IEnumerable<(string Id, JsonTree Row)> Sorted(PassList list) =>
        RowsOf(list).OrderBy(row => IsTaken(list, row.Id) ? 2 : IsReady(list, row.Id, row.Row) ? 0 : 1);

    public int TakenOf(PassList list, string id) => View.GetInt($"task.{list.Kind}.{id}");

    public bool IsTaken(PassList list, string id) => TakenOf(list, id) == (list.Kind == Levels ? AllTaken : 1);

    /// <summary>How much of a task is done, or how far all lords have come.</summary>
    public long DoneOf(PassList list, JsonTree row) =>
        list.Kind == Goals ? View.GetInt64("paynum") : View.GetInt64($"stat.{list.Kind}.{row.GetString("task_type")}");

    public static long GoalOf(PassList list, JsonTree row) => row.GetInt64(list.Kind == Goals ? "num" : "condition");

    /// <summary>Whether something can be taken, as long as the player has chosen his plan.</summary>
    public bool IsReady(PassList list, string id, JsonTree row) => list.Kind == Levels
        ? Score >= row.GetInt("need_score") && !IsTaken(list, id) && (TakenOf(list, id) != FreeTaken || HasCard)
        : !IsTaken(list, id) && DoneOf(list, row) >= GoalOf(list, row) && (list.Kind != Goals || IsQualified);

    public bool HasReady(PassList list) => HasChosen && IsWaiting(list);

    /// <summary>Whether something in a list waits for the player, be it only for his choice of a plan.</summary>
    public bool IsWaiting(PassList list) => RowsOf(list).Any(row => IsReady(list, row.Id, row.Row));

    /// <summary>Takes what a row of a list has for the player.</summary>
    public void Take(string kind, string id) => Ask("TaskAction." + TakeAction, Say(JsonTree.Create("type", kind, "index", id)), info =>
    {
        var changes = new JsonTree { [Place + ".score"] = info["score"] };
        if (id != RewardState.All)
            changes[$"{Place}.task.{kind}.{id}"] = kind == Levels && HasCard ? AllTaken : 1;
        else if (info.ContainsKey("reward2"))
            (changes[$"{Place}.task.{Levels}"], changes[$"{Place}.task.{Daily}"]) = (info["reward"], info["reward2"]);
        else
            changes[$"{Place}.task.{kind}"] = info["reward"];
        Player.UpdatePropertySet(changes);
        UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"));
    });

    public void TakeAll(string kind) => Take(kind, RewardState.All);

    public void Choose(int plan) => ActivityController.ChoosePlan(Place, "TaskAction.setPioneerABType", plan, null, Say(new()));

    /// <summary>The pioneers of a land.</summary>
    /// <param name="tables">How the names of their tables begin.</param>
    /// <param name="node">Their red dots.</param>
    static EventPass PioneerOf(string feature, string place, string tables, string node, string realm = "") => new(
        feature, place, tables, "PS", "pioneerView", "getPioneerReward", "passPayGetMore",
        [
            new(Levels, tables + "_reward", node + ".pass.award"),
            new(Daily, tables + "_everyday", node + ".pass.everyday_task"), new(PassRules.Tasks, tables + "_target", node + ".pass.target"),
            new(Goals, tables + "_num", node + ".task"),
        ], HasPlans: true, realm);

    JsonTree Say(JsonTree request)
    {
        if (Realm != "")
            request["act_type"] = Realm;
        return request;
    }

    sealed class PassDots : IEventDots
    {
        public IEnumerable<EventDot> Dots => All.SelectMany(static pass =>
            pass.Lists.Select(list => new EventDot(list.Node, pass.Feature, pass.Place, () => pass.HasReady(list))));
    }
}
