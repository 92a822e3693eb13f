/*
 * Runs the game of pairs in two views, the choice of a rival and the table of cards, and lets
 * "status" decide which is seen. A button sends its request, and the reply calls UpdateView, which
 * draws everything again from the stored game. The path is ShowRivals to pick a rival, Deal to pay
 * and start, then Turn for each card until the game is over and can be reset.
 */
namespace Crownmere;

/// <summary>Pairs: choose whom to play with, then turn cards and hope for two alike. Its layout is the part "pair_table".</summary>
public sealed class UIBumpActivity : XUIBehaviour
{
    // The values of a game's "status".

    static JsonTree Game => ZemActivityController.GetPairMatchData() ?? JsonTree.Empty;

    static JsonTree Rivals => ConfigManager.GetTable("pair_rival");

    /// <summary>
    /// The rewards belong to the rival in "target", so this is of use only once one is chosen.
    /// </summary>
    static JsonTree Rewards => Rivals.GetTree(Game.GetString("target") + ".rewards");

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("Lineup_desc_rule"), "word_ruleDescription"));
        xButton("deal").SetListener(_ => Deal());
        xButton("again").SetListener(_ => Activities.ReqPairMatchActionReset(_ => UpdateView()));
    }

    /// <summary>Shows the game as it is.</summary>
    public void UpdateView()
    {
        // The statuses are compared by order: what is below Playing shows the choice, while
        // Playing and above, a finished game included, show the table.
        var state = Game.GetInt("status");
        xSubObject("choice").SetActive(state < PairGame.Playing);
        xSubObject("table").SetActive(state >= PairGame.Playing);
        if (state < PairGame.Playing)
            ShowRivals();
        else
            ShowCards(state);
    }

    void ShowRivals()
    {
        // A "target" counts only while the status is Ready. Otherwise no rival is marked, and the
        // empty string also disables the deal button below.
        var chosen = Game.GetInt("status") == PairGame.Ready ? Game.GetString("target") : "";
        xWidget<XList>("rivals").Fill(Rivals.GetKeys(), (row, id) =>
        {
            row.GetWidget<Sprite>("portrait").SetSpriteName(Rivals.GetString(id + ".portrait"));
            row.GetWidget<Label>("name").SetTextKey("pair_rival_" + id);
            row.GetElement("chosen").SetActive(id == chosen);
            // A reward is an object whose key is the item and whose value is the count, so only
            // its first key is read.
            row.GetWidget<XList>("pool").Fill(Rivals.GetSubJsonTree(id + ".rewards")!.Values.OfType<JsonTree>(), static (box, reward) =>
                box.GetComponent<XZemViewBox>()!.SetItem(reward.GetKeys()[0], reward.GetInt64(reward.GetKeys()[0])));
            row.GetElement("pick").SetPossible(ZemActivityController.IsThemePlayed);
            row.GetElement("pick").SetListener(_ => Activities.ReqSelectChallenger(id, _ => UpdateView()));
        });
        var isFree = Game.GetInt("free") == 1;
        xSubObject("deal").SetPossible(chosen != "" && ZemActivityController.IsThemePlayed);
        xLabel("deal/Label").SetTextKey(isFree ? "pair_free" : "pair_play");
        xSubObject("price").SetActive(!isFree);
        xLabel("price/value").SetInt(ConfigManager.rules.GetInt("pair_price"));
        xSubObject("dealing").LayRow(gap: 12);
    }

    /// <summary>
    /// Time and status are checked again at the click. A free game goes the same way as a paid one,
    /// with a price of 0.
    /// </summary>
    void Deal()
    {
        if (!ZemActivityController.MayPlayTheme())
            return;
        if (Game.GetInt("status") != PairGame.Ready)
            UIMgr.instance.ShowMessage("pair_choose");
        else
            Shop.UseDiamond(Game.GetInt("free") == 1 ? 0 : ConfigManager.rules.GetInt("pair_price"),
                () => Activities.ReqPairMatchActionStart(_ => UpdateView()), message: "pair_play");
    }

    void ShowCards(int state)
    {
        xWidget<UIBumpRewardPool>("rewards").Show(Rewards);
        // A 0 in "show" is a card face down, and any other number is the key of its reward. From
        // 0, 4, 0 the middle card shows reward "4".
        xWidget<XList>("cards").Fill(Game.GetIntList("show").Index(), (cell, card) =>
        {
            cell.GetComponent<UIBumpCard>()!.Show(card.Item == 0 ? null : Rewards.GetSubJsonTree($"{card.Item}"));
            // The state is the one the cards were drawn with. Each reply draws them anew, so it
            // stays current. A click on a card that is already open does nothing.
            cell.SetListener(_ =>
            {
                if (state == PairGame.Over)
                    UIMgr.instance.ShowMessage("pair_over");
                else if (!ZemActivityController.HasBeenOpenedByIndex(card.Index))
                    Turn(card.Index);
            });
        });
        // This has to follow the filling, since Show on a card hides its waiting mark.
        foreach (var lonely in ZemActivityController.GetLastOpenedIndex())
            xWidget<XList>("cards")[lonely].GetComponent<UIBumpCard>()!.Wait();
        xLabel("left").SetText(state == PairGame.Over ? Localization.Get("pair_over") : Localization.Get("pair_left", Game.GetInt("left")));
        xSubObject("again").SetActive(state == PairGame.Over);
        xSubObject("ending").LayRow(gap: 14);
    }

    void Turn(int index) => Activities.ReqPairMatchActionOpenCard(index, reply =>
    {
        // The reply may come after the player has left the table, and then there is nothing to
        // draw or animate.
        if (!gameObject.Active)
            return;
        UIMgr.instance.PlaySound("sound/sound_turn_card", OtherManager.Voice_Sound);
        // The card gets its face from the update, and only then can the face be unfolded by the
        // animation.
        UpdateView();
        xWidget<XList>("cards")[index].GetComponent<UIBumpCard>()!.Turn();
        UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
    });
}
