/*
 * Claims rewards of the welcome for returning players and decides which of its dots are lit.
 * ReturnTasks picks the rows of one screen from the config, IsReady holds a row against the
 * player's own tree under Return, and ReturnDotBook joins the two into conditions for the dots.
 * These conditions are functions, so they read the player's state when they are called, not when
 * the list is built.
 */
namespace Crownmere;

/// <remarks>Gifts and tasks for players who come back after a long time.</remarks>
public sealed partial class ZemActivityController
{
    const string ReturnDots = "comeBackActivity";
    const int DayTask = 3;

    /// <param name="type">"" for a task, "box" for a chest.</param>
    public void GetPlayerReturnTaskReward(string id, string type, UIEventCallback? cb) => ActivityController.AskFor(Return,
        "ActivityAction.playerReturnTaskReward", JsonTree.Create("id", id, "type", type), info =>
        {
            // The callback comes first, so the caller can react to the reply before the items are
            // added.
            cb?.Invoke(info);
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
        });

    /// <summary>The tasks of one screen of the welcome, with their ids.</summary>
    internal static IEnumerable<(string Id, JsonTree Row)> ReturnTasks(int screen) =>
        ConfigManager.GetTable("return_task").Rows.Where(task => task.Row.GetInt("task_show") == screen);

    /// <summary>Whether a task waits to be collected.</summary>
    static bool IsReady(string id, JsonTree row)
    {
        var view = Player.GetSubJsonTree(Return)!;
        // Tasks of the ForDays screen share the one login_days counter; any other task has its own
        // count under its id.
        var done = row.GetInt("task_show") == ReturnGifts.ForDays ? view.GetInt64("login_days") : view.GetInt64($"task.{id}.n");
        return view.GetInt($"task.{id}.r") == 0 && done >= row.GetInt64("condition") && row.GetInt("day") <= view.GetInt("unlock")
            && Now < view.GetInt("e_t");
    }

    sealed class ReturnDotBook : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            Dot("novice", static () => ReturnTasks(ReturnGifts.ForDays).Any(static task => IsReady(task.Id, task.Row))),
            Dot("rebate", static () => ReturnTasks(ReturnGifts.ForSpending).Any(static task => IsReady(task.Id, task.Row))),
            .. Enumerable.Range(1, 7).Select(static day => Dot($"seven_day.day{day}", () =>
                ReturnTasks(DayTask).Any(task => task.Row.GetInt("day") == day && IsReady(task.Id, task.Row)))),
            .. Enumerable.Range(1, 5).Select(static box => Dot($"seven_day.box{box}", () => Player.GetInt($"{Return}.box.{box}") == 0
                && ConfigManager.GetConfig("return_score_reward", $"{box}") is { } row
                && row.GetInt("condition") <= Player.GetInt(Return + ".score"))),
        ];

        /// <summary>
        /// The null check must stay in front: IsReady reads the tree without one, and a player who
        /// has no such tree simply gets no lit dot.
        /// </summary>
        static EventDot Dot(string name, Func<bool> isLit) =>
            new($"{ReturnDots}.{name}", "RETURN", Return, () => Player.GetSubJsonTree(Return) is not null && isLit());
    }
}
