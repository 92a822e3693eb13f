namespace Crownmere;

/// <summary>A notice or a question with one to several buttons. The opener hears which one was pressed, counted from 1.</summary>
public abstract class UIMessageBoxBase : XUI
{
    const int LongestMessage = 1024;
    const string Cancel = "word_cancel";

    /// <summary>Says that a box came by itself.</summary>
    protected const string Queued = "queued";

    /// <summary>Room for the message, however short.</summary>
    protected const int LeastHeight = 84;

    int m_btnIndex;
    bool m_isOpen;
    JsonTree m_ps = JsonTree.Empty;

    protected UIMessageBoxBase() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    MessageBoxMode Mode => m_ps["mode"] is MessageBoxMode mode ? mode : MessageBoxMode.OK;

    public override void OnShow(XEvent e)
    {
        // Something urgent took the place of a pop-up that had waited for its turn. That one comes again.
        if (m_isOpen && m_ps != e.ps && m_ps.GetBool(Queued))
            UIShowQueueMgr.instance!.ShowEach(uiName, m_ps);
        (m_ps, m_isOpen) = (e.ps, true);
        var message = Localization.Get(m_ps.GetString("msg"));
        xLabel("Message").SetText(message.Length > LongestMessage ? message[..LongestMessage] : message);
        var title = m_ps.GetString("tip");
        xSubObject("TitleBG").SetActive(title != "");
        xLabel("tip").SetTextKey(title);

        var custom = m_ps.GetStringList("btnTexts");
        var texts = Mode switch
        {
            MessageBoxMode.OK => ["word_ok"],
            MessageBoxMode.OK_CANCEL or MessageBoxMode.OK_CANCLE_CLOSE => ["word_ok", Cancel],
            MessageBoxMode.OK_NO_CANCEL => ["word_ok", "s_no", Cancel],
            _ => custom,
        };
        Elements.Find(gameObject, "Close")?.SetActive(Mode == MessageBoxMode.OK_CANCLE_CLOSE || custom.Count > 0 && HasCross(Mode));
        m_btnIndex = DefaultIndex(texts.Count);
        FillButtons(texts, m_ps.GetStringList("btnImgs"));
    }

    public override void OnClose(XEvent e)
    {
        m_isOpen = false;
        if (Mode != MessageBoxMode.CUSTOM_CLOSE)
            Answer();
    }

    public override void OnEscape()
    {
        if (gameObject.ActiveSelf)
            CloseUI();
    }

    /// <summary>Sets the lines of the message to a side; on request to the one on which its label stands.</summary>
    public void SetMessageAlignment(TextAlignment alignment)
    {
        var label = xLabel("Message");
        label.Align = alignment switch
        {
            TextAlignment.Left => 0,
            TextAlignment.Center => 0.5f,
            TextAlignment.Right => 1,
            _ => label.Pivot.Offset().X,
        };
    }

    /// <summary>Whether a box with the caller's buttons has a cross too.</summary>
    protected virtual bool HasCross(MessageBoxMode mode) => mode is MessageBoxMode.CUSTOM_CLOSE or MessageBoxMode.OK_CANCLE_CLOSE_CUSTOM;

    /// <summary>What the opener hears when no button was pressed.</summary>
    protected abstract int DefaultIndex(int buttons);

    /// <summary>Adds to what the opener hears.</summary>
    protected virtual void Complete(JsonTree answer) { }

    void FillButtons(List<string> texts, List<string> sprites)
    {
        var list = xWidget<XList>("btnList");
        list.Clear();
        list.AddElement(texts.Count);
        for (var i = 0; i < texts.Count; i++)
        {
            var (button, index) = (list[i].gameObject, i + 1);
            button.GetWidget<Label>("Text").SetTextKey(texts[i]);
            var usual = texts[i] == Cancel ? "button_menu" : "button_teal";
            button.GetComponent<Button>().SetButtonSpriteName(i < sprites.Count ? sprites[i] : usual);
            // Who is asked reads the question first.
            button.GetComponent<Button>()!.MustBeSeen = Mode != MessageBoxMode.OK && texts[i] != Cancel;
            button.SetListener(_ => Press(index));
            // The last one by number, but at the left as in all windows.
            if (texts[^1] == Cancel)
                button.LocalPosition *= new Vector3(-1, 1, 1);
        }
    }

    void Press(int index)
    {
        m_btnIndex = index;
        var isAnsweredLater = Mode != MessageBoxMode.CUSTOM_CLOSE;
        CloseUI();
        if (!isAnsweredLater)
            Answer();
    }

    void Answer()
    {
        if (m_ps["callback"] is not UIEventCallback callback)
            return;
        var answer = JsonTree.Create("userdata", m_ps["userdata"], "btnIndex", m_btnIndex);
        Complete(answer);
        callback(answer);
    }
}
