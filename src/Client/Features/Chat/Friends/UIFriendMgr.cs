/*
 * Holds three tabs: search for lords, applicants, and blocked lords. Refresh runs on a change of
 * tab or of the friend data, shows the page of the current tab and fills it. The search tab
 * redraws the last reply, kept in m_found, and the applicants come from the player's data. The
 * blocked lords are requested anew a page at a time, and ShowBlocked draws the reply.
 */
namespace Crownmere;

/// <summary>Where the player finds friends, answers those who want to be some, and sees whom he has blocked.</summary>
public sealed class UIFriendMgr : XUI
{
    public const string s_ADD_FIREND = "AddFirend", s_APPLY_FIREND = "ApplyFirend", s_BLACK_LIST = "BlackList"; // sic

    /// <summary>
    /// Lords on one page of the blocked list. The offset of a request and the number of pages both
    /// rest on it.
    /// </summary>
    const int m_black_limit = 50;

    static readonly Dictionary<string, string> s_titles = new()
    {
        [s_ADD_FIREND] = "friend_find", [s_APPLY_FIREND] = "friend_asks", [s_BLACK_LIST] = "blackList_title",
    };

    /// <summary>Whom the last search has found.</summary>
    JsonTree m_found = JsonTree.Empty;

    public UIFriendMgr() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    TextInput Input => xWidget<TextInput>("Input");

    XPageBtn Pages => xWidget<XPageBtn>("BlackPages");

    /// <summary>
    /// Falls back to the search tab while no tab is current, so that Refresh has a page and a title
    /// to show.
    /// </summary>
    string Tab => Tabs.currentTab?.gameObject.Name ?? s_ADD_FIREND;

    /// <param name="tab_name">One of the names above.</param>
    public static void Show(string tab_name) => UIMgr.instance.ShowUI("FriendMgrUI", JsonTree.Create("tab_name", tab_name));

    public override void OnStart()
    {
        Tabs.SetListener(Refresh);
        Input.SetInputCharacterLimitByCfg("friend_search");
        Input.OnSubmit.Add(Search);
        xButton("FindBtn").SetListener(_ => Search());
        xButton("Bottom/AgreeBtn").SetListener(static _ => Friends.AgreeAllApply(null, true));
        xButton("Bottom/RefusedBtn").SetListener(static _ => Friends.IgnoreAllApply(Say("msg_addFriend_tips6")));
        Pages.ChangeCb = ReqBlackList;
        Guide.SetEventListener(FriendController.EVENT_Friend_ApplyList, this, OnNews);
        RefreshOn("friendList");
    }

    /// <summary>
    /// Clears the input and the last result, so the window does not open on an earlier search. A
    /// missing or empty tab name leads to the search tab.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        Input.Value = "";
        UpdateSearchList(JsonTree.Empty);
        Pages.Max = 1;
        Tabs.SetTab(e.ps.GetString("tab_name") is { Length: > 0 } tab ? tab : s_ADD_FIREND, true);
        UpdateRedPoint();
    }

    protected override void Refresh()
    {
        // Each page object bears the name of its tab with "Page" added, so the constants must
        // match the names in the layout.
        foreach (var tab in (ReadOnlySpan<string>)[s_ADD_FIREND, s_APPLY_FIREND, s_BLACK_LIST])
            xSubObject(tab + "Page").SetActive(tab == Tab);
        xLabel("title").SetTextKey(s_titles[Tab]);
        xLabel("firendCount").SetText($"{Localization.Get("word_FriendNum")} {Friends.FriendCount}/{Friends.MaxFriendCount}");
        if (Tab == s_APPLY_FIREND)
            UpdateApplyfirend();
        else if (Tab == s_BLACK_LIST)
            ReqBlackList(Pages.Value);
        else
            ShowFound();
    }

    static UIEventCallback Say(string message) => _ => UIMgr.instance.ShowMessage(message);

    void OnNews(XEvent e) => UpdateRedPoint();

    void UpdateRedPoint() => xSubObject($"{s_APPLY_FIREND}/point").SetActive(Guide.IsNeedHandle(FriendController.EVENT_Friend_ApplyList));

    void Search() => Friends.SearchFriend(Input.Value, WhileOpen(UpdateSearchList), true);

    void UpdateSearchList(JsonTree reply)
    {
        // The reply is kept whole and filtered only when drawn, so that Refresh can show it again
        // after a lord's standing has changed, without a new search.
        m_found = reply;
        ShowFound();
        xWidget<ScrollView>("AddList").Begin();
    }

    /// <summary>Shows those who can become friends. Whoever has agreed meanwhile is one.</summary>
    void ShowFound()
    {
        // Leaves out friends, blocked lords and the player himself, for whom the state is Friend
        // or None. If a search finds the player, one friend and one stranger, only the stranger
        // gets a row.
        var found = m_found.GetSubJsonTreeList("result").FindAll(static lord =>
            Friends.GetFriendBtnState(lord.GetString("uidk")) is FriendController.Bond.Asked or FriendController.Bond.Stranger);
        xWidget<EmptyState>("nobody").Show(found.Count == 0);
        // Before a search m_found has no "result", so the hint tells how to search. After one it
        // says that nobody was found, which also shows if the filter has removed everyone.
        xLabel("hint").SetTextKey(m_found.ContainsKey("result") ? "friend_nobody" : "friend_search_hint");
        xWidget<XList>("AddList").Fill(found, static (row, lord) =>
        {
            var (button, uidk) = (row.GetWidget<Button>("CommitBtn"), lord.GetString("uidk"));
            ShowStranger(row, lord);
            // Whoever has refused meanwhile can be asked again.
            button.IsEnabled = !Friends.IsOnApply(uidk);
            button.SetTextKey(button.IsEnabled ? "word_apply" : "word_applied");
            button.SetListener(_ => Friends.FriendApply(uidk, null, true));
        });
    }

    /// <summary>
    /// Draws the part that the rows of all three tabs share, while each caller sets its own
    /// buttons.
    /// </summary>
    static void ShowStranger(GameObject row, JsonTree lord)
    {
        UIFriendList.ShowLord(row, lord);
        row.Name = lord.GetString(lord.ContainsKey("uid") ? "uid" : "uidk");
        row.GetWidget<Label>("kill_num").SetText(XUtil.ToFormatString(lord.GetInt64("kill_num"), 1));
    }

    void UpdateApplyfirend()
    {
        // Opening the tab counts as having seen the applicants. The setter updates the red dot at
        // once, and FriendController takes the mark back when the list of applicants changes.
        Friends.s_IsSeeApplyList = true;
        var lords = Friends.FriendApplyList;
        xWidget<XList>("ApplyList").Fill(lords, static (row, lord) =>
        {
            var uidk = lord.GetString("uidk");
            ShowStranger(row, lord);
            row.GetWidget<Button>("AgreeBtn").SetListener(_ => Friends.AgreeApply(uidk, Say("msg_addFriend_tips4")));
            row.GetWidget<Button>("RefusedBtn").SetListener(_ => Friends.IgnoreApply(uidk, Say("msg_addFriend_tips3")));
        });
        xWidget<EmptyState>("null_apply_tip").Show(lords.Count == 0);
        (xButton("Bottom/AgreeBtn").IsEnabled, xButton("Bottom/RefusedBtn").IsEnabled) = (lords.Count > 0, lords.Count > 0);
    }

    void ReqBlackList(int page)
    {
        // The pager can call this while another tab is open, and then nothing is requested. Pages
        // count from 1: page 3 starts at offset 100, and page 0 is treated like the first.
        if (Tab == s_BLACK_LIST)
            BlackListMgr.Instance.ReqBlackList(Math.Max(0, page - 1) * m_black_limit, m_black_limit, WhileOpen(ShowBlocked));
    }

    void ShowBlocked(JsonTree page)
    {
        xWidget<EmptyState>("null_black_tip").Show(page.GetInt("total") == 0);
        // Rounds up: 100 lords make 2 pages, 101 make 3, and none make 0.
        var pages = (page.GetInt("total") + m_black_limit - 1) / m_black_limit;
        // Unblocking runs Refresh, which requests the current page again, so the row goes and the
        // total is counted anew.
        xWidget<XList>("BlackXList").Fill(page.GetSubJsonTreeList("black_list"), (row, lord) =>
        {
            ShowStranger(row, lord);
            row.GetWidget<Button>("removeBlackBtn").SetListener(_ =>
                BlackListMgr.Instance.DelBlackList(lord.GetString("uid"), Refresh, true));
        });
        // The last lord of the last page may have gone with it.
        if (pages != Pages.Max)
            Pages.Max = pages;
        Pages.gameObject.SetActive(pages > 1);
    }
}
