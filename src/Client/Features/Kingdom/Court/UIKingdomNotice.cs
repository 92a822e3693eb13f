/*
 * Shows the message of one kingdom, with buttons to translate, copy and, for its king, edit it.
 * The field data holds the server's view together with the kingdom's number "k", and UpdateUI
 * draws all from it. Editing first fetches the view again, then opens the editor. Release sends
 * the new text and fetches once more, so what is shown comes from the server.
 */
namespace Crownmere;

/// <summary>What the king has to say to his kingdom. He writes it here, and all others read it.</summary>
public sealed class UIKingdomNotice : XUI
{
    JsonTree data = JsonTree.Empty;

    public UIKingdomNotice() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Word => data.GetString("message");

    public static void Show(int k) => WorldController.GetKingdomMessageView($"{k}", view =>
    {
        // The number is added to a copy, so the answer itself stays as it came.
        var copy = view.Clone();
        copy["k"] = k;
        UIMgr.instance.ShowUI("KingdomNoticeUI", copy);
    });

    public override void OnStart()
    {
        // A new title can make or unmake a king, and the Edit button is decided only in UpdateUI.
        RefreshOn("lord.titleId");
        xButton("Refresh").SetListener(_ => Translate());
        xButton("rule").SetListener(static _ => UIRule.Show(0, Localization.Get("kingdom_notice_rule"), "word_ruleDescription"));
        xButton("CopyBtn").SetListener(_ =>
        {
            // Copies the message as written even while a translation is shown, since Word reads
            // data and not the label.
            if (Word != "")
                OtherManager.getInstance().SetSystemCopyContent(TranslateMgr.RemoveTid(Word) ?? "", true);
        });
    }

    public override void OnShow(XEvent e)
    {
        data = e.ps;
        UpdateUI();
    }

    void UpdateUI()
    {
        Show(Word);
        xSubObject("Content").SetActive(Word != "");
        xWidget<EmptyState>("lab_no_notice").Show(Word == "");
        foreach (var button in (ReadOnlySpan<string>)["Refresh", "CopyBtn"])
            xSubObject(button).SetActive(Word != "");
        // A king may edit only at home: with "k" 12 and the current kingdom 15 the button gets no
        // action.
        xButton("Edit").LeadTo(!Lord.IsKing || data.GetInt("k") != Servers.GetCurKid() ? null : Edit);
        xSubObject("buttons").LayRow(gap: 10);
    }

    void Show(string text)
    {
        xLabel("Content").SetText(PlayerText.Clean(TranslateMgr.RemoveTid(text) ?? ""));
        xWidget<ScrollView>("page").Begin();
    }

    /// <summary>Shows the word in the player's language, and at the next click as it was written.</summary>
    void Translate()
    {
        if (Word == "")
            return;
        // The label itself tells which text is shown, so this must clean the word just as Show
        // does. If they differ, a translation is there and the original comes back.
        if (xLabel("Content").Text != PlayerText.Clean(TranslateMgr.RemoveTid(Word) ?? ""))
            Show(Word);
        else
            TranslateMgr.Instance.AutoTranslate(Word, WhileOpen(reply => Show(reply.GetString("content"))).Invoke);
    }

    /// <summary>A new day may have come since the page was opened, on which he may speak again.</summary>
    void Edit() => Renew(() =>
        UIEditMessage.Show("", Word, Release, data.GetInt("next_time"), data.GetInt("release_num"), "word_Release"));

    /// <summary>
    /// A text that says nothing gets a message, and an unchanged one is dropped silently. The
    /// edited text is escaped for that comparison but sent as it was typed.
    /// </summary>
    void Release(JsonTree edited)
    {
        var text = edited.GetString("content");
        if (ChatController.SaysNothing(text))
            UIMgr.instance.ShowMessage("mail_function_174");
        else if (Markup.Escape(text) != Word)
            WorldController.SetKingdomMessage(text, WhileOpen(_ =>
            {
                UIMgr.instance.ShowMessage("word_suOperation");
                Refresh();
            }));
    }

    protected override void Refresh() => Renew(null);

    /// <summary>
    /// The number "k" is carried into each new view, because the next request reads it from there.
    /// What follows runs last, so the editor gets the fresh "next_time" and "release_num".
    /// </summary>
    void Renew(Action? then) => WorldController.GetKingdomMessageView(data.GetString("k"), WhileOpen(view =>
    {
        var copy = view.Clone();
        copy["k"] = data["k"];
        data = copy;
        UpdateUI();
        then?.Invoke();
    }));
}
