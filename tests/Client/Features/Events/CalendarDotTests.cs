/*
 * Compares the dots of the calendar with what a player can really do. The first test starts the
 * events that are marked at_once one after the other, and demands both a dot and a tap path from
 * s_deeds that ends in an accepted request. The others open the calendar itself and look at the
 * dots on its buttons. The state is shared along the loop, so the pages are reset after each
 * event.
 */
namespace Crownmere.Tests;

/// <summary>A red dot in the calendar calls to what can be done or fetched, and to nothing else.</summary>
public sealed class CalendarDotTests : GameTest
{
    const string Allies = "101";

    /// <summary>
    /// What a lord who owns nothing that the event gives out taps on its page when it has just begun, and the action to which that leads.
    /// </summary>
    static readonly Dictionary<string, (string[] Taps, string Deed)> s_deeds = new()
    {
        ["EXPLORE"] = (["Throw for free"], "diceExplore"),
        ["HERO_EVENT"] = (["1/choose", "List/0/touch", "SureBtn"], "heroicExpeditionUser"),
        ["JUNGLE_EXPLORE"] = (["Send out"], "jungleQueue"),
        ["LEAGUE"] = (["For you", "bottom_btn"], "getTask"),
        ["LIANLIANKAN"] = (["Collect all"], "getLianLianKanAward"),
        ["MINERAL_TYCOON"] = (["Mine once"], "getMineralTycoon"),
        ["MINE_WAR"] = (["SignUpBtn", "12/Btn01", "OkBtn"], "Sign"),
        ["PUZZLE"] = (["Begin"], "statMiniGame"),
        ["STAR"] = (["Make a wish"], "luckStarLottery"),
        ["WORLD_BOSS"] = (["Go there"], "getMapViewPos"),
        ["daily_activity_10"] = (["Turn"], "luckyWheelLottery"),
    };

    public CalendarDotTests() : base(byDay: true) => GrowTo(30);

    [Fact]
    public void Whoever_follows_the_dot_of_a_new_round_finds_something_to_do()
    {
        Do(static then => Game.Alliance.JoinUnion(Allies, then));
        foreach (var (key, _) in ConfigManager.GetTable("event_schedule").Rows.Where(static row => row.Row.GetInt("at_once") == 1))
        {
            Server.Console.Run($"events {key} start");
            // The event starts on the server, and the new login lets the client begin with it in
            // the calendar.
            LogIn();
            GoHome();
            var entry = ActivityController.GetActivityCalendarData(key)!;
            Assert.True(entry.GetInt("redTip") == 1, key);
            EventKeys.Open(key, entry);
            Settle();
            // The log is measured after the page has opened, so that requests made by the opening
            // itself don't count as something the player did.
            var (asked, (taps, deed)) = (Log.Count, s_deeds[key]);
            Array.ForEach(taps, Tap);
            // Other requests may come along, but one of them must be the expected deed and must
            // have been accepted. On failure the message lists what was asked instead.
            Assert.True(Log.Skip(asked).Any(line => line.Contains($".{deed}: ok")), $"{key}: {string.Join("; ", Log.Skip(asked))}");
            Screens.ResetAllUI();
        }
    }

    [Fact]
    public void An_event_that_has_not_begun_calls_nobody()
    {
        UIActivityDate.Show();
        Settle();
        // Splits the entries by whether their dot shows. A button that isn't found counts as one
        // without a dot.
        var entries = Player.GetTree("activityCalendar.data").Rows.ToLookup(
            static entry => Elements.Find(Screens.GetUI("ActivityDateUI")!, $"btn_{entry.Id}/Icon/point") is { ActiveSelf: true },
            static entry => (entry.Id, Start: entry.Row.GetSubJsonTreeList("activityTime")[0].GetInt("startTime")));
        // One known event on either side proves that the dots were really found. Without any dot
        // the last check would pass for nothing.
        Assert.Contains(entries[true], static entry => entry.Id == "H_CROSS_ARENA");
        Assert.Contains(entries[false], static entry => entry.Id == "ANCIENT_ARENA");
        Assert.DoesNotContain(entries[true], static entry => entry.Start > Now);
    }

    /// <summary>Its first visit is rewarded.</summary>
    [Fact]
    public void An_event_with_a_button_of_its_own_has_the_same_dot_in_the_calendar()
    {
        const string Feast = "THEME_ACTIVITY";
        Server.Console.Run($"events {Feast} start");
        LogIn();
        GoHome();
        // The guide's call for the event and the dot in the calendar are checked side by side,
        // since they have to agree.
        Assert.True(Game.Guide.IsNeedHandle("themeActivities"));
        UIActivityDate.Show();
        Settle();
        Assert.True(Elements.Find(Screens.GetUI("ActivityDateUI")!, $"btn_{Feast}/Icon/point") is { ActiveSelf: true });
    }
}
