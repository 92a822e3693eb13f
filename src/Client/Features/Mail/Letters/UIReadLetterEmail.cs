/*
 * Shows a letter with its entries and sends an answer to it. The static Show is the way in for
 * letters of other kinds too: it fetches the letter if needed, then picks the page by kind. On
 * this page OnShow hands the letter to ReadLetterEmail, which keeps it in m_letter and fills the
 * list; names, translation and answers then work from that field. After an answer the letter is
 * either read again in place, or the page closes and the new private talk opens.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>A letter to all allies or from those who run the game, with what was answered to it.</summary>
public sealed class UIReadLetterEmail : MailReader
{
    const int Own = (int)EnumEmailType.OwnEmail;

    const int LeastHeight = 200;

    const string Merger = "group_merge";

    static readonly string[] s_staff = ["GmSuggest", "GmOther", "GmComplain", "GmBug"];

    /// <summary>
    /// Replaced as a whole by each reading, including the one after an answer, so a callback can
    /// tell by comparing whether its letter is still shown.
    /// </summary>
    JsonTree m_letter = JsonTree.Empty;

    string m_senderUid => m_letter.GetString("sender");

    TextInput Words => xWidget<TextInput>("words");

    Draft m_draft = null!;

    /// <summary>Opens any letter on the page that fits it.</summary>
    /// <param name="data">The whole letter, if it was read already.</param>
    public static void Show(string mailId, int mailType, JsonTree? data)
    {
        // Comes back into this method with the letter filled in, so the choice of page below is
        // made once its kind is known. A private letter is moved to the player's own mail type on
        // the way.
        if (data is null)
            Mails.ReadMail(mailType, mailId, letter => Show(mailId, letter.GetInt("tp") == LetterKind.Private ? Own : mailType, letter));
        else if (data.GetInt("tp") != LetterKind.Private)
            UIMgr.instance.ShowUI("ReadLetterEmailUI", Arguments(mailId, mailType, data));
        else if (data.GetString("param.type") == Merger)
            UIReadUnionMergeEmail.Show(Arguments(mailId, mailType, data));
        else
            UIReadPersonEmail.Show("", data, null, mailType);
    }

    public override void OnStart()
    {
        base.OnStart();
        Words.SetInputCharacterLimitByCfg("write_private_message");
        Words.OnSubmit.Add(Send);
        m_draft = new(Words);
        xButton("btn_send").SetListener(_ => Send());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The mail id is part of the key, which keeps the draft of one answer apart from that of
        // another letter.
        m_draft.Begin("answer " + mailId);
        ReadLetterEmail(e.ps.GetTree("data"));
    }

    void ReadLetterEmail(JsonTree letter)
    {
        m_letter = letter;
        var isToAllies = letter.GetInt("tp") == LetterKind.ToAllies;
        xLabel("preview1").SetTextKey(isToAllies ? "mail_function_171" : "mail_function_182");
        xLabel("preview2").SetText(MailText.Subject(letter));
        xLabel("TimeLbl").SetText(MailText.Date(letter));
        // Nobody writes to himself.
        var isOwn = m_senderUid == Lord.uidk;
        xSubObject("answer").SetActive(!isOwn);
        // The button leads to a private letter to the writer, which makes sense only for someone
        // else's letter to all allies. In other cases it gets no action.
        xSubObject("WriteEmailBtn").LeadTo(isOwn || !isToAllies ? null : () =>
        {
            UIStrongestUnionWriteEmail.Show("private", letter.GetString("sender_name"), m_senderUid, "");
            CloseUI();
        });
        xWidget<XList>("list").Fill(letter.GetSubJsonTreeList("con"), ShowEntry);
        xWidget<XList>("list").Layout(false);
        // The height is measured after the list has been filled and laid out; earlier it would be
        // that of the previous content.
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("list").Height, LeastHeight);
        // The last word is the newest.
        xWidget<ScrollView>("Panel").ScrollBy(Key.End);
    }

    void ShowEntry(GameObject row, JsonTree entry)
    {
        var author = entry.GetString("sender");
        var head = row.GetWidget<XLordHeadIcon>("LordHeadNew");
        // Both tests are needed, because a staff letter also holds the player's own entries. Those
        // must keep his head, name and profile link.
        var isStaff = m_letter.GetString("GM_type") != "" && s_staff.Contains(author);
        if (isStaff)
            head.SetIcon("icon_ChatQuestion@Water", "");
        else
            head.SetHead2(entry.GetString("head"), author, entry.GetInt("p_head"), entry.GetString("headBox"), entry.GetString("lordShow"));
        row.GetWidget<Label>("PlayerName").SetText(isStaff ? Localization.Get("mail_function_182") : NameOf(author));
        row.GetElement("PlayerName").SetListener(isStaff ? null : _ => UIViewLordInfo.Show(author));
        row.GetWidget<Label>("LetterTime").SetText(
            XDateEx.UnixTimeStampToDateTime(entry.GetInt("date")).ToString("d", CultureInfo.CurrentCulture));
        var text = row.GetWidget<Label>("LetterDesc");
        text.SetText(PlayerText.Clean(entry.GetString("content")));
        row.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
        // Read back from the label and not from the entry, because Translate compares it with the
        // label's text to see which version is showing.
        var original = text.Text;
        row.GetElement("RefreshBtn").SetListener(_ => Translate(text, original));
        row.GetElement("CopyBtn").SetListener(_ => OtherManager.getInstance().SetSystemCopyContent(text.Text, false));
    }

    string NameOf(string author)
    {
        // Whoever is not the receiver is given the sender's name and tag, as the letter carries
        // names for these two sides only.
        var side = author == m_letter.GetString("receiver") ? "receiver" : "sender";
        return XPlayerName.WithTag(m_letter.GetString(side + "_gname"), m_letter.GetString(side + "_name"));
    }

    /// <summary>Shows the translation, or the original again.</summary>
    void Translate(Label text, string original)
    {
        // A differing text means the translation is showing, so a second press puts the original
        // back without a new request.
        if (text.Text != original)
        {
            Write(text, original);
            return;
        }
        var letter = m_letter;
        TranslateMgr.Instance.Translate(original, reply =>
        {
            // By now another letter may stand there.
            if (IsActive() && m_letter == letter && text.Text == original)
                Write(text, PlayerText.Clean(reply.GetString("content")));
        });
    }

    void Write(Label text, string words)
    {
        text.SetText(words);
        // The row must take its new size before the list is laid out, or the rows below would be
        // placed by the old height.
        text.gameObject.GetComponentInParent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
        xWidget<XList>("list").Layout(false);
    }

    /// <summary>Answers. Who answers a letter to all allies begins a talk with its writer.</summary>
    void Send()
    {
        var text = Markup.Escape(Words.Value);
        if (ChatController.SaysNothing(text))
            return;
        var isToAllies = m_letter.GetInt("tp") == LetterKind.ToAllies;
        Alliance.SendMessageToAllUnionMember("", text, $"{LetterKind.Private}", m_senderUid, WhileOpen(sent =>
        {
            // Emptied when the reply arrives and not on sending, so the words stay in the field
            // until then.
            Words.Value = "";
            if (!isToAllies)
            {
                // Reading the letter again brings in the new answer, and ReadLetterEmail redraws
                // the page with it.
                Mails.ReadMail(m_mailtype, mailId, WhileOpen(ReadLetterEmail));
                return;
            }
            CloseUI();
            // The reply names the new talk. With null as data, Show fetches it and opens the page
            // for its kind; the list of own mail is then reloaded and its listeners are told.
            Show(sent.GetString("id"), Own, null);
            Mails.GetMailInfo(Own, 1, static _ => PlayerEvents.FireEvent(ZemEmailController.Changed));
        }), isToAllies ? "" : mailId);
    }
}
