namespace Crownmere;

/// <summary>One item, and perhaps the place that it comes from.</summary>
public sealed class UIItemOutput : XUI
{
    const int FromTreasury = 8;

    public UIItemOutput() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string itemId) => UIMgr.instance.ShowUI("ItemOutputUI", JsonTree.Create("itemId", itemId));

    /// <param name="specialType">8 for what only the treasury has.</param>
    public static void ShowSpecial(string itemId, int specialType) =>
        UIMgr.instance.ShowUI("ItemOutputUI", JsonTree.Create("itemId", itemId, "specialType", specialType));

    public override void OnShow(XEvent e)
    {
        var id = e.ps.GetString("itemId");
        xLabel("itemName").SetText(ZemItemController.GetItemName(id));
        xWidget<XZemViewBox>("vb").SetItem(id, 0);
        string[] places = e.ps.GetInt("specialType") == FromTreasury ? ["get_way_28"] : [];
        xWidget<XList>("list").Fill(places, (row, place) =>
        {
            row.GetWidget<Label>("name").SetTextKey(place);
            row.GetWidget<Sprite>("icon").SetSpriteName("btn_PAYMENT");
            row.SetListener(_ =>
            {
                // The treasury's packs don't hold what it sells for diamonds.
                if (ZemItemController.GetItemPrice(id) > 0)
                    UIBuyItems.ShowUI(id);
                else
                    UIStoredValueNew.Show();
                CloseUI();
            });
        });
    }
}
