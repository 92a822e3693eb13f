/*
 * Draws the list of donors for the chosen tab and corrects it while news comes in. A tab asks for
 * its list through Ask, and UpdateUI keeps the answer in m_rankData before ShowMember fills the
 * rows. News of a member or a title changes the kept rows and goes through UpdateUI again, so that
 * only a newcomer costs another request.
 */
namespace Crownmere;

/// <summary>Who has donated most to the alliance's research: today, this week and in all.</summary>
public sealed class UIStrongestUnionTechRank : XUI
{
    /// <summary>
    /// Empty rather than null before an answer comes, so the handlers of news find no rows and
    /// return.
    /// </summary>
    JsonTree m_rankData = new();

    public UIStrongestUnionTechRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Tabs");

    /// <summary>
    /// The name of the tab's object is what ReqDonateRank gets as the kind of list. With no tab
    /// chosen it is "1", the one OnShow sets.
    /// </summary>
    string Tab => Tabs.currentTab?.gameObject.Name ?? "1";

    public static void Show() => UIMgr.instance.ShowUI("StrongestUnionTechRankUI");

    public override void OnStart()
    {
        Tabs.SetListener(() => AskAnew(Ask, UpdateUI));
        RenewOn(AskAgain, AlliesDeeds, NewDay);
    }

    public override void OnShow(XEvent e)
    {
        var known = e.ps.GetSubJsonTree("known");
        Tabs.SetTab("1", known is null);
        if (known is not null)
            UpdateUI(known);
    }

    /// <param name="rankData">Null as long as the server hasn't answered.</param>
    public void UpdateUI(JsonTree? rankData)
    {
        m_rankData = rankData ?? new();
        xLabel("MyRankingNo").SetText(rankData is null ? "" : $"{Localization.Get("island_myRank")}: {rankData.GetInt("my_rank")}");
        xWidget<XList>("list").Fill(m_rankData.GetSubJsonTreeList("rank_list"), ShowMember);
    }

    /// <summary>A member has come, gone or got another post. The alliance calls it by its name.</summary>
    public void UpdateUnionMember(JsonTree data)
    {
        var rows = m_rankData.GetSubJsonTreeList("rank_list");
        var member = data.GetSubJsonTree("memberData") ?? new();
        // An empty list has nothing to correct, and a newcomer doesn't cause a request for it
        // either.
        if (rows.Count == 0)
            return;
        // The order of the cases below counts. Outside the InAll tab a leaver who has donated
        // keeps his row and is marked as exited; with a num of 0, or on InAll, he falls through to
        // the next case and is removed.
        var news = (MemberNews)data.GetInt("type");
        var row = rows.Find(row => row.GetString("uid") == member.GetString("uid"));
        if (news == MemberNews.Joined)
            AskAgain();
        else if (row is null)
            return;
        else if (news == MemberNews.Changed && member.ContainsKey("status"))
            row["gstatus"] = member.GetInt("status");
        else if (news is MemberNews.Left or MemberNews.Dissolved && Tab != AllianceRules.InAll && row.GetInt64("num") > 0)
            row["exited"] = 1;
        else if (news is MemberNews.Left or MemberNews.Dissolved)
        {
            // Those below the leaver move up: of the ranks 1, 2, 3, 4 without the second, 3 and 4
            // become 2 and 3. This has to run before the row is removed, because SkipWhile looks
            // for it in the list.
            foreach (var later in rows.SkipWhile(one => one != row).Skip(1))
                later.AddInt("rank", -1);
            // The player moves up too if he stood below: 4 becomes 3 when the second goes, but 1
            // stays 1.
            if (m_rankData.GetInt("my_rank") > row.GetInt("rank"))
                m_rankData.AddInt("my_rank", -1);
            rows.Remove(row);
        }
        // UpdateUI reads "rank_list" from the tree again, so the changed rows must be in it first.
        m_rankData.SetSubJsonTreeList("rank_list", rows);
        UpdateUI(m_rankData);
    }

    /// <summary>A title was given or taken.</summary>
    public void UpdateUnionTitle(JsonTree data)
    {
        var rows = m_rankData.GetSubJsonTreeList("rank_list");
        if (rows.Find(row => row.GetString("uid") == data.GetString("uid")) is not { } holder)
            return;
        holder["title_id"] = data.GetInt("group_title_id");
        m_rankData.SetSubJsonTreeList("rank_list", rows);
        UpdateUI(m_rankData);
    }

    void Ask(UIEventCallback show) => Alliance.ReqDonateRank(Tab, show);

    void AskAgain() => AskAgain(Ask, UpdateUI);

    static void ShowMember(GameObject row, JsonTree member)
    {
        var place = member.GetInt("rank");
        var title = member.GetInt("title_id");
        // Greys the head and turns a tap on it into a message, since there is no member left to
        // manage.
        var hasLeft = member.GetInt("exited") == 1;
        var name = member.ContainsKey("npc_id") ? Localization.Get("Arena_NPC_6") : Markup.Escape(member.GetString("name"));
        PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", place);
        row.GetElement("icon_title").SetActive(title != 0);
        if (title != 0)
            row.GetWidget<Sprite>("icon_title").SetSpriteName($"union_title_{title}");
        row.GetWidget<Label>("Info1").SetText(name);
        row.GetWidget<Label>("Info2").SetText(ZemUnionController.GetUnionGradeTitleName(member.GetInt("gstatus", 1)));
        row.GetWidget<Label>("Info3").SetText(XUtil.ToFormatString(member.GetInt64("num"), 1));

        var head = row.GetWidget<XLordHeadIcon>("LordHeadNew");
        head.SetHead(member);
        head.GetComponent<Widget>().SetGrey(hasLeft);
        if (member.GetString("uid") == Lord.uidk)
            head.gameObject.ClearListener();
        else
            head.SetListener(_ =>
            {
                if (hasLeft)
                    UIMgr.instance.ShowMessage(Localization.Get("chat_tips8", name), true);
                else
                    UIStrongestUnionManager.Show(JsonTree.Create("uid", member["uid"], "name", member["name"], "k", member["k"],
                        "perKid", member["perKid"], "status", member["gstatus"], "remain_position", member["remain_position"],
                        "group_title_id", title));
            });
    }
}
