using System.Collections;

namespace Crownmere;

/// <summary>Shows items that the player got, one after another.</summary>
public sealed class UIShowRewards : XUI
{
    const float FirstSeconds = 0.1f, NextSeconds = 0.07f;

    Routine? m_reveal;

    public UIShowRewards() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Told when the player closes the screen.</param>
    /// <param name="tips1">A ready text above the items.</param>
    /// <param name="tips2">A ready text below them.</param>
    public static void Show(JsonTree reward, UIEventCallback? cb = null, string tips1 = "", string tips2 = "") =>
        UIMgr.instance.ShowUI("ShowRewardsUI", JsonTree.Create("reward", reward, "cb", cb, "tips1", tips1, "tips2", tips2));

    public override void OnShow(XEvent e)
    {
        xLabel("tips1").SetText(e.ps.GetString("tips1"));
        xLabel("tips2").SetText(e.ps.GetString("tips2"));
        var list = xWidget<XList>("List");
        list.Clear();
        RewardItems.Show(this, "List", JsonTree.ToID_CountArray(e.ps.GetTree("reward")));
        foreach (var cell in list)
            cell.gameObject.SetActive(false);
        StopRoutine(m_reveal);
        m_reveal = StartRoutine(Reveal(list));
    }

    public override void CloseUI()
    {
        base.CloseUI();
        viewData?.GetUIEventCallback("cb")?.Invoke(JsonTree.Empty);
    }

    static IEnumerator Reveal(XList list)
    {
        yield return new WaitSeconds(FirstSeconds);
        foreach (var cell in list.ToArray())
        {
            cell.gameObject.SetActive(true);
            yield return new WaitSeconds(NextSeconds);
        }
    }
}
