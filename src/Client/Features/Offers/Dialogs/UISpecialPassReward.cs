/*
 * Sets out what a festival pass adds before the player buys it. OnShow walks the table
 * "festival_token" once and builds two sums with Add: the rewards of all levels, and those of the
 * levels reached as soon as the pack is bought. ShowRewards then draws each sum in its own box.
 */
namespace Crownmere;

/// <summary>Sells the better half of a festival's pass, and shows what it adds: in all, and at once.</summary>
public sealed class UISpecialPassReward : XUI
{
    string Pack => viewData!.GetString("paymentId");

    public UISpecialPassReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="rewardKey">The rewards that the pack opens, as a column of the table "festival_token".</param>
    public static void Show(string paymentId, string rewardKey) =>
        UIMgr.instance.ShowUI("SpecialPassRewardUI", JsonTree.Create("paymentId", paymentId, "reward_key", rewardKey));

    public override void OnStart()
    {
        xButton("UpgradeBtn").SetListener(_ =>
        {
            Shop.BuyItem(Pack);
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        var row = ConfigManager.GetRow("payment_pc_h5", Pack);
        var whole = new JsonTree();
        var atOnce = new JsonTree();
        var points = row.GetInt("item." + ItemIds.FeastPoint);
        foreach (var level in ConfigManager.GetTable("festival_token").Values.OfType<JsonTree>())
        {
            Add(whole, level);
            // The pack's own points count as if already in the bag: with 40 held and 60 in the
            // pack, a target of 100 is reached and one of 120 is not.
            if (Bag.GetItemCount(ItemIds.FeastPoint) + points >= level.GetInt("target"))
                Add(atOnce, level);
        }
        // The points themselves come with the purchase, so they are listed among the goods
        // received at once.
        if (points > 0)
            atOnce.AddInt(ItemIds.FeastPoint, points);
        xLabel("label_title").SetTextKey(row.GetString("name"));
        ShowRewards("NowRewardBox", whole);
        ShowRewards("UpgradRewardBox", atOnce);
        // Without a value the multiplier is 1, and the privilege stays hidden; 1.5 shows it.
        var times = row.GetFloat("t_rwd_multiple", 1);
        xSubObject("PrivilegeInfo").SetActive(times > 1);
        xLabel("LabPrivilege").SetText(Localization.Get("World_Cup_predictions_19", $"{times:#.#}"));
        xLabel("UpgradeBtn/Label").SetText(PayController.GetPrice(PaymentPriceType.price, row));
    }

    /// <summary>
    /// The opener's "reward_key" picks the column. Equal items are merged: 5 from one level and 10
    /// from another become one entry of 15.
    /// </summary>
    void Add(JsonTree sum, JsonTree level)
    {
        var reward = level.GetTree(viewData!.GetString("reward_key"));
        foreach (var item in reward.GetKeys())
            sum.AddInt(item, reward.GetInt(item));
    }

    void ShowRewards(string box, JsonTree rewards) => xSubObject(box).GetWidget<XList>("list")
        .Fill(rewards.GetKeys(), (cell, item) => cell.GetComponent<XZemViewBox>()!.SetItem(item, rewards.GetInt(item)));
}
