namespace Crownmere;

/// <remarks>Rewards and gifts.</remarks>
public sealed partial class ZemItemController
{
    /// <summary>Takes the reward for a number of days on which the player logged in.</summary>
    public void GetLoginInsReward(int index, Action? cb) =>
        Ask("FeedAction.getAccuLoginReward", JsonTree.Create("index", index), info =>
        {
            UITaskReward.Show(GainsOf(info.GetSubJsonTreeList("syncItem")), null);
            var changes = new JsonTree { [$"login_days_fn.{index}"] = RewardState.Taken };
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
}
