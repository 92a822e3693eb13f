namespace Crownmere;

/// <summary>Shows items that fly to the corner of the screen when the player takes them.</summary>
public sealed class UIShowItemFrame : XUI
{
    public UIShowItemFrame() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Kept with the screen's data; nothing calls it.</param>
    /// <param name="close_cb">Told when the frame closes.</param>
    public static void ShowUI(JsonTree items, XUIEventCallback? cb = null, StdCallbackFunc? close_cb = null) =>
        UIMgr.instance.ShowUI("ShowItemFrameUI", JsonTree.Create("items", items, "cb", cb, "close_cb", close_cb));

    public override void OnStart()
    {
        foreach (var name in new[] { "takeBtn", "Close" })
            xButton(name).SetListener(_ => Take());
    }

    public override void OnShow(XEvent e)
    {
        var list = xWidget<XList>("rewardList");
        var items = JsonTree.ToID_CountArray(e.ps.GetTree("items"));
        // Two rows stand in the middle; more begin at the top and scroll.
        list.m_align = items.Count > 2 * list.m_columns ? Pivot.Top : Pivot.Center;
        RewardItems.Show(this, "rewardList", items);
        foreach (var (i, box) in list.Index())
            box.gameObject.Name = "reward" + i;
    }

    public override void OnClose(XEvent e) => (viewData?["close_cb"] as StdCallbackFunc)?.Invoke();

    void Take()
    {
        if (viewData?.GetSubJsonTree("items") is { Count: > 0 } items)
            UITaskReward.ShowGetRewardsFlowToTopLeft(items);
        CloseUI();
    }
}
