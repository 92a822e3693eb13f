/*
 * Draws two kinds of chat line about golden eggs. XChatItemGoldenEgg shows an egg as a card that
 * leads to its screen, and XChatItemGoldenEggBigReward a notice of a lucky find. Both let
 * XChatItemPlayer fill in the line first and then add their own; the notice also overrides how
 * name, time and head are drawn, as its lord stands in other fields.
 */
namespace Crownmere;

/// <summary>An egg that a lord gives to his allies. It is grey when the player can have nothing of it any more.</summary>
public sealed class XChatItemGoldenEgg : XChatItemPlayer
{
    public override void SetItem(ChatType channel, JsonTree chatInfo, XCallbackFunc cb)
    {
        base.SetItem(channel, chatInfo, cb);
        var card = ChatController.CardOf(chatInfo);
        var item = card.GetString("item");
        var egg = card.GetString("giftId");
        // Worked out once for both picture and click, so the two agree until the line is set
        // again.
        var isEmpty = ChatController.IsEmptyEgg(card);
        xWidget<Sprite>("texBg").SetSpriteName(isEmpty ? "egg_card_empty" : "egg_card");
        xLabel("lblCount").SetText($"{card.GetInt("pickNum")}/{ChatController.SharesOf(ChatController.DiamondEgg)}");
        xLabel("lblItemName").SetText(ZemItemController.GetItemName(item));
        xLabel("lblContent").SetText(ZemItemController.GetItemDes(ZemItemController.GetItemCfg(item)));
        // An empty egg leads to the list of who got what, any other to the screen where it can be
        // opened, which needs channel and message id to take it.
        xSubObject("texBg").SetListener(_ =>
        {
            if (isEmpty)
                UIGoldenEgg.Show(egg);
            else
                UIGoldenEggOpen.Show(egg, channel, chatInfo.GetString("msgId"));
        });
    }
}

/// <summary>Tells that a lord has had much luck with an egg.</summary>
public sealed class XChatItemGoldenEggBigReward : XChatItemPlayer
{
    public override void SetItem(ChatType channel, JsonTree chatInfo, XCallbackFunc cb)
    {
        base.SetItem(channel, chatInfo, cb);
        xLabel("lblContent").SetText(chatInfo.GetString("content"));
    }

    /// <summary>
    /// The name comes from "sender", not from the speaker of the line, and is escaped so that
    /// brackets in it aren't read as markup.
    /// </summary>
    public override void UpdateName(JsonTree chatInfo) => xLabel("lblName").SetText(Markup.Escape(chatInfo.GetString("sender")));

    /// <summary>
    /// Left empty on purpose of the override: no time is written for such a notice.
    /// </summary>
    public override void UpdateTime(JsonTree chatInfo) { }

    public override void UpdateHead(JsonTree chatInfo)
    {
        if (chatInfo.GetSubJsonTree("lord_head") is { } lord)
            xWidget<XLordHeadIcon>("LordHeadNew").SetHead(lord);
    }
}
