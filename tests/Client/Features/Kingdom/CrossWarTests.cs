/*
 * Sends a player's city to the kingdom of the enemy and checks the notices, points, prizes, store
 * and way home that belong to that war. GoToWar makes the journey through the screens, SeeCastle
 * waits until the map has followed, and Attack counts deeds on the server without a real fight.
 * Tests that need a certain hour take it from CrossWarController, stop shortly before it, and let
 * the last seconds pass while the player looks on.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The war between kingdoms: the way there and home, and what is earned on it.</summary>
public sealed class CrossWarTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// The kingdom that GoToWar expects to read as "#3", and the value of lord.k while his city is
    /// there.
    /// </summary>
    const int Enemy = 3;

    [Fact]
    public void A_heralds_notice_that_stays_open_tells_when_the_fighting_is_over_and_goes_with_the_war()
    {
        Server.Console.Run("war open");
        LogIn();
        GoHome();
        const string Fight = "are at war!", Over = "fighting is over";
        // Two ends are watched in turn. At the first the notice changes its words from Fight to
        // Over; at the second the war itself is over and the notice goes.
        foreach (var (end, before, after) in (ReadOnlySpan<(int, string, string)>)
            [(CrossWarController.GetEndTime(), Fight, Over), (CrossWarController.GetTotalEndTime(), Over, "")])
        {
            Time.Rest(end - Now - 20);
            // Stops 20 seconds short, so that the change happens while the notice is open.
            Wait(end - Now - 20);
            // The page behind it stays where he reads.
            UICrossWarInfo.Show();
            Settle();
            Tap("CrossPersonal");
            var jumps = Browse(Screens.GetUI("CrossWarInfoUI")!);
            UICrossWarTips.Show();
            Step(1);
            Assert.True(Reads(before));
            StepUntil(() => !Reads(before), "It tells what was.");
            Settle();
            Assert.Equal(after != "", Screens.IsUIActive("CrossWarTipsUI"));
            Assert.True(Reads(after));
            // Browse has watched the page behind since before the notice opened. It must not have
            // jumped when the notice changed or closed.
            Assert.Empty(jumps());
        }
        // A new day begins too, and not all games ask for its tasks at once.
        Wait(20);
    }

    [Fact]
    public void A_city_goes_to_war_and_comes_home()
    {
        var home = Player.GetInt("lord.k");
        GoToWar();
        Assert.Equal(Enemy, Player.GetInt("lord.k"));
        Assert.True(CrossWar.IsJoinCrossWar());
        // There is somebody to fight in sight: the map shows 8 by 30 cells.
        Assert.Contains(Server.Players.All, lord => lord.Id != TheLord.Id && lord.State.GetInt("k") == Enemy
            && Math.Abs(lord.State.GetInt("x") - Player.GetInt("x")) <= 4 && Math.Abs(lord.State.GetInt("y") - Player.GetInt("y")) <= 15);
        // A daily task that would lead him elsewhere is refused while his city is abroad.
        TaskManager.instance.JumpDailyTask(TASK_SUB_TYPE.ENTER_DUP);
        Settle();
        Assert.True(Reads("Not while your city stands"));

        UICrossWarInfo.Show();
        Settle();
        // The first kingdom on the page is his own and the second the enemy's, so this is the way
        // home.
        Tap("k_info_1/btn_enter");
        Tap("btn");
        Tap("OK");
        Assert.Equal((home, false), (Player.GetInt("lord.k"), CrossWar.IsJoinCrossWar()));
        SeeCastle();
        UICrossWarInfo.Show();
        Settle();
        // He tries to leave again right after his return, and the city must rest first.
        Tap("k_info_2/btn_enter");
        Assert.True(Reads("Your city still rests"));
    }

    [Fact]
    public void Deeds_in_the_war_bring_points_and_a_place()
    {
        GoToWar();
        Attack(4);
        UICrossWarRewardInfo.Show("personal");
        Settle();
        // Four attacks make 240 points, which is 60 for each.
        Assert.Equal("Points: 240", Text("label_score_cur"));
        var ranking = Do(static cb => CrossWarController.RequestCrossWarRank("1", cb, ""))!;
        Assert.InRange(Now, ranking.GetInt("s_time"), ranking.GetInt("e_time"));
        Assert.All(ranking.GetSubJsonTreeList("rank_list"), static kingdom => Assert.NotEqual("", kingdom.GetString("k_uname")));
        var ours = Do(static cb => CrossWarController.RequestCrossWarRank("5", cb, ""))!;
        Assert.NotEqual(0, ours.GetInt("my_rank"));
        // The overview of all rankings must name the same leader as the first row of ranking 5
        // itself.
        Assert.Equal(ours.GetSubJsonTreeList("rank_list")[0].GetString("name"),
            Do(static cb => RankController.GetRankTopView(cb))!.GetString("cross_war_list.5.name"));
    }

    [Fact]
    public void Whoever_does_enough_for_a_kingdom_that_wins_gets_a_lover_and_prizes()
    {
        GoToWar();
        // So much turns every war.
        Attack(3000);
        // Takes her away before the war ends, if he has her already. Otherwise a Love of 1
        // afterwards would not show that the war brought her.
        Change(static state => state.GetSubJsonTree("ladyInfo.PYList")!.Remove("MM12"));
        Server.Console.Run("war end");
        Wait(2);
        Assert.Equal(1, Truth.GetInt("ladyInfo.PYList.MM12.Love"));
        var mails = Mails().ToString();
        Assert.Contains("war_won", mails);
        Assert.Contains("war_place", mails);
        Assert.Contains("war_alliance_place", mails);
        // The church asks for a fifth less on the day after.
        Assert.Equal((0.8f, 1), (Discount(Now), Discount(Now + Span.Day)));
        AssertInStep();

        float Discount(int time) => ChurchRules.Discount(Truth.GetSubJsonTree("churchView"), time);
    }

    [Fact]
    public void Who_stays_to_the_end_is_told_and_brought_home()
    {
        var home = Player.GetInt("lord.k");
        GoToWar();
        // Logs in again in the middle of the war, to see that the client still knows where his
        // city stands when it has only the server's word for it.
        LogIn();
        GoHome();
        Assert.Equal((true, false), (CrossWar.IsJoinCrossWar(), Alliance.IsMyCastleMoveInUnionBattleOtherCountry()));
        // With 20 seconds left he must still be abroad and untold, which shows that the tip
        // doesn't come too early.
        Wait(CrossWarController.GetBackTime() - Now - 20);
        Assert.Equal((Enemy, false), (Player.GetInt("lord.k"), Screens.IsUIActive("CrossWarEndTipUI")));
        StepUntil(static () => Screens.IsUIActive("CrossWarEndTipUI"), "Nobody tells him that the war ends.");
        Step(6);
        Wait(6);
        Assert.Equal((home, false), (Player.GetInt("lord.k"), Screens.IsUIActive("CrossWarEndTipUI")));
    }

    [Fact]
    public void The_store_sells_from_the_first_blow_on_and_so_many_times()
    {
        Wait(2);
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_CROSS_PERSONAL/Icon");
        Assert.True(Reads("To the next gift: 200"));

        UICrossWarStore.Show();
        Settle();
        var (coins, seals) = (Bag.GetItemCount("CC"), Bag.GetItemCount("CALL_SEAL"));
        Tap("rows/2/buy_btn");
        Tap("use");
        Assert.Equal("Bought: 1/10", Text("rows/2/ownNum"));
        // One purchase takes 90 coins and brings one seal.
        Assert.Equal((coins - 90, seals + 1), (Bag.GetItemCount("CC"), Bag.GetItemCount("CALL_SEAL")));

        // With the one bought on the screen these nine make the ten that "1/10" allows. The next
        // is the eleventh, and as Refused then holds a single entry, all nine before it went
        // through.
        for (var i = 0; i < 9; i++)
            Do(static cb => Activities.CrossWarStoreBuy("3", 1, cb));
        Do(static cb => Activities.CrossWarStoreBuy("3", 1, cb));
        Assert.Single(Refused);
        UICrossWarStore.Show();
        Settle();
        Assert.Equal("Sold", Text("rows/2/cant_buy_lbl"));
    }

    [Fact]
    public void Levels_that_bring_the_same_share_a_line()
    {
        // Neighbouring levels with equal points are drawn together: 1 and 2 bring 2 each, 3 and 4
        // bring 4. Level 5 stands alone and is written without a range.
        Assert.Equal("Level 1-2: 2 points each\nLevel 3-4: 4 points each\nLevel 5: 8 points each", CrossWarController.GetTaskTipsKey("4"));
        Assert.Equal("100 soldiers: 10 points", CrossWarController.GetTaskTipsKey("3"));
        Assert.Equal("", CrossWarController.GetTaskTipsKey("no such task"));
    }

    /// <summary>Moves the city into the enemies' kingdom.</summary>
    void GoToWar()
    {
        Wait(2);
        GoHome();
        Tap("CROSS_TIME");
        Assert.True(Reads("#3"));
        // The order is that of the screens: the enemy's kingdom, the button to go there, and the
        // question whether he is sure.
        foreach (var step in new[] { "k_info_2/btn_enter", "btn", "ResetBtn" })
            Tap(step);
        SeeCastle();
    }

    /// <summary>The map moves to where the city stands now.</summary>
    void SeeCastle() =>
        StepUntil(static () => UIWorldMap.isCastleShow && !Screens.IsUIActive("CloudLoadingUI"), "The world doesn't show.");

    /// <summary>
    /// Counts the deeds for the player straight on the server, inside one InTurn, so a test can
    /// have thousands of attacks without sending an army.
    /// </summary>
    void Attack(int times)
    {
        var war = Server.Actions.Group<Crownmere.Server.CrossWarActions>();
        Server.InTurn(() => war.Count(Server.Players.Take(TheLord), Deed.Attack, "", times));
    }
}
