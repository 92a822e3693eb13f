/*
 * Lets the player tick one of five reasons and hands its number, as text, to the callback that the
 * opener passed in. Choose keeps m_type and the check marks in step, and Submit reads m_type,
 * invokes the callback if there is one, and closes.
 */
namespace Crownmere;

/// <summary>Asks why something that a lord has written or shown is reported.</summary>
public sealed class UIChatReport : XUI
{
    const int Reasons = 5;

    int m_type;

    public UIChatReport() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Gets the number of the reason as "type".</param>
    public static void Show(UIEventCallback? cb) => UIMgr.instance.ShowUI("ChatReportUI", JsonTree.Create("cb", cb));

    public override void OnStart()
    {
        for (var i = 1; i <= Reasons; i++)
        {
            // A for loop has one i for all lambdas, which would be 6 by the time of a click; the
            // copy keeps each box's own number.
            var reason = i;
            xSubObject($"checkbox_bg{reason}").SetListener(_ => Choose(reason));
        }
        xButton("btn").SetListener(_ => Submit());
    }

    /// <summary>
    /// The boxes count from 1, so 0 clears them all and makes Submit ask for a reason.
    /// </summary>
    public override void OnShow(XEvent e) => Choose(0);

    void Choose(int type)
    {
        m_type = type;
        for (var i = 1; i <= Reasons; i++)
            xSubObject($"checkbox_bg{i}").GetElement("check").SetActive(i == type);
    }

    void Submit()
    {
        if (m_type == 0)
        {
            UIMgr.instance.ShowMessage("msg_report_raison");
            return;
        }
        (viewData!["cb"] as UIEventCallback)?.Invoke(JsonTree.Create("type", $"{m_type}"));
        CloseUI();
    }
}
