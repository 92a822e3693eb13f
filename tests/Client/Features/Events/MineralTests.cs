/*
 * Follows the mineral tycoon from the first dig to the unloading of carts, mostly by taps on its
 * screen. Digging uses up a limited number of tries and finds carts, which are sent off one at a
 * time, ride for two hours and are then unloaded. Each test has to start the event and let the
 * castle grow before it opens the screen, and Left reads from there how many tries remain.
 */
using Crownmere.Tests.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The mineral tycoon's carts.</summary>
public sealed class MineralTests : GameTest
{
    [Fact]
    public void Carts_come_home_one_by_one_or_at_once_for_seals()
    {
        // They find carts, as long as there is room for one.
        Server.Chance = new LoadedDice(0);
        Server.Console.Run("events MINERAL_TYCOON start");
        GrowTo(26);
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_MINERAL_TYCOON/Icon");
        Tap("BtnOne");
        Step(2);
        Assert.Equal(9, Left);
        Tap("BtnMining");
        Step(2);
        // The rule less what is left gives the tries used. BtnOne took one and BtnMining the other
        // nine, so the next tap is refused.
        Assert.Equal(10, ConfigManager.rules.GetInt("dig_time") - Left);
        Screens.CloseUI("RewardBox");
        Step(3);
        Tap("BtnMining");
        Assert.Equal("minerals_all_mined", Refused[^1]);

        Tap("Minecart/1");
        Tap("btnGet");
        Tap("Close");
        // Asks past the screen, to see that the server refuses a second cart while the first is on
        // its way.
        Do(static cb => Activities.BeginMineralTycoon("2", cb));
        Assert.Equal("msg_code_1", Refused[^1]);
        Tap("BtnAll");
        Tap("OK");
        // He has no seals yet, so nothing can be hurried home.
        Assert.Equal("msg_code_723", Refused[^1]);
        Screens.CloseUI("RewardBox");

        Assert.False(Guide.IsNeedHandle("activityCalendar.MINERAL_TYCOON"));
        // The next one can leave as soon as that has arrived.
        Tap("Minecart/2");
        Assert.Equal("Another cart is still on its way.", Text("Des"));
        Time.Rest(7200);
        Wait(7200);
        Assert.Equal("", Text("Des"));
        Tap("btnGet");
        Tap("Close");
        // Cart 1 waits to be unloaded, and that alone lights the mark, although cart 2 has just
        // left.
        Assert.True(Guide.IsNeedHandle("activityCalendar.MINERAL_TYCOON"));
        var stone = Bag.GetItemCount("RS3");
        Tap("Minecart/1");
        Tap("btnGetNow");
        Assert.Equal(stone + 3, Bag.GetItemCount("RS3"));
        Assert.False(Guide.IsNeedHandle("activityCalendar.MINERAL_TYCOON"));
        Give("MINERAL_ACCELERATOR", 10);
        // Counted after the gift, so the difference is just what hurrying the rest costs.
        var seals = Bag.GetItemCount("MINERAL_ACCELERATOR");
        Tap("BtnAll");
        Tap("OK");
        Assert.Equal(seals - 8, Bag.GetItemCount("MINERAL_ACCELERATOR"));
    }

    [Fact]
    public void What_has_arrived_is_unloaded_for_nothing()
    {
        Server.Chance = new LoadedDice(0);
        Server.Console.Run("events MINERAL_TYCOON start");
        GrowTo(26);
        GoHome();
        UIMineralTycoon.Show();
        Settle();
        Tap("BtnOne");
        Step(2);
        Send("1");
        Time.Rest(7200);
        Wait(7200);
        var stone = Bag.GetItemCount("RS3");
        Assert.True(Reads("Unload now"));
        Tap("BtnAll");
        // Only one cart has arrived, and its 3 stones come without any seals.
        Assert.Equal(stone + 3, Bag.GetItemCount("RS3"));

        // Another cart on its way, without a seal for it, holds up nothing.
        Tap("BtnMining");
        Step(2);
        Screens.CloseUI("RewardBox");
        Step(3);
        Send("1");
        Time.Rest(7200);
        Wait(7200);
        Send("2");
        Tap("BtnAll");
        // The second load makes it 3 + 3 = 6, while cart 2 still rides.
        Assert.Equal(stone + 6, Bag.GetItemCount("RS3"));
        Assert.True(Reads("On its way"));

        void Send(string place)
        {
            Tap($"Minecart/{place}");
            Tap("btnGet");
            Tap("Close");
        }
    }

    [Fact]
    public void When_the_mining_is_over_nobody_reads_that_the_men_can_mine()
    {
        Server.Console.Run("events MINERAL_TYCOON start");
        GrowTo(26);
        GoHome();
        UIMineralTycoon.Show();
        Settle();
        Assert.Equal(10, Left);
        // One second past the end. None of the ten tries was used, yet 0 has to be shown.
        var rest = Player.GetInt("mineralTycoonView.end_time") - Now + 1;
        Time.Rest(rest);
        Wait(rest);
        Assert.Equal(0, Left);
    }

    /// <summary>
    /// Joins all digits of the text, so it must hold a single number: "9/10" would be read as 910.
    /// A text without digits fails.
    /// </summary>
    static int Left => int.Parse(string.Concat(Text("MiningNum").Where(char.IsDigit)));
}
