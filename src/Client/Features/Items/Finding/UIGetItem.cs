using System.Globalization;

namespace Crownmere;

/// <summary>Where a missing item can be had; a tap on a place leads there.</summary>
public sealed class UIGetItem : XUI
{
    const string SoulStone = "soulStone";

    public UIGetItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Item => viewData!.GetString("itemId");

    int Needed => viewData!.GetInt("needNum");

    /// <param name="type">"Item", or "soulStone" for what wakes a hero.</param>
    /// <param name="cb">Told when the player has bought the item.</param>
    /// <param name="needNum">How many are needed; 0 when that isn't certain.</param>
    public static void Show(string type, string itemId, XCallbackFunc? cb = null, int needNum = 0) =>
        UIMgr.instance.ShowUI("GetItemUI", JsonTree.Create("type", type, "itemId", itemId, "cb", cb, "needNum", needNum));

    public override void OnStart()
    {
        base.OnStart();
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Refresh();
    }

    protected override void Refresh()
    {
        var item = ZemItemController.GetItemCfg(Item) ?? JsonTree.Empty;
        var isStone = viewData!.GetString("type") == SoulStone;
        var ways = isStone ? ZemItemController.GetItemGetWayTip(Item) ?? JsonTree.Empty : item.GetSubJsonTree("get_way");
        if (ways is null)
        {
            CloseUI();
            return;
        }
        var owned = Bag.GetItemCount(Item);
        xWidget<XZemViewBox>("vb").SetItem(Item, owned);
        xLabel("ItemName").SetText(ZemItemController.GetItemName(item));
        xLabel("Tips").SetText(ZemItemController.GetItemNote(item));
        xLabel("nowNum").SetText(Needed > 0 ? $"{owned}/{Needed}" : "");
        xWidget<XList>("list").Fill(ways.GetKeys().Select(ways.GetString).Where(ZemItemController.Leads), ShowWay);
        topFrame!.FitTo(xWidget<ScrollView>("list"), xWidget<XList>("list").GetComponent<Widget>()!.Height);
    }

    /// <summary>A way is a number that the bag knows, or a level of the campaign.</summary>
    void ShowWay(GameObject row, string way)
    {
        var isLevel = !int.TryParse(way, CultureInfo.InvariantCulture, out _);
        row.GetWidget<Label>("name").SetText(Localization.Get(isLevel ? "barrier_name_" + way : "get_way_" + way));
        row.GetElement("LockBtn").SetActive(!isLevel);
        row.SetListener(_ =>
        {
            if (isLevel || UIMgr.instance.IsUIActive("CombatUI"))
                UIMgr.instance.ShowMessage(isLevel ? "copy_tips1" : "quitBattleTry");
            else
                Bag.GotoByWayId(way, Item, CloseUI, viewData!["cb"] as XCallbackFunc, Math.Max(1, Needed - Bag.GetItemCount(Item)));
        });
    }
}
