/*
 * Asks in which channel of the chat to share a report, and sends it there as a card. Show opens
 * the page only with a title and a mail id, OnShow keeps these for the click, and each button
 * closes the page before SendMsg builds the card from them. Once the message is sent, the chat
 * opens on that channel and the mail pages close.
 */
namespace Crownmere;

/// <summary>Shows a report to others: asks in which channel of the chat, and sends a card that opens it.</summary>
public sealed class UIEmailShare : XUI
{
    static readonly (string Button, ChatType Channel)[] s_channels =
        [("world", ChatType.World), ("union", ChatType.Union), ("local", ChatType.CurLang)];

    int m_type;
    string m_mail = "";
    JsonTree m_shareInfo = new();

    public UIEmailShare() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="shareInfo">The report's title: a text's key and what fills its places.</param>
    public static void Show(int type, string mailId, JsonTree? shareInfo)
    {
        if (shareInfo is not null && mailId.Length > 0)
            UIMgr.instance.ShowUI("EmailShareUI", JsonTree.Create("type", type, "mail", mailId, "shareInfo", shareInfo));
    }

    public override void OnStart()
    {
        foreach (var (button, channel) in s_channels)
            xButton(button).SetListener(_ =>
            {
                CloseUI();
                SendMsg(channel);
            });
    }

    public override void OnShow(XEvent e)
    {
        m_type = e.ps.GetInt("type");
        m_mail = e.ps.GetString("mail");
        m_shareInfo = e.ps.GetSubJsonTree("shareInfo")!;
        xLabel("Report").SetText(MailText.Line(m_shareInfo));
    }

    void SendMsg(ChatType channel)
    {
        // Without an alliance there is no one to send to, so the player gets the page for joining
        // one and no card goes out.
        if (channel == ChatType.Union && Alliance.gid.Length == 0)
        {
            UIStrongestUnionJoin.Show(false);
            return;
        }
        // The card carries the title as key and words, not as the finished text shown in "Report".
        var card = JsonTree.Create("chatType", ChatCard.Report, "battle_id", m_mail, "type", m_type, "titleKey", m_shareInfo);
        if (!Chat.SendChat(channel, "", card.ToString()))
            return;
        Chat.chat_channel = channel;
        UIChat.Show("");
        foreach (var page in (string[])["EmailMainUI", "EmailUI", "ReadBattleEmailUI"])
            UIMgr.instance.CloseUI(page);
    }
}
