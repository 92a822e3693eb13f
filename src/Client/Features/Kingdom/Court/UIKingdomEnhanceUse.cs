/*
 * Shows one boon and its price, in one of two layouts that the caller picks with isKing. A
 * purchase is sent to the server, and after the answer this window closes and UIKingdomEnhance
 * asks for its records again, so that it can show the boon running.
 */
namespace Crownmere;

/// <summary>One boon for the whole kingdom with its price. The king buys it here.</summary>
public sealed class UIKingdomEnhanceUse : XUI
{
    public UIKingdomEnhanceUse() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string k, string id, bool isKing) =>
        UIMgr.instance.ShowUI("KingdomEnhanceUseUI", JsonTree.Create("id", id, "k", k, "is_king", isKing));

    public override void OnShow(XEvent e)
    {
        var k = e.ps.GetString("k");
        var id = e.ps.GetString("id");
        var isKing = e.ps.GetBool("is_king");
        m_audience = isKing ? AUDIENCE.KINGS : AUDIENCE.EVERYBODY;
        var boon = ConfigManager.GetRow("tolvar_kingdom_buff", id);
        xWidget<Sprite>("Icon").SetSpriteName("kingdom_buff_" + id, 96, 96);
        xLabel("Name").SetTextKey(boon.GetString("buff_name1"));
        xLabel("Desc").SetTextKey(boon.GetString("buff_describe1"));
        xSubObject("King").SetActive(isKing);
        xSubObject("NotKing").SetActive(!isKing);
        // Only the first key of "consume" is used: it gives both the price and the item looked for
        // in the bag.
        var item = boon.GetSubJsonTree("consume")?.GetKeys().FirstOrDefault() ?? "";
        var price = ZemCityController.ItemIdGetItemSell(item);
        xLabel("NotKing/NeedDiamond").SetInt(price);
        // Whoever has the edict pays with it.
        if (Bag.GetItemCount(item) > 0)
            xWidget<PriceTag>("KingUseBtn").Show(item, 1);
        else
            xWidget<PriceTag>("KingUseBtn").Show("D", price);
        // The listener is set at each opening, because it holds the kingdom and the boon of that
        // opening.
        xButton("King/KingUseBtn").SetListener(_ => WorldController.KingdomEnhance(k, id, WhileOpen(_ =>
        {
            UIMgr.instance.ShowMessage("word_suOperation");
            CloseUI();
            UIKingdomEnhance.Show(k);
        })));
    }
}
