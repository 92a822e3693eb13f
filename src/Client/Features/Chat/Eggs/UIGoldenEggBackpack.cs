/*
 * Lists the golden eggs of one kind in the player's bag and sends one to his alliance. A click on
 * a row leads to Ask, whose answer goes to Give, and Give posts the egg as a card in the
 * alliance's chat. Item, the kind shown, comes from the data with which the screen was opened, so
 * the screen must be opened through Show or with the same "item_id".
 */
namespace Crownmere;

/// <summary>The eggs in the player's bag. He gives them to his allies.</summary>
public sealed class UIGoldenEggBackpack : XUI
{
    public UIGoldenEggBackpack() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Item => viewData!.GetString("item_id");

    /// <summary>
    /// True when none of the five conditions holds: one of the special maps, a cross war that he
    /// has joined, or an alliance battle in another country.
    /// </summary>
    static bool IsAtHome => !GlobalManager.SELF_IN_ANCIENT && !GlobalManager.is_empire_map && !GlobalManager.is_mine_war_map
        && !CrossWar.IsJoinCrossWar() && !Alliance.IsInUnionBattleOtherCountry();

    public static void Show(string itemId) => UIMgr.instance.ShowUI("GoldenEggBackpackUI", JsonTree.Create("item_id", itemId));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ =>
            UIRule.Show((int)UIRule.RULE_TYPE.COMMON, Localization.Get("wold_Diamond_GoldenEggdesc"), "word_ruleDescription"));
        xWidget<EmptyState>("LabListTip").SetNext(() => UIBuyItems.ShowUI(Item));
        // The rows depend on the bag and the count of the day on the date, so a change of either
        // draws the screen anew.
        RefreshOn("bagView", NewDay);
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    protected override void Refresh()
    {
        var count = Bag.GetItemCount(Item);
        xLabel("LabCount").SetText(
            Localization.Get("wold_Diamond_GoldenEgg_cs", Player.gold_egg_num(Item), ChatController.EggsPerDay(Item)));
        xWidget<EmptyState>("LabListTip").Show(count == 0);
        // Eggs of a kind are all alike, so the item is repeated: a count of 6 gives six equal
        // rows, and each asks the same question.
        xWidget<XList>("List").Fill(Enumerable.Repeat(Item, count), (egg, item) =>
        {
            egg.GetWidget<Sprite>("Icon").SetSpriteName(ZemItemController.GetItemIcon(item));
            egg.SetListener(_ => Ask());
        });
    }

    void Ask() =>
        UIMgr.instance.ShowOKCancelMessageBox3(Localization.Get("wold_Diamond_GoldenEgg_6", ZemItemController.GetItemName(Item)), Give,
            Localization.Get("word_prompt"), customTexts: [Localization.Get("word_ok")], check_box: IsAtHome,
            check_box_desc: Localization.Get("wold_Diamond_GoldenEgg_fz"));

    void Give(JsonTree answer)
    {
        // Button 1 goes on; any other answer changes nothing.
        if (answer.GetInt("btnIndex") != 1)
            return;
        // The card goes to the alliance's channel, so without an alliance he gets a message and
        // the screen stays open.
        if (!Alliance.isJoinUnion)
        {
            UIMgr.instance.ShowMessage("Maincity_202");
            return;
        }
        // The screen closes only when SendChat returns true, so that after a refusal he still has
        // his eggs before him. The tick in the question travels as "kingdom", 1 or 0.
        if (Chat.SendChat(ChatType.Union, "",
            JsonTree.Create("chatType", ChatCard.Egg, "item", Item, "kingdom", answer.GetBool("check_box") ? 1 : 0).ToString()))
            CloseUI();
    }
}
