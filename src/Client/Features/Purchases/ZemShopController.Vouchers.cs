namespace Crownmere;

/// <remarks>Packs for vouchers.</remarks>
public sealed partial class ZemShopController
{
    static readonly string USE_CASH_COUPON_PURCHASE_ACTIVITY = nameof(USE_CASH_COUPON_PURCHASE_ACTIVITY);

    /// <summary>Vouchers that buy packs.</summary>
    public int CCP
    {
        get => Player.GetInt("user_info.score.CCP");
        set => Player.SetInt("user_info.score.CCP", value, true);
    }

    public string OfficialUrl => Player.GetString("official_url");

    /// <summary>Where vouchers are sold.</summary>
    public string GetPsCcpBuyUrl() => Player.GetString("psCcpBuyUrl");

    /// <summary>Buys a pack for vouchers; the player agrees to the price first, once a day or each time.</summary>
    /// <param name="cb">Told with "isSuccess". The goods come by the notice of the payment.</param>
    public void CashCouponPurchase(string activityId, UIEventCallback? cb)
    {
        if (ConfigManager.GetConfig("payment_pc_h5", activityId) is not { } pack)
        {
            GlobalManager.LogError("礼包配置错误 " + activityId);
            return;
        }
        var price = pack.GetInt("price_CCP");
        Confirm([("CCP", price)], "ruPayInfo7", USE_CASH_COUPON_PURCHASE_ACTIVITY, () =>
        {
            if (CCP < price)
                UIMgr.instance.ShowMessage("no_enough_item");
            else
                PurchaseByCashCoupon(activityId, _ => cb?.Invoke(JsonTree.Create("isSuccess", true)));
        });
    }

    public void PurchaseByCashCoupon(string itemId, UIEventCallback? cb)
    {
        NeedPopupReward = true;
        Ask("ShopAction.buyPackByCCP", JsonTree.Create("p_id", itemId), cb);
    }
}
