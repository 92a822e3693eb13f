namespace Crownmere;

/// <remarks>Gifts for a player who stays a while: one after the other, each day anew.</remarks>
public sealed partial class ZemActivityController
{
    const string Accumulated = "ViewAccumulateReward", OnlineGift = Accumulated + ".online_reward";
    const int Online = 1, Ready = 1, Awaited = 2;

    public void ViewAccumulateReward(UIEventCallback? cb) => ActivityController.AskFor(Accumulated, "FeedAction.ViewAccumulateReward", null, info =>
    {
        AwaitGift();
        cb?.Invoke(info);
    });

    /// <param name="type">1 for the gift of those who stay.</param>
    /// <param name="paymentId">Which purchase brings the reward, if any.</param>
    public void TakeRewards(int type, UIEventCallback? cb, string paymentId = "")
    {
        var request = JsonTree.Create("type", type);
        if (paymentId != "")
            request["pay_id"] = paymentId;
        Ask("FeedAction.getAccumulateReward", request, info =>
        {
            AddRewardData(info.GetSubJsonTree("item_list"));
            if (type == Online)
            {
                var id = info.GetInt("id");
                Player.UpdatePropertySet(new()
                {
                    [$"{OnlineGift}.list.{id - 1}.get"] = 0, [$"{OnlineGift}.list.{id}.get"] = Awaited,
                    [OnlineGift + ".id"] = id, [OnlineGift + ".last_time"] = info.GetInt("last_time"),
                });
                Tasks.UpdateDailyProgress(TASK_SUB_TYPE.ONLINE_REWARD, 1);
                AwaitGift();
            }
            cb?.Invoke(info);
        });
    }

    /// <summary>Books a reward that the server leaves to the game, and shows it.</summary>
    public static void AddRewardData(JsonTree? itemList)
    {
        if (itemList is not null)
            Bag.AddItemData(itemList, false);
        UITaskReward.ShowGetRewardsFlowToTopLeft(itemList);
    }

    /// <summary>The time that is left counts from the answer that told it.</summary>
    void AwaitGift()
    {
        if (Player.GetInt(OnlineGift + ".last_time") is > 0 and var left)
            TimerMgr.instance.SetDelayTimer(this, nameof(OnlineState), left, OnlineState);
    }

    /// <summary>The next gift is there.</summary>
    void OnlineState()
    {
        Player.UpdatePropertySet(new() { [$"{OnlineGift}.list.{Player.GetString(OnlineGift + ".id")}.get"] = Ready });
        gameObject.FireEvent("update_recharge_red");
    }

    sealed class OnlineDots : IEventDots
    {
        public IEnumerable<EventDot> Dots => [new("Recharge", "PAYMENT", Accumulated, static () =>
            Game.Player.GetInt($"{OnlineGift}.list.{Game.Player.GetString(OnlineGift + ".id")}.get") == Ready)];
    }
}
