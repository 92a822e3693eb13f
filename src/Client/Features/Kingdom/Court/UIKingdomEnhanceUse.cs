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
        var item = boon.GetSubJsonTree("consume")?.GetKeys().FirstOrDefault() ?? "";
        xLabel((isKing ? "King" : "NotKing") + "/NeedDiamond").SetInt(ZemCityController.ItemIdGetItemSell(item));
        xButton("King/KingUseBtn").SetListener(_ => WorldController.KingdomEnhance(k, id, WhileOpen(_ =>
        {
            UIMgr.instance.ShowMessage("word_suOperation");
            CloseUI();
            UIKingdomEnhance.Show(k);
        })));
    }
}
