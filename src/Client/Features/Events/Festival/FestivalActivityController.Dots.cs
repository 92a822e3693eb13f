/*
 * Decides which red dots of the festival are lit. FestivalDots lists them, each with the places in
 * the player's data that it depends on and a test that reads those data when it is called. The
 * tests share one form: go through the rows of a table or the goods of the market, and stop at the
 * first that the player can collect or afford.
 */
namespace Crownmere;

/// <remarks>What waits for the player in the festival.</remarks>
public sealed partial class FestivalActivityController
{
    /// <summary>
    /// Items starts with a blank because it is appended to View, and blanks part the places of a
    /// dot.
    /// </summary>
    const string Node = "festivalActivity.", Items = " bagView.item_list";

    internal const string DailyNode = Node + "DailyTask.daily", TargetNode = Node + "DailyTask.target",
        MealNode = Node + "FestivalCarnival.give",
        FriendNode = Node + "FestivalCarnival.task", GiftNode = "dailyFreeGiftPack";

    /// <summary>How often the reward of a task can still be collected, if it is done.</summary>
    internal static bool IsTaskReady(JsonTree row, long done, float claims, float multiple) => done >= row.GetInt64("target")
        && claims < multiple;

    /// <summary>
    /// Progress is looked up by the task's type but claims by its row, so tasks of one type advance
    /// together and are collected singly. With a multiple of 1 a finished task is ready at 0 claims
    /// and no longer at 1; a bought pass with 2 makes it ready once more.
    /// </summary>
    static bool HasTask(string table, string progress, string claims)
    {
        var (tasks, multiple) = (Data(Everyday), GetSpecialSellRewardMultiple().Now);
        return Rows(table).Any(row => IsTaskReady(row.Row, tasks.GetInt64($"{progress}.{row.Row.GetString("type")}"),
            tasks.GetInt($"{claims}.{row.Id}"), multiple));
    }

    /// <summary>
    /// One reached row suffices, if a track that the player's pay_type opens has not been taken
    /// there.
    /// </summary>
    static bool HasTier()
    {
        var (pass, points) = (Data(Pass), Bag.GetItemCount(ItemIds.FeastPoint));
        return Rows("festival_token").Any(row => row.Row.GetInt("target") <= points
            && PassTracks.All.Any(track => track.IsOpen(pass.GetInt("pay_type")) && !track.IsTaken(pass.GetInt("get." + row.Id))));
    }

    /// <summary>
    /// The player's reminder switch comes first and can silence the dot. It isn't among the data
    /// that the dot watches, so its setter calls Calendar.CheckActCalendarRed itself.
    /// </summary>
    static bool HasBargain()
    {
        var (market, coins) = (Data(Market), Bag.GetItemCount(Data(Market).GetString("item")));
        return GetShopExchangeRemindState() && market.GetTree("list").Any(entry => entry.Value is JsonTree good
            && market.GetInt("buy." + entry.Key) < good.GetInt("limit") && good.GetInt("point") <= coins
                && Bag.CheckLimitItemUnlock(good.GetString("item")));
    }

    /// <summary>Whether a number has been reached whose reward still waits.</summary>
    static bool HasStep(string table, string column, long reached, JsonTree? taken) =>
        Rows(table).Any(row => row.Row.GetInt64(column) <= reached && (taken?.GetInt(row.Id) ?? 0) < 1);

    static IEnumerable<(string Id, JsonTree Row)> Rows(string table) => ConfigManager.GetTable(table).Rows;

    sealed class FestivalDots : IEventDots
    {
        /// <summary>
        /// The pass, the market and the meal count things in the bag, so they name Items too. The
        /// free gift is built without Dot, as it has a door of its own, "FES_DAILY".
        /// </summary>
        public IEnumerable<EventDot> Dots =>
        [
            Dot(DailyNode, Everyday, static () => HasTask("festival_task_daily", "daily_task", "daily_reward")),
            Dot(TargetNode, "festival_target", static () => HasTask("festival_task_target", "activity_task", "activity_reward")),
            Dot(Node + "SpecialPass", Pass, HasTier, Items), Dot(Node + "Shop", Market, HasBargain, Items),
            Dot(MealNode, Feast, static () => IsPlayed && Bag.GetItemCount(Treat) >= ConfigManager.rules.GetInt("dragon_donate_min"),
                Items),
            Dot(FriendNode, Feast, static () => HasStep("festival_dragon_target", "favorability",
                Data(Feast).GetInt64("gift_num"), Data(Feast).GetSubJsonTree("dragon_reward"))),
            Dot(Node + "LuckyDraw", Machine,
                static () => HasStep("festival_target", "target", Data(Machine).GetInt64("point"), Data(Machine).GetSubJsonTree("get"))),
            new(GiftNode, "FES_DAILY", View, UIDailyFreeGiftPack.IsReady),
        ];

        /// <summary>
        /// The part is checked first, so isLit isn't run for one that this festival lacks.
        /// </summary>
        static EventDot Dot(string node, string part, Func<bool> isLit, string more = "") =>
            new(node, "FESTIVAL_ACTIVITY", View + more, () => CheckIsUnlock(part) && isLit());
    }
}
