/*
 * Plays days in the arena by tapping the client's screens, while console commands and jumps of the
 * server's clock bring about what would otherwise take time or other players. The results are read
 * from labels and messages on one side and from the lord's record on the other.
 */
namespace Crownmere.Tests;

/// <summary>What a day in the arena costs and brings.</summary>
public sealed class ArenaDayTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void More_attacks_cost_diamonds_and_a_place_is_paid_at_midnight()
    {
        GoHome();
        var diamonds = TheLord.Count("D");
        Tap("MORE");
        Tap("CROSS_ARENA");
        Tap("btn_challengetimes");
        Tap("btn");
        // One more attack costs 10 diamonds and turns the usual five into six.
        Assert.Equal(("6", diamonds - 10), (Text("label_fight_times"), TheLord.Count("D")));

        Tap("btn_refresh");
        Tap("btn_refresh");
        Assert.Equal("refresh_cooldown", Messages[^1]);
        Server.Console.Run("challenge");
        Tap("btn_report");
        Assert.False(Screens.GetUI("ArenaReportUI")!.GetElement("playback").ActiveSelf);
        Tap("Close");

        // A minute past midnight, so that the payment for the day is there before it is collected.
        Wait((int)(Server.Clock.NextMidnight - Server.Clock.Now) + 60);
        // The one that he bought and didn't use is still there.
        Assert.Equal("6", Text("label_fight_times"));
        Tap("btn_receive");
        Tap("OK");
        // After the purchase he had diamonds - 10, so diamonds + 40 means that his place brought
        // 50.
        Assert.Equal((diamonds + 40, 2), (TheLord.Count("D"), Truth.GetInt("arena_reward_fn")));
    }

    [Fact]
    public void The_player_meets_the_lord_whom_he_saw_also_when_that_one_has_lost_his_place()
    {
        var friend = Join();
        var seen = friend.Do("ArenaAction.view", "ancient", 1).GetSubJsonTreeList("pk_list")[0];
        // The uid comes from the list that was shown, so equal swords mean that the same lord was
        // met.
        var met = friend.Do("AttackAction.enemyFormation", "pk_type", 15, "ancient", 1, "rank", 1, "foe", seen["uid"]);
        Assert.Equal(seen.GetInt("sword"), met.GetInt("hsword"));
    }

    [Fact]
    public void The_ancient_arena_opens_with_its_realm()
    {
        GoHome();
        UIArenaNew.Show(ArenaRules.Ancient);
        Settle();
        Assert.True(Reads(Localization.Get("arena_tips16")));
        Tap("OK");
        Server.Console.Run("events ANCIENT_ARENA start");
        UIArenaNew.Show(ArenaRules.Ancient);
        Settle();
        Tap("btn_refresh");
        Assert.Equal(("5", 5), (Text("label_fight_times"), Screens.GetUI("ArenaNewUI")!.GetWidget<XList>("xlist_opponent").count));

        // Nobody attacks him there when it has closed.
        Server.Console.Run("events ANCIENT_ARENA end");
        // Two days give attackers time to come, if the closed arena still let them.
        Wait(2 * Span.Day);
        Assert.Empty(TheLord.Notes.GetSubJsonTreeList("ancient_arena.log"));
    }
}
