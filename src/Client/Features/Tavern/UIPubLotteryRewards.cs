namespace Crownmere;

/// <summary>All that a kind of draw can bring, with the way to the odds.</summary>
public sealed class UIPubLotteryRewards : XUI
{
    public UIPubLotteryRewards() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="type">"common", "advanced" or "mythic".</param>
    /// <param name="data">The tavern's state, for mythic draws.</param>
    public static void Show(string type, JsonTree? data) =>
        UIMgr.instance.ShowUI("PubLotteryRewardsUI", JsonTree.Create("type", type, "data", data));

    public override void OnShow(XEvent e)
    {
        var (type, data) = (e.ps.GetString("type"), e.ps.GetSubJsonTree("data"));
        xWidget<XList>("list").Fill(DrawPrizes.Of(type, data), static (cell, prize) =>
        {
            var box = cell.GetWidget<XZemViewBox>("vb");
            box.showCount = true;
            box.SetItem(prize.Item, prize.Count);
        });
        xButton("DetailBtn").SetListener(_ =>
            UIRewardsProbMessageBox.Show(Localization.Get("heRate"), DrawPrizes.OddsOf(type, data), null));
    }
}
