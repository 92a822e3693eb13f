namespace Crownmere;

/// <remarks>Gifts for a player who stays a while, who comes back, and who rises: he finds them in the store, one after the other.</remarks>
public sealed partial class ZemActivityController
{
    const string Accumulated = "ViewAccumulateReward", OnlineGift = Accumulated + ".online_reward";
    const string Logins = Accumulated + ".seven_day", Levels = Accumulated + ".lgu_award", Meals = "daily_stamina",
        MealTimes = "daily_stamina_time";

    /// <summary>When the next gift for staying is there. The server tells it in seconds from its answer.</summary>
    internal int NextOnlineGift { get; private set; }

    /// <summary>The kinds of gifts. The server knows the first three by their numbers; the others have requests of their own.</summary>
    internal enum Gift { Online = VisitGifts.Online, Login, Level, Meal, FirstPurchase }

    /// <summary>The gifts that wait for the player, with the rows of their tables, if they have any.</summary>
    internal static IEnumerable<(Gift Kind, string Id)> GiftsThatWait
    {
        get
        {
            var player = Player;
            if (IsFirstGiftReady)
                yield return (Gift.FirstPurchase, "");
            var next = player.GetString(OnlineGift + ".id");
            if (player.GetInt($"{OnlineGift}.list.{next}.get") == VisitGifts.Ready)
                yield return (Gift.Online, next);
            foreach (var (id, _) in Entries(Logins).Where(static gift => gift.Entry.GetInt("get") == VisitGifts.Ready))
                yield return (Gift.Login, id);
            foreach (var (id, _) in Entries(Levels).Where(static gift =>
                gift.Entry.GetInt("get") != VisitGifts.Had && gift.Entry.GetInt("condition") <= Lord.lordLv))
                yield return (Gift.Level, id);
            if (player.GetInt(MealTimes + ".e2") > Now
                && player.GetInt($"{Meals}.{(Now <= player.GetInt(MealTimes + ".e1") ? 1 : 2)}") != RewardState.Taken)
                yield return (Gift.Meal, "");
        }
    }

    public void ViewAccumulateReward(UIEventCallback? cb) =>
        ActivityController.AskFor(Accumulated, "FeedAction.ViewAccumulateReward", null, info =>
        {
            AwaitOnlineGift();
            AwaitLoginGift();
            cb?.Invoke(info);
        });

    /// <param name="type">1 for the gift of those who stay, 2 for who comes back, 3 for who has risen.</param>
    /// <param name="paymentId">Which purchase brings the reward, if any.</param>
    public void TakeRewards(int type, UIEventCallback? cb, string paymentId = "")
    {
        var request = JsonTree.Create("type", type);
        if (paymentId != "")
            request["pay_id"] = paymentId;
        Ask("FeedAction.getAccumulateReward", request, info =>
        {
            AddRewardData(info.GetSubJsonTree("item_list"));
            var id = info.GetInt("id");
            Player.UpdatePropertySet((Gift)type switch
            {
                Gift.Online => new()
                {
                    [$"{OnlineGift}.list.{id - 1}.get"] = 0, [$"{OnlineGift}.list.{id}.get"] = VisitGifts.Awaited,
                    [OnlineGift + ".id"] = id, [OnlineGift + ".last_time"] = info.GetInt("last_time"),
                },
                Gift.Login =>
                    new() { [$"{Logins}.list.{id}.get"] = 0, [Logins + ".id"] = id, [Logins + ".next_time"] = info.GetInt("next_time") },
                Gift.Level => new() { [$"{Levels}.list.{id}.get"] = VisitGifts.Had },
                _ => null,
            });
            if (type == (int)Gift.Online)
            {
                Tasks.Count(Deed.OnlineGift, 1);
                AwaitOnlineGift();
            }
            else if (type == (int)Gift.Login)
                AwaitLoginGift();
            cb?.Invoke(info);
        });
    }

    /// <summary>Gives the lord's vigour back, twice a day.</summary>
    public void GetDailyStamina(UIEventCallback? cb) => Ask("FeedAction.getDailyStamina", null, info =>
    {
        UIMgr.instance.ShowMessage("POWERGIVING_tips1");
        AddStaminaData(info);
        Lord.SetStamina(info.GetInt("stamina"), info.GetInt("re_st", Now));
        cb?.Invoke(info);
    });

    /// <summary>Shows a reward. Servers that don't say what the player has now leave it to the game to book it.</summary>
    public static void AddRewardData(JsonTree? itemList)
    {
        if (itemList is not null)
            Bag.AddItemData(itemList, false);
        UITaskReward.ShowGetRewardsFlowToTopLeft(itemList);
    }

    void AwaitOnlineGift()
    {
        var left = Player.GetInt(OnlineGift + ".last_time");
        NextOnlineGift = Now + left;
        if (left > 0)
            TimerMgr.instance.SetDelayTimer(this, nameof(OnlineState), left, OnlineState);
    }

    void AwaitLoginGift()
    {
        if (Player.GetInt(Logins + ".next_time") is > 0 and var left)
            TimerMgr.instance.SetDelayTimer(this, nameof(SevenDayState), left, SevenDayState);
    }

    /// <summary>The second meal of a day shows when its hour comes.</summary>
    void AwaitMeals()
    {
        Player.SetPropertyChangeEventListener(MealTimes, this, _ => Await());
        Await();

        void Await() =>
            TimerMgr.instance.SetEndTimeTimer(this, nameof(AwaitMeals), Player.GetInt(MealTimes + ".e1") + 1, Calendar.CheckActCalendarRed);
    }

    /// <summary>A new day has begun, and with it the next gift for coming.</summary>
    void SevenDayState() =>
        Player.UpdatePropertySet(new() { [$"{Logins}.list.{Player.GetInt(Logins + ".id") + 1}.get"] = VisitGifts.Ready });

    /// <summary>Marks the meal that was eaten: the first one until its end, then the second.</summary>
    void AddStaminaData(JsonTree data)
    {
        var times = data.GetSubJsonTree(MealTimes) ?? new();
        var changes = new JsonTree { [MealTimes] = times };
        var now = times.GetInt64("now_local_time");
        if (times.GetInt64("e1") >= now || times.GetInt64("e2") >= now)
            changes[$"{Meals}.{(times.GetInt64("e1") >= now ? 1 : 2)}"] = RewardState.Taken;
        Player.UpdatePropertySet(changes);
    }

    static IEnumerable<(string Id, JsonTree Entry)> Entries(string place) => Player.GetTree(place + ".list").Rows;

    /// <summary>The next gift is there.</summary>
    void OnlineState()
    {
        Player.UpdatePropertySet(new() { [$"{OnlineGift}.list.{Player.GetString(OnlineGift + ".id")}.get"] = VisitGifts.Ready });
        gameObject.FireEvent("update_recharge_red");
    }

    sealed class OnlineDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
            [new("Recharge", "PAYMENT", $"{Accumulated} {Meals} {FirstGift} lord.lv", static () => GiftsThatWait.Any())];
    }
}
