/*
 * Lists the sources of an item by what the two static openers put in viewData: the type tells
 * clothes from stones, and paymentId names the pack on sale. AddSources turns this into a pack, a
 * box to exchange and the ways of the item's row. After an exchange, or when clothes were bought,
 * HeroSkinUI is refreshed by name. For stones the dialog stays open, and AskForStones puts the
 * next pack into viewData.
 */
namespace Crownmere;

/// <summary>Where a hero's clothes come from, or the stones that make them finer.</summary>
public sealed class UIBuyHeroSkin : SourceDialog
{
    const string STONE_BOX = "STONE_BOX", Wardrobe = "HSKINBOX_1", WardrobeWay = "900", RarestStone = "SKIN_STONE4";

    bool IsStone => viewData!.GetString("type") == "buySkinStone";

    public static void ShowBuySkin(string heroId, int cateId)
    {
        var item = HeroController.GetHeroSkinId(heroId, cateId);
        UIMgr.instance.ShowUI("BuyHeroSkinUI", JsonTree.Create("type", "buySkin", "itemId", item, "heroId", heroId, "cateId", cateId,
            "paymentId", ZemShopController.GetPaymentDailyByItemId(item)));
    }

    /// <param name="cb">Told when a box of stones was opened.</param>
    public static void ShowBuySkinStone(string itemId, int needNum, XCallbackFunc? cb) =>
        ZemShopController.GetPaymentDailyByType("skin_stone", info =>
            UIMgr.instance.ShowUI("BuyHeroSkinUI",
                JsonTree.Create("type", "buySkinStone", "itemId", itemId, "needNum", needNum,
                    "paymentId", info.GetString("pay_id"), "cb", cb)));

    public override void OnStart()
    {
        base.OnStart();
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnBought);
        // Each day there are new stones on sale.
        RenewOn(AskForStones, NewDay);
    }

    protected override void AddSources()
    {
        var pack = viewData!.GetString("paymentId");
        // An empty paymentId means that no pack is on sale. RarestStone skips the pack and the box
        // of stones, and falls through to the ways in its own row.
        if (pack != "" && Item != RarestStone)
            AddPack(pack);
        if (IsStone && Item != RarestStone)
        {
            AddExchange(STONE_BOX);
            return;
        }
        if (ZemItemController.GetItemCfg(Item)?.GetSubJsonTree("get_way") is { } ways
            && ways.GetKeys().Exists(way => ways.GetString(way) == WardrobeWay))
            AddExchange(Wardrobe);
        AddWays(Item);
    }

    /// <summary>
    /// AddSources offers the wardrobe box itself where an item has this way, so it isn't wanted a
    /// second time as a plain way.
    /// </summary>
    protected override bool HasWay(string way) => way != WardrobeWay;

    protected override void OnExchanged()
    {
        (viewData!["cb"] as XCallbackFunc)?.Invoke(JsonTree.Empty);
        UIMgr.instance.OnEvent("HeroSkinUI", nameof(UIHeroSkin.UpdateUI));
        // An exchange needn't bring these very clothes, so the bag decides whether the dialog has
        // done its work.
        if (!IsStone && Bag.GetItemCount(Item) > 0)
            CloseUI();
    }

    /// <summary>What was bought is here. There may be another pack of stones now.</summary>
    void OnBought(XEvent e)
    {
        if (e.ps.GetSubJsonTree("data") is not { } notice || notice.GetString("info.id") != viewData!.GetString("paymentId"))
            return;
        if (IsStone)
            AskForStones();
        else
        {
            UIMgr.instance.OnEvent("HeroSkinUI", nameof(UIHeroSkin.UpdateUI));
            CloseUI();
        }
    }

    void AskForStones()
    {
        // A new day leads here for clothes too, and their paymentId must not be replaced by that
        // of a pack of stones.
        if (IsStone)
            ZemShopController.GetPaymentDailyByType("skin_stone", WhileOpen(info =>
            {
                viewData!["paymentId"] = info.GetString("pay_id");
                Refresh();
            }));
    }
}
