namespace Crownmere;

/// <summary>Shows items with texts of the opener's own, and a button that tells him.</summary>
public sealed class UIReceiveRewards : XUI
{
    /// <param name="title">A ready text, like the next two.</param>
    /// <param name="cb">Told when the player presses the button.</param>
    public static void Show(JsonTree items, string title, string tip, string btn_label, StdCallbackFunc? cb = null) =>
        UIMgr.instance.ShowUI("ReceiveRewardsUI",
            JsonTree.Create("items", items, "title", title, "tip", tip, "btn_label", btn_label, "cb", cb));

    public override void OnStart()
    {
        xButton("OK").SetListener(_ =>
        {
            (viewData!["cb"] as StdCallbackFunc)?.Invoke();
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        foreach (var (label, text) in new[] { ("title", "title"), ("tip", "tip"), ("Lbl", "btn_label") })
            xLabel(label).SetText(e.ps.GetString(text));
        RewardItems.Show(this, "itemList", JsonTree.ToID_CountArray(e.ps.GetTree("items")));
    }
}
