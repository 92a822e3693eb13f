namespace Crownmere;

/// <summary>How many of one speed-up item: what they save, what would be wasted, and what they cost if they must be bought.</summary>
public sealed class UIUseSpeedItems : XUI
{
    internal const string Screen = "UseSpeedItemsUI";

    string m_itemId = "";

    public UIUseSpeedItems() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    bool IsFree => Bag.FreeItem?.Item == m_itemId;

    bool IsBuying => !IsFree && Bag.GetItemCount(m_itemId) < 1;

    int SecondsEach => Math.Max(1, GetSpeedTimeCount(m_itemId, 1));

    /// <summary>The seconds that must be paid for.</summary>
    int TimeLeft => ((XCountdown)viewData!["needTime_cd"]!).remainingSeconds
        - (viewData.GetBool("can_use_free_time") ? Lord.vip_free_time : 0);

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    /// <param name="needTime_cd">Counts down the time that is left.</param>
    /// <param name="cb">Gets "itemId", "use_num", and "isBuy" when diamonds shall pay for them.</param>
    public static void Show(string itemId, XCountdown needTime_cd, UIEventCallback cb, bool can_use_free_time) => UIMgr.instance.ShowUI(
        Screen, JsonTree.Create("itemId", itemId, "needTime_cd", needTime_cd, "cb", cb, "can_use_free_time", can_use_free_time));

    /// <summary>The seconds that a number of items saves.</summary>
    public static int GetSpeedTimeCount(string id, int count) =>
        ZemItemController.GetItemCfg(id) is { } item ? count * Math.Max(0, ItemController.getEffectByType(item)) : 0;

    public override void OnStart()
    {
        xButton("use").SetListener(_ => Use());
        RefreshOn("bagView.item_list", "user_info.vip_lv");
        // Allies may help meanwhile.
        UIMgr.instance.eventService.SetEventListener(ZemCityController.EVENT_BUILDING_USE_ITEM, this, RefreshSoon);
    }

    public override void OnShow(XEvent e)
    {
        m_itemId = e.ps.GetString("itemId");
        var (need, most) = ShowOwned();
        // Whoever taps an item that is too large wants it all the same; he is told what he would waste.
        Number.SetNum(IsFree ? 1 : Math.Max(1, ZemItemController.GetAdciseUseSpeedItemCount(need, SecondsEach, most)));
    }

    protected override void Refresh()
    {
        var chosen = Number.curNum;
        ShowOwned();
        Number.SetNum(chosen);
    }

    /// <summary>Shows how many there are, and gives the seconds that are left and the most items that they take.</summary>
    (int Need, int Most) ShowOwned()
    {
        var (need, owned) = (Math.Max(0, TimeLeft), Bag.GetItemCount(m_itemId));
        var box = xWidget<XZemViewBox>("vb");
        box.showCount = !IsBuying && !IsFree;
        box.SetItem(m_itemId, owned);
        xLabel("itemName").SetText(ZemItemController.GetItemName(m_itemId));

        var most = Math.Max(1, (need + SecondsEach - 1) / SecondsEach);
        most = IsFree ? 1 : owned > 0 ? Math.Min(most, owned) : most;
        Number.SetNum(most, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, ShowNumber);
        return (need, most);
    }

    public override void OnClose(XEvent e) => UIMgr.instance.OnEvent("CastleWallRepairUI", "UpdateUI");

    void ShowNumber()
    {
        var seconds = SecondsEach * Number.curNum;
        xLabel("Time").SetText(XCountdown.GetTimeString(seconds));
        ShowOvershoot(seconds - TimeLeft);
        xButton("use").SetButtonSpriteName(IsBuying ? "button_amber" : "button_teal");
        xButton("use").SetTextKey(IsBuying ? "teleport_function_17" : IsFree ? "word_freeofcharge" : "word_use");
        xWidget<PriceTag>("use").ShowIfAny(IsBuying ? Price : 0);
    }

    /// <summary>What is wasted grows while the player thinks.</summary>
    void ShowOvershoot(int seconds)
    {
        var label = xWidget<XCountdown>("Overshoot");
        label.StopCountDown();
        label.Label.SetText("");
        if (seconds <= 0)
            return;
        label.stringFormatStr = Localization.Get("Maincity_255") + " ({0})";
        label.StartIncrease(seconds, XCountdown.GetModeBySeconds(seconds), ShowNumber, -1);
    }

    int Price => ZemItemController.GetItemPrice(m_itemId) * Number.curNum;

    void Use()
    {
        if (Number.curNum < 1)
            UIMgr.instance.ShowMessage("Maincity_136");
        else if (IsBuying)
            Shop
                .UseDiamond(Price, () => Answer(true), ZemShopController.EUseDiamondTipFlag.BUY_AND_USE_SPEED_ITEM);
        else if (IsFree)
            Answer(false);
        else
            // On a slow line he may still see some that are used up. None are bought in their place.
            Agreement.To([(m_itemId, Number.curNum)], () => Answer(false));
    }

    void Answer(bool isBuy)
    {
        var choice = JsonTree.Create("itemId", m_itemId, "use_num", Number.curNum, "isBuy", isBuy);
        CloseUI();
        (viewData!["cb"] as UIEventCallback)?.Invoke(choice);
    }
}
