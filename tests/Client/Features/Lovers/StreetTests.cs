/*
 * Walks the lord through the street, the rose game, his lovers' studies and the dancer's show,
 * with LoadedDice fixing chance so that each meeting or guess is known beforehand. The constructor
 * grows the kingdom to 9 before each case; tests that need a lover call Win, which grants MM1
 * through the server's console. Her wedding then waits for a screen that shows it, and Skip taps
 * through such stories. Results are read from the screens and from the state behind them.
 */
using Crownmere.Tests.Server;

namespace Crownmere.Tests;

/// <summary>The lord walks through the lovers' street, plays for roses, and his lovers study.</summary>
public sealed class StreetTests : GameTest
{
    const string First = "ladyInfo.PYList.MM1.";

    public StreetTests() => GrowTo(9);

    [Fact]
    public void A_stranger_whom_the_lord_meets_again_and_again_joins_him()
    {
        // This value brings the same stranger on each walk, which the test needs: she joins on the
        // fourth meeting, not before.
        Server.Chance = new LoadedDice(0.2);
        GoHome();
        UILoverHome.Show();
        Settle();
        Tap("Street");
        Assert.False(Screens.GetUI("SearchLoverUI")!.GetElement("allBtn").ActiveSelf);
        for (var walk = 1; walk <= 4; walk++)
        {
            Assert.False(Game.Lovers.IsMarried("MM2"));
            Tap("onceBtn");
            Step(4);
            Assert.True(Reads("Iselin") || Reads("Lord"), "Nobody came.");
            // Only the last walk ends in a wedding. Quitting there must not lose it, so it has to
            // play again when the street is next opened.
            if (walk == 4)
            {
                // He leaves the game in the middle of the wedding.
                Screens.ResetAllUI();
                LogIn();
                UISearchLover.Show();
                Settle();
                Assert.True(Screens.IsUIActive("SearchLoverPlotUI"));
            }
            Skip();
        }
        Assert.True(Game.Lovers.IsMarried("MM2"));
        Assert.Equal(10, Game.Bag.GetItemCount("ROSES"));
        // Four of ten walks are used, and coming back into the game has taken none.
        Assert.Equal("6/10", Text("lastTime"));
    }

    [Fact]
    public void Somebody_asks_the_lord_until_he_answers_and_each_answer_counts_once()
    {
        Server.Chance = new LoadedDice(0.9999);
        UISearchLover.Show();
        Settle();
        Tap("onceBtn");
        Step(4);
        Assert.Equal("Pip the messenger", Text("NpcInfo/name"));
        // The player ends the game before he answers, and a wedding comes first.
        Screens.ResetAllUI();
        LogIn();
        // Winning a lover now puts a wedding in front of the unanswered messenger.
        Win();
        UISearchLover.Show();
        Settle();
        Assert.Equal("", Text("NpcInfo/name"));
        // Skip stops as soon as somebody's name shows, so the messenger's question is left open
        // for the tap below.
        Skip();
        Assert.Equal("Pip the messenger", Text("NpcInfo/name"));
        Tap("leftBtn");
        Assert.Equal(3, Game.Bag.GetItemCount("ROSES"));
        // Sends an answer past the screen, which no longer offers one. It must be refused and the
        // roses stay at 3.
        LoverController.RequestEventTaskReward("street_letter", "1");
        Settle();
        Assert.Single(Refused);
        Assert.Equal(3, Game.Bag.GetItemCount("ROSES"));
    }

    [Fact]
    public void All_walks_at_once_need_a_VIP_and_are_told_in_a_list()
    {
        Given(static state => state.SetInt("user_info.vip_lv", 3));
        Server.Chance = new LoadedDice(0.9999);
        UISearchLover.Show();
        Settle();
        Tap("allBtn");
        // Ten walks at three roses each make 30, and ten answers are counted.
        Assert.Equal((30, 10), (Truth.GetInt("bagView.item_list.ROSES"), Truth.GetInt("growth_stat.47")));
        Assert.True(Reads("Pip the messenger gave you"));
        Tap("Close");
        Assert.False(Screens.GetUI("SearchLoverUI")!.GetElement("onceBtn").ActiveSelf);
        // Half an hour brings back one walk.
        Wait(1800);
        Assert.Equal(1, Game.Lovers.GetCurFind());
        // Another walk comes while he asks.
        Game.Lovers.RequestFindAll();
        // The clock moves on before the request is settled, so a walk arrives while it is under
        // way. The total of 12 is the first ten, the one waiting and this late one.
        Clock.Advance(1800);
        Settle();
        Assert.Equal(12, Truth.GetInt("growth_stat.45"));
    }

    [Fact]
    public void Whoever_joins_the_lord_while_he_takes_all_walks_at_once_has_her_wedding_too()
    {
        Given(static state => state.SetInt("user_info.vip_lv", 3));
        Server.Chance = new LoadedDice(0.2);
        UISearchLover.Show();
        Settle();
        Tap("allBtn");
        Tap("Close");
        Step(3);
        Assert.True(Screens.IsUIActive("SearchLoverPlotUI"));
        Skip();
        Assert.False(Screens.IsUIActive("SearchLoverPlotUI"));
        // The wedding was seen in the street, so the lovers' screen must not play it again.
        UILover.Show();
        Settle();
        Assert.False(Screens.IsUIActive("SearchLoverPlotUI"));
    }

    [Fact]
    public void Roses_bring_the_lord_closer_to_his_lover_and_twice_as_close_when_he_finds_them()
    {
        Win();
        Give("ROSES", 7);
        UILoverDetails.Show("MM1");
        Settle();
        Tap("gameBtn");
        Server.Chance = new LoadedDice(0);
        // Five roses won at double worth bring 10, then one more brings 2, making 12. The second
        // win in a row is the one that shows x2.
        foreach (var (button, closer) in new[] { ("startBtn_5", 10), ("startBtn", 12) })
        {
            Tap(button);
            Step(4);
            Tap("cup_2");
            // Checked right after the tap: the gain is already booked while the cup's animation
            // still runs.
            Assert.Equal(closer, Truth.GetInt(First + "D2"));
            Step(0.5f);
            Assert.Equal(closer == 10 ? "" : "x2", Text("comboNum"));
            Step(3);
        }
        Server.Chance = new LoadedDice(0.9999);
        Tap("startBtn");
        Step(4);
        Tap("cup_1");
        // A wrong cup still gives the plain worth of one rose, 12 + 1 = 13, and ends the row of
        // wins. That was the last of the seven roses, so the next start only brings a message.
        Assert.Equal((13, 0), (Truth.GetInt(First + "D2"), Truth.GetInt("ladyInfo.guessWinCount")));
        Step(3);
        Tap("startBtn");
        Assert.Equal(["Rose_event_game2"], Messages.Where(static text => text.StartsWith("Rose")));
    }

    [Fact]
    public void No_more_roses_are_staked_than_bring_lovers_closer()
    {
        Win();
        var most = LoverController.GetRow("MM1").GetInt("intimacy_limit");
        // Two short of the limit, the stake of five shrinks to two: 7 - 2 = 5 roses are left. The
        // stake is measured by a rose's plain worth, not by the doubled one.
        Given(state => state.SetInt(First + "D2", most - 2));
        Give("ROSES", 7);
        UILoverDetails.Show("MM1");
        Settle();
        Tap("gameBtn");
        Tap("startBtn_5");
        Step(4);
        Tap("cup_2");
        Assert.Equal((most, 5), (Truth.GetInt(First + "D2"), Truth.GetInt("bagView.item_list.ROSES")));
    }

    [Fact]
    public void A_study_waits_for_the_player_and_many_at_once_keep_what_is_better()
    {
        Win();
        Given(static state => state.SetInt(First + "D2", 100));
        Give("GIRL_DEBRIS", 25);
        UILoverDetails.Show("MM1");
        Settle();
        Tap("talentBtn");
        Server.Chance = new LoadedDice(0.9999);
        Tap("btn_multiple_change");
        // Whoever studies with the Enter key doesn't keep what he hasn't seen.
        Keys.Press(Key.Enter);
        Settle();
        // The result of the study is still only an offer; btn_replace is what writes it to her
        // talents.
        Assert.Equal(0, Truth.GetInt(First + "talent_sword"));
        Tap("btn_replace");
        var once = Truth.GetInt(First + "talent_sword");
        Assert.True(once > 0);
        Assert.Equal($"{once}", Markup.Strip(Text("lab_sword")));
        Tap("ChangePopupList");
        Tap("Study x10");
        Tap("btn_multiple_change");
        Tap("OK");
        // Ten more studies add to the first one. If that gave 4, the result must lie between 40
        // and 48.
        Assert.InRange(Truth.GetInt(First + "talent_sword"), once * 10, once * 12);
        // Eleven studies at two each take 22 of the 25.
        Assert.Equal(3, Game.Bag.GetItemCount("GIRL_DEBRIS"));
        Assert.Contains(Truth.GetSubJsonTree("update_buff")!.Keys, static buff => buff == "10_RES_yield");
    }

    /// <summary>A study moves each talent by a twenty-fifth, and he asks for a hundred.</summary>
    [Fact]
    public void Whoever_has_learned_all_takes_nothing_more_for_it()
    {
        Win();
        Given(static state => state.SetInt(First + "D2", 100));
        Give("GIRL_USE", 200);
        UILoverDetails.Show("MM1");
        Settle();
        Tap("talentBtn");
        Assert.True(LoverTalentController.RedTalent("MM1"));
        Server.Chance = new LoadedDice(0.9999);
        // The first request should stop by itself after about 25 studies, and the second finds
        // nothing left to learn. Together they may take 25 to 27 of the 200, not two hundred.
        for (var i = 0; i < 2; i++)
            LoverTalentController.StudyLoverTalent("MM1", 1, "GIRL_USE", 4, null);
        Settle();
        Assert.InRange(Game.Bag.GetItemCount("GIRL_USE"), 173, 175);
        Assert.False(LoverTalentController.RedTalent("MM1"));
    }

    [Fact]
    public void Talents_that_lie_in_places_are_studied_as_those_of_heroes()
    {
        Win();
        Give("GIRL_DEBRIS", 12);
        Given(static state => state.SetInt64("user_info.score.D", 500));
        // The first place waits until the kingdom is some days old.
        Wait(4 * Span.Day);
        UILoverTalent.Show("MM1");
        Settle();
        Tap("rows/1/state_lock");
        Tap("OK");
        // Opening the place costs 200 of the 500 diamonds.
        Assert.Equal(300, Truth.GetInt("user_info.score.D"));
        Tap("btn_one");
        Tap("OK");
        Tap("btn_ok");
        Assert.Equal((1, 11), (Game.LoverTalents.ComprehendTimes("MM1", "1"), Game.Bag.GetItemCount("GIRL_DEBRIS")));
        Assert.Empty(Refused);
    }

    [Fact]
    public void The_dancer_in_the_city_shows_three_dresses_to_whoever_swipes_far_enough()
    {
        GoHome();
        UIMainCity.MoveToBuildIdu("girl_td", null);
        Step(12);
        // She waits for him, and no sign hangs over her.
        Tap("girl_td");
        Tap("danceBtn");
        Assert.Equal(1, Truth.GetInt("growth_stat.55"));
        for (var dance = 1; dance <= 3; dance++)
        {
            Step(5);
            // The second dance is turned down on purpose: either answer must lead on to the next
            // dress.
            Tap(dance == 2 ? "noBtn" : "goodBtn");
            Step(4);
            // No dress follows the third, so there is nothing to swipe for and the arrow must stay
            // hidden.
            if (dance == 3)
                break;
            // A swipe of 120 is too short and leaves the arrow showing; 300 is enough and takes it
            // away.
            Swipe(120);
            Assert.True(Screens.GetUI("LoverDanceUI")!.GetElement("arrow").ActiveSelf);
            Swipe(300);
            Assert.False(Screens.GetUI("LoverDanceUI")!.GetElement("arrow").ActiveSelf);
            Step(2.2f);
        }
        Assert.Equal("That was the last dance. Thank you for coming!", Text("talkLab"));
        Assert.False(Screens.GetUI("LoverDanceUI")!.GetElement("arrow").ActiveSelf);
    }

    /// <summary>Taps through a story until it is over, or until somebody asks.</summary>
    void Skip()
    {
        // Twelve taps at most, so a story that doesn't end can't hang the test. The closing Step
        // gives the last screen time to go.
        for (var i = 0; i < 12 && Screens.IsUIActive("SearchLoverPlotUI") && Text("NpcInfo/name") == ""; i++)
        {
            Step(1);
            Tap(Screens.GetUI("SearchLoverPlotUI")!.GetElement("weddingInfo").ActiveSelf ? "goOn" : "tap");
        }
        Step(3);
    }

    void Win()
    {
        Server.Console.Run("lover MM1");
        Settle();
    }

    /// <summary>
    /// Drags a finger upwards from y = 700, where smaller y is higher: 120 passes through 640 to
    /// 580. Each Step lets the game see one position before the next, so the movement isn't taken
    /// as a single jump.
    /// </summary>
    void Swipe(float up)
    {
        Touches.Down(0, 320, 700);
        Step();
        Touches.Move(0, 320, 700 - up / 2);
        Step();
        Touches.Move(0, 320, 700 - up);
        Step();
        Touches.Up(0, 320, 700 - up);
        Step();
    }
}
