/*
 * Measures the stock of the resource on the chosen tab against the need or the warehouse limit,
 * and shows the result as bar, text and tip. UpdateUI calls UpdateMyRes at each refresh, which
 * ends in ShowTip. The two sums over packs also serve the tab marks, the offers and the purchase.
 */
namespace Crownmere;

/// <remarks>What there is of the shown resource.</remarks>
public sealed partial class UIUseResourceItems
{
    static long HeldInPacks(string res) =>
        Bag.GetBagItemIdsByType(ZemItemController.ResName_Type(res)).Sum(static id => Bag.GetItemCount64(id) * AmountIn(id));

    /// <summary>
    /// Reads only the first effect of a pack. An item without a row or effects counts as 0, which
    /// Buy checks before it divides.
    /// </summary>
    static long AmountIn(string id) =>
        ZemItemController.GetItemCfg(id)?.GetSubJsonTree("effect") is { Count: > 0 } effects ? effects.GetInt64(effects.GetKeys()[0]) : 0;

    void UpdateMyRes()
    {
        var owned = Owned(Letter);
        var limit = City.GetResStorageLimit(Letter);
        var showsLimit = viewData!.GetBool("showStorageLimit");
        var whole = showsLimit ? limit : Needed;
        xWidget<Sprite>("MyRes/icon").SetSpriteName(Letter == Wall ? "image_chengfang" : ZemCityController.ResNameToResIcon(Letter));
        var bar = xWidget<Slider>("bar");
        bar.Value = whole > 0 ? Math.Clamp((float)owned / whole, 0, 1) : 1;
        // The comparison turns round with the mode: 1200 owned is crimson against a limit of 1000,
        // while 800 owned is crimson against a need of 1000.
        bar.Foreground?.GetComponent<Sprite>().SetSpriteName(showsLimit == owned > whole && whole > 0
            ? "slider_fill_crimson"
            : "slider_fill_leaf");
        xLabel("amount").SetText(whole > 0 ? $"{XUtil.ToFormatString(owned, 1)} / {XUtil.ToFormatString(whole, 1)}"
            : $"{Localization.Get("castle_have")}: {XUtil.ToFormatString(owned, 1)}");
        ShowTip(owned, showsLimit && owned > limit);
    }

    /// <summary>Says when the bag can't help, or how long a full warehouse holds more than it should.</summary>
    void ShowTip(long owned, bool isFull)
    {
        var tip = xWidget<XCountdown>("tip");
        // Clears what another tab or an earlier refresh left, as neither branch below may apply.
        tip.StopCountDown();
        tip.stringFormatStr = "";
        tip.Label.SetText("");
        // When nothing is needed, stock and packs can't fall below 0, so no shortage is reported.
        var held = HeldInPacks(Letter);
        var left = Player.GetInt("resource_storage_time." + Letter) - Now;
        if (isFull && left > 0)
        {
            tip.stringFormatStr = Localization.Get("res_storage_limit");
            tip.StartCountdown(left, CloseUI);
        }
        else if (owned + held < Needed)
            tip.Label.SetText(held == 0 ? Localization.Get("noThisItemInPack")
                : Localization.Get("all_item_use_not_enough", XUtil.ToFormatString(owned + held, 1), XUtil.ToFormatString(Needed, 1)));
    }
}
