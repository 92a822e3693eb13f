/*
 * Shows an announcement and makes the line as high as its text. SetItem builds the text, adds a
 * silencing link for two kinds of notice, and switches the buttons on for a king's words only.
 * Each change of text goes through Show, which sets the height and has the list stack its lines
 * again.
 */
namespace Crownmere;

/// <summary>What the game announces. Some lords can be silenced here, and what a king writes can be translated and copied.</summary>
public sealed class XChatItemNotice : XChatItemBase
{
    const int Margin = 10, Buttons = 40;

    Label Content => xLabel("content");

    public override void SetItem(ChatType channel, JsonTree chatInfo, XCallbackFunc cb)
    {
        var (kind, original) = (chatInfo.GetEnum<NoticeKind>("tpId"), Dress(chatInfo.GetString("content")));
        var isKing = kind == NoticeKind.KingsWord;
        Show(original + (kind is NoticeKind.AllyHarassed or NoticeKind.Harassed
            ? Silence(chatInfo.GetString("target"))
            : ""), isKing);
        m_chatInfo = chatInfo;
        UpdateAge();
        xSubObject("buttons").SetActive(isKing);
        var plain = ChatController.GetBBCodeStruct(chatInfo.GetString("content")).GetString("content");
        xSubObject("btnCopy").SetListener(_ => OtherManager.getInstance().SetSystemCopyContent(plain, false));
        xSubObject("btn").SetListener(_ =>
        {
            // The label itself tells which version shows: if it differs from the original, the
            // translation stands there, and the tap brings the original back without a request.
            if (Content.Text != original)
                Show(original, isKing);
            else
                TranslateMgr.Instance.Translate(plain, reply =>
                {
                    // By now another notice may stand there.
                    if (this.IsAlive() && m_chatInfo == chatInfo)
                        Show(Dress(reply.GetString("content")), isKing);
                });
        });
        gameObject.SetListener(_ => TextLinks.Follow(Content,
            ChatLinks.Commands(ChatLinks.CloseChat, () => SetItem(channel, chatInfo, cb))), "NULL");
    }

    static string Silence(string target)
    {
        var words = $"[{Localization.Get("word_nPrompt")}]";
        // Two endings, as the first closes the colour and the second the link.
        return Chat.DontRemind(target) ? $" {Tints.Quiet}{words}[-]"
            : $" [url='event:{ChatLinks.Silence},{target}']{Tints.Link}{words}[-][-]";
    }

    void Show(string text, bool isKing)
    {
        Content.Text = text;
        // A text 50 high gives 70, or 110 with the king's buttons.
        GetComponent<Widget>()!.Height = Content.Height + 2 * Margin + (isKing ? Buttons : 0);
        OnResized();
    }
}
