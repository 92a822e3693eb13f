namespace Crownmere;

/// <summary>Fills rows that offer an item: to use, or to buy when the player has none. Their layout is the part "item_row".</summary>
static class ItemRow
{
    const int Height = 86, Gap = 6;

    /// <summary>Fills the list of a dialog and makes its window as high as the rows.</summary>
    public static void FillList(XUI screen, IEnumerable<Action<GameObject>> rows)
    {
        screen.xWidget<XList>("list").Fill(rows, static (row, show) => show(row));
        screen.gameObject.FindDeep("Empty")?.SetActive(screen.xWidget<XList>("list").count == 0);
        Fit(screen);
    }

    /// <summary>Makes the window as high as the rows and goes back to the first one.</summary>
    public static void Fit(XUI screen) =>
        screen.topFrame!.FitTo(screen.xWidget<ScrollView>("list"),
            screen.xWidget<XList>("list").count * (Height + Gap) - Gap, EmptyState.Room);

    public static Action<GameObject> For(string itemId, Action use, Action? buy = null) => row => Show(row, itemId, use, buy);

    /// <param name="use">It takes no diamonds, even if the last item is gone and the word of that still on its way.</param>
    /// <param name="buy">None when the item isn't for sale here.</param>
    public static void Show(GameObject row, string itemId, Action use, Action? buy = null)
    {
        row.Name = itemId;
        var isFree = Bag.FreeItem is { } free && free.Item == itemId;
        var item = ZemItemController.GetItemCfg(itemId) ?? JsonTree.Empty;
        var owned = Bag.GetItemCount64(itemId);
        var price = ZemItemController.GetItemPrice(itemId);
        Show(row, ZemItemController.GetItemName(item), ZemItemController.GetItemNote(item), isFree ? "word_freeofcharge" : "word_use",
            () => Agreement.To([(itemId, owned)], use));
        var box = row.GetWidget<XZemViewBox>("vb");
        box.showCount = owned > 0;
        box.SetItem(itemId, owned);

        var canUse = owned > 0 || isFree;
        row.GetElement("UseBtn").SetActive(canUse);
        row.GetElement("BuyBtn").SetActive(!canUse && buy is not null && price > 0);
        if (buy is null)
            return;
        row.FindDeep("BuyBtn").SetListener(_ => buy());
        row.GetWidget<PriceTag>("BuyBtn").Show("D", price);
    }

    /// <summary>Shows something that isn't an item in the same way.</summary>
    /// <param name="button">Text key.</param>
    public static void Show(GameObject row, string icon, string name, string text, string button, Action use)
    {
        Show(row, name, text, button, use);
        var box = row.GetWidget<XZemViewBox>("vb");
        box.Clear();
        box.SetIcon(icon);
    }

    static void Show(GameObject row, string name, string text, string button, Action use)
    {
        row.GetWidget<Label>("Name").SetText(name);
        row.GetWidget<XCountdown>("Desc").StopCountDown();
        row.GetWidget<Label>("Desc").SetText(text);
        row.GetElement("Select").SetActive(false);
        row.GetElement("BuyBtn").SetActive(false);
        var useButton = row.GetElement("UseBtn");
        useButton.SetActive(true);
        useButton.GetComponent<Button>()!.IsEnabled = true;
        useButton.SetListener(_ => use());
        Elements.Find<Label>(useButton, "Label").SetTextKey(button);
    }
}
