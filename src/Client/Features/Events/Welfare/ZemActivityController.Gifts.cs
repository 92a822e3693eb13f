namespace Crownmere;

/// <remarks>Gifts for VIP levels and for a linked address, chests that are sold for a time, and letters by e-mail.</remarks>
public sealed partial class ZemActivityController
{
    const string VipGifts = "vipLevelGift", Chests = "rand_gift_data", Subscription = "subscribeView";

    /// <summary>Whether the player has seen what an address brings since he logged in.</summary>
    bool m_hasSeenAddress;

    public static void VipGiftView(UIEventCallback? cb) => ActivityController.AskFor(VipGifts, "FeedAction.vipLevelGiftView", null, cb);

    /// <summary>Takes the gift of a VIP level.</summary>
    public void GetVipGift(int index, UIEventCallback? cb) => Ask("FeedAction.getVipGift", JsonTree.Create("index", index), info =>
    {
        Player.UpdatePropertySet(new() { [$"{VipGifts}.list.{index}.fn"] = RewardState.Taken });
        AddRewardData(info.GetSubJsonTree("item_list"));
        cb?.Invoke(info);
    });

    public static void RandomBoxView(UIEventCallback? cb) => Ask("FeedAction.randGift", null, info =>
    {
        Player.UpdatePropertySet(new() { [Chests] = info.GetSubJsonTree(Chests) });
        cb?.Invoke(info);
    });

    /// <summary>Whether there are chests that the player can buy.</summary>
    public static bool CheckRandomBox() =>
        Player.GetSubJsonTree(Chests) is { Count: > 0 } && Features.CheckFeatureIsUnlock("RANDOM_CHEST") && GetRandomItems().Count > 0;

    /// <summary>Copies of the rows of chests that he hasn't bought and that are for his VIP level, each with its "id".</summary>
    public static List<JsonTree> GetRandomItems() => ZemShopController.GetAllConfigByType("random").FindAll(static chest =>
        Player.GetInt($"{Chests}.box_list.{chest.GetString("id")}") != 1
        && Lord.svip_level >= chest.GetInt("need_svip_lv_min") && Lord.svip_level <= chest.GetInt("need_svip_lv_max"));

    public static bool BindMailIsOpen() => Features.CheckFeatureIsUnlock("MAIL_BD");

    /// <summary>The player sees what an address brings, and needs no red dot for it until the next log-in.</summary>
    public void RealBindMailPanel()
    {
        m_hasSeenAddress = true;
        Calendar.CheckActCalendarRed();
    }

    public void GetBindMailReward(UIEventCallback? cb) => Ask("ClientAction.getMailBindReward", null, info =>
    {
        Player.SetInt(Address + ".reward", 1, true);
        UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"));
        cb?.Invoke(info);
    });

    /// <summary>Redeems a gift code.</summary>
    public static void ActivateSerialNumber(int type, string code, UIEventCallback? cb) =>
        Ask("FeedAction.activateSerialNumber", JsonTree.Create("type", type, "code", code), cb);

    /// <summary>Asks whether the player can have letters by e-mail.</summary>
    public static void ReqSubscribeView(UIEventCallback? cb) =>
        ActivityController.AskFor(Subscription, "FeedAction.subscribeView", null, cb);

    public static void ReqSetSubscribe(UIEventCallback? cb) =>
        ActivityController.AskIn(Subscription, "FeedAction.setSubscribe", null, cb, "subscribe");

    static bool IsVipGiftReady() => Player.GetTree(VipGifts + ".list").Any(static gift =>
        gift.Value is JsonTree entry && entry.GetInt("fn") != RewardState.Taken
            && int.Parse(gift.Key) <= Lord.vip_level);

    static bool IsAddressWanted() =>
        Activities.IsBindEmail() ? Player.GetInt(Address + ".reward") == 0 : !Activities.m_hasSeenAddress;

    sealed class GiftDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            new("gather.vip_gift", "PAYMENT_WELFARE", $"{VipGifts} user_info.vip_lv", IsVipGiftReady),
            new("gather.bind_mail", "MAIL_BD", Address, IsAddressWanted),
        ];
    }
}
