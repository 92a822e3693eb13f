/*
 * Plays through the chat on the real screens: talking, links, drafts, bans, blocking, alliances,
 * golden eggs and the news that run across the screen. Other voices come from console commands on
 * the server, and the tests step on until the client has caught up before they read the screen.
 * Type enters words and sends them, while Keys.Type leaves them in the field as a draft. State
 * that outlives a window, such as the chosen channel, is checked by closing and opening the chat
 * again.
 */
namespace Crownmere.Tests;

/// <summary>The chat as players use it, from the main screen.</summary>
public sealed class ChatScreenTests : GameTest
{
    /// <summary>
    /// Looks up the screen anew at each use, so the chat must be open.
    /// </summary>
    static XBubbleList List => Screens.GetUI(UIChat.Name)!.GetWidget<XBubbleList>("list");

    [Fact]
    public void A_lord_talks_and_a_place_in_his_words_leads_to_the_map()
    {
        Server.Console.Run("chat Who is there?");
        GoHome();
        Tap("chat_area");
        Assert.True(Reads("Who is there?"));
        Wait(120);
        // The age of a line has to change while the chat stays open, so the screen gets some time
        // to renew it.
        Step(5);
        Assert.True(Reads("2 min ago"));
        Type("words", "K:1 X:250 Y:250");
        Tap("btn_bq");
        Tap("favourites/3");
        var field = Screens.GetUI(UIChat.Name)!.GetWidget<TextInput>("words");
        Assert.Equal("{e4}", field.Value);
        Assert.True(field.IsSelected);
        // The four characters of an emoji go with one press, as though they were a single one.
        Keys.Press(Key.Backspace);
        Step();
        Assert.Equal("", field.Value);

        Tap("K:1 X:250 Y:250");
        StepUntil(static () => Screens.IsUIActive("WorldMapUI"), "The map doesn't open.");
    }

    [Fact]
    public void The_home_that_a_neighbour_names_leads_to_the_map()
    {
        // Neighbours are left with a single line to say, so whatever they say names a home.
        Server.Tables["talk"].SetStringList("kingdom.lines", ["<home>"]);
        GoHome();
        Wait(2);
        Tap("chat_area");
        // The stored line holds markup for the link, but the screen shows it without. Stripped, it
        // is the text that can be found and tapped.
        Tap(Markup.Strip(Game.Chat.GetChatList(ChatType.World)[^1].GetString("content")));
        StepUntil(static () => Screens.IsUIActive("WorldMapUI"), "The map doesn't open.");
    }

    [Fact]
    public void Whoever_looks_something_up_finds_his_words_again()
    {
        GoHome();
        Tap("chat_area");
        Tap("words");
        // The words are only typed and not sent, so closing the chat could lose them.
        Keys.Type("As I was saying");
        Step();
        Tap("Close");
        Tap("chat_area");
        Assert.Equal("As I was saying", Screens.GetUI(UIChat.Name)!.GetWidget<TextInput>("words").Value);
    }

    [Fact]
    public void A_long_press_offers_to_copy_a_line()
    {
        Server.Console.Run("chat Who is there?");
        GoHome();
        Tap("chat_area");
        // Labels have positions on the desktop, while touches are given in the window, so the
        // place is converted first.
        var line = Desktop.ToWindow(Screens.GetUI(UIChat.Name)!.GetComponentsInChildren<Label>()
            .First(static label => label.Text == "Who is there?").gameObject.Position);
        Touches.Down(0, line.X + 5, line.Y + 5);
        Step();
        // The clock moves on while the finger is down and stays where it is, which makes this a
        // long press and not a tap.
        Clock.UtcNow = Clock.UtcNow.AddSeconds(3);
        Step();
        Touches.Up(0, line.X + 5, line.Y + 5);
        Step(0.5f);
        Tap("btnCopy");
        Assert.Equal("Who is there?", Keys.ReadClipboard());
    }

    /// <summary>A number in brackets looks like a colour, and emoji of the device never get into the field.</summary>
    [Fact]
    public void What_stands_in_the_field_is_what_all_others_read()
    {
        GoHome();
        Tap("chat_area");
        // The [u] is never closed and must still be read as it was typed, not swallowed as markup.
        Type("words", "[500000] wood for [u]Ann\U0001F600");
        Assert.True(Reads("[500000] wood for [u]Ann"));
    }

    [Fact]
    public void Whoever_is_banned_sees_how_long()
    {
        GoHome();
        Tap("chat_area");
        Tap("words");
        Keys.Type("What I wanted to say");
        Server.Console.Run("mute 5");
        Settle();
        // The ban lasts five seconds. One of them may pass before the screen is read, so four is
        // accepted as well.
        Assert.Matches("00:0[45]", Text("lab_forbid"));
        Tap("words_area/btn");
        Assert.False(Screens.GetUI(UIChat.Name)!.GetElement("words").Active);
        // Seven seconds outlast the ban. The field has to come back by itself, with the draft that
        // was begun before.
        Step(7);
        Assert.True(Screens.GetUI(UIChat.Name)!.GetElement("words").Active);
        Assert.Equal("What I wanted to say", Screens.GetUI(UIChat.Name)!.GetWidget<TextInput>("words").Value);
    }

    [Fact]
    public void Old_lines_come_in_turn_and_new_ones_dont_disturb_who_reads_them()
    {
        for (var i = 0; i < 45; i++)
            Server.Console.Run($"chat line {i}");
        GoHome();
        Tap("chat_area");
        Step(1.5f);
        // All 45 lines must be there in the order in which they were said. Rows of another kind,
        // without XChatItemWords, are left out of the comparison.
        Assert.Equal(Enumerable.Range(0, 45).Select(static i => $"line {i}"),
            List.Lines.Where(static line => line.GetComponent<XChatItemWords>() is not null)
                .Select(static line => line.GetWidget<Label>("content").Text));

        var view = List.gameObject.GetComponentInParent<ScrollView>()!;
        // Scrolls away from the newest line. News must then only be announced by a button, which
        // leads back to the end when tapped.
        view.MoveRelative(new(0, -900, 0));
        Server.Console.Run("chat news");
        Settle();
        Assert.True(List.ReadsOlder);
        Tap("New lines: 1");
        Assert.False(List.ReadsOlder);
    }

    [Fact]
    public void A_blocked_lord_is_heard_no_more()
    {
        Server.Console.Run("chat Your walls are ugly");
        GoHome();
        Tap("chat_area");
        Tap("btn_report");
        Tap("Report");
        // The first tap on Report comes before a reason is chosen, so it only brings up a message.
        // The report reaches the log after Insults is picked.
        Assert.Equal("msg_report_raison", Messages[^1]);
        Tap("Insults");
        Tap("Report");
        Assert.Contains(Log, static line => line.Contains("Your walls are ugly"));

        Tap("LordHeadNew");
        Tap("Block");
        Tap("OK");
        Step(0.6f);
        Assert.False(Reads("Your walls are ugly"));
        Tap("Close");
        Assert.False(Reads("Your walls are ugly"));
    }

    /// <summary>
    /// The alliance can be lost while the chat is open or while it is closed. Either way the
    /// channel must fall back to the kingdom and the draft must go, or the next tap would tell
    /// everyone what was meant for allies.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Words_that_were_begun_for_allies_are_not_said_to_all(bool isOpen)
    {
        GrowTo(5);
        Do(static cb => Actor.GetUnionController().JoinUnion("101", cb));
        GoHome();
        Tap("chat_area");
        Tap("Alliance");
        Tap("words");
        Keys.Type("Between us");
        Step();
        if (!isOpen)
            Tap("Close");
        Do(static cb => Actor.GetUnionController().QuitUnion(cb, 0));
        if (!isOpen)
            Tap("chat_area");
        Assert.Equal((ChatType.World, ""),
            (Actor.GetChatController().chat_channel, Screens.GetUI(UIChat.Name)!.GetWidget<TextInput>("words").Value));
    }

    [Fact]
    public void Whoever_read_his_allies_and_has_none_any_more_reads_his_kingdom()
    {
        // The channel is still that of an alliance, though the lord is in none. The main screen
        // must fall back to the kingdom.
        Game.Chat.chat_channel = ChatType.Union;
        GoHome();
        Server.Console.Run("chat Bread is cheap today");
        Settle();
        Step(0.1f);
        Assert.EndsWith("Bread is cheap today", Text("lbl234"));
    }

    [Fact]
    public void What_was_said_among_allies_counts_once_for_whoever_comes_back_to_them()
    {
        GrowTo(5);
        for (var times = 0; times < 2; times++)
        {
            Do(static cb => Actor.GetUnionController().JoinUnion("101", cb));
            // The line is said in the first round only. In the second it must come back with the
            // alliance, and it must not be counted again.
            if (times == 0)
            {
                Wait(1);
                Do(static _ => Game.Chat.SendChat(ChatType.Union, "Well met"));
            }
            Assert.Contains(Game.Chat.GetChatList(ChatType.Union), static line => line.GetString("content") == "Well met");
            AssertInStep();
            Do(static cb => Actor.GetUnionController().QuitUnion(cb, 0));
        }
    }

    [Fact]
    public void A_golden_egg_is_shared_with_allies()
    {
        GrowTo(5);
        Do(static cb => Actor.GetUnionController().JoinUnion("101", cb));
        Give("D_EGG", 1);
        GoHome();
        Tap("chat_area");
        Tap("Alliance");
        Tap("btnGoldenEgg");
        Tap("rows/0");
        Tap("OK");
        AssertInStep();
        Assert.Equal("0/10", Text("lblCount"));
        Tap("A golden egg waits");
        // Pretends on the client that five eggs were opened today. The tap is then refused with a
        // message, and with the count back at 0 the same egg opens.
        Player.gold_egg_num("D_EGG", 5);
        Tap("Open");
        Assert.Equal("wold_Diamond_GoldenEgg_2", Messages[^1]);
        Player.gold_egg_num("D_EGG", 0);
        Tap("Open");
        Assert.True(Reads("Opened 1/10"));
    }

    [Fact]
    public void A_lord_has_his_share_of_his_allies_eggs_as_often_as_a_day_allows()
    {
        GrowTo(5);
        Do(static cb => Actor.GetUnionController().JoinUnion("101", cb));
        GoHome();
        Tap("chat_area");
        Tap("Alliance");
        var diamonds = TheLord.Count("D");
        for (var opened = 1; opened <= 5; opened++)
        {
            Server.Console.Run("egg");
            Settle();
            Tap(Cards()[^1].GetElement("texBg"));
            Step(0.5f);
            Tap("BtnOpen");
            // Only what this egg brought: 100 diamonds before and 103 after would give 3. The next
            // line moves the mark to 103, so the following round starts from there.
            var share = TheLord.Count("D") - diamonds;
            diamonds += share;
            Assert.Equal(("Opened 1/10", $"{share}", "egg_card_empty"),
                (Text("LabCount"), Text("rows/0/LabValue"), Cards()[^1].GetWidget<Sprite>("texBg").SpriteName));
            Tap("Close");
        }
        Server.Console.Run("egg");
        Settle();
        Tap(Cards()[^1].GetElement("texBg"));
        Step(0.5f);
        Tap("BtnOpen");
        // The sixth egg is refused, and the lord has as many diamonds as after the fifth.
        Assert.Equal(("wold_Diamond_GoldenEgg_2", diamonds), (Messages[^1], TheLord.Count("D")));
        // The page of eggs stays open over midnight.
        UIGoldenEggRecive.ShowUI();
        Settle();
        Assert.Equal("5/5", Markup.Strip(Text("hangupTime/time")));
        // The seconds that are left of the day, so that the waits below lead past midnight.
        var evening = TimeMgr.instance.GetNextDayStartTimeStamp() - Now;
        Time.Rest(evening);
        Wait(evening);
        Step(2);
        Settle();
        // The page was not opened again, so it must have noticed the new day by itself.
        Assert.Equal("0/5", Markup.Strip(Text("hangupTime/time")));
        AssertInStep();

        static List<GameObject> Cards() => [.. List.Lines.Where(static line => line.GetComponent<XChatItemGoldenEgg>() is not null)];
    }

    [Fact]
    public void News_run_across_the_screen_even_when_the_chat_is_spared()
    {
        GoHome();
        Wait(3);
        // In an empty chat the check for missing notices would pass without proving anything, so
        // somebody must have talked.
        Assert.True(Game.Chat.GetChatList(ChatType.World).Count > 4, "Nobody has talked before.");
        Tap("chat_area");
        Tap("btnSet");
        Tap("Other news");
        PressBack();
        Server.Console.Run("herald 1 str Isolde str Perrin k 1 x 250 y 250");
        Settle();
        Assert.DoesNotContain(Game.Chat.GetChatList(ChatType.World), static line => line.GetBool("isSystem"));
        // The news are held back while a window is open, not dropped: they appear once the player
        // is back on the main screen.
        Assert.False(Reads("Isolde has beaten"), "The news lie over a window.");
        PressBack();
        Step(1);
        Assert.True(Reads("Isolde has beaten"));
    }

    [Fact]
    public void News_that_run_across_the_screen_lead_to_what_they_tell_of()
    {
        GoHome();
        Server.Console.Run("herald 10");
        Settle();
        var strip = Screens.GetUI("HorseRaceLampUI")!;
        var place = strip.GetElement("HorseRaceLampMask").Position;
        // The text runs past a fixed spot. The test waits until a link lies under it and touches
        // there without another step, as the link would move on.
        StepUntil(() => strip.GetWidget<Label>("m_Txt").LinkAt(place) is not null, "The link doesn't come by.");
        var at = Desktop.ToWindow(place);
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Settle();
        Step(1);
        Assert.True(Screens.IsUIActive("MonsterInvadeUI"));
    }
}
