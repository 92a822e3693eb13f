namespace Crownmere;

/// <summary>Asks before a strengthened piece is taken apart, and offers to hand its strength on first.</summary>
public sealed class UIEquipDecomposeMessageBox : XUI
{
    public UIEquipDecomposeMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="callback0">Hands the strength on.</param>
    /// <param name="callback1">Takes the piece apart.</param>
    /// <param name="isHide">Only the first is offered.</param>
    public static void Show(string msg1, string msg2, UIEventCallback? callback0, UIEventCallback? callback1, bool isHide) =>
        UIMgr.instance.ShowUI("EquipDecomposeMessageBox",
            JsonTree.Create("msg1", msg1, "msg2", msg2, "callback0", callback0, "callback1", callback1, "isHide", isHide));

    public override void OnShow(XEvent e)
    {
        xLabel("Message").SetText(e.ps.GetString("msg1"));
        xLabel("Message2").SetText(e.ps.GetString("msg2"));
        var (ps, isAlone) = (e.ps, e.ps.GetBool("isHide"));
        foreach (var (button, answer, isShown) in new[] { ("0", "callback0", !isAlone), ("1", "callback1", !isAlone),
            ("2", "callback0", isAlone) })
        {
            xSubObject("btnList/" + button).SetActive(isShown);
            xButton("btnList/" + button).SetListener(_ =>
            {
                (ps[answer] as UIEventCallback)?.Invoke(JsonTree.Empty);
                CloseUI();
            });
        }
    }
}
