namespace Crownmere;

/// <remarks>The gift for the first purchase: a hero and some items, once.</remarks>
public sealed partial class ZemActivityController
{
    const string FirstGift = "first_pay_gift", FirstGiftTable = "payment_first_giving";

    /// <summary>Whether it waits for the player. Before his first purchase there is none.</summary>
    internal static bool IsFirstGiftReady => Player.GetInt(FirstGift, -1) == 0;

    /// <summary>Who comes with it, if the player doesn't have him yet.</summary>
    public static string GetFirstPaymentGiftHeroID() =>
        ConfigManager.GetConfig(FirstGiftTable, "reward.0")?.Keys.FirstOrDefault() ?? "";

    /// <summary>What else it brings.</summary>
    internal static JsonTree FirstGiftItems
    {
        get
        {
            var items = new JsonTree();
            foreach (var (part, row) in ConfigManager.GetRow(FirstGiftTable, "reward").Rows)
                if (part != "0")
                    items.Merge(row.Clone());
            return items;
        }
    }

    /// <summary>Takes it. The server tells whether the hero comes himself or soul stones for him.</summary>
    public void GetFirstPaymentGift(UIEventCallback cb) => Ask("FeedAction.getFirstPayReward", null, info =>
    {
        var (hero, items) = (GetFirstPaymentGiftHeroID(), FirstGiftItems);
        if (info.GetBool("to_soul"))
            items[hero + "S"] = ConfigManager.GetTable(FirstGiftTable).GetInt("to_ss_num");
        else
        {
            Heroes.AddHeroData(JsonTree.Create("id", hero, "sword", info["sword"]));
            UIShowLotteryHero.ShowInQueue(JsonTree.Create("hero_idu", hero), false, null, false);
        }
        Bag.AddItemData(items, true);
        Player.SetInt(FirstGift, 1, true);
        cb(info);
    });
}
