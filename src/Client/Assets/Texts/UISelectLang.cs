/*
 * Shows the supported languages as a list in which a tap only moves the mark. Nothing changes
 * until the Ok button compares the marked language with the running one. The callback travels from
 * Show to OnShow in the event's parameters, and OnClose calls it with an empty tree, so it learns
 * of the closing but not of the choice.
 */
namespace Crownmere;

/// <summary>Chooses the language of the game and changes to it.</summary>
public sealed class UISelectLang : XUI
{
    const int LeastHeight = 50;

    static readonly Color s_chosen = Palette.BrassLight;

    UIEventCallback? m_cb;
    string m_currentLang = "";

    public UISelectLang() => (m_modal, m_isNeedGoBack) = (MODAL_TYPE.MODAL_WITH_DARK, true);

    /// <param name="cb">Told when the screen closes.</param>
    public static void Show(UIEventCallback? cb) => UIMgr.instance.ShowUI("SelectLangUI", JsonTree.Create("cb", cb));

    public override void OnStart() => xButton("Ok").SetListener(_ => Choose());

    public override void OnShow(XEvent e)
    {
        m_cb = e.ps["cb"] as UIEventCallback;
        Mark(LocalizationMgr.language);
    }

    public override void OnClose(XEvent e) => m_cb?.Invoke(JsonTree.Empty);

    void Mark(string language)
    {
        m_currentLang = language;
        // Each tap fills the list again, because the colours of both the old and the new choice
        // have to change.
        xWidget<XList>("lang_list").Fill(LocalizationMgr.GetSupportedLanguageList(), (entry, row) =>
        {
            var label = entry.GetWidget<Label>("Label");
            label.SetTextKey(row.GetString("name"));
            label!.Color = row.GetString("lang") == language ? s_chosen : Color.White;
            entry.SetListener(_ => Mark(row.GetString("lang")));
        });
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("lang_list").Height, LeastHeight);
    }

    void Choose()
    {
        // The present language needs no switch. Any other one is confirmed first, and its name in
        // the question comes from the text "s_" plus its code.
        if (m_currentLang == LocalizationMgr.language)
            CloseUI();
        else
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_prompt_switch_language", Localization.Get("s_" + m_currentLang)),
                () => GlobalManager.instance.StartRoutine(LocalizationMgr.SwitchLanguage(m_currentLang)));
    }
}
