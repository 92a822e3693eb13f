/*
 * Plays through the real game with a veteran lord, changes what he can do, and checks that the
 * dots and card points follow. State is changed on the server side by console, notes or merged
 * trees, and needs a log-in or a step before the client's dots show it.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A red dot asks only for what can be done, and goes out when it is done.</summary>
public sealed class PossibleDotTests() : GameTest(asVeteran: true, byDay: true)
{
    [Fact]
    public void In_its_last_days_a_theme_calls_only_for_what_was_won()
    {
        string[] games = ["27", "28", "29"];
        Assert.All(games, static game => Assert.True(Guide.IsNeedHandle("themeActivities." + game), game));
        // Moves the event into its claim phase. Drawing is over then, as the refused "ten" shows,
        // so a game without a gift must not call.
        Server.Console.Run("events THEME_ACTIVITY claim");
        LogIn();
        Assert.All(games, static game => Assert.False(Guide.IsNeedHandle("themeActivities." + game), game));
        GoHome();
        Tap("THEME_ACTIVITY");
        Tap("ToggleInfo/TogglePanel/List/27");
        Tap("ten");
        Assert.Equal("msg_event_end", Messages[^1]);

        // Writes a won count straight into the player's notes for game 27, which is reason enough
        // to call even in this phase.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("events.THEME_ACTIVITY.27.c", 3));
        LogIn();
        Assert.True(Guide.IsNeedHandle("themeActivities.27"), "a gift waits");
    }

    [Fact]
    public void Books_call_only_a_lord_who_can_still_rise()
    {
        const string Books = "MORE.bagView.LORD_EXP";
        Give("EXP1", 1);
        Assert.False(Guide.IsNeedHandle(Books));
        // The book stays in the bag; only the lord changes, to level 40 with the experience that
        // the table lists for it, and the dot lights.
        Given(static state => state.GetSubJsonTree("lord")!.Merge(JsonTree.Create("lv", 40, "exp", Tables["lord_exp"].GetInt64("40"))));
        Step();
        Assert.True(Guide.IsNeedHandle(Books));
    }

    [Fact]
    public void The_arena_calls_until_the_player_has_been_there()
    {
        GoHome();
        UIActivity.Show();
        Settle();
        var card = Screens.GetUI("ActivityUI")!.GetElement("CROSS_ARENA");
        Assert.True(card.GetElement("Point").ActiveSelf);
        Tap(card.GetElement("btn"));
        // The point goes out on the card already open, without showing the screen anew.
        Assert.False(card.GetElement("Point").ActiveSelf);
    }
}
