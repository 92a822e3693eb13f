namespace Crownmere;

/// <summary>A message with one button and a check box, whose state the opener learns when the button is pressed.</summary>
public sealed class UITipsMessageBox : XUI
{
    public UITipsMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="message">A ready text.</param>
    /// <param name="cb">Gets "checkbox_value".</param>
    /// <param name="show_check_box">Whether the box is ticked at first.</param>
    /// <param name="btnText">Text key.</param>
    public static void Show(string message, UIEventCallback? cb, bool show_check_box, string btnText) =>
        UIMgr.instance.ShowUI("TipsMessageBox",
            JsonTree.Create("btnText", btnText, "message", message, "cb", cb, "show_check_box", show_check_box));

    public override void OnShow(XEvent e)
    {
        var ticked = xWidget<Toggle>("checkbox_bg");
        ticked.Value = e.ps.GetBool("show_check_box");
        xLabel("Message").SetText(e.ps.GetString("message"));
        xLabel("btn/Text").SetText(Localization.Get(e.ps.GetString("btnText")));
        xButton("btn").SetListener(_ =>
        {
            CloseUI();
            viewData!.GetUIEventCallback("cb")?.Invoke(JsonTree.Create("checkbox_value", ticked.Value));
        });
    }
}
