namespace Crownmere;

/// <summary>Fills the lists of reward dialogs. Each cell has an item box and, where there is room, the item's name.</summary>
static class RewardItems
{
    public static void Show(XUI screen, string list, IEnumerable<ID_Count> items)
    {
        screen.xWidget<XList>(list).Fill(items, static (cell, item) => Fill(cell, item));
        Fit(screen, list);
    }

    /// <summary>Makes the window as high as the list wants.</summary>
    public static void Fit(XUI screen, string list)
    {
        var rows = screen.xWidget<XList>(list);
        screen.topFrame!.FitTo(rows.gameObject.GetComponentInParent<ScrollView>()!, rows.GetComponent<Widget>()!.Height);
    }

    static void Fill(GameObject cell, ID_Count item)
    {
        cell.FindComponent<XZemViewBox>()?.SetItem(item.id, item.count);
        cell.GetComponentInChildren<XZemViewBox2>()?.SetItem(item.id, item.count);
        Elements.Find<Label>(cell, "name").SetText(ZemItemController.GetItemName(item.id));
    }
}
