/*
 * Plays the war for realm 91 and the reign that follows it: marching on a fortress, collecting
 * points, giving titles to kingdoms, and spending what was earned. The console's "empire start",
 * "empire end" and "realm 91" move the war along, while other tests wait for the times that
 * WorldController gives. Results are read from the screens and also from Player, Truth and
 * TheLord.Count. OpenTitles makes the player emperor and ends at the page of titles for kingdom 2,
 * where the tests about his rule begin.
 */
namespace Crownmere.Tests;

/// <summary>The war for the empire: the way there, its places, what it brings, and the titles that the emperor gives.</summary>
public sealed class EmpireTests() : GameTest(asVeteran: true)
{
    const int Empire = 91;

    const string Weakest = "304";

    /// <summary>
    /// Asked for at each use and not kept in a field, so a test that logs in again doesn't go on
    /// with an old controller.
    /// </summary>
    static WorldController World => Actor.GetWorldController();

    [Fact]
    public void A_lord_goes_to_the_empire_takes_a_fortress_and_is_rewarded_after_the_war()
    {
        GoHome();
        var home = Player.GetInt("k");
        Tap("CROSS_EMPIRE");
        Tap("The War");
        Tap("way");
        StepUntil(static () => UIWorldMap.isCastleShow && !Screens.IsUIActive("CloudLoadingUI"), "The empire doesn't show.");
        // The city needs an empty cell to move to, so the first free one around this point is
        // taken. First throws if the ring has none.
        var (x, y) = MapCells.Ring(180, 690, 9).First(static cell => IsFree(Empire, cell));
        UIMapBlockInfo.Show(Empire, x, y);
        Settle();
        Tap("TransferBtn");
        Tap("ResetBtn");
        Step(2);
        Settle();
        // He stands in the empire now, but the kingdom that counts as his home must still be the
        // old one.
        Assert.Equal((Empire, x, y, home), (Player.GetInt("k"), Player.GetInt("x"), Player.GetInt("y"), World.GetHomeKid()));

        GoTo(Weakest);
        SendArmy("AttachBtn", withHeroes: true);
        // Waits until the last of his marches has arrived, and one second more.
        Wait(World.marchQueueList.Max(static march => march.GetInt("eTime")) - Now + 1);
        Wait(900);
        GoTo(Weakest);
        Tap("DetailBtn");
        Assert.Contains(Actor.GetMainActorController().lordName, Text("Name"));
        Tap("BtnRank");
        Assert.NotEqual("No place yet", Text("MyRankingNo"));
        Screens.CloseUI("EmpireRankUI");
        Screens.CloseUI("EmpireWonderDetailUI");

        UIEmpireScoreReward.Show();
        Settle();
        // While the war is on the reward can't be taken yet. The same button pays out at the end
        // of this test.
        Tap("TakeBtn");
        Assert.Equal("empire_war_on", Messages[^1]);
        Screens.CloseUI("EmpireScoreRewardUI");
        Assert.Equal("", Server.Console.Run($"realm {Empire}"));
        Step(2);
        Settle();
        Assert.NotEqual(Empire, Player.GetInt("k"));
        // Marches that were under way in the empire must not outlive it on his map.
        Assert.Empty(World.marchQueueList);
        // Counted before he opens his mail and takes the reward, as the value that the last
        // comparison needs.
        var exploit = TheLord.Count("EMPIRE_EXPLOIT");
        GoHome();
        Tap("MAIL");
        Tap("SystemEmail");
        Assert.True(Reads("A Great Commander"));
        Tap("Rewards for Your Points");
        UIEmpireWar.Show();
        Settle();
        Assert.True(Screens.GetUI("EmpireWarUI")!.GetElement("BtnScore/Point").Active);
        Tap("BtnScore");
        Tap("TakeBtn");
        Assert.True(TheLord.Count("EMPIRE_EXPLOIT") > exploit);
        Assert.False(Screens.GetUI("EmpireWarUI")!.GetElement("BtnScore/Point").ActiveSelf);
    }

    [Fact]
    public void An_emperor_gives_titles_and_takes_them_back_and_each_kingdom_has_only_one()
    {
        // Read before the title is given, so that the test can see his own kingdom gain from it.
        var speed = Truth.GetFloat("update_buff.10_RES_yield");
        OpenTitles();
        Tap("Give");
        Assert.Equal("clan_power30", Messages[^1]);
        Assert.Equal("2", Player.GetString("serverTitleView.titles.1.kid"));
        Assert.True(Truth.GetFloat("update_buff.10_RES_yield") > speed);
        // Kingdom 2 has a title by now, so giving it a second one must be refused.
        Tap("Give");
        Assert.Equal("msg_assigned_kingdom", Messages[^1]);
        Tap("Take back");
        Tap("OK");
        Assert.Equal("clan_power31", Messages[^1]);
        Assert.True(Player.GetInt("serverTitleView.titles.1.cd") > Now);
    }

    /// <summary>A question that is still open goes too. Whoever wins that war as well doesn't take back what he has given.</summary>
    [Fact]
    public void Before_the_next_war_an_emperor_rules_no_more()
    {
        OpenTitles();
        Tap("Give");
        Tap("Take back");
        Assert.True(Screens.IsUIActive("MessageBox"));
        // The question whether to take the title back is still unanswered when the time before the
        // next war begins, and both it and the button must go.
        Wait(World.GetEmpirePreTime() - Now + 1);
        Assert.Equal((false, false), (Reads("Take back"), Screens.IsUIActive("MessageBox")));
        Server.Console.Run("empire start");
        Server.Console.Run("empire end");
        Settle();
        Assert.Equal("2", Do(ZemActivityController.EmpireTitleView)!.GetString("titles.1.kid"));
    }

    [Fact]
    public void An_emperor_without_an_alliance_loses_the_next_war()
    {
        OpenTitles();
        // He has to lead the alliance before he can dissolve it.
        Server.Console.Run("post 9");
        Settle();
        Do(Game.Alliance.DissolveUnion);
        // The end of his alliance doesn't cost him the throne at once. Only the end of the next
        // war does.
        Assert.True(Reads("Give"));
        Wait(World.GetEmpireEndTime() - Now + 1);
        Assert.False(Reads("Give"));
    }

    [Fact]
    public void Emperors_are_admired_once_and_stores_sell_no_more_than_they_say()
    {
        GoHome();
        Server.Console.Run("empire end");
        Settle();
        UIEmpireAdmire.Show("1");
        Settle();
        Tap("first/AdmireBtn");
        Assert.Equal("Admired: 1", Text("first/admirers/AdmireTimes"));
        // One admiration is all he has, so the button of the second emperor goes as well, though
        // he only used the first.
        Assert.False(Screens.GetUI("EmpireAdmireUI")!.GetElement("second/AdmireBtn").Active);
        Screens.CloseUI("EmpireAdmireUI");

        UIEmpireStore.Show();
        Settle();
        var exploit = TheLord.Count("EMPIRE_EXPLOIT");
        Tap("buy_btn");
        // Takes as many as the store allows at once, which costs 900 and leaves the goods sold
        // out.
        Tap("All");
        Tap("use");
        Assert.Equal(exploit - 900, TheLord.Count("EMPIRE_EXPLOIT"));
        Assert.Equal("Sold", Text("cant_buy_lbl"));
    }

    [Fact]
    public void Points_count_until_the_war_ends_and_what_they_brought_becomes_goods_before_the_next_one()
    {
        GoHome();
        Wait(World.GetEmpireEndTime() - Now - 5);
        var exploit = TheLord.Count("EMPIRE_EXPLOIT");
        // He holds the capital, and the last seconds pass while he looks.
        UIEmpireScoreReward.Show();
        Settle();
        // The war has five seconds left when he opens the page, so these ten steps carry him over
        // its end.
        Step(10);
        Tap("TakeBtn");
        Assert.True(TheLord.Count("EMPIRE_EXPLOIT") > exploit);
        Screens.CloseUI("EmpireScoreRewardUI");

        Wait(World.GetEmpirePreTime() - Now - 15);
        UIEmpireStore.Show();
        Settle();
        // Some of what he earned must still be there 15 seconds before the change, or its going
        // would prove nothing.
        Assert.NotEqual("0", Text("label_cur_num"));
        // Whatever else comes in that second draws the page anew, and it asks for what is left all the same.
        StepUntil(static () =>
        {
            Screens.ShowAllAnew();
            return Text("label_cur_num") == "0";
        }, "What he had stays.");
        Settle();
        var goods = Letter("empire_left");
        Assert.True(goods.GetInt("CHEST4") > 0 && goods.GetInt("EMPIRE_IMMIGRANT") == 1, $"{goods}");
        Assert.Equal((0, 0), (TheLord.Count("EMPIRE_EXPLOIT"), TheLord.Count("EMPIRE_MEDAL")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_alliance_that_ends_changes_nobodys_points(bool isAfterTheWar)
    {
        GoHome();
        Server.Console.Run("post 9");
        Wait(isAfterTheWar ? World.GetEmpireEndTime() - Now + Span.Hour : Span.Day);
        var points = Points();
        // A large score makes a loss plain to see. In the hour afterwards it may grow by 20 at
        // most, from 150000 to 150020 for example, but never shrink.
        Assert.True(points > 100000, $"{points}");
        Do(Game.Alliance.DissolveUnion);
        Wait(Span.Hour);
        Assert.InRange(Points(), points, points + 20);

        long Points() => Do(ZemActivityController.EmpireStageRewardView)!.GetInt64("score");
    }

    [Fact]
    public void A_new_emperor_rules_after_each_war_also_when_nobody_was_there()
    {
        GoHome();
        // The waits add up, so he returns after 6, 34 and 104 days, and each time the record must
        // have grown.
        foreach (var days in (int[])[6, 28, 70])
        {
            var reigns = Reigns();
            Wait(days * Span.Day);
            LogIn();
            GoHome();
            Assert.True(Reigns() > reigns);
        }
        AssertInStep();

        // Counts the rows of the record of emperors as the screen shows it, opened anew at each
        // call.
        int Reigns()
        {
            UIEmperorRecord.Show("1");
            Settle();
            return Screens.GetUI("EmperorRecordUI")!.GetWidget<XList>("list").count;
        }
    }

    /// <summary>Lets the player become emperor, and opens the titles that he gives to kingdoms.</summary>
    void OpenTitles()
    {
        GoHome();
        // Ends the war in his favour, which makes him emperor. It has to come before the world map
        // opens, because only an emperor finds Give among the titles.
        Server.Console.Run("empire end");
        Settle();
        UIEarthWorld.Show();
        Settle();
        Screens.GetUI("EarthWorldUI")!.GetComponent<UIEarthWorld>()!.EnterKingdom(2);
        Settle();
        Tap("TitleBtn");
    }
}
