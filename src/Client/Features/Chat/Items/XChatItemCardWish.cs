/*
 * Fills a chat line in which a lord asks for a card. The base class sets face, name and time; then
 * the card's name and picture come from the configuration, and the label shows how many of that
 * card the player has. A tap asks first, then sends one card, and Tell handles the reply.
 */
namespace Crownmere;

/// <summary>A lord asks for a hero's card. Who has one to spare can give it to him.</summary>
public sealed class XChatItemCardWish : XChatItemPlayer
{
    protected override bool MarksKingdoms => false;

    public override void SetItem(ChatType channel, JsonTree chatInfo, XCallbackFunc cb)
    {
        base.SetItem(channel, chatInfo, cb);
        var id = ChatController.CardOf(chatInfo).GetString("id");
        xLabel("title_name").SetTextKey("heroBigBattle");
        // An id that the table lacks leaves text and picture as they were; the count and the tap
        // are still set up.
        if (ConfigManager.GetConfig(ActivityController.HeroCards, id) is { } card)
        {
            xLabel("desc").SetText(Localization.Get("system_notice75", Localization.Get(card.GetString("name"))));
            xWidget<Sprite>("picture").SetSpriteName(card.GetString("pic"));
        }
        ShowCount(id);
        xSubObject("clickArea").SetListener(_ =>
        {
            if (IsOwn)
                return;
            if (ActivityController.CardsOf(id) < CardRules.Spare)
                UIMgr.instance.ShowMessage("no_enough_item");
            else
                UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("kardCollConfirm"), () =>
                    ActivityController.SendHeroFighter(chatInfo.GetString("uid"), id, 1, reply => Tell(reply.GetInt("state"), id), 1));
        });
    }

    void ShowCount(string id) => xLabel("haveNum")
        .SetText(Localization.Get("word_haben") + XUtil.ToFormatString(ActivityController.CardsOf(id), 1));

    void Tell(int state, string id)
    {
        // The line may be gone when the reply comes, so the count is only rewritten while it
        // lives. The message shows either way.
        if (state == 1 && this.IsAlive())
            ShowCount(id);
        UIMgr.instance.ShowMessage(state switch { 1 => "DF_tips12", 2 => "no_enough_item", _ => "alreadyGift" });
    }
}
