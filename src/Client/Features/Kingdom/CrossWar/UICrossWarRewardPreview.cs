namespace Crownmere;

/// <summary>What all lords of a kingdom get when it wins its war, or loses it.</summary>
public sealed class UICrossWarRewardPreview : XUI
{
    public UICrossWarRewardPreview() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("CrossWarRewardPreviewUI");

    public override void OnShow(XEvent e)
    {
        XListEx.UpdateReward(xWidget<XList>("VictorList"), ConfigManager.GetConfig("cross_war_reward", "1"));
        XListEx.UpdateReward(xWidget<XList>("LoserList"), ConfigManager.GetConfig("cross_war_reward", "2"));
    }
}
