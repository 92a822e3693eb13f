/*
 * Checks the arena that is fought with three teams, once as a match on the running client and once
 * as a season on the screens. The match tests share BeginMatch, which ends when the first round
 * has started, and differ in how they go on from there. The season tests move the event through
 * its stages with console commands and set the score directly instead of fighting for it. Points
 * and coins are compared between the client and the server's record of the lord, because both keep
 * them.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A match of three rounds, without pictures.</summary>
public sealed class TitleMatchTests : RoadTest
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_has_won_two_rounds_may_leave_in_the_third(bool byButton)
    {
        BeginMatch();
        // Waits for the start of each round in turn. Rounds one and two are then switched to run
        // without graphics, but the third isn't, so it is still being fought when the player
        // leaves.
        for (var round = 1; round <= 3; round++)
        {
            RunUntil(() => HighArena.battleRound == round && GlobalManager.currentBattleState is { battleState: BATTLE_STATE.START });
            if (round < 3)
                BattleMgr.instance.SetIsNoGraphics(true);
        }
        Run(5);
        // The two ways out are the button in the pause screen and a call of Arrive in the middle
        // of the round. Both have to bring the same reward for the two rounds won.
        if (byButton)
        {
            UIBattlePause.Show();
            RunUntilOpen("BattlePauseUI");
            Run(5);
            Press("BattlePauseUI", Localization.Get("battle_leave"));
            RunUntil(IsHome);
        }
        else
        {
            Arrive();
        }
        UIAdvancedArena.ShowUI();
        RunUntilOpen("AdvancedArenaUI");
        // Points and coins vary from match to match, so the test accepts a range, and then asks
        // that client and server hold the same number of coins.
        Assert.InRange(HighArena.score, 80, 120);
        Assert.InRange(TheLord.Count("HCOIN"), 30, 150);
        Assert.Equal(TheLord.Count("HCOIN"), Game.Player.GetInt64("user_info.score.HCOIN"));
    }

    [Fact]
    public void A_victory_brings_points_and_coins_and_each_round_can_be_seen_again()
    {
        BeginMatch();
        // Set for the whole match here, so all three rounds run through to the final result
        // without anybody watching.
        HighArena.isNoGraphics = true;
        RunUntilOpen("AdvancedArenaCombatResultUI");
        Assert.Equal("3 : 0", Label("AdvancedArenaCombatResultUI", "result"));
        Assert.InRange(HighArena.score, 80, 120);
        Assert.Equal(HighArena.score, TheLord.Notes.GetInt("events.H_CROSS_ARENA.score"));
        Assert.InRange(TheLord.Count("HCOIN"), 30, 150);
        Assert.Equal(TheLord.Count("HCOIN"), Game.Player.GetInt64("user_info.score.HCOIN"));

        // The whole match counts once for the task DQ_23, not once for each of its three rounds.
        Assert.Equal(1, Game.Player.GetInt("TaskView.index_arr.DQ_23"));

        Press("AdvancedArenaCombatResultUI", Localization.Get("word_return"));
        RunUntil(IsHome);
        UIArenaReport.Show(UIArenaReport.Advanced);
        RunUntilOpen("ArenaReportUI");
        RunUntil(static () => UIMgr.instance.GetUI("ArenaReportUI").GetWidget<XList>("list").count > 0);
        Click("ArenaReportUI", "playback");
        RunUntilOpen("AdvancedArenaReplayDetailUI");
        // The entry in the report leads to a page of details first, and the replay of a round
        // starts from there.
        Click("AdvancedArenaReplayDetailUI", "replay");
        RunUntilOpen("LevelCombatSuccessUI");
        Assert.Empty(Errors);
    }

    /// <summary>Great heroes meet the weakest lords.</summary>
    void BeginMatch()
    {
        // Lowers the castle level that the schedule asks for, so that a newcomer may take part. It
        // is done before GoToCity, so the city is entered with the changed table.
        Server.Tables["event_schedule"].SetInt("H_CROSS_ARENA.castle", 1);
        GoToCity();
        UIAdvancedArena.ShowUI();
        RunUntilOpen("AdvancedArenaUI");
        Press("AdvancedArenaUI", Localization.Get("arena_find_rival"));
        RunUntilOpen("AdvancedArenaMatchingUI");
        // The heroes grow only after the matching screen has opened. The opponents were thus found
        // for a weak lord, and the fight is decided beforehand.
        Given(static state =>
        {
            foreach (var hero in state.GetSubJsonTreeList("heroView.had"))
                hero.Merge(JsonTree.Create("lv", 60, "quality", 5));
        });
        Press("AdvancedArenaMatchingUI", Localization.Get("arena_attack"));
        RunUntilOpen("SelectTeamUI");
        // The first two presses go from team one to two and from two to three, and the last one
        // starts the battle.
        foreach (var text in (string[])["nextTeam", "nextTeam", "word_StartBattle"])
            Press("SelectTeamUI", Localization.Get(text));
        // The pkType 16 makes sure that the battle which has started is one of this arena.
        RunUntil(static () => GlobalManager.currentBattleState is { battleState: BATTLE_STATE.START, context.pkType: 16 });
    }

    static string Label(string screen, string name) => UIMgr.instance.GetUI(screen).GetWidget<Label>(name).Text;

    static void Click(string screen, string name)
    {
        var button = UIMgr.instance.GetUI(screen).GetElement(name);
        Listener.Get(button).Click!(button);
    }
}

/// <summary>The season of titles: teams, coins and prizes.</summary>
public sealed class TitleSeasonTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void A_title_brings_coins_by_the_hour_and_a_prize_at_the_end()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_H_CROSS_ARENA/Icon");
        // The score is written in the server's own turn, so that it doesn't collide with other
        // work on the same player.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("events.H_CROSS_ARENA.score", 2000));
        var coins = TheLord.Count("HCOIN");
        Wait(Span.Hour);
        Tap("btn_rank");
        // With 2000 points he earns three coins a minute, which makes 3 * 60 = 180 in the hour.
        Assert.Equal(coins + 3 * 60, TheLord.Count("HCOIN"));
        Tap("Close");

        // From here on the event has ended for fighters but still pays: matching is refused, while
        // the reward can be collected.
        Server.Console.Run("events H_CROSS_ARENA claim");
        UIAdvancedArena.ShowUI();
        Settle();
        Tap("btn_matching");
        Assert.Equal("msg_event_end", Messages[^1]);
        var diamonds = TheLord.Count("D");
        Tap("btn_reward");
        Tap("Collect");
        // The second tap must bring only a message; the balance below contains the 180 diamonds
        // once.
        Tap("Collected");
        Assert.Equal((diamonds + 180, "word_aReceive"), (TheLord.Count("D"), Messages[^1]));
        AssertInStep();

        var mails = TheLord.Notes.GetInt("mails");
        Server.Console.Run("events H_CROSS_ARENA end");
        Wait(60);
        // Exactly one more mail has come within a minute after the end.
        Assert.Equal(mails + 1, TheLord.Notes.GetInt("mails"));
    }

    [Fact]
    public void Defenders_are_chosen_ordered_and_kept_for_later()
    {
        GoHome();
        UIAdvancedArenaDefineTeam.ShowUI();
        Settle();
        Tap("TeamList/0/btnEdit");
        var first = FirstOf("1");
        Tap("OpenPreSaveTeam");
        Tap("BtnSaveTeam");
        Assert.Equal("word_saveComplete", Messages[^1]);
        // Its heroes fight in the first team, so the second can't use it.
        Tap("TeamIndex/Tab/1");
        Tap("Btn");
        Assert.Equal("canntUseHero", Messages[^1]);
        Tap("TeamIndex/Tab/0");
        // Saving again, when the team is already kept, takes it off the list after a confirmation,
        // so nothing is left there.
        Tap("BtnSaveTeam");
        Tap("OK");
        Assert.Empty(TheLord.Notes.GetSubJsonTreeList("teams_kept"));

        Tap("OpenPreSaveTeam");
        // Clears the team, so that the heroes counted below are those chosen afterwards.
        Tap("BtnOffAllHero");
        Tap("OK");
        Tap("TeamIndex/Tab/2");
        Tap("BtnAction");
        Assert.Equal("war_tips_1", Messages[^1]);
        Tap(first);
        Tap("TeamIndex/Tab/2");
        Tap("BtnAction");
        Tap("OK");
        // One hero was put back after all had been taken off, so team 1 has a single entry on the
        // server, and it is the same hero.
        Assert.Equal((first, 1), (FirstOf("1"), Truth.GetSubJsonTree("formation.9.order.1")!.Count));

        Tap("BtnEdit");
        // Stands for dragging the first row onto the third. Rows count from 0 and teams from 1, so
        // the hero of team 1 is found in team 3 after saving.
        Actor.FireEvent("Defence", JsonTree.Create("srcObj", Row("0"), "tarObj", Row("2")));
        Tap("BtnSave");
        Assert.Equal(first, FirstOf("3"));
        AssertInStep();

        // Asks for the formation anew at each call, so it tells what was saved and not what the
        // screen happens to show.
        string FirstOf(string team) => Do(static show => AdvancedArenaController.ViewFormation(show, ArenaRules.Defence))!
            .GetSubJsonTree(team)!.GetKeys()[0];

        static GameObject Row(string name) => UIMgr.instance.GetUI("AdvancedArenaDefineTeamUI").GetElement("TeamList/" + name);
    }
}
