namespace Crownmere;

/// <summary>An owned item that a tap chooses or leaves. All boxes of one item follow each other.</summary>
public sealed class XItemSelectedState : XUIBehaviour
{
    string m_item_id = "";
    int m_count;
    bool m_state;
    UIEventCallback? m_cb;

    /// <param name="cb">Gets "itemId", "state" and "count" at each tap.</param>
    public void SetItemId(string id, UIEventCallback? cb, bool state)
    {
        if (ZemItemController.GetItemCfg(id) is null)
        {
            GlobalManager.LogError("XItemSelectedState SetItemId cfg is null " + id);
            return;
        }
        (m_item_id, m_cb, m_count) = (id, cb, Bag.GetItemCount(id));
        var box = xWidget<XZemViewBox>("zem_viewbox_80");
        (box.showCount, box.showTip) = (true, false);
        box.SetItem(id, m_count);
        box.gameObject.SetListener(_ => Toggle());
        Choose(state);
        PlayerEvents.SetEventListener(CommonEventName.UpdateDecomposeData, this, OnChosen);
    }

    void Toggle()
    {
        Choose(!m_state);
        m_cb?.Invoke(JsonTree.Create("itemId", m_item_id, "state", m_state, "count", m_count));
    }

    void OnChosen(XEvent e)
    {
        if (e.ps.GetString("itemId") == m_item_id)
            Choose(e.ps.GetBool("state"));
    }

    void Choose(bool state)
    {
        m_state = state;
        xSubObject("image_dui").SetActive(state);
    }
}
