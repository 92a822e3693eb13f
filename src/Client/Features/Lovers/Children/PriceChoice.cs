namespace Crownmere;

/// <summary>The things of which the player pays one for a proposal. Its layout is the part "price_choice".</summary>
public sealed class PriceChoice : XUIBehaviour
{
    const string Diamonds = "D";

    JsonTree itemJst = JsonTree.Empty;

    /// <summary>The showing of the page for which something is chosen.</summary>
    int m_visit;

    UIToggleEx Tabs => GetComponent<UIToggleEx>()!;

    /// <summary>What is chosen.</summary>
    public string Item => itemJst.GetKeys().ElementAtOrDefault(int.Parse(Tabs.currentTab?.gameObject.Name ?? "0")) ?? "";

    public override void OnStart() => RefreshOn("user_info.score", "bagView.item_list");

    /// <summary>Begins with what the player has for it, and with diamonds only where he has nothing else. His own choice stays.</summary>
    /// <param name="child">Whose age or title sets the price.</param>
    public void Show(JsonTree child)
    {
        var (visit, chosen) = (gameObject.GetComponentInParent<XUI>()!.ShownTimes, Item);
        itemJst = LoverController.StageOf(child).GetTree("propose_need");
        Refresh();
        var ways = itemJst.GetKeys();
        var way = visit == m_visit ? ways.IndexOf(chosen)
            : ways.FindIndex(item => item != Diamonds && Bag.GetItemCount(item) >= itemJst.GetInt(item));
        m_visit = visit;
        Tabs.SetTab($"{Math.Max(0, way)}", true);
    }

    /// <summary>What there is to pay with.</summary>
    protected override void Refresh()
    {
        foreach (var (index, box) in gameObject.Children.Index())
        {
            box.SetActive(index < itemJst.Count);
            if (index >= itemJst.Count)
                continue;
            var item = itemJst.GetKeys()[index];
            var view = box.GetWidget<XZemViewBox2>("vb");
            view.showCount = true;
            view.SetItem(item, item == Diamonds ? Lord.diamond : Bag.GetItemCount(item), true);
            // A click on the item explains it and chooses it as well.
            view.SetListener(_ =>
            {
                Tabs.SetTab(box.Name, true);
                UITip.ShowZemItemTip(ZemItemController.GetItemCfg(item)!);
            });
            box.GetWidget<Label>("Label").SetText($"{Localization.Get("marriage_35")}: {itemJst.GetInt(item)}");
        }
    }

    /// <summary>Whether the player has enough of what he has chosen; tells him when he hasn't.</summary>
    public bool IsEnough()
    {
        var need = itemJst.GetInt(Item);
        if (Item == Diamonds)
            return Lord.checkMoney(Diamonds, need, true);
        if (Bag.GetItemCount(Item) >= need)
            return true;
        UIMgr.instance.ShowMessage($"{Localization.Get("msg_code_9")}[{ZemItemController.GetItemName(Item)}]");
        return false;
    }
}
