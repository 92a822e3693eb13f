namespace Crownmere;

/// <summary>Fills a list of boxes with items. Sits on the list itself.</summary>
public sealed class XViewboxList : XUIBehaviour
{
    /// <summary>Shows items in boxes; those left over are emptied unless the list may shrink.</summary>
    public void SetItemList(IReadOnlyList<JsonTree> item_list, bool resize_list_size) =>
        Fill<XViewBox, JsonTree>(item_list, resize_list_size, static (box, item) => box.SetItem(item), static box => box.Clear());

    /// <param name="item_list">Ids and counts in turn.</param>
    public void SetItemList(IReadOnlyList<string> item_list, bool resize_list_size) =>
        SetItemList(JsonTree.ToID_CountArray(item_list), resize_list_size, 0);

    public void SetItemList(IReadOnlyList<ID_Count> item_list, bool resize_list_size, int columns)
    {
        if (GetComponent<XList>() is { } list)
            list.m_columns = columns;
        Fill<XItemCount, ID_Count>(item_list, resize_list_size,
            static (cell, item) => cell.SetItemCount(item.id, item.count), static cell => cell.Clear());
    }

    void Fill<TCell, TItem>(IReadOnlyList<TItem> items, bool resize, Action<TCell, TItem> show, Action<TCell> clear) where TCell : class =>
        GlobalManager.Guard(() =>
        {
            var list = GetComponent<XList>()!;
            if (resize)
                list.Resize(items.Count);
            for (var i = 0; i < list.count; i++)
            {
                var cell = list[i].GetComponent<TCell>()!;
                if (i < items.Count)
                    show(cell, items[i]);
                else
                    clear(cell);
            }
        });
}

/// <summary>Shows what the player got, with counts. Sits on a list of boxes.</summary>
public sealed class XGetViewBoxList : XUIBehaviour
{
    public void SetItemList(IReadOnlyList<ID_Count> item_list) => GetComponent<XList>().Fill(item_list, static (at, item) =>
    {
        if (at.GetComponent<XViewBox>() is not { } box)
            return;
        box.showCount = true;
        box.SetItem(item.id, item.count);
    });
}
