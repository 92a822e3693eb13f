/*
 * Plays rounds of the divination, in which a player chooses a great prize, turns nine cards at
 * rising prices and may ask for new ones. TarotFinsh begins a round with the chosen prize and
 * TarotLottery turns one card; the tests either tap the pages or call these two directly. Where
 * the outcome depends on luck, LoadedDice fixes it. Several tests change the server's card table
 * first, and this has to happen before the round begins.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The cards of the divination.</summary>
public sealed class CardTests() : GameTest(asVeteran: true)
{
    static JsonTree Cards => ZemActivityController.GetDivineLotteryGameListCfg();

    [Fact]
    public void A_round_of_the_divination_brings_what_its_cards_show()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_LUCK_DRAW/Icon");
        Tap("FinishBtn");
        // Without a chosen prize the confirmation is refused with a message, and the window stays
        // open for the choice.
        Tap("Confirm");
        Assert.Equal("wold_Divination_8", Messages[^1]);
        Tap("Prizes/3");
        Tap("Confirm");
        Tap("StartBtn");
        // A look at the chests ends the shuffle.
        Tap("ChestBtn");
        Tap("CloseChests");
        // The bag is copied before the first card, because the player's own tree changes with each
        // reward.
        var (bag, expected) = (Player.GetSubJsonTree("bagView.item_list")!.Clone(), new JsonTree());
        for (var card = 0; card < 9; card++)
        {
            Tap($"Cards/{card}");
            Step(1);
        }
        Assert.Equal("0", Text("NextCost"));

        // The record tells by how much each card was multiplied.
        var turned = ZemActivityController.GetDivineRecord(Player.GetSubJsonTree("divine_view.divine_data"))!;
        var prize = ZemActivityController.GetDivineSelectBigPrize()!;
        foreach (var id in turned.GetKeys().Select(turned.GetString))
        {
            Assert.True(UIDivinationRecord.Contains(turned, id, out _, out var factor));
            // An id that begins with 9 is the great prize, whose reward comes from the player's
            // choice. The other ids find theirs in the card table.
            var reward = id[0] == '9' ? JsonTree.Create(prize.GetString("item"), prize["num"]) : Cards.GetSubJsonTree(id + ".reward")!;
            // A card that nothing has multiplied still counts once, hence the lower bound of 1.
            // Cards may bring the same item, so the amounts are added up.
            foreach (var item in reward.GetKeys())
                expected.AddInt64(item, reward.GetInt64(item) * Math.Max(1, factor));
        }
        // The nine cards cost 124 stones in all. The price goes into the same sum as the rewards,
        // since a card may bring stones too.
        expected.AddInt64("DIVINE3", -124);
        // The item is part of both sides, so that a failure tells which one is wrong.
        foreach (var item in expected.GetKeys())
            Assert.Equal((item, bag.GetInt64(item) + expected.GetInt64(item)), (item, Bag.GetItemCount(item)));

        // The great prize is found, so new cards cost nothing.
        Tap("FinishBtn");
        var stones = Bag.GetItemCount("DIVINE3");
        Tap("Confirm");
        Assert.Equal(stones, Bag.GetItemCount("DIVINE3"));
        Tap("ChestBtn");
        Tap("BoxList/0/btnReward");
        Tap("CloseChests");
        Tap("StoreBtn");
        Tap("rows/1/buy_btn");
        Tap("use");
        Assert.Equal("Bought: 1/10", Text("rows/1/ownNum"));
        AssertInStep();

        // Another round reaches another chest.
        for (var card = 0; card < 9; card++)
            Do(cb => Activities.TarotLottery(card, cb));
        AssertLeftComes();
    }

    [Fact]
    public void The_last_card_is_worth_its_price()
    {
        GoHome();
        // The first cards of the deck are multipliers, and the dice leave them until the end.
        var cards = Server.Tables["lottery_game_list"].GetSubJsonTree("1")!;
        foreach (var card in cards.GetKeys().Where(static card => card[0] is '1' or '2'))
            cards.SetString(card + ".multiple", "2");
        // A throw close to 1 picks from the end of the deck, so the multipliers in front remain
        // for the last cards.
        Server.Chance = new Crownmere.Tests.Server.LoadedDice(0.999);
        Do(static cb => Activities.TarotFinsh("1", cb));
        var last = new JsonTree();
        // Only the reply to the ninth card is kept and judged. It names all nine cards.
        for (var card = 0; card < 9; card++)
            last = Do(cb => Activities.TarotLottery(card, cb))!;
        Assert.Equal((9, 0), (last.GetSubJsonTreeList("ids").Count, last.GetInt("m")));
    }

    [Fact]
    public void A_card_that_had_nothing_to_multiply_any_more_is_paid_back()
    {
        GoHome();
        var cards = Server.Tables["lottery_game_list"].GetSubJsonTree("1")!;
        // Here the multipliers are made equal and a throw of 0 picks from the front, so the first
        // cards turned are multipliers with nothing after them.
        foreach (var card in cards.GetKeys().Where(static card => card[0] is '2' or '3'))
            cards.SetString(card + ".multiple", "2");
        Server.Chance = new Crownmere.Tests.Server.LoadedDice(0);
        Do(static cb => Activities.TarotFinsh("1", cb));
        for (var card = 0; card < 3; card++)
            Do(cb => Activities.TarotLottery(card, cb));
        var stones = Bag.GetItemCount("DIVINE3");
        Do(static cb => Activities.TarotFinsh("1", cb));
        // New cards cost eight.
        Assert.Equal(stones + 4 + 6 - 8, Bag.GetItemCount("DIVINE3"));

        // This time the event ends instead of a new round beginning, and the same 10 stones come
        // by letter.
        for (var card = 0; card < 3; card++)
            Do(cb => Activities.TarotLottery(card, cb));
        AssertLeftComes();
        Assert.Equal(4 + 6, Letter("divination_left").GetInt("DIVINE3"));
    }

    [Fact]
    public void Wood_from_the_map_counts_for_its_own_task_and_for_that_of_all_goods()
    {
        GoHome();
        var rules = Server.Actions.Groups.OfType<DivinationActions>().Single();
        // The deed is counted directly by the server's rules, without a march on the map. The
        // 40,000 wood finish one task, worth 10 stones, and stand at 40,000 of 150,000 in the
        // other.
        Server.InTurn(() => rules.Count(Server.Players.Take(TheLord), Deed.Gather, "W", 40000));
        Settle();
        Assert.True(Guide.IsNeedHandle("divination.daily"));
        UIDivinationNew.Show();
        Settle();
        var stones = Bag.GetItemCount("DIVINE3");
        Tap("TaskBtn");
        Tap("TakeAll");
        Assert.Equal(10, Bag.GetItemCount("DIVINE3") - stones);
        Assert.True(Reads("40,000/150,000"));
    }

    [Fact]
    public void Whoever_wants_new_cards_in_the_older_window_learns_their_price_first()
    {
        GoHome();
        Do(static cb => Activities.TarotFinsh("1", cb));
        // The great prize would make new cards free.
        Server.Chance = new Crownmere.Tests.Server.LoadedDice(0);
        Do(static cb => Activities.TarotLottery(0, cb));
        var table = Player.GetSubJsonTree("divine_view.divine_data")!.Clone();
        // The price is read before the tap, and must be the one that the question shows and the
        // one that leaves the bag.
        var price = ZemActivityController.GetDivineRefreshCost();
        UIDivination.Show(JsonTree.Create("type", 2, "poker", table["poker"], "ids", table["ids"]));
        Settle();
        var stones = Bag.GetItemCount("DIVINE3");
        Tap("EndBtn");
        Assert.True(Reads($"×{price}"));
        Tap("OK");
        Assert.Equal(stones - price, Bag.GetItemCount("DIVINE3"));
        Assert.True(Reads("Shuffle"));
    }

    [Fact]
    public void A_card_that_was_refused_can_be_turned_later()
    {
        GoHome();
        Do(static cb => Activities.TarotFinsh("1", cb));
        UIDivinationNew.Show();
        Settle();
        Tap("StartBtn");
        Step(1);
        // The event ends between the start and the tap, so the server refuses the card.
        Server.Console.Run("events LUCK_DRAW end");
        Tap("Cards/4");
        Assert.Equal(["msg_event_end"], Refused);
        // The second tap must reach the server again. If the card stayed locked after the refusal,
        // only one refusal would be recorded.
        Tap("Cards/4");
        Assert.Equal(2, Refused.Count);
    }

    /// <summary>
    /// Ends the event, so it belongs at the end of a test. Something must still be owed to the
    /// player, or no letter is expected.
    /// </summary>
    void AssertLeftComes()
    {
        Server.Console.Run("events LUCK_DRAW end");
        Wait(60);
        Assert.Contains("divination_left", $"{Mails()}");
    }
}
