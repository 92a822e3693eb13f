/*
 * Plays the war reserve through its screen and compares what opens and what is won with the prize
 * table. The first test starts with taps, then calls ActivityController directly, because it needs
 * the raw replies to check each prize. The second lowers the tickets on the server and logs in
 * again before it opens the page.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Crates of the war reserve, and the tickets that open them.</summary>
public sealed class WarReserveTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Crates_of_the_war_reserve_win_by_their_symbols()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_ARMS/Icon");
        Tap("Crates/4");
        Tap("AllBtn");
        Step(2);
        Assert.Equal("0", Text("AllNum"));
        // New crates are free now, and a second click doesn't pay for others that are just the same.
        ZemShopController.Mute(ZemShopController.EUseDiamondTipFlag.WAR_RESERVE_RESET_BUTTON);
        // Counted before both clicks, so an equal count afterwards shows that neither of them cost
        // anything.
        var diamonds = TheLord.Count("D");
        Tap("ResetBtn");
        Tap("ResetBtn");
        Assert.Equal(("arms_still_closed", diamonds), (Messages[^1], TheLord.Count("D")));
        Give("ARMS", 9);
        Tap("AllBtn");
        Step(2);
        var prizes = ConfigManager.GetConfig("lottery_arms_reward")!;
        for (var round = 0; round < 4; round++)
        {
            // Each round closes the crates first and hands the df of that fresh view back when it
            // opens them all.
            var view = Do(static cb => ActivityController.WarReserveResetStart(cb))!;
            var reply = Do(cb => ActivityController.WarReserveOpenBoxes(cb, "all", view.GetInt("opened_data.df")))!;
            var opened = reply.GetSubJsonTree("opened_data.opened")!;
            var won = reply.GetSubJsonTreeList("prize_data").ToDictionary(
                static prize => prize.GetString("prize_id"), static prize => prize.GetStringList("sites"));
            foreach (var (id, row) in prizes)
            {
                var symbols = ((JsonTree)row!).GetSubJsonTree("condition")!;
                // Keeps repeated symbols and the order of the condition's keys, on which the
                // comparison of the sites below relies.
                var needed = symbols.GetKeys().Select(symbols.GetString).ToList();
                // With A, A and B needed, the open crates must show at least two A and one B; more
                // of them do no harm.
                var hasAll = needed.GroupBy(static symbol => symbol).All(group =>
                    opened.GetKeys().Count(crate => opened.GetString(crate) == group.Key) >= group.Count());
                // Checks both ways: a prize whose symbols are there must be won, and one whose
                // symbols are missing must not.
                Assert.Equal(hasAll, won.ContainsKey(id));
                if (hasAll)
                    Assert.Equal(needed, won[id].Select(opened.GetString));
            }
        }
        AssertInStep();
        // Nobody has taken the tickets for being here.
        Server.Console.Run("events ARMS end");
        Wait(60);
        Assert.Contains("arms_left", $"{Mails()}");
    }

    [Fact]
    public void Tickets_come_by_tasks_and_for_diamonds_and_without_them_no_crate_opens()
    {
        GoHome();
        Server.InTurn(() => Server.Players.Take(TheLord).Change("ARMS", -1000));
        LogIn();
        GoHome();
        UIWarReserve.Show();
        Settle();
        Tap("Crates/4");
        Tap("OK");
        Tap("tasks/view/rows/0/TakeBtn");
        Tap("BuyTen");
        Tap("btn");
        Step(2);
        Tap("Close");
        Assert.Equal("[FFE5C4]12", Text("TicketNum"));
    }
}
