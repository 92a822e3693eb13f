/*
 * Turns surplus items into one store currency, m_itemId. Both lists and the totals are drawn from
 * m_chosen: a tick in "ContainerItems" or a change in a chosen row ends in Choose, which edits
 * that map and redraws what depends on it. Decompose sends the map to the shop, and the reply
 * empties it through UpdateUI. Refresh first trims the map to what the bag still holds, so the
 * drawing after it never shows more than is owned.
 */
namespace Crownmere;

/// <summary>Takes apart what the player has too much of. What comes of it is money in one of the market's stores.</summary>
public sealed class UIDecomposeShop : XUI
{
    const string Sand = "SS";

    /// <summary>How many of each chosen item go.</summary>
    readonly Dictionary<string, int> m_chosen = [];

    /// <summary>
    /// The currency wanted. It selects which items are listed and which "resolve." value counts in
    /// the yield, so OnShow sets it before anything is drawn.
    /// </summary>
    string m_itemId = Sand;

    public UIDecomposeShop() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="itemId">What the player wants.</param>
    public static void Show(string itemId = Sand) => UIMgr.instance.ShowUI("DecomposeShopUI", JsonTree.Create("itemId", itemId));

    public override void OnStart()
    {
        xButton("btnDecompose").SetListener(_ => Decompose());
        PlayerEvents.SetEventListener(CommonEventName.UpdateDecomposeData, this, OnUpdateDecomposeData);
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        m_itemId = e.ps.GetString("itemId") is { Length: > 0 } item ? item : Sand;
        UpdateUI();
    }

    void UpdateUI()
    {
        m_chosen.Clear();
        Refresh();
    }

    /// <summary>What the player has chosen stays, as far as he still has so much.</summary>
    protected override void Refresh()
    {
        // The loop writes to m_chosen, so it walks over a copy. With 5 chosen and 3 left in the
        // bag the entry becomes 3; with none left it goes.
        foreach (var (item, count) in m_chosen.ToList())
            if (Math.Min(count, Bag.GetItemCount(item)) is > 0 and var left)
                m_chosen[item] = left;
            else
                m_chosen.Remove(item);
        var spare = Bag.GetBagItemsByCanResolve(m_itemId).OrderBy(static item => item.GetInt("sort"))
            .ThenBy(static item => item.GetInt("quality")).ToList();
        xLabel("what").SetText(Localization.Get("scrap_choose", Localization.Get("item_name_" + m_itemId)));
        xWidget<XList>("ContainerItems").Fill(spare.ConvertAll(static item => item.GetString("id")),
            (cell, id) => cell.GetComponent<XItemSelectedState>()!.SetItemId(id, Choose, m_chosen.ContainsKey(id)));
        xWidget<EmptyState>("none").Show(spare.Count == 0);
        UpdateSelectedItemUI();
    }

    void OnUpdateDecomposeData(XEvent e)
    {
        // The event comes through PlayerEvents and not from a certain window, so it is ignored
        // while this one isn't active.
        if (IsActive())
            Choose(e.ps);
    }

    /// <summary>An item joins those that go, leaves them, or another number of it goes.</summary>
    void Choose(JsonTree choice)
    {
        var item = choice.GetString("itemId");
        var isNew = !m_chosen.ContainsKey(item);
        // A newly chosen item gets the proposed number, whatever count the event carries; only one
        // already chosen takes "count" from it.
        if (choice.GetBool("state"))
            m_chosen[item] = isNew ? Propose(item) : choice.GetInt("count");
        else
            m_chosen.Remove(item);
        // The rows are filled anew only when one comes or goes. For a new number the totals
        // suffice, and the number bar that has just reported isn't set again.
        if (isNew || !choice.GetBool("state"))
            UpdateSelectedItemUI();
        else
            UpdateDecomposeFragment();
    }

    /// <summary>All that there is; of soulstones those that their hero needs no more, or else one.</summary>
    static int Propose(string item)
    {
        var owned = Bag.GetItemCount(item);
        return ZemItemController.GetItemCfg(item)!.GetInt("type") != Soulstones.Type ? owned : Heroes.GetOwnHeros(hero =>
            hero.GetString("soulstone") == item).Sum(hero => (int)Soulstones.Spare(Tables, hero, owned)) is > 0 and var spare ? spare : 1;
    }

    void UpdateSelectedItemUI()
    {
        xWidget<XList>("ContainerSelected").Fill([.. m_chosen],
            static (row, chosen) => row.GetComponent<XDecomposeItemCell>()!.SetItemId(chosen.Key, chosen.Value));
        xWidget<EmptyState>("nothing").Show(m_chosen.Count == 0);
        UpdateDecomposeFragment();
    }

    void UpdateDecomposeFragment()
    {
        // Three pieces with a "resolve." value of 20 add 60. The same item can have another value
        // for another currency.
        var yield = m_chosen.Sum(chosen => chosen.Value * ZemItemController.GetItemCfg(chosen.Key)!.GetInt64("resolve." + m_itemId));
        xWidget<Sprite>("ButtomInfo/icon").SetSpriteName(ZemItemController.GetItemIcon(m_itemId));
        xLabel("ButtomInfo/own").SetText(XUtil.ToFormatString(Bag.GetItemCount(m_itemId), 1));
        xLabel("ButtomInfo/yield").SetText($"+{XUtil.ToFormatString(yield, 1)}");
        xSubObject("ButtomInfo").LayRow();
        xSubObject("btnDecompose").SetPossible(yield > 0);
    }

    void Decompose()
    {
        // Entries with the number 0 stay out of the request, and if nothing remains only a message
        // appears.
        var items = new JsonTree();
        foreach (var (item, count) in m_chosen)
            if (count > 0)
                items[item] = count;
        if (items.Count == 0)
            UIMgr.instance.ShowMessage("formation_noSelectN");
        else
            Shop.DecomposeItem(items, WhileOpen(_ => UpdateUI()));
    }
}
