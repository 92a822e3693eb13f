/*
 * Shows what a lord says in a bubble, either as words or as one large emoji. SetItem lets the base
 * class fill the head, then picks buttons, text and balloon, and last measures the line. OnResized
 * takes the height from the bubble, so the bubble has to be filled first.
 */
using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>What a lord says.</summary>
public partial class XChatItemWords : XChatItemPlayer
{
    const int Above = 28, HeadHeight = 64;

    /// <summary>What the links in the words do.</summary>
    protected virtual Dictionary<string, Action<List<string>>> Links => ChatLinks.Commands(ChatLinks.CloseChat);

    XBubble Bubble => xWidget<XBubble>("bubble");

    /// <summary>The emoji that is all there is to a line, such as "#12#" or "{e12}"; "" for words.</summary>
    public static string EmojiOf(string content)
    {
        // Without a match the group is empty, so parsing fails and the result is "". A leading
        // zero is dropped: "#07#" gives "7".
        var code = Emoji().Match(ChatController.GetBBCodeStruct(content).GetString("content")).Groups["id"].Value;
        return int.TryParse(code, out var id) && id is >= 1 and <= ChatController.EMOJI_NUM ? $"{id}" : "";
    }

    public override void SetItem(ChatType channel, JsonTree chatInfo, XCallbackFunc cb)
    {
        base.SetItem(channel, chatInfo, cb);
        var content = chatInfo.GetString("content");
        var emoji = EmojiOf(content);
        // The player's own lines and bare emoji get neither action; reporting also needs
        // IS_NEW_MAP.
        Bubble.SetButtons(IsOwn || emoji != "" ? null : Translate, IsOwn || emoji != "" || !GlobalManager.IS_NEW_MAP ? null : Report);
        Bubble.Show(Dress(PlayerText.Clean(content)), emoji, Balloon(), Links);
        OnResized();
    }

    public override void OnResized()
    {
        // A bubble 30 high would give 58, so the head's 64 counts; one of 50 gives 78.
        GetComponent<Widget>()!.Height = Math.Max(HeadHeight, Above + Bubble.GetComponent<Widget>()!.Height);
        base.OnResized();
    }

    /// <summary>
    /// The first case that fits wins: own line, same alliance, a title, anybody else. The length
    /// check keeps a player without an alliance from matching lines that have none.
    /// </summary>
    string Balloon() => IsOwn ? "di_ziji" : Alliance.gid is { Length: > 0 } gid && m_chatInfo.GetString("gid") == gid ? "di_benmeng"
        : m_chatInfo.GetInt("empireTitle") != 0 ? "di_ziji" : "di_qitameng";

    void Translate() => Bubble.Translate(ChatController.GetBBCodeStruct(m_chatInfo.GetString("content")).GetString("content"),
        static words => Dress(PlayerText.Clean(words)));

    protected virtual void Report() => UIChatReport.Show(reasons => Chat.Report(reasons.GetString("type"), 1, m_chatInfo.ToString(), null));

    /// <summary>
    /// The anchors demand that the code stands alone, so "hi #12#" stays words.
    /// </summary>
    [GeneratedRegex(@"^(?:#(?<id>[0-9]{1,2})#|\{e(?<id>[0-9]{1,3})\})$")]
    private static partial Regex Emoji();
}
