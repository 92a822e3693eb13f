/*
 * Tests the mail controller without going through its screens. Changes are made through its calls
 * or by console commands, and the result is looked up twice: in the local data and, by List, in a
 * fresh answer of the server. A mail is addressed by category and id, but hunts lie together under
 * the key "hunter_mail", which can be used in place of an id to mean the whole group. Calls go
 * through Do one after the other, since later steps depend on what the earlier ones have left.
 */
namespace Crownmere.Tests;

/// <summary>What the game knows of the player's mail, and what becomes of it at the server.</summary>
public sealed class MailModelTests : GameTest
{
    const int System = 0, Reports = 6, Kept = 7;

    static ZemEmailController Mail => Game.Mails;

    [Fact]
    public void A_gift_is_taken_once_and_is_never_thrown_away()
    {
        var id = List(System).GetKeys().Single(mail => Mail.GetHaveMail(System, mail)!.GetString("preview1.key") == "mail_welcome_title");
        Assert.Equal(2, Mail.mailRedNum);
        // The gift hasn't been taken yet, so this deletion must leave the mail where it is.
        Do(cb => Mail.DelMailId("0", id, cb));
        Assert.True(Mail.CheckHaveMail(System, id, out var hasGift) && hasGift);

        var gold = TheLord.Count("G");
        // Taken twice on purpose: the gold rises by 5000 once, and the unread count falls from 2
        // to 1.
        Do(cb => Mail.GetMailReward(System, id, cb));
        Do(cb => Mail.GetMailReward(System, id, cb));
        Assert.Equal((gold + 5000, 1), (TheLord.Count("G"), Mail.mailRedNum));
        AssertInStep();

        // The id "gone" belongs to no mail and must not keep the real one beside it from being
        // deleted.
        Do(cb => Mail.DelMail(JsonTree.Create("0", new List<string> { id, "gone" }), cb));
        Assert.False(Mail.CheckHaveMail(System, id));
        Assert.False(List(System).ContainsKey(id));
    }

    [Fact]
    public void Hunts_share_a_row_here_and_among_the_kept()
    {
        foreach (var _ in "123")
            Server.Console.Run("mail hunt");
        // This tree is held on to and read again below, so taking rewards has to change the local
        // group in place. With one of three taken reward_fn is still 1; with the rest taken it is
        // 0.
        var hunts = List(Reports).GetSubJsonTree("hunter_mail")!;
        var ids = hunts.GetSubJsonTreeList("mail_list").ConvertAll(static mail => mail.GetString("mid"));
        Assert.Equal(3, ids.Count);

        Do(cb => Mail.GetMailReward(Reports, ids[0], cb));
        Assert.Equal(1, hunts.GetInt("reward_fn"));
        Do(cb => Mail.GetMultiMailReward(Reports, ["hunter_mail"], cb, true));
        Assert.Equal(0, hunts.GetInt("reward_fn"));
        AssertInStep();

        foreach (var id in ids)
            Do(cb => Mail.DoCollectEmail(Reports, id, cb));
        Assert.False(Mail.CheckHaveMail(Reports, ids[0]));
        // Keeping a mail that is already kept gives a message. Cancelling it names the category it
        // returns to, so of three hunts 1 is a report again and 2 stay kept.
        Do(cb => Mail.DoCollectEmail(Reports, ids[0], cb));
        Assert.Contains("msg_had_collet", Messages);
        Assert.Equal(Reports, Do(cb => Mail.CancelCollect(ids[0], cb))!.GetInt("type"));

        // The server sees it in the same way.
        foreach (var (category, count) in new[] { (Reports, 1), (Kept, 2) })
        {
            Assert.Equal(count, Mail.GetLocalMailData(category)!.GetSubJsonTreeList("hunter_mail.mail_list").Count);
            Assert.Equal(count, List(category).GetSubJsonTreeList("hunter_mail.mail_list").Count);
        }
        Do(cb => Mail.DelMail(JsonTree.Create("7", new List<string> { "hunter_mail" }), cb));
        Assert.Empty(List(Kept));
    }

    [Fact]
    public void A_report_that_has_made_room_meanwhile_keeps_nobody_from_the_gifts_of_others()
    {
        foreach (var _ in "12")
            Server.Console.Run("mail hunt");
        var ids = List(Reports).GetSubJsonTreeList("hunter_mail.mail_list").ConvertAll(static mail => mail.GetString("mid"));
        // These requests bypass the controller, so the server has paid out and deleted the first
        // hunt while the client still lists it. The calls below then send its id along with the
        // other and must not be refused. One set of parameters serves both actions.
        foreach (var action in (string[])["MailAction.getMailReward", "MailAction.delMail"])
            Do(cb => Game.Ask(action, JsonTree.Create("mail", ids[0], "mail_json", JsonTree.Create("6", new List<string> { ids[0] })), cb));
        Do(cb => Mail.GetMultiMailReward(Reports, ["hunter_mail"], cb, false));
        Do(cb => Mail.AllMailRead(JsonTree.Create("6", new List<string> { "hunter_mail" }), cb));
        Assert.Empty(Refused);
        Assert.Equal(0, List(Reports).GetInt("hunter_mail.reward_fn"));
    }

    [Fact]
    public void Counts_tell_of_changes_only()
    {
        SetsByHand("group");
        var news = new List<string>();
        // Both listeners write into one list, so it shows how often news came and in which order.
        Actor.GetEventController().SetEventListener("update_mail_num", Mail, _ => news.Add("mail"));
        Actor.GetEventController().SetEventListener("update_union_mail_num", Mail, _ => news.Add("alliance"));
        Server.Console.Run("helpdesk");
        Settle();
        Assert.True(Actor.GetGuideController().IsNeedHandle("MORE.problemFeedback"));
        Mail.ClearServerRedState(2);
        Settle();
        Assert.False(Actor.GetGuideController().IsNeedHandle("MORE.problemFeedback"));
        Assert.Equal(["mail"], news);

        // Under status 7 the help counts and the join requests don't, which gives 2. The same
        // numbers sent again raise no second event.
        Player.SetInt("group.status", 7, false);
        Mail.UpdateUnionRed(JsonTree.Create("help", 2, "join", 4));
        Mail.UpdateUnionRed(JsonTree.Create("help", 2, "join", 4));
        Player.SetInt("group.status", 8, false);
        Assert.Equal(["mail", "alliance"], news);
        Assert.Equal(2, Mail.unionMailRedNum);
        // Under status 8 join requests count as well. The help isn't mentioned and keeps its last
        // value, so 2 + 4 = 6.
        Mail.UpdateUnionRed(JsonTree.Create("join", 4));
        Assert.Equal(6, Mail.unionMailRedNum);
    }

    JsonTree List(int category) => Do(cb => Mail.GetMailInfo(category, 1, cb))!.GetSubJsonTree("mail")!;
}
