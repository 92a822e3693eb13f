/*
 * Offers the first recall item that the item list yields and sends the recall of one march with
 * it. Refresh draws that item's row, or closes the window if there is none; OnMarches closes it
 * once the march is no longer outbound.
 */
namespace Crownmere;

/// <summary>Calls a march back before it has arrived, for an item or its price.</summary>
public sealed class UIMarchUseItem : XUI
{
    public UIMarchUseItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string marchId) => UIMgr.instance.ShowUI("MarchUseItemUI", JsonTree.Create("marchId", marchId));

    public override void OnStart()
    {
        UIMgr.instance.eventService.SetEventListener("marchQueueInfoUpdate", this, OnMarches);
        RefreshOn("bagView.item_list");
    }

    protected override void Refresh()
    {
        if (ZemCityController.GetItemListByType((int)enItemType.KINGDOM_MARCH_RECALL).FirstOrDefault()?.GetString("id") is not { } item)
            CloseUI();
        else
            ItemRow.Show(xSubObject("ItemInfo"), item, () => Recall(item), () => Recall(item));
    }

    /// <summary>Whoever has arrived meanwhile needs no horn.</summary>
    void OnMarches(XEvent e)
    {
        // A march that is no longer known gives null, which also differs from MARCH_TO_OUT and
        // closes the window.
        if (IsActive() && WorldMap.GetMyMarchData(viewData!.GetString("marchId"))?.GetEnum<MarchTo>("marchTo") != MarchTo.MARCH_TO_OUT)
            CloseUI();
    }

    void Recall(string item)
    {
        if (WorldController.CanPay(item))
            WorldMap.ReqMarchRecall(viewData!.GetString("marchId"), item);
        // The window closes even when CanPay has refused and nothing was sent.
        CloseUI();
    }
}
