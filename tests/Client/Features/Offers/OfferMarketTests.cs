/*
 * Walks a veteran player through the day's gifts, the elite card and the variety market. The tests
 * tap the game's own windows or call its controllers, move time on with Wait, and then compare
 * what the window shows with the client's data or the server's, which Truth reads. Requests that
 * the server turned down gather in Refused, so a deliberate second claim has to leave exactly one
 * entry there.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Gifts among the packs: those of each day, and those of the variety market.</summary>
public sealed class OfferMarketTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Each_day_has_a_gift_and_a_few_packs()
    {
        GoHome();
        Assert.True(Guide.IsNeedHandle("dwm_limit_gift"));
        Tap("DWM");
        // The hint is lit before the first gift and must be out after the third. The loop ends on
        // tab 1, which matters for the claim on the next day.
        for (var tab = 3; tab > 0; tab--)
        {
            Tap($"Toggle/{tab}");
            Tap("Btn_receive");
            Assert.True(Reads("Collected"));
        }
        Assert.False(Guide.IsNeedHandle("dwm_limit_gift"));
        Assert.True(Reads("1/1 left"));
        Tap("$0.99");
        Tap("Pay");
        Assert.True(Reads("0/1 left"));
        AssertInStep();

        Wait(Span.Day);
        Do(Activities.DwmPackView);
        Assert.True(Reads("1/1 left"));
        Tap("Btn_receive");
        // The tap has just collected the new day's gift of tab 1, so this direct request for the
        // same gift is the one that is refused.
        Do(cb => Activities.GetDwnGift("1", cb));
        Assert.Single(Refused);
    }

    [Fact]
    public void The_elite_card_brings_something_each_day()
    {
        GoHome();
        UIJingYingYueKa.Show();
        Settle();
        var calls = Bag.GetItemCount("CALL_SEAL");
        Pay();
        // Buying the card brings no seal by itself; only the daily claims do, so the count goes to
        // calls + 1 and then calls + 2.
        Assert.Equal(calls, Bag.GetItemCount("CALL_SEAL"));
        AssertInStep();
        for (var day = 1; day < 3; day++)
        {
            Assert.True(Guide.IsNeedHandle("gather.MonthCard.1009"));
            Tap("btn_recive");
            Assert.Equal(calls + day, Bag.GetItemCount("CALL_SEAL"));
            Assert.Equal("Collected", Text("btn_recive/Label"));
            Assert.Equal(calls + day, Truth.GetInt("bagView.item_list.CALL_SEAL"));
            Wait(Span.Day);
            Do(Activities.ViewAccumulateReward);
        }
        // The loop's last Wait has opened a third day, so the first of these claims is granted and
        // only the second is refused.
        Do(cb => Activities.TakeRewards(5, cb, "1009"));
        Do(cb => Activities.TakeRewards(5, cb, "1009"));
        Assert.Single(Refused);
    }

    [Theory]
    [InlineData(3, 2)]
    [InlineData(30, 1)]
    public void The_elite_card_brings_more_in_the_next_month_unless_it_lapses(int daysWithout, int month)
    {
        Server.Console.Run("pack 1009");
        Wait((30 + daysWithout) * Span.Day);
        Do(Activities.ViewAccumulateReward);
        // Read before the card is bought again, so that the reward promised then can be compared
        // with the one that the new card has.
        var promised = $"{Shop.GetEliteMonthCardReward()}";
        Server.Console.Run("pack 1009");
        Do(Activities.ViewAccumulateReward);
        Assert.Equal((month, promised),
            (Player.GetInt("ViewAccumulateReward.month_card_list.1009.ext_index"), $"{Shop.GetEliteMonthCardReward()}"));
    }

    [Fact]
    public void The_variety_market_is_walked_through_stall_by_stall()
    {
        GoHome();
        Tap("VARIETY");
        Tap("rows/2/btn");
        // The third stall answers only with a message at first. The first one needs no payment,
        // the second does, and after both the third moves the index to 3.
        Assert.Equal("wold_Grocery_Store_jiesuo", Messages[^1]);
        Tap("rows/0/btn");
        Tap("rows/1/btn");
        Pay();
        Assert.False(Screens.IsUIActive("BuyGiftQuickPath2UI"));
        Tap("rows/2/btn");
        Assert.Equal(3, Screens.GetUI("VarietyStoreUI")!.GetComponent<XUI>()!.viewData!.GetInt("index"));
        Assert.Empty(Refused);
    }
}
