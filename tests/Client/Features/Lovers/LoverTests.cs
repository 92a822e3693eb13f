/*
 * Plays the lord's dealings with his lovers by tapping widgets on the client's screens, then
 * compares what the screens read with the state reached through Truth and Game. xUnit builds a new
 * instance for each case, so the constructor's growth and its clearing of pending weddings come
 * before each test body. Given and Change both set state by hand; Change is used where the client
 * is to find out later or not at all. A screen opened with Show is followed by Settle before
 * anything is tapped. CallAll is the shared way to use up the evenings.
 */
namespace Crownmere.Tests;

/// <summary>The lord wins lovers, spends evenings with them, and they learn for him.</summary>
public sealed class LoverTests : GameTest
{
    /// <summary>
    /// Lovers ends in a dot, so an id and a field complete the path, as in ladyInfo.PYList.MM1.D4.
    /// </summary>
    const string First = "MM1", Lovers = "ladyInfo.PYList.";

    public LoverTests()
    {
        GrowTo(14);
        Game.Lovers.RequestCheckNewLady(null);
        // The request has to finish before the note is removed, or its answer could still bring up
        // weddings in the middle of a test.
        Settle();
        // The weddings are over.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.Remove("new_lovers"));
        Screens.CloseUI("SearchLoverPlotUI");
        Settle();
    }

    [Fact]
    public void An_evening_with_the_first_lovers_brings_hearts_that_train_them()
    {
        GoHome();
        Tap("LoverTips");
        Tap("Lover");
        Assert.True(Reads("Rosalind"));
        Tap("RandBtn");
        Step(5);
        Tap("tap");
        // Single throws unless exactly one lover has hearts, so this also checks that one evening
        // reached one lover.
        var called = Truth.GetSubJsonTree("ladyInfo.PYList")!.Keys.Single(id => Truth.GetInt($"{Lovers}{id}.D4") > 0);
        Assert.Equal(2, Truth.GetInt("ladyInfo.CallNum"));

        // Sixty hearts make the outcome independent of what the evening brought: one training
        // takes 10, leaving 50, and moves the progress to 1/5.
        Given(state => state.SetInt($"{Lovers}{called}.D4", 60));
        GoHome();
        UILover.Show();
        Settle();
        Tap(called);
        Tap("skillBtn");
        Tap("btn");
        Assert.Equal("1/5", Text("proValue"));
        Assert.Equal("50", Text("D4/Label"));
        var buff = Player.GetFloat("update_buff." + Truth.GetSubJsonTree("update_buff")!.Keys.First(static key => key.EndsWith("_atk_a")));
        Assert.True(buff > 0);
    }

    [Fact]
    public void All_lovers_are_called_at_once_and_calls_come_back_with_time_or_a_draught()
    {
        CallAll();
        Assert.Equal("Calls: 0/300", Text("callTimes"));
        Tap("RestoreBtn");
        Tap("okBtn");
        Assert.Equal("Calls: 1/300", Text("callTimes"));
        // One call came from the draught, and two hours add two more, hence 3.
        Wait(2 * Span.Hour);
        Assert.Equal("Calls: 3/300", Text("callTimes"));
    }

    [Fact]
    public void A_draught_that_the_lord_only_seems_to_have_is_not_bought_unasked()
    {
        CallAll();
        var diamonds = TheLord.Count("D");
        // Only the state loses the draughts. The client still counts two and asks to use one, and
        // the refusal must come without any diamonds being spent.
        Change(static state => state.SetInt("bagView.item_list.LOVE_DAN", 0));
        Tap("RestoreBtn");
        Tap("okBtn");
        Assert.Equal((diamonds, Crownmere.Server.Refusal.Dearer), (TheLord.Count("D"), Assert.Single(Refused)));
    }

    /// <summary>A few receive him one after the other, many stand in a list.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(61)]
    public void Each_evening_says_how_many_hearts_it_has_brought(int evenings)
    {
        Given(state => state.SetInt("ladyInfo.CallNum", evenings));
        UILover.Show();
        Settle();
        Tap("AllBtn");
        // A long series opens RuleUI by itself; a short one has to be skipped, and its results are
        // then read from Messages if no list is open.
        if (!Screens.IsUIActive("RuleUI"))
            Tap("skipBtn");
        var told = Screens.GetUI("RuleUI")?.GetWidget<XList>("texts").Select(static text => text.gameObject.GetComponent<Label>()!.Text)
            ?? Messages;
        // Cuts the text at each plus sign, drops what precedes the first, and reads the number up
        // to a space or line break. "a +12 b" and "c +7" give 12 and 7. Any other plus sign in the
        // texts would spoil the count.
        var hearts = string.Join('\n', told).Split('+')[1..].Select(static line => int.Parse(line.Split([' ', '\n'])[0])).ToList();
        Assert.Equal(evenings, hearts.Count);
        // The sums can only agree because no lover has hearts before these evenings.
        Assert.Equal(Truth.GetSubJsonTree("ladyInfo.PYList")!.Keys.Sum(id => Truth.GetInt($"{Lovers}{id}.D4")), hearts.Sum());
    }

    [Fact]
    public void What_lovers_give_their_lord_to_take_along_shows_when_he_leaves()
    {
        Server.Chance = new Crownmere.Tests.Server.LoadedDice(0);
        UILover.Show();
        Settle();
        Tap("AllBtn");
        Step(15);
        // The reward must wait until the evening's own screen has been tapped away.
        Assert.False(Screens.IsUIActive("TaskRewardUI"));
        Tap("tap");
        Assert.True(Screens.IsUIActive("TaskRewardUI"));
    }

    [Fact]
    public void A_lover_comes_with_her_pack()
    {
        GoHome();
        Tap("LoverTips");
        Tap("Lover");
        Tap("MM8");
        Tap("findBtn");
        Pay();
        Assert.False(Screens.IsUIActive("LoveBuyUI"));
        Assert.True(Screens.IsUIActive("LoverUI") && Game.Lovers.IsMarried("MM8"));
    }

    [Fact]
    public void A_chosen_lover_comes_closer_and_may_wear_another_dress_then()
    {
        Give("D", 200);
        Give("GOLD_RING", 3);
        UILover.Show();
        Settle();
        Tap(First);
        Tap("giftBtn");
        Tap("rows/5/btn");
        Tap("use");
        Assert.Equal(10, Truth.GetInt(Lovers + First + ".D2"));
        Given(static state => state.SetInt(Lovers + First + ".D2", 29));
        // Read after the gift and the change to 29, so the difference of 39 is the price of the
        // single step from 29 to 30.
        var diamonds = Truth.GetInt64("user_info.score.D");
        UILoverDetails.Show(First);
        Settle();
        Tap("loveBtn");
        Tap("buttons/btn");
        Step(5);
        Assert.Equal((30, diamonds - 39), (Truth.GetInt(Lovers + First + ".D2"), Truth.GetInt64("user_info.score.D")));
        Tap("tap");
        Assert.True(Game.Lovers.RedDress(First));
        Tap("dressBtn");
        Tap("changeBtn");
        Assert.Equal("model_MM1_2", Truth.GetString(Lovers + First + ".SuitOn"));
        Assert.False(Game.Lovers.RedDress(First));
    }

    /// <summary>
    /// The cases fix when a press counts. A short tap trains once, on release; 0.65 seconds trains
    /// once while held, and the release adds nothing. Leaving first keeps the step already made but
    /// cancels one that waits for the release, hence 1 and 0. With 25 hearts two steps take 20, and
    /// the remaining 5 can't pay for a third.
    /// </summary>
    [Theory]
    [InlineData(25, 1.2f, 2)]
    [InlineData(900, 0.65f, 1)]
    [InlineData(900, 0.1f, 1)]
    [InlineData(900, 0.65f, 1, true)]
    [InlineData(900, 0.1f, 0, true)]
    public void Holding_the_button_trains_what_shows_as_far_as_her_hearts_last(int hearts, float seconds, int steps, bool isLeft = false)
    {
        UILover.Show();
        Settle();
        Change(state => state.SetInt(Lovers + First + ".D4", hearts));
        // Logging in again makes the client start from the hearts just set.
        LogIn();
        UILoverSkill.Show(First);
        Settle();
        var (at, _) = Reach(Elements.Find(Screens.GetUI("LoverSkillUI"), "btn")!);
        Touches.Down(0, at.X, at.Y);
        Step(seconds);
        // Back is pressed while the finger is still down, so the release meets a screen that has
        // gone.
        if (isLeft)
            PressBack();
        Touches.Up(0, at.X, at.Y);
        Settle();
        Assert.Equal((steps, hearts - 10 * steps),
            (Truth.GetInt("ladyInfo.SkillList.MM1.LS1.culture"), Truth.GetInt(Lovers + First + ".D4")));
        Assert.Equal(isLeft ? "" : $"{steps}/5", Text("proValue"));
        Assert.Empty(Refused);
    }

    [Fact]
    public void A_hero_who_takes_care_of_a_lover_fights_better_and_can_take_care_of_one_only()
    {
        GoHome();
        UILover.Show();
        Settle();
        // Leaves out the hero who serves as the lord's head.
        var hero = Game.Heroes.SortUnLockHero().Select(static hero => hero.GetString("id")).First(static id => id != Game.Lord.head);
        Given(state => state.SetInt($"heroView.had.{hero}.lv", 20));
        // Measured after the level is set, so that the 20 gained come from the care alone.
        var before = Attack();
        UILoverDetails.Show("MM2");
        Settle();
        Tap("SetGuard");
        Tap("btnOK");
        Assert.Equal(hero, Truth.GetString(Lovers + "MM2.GuardHeroID"));
        Assert.Equal(before + 20, Attack());
        // The hero already guards MM2, so asking for him again for MM3 must be refused.
        Do(then => Game.Lovers.SetGuardHero("MM3", hero, then));
        Assert.Single(Refused);

        float Attack() => Game.Heroes.GetHeroByID(hero)!.GetFloat("n_cp.attack");
    }

    [Fact]
    public void Studies_that_go_on_by_themselves_bring_power_at_once()
    {
        Given(static state => state.SetInt(Lovers + First + ".D2", 100));
        Give("GIRL_DEBRIS", 500);
        UILoverDetails.Show(First);
        Settle();
        Tap("talentBtn");
        Tap("btn_auto_change");
        Step(20);
        // Checked before the stop button is tapped: no result may be left waiting for the player
        // to accept it.
        Assert.Null(LoverTalentController.GetHeroTalentAddData(First));
        Tap("btn_stop");
        Assert.True(Game.Lovers.talent_sword(First) > 0);
    }

    [Fact]
    public void The_family_home_counts_a_lover_who_has_just_come()
    {
        GoHome();
        Tap("LoverTips");
        var before = Text("Lover/info");
        // The client isn't told of the higher building. Opening the lovers' screen has to bring
        // the newcomer, and closing it has to refresh the home's text.
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 16));
        Tap("Lover");
        Screens.CloseUI("SearchLoverPlotUI");
        Screens.CloseUI("LoverUI");
        Settle();
        Assert.NotEqual(before, Text("Lover/info"));
    }

    [Fact]
    public void All_who_have_come_since_he_last_looked_have_their_weddings()
    {
        GrowTo(20);
        UILover.Show();
        Settle();
        // He leaves the game in the middle of the first one.
        Assert.True(Screens.IsUIActive("SearchLoverPlotUI"));
        // Closing all screens and logging in again stands for quitting; the unfinished wedding
        // must come back.
        Screens.ResetAllUI();
        LogIn();
        UILover.Show();
        Settle();
        var married = new HashSet<string>();
        // The limit of 30 taps ends the loop even if a story hangs. Names are gathered before each
        // tap, since the tap may move on to the next wedding.
        for (var taps = 0; taps < 30 && Screens.IsUIActive("SearchLoverPlotUI"); taps++)
        {
            Step(1);
            married.Add(Text("weddingLab"));
            Tap(Screens.GetUI("SearchLoverPlotUI")!.GetElement("weddingInfo").ActiveSelf ? "goOn" : "tap");
        }
        Assert.Contains(married, static words => words.Contains("Zahira"));
        Assert.Contains(married, static words => words.Contains("Elowen"));
        Screens.CloseUI("LoverUI");
        Step(1);
        UILover.Show();
        Settle();
        Assert.False(Screens.IsUIActive("SearchLoverPlotUI"));
    }

    [Fact]
    public void Tokens_win_a_lover_once_there_are_enough()
    {
        Give("KEEPSAKE8", 29);
        UILover.Show();
        Settle();
        Tap("MM8");
        Tap("findBtn");
        Tap("Btn");
        Assert.False(Game.Lovers.IsMarried("MM8"));
        Give("KEEPSAKE8", 3);
        Step();
        Tap("Btn");
        Assert.True(Game.Lovers.IsMarried("MM8"));
        Assert.True(Screens.IsUIActive("SearchLoverPlotUI"));
        // The price is 30: 29 tokens fail, 29 + 3 = 32 succeed, and 2 remain.
        Assert.Equal(2, Game.Bag.GetItemCount("KEEPSAKE8"));
        AssertInStep();

        // The trader has something else every eight hours, but no more tokens of hers. Meanwhile the game stands still.
        SetsByHand("TaskView");
        var goods = new HashSet<string>();
        // Sixty visits eight hours apart cover twenty days of changing goods.
        for (var visit = 0; visit < 60; visit++)
        {
            Clock.UtcNow = Clock.UtcNow.AddHours(8);
            goods.UnionWith(JsonTree.Parse(Server.Answer("ShopAction.mysteryStoreView", TheLord, new()))!.GetSubJsonTreeList("info.list")
                .SelectMany(static good => good.GetTree("item").GetKeys()));
        }
        // Finding another lover's tokens shows that the trader does deal in them, so the absence
        // of hers means something.
        Assert.Contains("KEEPSAKE9", goods);
        Assert.DoesNotContain("KEEPSAKE8", goods);
    }

    [Fact]
    public void Who_has_won_nobody_is_told_so_and_pays_nothing()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("ladyInfo.PYList", new());
        });
        UILover.Show();
        Settle();
        Tap("RandBtn");
        Tap("AllBtn");
        // One message for each button, and all three calls are still there afterwards.
        Assert.Equal(["lover_20", "lover_20"], Messages);
        Assert.Equal(3, Game.Lovers.GetCurCall());
    }

    /// <summary>Then he has no more calls, but two draughts that bring one back.</summary>
    void CallAll()
    {
        // The draughts are given before the screen opens; the evenings themselves use none of
        // them, so both remain for the caller.
        Give("LOVE_DAN", 2);
        UILover.Show();
        Settle();
        Tap("AllBtn");
        Step(15);
        Tap("tap");
    }
}
