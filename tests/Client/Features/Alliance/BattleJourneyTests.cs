/*
 * Follows a lord through the days of the alliance battle: points and boxes, the rankings, the raid
 * on another kingdom, the reminder on its eve, and the league. The console command "battle" with a
 * number sets the day, and tests that need an alliance join one before they set it. Earn bundles
 * that start and adds points on day 3. The last two tests don't play at all: they hand made-up
 * data to the client and check only what it works out from them.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A lord in the battle of his alliance, from the main screen on.</summary>
public sealed class BattleJourneyTests() : GameTest(byDay: true)
{
    [Fact]
    public void Work_in_the_city_opens_boxes_for_the_player()
    {
        // Two levels of research are worth 400 points, which is enough for two boxes but not for
        // the third.
        Earn(2);
        Settle();
        Assert.Equal(400, Player.GetInt("UnionBattle.score"));
        Tap("ProcessBarClickArea");
        Assert.True(Reads("400"));
        Tap("Box_2/Box");
        // One tap on the second box also collects the first, which was reached on the way. The
        // third stays closed.
        Assert.Equal((1, 1, 0),
            (Player.GetInt("UnionBattle.get_box.1"), Player.GetInt("UnionBattle.get_box.2"), Player.GetInt("UnionBattle.get_box.3")));
        Assert.False(Guide.IsNeedHandle("union_battle"));

        Tap("btn_tip");
        // Going back closes only the explanation; the page beneath it has to stay.
        PressBack();
        Assert.Equal((true, false),
            (Screens.IsUIActive("UnionBattleMainUI"), Screens.GetUI("UnionBattleMainUI")!.GetElement("ContainerTip").Active));

        // The next day comes by itself, with new tasks and without points.
        Wait(Span.Day);
        // Two seconds more, so that midnight has surely passed. The day goes from 3 to 4 without a
        // login.
        Wait(2);
        Assert.Equal((4, 0), (Player.GetInt("UnionBattle.times.weekNumber"), Player.GetInt("UnionBattle.score")));
        Assert.Equal(Localization.Get("union_battle_4D"), Text("TodayThemeTitle"));
        AssertInStep();

        // With each box he has earned a chest for all allies. His own isn't lost when he doesn't open it.
        Wait(3 * Span.Day);
        LogIn();
        Assert.NotEmpty(Letter("ally_chest_left"));
    }

    [Fact]
    public void At_midnight_the_ranking_of_the_day_begins_anew_before_his_eyes()
    {
        Earn(100);
        UIUnionBattleRank.Show(1);
        Settle();
        // The place is kept from before midnight, because the same label has to lose it
        // afterwards.
        var place = Text("MyRank");
        Wait(Span.Day);
        Wait(2);
        Assert.Equal(("Your place: 1", "You have no place yet"), (place, Text("MyRank")));

        // That of the week goes on where he reads it.
        Screens.GetUI("UnionBattleRankUI")!.GetWidget<UIToggleEx>("Toggle").SetTab("WeeklyReward", true);
        Settle();
        var list = Screens.GetUI("UnionBattleRankUI")!.GetWidget<ScrollView>("rankList");
        list.OnWheel(-2);
        // The list has to come to rest first. While it still rolls, its position would change
        // without any help from midnight.
        StepUntil(() => list.CurrentMomentum == default, "The list doesn't come to rest.");
        var read = list.gameObject.LocalPosition;
        // Proves that the list has really been scrolled. At its start, the comparison after
        // midnight would hold even if the list had been reset.
        Assert.NotEqual(default, list.WayToStart);
        Wait(Span.Day);
        Wait(2);
        Assert.Equal(read, list.gameObject.LocalPosition);
    }

    [Fact]
    public void Whoever_joins_an_alliance_from_here_sees_its_battle_at_once()
    {
        GrowTo(10);
        GoHome();
        Server.Console.Run("battle 3");
        // The page is opened once and stays open through joining and leaving, so it has to follow
        // both by itself.
        UIUnionBattleMain.Show("BattleInfo");
        Settle();
        Assert.False(Shows("Join"));
        Do(cb => Alliance.JoinUnion("101", cb));
        Settle();
        Step(1);
        Assert.True(Shows("Join"));
        Do(cb => Alliance.QuitUnion(cb, 0));
        Settle();
        Step(1);
        Assert.False(Shows("Join"));

        static bool Shows(string state) => Screens.GetUI("UnionBattleMainUI")!.GetElement(state).ActiveSelf;
    }

    [Fact]
    public void A_city_raids_another_kingdom_and_comes_home()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 10);
            state.SetInt64("user_info.money", 100_000);
        });
        Do(cb => Ask("GroupAction.create", JsonTree.Create("name", "Young Ones", "shortName", "YNG", "img", "BAN1", "lang", "en"), cb));
        Server.Console.Run("applicant");
        Server.Console.Run("applicant");
        Wait(Span.Day);
        LogIn();
        // His place is taken from the server before the raid, so the way back can be checked to
        // the very cell.
        var home = (TheLord.State.GetInt("k"), TheLord.State.GetInt("x"), TheLord.State.GetInt("y"));
        GoHome();
        Server.Console.Run("battle 6");
        Tap("UNION_BATTLE");
        Tap("UnionRaid");
        Tap("Attack");
        StepUntil(static () => UIWorldMap.isCastleShow && !Screens.IsUIActive("CloudLoadingUI"), "The world doesn't show.");
        Settle();
        // From here k in the client's data names the opponents' kingdom, although his city hasn't
        // moved. Only the transfer below changes his place on the server.
        var abroad = Player.GetInt("k");
        Assert.NotEqual(home.Item1, abroad);
        UIMapBlockInfo.Show(abroad, 70, 150);
        Settle();
        Tap("TransferBtn");
        Assert.Equal((abroad, true), (TheLord.State.GetInt("k"), Alliance.IsMyCastleMoveInUnionBattleOtherCountry()));
        AssertInStep();

        Do(cb => Alliance.GetUnionBattleView(cb));
        GoHome();
        Tap("UNION_BATTLE");
        Tap("UnionRaid");
        Tap(Localization.Get("word_return"));
        // The city returns to the cell it came from, not just to its kingdom.
        Assert.Equal(home, (TheLord.State.GetInt("k"), TheLord.State.GetInt("x"), TheLord.State.GetInt("y")));
        Assert.False(Alliance.IsMyCastleMoveInUnionBattleOtherCountry());
    }

    [Fact]
    public void Whoever_joins_on_the_day_of_the_raid_stays_at_home_and_is_raided()
    {
        GrowTo(10);
        Do(cb => Alliance.JoinUnion("101", cb));
        Server.Console.Run("battle 6");
        GoHome();
        Tap("UNION_BATTLE");
        Tap("UnionRaid");
        Tap("Attack");
        Assert.Equal("allianzeBattlelianm", Messages[^1]);

        // His city isn't safe from the opponents, though.
        Assert.Equal("", Server.Console.Run("attack 600"));
        Step(2);
        Settle();
        // The part of the marching id before the first dash is the key of the lord who sent the
        // army.
        var raider = Server.Players.Find(Player.GetString("ArmyInfoLog.log.0.marching_id").Split('-')[0])!;
        // The battle's data are keyed by alliance, so the key that isn't 101 is that of the
        // opponents. The raider has to be among their members.
        var opponents = Player.GetSubJsonTree("UnionBattle.battle_data")!.GetKeys().Find(static gid => gid != "101");
        Assert.Contains(raider.Key, Do(cb => Ask("GroupAction.member", JsonTree.Create("gid", opponents), cb))!.ToString());

        // The mini map marks their cities, and for a while the place of the fight.
        Wait(600);
        MiniWorld.Show();
        Settle();
        Assert.NotEmpty(WorldMap.miniWorldData.GetSubJsonTree("unionBattle_pos")!);
        Assert.Contains(WorldController.GetMapGridKey(TheLord.State.GetInt("k"), TheLord.State.GetInt("x"), TheLord.State.GetInt("y")),
            WorldMap.battleInfo);
    }

    [Fact]
    public void On_the_eve_of_the_raid_a_lord_is_reminded_until_he_has_had_enough()
    {
        GrowTo(10);
        Do(cb => Alliance.JoinUnion("101", cb));
        // Day 4 is too early for the reminder. It comes on day 5, because the raid is on day 6.
        Remind(4, false);
        Remind(5, true);
        // At midnight the raid is on, and nobody says any more that it is to come.
        var left = Player.GetInt("UnionBattle.times.day_et") - Now;
        Time.Rest(left);
        Wait(left);
        Assert.False(Screens.IsUIActive("UnionBattleTipUI"));
        // Nor does one that had to wait for its turn until then.
        Server.Console.Run("battle 5");
        LogIn();
        UIShowQueueMgr.instance!.ShowUI("UnionBattleRuleUI", JsonTree.Create("type", "union_raid"));
        // The rules page holds the screen, so the reminder has to queue behind it. The page is
        // closed only after midnight, when the reminder's turn comes too late.
        Step(1);
        Alliance.CheckShowUnionBattleTip();
        Wait(Player.GetInt("UnionBattle.times.day_et") - Now);
        Screens.CloseUI("UnionBattleRuleUI");
        Step(2);
        Assert.False(Screens.IsUIActive("UnionBattleTipUI"));
        Remind(5, true);
        // He ticks the box before he closes the reminder, and the next login on the same day 5
        // must then stay quiet.
        Tap("NoShowTip");
        Tap("Close");
        Remind(5, false);

        // Sets the day, logs in and asks for the reminder. The day is part of the comparison only
        // so that a failure tells which call it was.
        void Remind(int day, bool isShown)
        {
            Server.Console.Run($"battle {day}");
            LogIn();
            Alliance.CheckShowUnionBattleTip();
            Step(2);
            Assert.Equal((day, isShown), (day, Screens.IsUIActive("UnionBattleTipUI")));
        }
    }

    [Fact]
    public void The_league_shows_weeks_as_far_as_they_are_decided()
    {
        Player.SetJson("UnionBattle.times", """{"league_week":2}""", false);
        Player.SetJson("leagueView.week_pk_list",
            """{"1":{"1":{"101":{"win":1},"102":{"win":0}}},"2":{"1":{"101":{"score":3},"102":{"score":1}}}}""", false);
        // The five results in order: 101 won week 1, 102 lost it, week 2 has scores but no winner
        // yet, 103 isn't in the table, and week 3 lies beyond league week 2.
        Assert.Equal([1, 0, -1, -1, -2], new[] { ("101", 1), ("102", 1), ("101", 2), ("103", 1), ("101", 3) }
            .Select(static one => UIUnionBattleMain.GetWinResult(one.Item1, one.Item2)));
    }

    [Fact]
    public void Places_are_counted_anew_among_allies()
    {
        SetsByHand("group");
        Player.SetString("group.gid", "7", false);
        var lords = new[] { ("5", "A"), ("7", "B"), ("5", "C"), ("7", Lord.uidk) }.Select(static (lord, i) =>
            JsonTree.Create("rank", i + 1, "gid", lord.Item1, "uid", lord.Item2, "name", lord.Item2, "score", 9 - i)).ToList();
        // The list holds four lords, of alliances 5, 7, 5 and 7, and the player is the last.
        Screens.ShowUI("UnionBattleRankUI", JsonTree.Create("my_rank", 4, "rank_list", lords));
        Settle();
        Assert.Equal(Localization.Get("clan_function_57", 4), Text("MyRank"));
        Tap("filterMyUnion");
        // Among those of alliance 7 only B stands before him, so his fourth place becomes the
        // second.
        Assert.Equal(Localization.Get("clan_function_57", 2), Text("MyRank"));
    }

    /// <summary>On a day of the battle he finishes so many levels of research for his alliance.</summary>
    void Earn(int levels)
    {
        // He has to be a member before the day is set and the levels are counted. They are counted
        // on the server directly, so no research is really started.
        GrowTo(10);
        Do(cb => Alliance.JoinUnion("101", cb));
        Server.Console.Run("battle 3");
        GoHome();
        Server.InTurn(() => Server.Actions.Group<Crownmere.Server.BattleActions>().Count(Server.Players.Take(TheLord),
            Deed.ResearchLevel, "", levels));
    }
}
