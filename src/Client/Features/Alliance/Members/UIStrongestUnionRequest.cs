/*
 * Lists the applicants, accepts or refuses the ticked ones, and sets whether joining needs
 * approval and the power limit. m_applicants holds the latest list and m_selected_uids the ticked
 * uids; buttons and requests go by the latter, while the row toggles mirror it. The opening, the
 * answers to requests and the mail event all lead to UpdateList, which brings both lists in line.
 */
namespace Crownmere;

/// <summary>Who wants to join the alliance, and who may.</summary>
public sealed class UIStrongestUnionRequest : XUI
{
    /// <summary>
    /// Holds no uid twice and none that is missing from m_applicants, so comparing the two counts
    /// tells whether everybody is ticked.
    /// </summary>
    readonly List<string> m_selected_uids = [];
    List<JsonTree> m_applicants = [];

    public UIStrongestUnionRequest() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => Alliance.JoinUnionRequest(static reply =>
        UIMgr.instance.ShowUI("StrongestUnionRequestUI", reply));

    public override void OnStart()
    {
        xButton("SureBtn").SetListener(_ => Alliance.AgreeJoinUnionRequest(m_selected_uids, WhileOpen(_ => SendRequest())));
        xButton("RefuseBtn").SetListener(_ => Alliance.RefuseJoinUnionRequest(m_selected_uids, WhileOpen(_ => SendRequest())));
        xWidget<Toggle>("AllSelect").gameObject.SetListener(_ => AllSelectCallBack());
        xWidget<Switch>("ratifyTog").SetListener(SetApproval);
        xButton("ModifyBtn").SetListener(_ => UINumInput.Show(xSubObject("PowerValue"), WhileOpen(SetPower)));
        PlayerEvents.SetEventListener("update_union_mail_num", this, _ => FollowApplicants());
    }

    public override void OnShow(XEvent e)
    {
        // UpdateList keeps ticks that still fit the list, so without this the window would open
        // with those of the last time.
        m_selected_uids.Clear();
        UpdateList(e.ps.GetSubJsonTreeList("group_user"));
        xSubObject("ModifyInfo").SetActive(GlobalManager.IS_NEW_MAP);
        Refresh();
    }

    public void SendRequest() => AskAgain(null);

    /// <summary>Who may come, which other officers decide too.</summary>
    protected override void Refresh()
    {
        // A "group.wait" of 0 means free entry and turns the switch on; SetApproval sends the same
        // 0 or 1.
        xWidget<Switch>("ratifyTog").IsOn = Player.GetInt("group.wait") == 0;
        xLabel("PowerValue").SetInt(Alliance.PowerLimit);
    }

    /// <summary>Whoever has lost his post meanwhile has nothing to do here.</summary>
    protected internal override void OnRefused() => AskAgain(CloseUI);

    void AskAgain(Action? refused) =>
        Alliance.JoinUnionRequest(WhileOpen(reply => UpdateList(reply.GetSubJsonTreeList("group_user"))), refused);

    /// <summary>Somebody else wants to join, or no longer does.</summary>
    void FollowApplicants()
    {
        // Compares only the numbers, so an event that leaves the count as shown asks for nothing.
        if (Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_JOIN) != m_applicants.Count)
            RenewSoon(SendRequest);
    }

    /// <summary>Shows who wants to join. Whom the player has ticked stays so.</summary>
    public void UpdateList(List<JsonTree> list)
    {
        m_applicants = list;
        // Must come before the counts are compared. With A and B ticked, a new list of B and C
        // leaves only B, and 1 of 2 clears the common toggle.
        m_selected_uids.RemoveAll(uid => !list.Exists(lord => lord.GetString("uid") == uid));
        xWidget<Toggle>("AllSelect").Value = list.Count > 0 && m_selected_uids.Count == list.Count;
        xWidget<XList>("list").Fill(list, (row, lord) =>
        {
            var uid = row.Name = lord.GetString("uid");
            var head = row.GetWidget<XLordHeadIcon>("HeadIcon");
            head.SetHead2(lord.GetString("head"), uid, 0, "");
            head.SetListener(_ => UIViewLordInfo.Show(uid));
            row.GetWidget<Label>("PlayerName").SetText(Markup.Escape(lord.GetString("name")));
            row.GetWidget<Label>("PlayerNick").SetText(Markup.Escape(lord.GetString("nickname")));
            row.GetWidget<Label>("SwordNum").SetText(XUtil.ToFormatString(lord.GetInt64("sword"), 1));
            row.GetWidget<Label>("KillNum").SetText(XUtil.ToFormatString(lord.GetInt64("kill_num"), 1));
            var box = row.GetWidget<Toggle>("select");
            box.Value = m_selected_uids.Contains(uid);
            box.gameObject.SetListener(_ => Select(uid, box.Value));
        });
        ShowButtons();
    }

    void Select(string uid, bool isSelected)
    {
        // Removing first keeps a uid from being entered twice, which would spoil the comparison of
        // counts.
        m_selected_uids.Remove(uid);
        if (isSelected)
            m_selected_uids.Add(uid);
        // Changes the common toggle only at the ends: of 3 applicants, 3 ticked set it and 0 clear
        // it, while 1 or 2 leave it as it was.
        if (m_selected_uids.Count == m_applicants.Count || m_selected_uids.Count == 0)
            xWidget<Toggle>("AllSelect").Value = m_selected_uids.Count > 0;
        ShowButtons();
    }

    public void AllSelectCallBack()
    {
        // With no applicants the toggle springs back to off, since there is nobody to tick.
        var isOn = xWidget<Toggle>("AllSelect").Value &= m_applicants.Count > 0;
        m_selected_uids.Clear();
        if (isOn)
            m_selected_uids.AddRange(m_applicants.Select(static lord => lord.GetString("uid")));
        foreach (var row in xWidget<XList>("list"))
            row.gameObject.GetWidget<Toggle>("select").Value = isOn;
        ShowButtons();
    }

    void ShowButtons()
    {
        foreach (var name in (ReadOnlySpan<string>)["SureBtn", "RefuseBtn"])
            xButton(name).IsEnabled = m_selected_uids.Count > 0;
    }

    /// <summary>Lets everybody in at once, or only those whom an officer has seen. A refusal puts the switch back.</summary>
    void SetApproval(bool isFree)
    {
        // The switch goes back at once and turns only when the reply comes, so a refusal needs no
        // handling here.
        xWidget<Switch>("ratifyTog").IsOn = !isFree;
        Alliance.JoinUnionRequestRatify(isFree ? 0 : 1, WhileOpen(_ =>
        {
            xWidget<Switch>("ratifyTog").IsOn = isFree;
            UIMgr.instance.ShowMessage(isFree ? "guild_open" : "guild_shut");
        }));
    }

    void SetPower(JsonTree typed)
    {
        // An unchanged number sends nothing. After a change, Refresh shows Alliance.PowerLimit and
        // not the typed number.
        if (typed.GetInt("num") != Alliance.PowerLimit)
            Alliance.SetPowerLimit(typed.GetInt("num"), WhileOpen(_ =>
            {
                Refresh();
                UIMgr.instance.ShowMessage("word_saveComplete", true);
            }));
    }
}
