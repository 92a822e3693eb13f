/*
 * Plays three passes from the first task to the last letter: the heroes' pass, the pioneers' and
 * the cart that an alliance fills. Tell reports deeds to the server's part of the event, the tasks
 * turn them into points, and points open levels with a free and a paid reward. The tests collect
 * by tapping and also call Take directly, to see that the server refuses what the screen would not
 * offer. Days pass by Wait, which closes the day's tasks, so deeds have to be told and collected
 * in the right order around it.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Passes whose points come from tasks, and the pioneers' gifts for all.</summary>
public sealed class TaskPassTests : GameTest
{
    [Fact]
    public void Tasks_reach_levels_and_the_pass_adds_to_those_that_were_collected()
    {
        GrowTo(12);
        Server.Console.Run("events HERO_PASS start");
        GoHome();
        Tell<HeroPass>(Deed.MonsterKind, 12);
        Assert.True(Guide.IsNeedHandle("hero_pass.task"));
        Tap("HERO_PASS");
        Tap("Toggle2/2");
        Tap("OneKeyReceiveBtn");
        // The score rises when the task is collected, not when the deed is done. Until then only
        // the hint shows it.
        Assert.Equal(60, Player.GetInt("heroPassView.score"));
        Assert.False(Guide.IsNeedHandle("hero_pass.task"));

        var (medals, books) = (Bag.GetItemCount("HERO_MEDAL"), Bag.GetItemCount("LORE3"));
        Tap("Toggle2/1");
        Tap("rows/0/Btn1");
        // The state of a level is 1 after its free reward and 2 when the paid one has been taken
        // too.
        Assert.Equal((medals + 6, 1), (Bag.GetItemCount("HERO_MEDAL"), Player.GetInt("heroPassView.task.1.1")));
        Tap("rows/0/Btn2");
        Assert.True(Screens.IsUIActive("MessageBox"));
        // Without the pass the second button only opens a question, which is closed so that it
        // doesn't cover the page.
        Screens.CloseUI("MessageBox");
        Buy("7300");
        Tap("OneKeyReceiveBtn");
        // The free reward of this level was taken before the purchase. Collecting again must add
        // only the paid part, and the level moves from 1 to 2.
        Assert.Equal((books + 2, 2), (Bag.GetItemCount("LORE3"), Player.GetInt("heroPassView.task.1.1")));
        EventPass.Hero.Take(PassRules.Levels, "2");
        Settle();
        Assert.Equal("msg_code_1", Refused[^1]);

        // The day's tasks come anew; what was earned and left comes by mail.
        Wait(Span.Day);
        // Midnight clears the tasks but keeps the score.
        Assert.Equal((0, 60), (Player.GetInt("heroPassView.task.2.1"), Player.GetInt("heroPassView.score")));
        Tell<HeroPass>(Deed.MonsterKind, 12);
        Tell<HeroPass>(Deed.Train, 1000);
        EventPass.Hero.TakeAll(PassRules.Daily);
        Settle();
        // Gathering is told after TakeAll, so this task is done but not collected when the day
        // turns.
        Tell<HeroPass>(Deed.Gather, 20000);
        Wait(Span.Day);
        Assert.Equal(200, Player.GetInt("heroPassView.score"));
        AssertInStep();
        Server.Console.Run("events HERO_PASS end");
        Assert.Contains("pass_left", $"{Mails()}");
    }

    [Fact]
    public void The_levels_begin_with_the_last_one_done_also_after_a_look_at_the_tasks()
    {
        GoHome();
        Samples.Open("HeroPassUI");
        Settle();
        var levels = Screens.GetUI("HeroPassUI").GetWidget<ScrollView>("levels").gameObject;
        var place = levels.LocalPosition;
        // The list isn't at its top when the page opens, as finished levels are scrolled past.
        // Going to the tasks and back must lead to the same place, not further and not to the top.
        Assert.NotEqual(0, place.Y);
        Tap("Toggle2/2");
        Tap("Toggle2/1");
        Assert.Equal(place, levels.LocalPosition);

        // When all are done that is the very last one.
        foreach (var (id, _) in EventPass.Hero.RowsOf(EventPass.Hero.Lists[0]))
            Player.SetInt($"heroPassView.task.{PassRules.Levels}.{id}", 2, false);
        Tap("Toggle2/2");
        Tap("Toggle2/1");
        // With all levels done the list stands further down than before, yet must not be pulled
        // out beyond its last row.
        Assert.False(levels.GetComponent<ScrollView>()!.IsPulledOut);
        Assert.True(levels.LocalPosition.Y > place.Y);
    }

    [Fact]
    public void Pioneers_choose_their_rewards_first_and_share_what_all_lords_reach()
    {
        GrowTo(12);
        Server.Console.Run("events PIONEER1 start");
        GoHome();
        Tell<Pioneers>(Deed.MonsterKind, 20);
        // No plan has been chosen yet, so the server refuses the daily rewards, and the button
        // below answers with a message of its own.
        EventPass.Pioneer.TakeAll(PassRules.Daily);
        Settle();
        Assert.Equal("msg_code_1", Refused[^1]);
        Tap("PIONEER1");
        Tap("Toggle2/2");
        Tap("OneKeyReceiveBtn");
        Assert.Equal("pass_choose_first", Messages[^1]);
        Tap("PlanBBtn");
        Tap("ConfirmBtn");
        Tap("OK");
        Tap("Toggle2/2");
        Tap("OneKeyReceiveBtn");
        Tap("Toggle2/3");
        Tap("OneKeyReceiveBtn");
        // ab_state 2 stands for plan B, chosen above. The 90 points come from the two lists of
        // tasks together.
        Assert.Equal((2, 90), (Player.GetInt("pioneerActivity.ab_state"), Player.GetInt("pioneerActivity.score")));
        var books = Bag.GetItemCount("LORE2");
        Tap("Toggle2/1");
        Tap("OneKeyReceiveBtn");
        Assert.Equal(books + 2, Bag.GetItemCount("LORE2"));

        Server.Clock.Skip(4 * Span.Day);
        // Only the server's clock was moved, so the pass is fetched before anything is asked of
        // it.
        Do(EventPass.Pioneer.Fetch);
        EventPass.Pioneer.Take(PassRules.Goals, "1");
        Settle();
        // The same goal is refused before the purchase and collected after it, which leaves 1 in
        // its state.
        Assert.Equal("msg_code_1", Refused[^1]);
        Buy("4800");
        Tap("Toggle/2");
        Tap("Collect");
        Assert.Equal(1, Player.GetInt("pioneerActivity.task.4.1"));
        Tap("Toggle/1");
        Assert.True(Screens.GetUI("EmpirePioneerUI")!.GetElement("rows/9/Btn4").Active);
        // One second past reward_time, so that the moment itself can't decide. The page stays open
        // and has to take its button away by itself.
        Wait(Player.GetInt("pioneerActivity.activity.reward_time") - Now + 1);
        Assert.False(Screens.GetUI("EmpirePioneerUI")!.GetElement("rows/9/Btn4").Active);
        AssertInStep();
        Server.Console.Run("events PIONEER1 end");
        Assert.Contains("pass_left", $"{Mails()}");
    }

    [Fact]
    public void A_cart_that_is_open_shows_what_an_ally_loads()
    {
        GrowTo(12);
        var ally = Join();
        // The ally's castle is raised straight in his state, as he doesn't play his way up like
        // the lord of this test. Both then join the same alliance, or they would fill different
        // carts.
        Server.InTurn(() => Server.Players.Take(ally.Player).State.SetInt("maincity.building_list.1.build_lv", 12));
        Do(static cb => Game.Alliance.JoinUnion("101", cb));
        ally.Do("GroupAction.join", "gid", "101");
        Server.Console.Run("events CARRY start");
        GoHome();
        Tap("CARRY");
        var before = Player.GetInt("qTransportView.alliance_score");
        Server.InTurn(() => Server.Actions.Group<Carts>().Count(Server.Players.Take(ally.Player), Deed.MonsterKind, "", 5));
        ally.Do("TaskAction.getQTransportFood", "id", "9999");
        Settle();
        // The player hasn't asked for anything since the ally loaded. The higher score must have
        // reached his open page from the server.
        Assert.True(Player.GetInt("qTransportView.alliance_score") > before);
    }

    [Fact]
    public void Food_from_tasks_fills_a_cart_that_pays_each_step_twice_with_the_pass()
    {
        GrowTo(12);
        Server.Console.Run("events CARRY start");
        GoHome();
        // A day is worth 130: the four deeds give 110, loaded by hand, and the gifts to the
        // alliance 20, told after the loading and added overnight. The check comes before that
        // night, so it reads 110 on the first day and 130 + 110 = 240 on the second.
        for (var day = 1; day <= 2; day++)
        {
            Tell<Carts>(Deed.MonsterKind, 5);
            Tell<Carts>(Deed.Gather, 20000);
            Tell<Carts>(Deed.LairKind, 1);
            Tell<Carts>(Deed.HelpAlly, 5);
            Tap("CARRY");
            Tap("Toggle/2");
            Tap("Load it");
            Tap("Close");
            Assert.Equal(130 * day - 20, Player.GetInt("qTransportView.alliance_score"));
            // What he doesn't load himself is in the cart the next morning.
            Tell<Carts>(Deed.Donate, 3);
            Wait(Span.Day);
        }
        var (free, paid) = (Bag.GetItemCount("SPDA3"), Bag.GetItemCount("LORE3"));
        Tap("CARRY");
        Tap("Toggle/1");
        TransportCart.Own.Take("1", "2");
        Settle();
        // The second reward of a step belongs to the pass, which isn't bought yet.
        Assert.Equal("msg_code_1", Refused[^1]);
        Tap("Collect");
        Buy("5400");
        Tap("OneKeyGet");
        // The free reward was taken before the purchase and must not come twice: one SPDA3 and one
        // LORE3 in all.
        Assert.Equal((free + 1, paid + 1), (Bag.GetItemCount("SPDA3"), Bag.GetItemCount("LORE3")));
        Tap("Toggle/3");
        // Two full days, with the last 20 points added overnight.
        Assert.Equal("260", Text("RankBottom/NumLbl"));
    }
}
