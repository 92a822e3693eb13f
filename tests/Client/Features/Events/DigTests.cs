/*
 * Digs for treasure with hoes, through the weekly event's page or by opening the dig screen
 * directly. The tests follow the hoes, the score and the store's stock, and try what happens when
 * a dig is interrupted or refused.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class DigTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Hoes_turn_up_finds_that_count_in_the_diggers_week_and_red_diamonds_buy_goods()
    {
        // Rings would bring hoes back.
        Server.Tables["mineral_hight"].SetInt("ring.three.odds", 0);
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_WEEK_WABAO/Icon");
        Tap("BtnGoto");
        Assert.Equal("Golden Ground", Text("title"));
        var hoes = Bag.GetItemCount("HOE1");
        Tap("digOne");
        // Nobody leaves, or digs again, while the pictures turn.
        Tap("Close");
        // Both taps during the animation must be without effect: the score is 1 afterwards, and
        // the screen is still there for the next dig.
        Tap("digOne");
        Step(8);
        Tap("BtnOk");
        Step(2);
        Assert.Equal(1, Player.GetInt("limit_treasure.score"));
        Tap("digMany");
        Assert.Equal("Dig 1", Text("turns/view/rows/0/name"));
        Tap("ok");
        Tap("takeBtn");
        Step(2);
        // One dig and then ten make 11, in the score as well as in the hoes used.
        Assert.Equal(11, Player.GetInt("limit_treasure.score"));
        Assert.Equal(hoes - 11, Bag.GetItemCount("HOE1"));
        Tap("store");
        Tap("List/0/buy_btn");
        Tap("use");
        Assert.Equal("Left: 9/10", Text("List/0/ownNum"));
        // New goods come to who leaves the store open, too.
        for (var day = 0; day < 7; day++)
        {
            Time.Rest(Span.Day);
            Wait(Span.Day);
            Step(5);
        }
        // Within seven days the stock is renewed once, so the piece bought is back, and the open
        // page shows it without being opened again.
        Assert.Equal("Left: 10/10", Text("List/0/ownNum"));
    }

    [Fact]
    public void A_hundred_digs_can_be_chosen()
    {
        GoHome();
        UIDigTreasure.Show("1");
        Step(1);
        Tap("count");
        Tap("count/drop/list/2");
        // The third choice in the list stands for 100 digs. The button takes over the number, and
        // the list closes by itself.
        Assert.Equal(Localization.Get("dig_many", 100), Text("digMany/Label"));
        Assert.False(Screens.GetUI("DigTreasureUI")!.GetElement("count/drop").ActiveSelf);
    }

    [Fact]
    public void Who_leaves_during_a_dig_can_dig_again()
    {
        GoHome();
        UIDigTreasure.Show("1");
        Step(1);
        Tap("digOne");
        PressBack();
        Step(1);
        // The find must be seen first. Whoever is called away has it all the same.
        Assert.True(Screens.IsUIActive("DigTreasureUI"));
        // Closes the screen from outside, as a call elsewhere would, while the dig is still
        // running.
        Screens.CloseUI("DigTreasureUI");
        Step(1);
        UIDigTreasure.Show("1");
        Step(1);
        var hoes = Bag.GetItemCount("HOE");
        Tap("digOne");
        Step(8);
        Tap("BtnOk");
        Step(2);
        // Only a difference is asked for, because finds can bring hoes back and the exact number
        // isn't certain.
        Assert.NotEqual(hoes, Bag.GetItemCount("HOE"));
    }

    [Fact]
    public void A_refused_dig_costs_no_hoes()
    {
        GoHome();
        var hoes = Bag.GetItemCount("HOE");
        // One more than the hundred that can be chosen is refused, and the client must not have
        // taken the hoes beforehand.
        Do(cb => Activities.requestDigTreasure("HOE", 101, cb));
        Assert.Equal(hoes, Bag.GetItemCount("HOE"));
    }
}
