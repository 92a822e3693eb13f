namespace Crownmere;

/// <summary>Writes a letter: to all allies, to one lord, or to those who run the game.</summary>
public sealed class UIStrongestUnionWriteEmail : XUI
{
    const int MostLines = 15, MostLetters = 600;

    /// <summary>Who gets a letter, as the server counts. Other kinds go to the service by their number.</summary>
    static readonly Dictionary<string, string> s_kinds = new() { ["private"] = "1", ["public"] = "2" };

    string type = "", uidk = "";

    Draft m_title = null!, m_words = null!;

    public UIStrongestUnionWriteEmail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    TextInput Title => xWidget<TextInput>("InputeTitle");

    TextInput Words => xWidget<TextInput>("InputeContent");

    /// <param name="type">"public", "private", or the number of a kind of letter to the service.</param>
    /// <param name="receiveName">A lord's name, or the key of a text.</param>
    /// <param name="uidk">The lord; "" for all allies.</param>
    /// <param name="title">The key of a title that is settled; "" lets the player choose one.</param>
    public static void Show(string type, string receiveName, string uidk, string title) => UIMgr.instance.ShowUI(
        "StrongestUnionWriteEmailUI", JsonTree.Create("type", type, "receiveName", receiveName, "uidk", uidk, "title", title));

    public override void OnStart()
    {
        Words.SetInputCharacterLimitByCfg("group_mail");
        xButton("SendBtn").SetListener(_ => Send());
        (m_title, m_words) = (new(Title), new(Words));
    }

    public override void OnShow(XEvent e)
    {
        (type, uidk) = (e.ps.GetString("type"), e.ps.GetString("uidk"));
        var title = e.ps.GetString("title");
        xSubObject("InputeTitle").SetActive(title == "");
        xSubObject("SettledTitle").SetActive(title != "");
        xLabel("SettledTitle/Label").SetText(MailText.Word(title));
        var receiver = type == "public" ? Alliance.gid : uidk;
        m_title.Begin($"title {type} {receiver}");
        m_words.Begin($"letter {type} {receiver}");
        // A lord may be called like the key of a text.
        var name = e.ps.GetString("receiveName");
        xLabel("ReveiveName").SetText(type == "private" ? Markup.Escape(name) : MailText.Word(name)); // sic
    }

    void Send()
    {
        var text = Words.Value;
        var fault = ChatController.SaysNothing(text) ? "mail_function_174" : text.Count(static letter => letter == '\n') >= MostLines ? "Maincity_1_94"
            : text.Length > MostLetters ? "ask_41" : "";
        if (fault != "")
        {
            UIMgr.instance.ShowMessage(fault);
            return;
        }
        var title = ChatController.SaysNothing(Title.Value) ? "" : Markup.Escape(Title.Value);
        Alliance.SendMessageToAllUnionMember(title, Markup.Escape(text), s_kinds.GetValueOrDefault(type, type), uidk,
            WhileOpen(_ =>
        {
            (Title.Value, Words.Value) = ("", "");
            CloseUI();
        }));
    }
}
