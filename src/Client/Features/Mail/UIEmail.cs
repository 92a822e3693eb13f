/*
 * Lists the mails of one category, opens the page that suits each, and keeps the list current
 * while it is open. OnShow stores the category and calls ShowAll, which rebuilds m_mails from the
 * local mail data; rows are then filled by their index in m_mails, so the list must be resized
 * whenever it changes. Later changes arrive as player events: Changed redraws from local data,
 * while a risen unread count first fetches the mails and then fires Changed. ShowAll drops the
 * ticks, and RefreshWithTicks puts them back.
 */
namespace Crownmere;

/// <summary>The mails of one category. Whatever happens to a mail shows here at once.</summary>
public sealed partial class UIEmail : XUI
{
    const int RowHeight = 92;
    /// <summary>
    /// Limits in characters, counted without markup: a preview that stands alone gets the first,
    /// and two beside each other get the second each.
    /// </summary>
    const int Longest = 50, LongestOfTwo = 25;

    static readonly Dictionary<int, string> s_titles = new()
    {
        [0] = "Maincity_1_23", [1] = "Maincity_1_25", [5] = "Maincity_1_27", [6] = "Maincity_1_24", [7] = "Maincity_1_26",
        [8] = "word_GuildMail", [9] = "report_clan_battle",
    };

    /// <summary>What an empty page says, where it isn't plain how it fills.</summary>
    static readonly Dictionary<int, string> s_hints = new()
    {
        [(int)EnumEmailType.OwnEmail] = "mail_no_letters", [(int)EnumEmailType.BattleEmail] = "mail_no_reports",
        [(int)EnumEmailType.CollectEmail] = "mail_none_kept",
    };

    /// <summary>The mails in the order in which they are listed.</summary>
    List<JsonTree> m_mails = [];
    /// <summary>
    /// m_unread is the count last seen, which OnCounts needs to tell a new mail from one that was
    /// read or removed.
    /// </summary>
    int selectEmailType, m_unread;

    public UIEmail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XScrollList List => xWidget<XScrollList>("list");

    bool IsStaffMail => selectEmailType == (int)EnumEmailType.GMEmail;

    /// <summary>Shows the mails that <see cref="ZemEmailController.GetMailInfo"/> has fetched.</summary>
    public static void Show(int type) => UIMgr.instance.ShowUI("EmailUI", JsonTree.Create("type", type));

    public override void OnStart()
    {
        // The callback looks up the field on each call, so it follows when ShowAll puts a new list
        // there.
        List.SetUpdateItemCallback((index, row, _) => ShowRow(row, m_mails[index]));
        xSubObject("AllSelectIcon").SetListener(_ => SelectAll());
        xSubObject("AllSelect").SetListener(_ => ReadSelected());
        xSubObject("AllRemoave").SetListener(_ => RemoveSelected()); // sic
        xSubObject("AllGift").SetListener(_ => TakeAll());
        // Listeners are set once and may be called while the page is closed, which is why both
        // handlers ask IsActive first.
        PlayerEvents.SetEventListener(ZemEmailController.Changed, this, OnMails);
        PlayerEvents.SetEventListener("update_mail_num", this, OnCounts);
    }

    public override void OnShow(XEvent e)
    {
        selectEmailType = e.ps.GetInt("type");
        xLabel("title").SetTextKey(s_titles.GetValueOrDefault(selectEmailType, "word_MAIL"));
        // A row still moving when the page closed may have left this set, and while it is set the
        // stars, refreshes and buttons for several mails do nothing.
        isDeleteMoving = false;
        m_unread = UIEmailMain.UnreadOf(selectEmailType);
        xLabel("label_no_email/content/text").SetTextKey(s_hints.GetValueOrDefault(selectEmailType, "mail_empty"));
        xSubObject("UpInfo").SetActive(!IsStaffMail);
        // The window is sized before ShowAll fills m_mails, so the count comes from the local
        // data, with 0 when there is none. Three mails ask for 276.
        var count = Mails.GetLocalMailData(selectEmailType)?.Count ?? 0;
        topFrame!.FitTo(xWidget<ScrollView>("list"), count * RowHeight, EmptyState.Room);
        ShowAll();
        // ShowAll sorts web shop mails to the front outside the staff category, so the first row
        // is the one to point at.
        if (Mails.hasWebShopGuide && m_mails.Exists(IsWebShop))
            ArrowManager.ShowArrowAtObj(List[0].gameObject);
    }

    protected override void Refresh() => RefreshWithTicks();

    void ShowAll()
    {
        var mails = Mails.GetLocalMailData(selectEmailType)?.Values.OfType<JsonTree>() ?? [];
        // Staff mails keep the order of the local data. In other categories web shop mails lead,
        // since true sorts above false here, and within both groups the newest comes first.
        m_mails = IsStaffMail ? [.. mails] : [.. mails.OrderByDescending(IsWebShop).ThenByDescending(static mail => mail.GetInt64("date"))];
        // Callers that want to keep the ticks must copy them beforehand, as RefreshWithTicks does.
        selectEmailId.Clear();
        isAllSelect = false;
        // Has to come after m_mails is replaced, because filling a row reads m_mails by index.
        List.Resize(m_mails.Count);
        xSubObject("label_no_email").SetActive(m_mails.Count == 0);
        UpdateButtons();
    }

    static bool IsWebShop(JsonTree mail) => MailKinds.Of(mail) == MailKind.WebShop;

    void OnMails(XEvent e)
    {
        if (IsActive())
            RefreshWithTicks();
    }

    /// <summary>A mail that arrives shows a moment later, and several at once.</summary>
    void OnCounts(XEvent e)
    {
        // The stored count is updated even if the page is closed or the count fell, so the
        // comparison is with the latest value: 3 to 5 fetches, 5 to 4 doesn't, and 4 to 5 fetches
        // again.
        var before = m_unread;
        m_unread = UIEmailMain.UnreadOf(selectEmailType);
        if (IsActive() && m_unread > before)
            TimerMgr.instance.SetDelayTimer(this, nameof(OnCounts), 1, Fetch);

        void Fetch()
        {
            // The page may have closed during the delay, so it is asked again. The event then
            // reaches OnMails, which redraws and keeps the ticks.
            if (IsActive())
                Mails.GetMailInfo(selectEmailType, 1, WhileOpen(static _ => PlayerEvents.FireEvent(ZemEmailController.Changed)));
        }
    }

    void ShowRow(GameObject row, JsonTree mail)
    {
        var (type, isRead) = (mail.GetInt("type"), mail.GetInt("fn") == 1 || IsStaffMail);
        row.GetComponent<Sprite>().SetSpriteName(isRead ? "row" : "row_new");
        row.GetElement("NEW").SetActive(!isRead);
        row.GetWidget<Sprite>("EmailIcon").SetSpriteName(Icon(type, isRead));

        // The rebel row stands for many reports, so it gets a fixed subtitle and no note.
        var (subtitle, note) = mail.GetString("id") == RebelRow ? (Localization.Get("darkArmyReport"), "")
            : (MailText.Subtitle(mail), MailText.Note(mail));
        var longest = subtitle.Length > 0 && note.Length > 0 ? LongestOfTwo : Longest;
        row.GetWidget<Label>("Preview1").SetText(MailText.Title(mail));
        row.GetWidget<Label>("Preview2").SetText(Short(subtitle, longest));
        row.GetWidget<Label>("Preview3").SetText(Short(note, longest));
        row.GetWidget<Label>("TimeDesc").SetText(IsStaffMail ? "" : MailText.Date(mail));

        row.GetElement("GiftBtn").SetActive(mail.GetInt("reward_fn") == 1);
        // The gift button only opens the mail, as a click on the row does; it takes nothing by
        // itself.
        row.GetElement("GiftBtn").SetListener(_ => Open(mail));
        row.SetListener(_ => Open(mail));
        ShowCheck(row, mail.GetString("id"));
        ShowStar(row, mail);
    }

    static string Icon(int type, bool isRead) => (EnumEmailType)type switch
    {
        EnumEmailType.GMEmail => "icon_ChatQuestion@Water",
        EnumEmailType.BattleEmail or EnumEmailType.UnionBattleEmail => isRead ? "icon_SwordCross@Stone" : "icon_SwordCross@Steel",
        EnumEmailType.UnionEmail => isRead ? "icon_FlagOutline@Stone" : "icon_Flag@Blood",
        _ => isRead ? "icon_EmailOpen@Stone" : "icon_Email@Paper",
    };

    /// <summary>
    /// Length and cut go by the text without markup, so no tag is cut in half. What remains is
    /// escaped again before the dots are added; a text that fits is returned with its markup. With
    /// a limit of 25, 30 plain characters become 25 and three dots.
    /// </summary>
    static string Short(string text, int longest) =>
        Markup.Strip(text) is { } plain && plain.Length > longest ? Markup.Escape(plain[..longest]) + "..." : text;

    /// <summary>Opens the page that fits a mail.</summary>
    void Open(JsonTree mail)
    {
        // The category is copied because the callback of ReadMail runs later, when the page may
        // already show another one.
        var (id, category) = (mail.GetString("id"), selectEmailType);
        if (mail.ContainsKey("mail_list"))
        {
            OpenCombineEmail(id, category, mail);
            return;
        }
        switch ((EnumEmailType)mail.GetInt("type"))
        {
            // The guarded case must stand before the general one for system mail, which would
            // otherwise take service mails as well.
            case EnumEmailType.SystemEmail when mail.GetInt("tp") == ServiceMail:
                UIReadSystemGSEmail.Show(id, category);
                break;
            case EnumEmailType.SystemEmail or EnumEmailType.UnionEmail:
            case EnumEmailType.OwnEmail when mail.GetInt("isKingMail") == 1:
                UIReadSystemEmail.Show(id, category, null);
                break;
            case EnumEmailType.OwnEmail:
                // The letter is fetched first because its p_tp decides which page opens.
                Mails.ReadMail(category, id, letter => OpenLetter(id, category, letter));
                break;
            case EnumEmailType.GMEmail:
                UIStrongestUnionWriteEmail.Show(mail.GetString("tp"), Localization.Get("mail_function_182"), "",
                    MailText.Key(mail.GetSubJsonTree("preview1")));
                // Leaves before MarkRead, as does an unknown type, so the state of the mail isn't
                // touched.
                return;
            case EnumEmailType.BattleEmail or EnumEmailType.UnionBattleEmail:
                UIReadBattleEmail.Show(id, category);
                break;
            default:
                return;
        }
        MarkRead(mail);
    }

    static void OpenLetter(string id, int category, JsonTree letter)
    {
        if (letter.GetInt("p_tp") is PraiseOfArena or PraiseOfHunters)
            UIReadSystemEmail.Show(id, category, letter);
        else
            UIReadLetterEmail.Show(id, category, letter);
    }

    /// <summary>Opens a row that stands for many mails.</summary>
    void OpenCombineEmail(string id, int category, JsonTree row)
    {
        // The pages for combined rows get the row itself and no mail id, so the row is reported as
        // read here, and only if it wasn't before.
        if (row.GetInt("fn") == 0)
            Mails.AllMailRead(JsonTree.Create($"{category}", new List<string> { id }), null);
        MarkRead(row);
        switch (id)
        {
            case RebelRow:
                UIRebelCombineEmail.Show(category, row);
                break;
            case HunterRow:
                UIMonsterCombineEmail.Show(category, row);
                break;
            default:
                GlobalManager.LogError("Open Combine Email Error, mail id:" + id);
                break;
        }
    }

    /// <summary>The page that opens asks for the mail, and with that it is read.</summary>
    void MarkRead(JsonTree mail)
    {
        ZemEmailController.SetMailState(mail, 1, -1);
        List.UpdateAllShowElement();
        // The button for reading depends on ticked mails that are unread, so it has to be checked
        // again once the state changes.
        UpdateButtons();
    }
}
