namespace Crownmere;

/// <summary>Edits an announcement. The opener gets the text and decides what becomes of it.</summary>
public sealed class UIEditMessage : XUI
{
    int m_next_time, m_times;

    string m_btn_key = "";

    UIEventCallback? m_cb;

    public UIEditMessage() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    TextInput Input => xWidget<TextInput>("Message");

    Draft m_draft = null!;

    /// <param name="title">Text key; "" leaves the title as it is.</param>
    /// <param name="content">The text so far.</param>
    /// <param name="cb">Gets "content".</param>
    /// <param name="next_time">Before that moment nothing can be released.</param>
    /// <param name="times">How often it still can today; below 0 says nothing of it.</param>
    /// <param name="btn_key">Text key.</param>
    public static void Show(string title, string content, UIEventCallback? cb, int next_time, int times, string btn_key) =>
        UIMgr.instance.ShowUI("EditMessageUI",
            JsonTree.Create("title", title, "content", content, "cb", cb, "next_time", next_time, "times", times, "btn_key", btn_key));

    public override void OnStart()
    {
        Input.SetInputCharacterLimitByCfg("kingdom_announcement");
        Input.OnChange.Add(CountLetters);
        m_draft = new(Input);
        xButton("OK").SetListener(_ => Confirm());
        RenewOn(BeginDay, NewDay);
    }

    public override void OnShow(XEvent e)
    {
        m_next_time = e.ps.GetInt("next_time");
        m_times = e.ps.GetInt("times");
        m_btn_key = e.ps.GetString("btn_key");
        m_cb = e.ps.GetUIEventCallback("cb");
        if (e.ps.GetString("title") is { Length: > 0 } title)
            xLabel("TitleLabel").SetTextKey(title);
        m_draft.Begin("announcement", Markup.Strip(TranslateMgr.RemoveTid(e.ps.GetString("content")) ?? ""));
        CountLetters();
        ShowButton();
    }

    /// <summary>Whoever still writes at midnight may speak again.</summary>
    void BeginDay() => WorldController.GetKingdomMessageView($"{Servers.GetCurKid()}", WhileOpen(view =>
    {
        (m_next_time, m_times) = (view.GetInt("next_time"), view.GetInt("release_num"));
        ShowButton();
    }));

    void CountLetters() => xLabel("LimitLbl").SetText(XUtil.OutOf(Input.Value.Length, Input.CharacterLimit));

    void ShowButton()
    {
        var (wait, clock) = (m_next_time - Now, xWidget<XCountdown>("xcountdown"));
        clock.gameObject.SetActive(wait > 0);
        xSubObject("Text").SetActive(wait <= 0);
        if (wait > 0)
            clock.StartCountdown(wait, ShowButton);
        xSubObject("TipLbl").SetActive(m_times >= 0);
        xLabel("TipLbl")
            .SetText($"{Tints.Plain}{Localization.Get("word_times_today")}: [-]{(m_times > 0 ? Tints.Better : Tints.Worse)}{m_times}[-]");
        xLabel("Text").SetTextKey(m_btn_key);
        xSubObject("OK").SetPossible(wait <= 0 && m_times > 0);
    }

    void Confirm()
    {
        if (m_next_time > Now || m_times <= 0 || m_cb is not { } cb)
            return;
        var text = Input.Value;
        CloseUI();
        cb(JsonTree.Create("content", text));
    }
}
