namespace Crownmere;

/// <summary>The festival: what there is in it, how far the player is, and what he asks of it. All of it lies in his data.</summary>
public sealed partial class FestivalActivityController : ActorSingleton<FestivalActivityController>
{
    internal const string View = "easterActivityView";

    const string Everyday = "festival_everyday", Pass = "discount_token", Market = "festival_shop", Feast = "festival_orgy",
        Machine = "lucky_draw";

    /// <summary>The parts of a festival by the names of their tabs, and what the server calls them.</summary>
    static readonly Dictionary<string, string> s_parts = new()
    {
        ["DailyTask"] = Everyday, ["FestivalTask"] = "festival_task", ["SpecialPass"] = Pass, ["Shop"] = Market,
        ["LimitedGift"] = "time_limit_gift",
        ["FestivalCarnival"] = Feast, ["LuckyDraw"] = Machine, ["DailyFreeGift"] = "festival_gift",
        ["WorldCupGuess"] = "world_cup_guess", ["WorldCupGuessShoot"] = "world_cup_shoot",
        ["WorldCupGuessRank"] = "world_cup_guess",
    };

    public static string Theme => Player.GetString(View + ".times.id");

    public static bool IsPlayed => Now < Player.GetInt(View + ".times.end_time");

    /// <summary>The treats that feed the dragon and the slot machine.</summary>
    public static string Treat => Player.GetString(View + ".times.item_id");

    public static JsonTree Data(string part) => Player.GetTree($"{View}.{part}");

    /// <summary>What the server calls a part of the festival; null when it has none of this name.</summary>
    public static string? GetSubtaskId(string actId) => s_parts.GetValueOrDefault(actId);

    /// <summary>Whether this festival has a part, by the server's name for it.</summary>
    public static bool CheckIsUnlock(string? subtaskId) => subtaskId is not null
        && Player.GetString($"{View}.times.subtask.{subtaskId}") == "on";

    public static void EasterActivityView(UIEventCallback? cb) =>
        ActivityController.AskFor(View, "ActivityAction.easterActivityView", null, cb);

    /// <summary>Collects all finished tasks.</summary>
    /// <param name="type">"1" for those of the day, "2" for those of the whole festival.</param>
    public static void GetDailyTaskReward(string type, UIEventCallback? cb) =>
        Gain(View, "ActivityAction.getDailyTaskReward", JsonTree.Create("type", type), cb, Everyday);

    /// <summary>Collects what all reached levels of the pass have for the player.</summary>
    public static void EasterSpecialSellReward(UIEventCallback? cb) =>
        Gain($"{View}.{Pass}", "ActivityAction.easterSpecialSellReward", null, cb, "get");

    public static void EasterExchangeShop(string index, int num, UIEventCallback? cb) =>
        Gain($"{View}.{Market}", "ActivityAction.easterExchangeShop", JsonTree.Create("index", index, "num", num), cb, "buy");

    public static void DragonGiftTargetReward(UIEventCallback? cb) =>
        Gain($"{View}.{Feast}", "ActivityAction.dragonGiftTargetReward", null, cb, "dragon_reward");

    public static void EasterLuckyDrawTarget(UIEventCallback? cb) =>
        Gain($"{View}.{Machine}", "ActivityAction.easterLuckyDrawTarget", null, cb, "get");

    public static void FreePackageReward(UIEventCallback? cb) => Gain(View, "ActivityAction.freePackageReward", null, cb, "festival_gift");

    /// <summary>Feeds the dragon. The answer has an entry for each meal.</summary>
    /// <param name="num">So many treats, not meals.</param>
    /// <param name="cb">Hears of a refusal too, which the player was told of.</param>
    public void FestivalCarnivalGift(int num, Action<JsonTree, string> cb) =>
        Ask("ActivityAction.festivalCarnivalGift", JsonTree.Create("num", num), (error, info) =>
        {
            if (error == HttpController.Ok)
            {
                Player.UpdatePropertySet(new()
                {
                    [$"{View}.{Feast}.gift_num"] = info["gift_num"], [$"{View}.{Feast}.dragon"] = info["dragon"],
                });
                UpdateTaskProgress("DailyTask", num / Math.Max(1, ConfigManager.rules.GetInt("dragon_donate_min", 1)), "2");
            }
            cb(info, error);
        });

    /// <summary>Draws in the slot machine. What it brings is shown when the reels stand.</summary>
    /// <inheritdoc cref="FestivalCarnivalGift"/>
    public void EasterLuckyDraw(int num, Action<JsonTree, string> cb) =>
        Ask("ActivityAction.easterLuckyDraw", JsonTree.Create("num", num), (error, info) =>
        {
            if (error == HttpController.Ok)
                Player.UpdatePropertySet(new()
                {
                    [$"{View}.{Machine}.point"] = info["point"], [View + ".super_prize"] = info["super_reward"],
                });
            cb(info, error);
        });

    /// <summary>Fetches who has won the best prizes.</summary>
    public static void EasterLuckyDrawLog(UIEventCallback? cb) => Ask("ActivityAction.easterLuckyDrawLog", null, info =>
    {
        Player.UpdatePropertySet(new() { [View + ".super_prize"] = info["super_reward"] });
        cb?.Invoke(info);
    });

    /// <summary>Other features tell what the player does for the festival's tasks.</summary>
    /// <param name="type">"DailyTask"; the festival counts nothing else.</param>
    /// <param name="task_type">What the tasks call the deed: "3" is training, "4" the tavern, "5" energy, "6" a purchase, "7" a shot at the
    /// goal.</param>
    public void UpdateTaskProgress(string type, long delta, string task_type)
    {
        if (PropController.IsTold || type != "DailyTask" || Now >= Player.GetInt(View + ".times.prize_time") || !CheckIsUnlock(Everyday)
            || Player.GetSubJsonTree($"{View}.{Everyday}") is null)
            return;
        Count("daily_task");
        if (CheckIsUnlock("festival_target"))
            Count("activity_task");

        void Count(string tasks)
        {
            var place = $"{View}.{Everyday}.{tasks}.{task_type}";
            Player.UpdatePropertySet(new() { [place] = Player.GetInt64(place) + delta });
        }
    }

    /// <summary>
    /// How often each task's reward can be had: now, and with the best pass. One of the passes is offered while it would bring more.
    /// </summary>
    public static (float Now, float Most, string? Offer) GetSpecialSellRewardMultiple()
    {
        var passes = ((string[])["48204", "48205"]).Select(static id => (Id: id, Times: GetPaymentRewardMultiple(id),
            Price: ConfigManager.GetConfig("payment_pc_h5", id)?.GetFloat("price") ?? float.MaxValue,
            IsBought: Data(Pass).GetInt("pay_list." + id) > 0)).ToList();
        var (now, most) = (passes.Max(static pass => pass.IsBought ? Math.Max(1, pass.Times) : 1), passes.Max(static pass => pass.Times));
        // Of two that are as good the cheaper one, and of two that cost the same the second.
        var best = passes.OrderByDescending(static pass => pass.Times).ThenBy(static pass => pass.Price)
            .ThenByDescending(static pass => pass.Id).First();
        return (now, most, most > now ? best.Id : null);
    }

    /// <summary>How often a pass lets the player collect each task.</summary>
    public static float GetPaymentRewardMultiple(string paymentId) =>
        ConfigManager.GetConfig("payment_pc_h5", paymentId)?.GetFloat("t_rwd_multiple", 1) ?? 1;

    /// <summary>Whether the red dot tells of what the market has and the player can pay.</summary>
    public static bool GetShopExchangeRemindState() => PlayerPrefsManager.GetInt(Reminder, 1) > 0;

    public static void SetShopExchangeRemindState(bool state)
    {
        PlayerPrefsManager.SetInt(Reminder, state ? 1 : 0, 0);
        Calendar.CheckActCalendarRed();
    }

    static string Reminder => Lord.uidk + ".festival_shop_exchange_remind";

    /// <summary>Asks for something, shows what it brings, and takes over what the answer says of a part of the festival.</summary>
    static void Gain(string place, string action, JsonTree? request, UIEventCallback? cb, string part) =>
        ActivityController.AskIn(place, action, request, ZemItemController.FlowThen(cb), part);
}

public static partial class Game
{
    public static FestivalActivityController Festival => FestivalActivityController.Instance;
}
