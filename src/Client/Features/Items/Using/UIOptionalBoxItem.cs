/*
 * Reads the possible contents of a box from the configuration, lets the player pick one and a
 * number of boxes, and opens them after a question. OnShow calls Fill, which rebuilds m_choices,
 * the rows and the first choice. The rows stand in the order of m_choices, so one position serves
 * for the list, the taps and m_chosen. Choose sets the limit of the number bar, Confirm sends the
 * choice, and OnOpened either fills the dialog again or closes it.
 */
namespace Crownmere;

/// <summary>Opens boxes of which the player chooses the content.</summary>
public sealed class UIOptionalBoxItem : XUI
{
    /// <summary>
    /// Index is the key in the configuration, not the position in this list. If the second of the
    /// keys 1, 2, 3 has no content, key 3 stands at position 1 and is still sent as 3.
    /// </summary>
    readonly List<(string Index, string Item, int Count)> m_choices = [];

    string m_itemID = "";
    /// <summary>
    /// A choice of -1 means none: no row is marked, and Confirm refuses.
    /// </summary>
    int m_chosen = -1, m_boxes;

    public UIOptionalBoxItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    string Wanted => viewData!.GetString("needItemId");

    /// <summary>How many the caller still hopes for, beside those that the player has.</summary>
    long Missing => Wanted == "" || !IsAvailable(Wanted) ? 0
        : Math.Max(0, Math.Max(1, viewData!.GetInt("need_num")) - Bag.GetAllKindsItemCount(Wanted));

    /// <param name="count">How many boxes there are.</param>
    /// <param name="needItemId">What the caller hopes for, and how many of it in all; it is chosen at first.</param>
    /// <param name="cb">Gets the reply of each opening.</param>
    public static void ShowUI(string itemID, int count, string needItemId, int needNum, XCallbackFunc? cb) => UIMgr.instance.ShowUI(
        "OptionalBoxItemUI", JsonTree.Create("need_num", needNum, "item_id", itemID, "count", count, "cb", cb, "needItemId", needItemId));

    public override void OnStart()
    {
        xButton("btn_cancel").SetListener(_ => CloseUI());
        xButton("btn_ok").SetListener(_ => Confirm());
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        m_itemID = e.ps.GetString("item_id");
        xLabel("BoxName").SetText(ZemItemController.GetItemName(m_itemID));
        Fill(e.ps.GetInt("count"));
    }

    protected override void Refresh()
    {
        // Only the rows are drawn again, so the player's choice and number outlast a change in the
        // bag.
        foreach (var (i, row) in xWidget<XList>("BagItemList").Index())
            ShowChoice(row.gameObject, i);
    }

    void Fill(int boxes)
    {
        m_choices.Clear();
        m_boxes = boxes;
        // An unknown box yields an empty list instead of an error. Entries without content are
        // skipped, and of several items in one entry only the first counts.
        foreach (var (index, choice) in ConfigManager.GetConfig("f_lottery_list",
            ZemItemController.GetItemCfg(m_itemID)?.GetString("funct_id") ?? "") ?? [])
            if ((choice as JsonTree)?.GetSubJsonTree("item") is { Count: > 0 } content)
                m_choices.Add((index, content.GetKeys()[0], content.GetInt(content.GetKeys()[0])));
        xWidget<XList>("BagItemList").Fill(m_choices.Index(), (row, entry) => ShowChoice(row, entry.Index));

        var wanted = m_choices.FindIndex(choice => choice.Item == Wanted && IsAvailable(choice.Item));
        // Without an available wish the first available choice is taken; if there is none, this
        // passes -1.
        Choose(wanted >= 0 ? wanted : m_choices.FindIndex(static choice => IsAvailable(choice.Item)));
        var each = wanted >= 0 ? Math.Max(1, m_choices[wanted].Count) : 1;
        // Rounds up: with 30 missing and 8 in each box, (30 + 7) / 8 gives 4 boxes. If nothing is
        // missing the result is 0, which is raised to 1. This must follow Choose, which sets up
        // the bar anew.
        Number.SetNum(wanted >= 0 ? (int)Math.Max(1, (Missing + each - 1) / each) : 1);
    }

    void ShowChoice(GameObject row, int index)
    {
        var (_, item, count) = m_choices[index];
        var box = row.GetWidget<XZemViewBox>("vb");
        (box.showCount, box.showTip) = (true, false);
        box.SetItem(item, count);
        row.GetWidget<Label>("itemName").SetText(ZemItemController.GetItemName(item));
        row.GetWidget<Label>("num")
            .SetText($"{Localization.Get("castle_have")}: {XUtil.ToFormatString(Bag.GetAllKindsItemCount(item), 1)}");
        row.GetComponent<Widget>().SetGrey(!IsAvailable(item));
        // The box lies within the row and gets the same listener, so a tap on either one chooses.
        foreach (var place in (GameObject[])[row, box.gameObject])
            place.SetListener(_ => Tap(index));
    }

    void Tap(int index)
    {
        // Unavailable choices are listed in grey, but a tap on them changes nothing.
        if (!IsAvailable(m_choices[index].Item))
            return;
        Choose(index);
        Number.SetNum(1);
    }

    /// <summary>A hero's skin is only needed once.</summary>
    static bool IsAvailable(string item) =>
        ZemItemController.GetItemCfg(item)?.GetInt("type") != (int)enItemType.HeroSkin || Bag.CheckLimitItemUnlock(item);

    /// <summary>
    /// The bar ends at the smaller of the boxes at hand and the number that the item's own limit
    /// allows: 10 boxes for something that can be taken once give 1. With -1 only the boxes count.
    /// </summary>
    void Choose(int index)
    {
        m_chosen = index;
        foreach (var (i, row) in xWidget<XList>("BagItemList").Index())
            row.gameObject.GetElement("Select").SetActive(i == index);
        // Clothes are only needed once.
        var most = index < 0 ? m_boxes : Math.Min(m_boxes, ZemItemController.GetItemMaxExchangeCount(m_choices[index].Item, out _));
        Number.SetNum(most, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, ShowNumber);
    }

    void ShowNumber()
    {
        // Runs as the callback of the number bar, which is also set up when nothing is chosen;
        // then there is no item to name.
        if (m_chosen >= 0)
        {
            var choice = m_choices[m_chosen];
            var amount = XUtil.ToFormatString(Number.curNum * choice.Count, 1);
            xLabel("BarDesc").SetText($"{Localization.Get("can_get_count")} {amount} {ZemItemController.GetItemName(choice.Item)}");
        }
    }

    void Confirm()
    {
        // Number and choice are copied before the question, so what is sent is exactly what the
        // player agreed to.
        var number = Number.curNum;
        if (number < 1 || m_chosen < 0)
        {
            UIMgr.instance.ShowMessage("formation_noSelectN");
            return;
        }
        // The key is parsed as a whole number when the player agrees, so the keys in the
        // configuration must be numeric.
        var (index, item, count) = m_choices[m_chosen];
        UIMgr.instance.ShowOKCancelMessageBox(
            Localization.Get("Exchange_Materials", number * count, ZemItemController.GetItemName(item), number),
            () => Bag.UseOptionalBox(m_itemID, number, int.Parse(index), OnOpened));
    }

    /// <summary>Whoever buys a hero's skin may need more boxes.</summary>
    void OnOpened(JsonTree reply)
    {
        // Missing is counted afresh from the bag. Boxes must also be left and the skin purchase
        // still be open for another round; in either case the caller gets the reply afterwards.
        if (Missing > 0 && UIMgr.instance.IsUIActive("BuyHeroSkinUI") && Bag.GetItemCount(m_itemID) is > 0 and var left)
            Fill(left);
        else
            CloseUI();
        (viewData!["cb"] as XCallbackFunc)?.Invoke(reply);
    }
}
