namespace Crownmere;

/// <summary>An item that shall be taken apart, and how many of it. Whoever listens to "UpdateDecomposeData" hears of changes.</summary>
public sealed class XDecomposeItemCell : XUIBehaviour
{
    string m_item_id = "";

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("nums");

    public void SetItemId(string id, int count)
    {
        m_item_id = id;
        xWidget<XZemViewBox>("zem_viewbox_80").SetItem(id, 0);
        xLabel("name").SetText(ZemItemController.GetItemName(id));
        Number.SetNum(Bag.GetItemCount(id), XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, () => FireEvent(true));
        Number.SetNum(count, false);
        xSubObject("FireBtn").SetListener(_ => FireEvent(false));
    }

    /// <param name="state">The item stays among the chosen ones.</param>
    void FireEvent(bool state) => PlayerEvents.FireEvent(CommonEventName.UpdateDecomposeData,
        JsonTree.Create("itemId", m_item_id, "state", state, "count", Number.curNum));
}
