/*
 * Plays through battles between alliances by reporting deeds straight to BattleActions and moving
 * the clock a day at a time. InitializeAsync puts the player into the alliance of Watchers, and
 * Fight gives him a day that outdoes all others, so the outcome of a match is known beforehand.
 * Results are read from the views and from the letters that Mails counts. As a season lasts three
 * weeks, tests that see its end need 3 * 7 days.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Two alliances meet for a week: players earn points for theirs, and each day, week and season has its winners.</summary>
public sealed class AllianceBattleTests : ServerTest
{
    const string Watchers = "101";

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        await LogIn();
        // The building is raised before the player joins and before any battle is viewed.
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 10));
        await Do("GroupAction.join", "gid", Watchers);
    }

    [Fact]
    public async Task Deeds_of_the_day_open_boxes_and_win_days_for_the_alliance()
    {
        Server.Console.Run("battle 5");
        Report(Deed.Harvest, 1000);
        // An index beyond the last box asks for all that are open, and a harvest of 1000 hasn't
        // opened any yet.
        Assert.Equal("msg_code_1", (await Ask("UnionBattleAction.openBox", "index", 9999)).GetString("msg"));
        Report(Deed.Train, 1_000_000);
        var view = await Do("UnionBattleAction.view");
        Assert.Equal((5, 2_000_000L), (view.GetInt("times.weekNumber"), view.GetInt64("score")));
        Assert.True(view.GetInt64($"battle_data.{Watchers}.score") >= 2_000_000);
        Assert.Equal(1, (await Do("UnionBattleAction.rank", "type", 1)).GetInt("my_rank"));

        // A single index opens that box alone; 9999 then adds the others that the points have
        // reached.
        var first = (await Do("UnionBattleAction.openBox", "index", 1)).GetSubJsonTree("get_box")!;
        Assert.Equal(["1"], first.GetKeys());
        // Later pages wait for their technologies.
        Assert.Equal(["1", "2", "3"], (await Do("UnionBattleAction.openBox", "index", 9999)).GetSubJsonTree("get_box")!.GetKeys());
        // With the technology more boxes can be opened, but none is opened here, so that something
        // is left over when the day ends.
        Change(static state => state.SetInt("techView.tech.UBT4", 1));

        // The restart comes before the day changes, so the day has to be settled from what was
        // saved.
        await Server.Stop();
        await StartServer();
        await LogIn();
        Server.Clock.Skip(Span.Day);
        view = await Do("UnionBattleAction.view");
        // The new day starts from nothing: no points and no opened boxes, while day 5 keeps its
        // winners under everyDay_data.
        Assert.Equal((6, 0L, 0), (view.GetInt("times.weekNumber"), view.GetInt64("score"), view.GetSubJsonTree("get_box")!.Count));
        Assert.Equal((Watchers, Player.Key), (view.GetString("everyDay_data.5.gid"), view.GetString("everyDay_data.5.uidk")));
        Assert.Equal(0, (await Do("UnionBattleAction.rank", "type", 1)).GetInt("my_rank"));
        // One letter each for boxes left unopened, for the place in the ranking and for the day
        // that was won.
        foreach (var letter in (string[])["union_battle_left", "union_battle_place", "union_battle_day_won"])
            Assert.NotEqual(0, await Mails(letter));
    }

    [Fact]
    public async Task A_season_moves_the_best_up_and_thanks_those_who_fought()
    {
        var tier = (await Do("UnionBattleAction.view")).GetInt("union_dan");
        for (var i = 0; i < 3 * 7; i++)
        {
            Fight();
            var league = await Do("UnionBattleAction.leagueView");
            Assert.Equal((4, 2), (league.GetSubJsonTree("union_list")!.Count, league.GetSubJsonTree("week_pk_list.1")!.Count));
            // Their places follow from the matches that the players see as won.
            var matches = league.GetSubJsonTreeList("week_pk_list").SelectMany(static week => week.Values.OfType<JsonTree>()).ToList();
            var wins = league.GetSubJsonTreeList("union_list").OrderBy(static one => one.GetInt("rank"))
                .Select(one => matches.Sum(match => match.GetInt(one.GetString("gid") + ".win"))).ToList();
            // Listed from first to last place, the numbers of matches won must never rise.
            Assert.Equal(wins.OrderDescending(), wins);
            // Looked at after 20 of the 21 fights, while the season still stands: three weeks won
            // at 13 points each make 39.
            if (i == 3 * 7 - 2)
                Assert.Equal((1, 3 * 13), (league.GetInt($"union_list.{Watchers}.rank"), league.GetInt("week_score")));
        }
        // The alliance climbs one tier, but not above 3: from 1 to 2, and from 3 it stays at 3.
        Assert.Equal(Math.Min(3, tier + 1), (await Do("UnionBattleAction.view")).GetInt("union_dan"));
        foreach (var letter in (string[])["union_battle_week_won", "union_battle_season"])
            Assert.NotEqual(0, await Mails(letter));
    }

    [Fact]
    public async Task A_young_alliance_finds_an_opponent_outside_the_league()
    {
        await Do("GroupAction.doQuit", "remain_position", 0);
        Change(static state => state.SetInt64("user_info.money", 100_000));
        await Do("GroupAction.create", "name", "Young Ones", "shortName", "YNG", "img", "BAN1", "lang", "en");
        Assert.Null((await Do("UnionBattleAction.view")).GetSubJsonTree("battle_data"));
        // Lords without an alliance hear of it and come.
        Server.Clock.Skip(600);
        Server.Tick();
        var view = await Do("UnionBattleAction.view");
        Assert.Equal((2, false), (view.GetSubJsonTree("battle_data")!.Count, view.GetBool("isUnionLeague")));
    }

    [Fact]
    public async Task Whoever_leaves_on_the_day_of_rest_has_his_share_of_what_is_won_and_none_of_what_others_have()
    {
        const string Others = "102";
        await Do("UnionBattleAction.view");
        // Twenty fights, which leaves the last day of the season still to end.
        for (var i = 0; i < 3 * 7 - 1; i++)
            Fight();
        // He changes alliance and even joins the new one twice, which must bring him neither a
        // second share nor a part in its defeats or wins.
        await Do("GroupAction.doQuit", "remain_position", 0);
        await Do("GroupAction.join", "gid", Others);
        await Do("GroupAction.doQuit", "remain_position", 0);
        await Do("GroupAction.join", "gid", Others);
        Server.Clock.Skip(Span.Day);
        // Three weeks won with his old alliance, none lost, and one letter for the season.
        Assert.Equal((3, 0, 1), (await Mails("union_battle_week_won"), await Mails("union_battle_week_lost"), await Mails("union_battle_season")));
    }

    /// <summary>A day on which the player does more than all others.</summary>
    void Fight()
    {
        // Six kinds of deed, a million each, so that he leads whichever of them the day counts.
        foreach (var deed in new[] { Deed.Harvest, Deed.BuildingLevel, Deed.ResearchLevel, Deed.Draw, Deed.Train, Deed.MonsterLevel })
            Report(deed, 1_000_000);
        Server.Clock.Skip(Span.Day);
    }

    /// <summary>
    /// Runs inside a turn, on the player that Take hands out, as a real deed would.
    /// </summary>
    void Report(Deed deed, long count) =>
        Server.InTurn(() => Server.Actions.Group<BattleActions>().Count(Server.Players.Take(Player), deed, "", count));
}
