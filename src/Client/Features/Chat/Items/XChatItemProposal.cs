/*
 * Shows a child that a lord offers for marriage: the portrait and three captioned rows, read from
 * the card inside the chat line. A tap leads to the sender's info on the player's own line, and to
 * Suitor.Accept on any other.
 */
namespace Crownmere;

/// <summary>A lord looks for somebody to marry his child.</summary>
public sealed class XChatItemProposal : XChatItemPlayer
{
    const string Caption = Tints.Strong, End = "[-] ";

    protected override bool MarksKingdoms => false;

    public override void SetItem(ChatType channel, JsonTree chatInfo, XCallbackFunc cb)
    {
        base.SetItem(channel, chatInfo, cb);
        var child = ChatController.CardOf(chatInfo);
        xWidget<Sprite>("childIcon").SetSpriteName(LoverController.PortraitOfChild(child));
        // The name is escaped, so markup in it shows as text instead of changing the label.
        xLabel("desc").SetText(string.Join('\n',
            Line("word_name", Markup.Escape(child.GetString("OffspringName"))),
            Line("marriage_11", Localization.Get(child.GetString("OffspringType"))),
            Line("marriage_13", LoverController.GetChildBuffString(child))));
        xSubObject("clickArea").SetListener(_ =>
        {
            if (IsOwn)
                UIChatInfo.Show(chatInfo);
            else
                Suitor.Accept(child);
        });
    }

    static string Line(string key, string text) => $"{Caption}{Localization.Get(key)}:{End}{text}";
}
