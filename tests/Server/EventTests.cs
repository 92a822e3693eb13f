/*
 * Checks when events begin and end, what they count and what they pay out. The tests of rounds ask
 * Round.At about single moments and need no player. The others log in, raise the main building
 * where an event asks for a level, and move events along by console commands or by skipping the
 * clock. Score counts deeds within a turn, past the client, while prizes are asked for as a client
 * does.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Events come round by their table, count what is done, and owe nothing when they are over.</summary>
public sealed class EventTests : ServerTest
{
    /// <summary>
    /// Rounds start on day 2 and every 14 days from there, with 6 days of play and 1 for claims.
    /// Day 8 still belongs to round 0, whose prizes are gone on day 9; then round 1 is awaited for
    /// day 16. Days of a round count from 1, so day 8 is the seventh.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 2, 1)]
    [InlineData(8, 0, 2, 7)]
    [InlineData(9, 1, 16, 1)]
    [InlineData(17, 1, 16, 2)]
    public void A_round_lasts_until_its_prizes_are_gone_and_then_the_next_one_is_awaited(int day, int number, int start, int dayOfRound)
    {
        var round = Round.At(JsonTree.Create("first", 2, "every", 14, "play", 6, "claim", 1), 0, day * Span.Day)!;
        Assert.Equal((number, start * Span.Day, (start + 6) * Span.Day, (start + 7) * Span.Day),
            (round.Number, round.Start, round.End, round.Gone));
        // An awaited round has no day yet, so day 0 is moved up to its start on day 2.
        Assert.Equal(dayOfRound, round.DayAt(Math.Max(day * Span.Day, round.Start)));
    }

    /// <summary>
    /// Two names with the same number would leave fewer distinct values than names.
    /// </summary>
    [Fact]
    public void Tables_can_tell_all_deeds_apart() =>
        Assert.Equal(Enum.GetNames<Deed>().Length, Enum.GetValues<Deed>().Distinct().Count());

    /// <summary>
    /// Without "every" there is only round 0. Seven days of play cover day 6, but at the full week
    /// the round is gone and the answer is null.
    /// </summary>
    [Fact]
    public void What_comes_once_is_not_awaited_again() =>
        Assert.Equal((0, null),
            (Round.At(JsonTree.Create("play", 7), 0, 6 * Span.Day)!.Number, Round.At(JsonTree.Create("play", 7), 0, Span.Week)));

    [Fact]
    public void Roses_are_in_bloom_whenever_the_theme_asks_for_them()
    {
        const string Roses = "31";
        var (themes, schedule) = (Server.Tables["theme"], Server.Tables["event_schedule"]);
        foreach (var day in Enumerable.Range(0, 28 * themes.Count))
        {
            var theme = Round.At(schedule.GetSubJsonTree("THEME_ACTIVITY")!, 0, day * Span.Day)!;
            var roses = Round.At(schedule.GetSubJsonTree("GLAMOUR")!, 0, day * Span.Day)!;
            // Round.At also returns rounds that are awaited or only open for claims, so the day
            // must lie within play. Themes take turns: with three of them, round 4 has the second.
            // InRange includes both ends, hence the end less one.
            if (theme.Start <= day * Span.Day && day * Span.Day < theme.End
                && themes.GetSubJsonTree($"{themes.GetKeys()[theme.Number % themes.Count]}.parts.{Roses}") is not null)
                Assert.InRange(day * Span.Day, roses.Start, roses.End - 1);
        }
    }

    [Fact]
    public async Task The_arena_is_listed_among_what_goes_on_though_it_has_no_rounds()
    {
        await LogIn();
        var cards = (await Do("AttackAction.activityView")).GetSubJsonTreeList("data").ConvertAll(static card => card.GetString("key"));
        // Compares both ways: every other card must have an entry in the schedule, and the arena
        // must have none.
        Assert.Equal(["CROSS_ARENA"], cards.Except(Server.Tables["event_schedule"].Keys));
    }

    [Fact]
    public async Task The_calendar_begins_with_what_a_lord_can_join_and_calls_him_to_what_he_can_do()
    {
        await LogIn();
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 12));
        Server.Console.Run("events WORLD_BOSS start");
        var entries = (await Do("AttackAction.activityCalendar")).GetTree("data").Rows.OrderBy(static entry => entry.Row.GetInt("sort"));
        // False sorts before true, so the list equals its sorted self only if all open entries
        // come before the closed ones.
        var isClosed = entries.Select(static entry => entry.Row.GetInt("unLockBuildLv") > 0).ToList();
        Assert.Equal(isClosed.Order(), isClosed);

        // He has no allies for the league, and the arms race counts whatever he does anyway.
        Assert.Equal((1, 0, 0), await News());
        // Once only claims are left there is nothing to join, and the mark goes out. A new start
        // lights it again until the lord has looked.
        Server.Console.Run("events WORLD_BOSS claim");
        Assert.Equal((0, 0, 0), await News());
        Server.Console.Run("events WORLD_BOSS start");
        Assert.Equal((1, 0, 0), await News());
        await Do("UserAction.updateCalendarRedTips", "id", "WORLD_BOSS", "startTime", 0);
        Assert.Equal((0, 0, 0), await News());

        async Task<(int, int, int)> News()
        {
            var data = (await Do("AttackAction.activityCalendar")).GetTree("data");
            return (data.GetInt("WORLD_BOSS.redTip"), data.GetInt("LEAGUE.redTip"), data.GetInt("ARMS_RACE.redTip"));
        }
    }

    [Fact]
    public async Task Points_open_each_box_once_and_what_is_left_at_midnight_comes_by_mail()
    {
        await LogIn();
        // Score counts in the first stage of the second day, so the clock must go there first.
        Server.Clock.Skip(Server.Clock.NextMidnight - Now);
        // Refused with the building as it is; the same view works below at level 5.
        Assert.Equal("msg_event_end", (await Ask("ActivityAction.armsRaceView")).GetString("msg"));
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 5));

        // 60 points are too few for the first box and 120 are enough, though not for the second.
        Score(60);
        Assert.Equal("msg_code_1", await Take("stage", "1"));
        Score(60);
        // The takes run in this order. A box opens once, and the daily box is separate from the
        // stage box with the same number.
        Assert.Equal(["ok", "msg_code_1", "msg_code_1", "ok", "msg_code_1"],
            [await Take("stage", "1"), await Take("stage", "1"), await Take("stage", "2"), await Take("daily", "1"),
                await Take("daily", "2")]);

        await StopAndStart();
        var view = await Do("ActivityAction.armsRaceView");
        Assert.Equal((1, 1, 1), (view.GetInt("MEDAL"), view.GetInt("stage_box.1"), view.GetInt("daily_box.1")));
        // Earned but not claimed, so midnight has something to send by mail.
        Score(1000);
        Server.Clock.Skip(Span.Day);
        view = await Do("ActivityAction.armsRaceView");
        Assert.Equal((0, 0, 0), (view.GetInt("MEDAL"), view.GetInt("stage_score"), view.GetSubJsonTree("daily_box")!.Count));
        Assert.Equal((1, 1), (await Mails("arms_race_left"), await Mails("arms_race_rank")));

        Score(10);
        Server.Console.Run("events ARMS_RACE start");
        Assert.Equal(0, (await Do("ActivityAction.armsRaceView")).GetInt("stage_score"));
        // A second look must not send the letter again: one came for the first day and one for the
        // round that the command cut short.
        await Do("ActivityAction.armsRaceView");
        Assert.Equal(2, await Mails("arms_race_rank"));
    }

    [Fact]
    public async Task Offers_are_traded_as_often_as_they_allow()
    {
        await LogIn();
        Change(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 22);
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("STAR_C", 700));
        });
        Server.Console.Run("events STARGAZING start");
        await Trade("8", 2, "ok");
        await Trade("8", 2, Refusal.BadRequest);
        await Trade("7", 6, Refusal.NotEnough);
        // Two trades cost 150 each, which leaves 400 of 700. Both refusals must have cost nothing.
        Assert.Equal((400, 2), (Player.Count("STAR_C"), Player.Count("CALL_STAR")));

        async Task Trade(string id, int count, string answer) =>
            Assert.Equal(answer, (await Ask("FeedAction.convertStarGazingAward", "index", id, "num", count)).GetString("msg"));
    }

    /// <summary>Trains soldiers, of whom each is worth a point in the first stage of the second day.</summary>
    void Score(int points) => Server.InTurn(() =>
        Server.Actions.Group<ArmsRaceActions>().Count(Server.Players.Take(Player), Deed.Train, "S1", points));

    async Task<string> Take(string type, string index) =>
        (await Ask("ActivityAction.getArmsRaceReward", "type", type, "index", index)).GetString("msg");

    async Task StopAndStart()
    {
        await Server.Stop();
        // The new server knows no session, so the player logs in once more.
        await StartServer();
        await LogIn();
    }
}
