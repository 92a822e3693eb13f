namespace Crownmere;

/// <summary>Shows what there is to win.</summary>
public sealed class UIRewardPreview : XUI
{
    public UIRewardPreview() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">Holds the items and their counts somewhere under "reward".</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("RewardPreviewUI", JsonTree.Create("data", data));

    public override void OnStart() => xButton("Btn").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e)
    {
        var reward = JsonTreeEx.GetJsonRecursive(e.ps, "data")?.GetSubJsonTree("reward") ?? JsonTree.Empty;
        RewardItems.Show(this, "List", JsonTree.ToID_CountArray(reward));
    }
}
