/*
 * Lets the player pick one entry of a list, which holds either the game's languages or the open
 * rows of the table "union_language". OnShow reads the kind of list from the event, fills it and
 * marks the present choice; taps then change only fields and check marks. Choose acts on them: it
 * closes the screen, passes on the wish for chat in the game's case and gives the chosen name to
 * the callback. The caller does the actual change of language.
 */
namespace Crownmere;

/// <summary>Chooses the language of the game, and into which one chat is translated; or the language of an alliance.</summary>
public sealed class UISelectLanguage : XUI
{
    public enum Show_Type
    {
        Union = 1,
        Game,
    }

    const int LeastHeight = 46;

    Show_Type type;
    UIEventCallback? cb;
    string m_select = "";

    /// <summary>Chat follows the device's language, not the game's.</summary>
    bool m_SelectedLocalLang;
    /// <summary>
    /// The state at opening, kept so that Choose can tell whether the device's language is a new
    /// wish.
    /// </summary>
    bool last_selected_local_lang;

    public UISelectLanguage() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowGameLanguage(UIEventCallback cb) => Show(Show_Type.Game, cb);

    public static void ShowSelectUnionLanguage(UIEventCallback cb) => Show(Show_Type.Union, cb);

    public override void OnStart()
    {
        xWidget<Panel>("Panel").SetAnchor(xSubObject("Container"), 16, 14, -16, -14);
        xButton("language_local_set").SetListener(_ => SelectChat(true));
        xButton("language_local_game").SetListener(_ => SelectChat(false));
        xButton("btn").SetListener(_ => Choose());
    }

    public override void OnShow(XEvent e)
    {
        type = (Show_Type)e.ps.GetInt("type", (int)Show_Type.Game);
        cb = e.ps["cb"] as UIEventCallback;
        // Without an actor there is no "chat_l" to compare, so the mark falls on the game's
        // language.
        last_selected_local_lang = GlobalManager.main_actor?.GetPropController().GetString("chat_l") == LocalizationMgr.os_lang_short;
        SelectChat(last_selected_local_lang);

        // The choice for chat is offered only where it makes a difference: with the game in "en"
        // on a device in "de", but not when both are "en".
        var hasOtherDevice = type == Show_Type.Game && LocalizationMgr.languageShortCode != LocalizationMgr.os_lang_short;
        xSubObject("Container2").SetActive(hasOtherDevice);
        xWidget<Box>("Container").SetAnchor(xSubObject(hasOtherDevice ? "short" : "tall"));
        xWidget<Panel>("Panel").UpdateAnchors();
        // Must come before the list is filled, since UnionLanguages overwrites it with the present
        // language of the alliance. If no open row matches, it stays "" and no entry is checked.
        m_select = type == Show_Type.Game ? LocalizationMgr.language : "";
        xWidget<XList>("list").Fill(type == Show_Type.Game ? GameLanguages() : UnionLanguages(), ShowEntry);
        SelectEntry(m_select);
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("list").Height, LeastHeight);
    }

    static void Show(Show_Type type, UIEventCallback cb) =>
        UIMgr.instance.ShowUI("SelectLanguageUI", JsonTree.Create("type", (int)type, "cb", cb));

    /// <summary>
    /// Name is the language's code, which Choose later hands on; Text is only for display. A row
    /// with an English name gives "Deutsch (German)", one without just "Deutsch", and a language
    /// without a row its localized name.
    /// </summary>
    static List<(string Name, string Text)> GameLanguages() => LocalizationMgr.GetSupportedLanguageList().ConvertAll(language =>
    {
        var name = language.GetString("lang");
        if (ConfigManager.GetConfig("union_language", LocalizationMgr.GetZemLangID(name)) is not { } row)
            return (name, Localization.Get(language.GetString("name")));
        return (name, row.GetString("English") is { Length: > 0 } english ? $"{row.GetString("name")} ({english})" : row.GetString("name"));
    });

    /// <summary>
    /// Besides returning the open rows in the order of "sort", this sets m_select. The actor's
    /// "group.lang" holds a row's key, while entries go by the row's "name", so the match is
    /// translated here.
    /// </summary>
    List<(string Name, string Text)> UnionLanguages()
    {
        var present = GlobalManager.main_actor?.GetPropController().GetString("group.lang");
        var languages = new List<(int Place, string Name)>();
        foreach (var (key, value) in ConfigManager.GetTable("union_language"))
        {
            if (value is not JsonTree row || row.GetInt("open_or_not") != 1)
                continue;
            languages.Add((row.GetInt("sort"), row.GetString("name")));
            if (key == present)
                m_select = row.GetString("name");
        }
        return [.. languages.OrderBy(language => language.Place).Select(language => (language.Name, Localization.Get(language.Name)))];
    }

    void ShowEntry(GameObject entry, (string Name, string Text) language)
    {
        // The entry's object name carries the choice: a tap reads it back, and SelectEntry
        // compares it to set the checks.
        entry.Name = language.Name;
        entry.GetWidget<Label>("Label").SetText(language.Text);
        entry.SetListener(tapped => SelectEntry(tapped.Name));
    }

    void SelectEntry(string name)
    {
        m_select = name;
        foreach (var entry in xWidget<XList>("list"))
            entry.gameObject.Find("check")?.SetActive(entry.gameObject.Name == name);
    }

    void SelectChat(bool followsDevice)
    {
        m_SelectedLocalLang = followsDevice;
        xSubObject("language_local_set/check").SetActive(followsDevice);
        xSubObject("language_local_game/check").SetActive(!followsDevice);
    }

    void Choose()
    {
        // Closes in any case; with nothing selected the callback isn't called.
        CloseUI();
        if (m_select == "")
            return;
        if (type == Show_Type.Game && GlobalManager.main_actor?.GetOtherController() is { } wishes)
        {
            // Chat that follows the game gets the code of the language just picked, as that may
            // have changed. The device's language is sent only if chat didn't use it before.
            if (!m_SelectedLocalLang)
                wishes.SetLocalDeviceLang(LocalizationMgr.GetLanguageShortCode(m_select));
            else if (!last_selected_local_lang)
                wishes.SetLocalDeviceLang(LocalizationMgr.os_lang_short);
        }
        cb?.Invoke(JsonTree.Create("lang", m_select));
    }
}
