/*
 * Asks how many draughts to take and then applies them. OnShow decides whether the player uses his
 * own or, having none, buys them, and sets the range of the number bar. ChangeSelectNum shows what
 * the chosen number brings and costs. Confirm passes through the diamond purchase or the
 * agreement, and both lead to Use, which closes the screen and hands the number to the right place
 * for the item.
 */
namespace Crownmere;

/// <summary>How many draughts to take for evenings, walks or luck. Those that the player lacks cost diamonds.</summary>
public sealed class UIUseLoverItem : XUI
{
    /// <summary>What each draught gives, how that is called, and which silenced question its price has.</summary>
    static readonly Dictionary<string, (string Effect, string Name, ZemShopController.EUseDiamondTipFlag Flag)> s_items = new()
    {
        [LoverController.LUCK_NUM_ITEM] = ("luck", "visit_3", ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX_LUCK_DAN),
        [LoverController.TRAIN_ITEM] = ("train_time", "child_11", ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX_TRAIN_DAN),
        [LoverController.LOVE_DAN] = ("call", "lover_16", ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX_LOVE_DAN),
        [LoverController.FIND_NUM_ITEM] = ("search", "visit_2", ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX_SEARCH_DAN),
    };

    string itemId = "";
    /// <summary>
    /// True when he owns none at all. With at least one he can only use what he has, and the bar
    /// ends there.
    /// </summary>
    bool m_isBuying;

    public UIUseLoverItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    int Price => ZemItemController.GetItemPrice(itemId) * Number.curNum;

    /// <param name="maxNum">The most that make sense.</param>
    /// <param name="cb">Spends the draughts of children, and is told their "num".</param>
    public static void Show(string itemid, int maxNum, XCallbackFunc? cb) =>
        UIMgr.instance.ShowUI("UseLoverItemUI", JsonTree.Create("itemid", itemid, "maxNum", maxNum, "cb", cb));

    public override void OnStart() => xButton("okBtn").SetListener(_ => Confirm());

    public override void OnShow(XEvent e)
    {
        itemId = e.ps.GetString("itemid");
        // At least 1, so that the bar has a number to offer even if the caller says that none make
        // sense.
        var (owned, most) = ((int)Bag.GetItemCount(itemId), Math.Max(1, e.ps.GetInt("maxNum")));
        m_isBuying = owned < 1;
        xLabel("titleLab").SetTextKey(m_isBuying ? "prison_8" : "word_use");
        var box = xWidget<XZemViewBox>("vb");
        box.showCount = false;
        box.SetItem(itemId, owned);
        xLabel("itemName").SetText(ZemItemController.GetItemName(itemId));
        xLabel("iconNum").SetText($"{Localization.Get("word_number")}: {owned}");
        // With 7 owned and 5 sensible the bar ends at 5, with 2 owned at 2, and when buying at 5.
        // itemId and m_isBuying are set before, because ChangeSelectNum reads both.
        Number.SetNum(m_isBuying ? most : Math.Min(most, owned), XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, ChangeSelectNum);
        Number.SetNum(1);
    }

    public void ChangeSelectNum()
    {
        // An item without an entry in s_items has no effect to show, so the texts and the button
        // stay as they are.
        if (!s_items.TryGetValue(itemId, out var kind))
            return;
        // The entry names the field of the item table: luck reads "effect.luck". At 5 for each
        // draught, three of them show 15.
        var each = ConfigManager.GetRow("item", itemId).GetInt("effect." + kind.Effect);
        var gain = Number.curNum * each;
        var result = itemId == LoverController.LUCK_NUM_ITEM ? Luck(gain, each) : $"+{gain}";
        xLabel("luckNum").SetText($"{Localization.Get(kind.Name)}: {result}");
        xButton("okBtn").SetTextKey(m_isBuying ? "teleport_function_17" : "word_ok");
        xButton("okBtn").SetButtonSpriteName(m_isBuying ? "button_amber" : "button_teal");
        xWidget<PriceTag>("okBtn").ShowIfAny(m_isBuying ? Price : 0);
    }

    /// <summary>Red says that not one more fits in.</summary>
    static string Luck(int gain, int each)
    {
        // With a top of 100 and 10 for each, a result of 85 is plain, since 95 is below the top;
        // 90 turns red, since one more would reach 100.
        var luck = Lovers.GetCurLuck() + gain;
        return $"{(Lovers.MaxLuck > luck + each ? Tints.Plain : Tints.Worse)}{luck}[-]/{Lovers.MaxLuck}";
    }

    void Confirm()
    {
        // Only a purchase needs the flag from the table; his own draughts go to the agreement as
        // item and number.
        if (m_isBuying && s_items.TryGetValue(itemId, out var kind))
            Shop.UseDiamond(Price, Use, kind.Flag);
        else
            Agreement.To([(itemId, Number.curNum)], Use);
    }

    void Use()
    {
        // Taken before closing, while the number bar still belongs to an open screen.
        var count = Number.curNum;
        CloseUI();
        switch (itemId)
        {
            case LoverController.LUCK_NUM_ITEM:
                Lovers.AddLuck(count);
                break;
            case LoverController.FIND_NUM_ITEM:
                Lovers.AddFind(count);
                break;
            case LoverController.LOVE_DAN:
                Lovers.AddCall(count);
                break;
            // The children's draughts are spent by whoever opened the screen. Without a callback
            // in the view data nothing happens. It is read after CloseUI, so closing must leave
            // viewData in place.
            case LoverController.TRAIN_ITEM:
                (viewData!["cb"] as XCallbackFunc)?.Invoke(JsonTree.Create("num", count));
                break;
        }
    }
}
