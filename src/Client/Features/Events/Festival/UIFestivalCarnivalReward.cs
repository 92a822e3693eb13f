namespace Crownmere;

/// <summary>What a whole feast has brought: the gifts of those who have become friends, and those for the meals.</summary>
public sealed class UIFestivalCarnivalReward : XUI
{
    public UIFestivalCarnivalReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The server's answer, with an entry for each meal.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("FestivalCarnivalRewardUI", data);

    public override void OnShow(XEvent e)
    {
        var groups = ((string Text, JsonTree Gifts)[])[("wold_Baby_Dragon6", DragonGifts.OfFriends(e.ps)),
            ("wold_Baby_Dragon5", DragonGifts.ForMeals(e.ps))];
        var list = xWidget<XList>("list");
        list.Fill(groups.Where(static group => !group.Gifts.IsEmpty()), static (cell, group) =>
        {
            cell.GetWidget<Label>("LblName").SetTextKey(group.Text);
            RewardRow.Wrap(cell, "RewardList", group.Gifts);
        });
        list.Layout(false);
    }
}
