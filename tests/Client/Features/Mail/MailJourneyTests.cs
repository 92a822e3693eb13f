/*
 * Follows a player through the post: the number on the main screen, the list of a category, the
 * open mail and the buttons for many mails at once. OpenPost goes from the main screen to the
 * system mails and checks the number on the way, so mails made by console commands must be there
 * before it is called. Rows and Row then look into the open EmailUI. What the taps have done is
 * compared with the local model, with the player's goods and with what the server answers.
 */
namespace Crownmere.Tests;

/// <summary>The post as a player uses it, from the main screen on.</summary>
public sealed class MailJourneyTests : GameTest
{
    static ZemEmailController Mail => Game.Mails;

    static XScrollList Rows => Screens.GetUI("EmailUI")!.GetWidget<XScrollList>("list");

    [Fact]
    public void A_gift_is_taken()
    {
        OpenPost("2");
        Tap("Welcome, My Liege");
        // A mail whose gift is still waiting can't be removed: a message comes instead, and the
        // mail stays so that the gift can be taken below.
        Tap("RemoveEmailBtn");
        Assert.Contains("mail_function_385", Messages);
        var gold = City.SelfRes.GetInt("G");
        Tap("TakeBtn");
        Assert.Equal(gold + 5000, City.SelfRes.GetInt("G"));
        Assert.Equal((1, "Collected"), (Mail.mailRedNum, Text("TakeBtn/Label")));
        Tap("RemoveEmailBtn");
        Assert.Equal(1, Rows.totalCount);
        AssertInStep();

        // A new login shows that the server also knows one mail as removed and one as still
        // unread.
        LogIn();
        Assert.Equal(1, Mail.mailRedNum);
        Assert.Single(Do(cb => Mail.GetMailInfo(0, 1, cb))!.GetSubJsonTree("mail")!);
    }

    [Fact]
    public void A_full_box_is_tidied_up()
    {
        // These three join the two mails a new player already has, which makes the 5 that OpenPost
        // expects.
        foreach (var name in new[] { "arena", "cured", "staff" })
            Server.Console.Run("mail " + name);
        OpenPost("5");
        Tap("AllSelectIcon");
        // The three values stand for select all, take all and remove all. With unread mails and
        // gifts among the chosen, removal stays disabled.
        Assert.Equal((true, true, false), State());
        Tap("AllGift");
        Assert.DoesNotContain("mail_itemNeedDesc5", Messages);
        // What was won flies over the list.
        Step(3);
        // One mail, of kind 1004, keeps its gift when the others are taken together, and it is
        // also the one still counted as unread.
        var left = Mail.GetLocalMailData(0)!.Values.OfType<JsonTree>().Where(static mail => mail.GetInt("reward_fn") == 1);
        Assert.Equal((1, 1004), (Mail.mailRedNum, Assert.Single(left).GetInt("tp")));

        Tap("Arena");
        Tap("CollectEmailBtn");
        Tap("Close");
        // Keeping the arena mail moves it out of this list, so 5 rows become 4. Removing the read
        // hospital mail then makes 3.
        Assert.Equal(4, Rows.totalCount);
        Tap("Field Hospital");
        Tap("Close");
        Tap(Row("Field Hospital").GetElement("Check"));
        Assert.Equal((false, false, true), State());
        Tap("AllRemoave");
        Assert.Equal(3, Rows.totalCount);

        Tap("Close");
        Tap("CollectEmail");
        Tap(Row("Arena").GetElement("Check"));
        // Among the kept mails the row is still there after this tap and the Close that follows.
        // It goes when its own CollectBtn is tapped, and the mail is then back in category 0 as
        // kind 87.
        Tap("AllRemoave");
        Assert.Equal(1, Rows.totalCount);
        Tap("Close");
        Tap(Row("Arena").GetElement("CollectBtn"));
        Settle();
        Step(0.5f);
        Assert.Equal(0, Rows.totalCount);
        Assert.Contains(Do(cb => Mail.GetMailTypeAllData(0, cb, true))!.Values.OfType<JsonTree>(), static mail => mail.GetInt("tp") == 87);
        AssertInStep();

        static (bool, bool, bool) State() => (IsEnabled("AllSelect"), IsEnabled("AllGift"), IsEnabled("AllRemoave"));

        static bool IsEnabled(string button) => Screens.GetUI("EmailUI")!.GetWidget<Button>(button).IsEnabled;
    }

    [Fact]
    public void A_mail_shows_as_soon_as_it_arrives()
    {
        OpenPost("2");
        // The tick is set before the new mail arrives, so it has to stay with its mail when the
        // rows are laid out again and must not pass to the newcomer.
        Tap(Row("Welcome, My Liege").GetElement("Check"));
        Server.Console.Run("mail arena");
        Step(3);
        Settle();
        Assert.Equal(3, Rows.totalCount);
        Assert.True(Row("Welcome, My Liege").GetElement("Checkmark").ActiveSelf);
        Assert.False(Row("Arena").GetElement("Checkmark").ActiveSelf);

        // To keep a mail isn't to forget which others were chosen.
        Tap(Row("Arena").GetElement("CollectBtn"));
        Step(0.5f);
        Assert.Equal(2, Rows.totalCount);
        Assert.True(Row("Welcome, My Liege").GetElement("Checkmark").ActiveSelf);
    }

    [Fact]
    public void Hunts_arrive_while_their_page_is_open()
    {
        for (var hunt = 0; hunt < 9; hunt++)
            Server.Console.Run("mail hunt");
        GoHome();
        Tap("MAIL");
        Tap("BattleEmail");
        // Hunts share one row, so the first row opens the page that lists all nine.
        Tap(Rows[0].gameObject);
        Settle();
        var list = Screens.GetUI("MonsterCombineEmailUI")!.GetWidget<XScrollList>("List");
        var view = list.gameObject.GetComponentInParent<ScrollView>()!;
        view.ScrollBy(Key.Down);
        // Remembered after scrolling; the tenth hunt must be added without moving the view.
        var place = view.gameObject.LocalPosition;
        Server.Console.Run("mail hunt");
        Step(3);
        Settle();
        Step();
        // He sees it, so it is no news any more, and he goes on to read where he was.
        Assert.Equal((10, 0), (list.totalCount, UIEmailMain.UnreadOf((int)EnumEmailType.BattleEmail)));
        Assert.Equal(place, view.gameObject.LocalPosition);
    }

    [Fact]
    public void A_survey_is_answered_once()
    {
        Server.Console.Run("mail questions");
        // "A Survey" is mail M1, one of the two a new player has. The command adds M3, "Three
        // Questions", hence the 3 below.
        var diamonds = TheLord.Count("D");
        OpenPost("3");
        Tap("A Survey");
        // Each question and answer is translated with an end of its own.
        Tap("RefreshBtn");
        Assert.Contains("Other lords----", Asked("ClientAction2.translateG", "content"));
        // The second tap brings the original words back, and the answers below are tapped by
        // those.
        Tap("RefreshBtn");
        // The first question takes one answer, so the second tap replaces the first and leaves
        // ["b"]. The next question takes several and keeps b and c; the last is left open and is
        // sent as an empty list.
        Tap("By chance");
        Tap("A friend told me");
        Tap("Heroes and their battles");
        Tap("Other lords");
        Tap("SubmitBtn");
        Assert.Equal(diamonds + 50, TheLord.Count("D"));
        Assert.Equal("""[{"id":"way","con":["b"]},{"id":"joys","con":["b","c"]},{"id":"wish","con":[]}]""", Answers(1));
        Tap("By chance");
        Assert.False(Screens.GetUI("ReadSystemEmailUI")!.GetWidget<Button>("SubmitBtn").IsEnabled);
        Tap("Close");

        Tap("Three Questions");
        Assert.False(Screens.GetUI("ReadSystemEmailUI")!.GetWidget<Button>("SubmitBtn").IsEnabled);
        // Answers are joined by commas, so a comma inside one becomes a semicolon. The empty
        // second answer keeps its place: "Elves; dwarves,,A bridge".
        Type("0/InputItem", "Elves, dwarves");
        Type("2/InputItem", "A bridge");
        Tap("SubmitBtn");
        Assert.Equal("Elves; dwarves,,A bridge", Answers(3));
        Assert.Equal(("Elves; dwarves", "A bridge"), (Text("0/InputItem"), Text("2/InputItem")));
    }

    /// <summary>
    /// Asks the server for the mail, so it shows what was stored and not what the screen holds.
    /// </summary>
    string Answers(int mail) => Do(cb => Mail.ReadMail(0, $"M{mail}", cb))!.ToJsonString("survey");

    void OpenPost(string count)
    {
        GoHome();
        Assert.Equal(count, Text("MAIL/numPoint/PointValue"));
        Tap("MAIL");
        Tap("SystemEmail");
    }

    /// <summary>
    /// Needed where rows share button names such as Check or CollectBtn. A title that isn't in the
    /// list makes First throw.
    /// </summary>
    static GameObject Row(string title) => Rows.First(row => row.GetWidget<Label>("Preview1").Text == title).gameObject;
}
