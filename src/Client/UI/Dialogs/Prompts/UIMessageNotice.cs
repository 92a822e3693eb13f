/*
 * Shows a question with a row of buttons and up to two check boxes, and hands the choice to the
 * caller's callback. OnShow sets the boxes, sizes the window to the message, fills the buttons and
 * ends with UpdateButtons, which a change of the Known box runs again. A pressed button goes to
 * Answer, which closes the window and reports the button's index with the state of the message's
 * box.
 */
namespace Crownmere;

/// <summary>
/// Asks before something weighty is done. A check box beside the message is part of the answer; another one says "I have read
/// this" and sets the buttons free that wait for it.
/// </summary>
public sealed class UIMessageNotice : XUI
{
    const int IndentWithBox = 60, Indent = 10, LeastHeight = 48;

    List<int> unlockBtnList = [];

    Toggle MessageSelected => xWidget<Toggle>("MessageSelect");

    Toggle Known => xWidget<Toggle>("Konw"); // sic

    /// <param name="unlockBtnList">Places of the buttons that wait for the second box.</param>
    /// <param name="cb">Gets "btnIndex", from 0, and "msgSelected".</param>
    public static void Show(string title, string notice, string message, bool showMsgSelect, bool msgSelected, bool showKnowSelect,
        bool knowSelected, List<string> btnList, List<int> unlockBtnList, XCallbackFunc? cb) =>
        UIMgr.instance.ShowUI("MessageNotice", JsonTree.Create("title", title, "notice", notice, "message", message,
            "showMsgSelect", showMsgSelect, "msgSelected", msgSelected, "showKnowSelect", showKnowSelect, "knowSelected", knowSelected,
            "btnList", btnList, "unlockBtnList", unlockBtnList, "cb", cb));

    public static void Show(string notice, string message, bool showMsgSelect, bool msgSelected, bool showKnowSelect, bool knowSelected,
        List<string> btnList, string title, List<int> unlockBtnList, XCallbackFunc? cb) =>
        Show(title, notice, message, showMsgSelect, msgSelected, showKnowSelect, knowSelected, btnList, unlockBtnList, cb);

    public UIMessageNotice() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public override void OnStart() => Known.OnChange.Add(_ => UpdateButtons());

    public override void OnShow(XEvent e)
    {
        foreach (var (label, key) in new[] { ("title", "title"), ("Notice", "notice"), ("Message", "message") })
            xLabel(label).SetText(Localization.Get(e.ps.GetString(key)));
        // Both boxes are set before the layout, which reads their ActiveSelf for the indent and
        // the foot.
        ShowBox(MessageSelected, e.ps.GetBool("showMsgSelect"), e.ps.GetBool("msgSelected"));
        ShowBox(Known, e.ps.GetBool("showKnowSelect"), e.ps.GetBool("knowSelected"));
        var message = xLabel("Message");
        message.LeftAnchor.Absolute = MessageSelected.gameObject.ActiveSelf ? IndentWithBox : Indent;
        xSubObject("words").ShowFoot(Known.gameObject.ActiveSelf);
        // In the window's full height first, since a text shrinks to the room that it has.
        topFrame!.FitTo(xWidget<Widget>("words"), int.MaxValue / 2);
        // A message 30 high still gets 48; one 200 high gets 200.
        topFrame!.FitTo(xWidget<Widget>("words"), Math.Max((int)message.Block.Height, LeastHeight));

        unlockBtnList = e.ps.GetIntList("unlockBtnList");
        xWidget<XList>("btnList").Fill(e.ps.GetStringList("btnList"), static (button, text) =>
        {
            button.GetWidget<Label>("Text").SetText(Localization.Get(text));
            button.GetComponent<Button>()!.SetButtonSpriteName(text == "word_cancel" ? "button_menu" : "button_teal");
        });
        // A button's name is parsed as its index here and in UpdateButtons, so it has to stay a
        // whole number.
        foreach (var button in xWidget<XList>("btnList"))
            button.SetListener(pressed => Answer(int.Parse(pressed.Name)));
        // Comes last because it needs the new unlockBtnList, the filled buttons and the Known box
        // together.
        UpdateButtons();
    }

    void Answer(int index)
    {
        // The box is read before the window closes, and the callback runs after that.
        var answer = JsonTree.Create("btnIndex", index, "msgSelected", MessageSelected.Value);
        CloseUI();
        (viewData!["cb"] as XCallbackFunc)?.Invoke(answer);
    }

    void UpdateButtons()
    {
        foreach (var button in xWidget<XList>("btnList"))
            button.GetComponent<Button>()!.IsEnabled = IsBtnEnable(int.Parse(button.gameObject.Name));
    }

    /// <summary>
    /// With unlockBtnList [1], button 0 is enabled at once and button 1 waits for the tick; if the
    /// Known box is hidden, nothing waits.
    /// </summary>
    bool IsBtnEnable(int index) => Known.Value || !Known.gameObject.ActiveSelf || !unlockBtnList.Contains(index);

    /// <summary>
    /// A hidden box is forced off, so msgSelected true with showMsgSelect false is answered as
    /// false.
    /// </summary>
    static void ShowBox(Toggle box, bool isShown, bool isTicked)
    {
        box.gameObject.SetActive(isShown);
        box.Value = isShown && isTicked;
    }
}
