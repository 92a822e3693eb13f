/*
 * Lists the items that restore a building's durability and hands the chosen one to the buying
 * window. OnShow takes the first durability from viewData, after which UIUnionFortressDetail calls
 * UpdateHp by name as it changes. The end of the pause is kept in viewData, where OnMended
 * replaces it before Refresh fills the rows again.
 */
namespace Crownmere;

/// <summary>Sells what mends a building of the alliance. It is used at once, and then the building rests for a while.</summary>
public sealed class UIUnionResourceItem : XUI
{
    /// <summary>
    /// Both the currency shown on the price tag and the column of "item_sell" that Price reads.
    /// </summary>
    const string Points = "POINT_U";

    const int RowHeight = 98;

    /// <summary>
    /// The "curHp" in viewData is only the value at opening; Buy goes by this one.
    /// </summary>
    int curHp;

    public UIUnionResourceItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    int maxHp => viewData!.GetInt("maxHp");

    (int K, int X, int Y) Place => (viewData!.GetInt("k"), viewData.GetInt("x"), viewData.GetInt("y"));

    /// <param name="itemType">What is sold.</param>
    /// <param name="curHp">What the building has left.</param>
    /// <param name="maxHp">What it could have.</param>
    /// <param name="k">The building.</param>
    /// <param name="x">The building.</param>
    /// <param name="y">The building.</param>
    /// <param name="cd_end_time">Until then it can't be mended.</param>
    public static void Show(int itemType, int curHp, int maxHp, int k, int x, int y, int cd_end_time) =>
        UIMgr.instance.ShowUI("UnionResourceItemUI",
        JsonTree.Create("item_type", itemType, "curHp", curHp, "maxHp", maxHp, "k", k, "x", x, "y", y,
            "cd_end_time", cd_end_time));

    public override void OnStart()
    {
        // Another officer may mend it first.
        var dispatch = GlobalManager.main_actor.GetComponent<ZemMsgDispatch>()!;
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_STATUS_INFO, this, OnMended);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GROUP_BUILD_VIEW, this, OnMended);
    }

    public override void OnShow(XEvent e)
    {
        UpdateHp(e.ps.GetInt("curHp"));
        Refresh();
    }

    public void UpdateHp(int hp)
    {
        curHp = hp;
        xLabel("value").SetText(XUtil.OutOf(hp, maxHp, Tints.WorseOnDark));
        // The new text may be wider or narrower, so the row is laid out after it is set.
        xSubObject("MyRes").LayRow(gap: 10);
    }

    protected override void Refresh()
    {
        var items = ZemCityController.GetItemListByType(viewData!.GetInt("item_type")).Select(static item =>
            item.GetString("id")).ToList();
        xWidget<XList>("list").Fill(items, ShowItem);
        // Three items ask for a height of 3 * 98 = 294.
        topFrame!.FitTo(xWidget<ScrollView>("list"), items.Count * RowHeight);
    }

    void ShowItem(GameObject row, string id)
    {
        var item = ZemItemController.GetItemCfg(id) ?? JsonTree.Empty;
        // From 1 up the row shows the countdown instead of the button. With nothing left, or no
        // end given, it can be bought.
        var left = viewData!.GetInt("cd_end_time") - Now;
        var box = row.GetWidget<XZemViewBox>("vb");
        row.Name = id;
        box.showCount = false;
        box.SetItem(id, 0);
        row.GetWidget<Label>("itemName").SetText(ZemItemController.GetItemName(item));
        row.GetWidget<Label>("itemDesc").SetText(ZemItemController.GetItemNote(item));
        row.GetWidget<PriceTag>("buy").Show(Points, Price(id), isAffordable: true);
        row.GetElement("buy").SetActive(left < 1);
        row.GetElement("buy").SetListener(_ => Buy(id));
        row.GetElement("cd_time").SetActive(left >= 1);
        // The same row is filled again after each mending, so its old countdown must end first.
        row.GetWidget<XCountdown>("cd_time").StopCountDown();
        // When the pause is over, only this row is drawn anew, now with its button.
        if (left >= 1)
            row.GetWidget<XCountdown>("cd_time").StartCountdown(left, () => ShowItem(row, id));
    }

    /// <summary>Offers as many as the building needs.</summary>
    void Buy(string id)
    {
        // At 500 of 500 there is nothing to mend, so the buying window isn't opened.
        if (curHp >= maxHp)
            UIMgr.instance.ShowMessage("site_is_whole");
        else
            UIWallBuyItems.ShowUI(id, curHp, maxHp, Place.K, Place.X, Place.Y);
    }

    void OnMended(XEvent e)
    {
        var site = e.ps.GetTree("flagInfo");
        // Both messages may be about other buildings, and only this one's changes the pause here.
        if (!IsActive() || (site.GetInt("k"), site.GetInt("x"), site.GetInt("y")) != Place)
            return;
        // ShowItem reads the end of the pause from viewData, so it must be stored before Refresh.
        viewData!["cd_end_time"] = site.GetInt("fixEndTime");
        Refresh();
    }

    static int Price(string id) => ConfigManager.GetRow("item_sell", id).GetInt(Points);
}
