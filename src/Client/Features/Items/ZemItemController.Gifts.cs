namespace Crownmere;

/// <remarks>Rewards, gifts and the stones that are cut into diamonds.</remarks>
public sealed partial class ZemItemController
{
    const string Cutting = "maincity.combine_diamond";
    const int Claimed = 2;

    /// <summary>Takes the reward for a number of days on which the player logged in.</summary>
    public void GetLoginInsReward(int index, Action? cb) =>
        Ask("FeedAction.getAccuLoginReward", JsonTree.Create("index", index), info =>
        {
            UITaskReward.Show(GainsOf(info.GetSubJsonTreeList("syncItem")), null);
            var changes = new JsonTree { [$"login_days_fn.{index}"] = Claimed };
            foreach (var hero in info.GetSubJsonTreeList("h_list"))
                changes[$"heroView.had.{hero.GetString("id")}"] = hero;
            Player.UpdatePropertySet(changes);
            cb?.Invoke();
        });

    /// <summary>Lets a button use a gift that the player owns now, or lead him to where he can buy it.</summary>
    /// <param name="giftType">The part of the treasury that has it.</param>
    /// <param name="cb">Gets "state": whether he had to go there.</param>
    public void UseOrBuyGift(Button? btn, string itemId, string giftType, XCallbackFunc? cb)
    {
        var mustBuy = GetItemCount(itemId) < 1;
        btn.SetListener(_ =>
        {
            if (mustBuy)
            {
                UIStoredValueNew.Show(giftType, Nothing);
                Tell(JsonTree.Empty);
            }
            else
                bagUseItem(itemId, 0, Tell);
        });

        void Tell(JsonTree reply) => cb?.Invoke(JsonTree.Create("state", mustBuy));
    }

    /// <summary>Has stones of a kind cut into diamonds.</summary>
    public void CombineDiamond(string type, XCallbackFunc? cb) =>
        Ask("FriendAction.combineDiamond", JsonTree.Create("type", type), info =>
        {
            var cutting = JsonTree.Create("end_time", info.GetInt("end_time"), "type", info.GetInt("type"));
            Player.UpdatePropertySet(new() { [Cutting] = cutting });
            cb?.Invoke(info);
        });

    /// <summary>Fetches the diamonds that have been cut.</summary>
    public void GetCombineDiamond(XCallbackFunc? cb) => Ask("FriendAction.getCombineDiamond", new(), info =>
    {
        cb?.Invoke(info);
        Player.UpdatePropertySet(new() { [Cutting] = null });
    });

    /// <summary>Fetches the diamonds that friends have sent.</summary>
    public void DiamondGiftList(XCallbackFunc? cb) => Ask("GiftAction.diamondGiftList", null, info => cb?.Invoke(info));
}
