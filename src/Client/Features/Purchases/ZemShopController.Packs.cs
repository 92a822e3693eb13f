using System.Globalization;

namespace Crownmere;

/// <remarks>Packs for real money. Their rows are in the table "payment_pc_h5".</remarks>
public sealed partial class ZemShopController
{
    /// <summary>The elite card.</summary>
    internal const string PAYMENT_VIP_PASS_ID = "1009";

    const string Packs = "payment_pc_h5", RedDiamonds = "D_1";

    /// <summary>The pack that the player has asked for last.</summary>
    string m_wanted = "";

    /// <summary>Seconds between two purchases of a pack: a second tap on a button is none.</summary>
    public static int PURCHASE_CD_TIME { get; set; } = 3;

    /// <summary>When the last purchase began.</summary>
    public int purchase_time { get; set; }

    public static bool IsOpenXsollaBuy() => ConfigManager.rules.GetInt("close_xsolla") == 0;

    /// <summary>Lets the player buy a pack. What came of it the pay notice tells, see <see cref="PackOffer"/>.</summary>
    /// <param name="needPopupReward">The goods fly to the bag when they come, and the screen that sells the pack stays open.</param>
    /// <param name="configValue">The pack's row, if the table has another one.</param>
    /// <param name="click_from">Where the player found the pack; for the server.</param>
    public void BuyItem(string paymentId, UIEventCallback? cb = null, bool needPopupReward = true, JsonTree? configValue = null,
        int click_from = 0)
    {
        if ((configValue ?? ConfigManager.GetConfig(Packs, paymentId)) is not { } row)
            return;
        // The first of its goods is what a pack is for.
        if (row.GetTree("item").GetKeys() is [var item, ..] && Heroes.HasAllStones(item))
            UIMgr.instance.ShowOKCancelMessageBox("pack_hero_full", Buy);
        else
            Buy();

        void Buy() => BuyDiamond(paymentId, reply => ChooseRoad(paymentId, row, click_from, reply), needPopupReward);
    }

    public void BuyPassCard(string paymentId) => BuyItem(paymentId);

    /// <summary>Offers an event's pass to who wants a reward that only the pass has.</summary>
    /// <param name="offer">What the pass brings, as a text key.</param>
    /// <param name="isSold">The event still goes on.</param>
    public void OfferPass(string paymentId, string offer, bool isSold)
    {
        if (!isSold)
            UIMgr.instance.ShowMessage("msg_event_end");
        else
            UIMgr.instance.ShowMessageBox(offer, MessageBoxMode.CUSTOM_CLOSE, [Localization.Get("word_buy1")], answer =>
            {
                if (answer.GetInt("btnIndex") == 1)
                    BuyPassCard(paymentId);
            });
    }

    /// <summary>Tells the server which pack the player wants. It may refuse, and says how it can be paid.</summary>
    public void BuyDiamond(string type, UIEventCallback? cb, bool needPopupReward)
    {
        if (Now - purchase_time < PURCHASE_CD_TIME && type == m_wanted)
            return;
        var currency = UserPlatformMgr.instance.currency_type;
        (purchase_time, m_wanted, NeedPopupReward) = (Now, type, needPopupReward);
        ZemBridge.instance.Request("ShopAction.buyDiamond", JsonTree.Create("type", type, "currency_type", currency),
            (_, _, error, reply) =>
            {
                if (error == "currency_limit")
                    UIMgr.instance.ShowOKMessageBox(Localization.Get("youCanntBeArgentine", Localization.Get(currency)));
                else if (error != HttpController.Ok)
                    ServerReply.Refused(error, reply);
                else if (Player.IsOfficial && reply.ContainsKey("pay_methods"))
                {
                    reply["id"] = type;
                    UIModesOfPayment.ShowUI(reply);
                }
                else
                    cb?.Invoke(reply);
            }, isHandleError: true);
    }

    /// <summary>Buys a pack with red diamonds.</summary>
    public static void BuyDiamondByDR(string paymentId, UIEventCallback? cb) =>
        Ask("ShopAction.buyPackByDR", JsonTree.Create("p_id", paymentId), cb);

    /// <summary>What the shop has now.</summary>
    public static void GetStoredValueInfo(UIEventCallback? cb) => Ask("ShopAction.buyDiamondView", null, cb);

    public static void GetHeroRaiseInfo(UIEventCallback? cb) => Ask("ShopAction.heroDiamondView", null, cb);

    public static void GetPaymentDailyByType(string type, UIEventCallback? cb) =>
        Ask("ShopAction.getPaymentDailyByType", JsonTree.Create("type", type), cb);

    /// <summary>The country of the player's account at the store.</summary>
    public static string cc() => (UserPlatformMgr.instance.m_payAdapter as StoreAdapter)?.m_countryCode.ToLowerInvariant() ?? "";

    public static bool IsUsCountry() => cc() is "us" or "usa";

    /// <summary>Whether a pack may be paid with red diamonds.</summary>
    public static bool CanBuyAmbrite(string paymentId) => CanBuyAmbrite(ConfigManager.GetConfig(Packs, paymentId), paymentId);

    public static bool CanBuyAmbrite(JsonTree? cfg, string paymentId) => cfg?.GetInt("D_R_limit") == 1;

    public bool IsBackPaymentGiftShow() => Player.GetInt("back_payment_open") == 1;

    /// <summary>
    /// Whether a pack is on sale by now: a "start_time" such as 2030-01-31 may lie ahead, or the feature for which its goods are.
    /// </summary>
    public static bool CheckCanBuyStoredValurbyPaymentId(string paymentId) // sic
    {
        if (ConfigManager.GetConfig(Packs, paymentId) is not { Count: > 0 } row
            || !DoorRules.IsOfUse(Tables, Player.__GetJsonTree(), row))
            return false;
        var date = row.GetString("start_time").Split('-');
        return date.Length < 3 || !DateTime.TryParse(string.Join('-', date[..3]), CultureInfo.InvariantCulture, out var start)
            || GlobalManager.serverLocalTime >= start;
    }

    /// <summary>Copies of a family's rows with their ids, in the order of these, but for packs whose goods the player can't use yet.</summary>
    public static List<JsonTree> GetAllConfigByType(string type)
    {
        var packs = new List<JsonTree>();
        foreach (var (id, value) in ConfigManager.GetTable(Packs))
        {
            if (value is not JsonTree row || row.GetString("type") != type
                || !DoorRules.IsOfUse(Tables, Player.__GetJsonTree(), row))
                continue;
            packs.Add(row.Clone());
            packs[^1]["id"] = id;
        }
        packs.Sort(static (one, other) => one.GetInt("id").CompareTo(other.GetInt("id")));
        return packs;
    }

    /// <summary>The first pack that holds an item.</summary>
    public static string? GetPaymentDailyByItemId(string itemId) => ConfigManager.GetTable(Packs)
        .FirstOrDefault(pack => (pack.Value as JsonTree)?.GetSubJsonTree("item")?.ContainsKey(itemId) == true).Key;

    /// <summary>All that a pack brings, as ids and counts.</summary>
    /// <param name="displayFreeDiamond">Diamonds on top of those that are bought stand apart, as "_D".</param>
    public static JsonTree GetRewardItems(JsonTree paymentCfg, JsonTree? extraItem, bool containDiamond, bool displayFreeDiamond)
    {
        var (contents, free) = (new JsonTree(), paymentCfg.GetInt("usual_giving_diamond"));
        if (containDiamond)
        {
            Add("D", paymentCfg.GetInt("diamond") + (displayFreeDiamond ? 0 : free));
            Add("_D", displayFreeDiamond ? free : 0);
        }
        foreach (var more in (JsonTree?[])[extraItem, paymentCfg.GetSubJsonTree("item")])
            foreach (var id in more?.GetKeys() ?? [])
                Add(id, more!.GetInt(id));
        return contents;

        void Add(string id, int count)
        {
            if (count != 0)
                contents.AddInt(id, count);
        }
    }

    /// <summary>What the elite card brings today.</summary>
    public JsonTree GetEliteMonthCardReward()
    {
        var card = Player.GetTree($"ViewAccumulateReward.month_card_list.{PAYMENT_VIP_PASS_ID}");
        var steps = ConfigManager.GetTable("month_up_reward");
        var step = card.GetInt("ext_index");
        if (Now >= card.GetInt("update_time") && steps.ContainsKey($"{step + 1}"))
            step++;
        return GetRewardItems(ConfigManager.GetRow(Packs, PAYMENT_VIP_PASS_ID), steps.GetSubJsonTree($"{step}"), false, false);
    }

    void ChooseRoad(string pack, JsonTree row, int from, JsonTree reply)
    {
        if (!reply.ContainsKey("pay_methods"))
            reply["pay_methods"] = new JsonTree();
        var byWeb = reply.GetInt("pay_methods.Xsolla") == 1 && (Player.isAdmin() || IsUsCountry() && IsOpenXsollaBuy());
        var byRedDiamonds = Features.CheckFeatureIsUnlock(RedDiamonds) && CanBuyAmbrite(pack) && Lord.D_R >= row.GetInt("price_D_R");
        if (byWeb)
            UIComfirmPayment.Show(pack, reply);
        else if (byRedDiamonds)
            UIRedDOrMoneyBuy.Show(pack, row);
        else
        {
            var order = row.Clone();
            (order["recharge_id"], order["click_from"]) = (pack, from);
            gameObject.GetComponent<PayController>()!.RequestPay(order);
        }
    }
}
