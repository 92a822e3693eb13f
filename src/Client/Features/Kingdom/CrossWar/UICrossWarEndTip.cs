namespace Crownmere;

/// <summary>Counts the last seconds before a war ends and everybody is sent home.</summary>
public sealed class UICrossWarEndTip : XUI
{
    public UICrossWarEndTip() => m_modal = MODAL_TYPE.MODAL;

    /// <param name="msg">Text key; the end of the war between kingdoms when there is none.</param>
    public static void Show(int sec, string? msg = null) =>
        UIMgr.instance.ShowUI("CrossWarEndTipUI", JsonTree.Create("sec", sec, "msg", msg));

    public override void OnShow(XEvent e)
    {
        xLabel("Message").SetTextKey(e.ps.GetString("msg") is { Length: > 0 } msg ? msg : "msg_crossbattle_3");
        if (e.ps.GetInt("sec") is > 0 and var seconds)
            xWidget<XCountdown>("timer").StartCountdown(seconds, XCountdown.MODE.M_S, CloseUI, isResetLabelColor: false);
        else
        {
            GlobalManager.Log("The end of a war was announced without a time");
            CloseUI();
        }
    }
}
