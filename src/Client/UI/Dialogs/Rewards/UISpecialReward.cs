namespace Crownmere;

/// <summary>Shows items that the player gets, with a button to take them. The opener learns how it ended.</summary>
public sealed class UISpecialReward : XUI
{
    int m_state;

    /// <summary>An item that stands before the others, with something to add to its name.</summary>
    public sealed record ExpandSpecialRewardData(string id, int count, string end_string = "")
    {
        public ID_Count id_count => new(id, count);
    }

    public UISpecialReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Gets "item_list" when the screen closes, and "state": 1 if the player took them with the button.</param>
    /// <param name="btnTips">A notice in place of the button.</param>
    /// <param name="btnTitle">What the button says.</param>
    public static void ShowUI(List<ID_Count> item_list, UIEventCallback? cb = null, string btnTips = "", string btnTitle = "")
    {
        if (item_list.Count == 0)
            GlobalManager.LogError("item_list.Count == 0");
        else
            UIMgr.instance.ShowUI("SpecialRewardUI",
                JsonTree.Create("items", item_list, "cb", cb, "btnTips", btnTips, "btnTitle", btnTitle));
    }

    public static void ShowUI(JsonTree items, UIEventCallback? cb = null, string btnTips = "", string btnTitle = "") =>
        ShowUI(JsonTree.ToID_CountArray(items), cb, btnTips, btnTitle);

    /// <param name="item_extra_mul">The share of each item that comes on top.</param>
    /// <param name="btnTips">A notice in place of the button.</param>
    public static void ShowUI(List<ID_Count> item_list, List<ExpandSpecialRewardData> extra_items_list, UIEventCallback? cb,
        float item_extra_mul = 0, string btnTips = "")
    {
        if (item_list.Count + extra_items_list.Count == 0)
            GlobalManager.LogError("list.Count == 0");
        else
            UIMgr.instance.ShowUI("SpecialRewardUI",
                JsonTree.Create("items", item_list, "extra_items", extra_items_list, "cb", cb,
                    "item_extra_mul", item_extra_mul, "btnTips", btnTips));
    }

    public override void OnStart()
    {
        xButton("BtnOk").SetListener(_ =>
        {
            m_state = 1;
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        m_state = 0;
        var notice = e.ps.GetString("btnTips");
        // Light is for what the player really gets, and then somebody waits to hand it over.
        xSubObject("rays").SetActive(notice == "" && e.ps.GetUIEventCallback("cb") is not null);
        xSubObject("BtnOk").SetActive(notice == "");
        xSubObject("BtnTips").SetActive(notice != "");
        xLabel("BtnTips").SetText(notice);
        xLabel("BtnOk/Label").SetText(e.ps.GetString("btnTitle") is { Length: > 0 } title ? title : Localization.Get("s_ok"));

        var extra = e.ps["extra_items"] as List<ExpandSpecialRewardData> ?? [];
        var items = e.ps["items"] as List<ID_Count> ?? [];
        var share = e.ps.GetFloat("item_extra_mul");
        xWidget<XList>("list").Fill(
            [.. extra.Select(static one => (one.id_count, one.end_string, 0f)), .. items.Select(one => (one, "", share))], ShowItem);
        RewardItems.Fit(this, "list");
    }

    public override void OnClose(XEvent e) =>
        viewData?.GetUIEventCallback("cb")?.Invoke(JsonTree.Create("item_list", viewData["items"], "state", m_state));

    static void ShowItem(GameObject cell, (ID_Count Item, string Ending, float Share) shown)
    {
        var ((id, count), ending, share) = shown;
        var box = cell.GetWidget<XZemViewBox>("vb");
        box.Clear();
        box.SetItem(id, count);
        var isGift = id == ItemIds.RedDiamonds;
        if (share > 0)
            box.SetLblText($"{ColorConst.White}{count}{ColorConst.Green} +{DailyBoxes.Bonus(count, share)}");
        else if (isGift)
            box.SetLblText($"{ColorConst.Green}{count}");
        cell.GetWidget<Label>("name").SetText(isGift
            ? string.Format(ColorConst.GreenFormat, Localization.Get("wold_Amber_Mark3"))
            : ZemItemController.GetItemName(id) + ending);
    }
}
