namespace Crownmere;

/// <summary>Shows what a reply of the server brought. The opener learns which button the player left with.</summary>
public sealed class UICommonReward : XUI
{
    public const string CloseBtnName = "Close", GetBtnName = "GetBtn";

    /// <param name="syncItem">The changes of a reply. Losses are taken out of this list.</param>
    /// <param name="cb">Gets "btnName".</param>
    /// <param name="title">Text key.</param>
    public static void Show(List<JsonTree>? syncItem, UIEventCallback? cb, string title)
    {
        if (syncItem is { Count: > 0 })
            UIMgr.instance.ShowUI("CommonRewardUI", JsonTree.Create("syncItem", syncItem, "callBack", cb, "title", title));
    }

    public override void OnStart()
    {
        foreach (var name in new[] { CloseBtnName, GetBtnName })
            xButton(name).SetListener(_ =>
            {
                viewData!.GetUIEventCallback("callBack")?.Invoke(JsonTree.Create("btnName", name));
                CloseUI();
            });
    }

    public override void OnShow(XEvent e)
    {
        xLabel("title").SetTextKey(e.ps.GetString("title"));
        var changes = e.ps["syncItem"] as List<JsonTree> ?? [];
        changes.RemoveAll(static change => change.GetInt("diff") < 1);
        RewardItems.Show(this, "List", changes.Select(static change => new ID_Count(change.GetString("itemId"), change.GetInt("diff"))));
    }
}
