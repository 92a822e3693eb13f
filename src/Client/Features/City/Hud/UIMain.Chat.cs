/*
 * Keeps the chat strip of the main screen up to date. UpdateChat picks the channel's picture,
 * builds one line of markup from the newest message with GetChatSender and CardText, and sets an
 * emoji behind it if the message is one. It ends with UpdateChatTip, which shows the state of the
 * channel dots.
 */
namespace Crownmere;

/// <remarks>The newest thing that was said in the player's channel, and a dot for each channel with news.</remarks>
public sealed partial class UIMain
{
    const string Named = Tints.Strong, Announced = Tints.Plain, End = "[-]";
    const int EmojiGap = 5;

    static readonly ChatType[] s_channels = [ChatType.World, ChatType.Union, ChatType.CurLang, ChatType.Ancient_Pre_K];

    public void UpdateChat()
    {
        // The World arm holds only while SELF_IN_ANCIENT is true; otherwise World gets the default
        // picture, like a channel without an arm.
        Part<Sprite>("chat_area/chat").SetSpriteName(Chat.chat_channel switch
        {
            ChatType.Union => "btn_lianmeng",
            ChatType.CurLang => "image_liaotian",
            ChatType.World when GlobalManager.SELF_IN_ANCIENT => "btn_ANCIENT",
            _ => "btn_shijiepindao",
        });
        var message = Chat.GetNewestChatInfo();
        var label = Part<Label>("lbl234");
        var emoji = xSubObject("bq");
        var content = message.GetString("content");
        var code = message.GetBool("isSystem") ? "" : XChatItemWords.EmojiOf(content);
        emoji.SetActive(code != "");
        // A system message keeps the markup in its content, while a player's words are escaped.
        // CardText goes first; it gives null without a json or for an unknown chatType, and then
        // the escaped words show.
        label.Text = message.IsEmpty() ? "" : message.GetBool("isSystem") ? Announced + content + End
            : GetChatSender(message) + (emoji.ActiveSelf
                ? ""
                : CardText(message) ?? Markup.Escape(ChatController.GetBBCodeStruct(content).GetString("content")));
        if (emoji.ActiveSelf)
        {
            emoji.GetComponent<Sprite>().SetSpriteName("e" + code);
            // The width follows from the text, so the text must be set first. With a left end at
            // 10, a width of 100 and an emoji 40 wide, X becomes 10 + 100 + 5 + 20 = 135.
            var end = label.gameObject.LocalPosition.X + label.Sides.Left + label.Block.Width;
            emoji.LocalPosition = emoji.LocalPosition with { X = (int)(end + EmojiGap + emoji.GetComponent<Widget>()!.Width / 2f) };
        }
        UpdateChatTip();
    }

    /// <summary>Names come from players, so nothing in them is read as markup.</summary>
    static string GetChatSender(JsonTree message) =>
        Named + XPlayerName.WithTag(message.GetString("gSN"), message.GetString("name") + " : ") + End;

    /// <summary>What stands for a card that somebody shares; null for plain words.</summary>
    static string? CardText(JsonTree message) =>
        message.GetString("json") is not { Length: > 0 } json ? null : JsonTree.Parse(json)?.GetString("chatType") switch
        {
            ChatCard.Report => Localization.Get("mail_content_battleShare"),
            ChatCard.Proposal => Localization.Get("chat_child_offer"),
            ChatCard.HeroWish => Localization.Get("heroBigBattle"),
            ChatCard.Egg => ZemItemController.GetItemName(ChatController.DiamondEgg),
            _ => null,
        };

    void UpdateChatTip()
    {
        foreach (var channel in s_channels)
        {
            // The objects are named by the enum's number, so renumbering ChatType would break this
            // lookup.
            var dot = xSubObject("tip_" + (int)channel);
            dot.SetActive(channel != ChatType.Ancient_Pre_K || GlobalManager.SELF_IN_ANCIENT);
            // Unread messages alone don't light the dot; the channel's reminder setting must be on
            // too.
            dot.GetComponent<Sprite>()!.SpriteName =
                Chat.GetChannelRedNum(channel) > 0 && Chat.GetNeedRemind(ChatController.GetSetKey(channel))
                    ? "chat_news"
                    : "btn_pindaoyuandian";
        }
        Part<UIGridEx>("tipPoint").Reposition();
    }
}
