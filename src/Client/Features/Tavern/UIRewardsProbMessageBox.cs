namespace Crownmere;

/// <summary>Items with the odds at which they come.</summary>
public sealed class UIRewardsProbMessageBox : XUI
{
    public UIRewardsProbMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">Entries with "odds", as a part of 1, and "item": an item's number by its id. Without them nothing opens.</param>
    public static void Show(string title, JsonTree? data, UIEventCallback? cb)
    {
        if (data is not null)
            UIMgr.instance.ShowUI("RewardsProbMessageBoxUI", JsonTree.Create("titlle", title, "data", data, "cb", cb)); // sic
    }

    public override void OnShow(XEvent e)
    {
        xLabel("titleBG").SetText(e.ps.GetString("titlle"));
        var prizes = e.ps.GetSubJsonTree("data")
            ?.Values.OfType<JsonTree>().Where(static prize => prize.GetSubJsonTree("item") is { Count: > 0 });
        xWidget<XList>("list").Fill(prizes ?? [], static (row, prize) =>
        {
            var item = prize.GetSubJsonTree("item")!.Keys.First();
            row.GetWidget<XZemViewBox>("vb").SetItem(item, 0);
            row.GetWidget<Label>("name")
                .SetText($"{ZemItemController.GetItemName(item)} x{prize.GetInt("item." + item):N0}");
            row.GetWidget<Label>("desc").SetText(XUtil.ToFullPercent(prize.GetDouble("odds")));
        });
    }
}
