/*
 * Follows four events from what the player does to the reward, with most of the deeds told to the
 * server instead of being fought out. Expected numbers are mostly differences from a count read
 * beforehand, because a veteran's bag is not empty. Where an event is ended by the console, the
 * mail must then hold what it still owed. The test of the lures goes furthest: it makes one, calls
 * a lair with it and follows that lair on the world map for hours.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests.Client;

/// <summary>Gifts for diamonds, the far expedition, the lures of nightfall, and the heroes' palace.</summary>
public sealed class JourneyEventTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Diamonds_that_are_spent_bring_gifts_and_those_that_were_left_come_by_mail()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_D_C/Icon");
        Assert.Equal("1,500", Text("cost"));
        var medals = Bag.GetItemCount("HERO_MEDAL");
        foreach (var _ in (int[])[1, 2, 3])
            Tap("Collect");
        Assert.Equal(medals + 20, Bag.GetItemCount("HERO_MEDAL"));
        // Goes round the screen to ask for a fourth gift, which the server itself must refuse at
        // 1,500 diamonds.
        Do(static cb => Ask("FeedAction.getDiamondGift", JsonTree.Create("index", "4"), cb));
        Assert.Single(Refused);
        AssertInStep();
        var lord = Lord;
        Server.InTurn(() => Server.Players.Take(lord).PayDiamonds(600));
        Give("D", 1);
        // 1,500 + 600 = 2,100: diamonds paid count, and the one just given to the lord doesn't.
        Assert.Equal("2,100", Text("cost"));
        Server.Console.Run("events D_C end");
        // The sum has grown since the last gift was taken, and what it earned was not collected
        // before the end.
        Assert.Contains("diamond_gift_left", $"{Mails()}");
    }

    [Fact]
    public void Deeds_on_an_expedition_reach_aims_and_a_place()
    {
        GoHome();
        Tell<ExpeditionActions>(Deed.LairKind, 100);
        Tap("ACTIVITY");
        Tap("btn_EXPEDITION/Icon");
        Assert.Equal("Points: 4,900", Text("curScores"));
        Tap("Toggle/rank");
        var page = JsonTree.Create("page", 1, "page_num", 50);
        Assert.Contains(Game.Lord.lordName, $"{Do(cb => Ask("RankingAction.expeditionActRankView", page, cb))}");
        Assert.Contains("expedition_aim", $"{Mails()}");
        AssertInStep();
        Server.Console.Run("events EXPEDITION end");
        Assert.Contains("expedition_rank", $"{Mails()}");
    }

    [Fact]
    public void In_the_ancient_realm_soldiers_of_other_kingdoms_count()
    {
        Server.Console.Run("join 90");
        Wait(2);
        // Read before the kills, so that the comparison below rests on the growth of 150 alone.
        var honour = Player.GetInt("ancientView.honorView.person_honor");
        // One is from home and one from another kingdom.
        foreach (var enemy in (ReadOnlySpan<string>)["505", "605"])
            Tell<ExpeditionActions>(Deed.Kill, 15000, enemy);
        UIExpedition.Show(true, 0);
        Settle();
        Assert.Equal(("Points: 21,200", honour + 150), (Text("curScores"), Player.GetInt("ancientView.honorView.person_honor")));
        Assert.Contains("expedition_aim", $"{Mails()}");
        AssertInStep();
    }

    [Fact]
    public void Hearts_make_lures_and_a_lure_calls_a_lair_that_can_be_fought()
    {
        GoHome();
        var hearts = Bag.GetItemCount("HEART_M");
        Tell<NightfallActions>(Deed.MonsterKind, 2);
        Assert.Equal(hearts + 2, Bag.GetItemCount("HEART_M"));
        UIDarknessActivity.Show();
        Settle();
        Tap("btn_merge");
        Tap("Add");
        // Taken after the number has been raised but before the merge itself, which is the second
        // tap on the same button.
        var lures = Bag.GetItemCount("LURE1");
        Tap("btn_merge");
        // Two hearts came in and ten went out, so hearts + 2 - 10 = hearts - 8. Two lures for ten
        // hearts makes five hearts each.
        Assert.Equal((lures + 2, hearts - 8), (Bag.GetItemCount("LURE1"), Bag.GetItemCount("HEART_M")));
        Tap("Close");
        var lure = JsonTree.Create("item_id", "LURE1");
        // The answer names the kingdom and the cell of the lair, which the client needs to find it
        // on the map.
        var place = Do(cb => Ask("WorldwarAction.callActivityLair", lure, cb))!.GetSubJsonTree("pos")!;
        var (k, x, y) = (place.GetInt("k"), place.GetInt("x"), place.GetInt("y"));
        GoIntoTheWorld();
        UIWorldMap.ShowAndMove(x, y, k: k);
        Settle();
        Assert.Equal("lair1_2", WorldMap.GetMapGridData(k, x, y)?.GetString("info.id"));
        // Two lures were made and one was used for the call, which leaves one more than before.
        Assert.Equal(lures + 1, Bag.GetItemCount("LURE1"));
        UIWorldDungeon.Show(place);
        Settle();
        Assert.Contains(Lord.Name, Text("SummonerName"));
        AssertInStep();

        // Whatever stood beside it, or grew there meanwhile, would hide it or be hidden. Only armies camp where they like.
        AssertAlone();
        // Five hours give the map time to grow new things, so the second look tests more than the
        // moment of the call.
        Wait(5 * Span.Hour);
        AssertAlone();

        // Nor is it lost when somebody settles beside it.
        SettleBeside(x, y);
        Assert.Equal("lair1_2", WorldMap.GetMapGridData(k, x, y)?.GetString("info.id"));

        void AssertAlone()
        {
            UIWorldMap.ShowAndMove(x, y, k: k);
            Settle();
            // Counts cells at most two steps away, measured along the axes: one right and one up
            // is 2 and counts, two right and one up is 3 and doesn't. The lair itself is the
            // single one expected. The map is moved there first because the list holds what the
            // client has been told.
            Assert.Single(WorldMap.mapGridList.Values, cell => cell.GetInt("k") == k && cell.GetString("marchId") == ""
                && Math.Abs(cell.GetInt("x") - x) + Math.Abs(cell.GetInt("y") - y) <= 2);
        }
    }

    [Fact]
    public void The_palace_trades_coins_for_as_many_goods_as_the_player_can_pay()
    {
        Server.Console.Run("events HERO_PALACE start");
        LogIn();
        GoHome();
        // Gives the difference, so that exactly 11 coins are there whatever the bag held: two
        // trades at 5 coins and 1 left over.
        Give("PALACE_COIN", 11 - Bag.GetItemCount("PALACE_COIN"));
        var souls = Bag.GetItemCount("H5S");
        UIHeroPalace.Show();
        Settle();
        Tap("buy_btn");
        Tap("use");
        Assert.Equal((souls + 10, 6), (Bag.GetItemCount("H5S"), Bag.GetItemCount("PALACE_COIN")));
        Tap("buy_btn");
        // The second trade needs no further tap on "use" and goes through at once: 6 - 5 = 1.
        Assert.Equal((souls + 20, 1), (Bag.GetItemCount("H5S"), Bag.GetItemCount("PALACE_COIN")));
        Tap("buy_btn");
        // One coin doesn't pay for another trade at 5.
        Assert.Equal("no_enough_item", Messages[^1]);
        AssertInStep();
    }
}
