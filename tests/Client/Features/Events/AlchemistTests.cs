/*
 * Plays the alchemist's fair from its start by the server console to the letter with the ranking.
 * Deeds bring cakes, baking turns them into points, and the points open levels with rewards and
 * pay in the shop. It is one long journey in which each step lives on the goods and points that
 * the earlier ones have left.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The alchemist's fair.</summary>
public sealed class AlchemistTests : GameTest
{
    [Fact]
    public void Cakes_raise_a_level_of_the_fair_a_day_and_their_points_buy_goods()
    {
        GrowTo(15);
        Server.Console.Run("events BAKING start");
        GoHome();
        Tell<AlchemistActions>(Deed.MonsterKind, 50);
        Assert.Equal(100, Bag.GetItemCount("CAKE"));
        Tap("ACTIVITY");
        Tap("btn_BAKING/Icon");
        // Closing the choice of a plan leads nowhere, so the event has to be opened a second time
        // to choose one.
        Tap("Close");
        Assert.False(Screens.IsUIActive("AlchemistUI"));
        Tap("btn_BAKING/Icon");
        Tap("PlanBBtn");
        Tap("ConfirmBtn");
        Tap("OK");
        Tap("Close");
        Tap("AlchemBtn");
        Tap("btn2");
        Assert.Equal((0, "1000"), (Bag.GetItemCount("CAKE"), Player.GetString("bakeMasterView.world_point")));
        Tap("btn2");
        Assert.Equal("no_enough_item", Messages[^1]);
        Tap("Close");

        // Enough for two levels, but the second one opens tomorrow.
        Assert.Equal((1, 1), (BakeMaster.Alchemist.Level, BakeMaster.Alchemist.ReceiveLevel));
        Assert.True(Guide.IsNeedHandle("activityCalendar.alchemist"));
        Do(static cb => BakeMaster.Alchemist.Take(2, "1", cb));
        Assert.Equal("msg_code_1", Refused[^1]);
        var before = Bag.GetItemCount("LORE2");
        Do(static cb => BakeMaster.Alchemist.Take(1, "1", cb));
        Assert.Equal(before + 2, Bag.GetItemCount("LORE2"));
        Assert.False(Guide.IsNeedHandle("activityCalendar.alchemist"));
        // The purchase opens a second reward on the level whose first one is already taken, so the
        // call to fetch something returns.
        Buy("5200");
        Assert.True(Guide.IsNeedHandle("activityCalendar.alchemist"));
        Do(static cb => BakeMaster.Alchemist.Take(1, "2", cb));
        Assert.Equal((before + 2, 2), (Bag.GetItemCount("LORE2"), Player.GetInt("bakeMasterView.reward.1")));

        before = Bag.GetItemCount("SPDA4");
        Tap("Toggle/2");
        Tap("rows/0/buy_btn");
        Tap("btn");
        Tap("use");
        // The goods cost 20 points: 1000 - 20 = 980.
        Assert.Equal((before + 1, 980), (Bag.GetItemCount("SPDA4"), Player.GetInt("bakeMasterView.point")));
        AssertInStep();

        Server.Console.Run("events BAKING end");
        Do(static cb => Calendar.ActivityCalendar(cb));
        Assert.Contains("alchemist_rank", $"{Mails()}");
    }
}
