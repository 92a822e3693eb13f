namespace Crownmere;

/// <summary>The letters between the player and another lord, like a talk: the newest at the bottom, and a field to answer.</summary>
public sealed class UIReadPersonEmail : XUI
{
    const string Name = "ReadPersonEmailUI";

    /// <summary>Letters are reported as what stands in a mail.</summary>
    const int InMail = 3;

    const string Private = "1";

    /// <summary>Letters of the other lord, those of the player, and the time between them.</summary>
    public Template normalChat = null!, normalChatRight = null!, chat_time_cell = null!;

    /// <summary>The talk; null before its first letter. Then only the other lord is known: "uidk", "name" and "gshortname".</summary>
    JsonTree? m_data, m_user_data;

    /// <summary>The link that came with the text in the field, if it has one.</summary>
    JsonTree? m_realInfo;

    public UIReadPersonEmail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XBubbleList List => xWidget<XBubbleList>("list");

    TextInput m_input => xWidget<TextInput>("words");

    Draft m_draft = null!;

    GameObject Emoji => xSubObject("ContainerBQ");

    /// <param name="text">Stands in the field already.</param>
    /// <param name="data">The talk as the server tells it; null before the first letter.</param>
    /// <param name="user_data">With whom, when there is no talk yet.</param>
    /// <param name="mailType">The category in which the letters lie.</param>
    public static void Show(string text, JsonTree? data, JsonTree? user_data, int mailType) =>
        UIMgr.instance.ShowUI(Name, JsonTree.Create("text", text, "data", data, "user_data", user_data, "mailType", mailType));

    /// <summary>Closes the letter and the lists behind it.</summary>
    public static void Leave()
    {
        UIMgr.instance.CloseUI(Name);
        MailReader.CloseLists();
    }

    public override void OnStart()
    {
        m_input.SetInputCharacterLimitByCfg("write_private_message");
        m_input.OnSubmit.Add(Send);
        m_draft = new(m_input);
        xButton("btn").SetListener(_ => Send());
        xButton("btn_bq").SetListener(_ => ShowBiaoQingPanel(!Emoji.ActiveSelf));
        PlayerEvents.SetEventListener("Send_BiaoQing", this, SendBiaoQing);
        PlayerEvents.SetEventListener("update_mail_num", this, OnMail);
    }

    public override void OnShow(XEvent e)
    {
        Chat.CheckChatList();
        (m_data, m_user_data) = (e.ps.GetSubJsonTree("data"), e.ps.GetSubJsonTree("user_data"));
        m_realInfo = ChatController.GetBBCodeStruct(e.ps.GetString("text"));
        m_draft.Begin("talk " + (m_data?.GetString(OtherSide) ?? m_user_data?.GetString("uidk")), m_realInfo.GetString("content"));
        ShowBiaoQingPanel(false);
        xLabel("title").SetText(GetTitleName());
        UpdateMailInfo();
    }

    public override void OnClose(XEvent e) => List.Clear();

    /// <summary>Where the talk names the other lord.</summary>
    string OtherSide => m_data?.GetString("sender") == Lord.uidk ? "receiver" : "sender";

    string GetTitleName() => m_data is null
        ? XPlayerName.WithTag(m_user_data?.GetString("gshortname"), m_user_data?.GetString("name") ?? "")
        : XPlayerName.WithTag(m_data.GetString(OtherSide + "_gname"), m_data.GetString(OtherSide + "_name"));

    /// <summary>Who has written a letter: with his kingdom if they live in different ones, and his rank if he has an alliance.</summary>
    string GetSenderName(JsonTree letter)
    {
        var author = letter.GetString("sender");
        if (m_data is null || Array.Find(["sender", "receiver"], side => m_data.GetString(side) == author) is not { } side)
            return "";
        var alliance = m_data.GetString(side + "_gname");
        var rank = m_data.GetInt(side + "_grade");
        var kingdom = m_data.GetString(side + "_kid");
        var isAbroad = m_data.GetString("sender_kid") != m_data.GetString("receiver_kid") && author != Lord.uidk;
        var post = alliance == "" || rank == 0 ? "" : $"[{Localization.Get($"clan_rank{rank}")}]";
        return (isAbroad ? $"#{kingdom} " : "") + XPlayerName.WithTag(alliance, post + m_data.GetString(side + "_name"));
    }

    void UpdateMailInfo()
    {
        List.Clear();
        var letters = m_data?.GetSubJsonTreeList("con") ?? [];
        xWidget<EmptyState>("empty").Show(letters.Count == 0);
        foreach (var letter in GetMailConSortByTime(letters, Now))
        {
            var isTime = letter.GetBool("isTimeTag");
            var panel = letter.GetString("sender") == Lord.uidk ? normalChatRight : normalChat;
            var item = List.Add(isTime ? chat_time_cell : panel, isNewest: true);
            if (!isTime)
                letter["title"] = GetSenderName(letter);
            item.GetComponent<XChatItemBase>()!.SetItem(ChatType.None, letter, Report);
        }
        List.Stack();
        List.ShowEnd();
    }

    /// <summary>The letters with the time before those of the last hours that lie apart.</summary>
    public static List<JsonTree> GetMailConSortByTime(List<JsonTree> con, int now)
    {
        var (lines, last) = (new List<JsonTree>(), 0);
        foreach (var letter in con)
        {
            var date = letter.GetInt("date");
            if (date - last > ChatController.CHAT_TIME_DIFFUSE / 1000 && now - date <= ChatController.TIME_DIFFUSE)
            {
                lines.Add(JsonTree.Create("isTimeTag", true, "time", date * 1000L));
                last = date;
            }
            lines.Add(letter.Clone());
        }
        return lines;
    }

    void Report(JsonTree letter) => UIChatReport.Show(reasons =>
    {
        var talk = m_data!.Clone();
        talk["reportContent"] = letter;
        talk.Remove("con");
        Chat.Report(reasons.GetString("type"), InMail, talk.ToString(), null);
    });

    void ShowBiaoQingPanel(bool isShow) => Emoji.SetActive(isShow);

    void SendBiaoQing(XEvent e)
    {
        if (e.ps.GetInt("bq_form") != (int)XBQ_VIEW.ReadPersonEmailUI)
            return;
        m_input.Value += e.ps.GetString("bqId");
        ShowBiaoQingPanel(false);
    }

    /// <summary>The words stay in the field until the server has taken them.</summary>
    void Send()
    {
        if (!ChatController.SaysNothing(m_input.Value) && (m_data ?? m_user_data) is not null)
            SendMail(ChatController.Dress(m_realInfo, m_input.Value));
    }

    void SendMail(string content) => Alliance.SendMessageToAllUnionMember("", content, Private,
        m_data?.GetString("sender") ?? m_user_data!.GetString("uidk"), WhileOpen(sent =>
        {
            m_input.Value = "";
            m_realInfo = null;
            ShowBiaoQingPanel(false);
            Touches.Selected = m_input.gameObject;
            Read(sent.GetInt("type", 1), sent.GetString("id"));
        }), m_data?.GetString("mail") ?? "");

    void Read(int type, string id) => Mails.ReadMail(type, id, WhileOpen(talk =>
    {
        m_data = talk;
        UpdateMailInfo();
        Mails.GetMailInfo(type, 1, static _ => PlayerEvents.FireEvent(ZemEmailController.Changed));
    }));

    /// <summary>The other lord may just have answered. Several letters show at once, a moment later.</summary>
    void OnMail(XEvent e)
    {
        if (IsActive())
            TimerMgr.instance.SetDelayTimer(this, nameof(UIReadPersonEmail), 1, LookForAnswer);
    }

    /// <summary>Letters that the player keeps are counted by themselves. The first letter may also come from the other lord.</summary>
    void LookForAnswer()
    {
        if (!IsActive())
            return;
        if (m_data?.GetString("mail") is not { } mail)
        {
            Mails.GetMailTypeAllData((int)EnumEmailType.OwnEmail, WhileOpen(own =>
            {
                if (m_data is null && ZemEmailController.TalkWith(m_user_data?.GetString("uidk") ?? "", own) is { } begun)
                    Read((int)EnumEmailType.OwnEmail, begun.GetString("id"));
            }), true);
            return;
        }
        var type = Mails.CheckHaveMail((int)EnumEmailType.CollectEmail, mail) ? EnumEmailType.CollectEmail : EnumEmailType.OwnEmail;
        if (UIEmailMain.UnreadOf((int)type) > 0)
            Read((int)type, mail);
    }
}
