/*
 * Plays out letters between lords on the client's own screens, against a server that the test
 * drives from its side as well. The other side of a talk comes from console commands such as
 * "letter" or from a second player brought in by Join, while the player's side is taps and typed
 * words. What a talk holds is measured by Letters, which counts bubbles in ReadPersonEmailUI, so
 * that screen must be open before it is called. Where a letter has to be found first, its row is
 * tapped by the name or title kept in the local mail data or known from the test.
 */
namespace Crownmere.Tests;

/// <summary>Lords write to each other.</summary>
public sealed class LetterJourneyTests : GameTest
{
    static ZemEmailController Mail => Game.Mails;

    [Fact]
    public void A_letter_finds_room_among_hundreds_of_gifts_and_reports()
    {
        // 300 mails go in before the letter and 300 after it, so among these 601 it is neither the
        // newest nor the oldest when its category is asked for.
        for (var i = 0; i < 300; i++)
            Server.Console.Run("mail arena");
        Server.Console.Run("letter Where do you keep all that?");
        for (var i = 0; i < 300; i++)
            Server.Console.Run("mail built");
        Assert.Contains("Where do you keep", $"{Do(static cb => Mail.GetMailInfo((int)EnumEmailType.OwnEmail, 1, cb))}");
    }

    [Fact]
    public void Two_lords_go_on_in_one_talk()
    {
        // The letter carries a url tag that is not closed and a stray [-]. The text looked for
        // below still has the tag as plain words, but no longer the [-].
        Server.Console.Run("letter Is [url='event:WORLD_BOSS']your[-] well deep?");
        GoHome();
        Tap("MAIL");
        Tap("OwnEmail");
        // Category 1 must hold exactly one talk here, or Single throws. Its preview1.key is the
        // writer's name, which is also the text of the row to tap.
        Tap(Mail.GetLocalMailData(1)!.Values.OfType<JsonTree>().Single().GetString("preview1.key"));
        Assert.True(Reads("Is [url='event:WORLD_BOSS']your well deep?"));
        Type("words", "Deep enough at K:2 X:20 Y:40");
        // One letter received and one written make 2. The answer makes it 3, then another exchange
        // makes it 5.
        Assert.Equal(2, Letters());
        Wait(100);
        StepUntil(static () => Letters() == 3, "Nobody writes back.");
        Settle();
        var talk = Mail.GetLocalMailData(1)!.Values.OfType<JsonTree>().Single();
        // The talk is put among the kept mails while its screen stays open, and writing must go on
        // in that same screen.
        Do(cb => Mail.DoCollectEmail(1, talk.GetString("id"), cb));
        Type("words", "You are among my treasures");
        Wait(100);
        StepUntil(static () => Letters() == 5, "Nobody writes back.");
        Settle();

        // What can't be sent stays in the field.
        var lord = Server.Players.Find(talk.GetString("from"))!;
        // The player's key goes onto the other lord's black list at the server, so the next letter
        // is refused there and not by the client.
        Server.InTurn(() => Server.Players.Take(lord).State.SetStringList("BlackListNew", [TheLord.Key]));
        Type("words", "And yours?");
        Assert.Equal(("letter_blocked", "And yours?"),
            (Refused[^1], Screens.GetUI("ReadPersonEmailUI")!.GetWidget<TextInput>("words").Value));

        // After a new login the talk is fetched again and opened by the lord's key and name, not
        // by a tap on its row. It must show the same 5 letters; the blocked one has left no trace.
        LogIn();
        Do(cb => Mail.GetMailInfo(1, 1, cb));
        Mail.OpenPersonEmail(lord.Key, lord.Name, "");
        Settle();
        Step();
        Assert.Equal(5, Letters());
    }

    [Fact]
    public void Whoever_has_opened_the_emoji_can_still_write_and_close_them_again()
    {
        Server.Console.Run("letter Which face do you make today?");
        GoHome();
        Tap("MAIL");
        Tap("OwnEmail");
        Tap(Mail.GetLocalMailData(1)!.Values.OfType<JsonTree>().Single().GetString("preview1.key"));
        var emoji = Screens.GetUI("ReadPersonEmailUI")!.FindDeep("ContainerBQ")!;
        // The third tap leaves the emoji open, so the words below are written while they cover
        // part of the screen's work.
        foreach (var isOpen in new[] { true, false, true })
        {
            Tap("btn_bq");
            Assert.Equal(isOpen, emoji.ActiveSelf);
        }
        Type("words", "None at all");
        Assert.Equal(2, Letters());
    }

    [Fact]
    public void The_first_letter_may_come_while_the_player_still_thinks_of_his()
    {
        var friend = Join();
        GoHome();
        // The talk is opened before a letter exists between the two, so the friend's letter has to
        // find its way into a screen that began with none.
        Mail.OpenPersonEmail(friend.Player.Key, friend.Player.Name, "");
        Settle();
        Step(1);
        friend.Do("MailAction.writeMail", "tp", 1, "fidk", Player.GetString("lord.uidk"), "title", "", "content", "Are you there?");
        Step(3);
        Settle();
        Assert.Equal(1, Letters());
        Type("words", "I am");
        Assert.Equal(2, Letters());

        // Whoever calls himself otherwise by now is found by that name.
        Server.InTurn(() => Server.Players.Take(friend.Player).State.SetString("name", "Morgana"));
        // The new name was set at the server alone, so the list is fetched again before the local
        // data is read.
        Do(cb => Mail.GetMailInfo(1, 1, cb));
        Assert.Equal("Morgana", Mail.GetLocalMailData(1)!.Values.OfType<JsonTree>().Single().GetString("preview1.key"));
    }

    [Fact]
    public void A_letter_to_all_is_answered_to_its_writer_alone()
    {
        var leader = Join();
        Server.InTurn(() => Server.Players.Take(leader.Player).Change("D", 1000));
        var owls = leader.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en")
            .GetString("group.gid");
        GrowTo(5);
        Do(cb => Actor.GetUnionController().JoinUnion(owls, cb));
        // Kind 2 names no receiver and goes to the alliance; kind 1, used above with "fidk", goes
        // to one lord.
        leader.Do("MailAction.writeMail", "tp", 2, "title", "word_MAIL", "content", "Fly tonight");
        GoHome();
        Tap("MAIL");
        Tap("OwnEmail");
        // A title is words, also when it looks like a key.
        Tap("word_MAIL");
        Assert.True(Reads("Fly tonight"));
        // Send is tapped with nothing filled in, which must end in a message and not in a letter.
        Tap("WriteEmailBtn");
        Tap("SendBtn");
        Assert.Equal("mail_function_174", Messages[^1]);
        Tap("Close");
        Tap("word_MAIL");
        Type("words", "Where to?");
        // The letter to the alliance is no bubble of the talk with its writer, so the first answer
        // counts as 1 and the second as 2.
        Assert.Equal(1, Letters());
        Type("words", "I have wings");
        Assert.Equal(2, Letters());
        // Seen from the leader's side, both answers lie in a single talk of kind 1 that bears the
        // player's name.
        var talk = leader.Do("MailAction.getMailInfo", "type", 1).GetSubJsonTree("mail")!.Values.OfType<JsonTree>()
            .Single(static mail => mail.GetInt("tp") == 1);
        Assert.Equal((0, TheLord.Name), (talk.GetInt("fn"), talk.GetString("preview1.key")));
    }

    [Fact]
    public void A_letter_is_neither_empty_nor_endless()
    {
        Server.Console.Run("neighbours");
        var neighbour = Server.Players.All.First(static lord => !lord.HasAccount);
        UIStrongestUnionWriteEmail.Show("private", neighbour.Name, neighbour.Key, "");
        Step();
        // A space and a zero-width space look empty though they are two characters. Fifteen line
        // breaks before "end" make 16 lines, one too many.
        foreach (var (text, answer) in new[] { (" \u200B", "Write something first."),
            (new string('\n', 15) + "end", "At most 15 lines, please.") })
        {
            Write(text);
            Assert.True(Reads(answer));
            Assert.True(Screens.IsUIActive("StrongestUnionWriteEmailUI"));
        }
        // 14 line breaks and 586 letters are 600 characters on exactly 15 lines, and that is still
        // accepted. The screen closes on success, while a refusal leaves it open for the next try.
        Write(new string('\n', 14) + new string('a', 586));
        Assert.False(Screens.IsUIActive("StrongestUnionWriteEmailUI"));
        Assert.Single(Do(cb => Mail.GetMailInfo(1, 1, cb))!.GetSubJsonTree("mail")!);

        void Write(string text)
        {
            Screens.GetUI("StrongestUnionWriteEmailUI")!.GetWidget<TextInput>("InputeContent").Value = text;
            Tap("SendBtn");
        }
    }

    [Fact]
    public void A_letter_with_a_blank_title_shows_its_words_in_the_list()
    {
        GrowTo(5);
        Give("D", 1000);
        Do(cb => Actor.GetUnionController().CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        GoHome();
        UIStrongestUnionWriteEmail.Show("public", "", "", "");
        Step(0.5f);
        var page = Screens.GetUI("StrongestUnionWriteEmailUI")!;
        // Two spaces are a title that isn't empty but shows nothing, so the row must fall back on
        // the content.
        page.GetWidget<TextInput>("InputeTitle").Value = "  ";
        page.GetWidget<TextInput>("InputeContent").Value = "Fly tonight";
        Tap("SendBtn");
        Tap("MAIL");
        Tap("OwnEmail");
        Assert.True(Reads("Fly tonight"));
    }

    [Fact]
    public void Words_without_a_shape_are_no_notice_and_no_word_of_the_king()
    {
        GrowTo(5);
        Give("D", 1000);
        Do(cb => Actor.GetUnionController().CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Server.Console.Run("win 100");
        GoHome();
        UIStrongestUnionEditorNotice.Show("inner");
        Write("StrongestUnionEditorNoticeUI", "InputeContentBg", "SaveBtn");
        Assert.Equal("", Do(Actor.GetUnionController().GetMyUnionInfo)!.GetString("group.inner_message"));

        UIKingdomNotice.Show(Player.GetInt("k"));
        Settle();
        Tap("Edit");
        Write("EditMessageUI", "Message", "OK");
        Assert.Equal("mail_function_174", Messages[^1]);

        void Write(string screen, string field, string button)
        {
            // The screen needs this time to open before its field can be looked up and filled.
            Settle();
            Step(0.5f);
            // U+3164 is drawn as a blank, yet Unicode counts it as a letter, so trimming white
            // space doesn't remove it.
            Screens.GetUI(screen)!.GetWidget<TextInput>(field).Value = "\u3164";
            Tap(button);
        }
    }

    /// <summary>
    /// Hidden bubbles count too. With ReadPersonEmailUI closed, GetUI has nothing to search and the
    /// call throws.
    /// </summary>
    static int Letters() => Screens.GetUI("ReadPersonEmailUI")!.GetComponentsInChildren<XLetter>(inactiveToo: true).Count();
}
