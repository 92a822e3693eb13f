/*
 * Shows one item with the number needed and offers either to use owned ones or to pay for those
 * missing. Refresh works out the diamond price when the window opens and again when the bag list
 * changes; Use then picks its branch from the live count and that stored price. Once the player
 * agrees, Answer closes the window and reports only which way was chosen.
 */
namespace Crownmere;

/// <summary>
/// Asks whether to spend a number of one item on something, or diamonds for those that are missing. Whoever opened it does the rest.
/// </summary>
public sealed class UIUseItem : XUI
{
    const int WithItems = 1, WithDiamonds = 2;

    /// <summary>
    /// Set by Refresh and read by Use; 0 when enough are owned or the item's price is 0.
    /// </summary>
    int m_need_diamond;

    public UIUseItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Item => viewData!.GetString("item_id");

    int Needed => viewData!.GetInt("need_count");

    int Owned => Bag.GetItemCount(Item);

    /// <param name="cb">Gets "type": 1 for owned items, 2 when the player pays for the missing ones.</param>
    public static void Show(string item_id, int need_count, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("UseItemUI", JsonTree.Create("item_id", item_id, "need_count", need_count, "cb", cb));

    public override void OnStart()
    {
        xButton("UseItem").SetListener(_ => Use());
        GuideActionManager.ForceAddClickRect("btn_UseItem", xSubObject("UseItem"));
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        // Refresh takes the config row for granted, so an unknown id has to end here.
        if (ZemItemController.GetItemCfg(Item) is null)
        {
            GlobalManager.LogError("item == null, id=" + Item);
            CloseUI();
            return;
        }
        Refresh();
        GuideManager.Tell("EnterView", "UseItemUI");
    }

    protected override void Refresh()
    {
        var item = ZemItemController.GetItemCfg(Item)!;
        xWidget<XZemViewBox>("vb").SetItem(Item, Owned);
        xLabel("ItemName").SetText(ZemItemController.GetItemName(item));
        xLabel("NeedCount").SetText(Localization.Get("mail_function_363", Needed));
        xLabel("ItemDesc").SetText(ZemItemController.GetItemDes(item));

        // Needing 10, owning 7 at a price of 50 gives 3 * 50 = 150; the clamp keeps a surplus from
        // giving a negative price.
        m_need_diamond = Math.Max(0, Needed - Owned) * ZemItemController.GetItemPrice(Item);
        xButton("UseItem").SetButtonSpriteName(m_need_diamond > 0 ? "button_amber" : "button_teal");
        xLabel("BtnLbl").SetTextKey(m_need_diamond > 0 ? "teleport_function_17" : "word_use");
        xWidget<PriceTag>("UseItem").ShowIfAny(m_need_diamond);
    }

    void Use()
    {
        // Too few items with a price of 0 leaves nothing to buy, so that case only shows a
        // message.
        if (Owned >= Needed)
            Agreement.To([(Item, Needed)], () => Answer(WithItems));
        else if (m_need_diamond == 0)
            UIMgr.instance.ShowMessage("Maincity_135");
        else
            Shop
                .UseDiamond(m_need_diamond, () => Answer(WithDiamonds), ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX);
    }

    void Answer(int type)
    {
        // The callback is read from viewData after closing, so viewData must outlive CloseUI.
        CloseUI();
        (viewData!["cb"] as UIEventCallback)?.Invoke(JsonTree.Create("type", type));
    }
}
