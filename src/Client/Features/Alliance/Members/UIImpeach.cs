/*
 * Shows the vote held in m_data and lets the player start one or take part. ShowUI asks the server
 * first and opens the window with the reply. From then on ReqUpdateUI replaces m_data as a whole
 * and redraws, after the player's own deeds, a refusal or news of the allies. The phase isn't
 * stored but worked out from m_data and the clock, and Refresh decides by it which parts are
 * shown.
 */
namespace Crownmere;

/// <summary>The members' vote on their leader.</summary>
public sealed class UIImpeach : XUI
{
    enum Phase { NoVote, Running, Over }

    const int Gap = 12;

    JsonTree m_data = new();

    /// <summary>
    /// Worked out anew at each reading, so it can change without a reply. With a voteEndTime of
    /// 1000 the vote is Running at 999 and Over at 1000.
    /// </summary>
    Phase m_state => m_data.GetString("publishName").Length == 0 ? Phase.NoVote : Now < m_data.GetInt("voteEndTime")
        ? Phase.Running : Phase.Over;

    /// <summary>
    /// Read when a button is pressed, so the listeners set once in OnStart name the leader of the
    /// latest reply.
    /// </summary>
    string Leader => m_data.GetString("leaderUIDK");

    public static void ShowUI() => Alliance.ImpeachActionView(static view => UIMgr.instance.ShowUI("ImpeachUI", view));

    public override void OnStart()
    {
        xButton("DetailBtn").SetTip(static () =>
            UIRule.Show(0, Localization.Get("assuce_leaderf_rule"), "word_ruleDescription")); // sic
        xButton("HistoryBtn").SetListener(static _ => UIImpeachRecords.ShowUI());
        xButton("ImpeachBtn").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox("vote_accuse_leader",
            () => Alliance.ImpeachActionPublish(Leader, WhileOpen(_ => ReqUpdateUI()))));
        xButton("VoteYes").SetListener(_ => Alliance.ImpeachActionVote(Leader, true, WhileOpen(_ => ReqUpdateUI())));
        xButton("VoteNo").SetListener(_ => Alliance.ImpeachActionVote(Leader, false, WhileOpen(_ => ReqUpdateUI())));
        RenewOn(ReqUpdateUI, AlliesDeeds, "group");
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps;
        Refresh();
    }

    /// <summary>
    /// What was refused may rest on an outdated view, so the vote is asked for again.
    /// </summary>
    protected internal override void OnRefused() => ReqUpdateUI();

    /// <summary>Shows how many were for it, and how many against, beside each other.</summary>
    internal static void ShowVotes(GameObject at, JsonTree vote, Func<string, int, string> write)
    {
        var (agree, disagree) = (vote.GetInt("agreeNum"), vote.GetInt("disagreeNum"));
        foreach (var (bar, key, count) in new[] { ("VoteYesProgress", "vote_for", agree),
            ("VoteNoProgress", "vote_against", disagree) })
        {
            // Both bars are measured against the larger count: 30 for and 10 against give 1 and
            // 0.33. The 1 prevents a division by zero before the first vote, and the cast keeps
            // the fraction.
            at.GetWidget<Slider>(bar).Value = (float)count / Math.Max(Math.Max(agree, disagree), 1);
            at.GetElement(bar).GetWidget<Label>("Label").SetText(write(key, count));
        }
    }

    protected override void Refresh()
    {
        // The phase is read once, so that all parts agree even if the time runs out while they are
        // drawn.
        var (state, hasVoted) = (m_state, m_data.GetInt("myVote") != 0);
        // The news that he leads now may still be on its way.
        var mayCall = state == Phase.NoVote && Alliance.IsShowImpeachBtn() && Leader != Lord.uidk;
        var mayVote = state == Phase.Running && !hasVoted;
        ShowLord("LeaderArea", "leader");
        ShowLord("InitiatorArea", "publish");
        xSubObject("InitiatorArea").SetActive(state == Phase.Running);
        xSubObject("EndTimeArea").SetActive(state == Phase.Running);
        xSubObject("ImpeachBtn").SetActive(mayCall);
        xSubObject("RuleTip").SetActive(state == Phase.NoVote || mayVote);
        foreach (var button in (string[])["VoteYes", "VoteNo"])
            xSubObject(button).SetActive(mayVote);
        // The tally takes the place of the buttons: a player sees it only after his own vote.
        foreach (var part in (string[])["votes", "VoteResultTitle"])
            xSubObject(part).SetActive(state == Phase.Running && hasVoted);
        // Taken after the parts above were switched, since only the shown ones count towards the
        // height.
        var parts = UIGridEx.ShownChildren(xSubObject("parts"));
        xSubObject("page").ShowFoot(mayCall || mayVote);
        // The last part needs no gap below it: heights of 100 and 50 give 112 + 62 - 12 = 162.
        topFrame!.FitTo(xWidget<Widget>("parts"), parts.Sum(static part => part.Height + Gap) - Gap);
        xWidget<UIGridEx>("parts").Reposition();
        ShowVotes(gameObject, m_data, static (key, count) => $"{Localization.Get(key)}: {count}");
        if (state == Phase.Running)
            xWidget<XCountdown>("EndTime").StartCountdown(m_data.GetInt("voteEndTime") - Now, XCountdown.MODE.D_H_M_S, ReqUpdateUI);
    }

    /// <summary>
    /// The second argument is the prefix of the keys: "publish" reads publishUIDK, publishName and
    /// so on. Without a vote these are empty, and Refresh hides the initiator's area.
    /// </summary>
    void ShowLord(string area, string who)
    {
        var at = xSubObject(area);
        var uidk = m_data.GetString($"{who}UIDK");
        var isOnline = m_data.GetInt(who + "IsOnline") == 1;
        var head = at.GetWidget<XLordHeadIcon>("Icon");
        head.SetIcon(MainActorController.GetHeadSpriteName(m_data.GetString(who + "Img")), "");
        head.SetListener(_ => UIViewLordInfo.Show(uidk));
        at.GetWidget<Label>("NickName").SetText(Markup.Escape(m_data.GetString(who + "NickName")));
        at.GetWidget<Label>("Name").SetText(Markup.Escape(m_data.GetString(who + "Name")));
        at.GetWidget<Label>("CombatPower").SetInt(m_data.GetInt64(who + "Sword"));
        at.GetWidget<Label>("LastLoginTime").SetText(XUtil.GetOnlineDesc(isOnline, m_data.GetInt(who + "LastLogin"), true));
        at.GetElement("LastLoginTimeTitle").SetActive(!isOnline);
        at.GetElement("names").LayRow(Pivot.Left);
        at.GetElement("facts").LayRow(Pivot.Left);
    }

    void ReqUpdateUI() => Alliance.ImpeachActionView(WhileOpen(view =>
    {
        m_data = view;
        Refresh();
    }));
}
