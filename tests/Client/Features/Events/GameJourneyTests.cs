/*
 * Plays the dice, the fate, the cards and the pictures of the season's theme, then the journey and
 * the puzzle of the calendar. The parts of the theme are tapped by their numbers, and the server
 * keeps its notes on the dice and the cards under the same numbers behind Theme. Where luck or a
 * secret decides, a test reads or sets those notes to know what must happen. OpenTheme leads to
 * the window, OpenPictures also gives scraps, and Reopen enters the game anew to show what
 * outlasts it.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The games of the season's theme and of the calendar.</summary>
public sealed class GameJourneyTests() : GameTest(asVeteran: true)
{
    const string Theme = "events.THEME_ACTIVITY.";

    [Fact]
    public void Dice_lead_round_the_fair()
    {
        OpenTheme();
        Tap("27");
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt(Theme + "27.c", 3));
        Tap("ten");
        Step(6);
        // Whoever has thrown ten at once still has his free throw.
        var dice = Bag.GetItemCount("DICE");
        Tap("once");
        Step(3);
        // A free throw costs no die, but the field it ends on may hold some. Those are taken off
        // again before the count is compared with the one from before.
        Assert.Equal((dice, "Throw once"), (Bag.GetItemCount("DICE") - Found("DICE"), Text("once/Label")));
        Assert.Equal(TheLord.Notes.GetInt(Theme + "27.pos"), Player.GetInt("diceParkView.pos"));
        Tap("gifts/1");
        Assert.Equal(1, Player.GetInt("diceParkView.rewardFlag.3"));
        // Whoever lacks a die for ten throws is offered that one.
        Give("DICE", 9 - Bag.GetItemCount("DICE"));
        Tap("ten");
        Assert.StartsWith("1/", Text("num"));
        Screens.CloseUI("BuyItemsUI");
        Step(1);
        // The gift for the first round was left, and what the alliance's eggs have earned.
        var mails = TheLord.Notes.GetInt("mails");
        Server.Console.Run("events THEME_ACTIVITY end");
        Wait(60);
        Assert.Equal(mails + 2, TheLord.Notes.GetInt("mails"));
        AssertInStep();

        // The position counts from 0 and the rows of the table from 1, so position 4 reads row 5.
        int Found(string item) => Server.Tables["touzi"].GetInt($"{TheLord.Notes.GetInt(Theme + "27.pos") + 1}.reward.{item}");
    }

    [Fact]
    public void Fate_speaks_once_a_day()
    {
        OpenTheme();
        Tap("28");
        Tap("throw");
        Step(2);
        Assert.False(Guide.IsNeedHandle("themeActivities.28"));
        Tap("throw");
        // The second throw of the day is refused with this message, and the dot comes back only
        // after a day.
        Assert.Equal("fate_tomorrow", Messages[^1]);
        Wait(Span.Day);
        Assert.True(Guide.IsNeedHandle("themeActivities.28"));
        Tap("throw");
        Step(2);
        Assert.False(Guide.IsNeedHandle("themeActivities.28"));
    }

    [Fact]
    public void Two_cards_alike_are_won_and_the_others_stay_secret()
    {
        OpenTheme();
        Tap("29");
        Tap("rivals/1/pick");
        Tap("deal");
        // The cards are read from the server, because the game is told nothing but zeros for those
        // still covered, as the next line checks.
        var cards = TheLord.Notes.GetIntList(Theme + "29.cards");
        Assert.All(ZemActivityController.GetPairMatchData()!.GetIntList("show"), static card => Assert.Equal(0, card));
        // The first and the last card with the value 2 make a pair that the test can open on
        // purpose.
        var (first, second) = (cards.IndexOf(2), cards.LastIndexOf(2));
        var medals = Bag.GetItemCount("HERO_MEDAL");
        Tap($"cards/{first}");
        Assert.Equal([first], ZemActivityController.GetLastOpenedIndex());
        Tap($"cards/{second}");
        // A pair pays at once and leaves no card waiting for its partner, so the list of open ones
        // is empty again.
        Assert.Equal((medals + 4, 0), (Bag.GetItemCount("HERO_MEDAL"), ZemActivityController.GetLastOpenedIndex().Count));
        // Any five of the other cards will do: after them no turn is left, whether they match or
        // not.
        foreach (var other in Enumerable.Range(0, 12).Where(card => card != first && card != second).Take(5))
            Tap($"cards/{other}");
        Assert.Equal("The game is over", Text("left"));
        Tap("again");
        Tap("rivals/0/pick");
        var diamonds = TheLord.Count("D");
        Do(Activities.ReqPairMatchActionStart);
        Assert.Equal(diamonds - 60, TheLord.Count("D"));
    }

    /// <summary>By himself or without him. All cards are alike here.</summary>
    [Fact]
    public void A_game_of_cards_that_was_paid_for_is_played_to_its_end()
    {
        OpenTheme();
        Tap("29");
        Tap("rivals/0/pick");
        Do(Activities.ReqPairMatchActionStart);
        // The reward of one pair against this rival comes from the table, so the test follows when
        // it changes. Single demands that it is just one kind of item.
        var (item, each) = ConfigManager.GetRow("pair_rival", "1").GetTree("rewards.1").Select(static one =>
            (one.Key, Convert.ToInt32(one.Value))).Single();
        // With twelve equal cards any two are a pair, so no turn can fail and the sum is known
        // beforehand.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.GetSubJsonTree(Theme + "29")!["cards"] = Enumerable.Repeat(1, 12).ToList());
        Server.Console.Run("events THEME_ACTIVITY claim");
        var before = Bag.GetItemCount(item);
        Do(cb => Activities.ReqPairMatchActionOpenCard(0, cb));
        Do(cb => Activities.ReqPairMatchActionOpenCard(1, cb));
        Assert.Equal(before + each, Bag.GetItemCount(item));
        Server.Console.Run("events THEME_ACTIVITY end");
        Wait(60);
        // Two of the twelve cards were opened, and the other ten make five pairs. The server plays
        // them at the end and sends at least that much; the letter may hold more of the same item.
        Assert.InRange(Letter("theme_left").GetInt(item), 5 * each, int.MaxValue);
    }

    [Fact]
    public void A_torn_picture_is_refused_until_it_is_whole()
    {
        OpenPictures();
        Tap("pictures/0/go");
        for (var piece = 1; piece <= 33; piece++)
            Activities.ChangePuzzleItem(piece - 1, $"torn1_{piece}");
        // Pieces 1 to 33 lie right in places 0 to 32, but 35 lies in place 33, where 34 belongs.
        // Piece 34 is the only loose one and place 34 the only free one.
        Activities.ChangePuzzleItem(33, "torn1_35");
        // Whoever ends the game and comes back finds the pieces as they lay.
        Reopen();
        Tap("loose/0");
        // The board is full now but its last two pieces are the wrong way round, so it is sent and
        // refused. The next two taps exchange them and make it whole.
        Tap("board/34");
        Assert.Equal("puzzle_wrong", Refused[^1]);
        Tap("board/33");
        Tap("board/34");
        Assert.Equal("Whole! 3 of 3 stars.", Messages[^1]);
        Tap("pictures/1/go");
        Assert.Equal("Begin", Text("pictures/1/go/Label"));
        Tap("pictures/0/ranking");
        Assert.Equal(Lord.lordName, Text("lords/view/rows/0/name"));
    }

    [Fact]
    public void Nobody_is_offered_scraps_for_a_picture_that_he_cannot_unlock_yet()
    {
        // He has too few scraps as well, so the message shows which hindrance is named first: the
        // order of the pictures.
        Given(static state => state.SetInt("bagView.item_list.PUZZLE", 1));
        OpenTheme();
        Tap("25");
        Tap("pictures/1/go");
        Assert.Equal("First put picture 1 together.", Messages[^1]);
    }

    [Fact]
    public void On_another_machine_the_pieces_of_a_picture_are_shuffled_and_the_time_goes_on()
    {
        OpenPictures();
        Tap("pictures/0/go");
        var end = Player.GetInt("interestingPuzzle.end_time");
        // Takes away what this machine had stored about the pieces. The time is kept by the server
        // and goes on.
        PlayerPrefs.Open(null);
        Reopen();
        // Two seconds are allowed for the way back into the game; a clock that began anew would
        // lie later than the old end.
        Assert.InRange(Player.GetInt("interestingPuzzle.end_time"), end - 2, end);
        Assert.Equal(35, Screens.FindUI("InterestingPuzzleUI").GetWidget<XList>("loose").count);
        Tap("giveUp");
        Tap("OK");
        // What was given up stays so.
        Reopen();
        // This button belongs to the list of pictures, so it can only be tapped if the game given
        // up doesn't open again.
        Tap("pictures/0/ranking");
    }

    [Fact]
    public void A_picture_that_was_begun_can_be_ended_while_only_prizes_wait()
    {
        OpenPictures();
        Do(static cb => Activities.PuzzlePlay("1", cb));
        Server.Console.Run("events THEME_ACTIVITY claim");
        // The answer is the pieces in their right order with a comma after each, the last one
        // included: 1,2, and so on to 35,.
        var (whole, answer) = (string.Concat(Enumerable.Range(1, 35).Select(static piece => $"{piece},")), "");
        Activities.PuzzleVerify("1", whole, (_, code) => answer = code);
        Settle();
        Assert.Equal("ok", answer);

        // Whoever still looks at the pictures when the theme is over is told so.
        Server.Console.Run("events THEME_ACTIVITY end");
        // Asked past the window, as somebody would who still has the ranking before him when the
        // theme ends.
        var reply = new OtherLord(Server, "device-1").Ask("RankingAction.PuzzleRankView", "p_id", "1");
        Assert.Contains("msg_event_end", reply.ToString());
    }

    [Fact]
    public void The_strange_journey_rewards_feats_and_the_picture_game_each_level_once()
    {
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_EXPLORE/Icon");
        Tap("ten");
        Step(6);
        Tap("feats");
        Tap("feats/0/TakeBtn");
        Assert.Equal(1, TheLord.Notes.GetInt("events.EXPLORE.reward.1"));
        Screens.ResetAllUI();

        GoHome();
        Tap("ACTIVITY");
        Tap("btn_PUZZLE/Icon");
        var diamonds = TheLord.Count("D");
        Tap("start");
        // Puts the right piece into one place after the other until the level changes, which
        // happens as soon as the picture is whole.
        for (var piece = 0; Text("level") == "Level 1"; piece++)
        {
            // The board is read again in each turn, because each exchange has moved two pieces.
            var pieces = Screens.GetUI("PuzzleUI").GetWidget<XList>("board").children.ConvertAll(static cell =>
                ZemActivityController.GetFragValue(cell.gameObject.GetWidget<Sprite>("piece").SpriteName));
            if (pieces[piece] == piece + 1)
                continue;
            // Two taps exchange the pieces: with 3, 1, 2 the first turn changes places 0 and 1 to
            // give 1, 3, 2, and the next one places 1 and 2. Places already right are never
            // touched again.
            Tap($"board/{piece}");
            Tap($"board/{pieces.IndexOf(piece + 1)}");
        }
        Assert.Equal(diamonds + 10, TheLord.Count("D"));
    }

    void OpenPictures()
    {
        Give("PUZZLE", 50);
        OpenTheme();
        Tap("25");
    }

    /// <summary>Ends the game, comes back and looks at the pictures again.</summary>
    void Reopen()
    {
        Screens.ResetAllUI();
        LogIn();
        OpenTheme();
        Tap("25");
    }

    void OpenTheme()
    {
        GoHome();
        Tap("THEME_ACTIVITY");
        Step(1);
    }
}
