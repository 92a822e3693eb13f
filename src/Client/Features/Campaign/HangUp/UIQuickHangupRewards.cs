/*
 * Lists what a quick hang-up brought, from the reply that ShowUI stores under "rewards". OnShow
 * builds the list from it, and Take plays the reward animation with the same reply before closing.
 */
namespace Crownmere;

/// <summary>What some hours of fighting have brought at once.</summary>
public sealed class UIQuickHangupRewards : XUI
{
    public UIQuickHangupRewards() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="reply">The server's answer, with the changes in "syncItem".</param>
    public static void ShowUI(JsonTree reply) => UIMgr.instance.ShowUI("QuickHangupRewardsUI", JsonTree.Create("rewards", reply));

    public override void OnStart()
    {
        xButton("takeBtn").SetListener(_ => Take());
        xButton("Close").SetListener(_ => Take());
    }

    public override void OnShow(XEvent e)
    {
        xLabel("hangupTime/time").SetText($"{ConfigManager.rules.GetInt("fast_on")} {Localization.Get("word_minute")}");
        // Experience has a field of its own in the reply, so it is put into the same shape as the
        // "syncItem" entries and one cell filler serves both. Without a gain there is no entry.
        List<JsonTree> experience = e.ps.GetInt("rewards.EXP_L") is > 0 and var gain
            ? [JsonTree.Create("itemId", "EXP_L", "diff", gain)] : [];
        xWidget<XList>("rewardList").Fill(experience.Concat(e.ps.GetSubJsonTreeList("rewards.syncItem")), static (cell, item) =>
            cell.GetComponent<XZemViewBox>()!.SetItem(item.GetString("itemId"), item.GetInt("diff")));
    }

    /// <summary>
    /// Sends no request: both buttons only play the animation and close.
    /// </summary>
    void Take()
    {
        UIMgr.instance.PlaySound("sound/click_finish");
        GuaJiController.PlayRewardAni(viewData!.GetSubJsonTree("rewards"));
        CloseUI();
    }
}
