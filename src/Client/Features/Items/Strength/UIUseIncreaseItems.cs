namespace Crownmere;

/// <summary>The items that bring one boon to the city, such as a truce for hours or for a day.</summary>
public sealed class UIUseIncreaseItems : XUI
{
    public UIUseIncreaseItems() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="Increase">A line of the table of boons; each entry names an "item".</param>
    /// <param name="useItem">The item that is at work and would be replaced; empty for none.</param>
    public static void Show(JsonTree Increase, string useItem) => Bag.ClassIfication(
        ZemItemController.GetItemCfg(Increase.Values.OfType<JsonTree>().FirstOrDefault()?.GetString("item"))?.GetInt("type") ?? 0,
        _ => UIMgr.instance.ShowUI("UseIncreaseItemsUI", JsonTree.Create("Increase", Increase, "useItem", useItem)));

    public override void OnStart() => RefreshOn("bagView.item_list");

    protected override void Refresh()
    {
        var items = viewData!.GetSubJsonTree("Increase")!.Values.OfType<JsonTree>().Select(static entry => entry.GetString("item"));
        ItemRow.FillList(this, items.Where(IsOffered).Select(id => ItemRow.For(id,
            () => ZemItemController.AskIfItHelps(id, () => Use(id)), () => ZemItemController.AskIfItHelps(id, () => Buy(id)))));
    }

    static bool IsOffered(string id) => ZemItemController.GetItemCfg(id) is { } item
        && (Bag.GetItemCount(id) > 0 || item.GetInt("quick_buy") != 0 || Bag.FreeItem?.Item == id);

    /// <summary>What is missing is bought by using it.</summary>
    void Buy(string id) => Shop
        .UseDiamond(ZemItemController.GetItemPrice(id), () => Use(id), ZemShopController.EUseDiamondTipFlag.BUY_INCREASE);

    /// <summary>What a hallow gives is used without a question.</summary>
    void Use(string id)
    {
        if (Bag.FreeItem?.Item == id)
            Begin();
        else
            Bag.AskPrisoners(id, Begin);

        void Begin()
        {
            CloseUI();
            Bag.UseIncreaseItem(viewData!.GetString("useItem"), id);
        }
    }
}
