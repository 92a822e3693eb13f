/*
 * Plays the season's theme on the account of a veteran: tasks that pay coins, stores that take
 * them, daily points for chests, and what remains when it ends. GoHome or LogIn brings the client
 * in, then the tabs of the theme page are tapped by number. Where play would take too long, the
 * tests write progress into the server's notes or let its groups count deeds, always inside
 * Server.InTurn. Ending the event from the console turns what is left into letters, which are read
 * back with Letter.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The season's theme: its tasks and its stores.</summary>
public sealed class ThemeTests() : GameTest(asVeteran: true)
{
    const string Rows = "view/rows/", Tabs = "ToggleInfo/TogglePanel/List/";

    [Fact]
    public void Tasks_bring_coins_that_buy_goods_until_the_theme_is_over()
    {
        GoHome();
        Tap("THEME_ACTIVITY");
        var coins = Bag.GetItemCount("SPRING_FLOWER");
        Tap($"ActivitiesList/{Rows}0/TakeBtn");
        // The coins stand in the bag and in the theme's own data. Both must rise by the same 15,
        // or the store would show another number than can be spent.
        Assert.Equal((coins + 15, coins + 15L), (Bag.GetItemCount("SPRING_FLOWER"), Player.GetInt64("themeActivity.theme_item_num")));
        Assert.Equal("Visits to the feast: 2", Text($"ActivitiesList/{Rows}0/buyDesc"));

        Tap(Tabs + "9");
        var calls = Bag.GetItemCount("CALL_SEAL");
        Tap($"StoreList/{Rows}1/buy_btn");
        Tap("use");
        Assert.Equal(calls + 1, Bag.GetItemCount("CALL_SEAL"));
        Tap($"StoreList/{Rows}1/buy_btn");
        Tap("All");
        Tap("use");
        var bought = Bag.GetItemCount("CALL_SEAL") - calls;
        // A good costs 30 coins and is sold ten times at most. With 100 coins at the start there
        // are 115, enough for 3 by whole division, and 25 remain. The single one bought first is
        // part of the count.
        Assert.Equal(Math.Min(10, (coins + 15) / 30), bought);
        Assert.Equal((coins + 15 - 30 * bought, $"{coins + 15 - 30 * bought}"), (Bag.GetItemCount("SPRING_FLOWER"), Text("StoreItemNum")));
        // The bag is changed on the server, so the screens are thrown away and the city is entered
        // again, to make the page show the single coin.
        Given(static state => state.SetInt("bagView.item_list.SPRING_FLOWER", 1));
        Screens.ResetAllUI();
        GoHome();
        Tap("THEME_ACTIVITY");
        Tap(Tabs + "9");
        Tap($"StoreList/{Rows}0/buy_btn");
        Assert.Equal("You need more of this: Spring Flower.", Messages[^1]);

        Tap(Tabs + "10");
        var diamonds = TheLord.Count("D");
        Tap($"FestivalSpecialsList/{Rows}0/TakeBtn");
        Tap("275");
        // The button to tap is found by its price, so the label and the diamonds really taken are
        // compared in one go.
        Assert.Equal(diamonds - 275, TheLord.Count("D"));
        AssertInStep();

        // What his battles and his alliance's eggs have earned comes by mail, with goods for his coins.
        Give("SPRING_FLOWER", 120);
        // Progress that was never collected is written into the notes of part 1, next to the coins
        // given above, so that the end has both to settle.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("events.THEME_ACTIVITY.1.num", 3));
        var mails = TheLord.Notes.GetInt("mails");
        Server.Console.Run("events THEME_ACTIVITY end");
        Wait(60);
        Assert.Equal((mails + 2, 0), (TheLord.Notes.GetInt("mails"), Bag.GetItemCount("SPRING_FLOWER")));
        // The coins don't come back as coins: they are gone from the bag and not in the letter
        // either, which brings a chest for the progress.
        Assert.Equal((1, 0), (Letter("theme_left").GetInt("CHEST4"), Letter("theme_left").GetInt("SPRING_FLOWER")));
    }

    [Fact]
    public void Whoever_looks_on_when_play_ends_is_led_to_no_task_any_more()
    {
        GoHome();
        Tap("THEME_ACTIVITY");
        // Only the client's copy is changed, so the event goes on at the server. The tab is tapped
        // afterwards to draw the list with the new end, and the button has to vanish when the 10
        // seconds are over.
        Player.SetInt("themeActivity.end_time", Now + 10, false);
        Tap(Tabs + "1");
        Assert.Equal("Go there", Text($"ActivitiesList/{Rows}0/TakeBtn/Label"));
        Step(10);
        Assert.False(Screens.GetUI("ThemeActivitiesUI")!.GetElement($"ActivitiesList/{Rows}0/TakeBtn").Active);
    }

    [Fact]
    public void Tasks_of_each_day_bring_points_for_chests()
    {
        Assert.True(Guide.IsNeedHandle("themeActivities.32"));
        GoHome();
        Tap("THEME_ACTIVITY");
        Tap(Tabs + "32");
        Tap($"taskList/{Rows}0/TakeBtn");
        // Collecting the one finished task gives 10 points and leaves nothing to take, so the dot
        // goes out.
        Assert.Equal((10, false), (Player.GetInt("signInView.point"), Guide.IsNeedHandle("themeActivities.32")));
        Step(2);
        Tap($"taskList/{Rows}1/TakeBtn");
        // The second task isn't done, so its button leads away and the theme's page closes.
        Assert.False(Screens.IsUIActive("ThemeActivitiesUI"));
        Server.InTurn(() => Server.Actions.Groups.OfType<ThemeDayActions>().Single()
            .Count(Server.Players.Take(TheLord), Deed.MonsterKind, "", 4));
        Settle();
        // The deeds were counted on the server only. The dot must come on without a new request
        // from the client.
        Assert.True(Guide.IsNeedHandle("themeActivities.32"));
        AssertInStep();

        // What he has done and not collected opens chests too, in the end.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.GetSubJsonTree("events.THEME_ACTIVITY.32")!.Merge(JsonTree.Create("task",
            JsonTree.Create("1", JsonTree.Create("2", 9, "4", 90000, "5", 9, "8", 900)))));
        IThemePart days = Server.Actions.Groups.OfType<ThemeDayActions>().Single();
        // Left works out what is still owed from the notes alone, without paying it, so it can be
        // asked before the end. The chests opened by the points written above hold 4 SPDA4.
        Assert.Equal(4, days.Left(TheLord.Notes.GetSubJsonTree("events.THEME_ACTIVITY.32")!).GetInt("SPDA4"));
        Server.Console.Run("events THEME_ACTIVITY end");
        // A lower bound is enough, since the letter also carries what the leftover coins have
        // bought.
        Wait(60);
        // His coins may have bought some more.
        Assert.InRange(Letter("theme_left").GetInt("SPDA4"), 4, int.MaxValue);
    }

    [Fact]
    public void Guests_count_by_what_invited_them_however_many_come_at_once()
    {
        Server.Console.Run("events THEME_ACTIVITY start");
        LogIn();
        // One start leads from the veteran's theme to this one; another test starts twice to reach
        // the next.
        Assert.Equal("HEARTS", Player.GetString("themeActivity.theme_id"));
        Give("SHIP", 250);
        Do(static cb => Tavern.Lottery(5, cb));
        // One visit to the tavern with 250 SHIP brings 50 guests to part 23 and none to part 24.
        Assert.Equal((50, 0), Guests());
        Do(Activities.UpdateThemeActivitiesView);
        // Fetching the view again must give the same numbers; otherwise client and server would
        // count differently.
        Assert.Equal((50, 0), Guests());

        static (int, int) Guests() =>
            (Player.GetInt("themeActivity.theme_data.23.num"), Player.GetInt("themeActivity.theme_data.24.num"));
    }

    [Theory]
    [InlineData("31", "Needs Castle level 20.")]
    [InlineData("22", "Needs Castle level 10.")]
    public void Tasks_for_which_it_is_too_soon_say_so(string part, string expected)
    {
        // Castle level 7 is below both limits, 10 and 20, so either task has to refuse.
        GrowTo(7);
        Server.Console.Run("events THEME_ACTIVITY start");
        LogIn();
        GoHome();
        Tap("THEME_ACTIVITY");
        Tap(Tabs + part);
        Tap($"ActivitiesList/{Rows}0/TakeBtn");
        Step(1);
        Assert.Equal(expected, Messages[^1]);
        // The button gives the reason and stays where it is, instead of leading to something that
        // can't be done yet.
        Assert.True(Screens.IsUIActive("ThemeActivitiesUI"));
    }

    [Fact]
    public void Deeds_far_away_and_at_home_count_for_the_theme()
    {
        Server.Console.Run("events THEME_ACTIVITY start");
        Server.Console.Run("events THEME_ACTIVITY start");
        LogIn();
        Assert.Equal("LANTERNS", Player.GetString("themeActivity.theme_id"));
        // The kills are told to all of the server's groups, as a real battle would concern more
        // than the theme. Part 4 has to pick up the full 250.
        Server.InTurn(() => Server.Actions.Groups.ToList().ForEach(group => group.Count(Server.Players.Take(TheLord), Deed.Kill, "", 250)));
        Settle();
        Assert.Equal(250, Player.GetInt("themeActivity.theme_data.4.num"));
        GoHome();
        Tap("THEME_ACTIVITY");
        Tap(Tabs + "4");
        Tap($"ActivitiesList/{Rows}0/TakeBtn");
        Assert.Equal(2, Player.GetInt("themeActivity.theme_data.4.task.1.fn"));
        // The gift of the day is there again at midnight, for those who stay too.
        Tap(Tabs + "19");
        Tap($"ActivitiesList/{Rows}0/TakeBtn");
        // The gift has been taken and the dot is out until midnight, when it must return without
        // the page being opened again.
        Assert.False(Guide.IsNeedHandle("themeActivities.19"));
        Wait(Span.Day);
        Assert.True(Guide.IsNeedHandle("themeActivities.19"));
    }

    [Fact]
    public void The_buttons_of_a_feast_go_with_it_and_those_of_the_next_one_come_to_lords_who_stay()
    {
        GoHome();
        Assert.Equal((true, true), (HasButton("THEME_ACTIVITY"), HasButton("Easter")));
        // The time for rewards ends this very second, so both buttons have to go within the next
        // one.
        Player.SetInt("themeActivity.reward_time", Now, true);
        Step(1);
        Assert.Equal((false, false), (HasButton("THEME_ACTIVITY"), HasButton("Easter")));
        Server.Console.Run("events THEME_ACTIVITY start");
        Do(Calendar.ActivityCalendar);
        Step(1);
        // The new theme is known once the calendar has been fetched. Its main button returns, but
        // the one that belonged to the earlier feast stays away.
        Assert.Equal((true, false), (HasButton("THEME_ACTIVITY"), HasButton("Easter")));
        AssertInStep();

        // A button that is missing and one that is hidden both count as not there.
        static bool HasButton(string feature) => Elements.Find(Screens.GetUI("UIMainUI"), feature) is { Active: true };
    }
}
