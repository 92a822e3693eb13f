/*
 * Shows a shared battle report by its title; a tap opens it by the sender's uid and the battle's
 * id.
 */
namespace Crownmere;

/// <summary>A report that a lord shares. Everybody may read it.</summary>
public sealed class XChatItemReport : XChatItemPlayer
{
    protected override bool MarksKingdoms => false;

    public override void SetItem(ChatType channel, JsonTree chatInfo, XCallbackFunc cb)
    {
        base.SetItem(channel, chatInfo, cb);
        var card = ChatController.CardOf(chatInfo);
        // The title comes in two shapes: an object, which MailText turns into words, or a string,
        // which is shown escaped.
        xLabel("desc").SetText(card["titleKey"] is JsonTree title
            ? MailText.Subtitle(JsonTree.Create("preview2", title)) : Markup.Escape(card.GetString("titleKey")));
        xSubObject("clickArea").SetListener(_ => UIReadBattleEmail.ShowChatInfo(chatInfo.GetString("uid"), card.GetString("battle_id")));
    }
}
