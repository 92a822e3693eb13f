/*
 * Lists prizes and reveals them one by one, next to the step buttons with which the player goes
 * on. Opening the window and the reply to a further step both end in PlayRewardAni, so new prizes
 * replace the old ones in the same list. The reply also redraws the expedition's own screen if
 * that is open.
 */
using System.Collections;

namespace Crownmere;

/// <summary>What the last steps of the heroes' expedition have brought. From here the player can go on at once.</summary>
public sealed class UIHeroExpeditionShowRewards : XUI
{
    const float First = 0.1f, Next = 0.07f;

    JsonTree m_data = JsonTree.Empty;
    Routine? m_showRewardCor;

    public UIHeroExpeditionShowRewards() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The expedition's view.</param>
    /// <param name="reward">A tree for each prize.</param>
    public static void Show(JsonTree data, List<JsonTree> reward) =>
        UIMgr.instance.ShowUI("HeroExpeditionShowRewardsUI", JsonTree.Create("data", data, "reward", reward));

    public override void OnStart()
    {
        xWidget<ExpeditionSteps>("steps").Init("chooseYourItem", static () => true, WhileOpen(reply =>
        {
            UpdateButton();
            UIMgr.instance.GetUI(UIHeroExpedition.Screen)?.GetComponent<UIHeroExpedition>()?.UpdateUI2();
            PlayRewardAni(reply.GetSubJsonTreeList("roll_item"));
        }));
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps.GetTree("data");
        UpdateButton();
        PlayRewardAni(e.ps.GetSubJsonTreeList("reward"));
    }

    void UpdateButton() => xWidget<ExpeditionSteps>("steps").Show(m_data);

    void PlayRewardAni(List<JsonTree> rewards)
    {
        // An older reveal walks the same list and would switch on the new cells before their turn.
        StopRoutine(m_showRewardCor);
        var list = xWidget<XList>("rewards");
        list.Fill(rewards, static (cell, prize) =>
        {
            if (JsonTree.ToID_CountArray(prize) is [var (id, count), ..])
                cell.GetComponent<XZemViewBox2>()!.SetItem(id, count);
            // Cells are filled first and hidden, so that PlayAnimation only has to switch them on.
            cell.SetActive(false);
        });
        m_showRewardCor = StartRoutine(PlayAnimation(list));
    }

    static IEnumerator PlayAnimation(XList list)
    {
        // Cell i appears after about First + i * Next seconds, the third one thus after 0.24.
        yield return new WaitSeconds(First);
        for (var i = 0; i < list.count; i++)
        {
            list[i].gameObject.SetActive(true);
            yield return new WaitSeconds(Next);
        }
    }
}
