/*
 * Shows the player's alliance with three tabs, one page visible at a time. The static Show fetches
 * the record before it opens the screen, and OnShow closes again if that record is empty;
 * otherwise it wires the buttons, fills the header and selects the tab. Everything shown comes
 * from Alliance.group, not from a copy kept here, so UpdataMessageInfo fetches again and then
 * redraws. Badge numbers are drawn separately by ShowCounts, which the two count events also call.
 */
namespace Crownmere;

/// <summary>The player's alliance on three pages: its people, its wars, and what members do for each other.</summary>
public sealed class UIStrongestUnionNew : XUI
{
    public const string Name = "StrongestUnionNewUI";

    /// <summary>
    /// Maps the name of a tab's object to its page and title key. ShowPage takes the pages to hide
    /// from here too, so a page missing from this table would stay visible under the others.
    /// </summary>
    static readonly Dictionary<string, (string Page, string Title)> s_pages = new()
    {
        ["UnionTab"] = ("UnionInfo", "word_UNION"), ["UnionWarTab"] = ("UnionWarInfo", "word_gWars"),
        ["UnionHelpTab"] = ("UnionHelpInfo", "word_gHelp"),
    };

    public UIStrongestUnionNew() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx unionToggle => xWidget<UIToggleEx>("UnionToggle");

    /// <summary>
    /// Read anew at each use, so handlers wired once still see the current record after a refetch.
    /// </summary>
    static JsonTree data => Alliance.group;

    static string gid => Alliance.gid;

    /// <summary>
    /// The mail counts are updated before the screen opens, because Refresh draws the badges from
    /// them.
    /// </summary>
    public static void Show(string tab) => Alliance.GetMyUnionInfo(reply =>
    {
        Mails.UpdateUnionRed(reply.GetSubJsonTree("tipNum"));
        UIMgr.instance.ShowUI(Name, JsonTree.Create("tab", tab, "data", reply.GetSubJsonTree("group")));
    });

    public static void Show2() => Show("UnionTab");

    public override void OnStart()
    {
        PlayerEvents.SetEventListener("update_union_mail_num", this, OnNewCounts);
        PlayerEvents.SetEventListener("update_rally_num", this, OnNewCounts);
        unionToggle.SetListener(ShowPage);
        // Switching between the war lists sends a new request for the rallies.
        xWidget<UIToggleEx>("WarToggle").SetListener(static () => WorldMap.SendMsgMassGroupReq());
        xButton("NoticeBtn").SetListener(static _ => UIStrongestUnionEditorNotice.Show("inner"));
        xButton("SearchBtn").SetListener(static _ => UIStrongestUnionEditorLocationInfo.Show());
        xButton("RefreshBtn").SetListener(_ => AllianceCard.Translate(xLabel("Declaration"), data.GetString("inner_message"),
            TranslateMgr.Instance.Translate));
    }

    public override void OnShow(XEvent e)
    {
        // A missing record and an empty one are treated alike: the screen closes before anything
        // reads the alliance's fields.
        if (e.ps.GetSubJsonTree("data") is not { Count: > 0 })
        {
            CloseUI();
            return;
        }
        WireWays();
        Refresh();
        unionToggle.SetTab(e.ps.GetString("tab"), true);
    }

    /// <summary>Fetches the alliance's record and shows it.</summary>
    public void UpdataMessageInfo() => Alliance.GetMyUnionInfo(WhileOpen(reply => // sic
    {
        // Without a group in the reply there is no alliance left to show, so the page closes
        // instead of drawing old data.
        if (reply.GetSubJsonTree("group") is null)
        {
            CloseUI();
            return;
        }
        Refresh();
        ShowPage();
    }));

    protected override void Refresh()
    {
        xWidget<Sprite>("UnionIcon").SetSpriteName(data.GetString("g_img"));
        AllianceCard.ShowFlag(this, "");
        xLabel("UnionName").SetText(AllianceCard.Name(data, "S"));
        xLabel("LeaderName").SetText(Localization.Get("clan_function_2", AllianceCard.Leader(data, "S")));
        xLabel("Power").SetText(Localization.Get("clan_function_3", XUtil.ToFormatString(data.GetInt64("g_sword"), 1)));
        xLabel("MemberNum").SetText(Localization.Get("clan_function_4", AllianceCard.Members(data)));
        xLabel("langLbl").SetText(AllianceCard.Language(data.GetString("lang")));
        // The notice is free text written by a player, so it is escaped to keep markup in it from
        // taking effect.
        xLabel("Declaration").SetText(Markup.Escape(data.GetString("inner_message")));
        // Here the leader is recognised by key rather than by name; the button to edit the notice
        // is his alone.
        var isLeader = data.GetString("cuid") == Lord.uidk;
        xSubObject("NoticeBtn").SetActive(isLeader);
        xSubObject("SearchBtn").SetActive(false);
        ShowCounts();
    }

    /// <summary>
    /// Does nothing when no tab is selected or its name isn't in s_pages, which leaves the present
    /// page and title as they are.
    /// </summary>
    void ShowPage()
    {
        var tab = unionToggle.currentTab?.gameObject.Name ?? "";
        if (!s_pages.TryGetValue(tab, out var shown))
            return;
        xLabel("titleName").SetTextKey(shown.Title);
        foreach (var (page, _) in s_pages.Values)
            xSubObject(page).SetActive(page == shown.Page);
        // The war page starts on "Atk" whenever it is shown, even if "Defense" was open before.
        if (tab == "UnionWarTab")
            xWidget<UIToggleEx>("WarToggle").SetTab("Atk", true);
        ShowCounts();
    }

    /// <summary>
    /// Tab badges add up what lies behind them: 2 letters, 1 gift and 3 applications give 6 on
    /// "UnionTab", while their own buttons show 2, 1 and 3. "UnionWarTab" likewise sums own rallies
    /// and those against the alliance. A new kind of count has to be added both to its button and
    /// to its tab's sum.
    /// </summary>
    void ShowCounts()
    {
        var (own, against) = (WorldMap.rallyList.Count, WorldMap.beRallyList.Count);
        var help = Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_HELP);
        var gifts = Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_GIFT);
        var applications = Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_JOIN);
        var letters = Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_MESSAGE);
        foreach (var (place, count) in ((string, int)[])
        [
            ("UnionTab", letters + gifts + applications), ("UnionWarTab", own + against), ("UnionHelpTab", help), ("SpeedHelp", help),
            ("UnionForeignMessageBtn", letters), ("UnionGiftBtn", gifts), ("UnionRequestBtn", applications),
            ("Atk", own), ("Defense", against),
        ])
            xSubObject(place).SetGuideCount(count);
    }

    /// <summary>Sets where the buttons lead; those whose screen isn't there are hidden.</summary>
    void WireWays()
    {
        // The ways are lambdas where they need the alliance's key, name or reset time, so these
        // are read at the click and not at wiring.
        foreach (var (button, way) in ((string, Action?)[])
        [
            ("UnionForeignMessageBtn", () => UIStrongestUnionDiplomaticMessage.Show(gid)),
            ("UnionMemberBtn", () => UIStrongestUnionMember.Show("manager", gid)),
            ("UnionRequestBtn", static () => ForOfficers(UIStrongestUnionRequest.Show)),
            ("UnionGiftBtn", UIStrongestUnionGift.Show), ("UnionStoreBtn", UIStrongestUnionStore.Show),
            ("UnionInsideMessageBtn", static () => UIStrongestUnionWriteEmail.Show("public", "mail_function_171", "", "")),
            ("UnionPowerRankBtn", () => UIStrongestUnionPowerRank.Show(AllianceCard.Name(data, "S"), gid, "1")),
            ("SpeedHelp", () => UIStrongestUnionHelp.Show(data.GetInt("reset_time"), false)),
            ("ResourcesTransport", () => UIStrongestUnionMember.Show("resourcesTrasnfer", gid)), // sic
            ("SupportAlly", () => UIStrongestUnionMember.Show("supportFriend", gid)),
            ("Garrison", () => UIStrongestUnionMember.Show("garrsionFriend", gid)), // sic
        ])
            xSubObject(button).LeadTo(way);
        // Must follow the loop, since buttons hidden there would otherwise leave gaps in the grid.
        xWidget<UIGridEx>("Info").Reposition();
    }

    /// <summary>
    /// The rank is checked at the click, so a promotion or demotion counts without wiring the
    /// button again. Members below R4 keep the button but get a message.
    /// </summary>
    static void ForOfficers(Action open)
    {
        if (Alliance.IsR4R5)
            open();
        else
            UIMgr.instance.ShowMessage("msg_code_208");
    }

    /// <summary>
    /// The events can arrive while the screen is hidden; they are dropped then, and OnShow draws
    /// the counts anew through Refresh.
    /// </summary>
    void OnNewCounts(XEvent e)
    {
        if (IsActive())
            ShowCounts();
    }
}
