/*
 * Covers the event of the hero cards: calling them for coins, collecting rewards, and passing them
 * between lords. The constructor prepares a grown lord with the event running and friends at hand,
 * and every test starts from there. Counts that would take long to earn are written into the
 * lord's notes on the server, after which a log-in or the opening of the screen brings them to the
 * client. Results are read from the player's view, the bag, the mail and the messages.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The heroes' cards: calling, collecting, and giving them to each other.</summary>
public sealed class HeroFighterTests : GameTest
{
    const string Coin = "HERO_G", View = "heroFighterView";

    public HeroFighterTests()
    {
        GrowTo(18);
        Server.Console.Run("events HERO_FIGHTER start");
        Server.Console.Run("befriend");
        // Follows the console commands, so that the client begins with the event and the friends
        // already in place.
        LogIn();
        GoHome();
    }

    /// <summary>
    /// Adds up the copies of every card, not the kinds: after Collect it gives 7 * 2 = 14. The
    /// values are converted one by one, as the tree holds them untyped.
    /// </summary>
    static int Cards => Player.GetTree(View + ".card").Values.Sum(static count => Convert.ToInt32(count));

    /// <summary>Two of each card with one star.</summary>
    void Collect()
    {
        Server.InTurn(() =>
        {
            for (var card = 1; card <= 7; card++)
                Server.Players.Take(TheLord).Notes.SetInt($"events.HERO_FIGHTER.card.{card}", 2);
        });
        // The notes were changed behind the client's back, so it logs in again to read them before
        // the screen is opened.
        LogIn();
        GoHome();
        Tap("HERO_FIGHTER");
    }

    /// <summary>Taps what another lord asks for in the chat.</summary>
    void TapWish()
    {
        // Passes over wishes whose count of owned cards ends in 0, as the player couldn't spare
        // one. A count of 10 would be passed over too, but the tests here stay far below that.
        Tap(Screens.GetUI("ChatUI")!.GetComponentsInChildren<XChatItemCardWish>()
            .First(static wish => !wish.xLabel("haveNum").Text.EndsWith('0')).xSubObject("clickArea"));
        Settle();
    }

    [Fact]
    public void Coins_call_cards_and_different_ones_bring_rewards_and_a_place()
    {
        Give(Coin, 105);
        Tap("HERO_FIGHTER");
        Tap("zhaohuanBtn");
        Tap("SummonBtn");
        Tap("SummonToggle/5");
        Tap("SummonBtn");
        // The first call took 105 - 95 = 10 coins and gave one card. The larger one is refused
        // with 95 coins left, and must change neither number.
        Assert.Equal(("no_enough_item", 95, 1), (Refused[^1], Bag.GetItemCount(Coin), Cards));

        Collect();
        Assert.True(Guide.IsNeedHandle("activityCalendar.hero_fighter.2"));
        Tap("Toggle/2");
        Tap(Screens.GetUI("HeroFightUI").GetElement("JiangLi_box").GetElement("list/view/rows/1/TakeBtn"));
        Settle();
        // The reward adds 40 coins to the 95 that were left, and its status turns to 1.
        Assert.Equal((135, 1), (Bag.GetItemCount(Coin), Player.GetInt(View + ".task.card.2.status")));
        Tap("Toggle/4");
        Assert.True(Reads(Player.GetString("name")));
    }

    [Fact]
    public void Tasks_count_and_what_was_left_comes_by_mail()
    {
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("events.HERO_FIGHTER.today.deeds.28", 2));
        Tap("HERO_FIGHTER");
        // No log-in comes between the change on the server and this line, so opening the screen
        // has to bring the new count.
        Assert.Equal(2, Player.GetInt(View + ".task.day.1.num"));
        Tap("Collect");
        Assert.Equal((20, 1), (Bag.GetItemCount(Coin), Player.GetInt(View + ".task.day.1.status")));
        // A pack is one, however many diamonds are in it.
        Buy("2");
        Assert.Equal(1, Player.GetInt(View + ".task.main.6.num"));
        // Makes a task of the day ready but leaves its reward untaken, so that the change of day
        // has something to send.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("events.HERO_FIGHTER.today.deeds.6", 200));
        Wait(Span.Day);
        Assert.Contains("fighter_day", $"{Mails()}");
        AssertInStep();

        // Coins that are there when nobody calls cards any more do so by themselves in the end.
        Server.Console.Run("events HERO_FIGHTER claim");
        Give(Coin, 200);
        // The same count brought a letter while the event was in play. Now that rewards are merely
        // claimed, the number of letters must stay as it is.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("events.HERO_FIGHTER.today.deeds.6", 200));
        var letters = Letters();
        Wait(Span.Day);
        Assert.Equal((letters, 0), (Letters(), Bag.GetItemCount(Coin)));
        Assert.InRange(Letter("fighter_left").GetInt("EXP2"), 5, 50);

        // Splitting gives one part more than there are titles. That does no harm, since the result
        // is compared only with another from the same method.
        int Letters() => $"{Mails()}".Split("fighter_day_title").Length;
    }

    [Fact]
    public void Neighbours_spare_two_cards_a_day_however_often_they_are_asked()
    {
        for (var card = 1; card <= 7; card++)
        {
            // The server hears the wish as if it came from the chat, once for each of the seven
            // cards.
            Server.InTurn(() => Server.Hear("REQ_CHAT", TheLord, JsonTree.Create("tp", 1, "content", "",
                "json", JsonTree.Create("chatType", ChatCard.HeroWish, "id", card, "titleKey", ""))));
            // Just over five minutes between wishes gives the neighbours time to answer. Seven of
            // these waits make 2,107 seconds, so the limit is tested over some 35 minutes.
            Wait(301);
        }
        Assert.Equal(2, Cards);
    }

    [Fact]
    public void Cards_go_to_friends_and_to_those_who_ask_in_the_chat()
    {
        Collect();
        Tap("Toggle/3");
        Tap("zengsongBtn");
        Assert.Equal("chooseCard", Messages[^1]);
        Tap("Card_3");
        Tap("suoyaoBtn");
        Assert.Equal("msg_code_1203", Messages[^1]);
        // Asking for a card gave just a message so far. With the applications accepted, there is a
        // friend to whom a card can go.
        Do(static cb => Friends.AgreeAllApply(cb, false));
        Tap("zengsongBtn");
        Tap("sendBtn");
        // The last one stays.
        Tap("sendBtn");
        // Of the two copies the first tap sent one, and the second is turned down with one left.
        Assert.Equal(("Maincity_135", 1), (Messages[^1], Player.GetInt(View + ".card.3")));
        Screens.CloseUI("HeroFightPresentUI");
        Step(1);
        Tap("zengsongBtn");
        Assert.Equal("Maincity_135", Messages[^1]);

        Tap("JiaoHuangToggle/2");
        Tap("Card_8");
        Tap("suoyaoBtn");
        Tap("OK");
        Assert.True(Reads("Who can spare Osric?"));
        // Puts a wish of another lord into the chat, which TapWish then answers.
        Server.Console.Run("cardwish");
        Settle();
        Step(1);
        TapWish();
        Tap("OK");
        Assert.Equal("DF_tips12", Messages[^1]);
        TapWish();
        Assert.Equal("no_enough_item", Messages[^1]);
        Wait(301);
        // Of the 14 cards one went to a friend and one to the asker in the chat, and the player's
        // own wish brought card 8: 14 - 2 + 1 = 13.
        Assert.Equal((1, 14 - 2 + 1), (Player.GetInt(View + ".card.8"), Cards));
        Screens.CloseUI("ChatUI");
        Step(1);
        Tap("jiluBtn");
        Assert.True(Reads("Osric"));
    }
}
