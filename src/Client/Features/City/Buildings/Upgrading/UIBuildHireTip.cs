/*
 * Shows one of two states, chosen by the time left on the hired queue: a running hire with its
 * countdown, or the offer of a contract. Refresh makes that choice on opening and again whenever
 * the queues or the bag change. Both states share the UseItem button, which SetButton sets up anew
 * each time. Hiring by item or by diamonds ends in UseItem, which closes the dialog when the
 * request is answered.
 */
namespace Crownmere;

/// <summary>Hires a second team of builders for a time, with a contract from the bag or one that is bought here.</summary>
public sealed class UIBuildHireTip : XUI
{
    const int HiredQueue = ZemCityController.MAX_BUILD_QUEUE, WithItem = 1, WithDiamonds = 2;

    public UIBuildHireTip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("BuildHireTipUI");

    public override void OnStart()
    {
        // Hired builders end their work, and contracts come and go.
        RefreshOn("maincity.queue", "bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
        GuideActionManager.ForceAddClickRect("btn_UseItem", xSubObject("UseItem"));
        GuideManager.Tell("EnterView", "UseItemUI");
    }

    protected override void Refresh()
    {
        // Without its configuration the contract has no name, text or price to show, so the dialog
        // logs this and closes.
        if (ZemItemController.GetItemCfg(ItemIds.BuildersContract) is not { } item)
        {
            GlobalManager.LogError("item == null, id=" + ItemIds.BuildersContract);
            CloseUI();
            return;
        }
        // Each state hides one of these, ShowOffer the first and ShowHired at times the second.
        // Both are turned on again first, or a change of state would leave one hidden.
        foreach (var name in (ReadOnlySpan<string>)["ItemActive", "UseItem"])
            xSubObject(name).SetActive(true);
        var owned = Bag.GetItemCount(ItemIds.BuildersContract);
        var active = City.GetBuildQueueActiveTime(HiredQueue);
        var box = xWidget<XZemViewBox>("vb");
        // The count of owned contracts matters only for the offer, so it is left out while a hire
        // runs.
        box.showCount = active < 1;
        box.SetItem(ItemIds.BuildersContract, owned);
        xLabel("ItemName").SetText(ZemItemController.GetItemName(item));
        if (active > 0)
            ShowHired(active);
        else
            ShowOffer(item, owned);
    }

    void ShowHired(int seconds)
    {
        xLabel("NeedCount").SetText("");
        xLabel("ItemDesc").SetTextKey("buildQueue_tips4");
        var time = xWidget<XCountdown>("ItemActive");
        time.before_string = Localization.Get("word_validityPeriod") + ": ";
        // The dialog closes by itself when the hire runs out while it is open.
        time.StartCountdown(seconds, CloseUI, false);
        SetButton("button_teal", "castle_construction", 0, () =>
        {
            // With a free queue the player is led on to something to upgrade; without one the
            // button just closes the dialog.
            if (City.GetIdleBuildingQueue() > 0)
                City.CheckCanUpgradeBuild();
            CloseUI();
        });
        // The button goes away while the hired queue is busy with a build.
        xSubObject("UseItem").SetActive(!ZemCityController.BuildOnUpgrade(City.GetBuildQueueData(HiredQueue)));
    }

    void ShowOffer(JsonTree item, int owned)
    {
        xSubObject("ItemActive").SetActive(false);
        xLabel("NeedCount").SetText(Localization.Get("mail_function_363", 1));
        xLabel("ItemDesc").SetText(ZemItemController.GetItemDes(item));
        var price = ZemItemController.GetItemPrice(ItemIds.BuildersContract);
        // A contract in the bag is used before any diamonds are asked for. Otherwise UseItem runs
        // only as the callback of UseDiamond, and the type tells the request which way was taken.
        if (owned > 0)
            SetButton("button_teal", "Maincity_6", 0, () => UseItem(WithItem));
        else
            SetButton("button_amber", "teleport_function_17", price,
                () => Shop.UseDiamond(price, () => UseItem(WithDiamonds), ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX));
    }

    void SetButton(string sprite, string text, int price, Action act)
    {
        // Sprite, listener, text and price are set together, so nothing of the other state stays
        // on the shared button. A price of 0 stands for a button that costs nothing.
        var button = xButton("UseItem");
        button.SetButtonSpriteName(sprite);
        button.SetListener(_ => act());
        xLabel("BtnLbl").SetTextKey(text);
        xWidget<PriceTag>("UseItem").ShowIfAny(price);
    }

    void UseItem(int type) => City.BuySecondQueue(ItemIds.BuildersContract, 1, type, _ =>
    {
        UIMgr.instance.ShowMessage("buildQueue_tips3");
        CloseUI();
    });
}
