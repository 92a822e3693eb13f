namespace Crownmere;

/// <summary>Shows items with a description, and buttons that the opener chooses. They leave the box open.</summary>
public sealed class UIRewardBox : XUI
{
    /// <summary>An item and how many of it.</summary>
    public readonly record struct ItemInfo(string id, int num);

    /// <summary>A button: text key, sprite and what it does.</summary>
    public sealed record ButtonInfo(string text, string iconName, StdCallbackFunc? cb);

    public UIRewardBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="title">Text key, like <paramref name="des"/>.</param>
    /// <param name="closeCb">Told when the box closes, however that happens.</param>
    public static void Show(string title, string des, List<ItemInfo> itemInfo, List<ButtonInfo> btnList, StdCallbackFunc? closeCb = null) =>
        UIMgr.instance.ShowUI("RewardBox",
            JsonTree.Create("title", title, "des", des, "itemInfo", itemInfo, "btnList", btnList, "close_cb", closeCb));

    public static void Show(string title, string des, JsonTree item, List<ButtonInfo> btnList, StdCallbackFunc? closeCb = null) =>
        Show(title, des, [.. JsonTree.ToID_CountArray(item).Select(static one => new ItemInfo(one.id, one.count))], btnList, closeCb);

    public override void OnShow(XEvent e)
    {
        xLabel("label_title").SetTextKey(e.ps.GetString("title"));
        xLabel("Des").SetText(Localization.Get(e.ps.GetString("des")));
        var items = e.ps["itemInfo"] as List<ItemInfo> ?? [];
        RewardItems.Show(this, "itemList", items.Select(static item => new ID_Count(item.id, item.num)));
        xWidget<XList>("btnList").Fill(e.ps["btnList"] as List<ButtonInfo> ?? [], static (button, info) =>
        {
            button.GetWidget<Label>("Text").SetText(Localization.Get(info.text));
            button.GetComponent<Button>().SetButtonSpriteName(info.iconName);
            button.SetListener(_ => info.cb?.Invoke());
        });
    }

    public override void OnClose(XEvent e) => (viewData?["close_cb"] as StdCallbackFunc)?.Invoke();
}
