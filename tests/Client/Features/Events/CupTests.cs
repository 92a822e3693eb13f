/*
 * Plays the festival's cup through its pages: guesses with balls as stakes, shots that win balls,
 * and the mail that follows the end. The constructor starts the festival before it logs in, so
 * each test begins on the festival's screen. Results of matches are not left to chance: the tests
 * call CupMatch.Draw with the server's own tables and luck, and so know beforehand which side to
 * bet on.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The festival's cup: bets, boxes and shots at the goal.</summary>
public sealed class CupTests : GameTest
{
    const string Ball = "JRDJ2026SJB", Coin = "FEAST_COIN";

    public CupTests()
    {
        GrowTo(11);
        Server.Console.Run("events FESTIVAL_ACTIVITY start");
        LogIn();
        GoHome();
        Tap("FESTIVAL_ACTIVITY");
    }

    /// <summary>
    /// Enters a stake on the number pad digit by digit, so 30 taps 3Btn, 0Btn and then SureBtn. The
    /// bet window must be open, and the number can't be negative, as there would be a button to
    /// find for the sign.
    /// </summary>
    void Type(int number)
    {
        Tap("BetNum");
        foreach (var digit in $"{number}")
            Tap($"{digit}Btn");
        Tap("SureBtn");
    }

    /// <summary>
    /// Searches the client's list again at each call, so a result that has come in since is seen.
    /// An unknown id gives null, and the test fails where it is used.
    /// </summary>
    JsonTree Match(string id) => Player.GetSubJsonTreeList("worldCupGuessView.matches").Find(match => match.GetString("id") == id)!;

    [Fact]
    public void A_right_guess_brings_coins_and_all_stakes_open_boxes()
    {
        var first = CupMatch.Draw(Server.Tables["world_cup_guess"], Server.Realm.LuckOf(0), 0)[0];
        Give(Ball, 50);
        Tap("WorldCupGuess");
        Assert.True(Guide.IsNeedHandle("worldCupGuessView.73"));
        Tap("101");
        // Match 101 can't be bet on yet. Match 73 can, but a stake without a chosen side is turned
        // down with another message.
        Assert.Equal("World_Cup_predictions_1", Messages[^1]);
        Tap("73");
        Type(30);
        Tap("DoBet");
        Assert.Equal("World_Cup_predictions_5", Messages[^1]);
        Tap(first.IsOnA ? "BetA" : "BetB");
        Tap("DoBet");
        // A right guess pays one and a half coins for a ball, so 30 balls promise 45.
        Assert.True(Reads("you get 45 feast coins"));
        Tap("OK");
        Type(99);
        // The typed 99 is cut to 10 although 20 balls are left: 30 are already on this match, and
        // 40 is as far as it goes.
        Assert.Equal("10", Text("input"));
        Tap("DoBet");
        Tap("OK");
        Assert.Equal((10, "Raise", false), (Bag.GetItemCount(Ball), Text("DoBet/Label"), Guide.IsNeedHandle("worldCupGuessView.73")));
        Screens.CloseUI("WorldCupGuessBetUI");
        Step(1);
        Tap(Screens.GetUI("FestivalActivityUI").GetElement("WorldCupGuessView").GetElement("BoxList/0/btnReward"));
        Settle();
        Assert.Equal(20, Bag.GetItemCount(Coin));

        Wait(13 * Span.Hour);
        Tap("WorldCupGuessRank");
        Assert.False(Reads("No place yet"));
        Assert.NotEqual("", Text("LblMyRank"));
        // Answers are held back for a while, so half a second after the change of tab the old rank
        // must be gone and not pass for the overall one.
        Lag = 60;
        Screens.GetUI("FestivalActivityUI").GetElement("WorldCupGuessRankView").GetWidget<UIToggleEx>("Toggle").SetTab("Overall", true);
        Step(0.5f);
        Assert.Equal("", Text("LblMyRank"));
        Lag = 0;
        Settle();
        Tap("WorldCupGuess");
        Assert.Equal((first.Winner, 1), (Match("73").GetString("winner"), Match("73").GetInt("can_claim")));
        Tap("73");
        Tap("DoBet");
        // The box gave 20 coins, and 40 balls at one and a half bring 60 more, which makes 80.
        Assert.Equal((80, "Collected", 0), (Bag.GetItemCount(Coin), Text("DoBet/Label"), Match("73").GetInt("can_claim")));
        // Whoever leaves the bracket open sees there how the next match has ended.
        Screens.CloseUI("WorldCupGuessBetUI");
        Wait(4 * Span.Hour);
        Assert.NotEqual("", Match("74").GetString("winner"));
        Assert.True(Elements.Find(Screens.GetUI("FestivalActivityUI"), "Items/74/winFlag") is { Active: true });
    }

    [Fact]
    public void Shots_bring_balls_return_with_time_and_can_be_bought()
    {
        Give("D", 100);
        var diamonds = Actor.GetMainActorController().diamond;
        Tap("WorldCupGuessShoot");
        // Each shot gets three seconds to play out before the next tap. Five use up what there is,
        // so the sixth is refused.
        for (var i = 0; i < 5; i++)
        {
            Tap("ShootLeftBtn");
            Step(3);
        }
        Assert.InRange(Bag.GetItemCount(Ball), 15, 40);
        Assert.Equal(5, Player.GetInt("easterActivityView.festival_everyday.daily_task.7"));
        Tap("ShootRightBtn");
        Assert.Equal("msg_code_1003", Messages[^1]);
        // That is what the log-in had told him, if there was no cup then.
        Player.SetInt("worldCupGuessView.times.fn", 2, false);
        Tap("More Shots");
        Tap("NumSelectBar/Add");
        Tap("NumSelectBar/Add");
        // Two hours and a second bring back one shot. The two taps on Add have made the number 3,
        // so buying gives 1 + 3 = 4.
        Wait(7201);
        Assert.Equal(1, Player.GetInt("worldCupShootView.remain"));
        Tap("BuyBtn");
        Assert.Equal((4, diamonds - 40), (Player.GetInt("worldCupShootView.remain"), Actor.GetMainActorController().diamond));
    }

    [Fact]
    public void Winners_meet_in_the_middle_and_what_was_left_comes_by_mail()
    {
        Give(Ball, 40);
        Tap("WorldCupGuess");
        var cells = Screens.GetUI("FestivalActivityUI").GetElement("Items");
        // The two halves mirror each other: 74 at (-840, 560) and 87 at (840, -560) differ only in
        // their signs, and later matches lie nearer to x = 0.
        foreach (var (match, x, y) in (ReadOnlySpan<(string, float, float)>)
            [("74", -840, 560), ("87", 840, -560), ("89", -630, 480), ("101", -90, 0), ("103", 0, -270), ("104", 0, 230)])
            Assert.Equal((x, y), (cells.Find(match)!.LocalPosition.X, cells.Find(match)!.LocalPosition.Y));
        var first = CupMatch.Draw(Server.Tables["world_cup_guess"], Server.Realm.LuckOf(0), 0)[0];
        // Stakes all 40 balls on the side that will win, and nobody collects the coins before the
        // prize time.
        Do(cb => WorldCup.WorldCupGuessBet("73", first.IsOnA ? "a" : "b", 40, cb));
        Wait(Player.GetInt("easterActivityView.times.prize_time") - Now);
        Assert.Equal((0, 0), (Bag.GetItemCount(Ball), Bag.GetItemCount("FEAST_COIN")));
        Assert.Contains("cup_left", $"{Mails()}");
        // The bet was right and never paid out; its coins have bought something.
        Assert.Equal(1, Letter("festival_left").GetInt("CALL_SEAL"));
    }
}
