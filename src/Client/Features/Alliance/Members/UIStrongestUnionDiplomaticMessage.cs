/*
 * Shows the messages on the board of the alliance gid and sends new ones to it. OnShow sets the
 * audience and the draft by gid, empties the list and asks for the board; UpdateListUI drops
 * blocked writers, skips the work if nothing has changed, and otherwise rebuilds everything. News
 * from others comes through Follow, which waits while older words are read. The player's own
 * sending and removing redraw without that check.
 */
namespace Crownmere;

/// <summary>The board of an alliance, on which lords of all alliances leave a few words.</summary>
public sealed class UIStrongestUnionDiplomaticMessage : XUI
{
    /// <summary>What stands on a board, to those who look into reports.</summary>
    const int OnBoard = 2;

    /// <summary>Words of others, those of the player, and the time between them.</summary>
    public Template chat_panel = null!, chat_panel_right = null!, chat_time_cell = null!;

    string gid = "", m_shown = "";

    public UIStrongestUnionDiplomaticMessage() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XBubbleList List => xWidget<XBubbleList>("list");

    TextInput m_input => xWidget<TextInput>("words");

    Draft m_draft = null!;

    public static void Show(string gid) =>
        UIMgr.instance.ShowUI("StrongestUnionDiplomaticMessageUI", JsonTree.Create("gid", gid));

    public override void OnStart()
    {
        m_input.SetInputCharacterLimitByCfg("union_diplomacy_message");
        m_input.OnSubmit.Add(Send);
        m_draft = new(m_input);
        xButton("btn").SetListener(_ => Send());
        xButton("btn_bq").SetListener(_ => xSubObject("ContainerBQ").SetActive(!xSubObject("ContainerBQ").ActiveSelf));
        PlayerEvents.SetEventListener("Send_BiaoQing", this, SendBiaoQing);
        // This count concerns the player's own alliance, therefore FollowOwnBoard ignores it on
        // other boards.
        PlayerEvents.SetEventListener("update_union_mail_num", this, _ => FollowOwnBoard());
        RenewOn(Follow, OthersDeeds);
    }

    public override void OnShow(XEvent e)
    {
        gid = e.ps.GetString("gid");
        m_audience = gid == Alliance.gid ? AUDIENCE.MEMBERS : AUDIENCE.EVERYBODY;
        // The key holds the gid, so words begun for one alliance are kept apart from those for
        // another.
        m_draft.Begin("board " + gid);
        xSubObject("ContainerBQ").SetActive(false);
        // Also needed for the redraw: UpdateListUI leaves a filled list alone if the messages are
        // the same as last time.
        List.Clear();
        SendRequest();
    }

    public override void OnClose(XEvent e) => List.Clear();

    void SendRequest() => Alliance.ViewUnionMessage(gid, WhileOpen(UpdateListUI));

    void FollowOwnBoard()
    {
        if (gid == Alliance.gid && Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_MESSAGE) > 0)
            RenewSoon(Follow);
    }

    /// <summary>Others may have written. Whoever reads older words isn't torn away from them.</summary>
    void Follow()
    {
        if (!List.ReadsOlder)
            SendRequest();
    }

    void UpdateListUI(JsonTree board)
    {
        // Blocked writers are dropped before the comparison below, so blocking somebody counts as
        // a change and his words vanish with the next reply.
        var messages = board.GetSubJsonTreeList("msg")
            .FindAll(static one => !BlackListMgr.Instance.IsUidInBlackList(one.GetString("uidk")));
        // What the player has had translated stays so until there is something new.
        var shown = string.Join(' ', messages.Select(static one => one.GetString("uidk") + one.GetString("time")));
        // Writer and time of each message make up the mark. An empty list is built in any case, as
        // after OnShow.
        if (List.Count > 0 && shown == m_shown)
            return;
        m_shown = shown;
        List.Clear();
        xWidget<EmptyState>("empty").Show(messages.Count == 0);
        foreach (var line in UIReadPersonEmail.GetMailConSortByTime(messages.ConvertAll(ToLetter), Now))
        {
            var isTime = line.GetBool("isTimeTag");
            var panel = line.GetString("uid") == Lord.uidk ? chat_panel_right : chat_panel;
            var item = List.Add(isTime ? chat_time_cell : panel, isNewest: true);
            // Each of the three templates must carry an XChatItemBase, the one for the time too.
            item.GetComponent<XChatItemBase>()!.SetItem(ChatType.None, line, Report);
            if (isTime)
                continue;
            // Only officers may remove, and only on their own board. The button is set for every
            // message, shown or not.
            item.GetElement("btn_remove").SetActive(gid == Alliance.gid && Alliance.IsR4R5);
            item.GetElement("btn_remove").SetListener(_ => Remove(line));
        }
        List.Stack();
        List.ShowEnd();
        // The count is that of the player's own board.
        if (gid == Alliance.gid)
            Mails.ClearRedByType(MAIL_RED_TYPE.UNION_MESSAGE);
    }

    /// <summary>A message as letters are shown.</summary>
    static JsonTree ToLetter(JsonTree message)
    {
        // The copy keeps the message's own fields and gains the names under which letters are
        // read; Remove later relies on "uid" and "date" from here.
        var letter = message.Clone();
        // A writer with the tag ABC and the alliance Foo appears as "[ABC]Foo Bob"; without a tag
        // only "Bob" is left.
        var tag = message.GetString("g_s_name");
        var name = message.GetString("name");
        var ago = ZemUnionController.GetTimeStr(message.GetInt("time"));
        // Names are escaped together with the brackets of the tag, while the tint stays outside so
        // that it still works as markup.
        letter.Merge(JsonTree.Create("uid", message["uidk"], "content", message["msg"], "date", message["time"],
            "head_box", message["headBox"],
            "title", $"{Markup.Escape((tag == "" ? "" : $"[{tag}]{message.GetString("g_name")} ") + name)}  {Tints.Quiet}{ago}[-]"));
        return letter;
    }

    static void Report(JsonTree message) =>
        UIChatReport.Show(reasons => Chat.Report(reasons.GetString("type"), OnBoard, message.ToString(), null));

    /// <summary>
    /// The reply brings the board as it is now, so it is shown without another request.
    /// </summary>
    void Remove(JsonTree message) => UIMgr.instance.ShowOKCancelMessageBox("allianceBlackListDelete", () =>
        Alliance.DelGroupMessage(message.GetInt("date"), message.GetString("uid"), WhileOpen(board =>
        {
            UIMgr.instance.ShowMessage("word_deleteSuccess");
            UpdateListUI(board);
        })));

    void SendBiaoQing(XEvent e)
    {
        // The event goes to all who listen for it; bq_form tells for which view the picture was
        // picked.
        if (e.ps.GetInt("bq_form") != (int)XBQ_VIEW.StrongestUnionDiplomaticMessageUI)
            return;
        m_input.Value += e.ps.GetString("bqId");
        xSubObject("ContainerBQ").SetActive(false);
    }

    void Send()
    {
        // Words that say nothing aren't sent. The input is emptied only when the reply comes, so a
        // message that fails can be sent again.
        if (!ChatController.SaysNothing(m_input.Value))
            Alliance.SendUnionMessage(gid, Markup.Escape(m_input.Value), WhileOpen(_ =>
            {
                m_input.Value = "";
                SendRequest();
            }));
    }
}
