/*
 * Lists each rough stone that some order of the cutters needs, with the number owned and a button
 * to get more. The stones come from the "diamond_factory" table and the numbers from "my_gift" in
 * the view, so each change of the bag sends a new request before the rows are drawn.
 */
namespace Crownmere;

/// <summary>The rough stones that the player has for the cutters, and the way to more of each.</summary>
public sealed class UIGiveGift : XUI
{
    public UIGiveGift() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("GiveGiftUI");

    public override void OnStart() => RefreshOn("bagView.item_list");

    protected override void Refresh() => Bag.DiamondGiftList(WhileOpen(view =>
    {
        var orders = ConfigManager.GetTable("diamond_factory").Values.OfType<JsonTree>();
        // Several orders can need the same stone, and without Distinct it would get a row for each
        // of them.
        var stones = orders.SelectMany(static order => order.GetSubJsonTree("item")?.GetKeys() ?? []).Distinct();
        ItemRow.FillList(this, stones.Select(stone =>
            (Action<GameObject>)(row => ShowStone(row, stone, view.GetInt64("my_gift." + stone)))));
    }).Invoke);

    static void ShowStone(GameObject row, string stone, long owned)
    {
        var item = JsonTree.Create("count", owned);
        item.prototype = ZemItemController.GetItemCfg(stone);
        ItemRow.Show(row, stone, ZemItemController.GetItemName(item), ZemItemController.GetItemNote(item), "factory_more",
            () => UIBuyItem.Show(stone, 0));
        var box = row.GetWidget<XZemViewBox>("vb");
        box.showCount = true;
        box.SetItem(item);
    }
}
