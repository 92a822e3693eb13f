/*
 * Shows a single mail as a dialog whose parts come and go with the kind of mail. Show fetches the
 * mail if the caller has none, OnStart wires the buttons once, and OnShow passes each mail to
 * UpdateReadEmail. That stores it in m_mail, which the panels, the buttons and their handlers
 * read, so it has to be set before any of them run. Sizes are worked out last, when texts and
 * visibility are settled.
 */
namespace Crownmere;

/// <summary>
/// An open mail of the game, of the alliance or of the king: its text, what more there is to see of it, and the gift that it holds.
/// </summary>
public sealed partial class UIReadSystemEmail : MailReader
{
    const int LeastHeight = 100, Foot = 8;

    /// <summary>From one button beside the heading to the next.</summary>
    const int ButtonStep = 56;

    JsonTree m_mail = new();
    /// <summary>
    /// Measured once in OnStart, before a mail has widened the label, so that widths don't add up
    /// from mail to mail.
    /// </summary>
    int m_headingWidth;

    bool IsWebShop => MailKinds.Of(m_mail) == MailKind.WebShop;

    /// <param name="data">The whole mail, if it was read already.</param>
    public static void Show(string mailId, int mailType, JsonTree? data)
    {
        // The reply comes back into this method as data, so the dialog opens only once the mail is
        // there.
        if (data is null)
            Mails.ReadMail(mailType, mailId, mail => Show(mailId, mailType, mail));
        else
            UIMgr.instance.ShowUI("ReadSystemEmailUI", Arguments(mailId, mailType, data));
    }

    public override void OnStart()
    {
        base.OnStart();
        m_headingWidth = xLabel("preview1").Width;
        xSubObject("TakeBtn").SetListener(_ => Take());
        xSubObject("RefreshBtn").SetListener(_ => Translate());
        xSubObject("CopyBtn").SetListener(_ => OtherManager.getInstance().SetSystemCopyContent(KingsWords, false));
        xSubObject("UrlGotoBtn").SetListener(_ => OpenShop());
        xSubObject("UpdateBtn").SetListener(static _ => WebPages.Open(ResourceManager.statusCfg.GetString("url")));
        xSubObject("GM_HelpBtn").SetListener(static _ => AIHelpMgr.ShowConversation());
        // Maps the command of a link in the text to its action. A place to which WayTo finds no
        // way does nothing.
        var links = new Dictionary<string, Action<List<string>>>
        {
            [MapPlace.Command] = TextLinks.ToPlace(place => WayTo(place)?.Invoke()), [MailBody.ArenaCommand] = _ => OpenArena(),
        };
        xSubObject("Desc").SetListener(_ => TextLinks.Follow(xLabel("Desc"), links));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateReadEmail(e.ps.GetSubJsonTree("data")!);
        // Has to follow UpdateReadEmail, since IsWebShop reads the mail that it stores.
        if (IsWebShop && Mails.hasWebShopGuide)
            ShowWebShop();
    }

    void UpdateReadEmail(JsonTree mail)
    {
        m_mail = mail;
        // Otherwise the first click on the translate button would put the previous mail's texts
        // back into the labels.
        m_texts.Clear();
        xLabel("preview1").SetText(MailText.Heading(mail));
        xLabel("preview2").SetText(MailText.Subtitle(mail));
        xLabel("TimeLbl").SetText(MailText.Date(mail));
        xLabel("Desc").SetText(MailBody.Text(mail, m_mailtype));
        xSubObject("Desc").SetActive(xLabel("Desc").Text.Length > 0);
        xSubObject("RefreshBtn").SetActive(MailBody.IsForeign(mail));
        xSubObject("CopyBtn").SetActive(KingsWords.Length > 0);
        // A long heading takes the room of buttons that don't show.
        var free = KingsWords.Length > 0 ? 0 : MailBody.IsForeign(mail) ? 1 : 2;
        // With the king's words the heading keeps its measured width; a foreign mail without them
        // adds 56, and any other mail 112.
        xLabel("preview1").Width = m_headingWidth + free * ButtonStep;

        ShowPanels();
        ShowSurvey();
        ShowReward();
        ShowButtons();
        // The grid is laid out after the panels are switched, and only then is its height read:
        // 300 of content asks for 308.
        xWidget<UIGridEx>("Content").ResetPositionAndAdjustParentSize();
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("Content").Height + Foot, LeastHeight);
    }

    void ShowReward()
    {
        // A survey counts as having no reward here, which hides the panel, the hint and the take
        // button together.
        var reward = MailKinds.IsSurvey(m_mail) ? null : m_mail.GetSubJsonTree("reward");
        xSubObject("Rewards").SetActive(reward is not null);
        xLabel("Rewards/Caption").SetText(MailKinds.Of(m_mail) == MailKind.Thanks ? "" : Localization.Get("word_reward"));
        XListEx.UpdateReward(xWidget<XList>("Rewards/list"), reward);
        xWidget<UIGridEx>("Rewards").ResetPositionAndAdjustParentSize();
        xSubObject("label_take_des").SetActive(reward is not null && MailKinds.Of(m_mail) == MailKind.OnThePhone);
        xSubObject("TakeBtn").SetActive(
            reward is not null && MailKinds.Of(m_mail) is not (MailKind.Credited or MailKind.Thanks) && !NeedsUpdate);
        // A gift that was taken already leaves the button in view but not enabled, as reward_fn is
        // no longer 1.
        SetTakeBtnEnable(xButton("TakeBtn"), m_mail.GetInt("reward_fn") == 1);
    }

    /// <summary>What else can be done lies beside the button that takes the gift.</summary>
    void ShowButtons()
    {
        xSubObject("UrlGotoBtn").SetActive(m_mail.GetString("param.shop_url").Length > 0);
        xSubObject("UpdateBtn").SetActive(NeedsUpdate);
        xSubObject("GM_HelpBtn").SetActive(m_mail.GetInt("contectGm") == 1 && AIHelpMgr.IsOffered); // sic
        ShowUnionButton();
        var row = xSubObject("Buttons");
        // Counts whatever is active in the row at this moment, so each button has to be switched
        // before this.
        var isAny = row.Children.Any(static button => button.ActiveSelf);
        xSubObject("page").ShowFoot(isAny);
        row.LayRow(gap: 12);
    }

    /// <summary>The gift is for a newer version of the game.</summary>
    bool NeedsUpdate => m_mail.GetString("condition.version") is { Length: > 0 } version
        && VersionNo.StringToInt(version) > VersionNo.core_version;

    void Take()
    {
        // The gift of a web shop mail can be taken only after OpenShop has set the flag; until
        // then the player is pointed to the link.
        if (IsWebShop && !Mails.isClick318Mail)
        {
            UIMgr.instance.ShowMessage("wold_websit_payment2");
            ArrowManager.ShowArrowAtObj(xSubObject("UrlGotoBtn"));
            return;
        }
        TakeGift(xButton("TakeBtn"));
    }

    void OpenShop()
    {
        // Once set, the flag stays set: links in other kinds of mail leave it as it is.
        Mails.isClick318Mail |= IsWebShop;
        WebPages.Open(m_mail.GetString("param.shop_url"));
    }

    void OpenArena()
    {
        // During a cross war the player gets only a message, and the mail stays open.
        if (CrossWar.IsJoinCrossWar())
        {
            UIMgr.instance.ShowMessage("msg_crossbattle_6");
            return;
        }
        ClosePost();
        UIArenaNew.Show(MailKinds.Of(m_mail) == MailKind.AncientArenaPlace ? ArenaRules.Ancient : ArenaRules.Arena);
    }

    /// <summary>Leads the player to the shop on the web, once.</summary>
    void ShowWebShop()
    {
        // Both marks are set before the guide opens, so leaving it halfway doesn't bring it back.
        // The stored key contains the player's id.
        Mails.hasWebShopGuide = false;
        PlayerPrefs.SetInt(Mails.WebShopGuideKey, 1);
        UIGuideDlg.Show(new("", JsonTree.Create("actionParam", ConfigManager.GetConfig("guide_weak3D", "MG2000")!["text"]))
        {
            m_callback = () => ArrowManager.ShowArrowAtObj(xSubObject("UrlGotoBtn")),
        });
    }
}
