namespace Crownmere.Tests;

/// <summary>Two alliances become one.</summary>
public sealed class MergerJourneyTests : GameTest
{
    static ZemUnionController Alliance => Actor.GetUnionController();

    public MergerJourneyTests()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 8);
            state.SetInt64("user_info.score.D", 2000);
        });
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "", "en", "BAN1", cb));
        Assert.True(Alliance.IsLeader);
    }

    [Fact]
    public void A_leader_refuses_one_offer_and_agrees_to_another()
    {
        Server.Console.Run("merger");
        GoHome();
        Tap("MAIL");
        Tap("OwnEmail");
        Tap("An Offer to Your Alliance");
        Tap("RefuseBtn");
        Tap("OK");
        Assert.Equal("The offer was refused.", Text("label_time_des"));
        Tap("RemoveEmailBtn");

        Server.Console.Run("merit 20000");
        Server.Console.Run("merger");
        Server.Console.Run("win 101");
        Settle();
        Tap("Close");
        Tap("OwnEmail");
        Tap("An Offer to Your Alliance");
        Tap("AgreeBtn");
        Tap("OK");
        Assert.Contains("msg_combination_P", Messages);
        // The offer was to go over to the neighbours and to lead them.
        Assert.Equal(("The Lanternfolk", true), (Alliance.gname, Alliance.IsLeader));
        LogIn();
        Assert.Equal(("The Lanternfolk", true), (Alliance.gname, Alliance.IsLeader));
        Assert.Contains("101", Truth.GetSubJsonTreeList("group.wonder").ConvertAll(static wonder => wonder.GetString("wonderId")));
        AssertInStep();

        // His points for the alliance tasks have come along, and he goes on with his new allies.
        Server.Console.Run("merit 100");
        var league = Do(cb => Game.Calendar.sendHttpGuildActivityInfo(cb))!;
        Assert.Equal((0, 20_100), (league.GetInt("change_flag"), league.GetInt("my_score")));
        Assert.True(league.GetInt("groupScore") >= 20_100);
    }

    [Fact]
    public void Whoever_leads_no_more_has_no_say()
    {
        Server.Console.Run("merger");
        var heir = new OtherLord(Server, "device-2");
        heir.Do("GroupAction.join", "gid", Alliance.gid);
        Do(cb => Alliance.DoTransfer("yes", heir.Player.Key, cb));
        // He is away, and reads of it when he comes back.
        Assert.Contains("alliance_yours_title", $"{heir.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.SystemEmail)}");
        GoHome();
        Tap("MAIL");
        Tap("OwnEmail");
        Tap("An Offer to Your Alliance");
        Tap("RefuseBtn");
        Assert.Equal(("guild_jurisdiction", false), (Messages[^1], Screens.IsUIActive("MessageBox")));
        AssertInStep();
    }

    [Fact]
    public void An_offer_costs_nothing_until_it_is_accepted()
    {
        var (early, late) = (Found("device-2", "Early Birds", "EAR"), Found("device-3", "Late Birds", "LAT"));
        var diamonds = Lord.Count("D");
        Do(cb => Alliance.RequestMergeUnion(early.Gid, Lord.Key, Alliance.gid, cb));
        Assert.True(Lord.Count("D") < diamonds);
        // One who offers it to others has thought better of it.
        Do(cb => Alliance.RequestMergeUnion(late.Gid, Lord.Key, Alliance.gid, cb));
        Assert.Equal(1, Refunds());
        Assert.Equal("msg_cancel_03", early.Lord.Ask("GroupAction.agreeMerger", "gid", Alliance.gid).GetString("msg"));
        late.Lord.Do("GroupAction.refuseMerge", "gid", Alliance.gid);
        Assert.Equal(2, Refunds());
        // What he has offered to lead himself ends when another one leads.
        Do(cb => Alliance.RequestMergeUnion(early.Gid, Lord.Key, Alliance.gid, cb));
        var heir = Join("device-4");
        heir.Do("GroupAction.join", "gid", Alliance.gid);
        Do(cb => Alliance.DoTransfer("yes", heir.Player.Key, cb));
        Assert.Equal(3, Refunds());
        AssertInStep();

        int Refunds() => Mails().Rows.Count(static mail => mail.Row.GetString("preview1.key") == "merger_refund_title");
    }

    [Fact]
    public void Its_price_counts_as_spent_when_the_other_leader_agrees()
    {
        var early = Found("device-2", "Early Birds", "EAR");
        var spent = Lord.DiamondsSpent;
        Do(cb => Alliance.RequestMergeUnion(early.Gid, Lord.Key, Alliance.gid, cb));
        Assert.Equal(spent, Lord.DiamondsSpent);
        early.Lord.Do("GroupAction.agreeMerger", "gid", Alliance.gid);
        Assert.Equal(spent + 500, Lord.DiamondsSpent);
    }

    (OtherLord Lord, string Gid) Found(string device, string name, string tag)
    {
        var friend = Join(device);
        Server.InTurn(() =>
        {
            var state = Server.Players.Take(friend.Player).State;
            state.SetInt("maincity.building_list.1.build_lv", 5);
            state.SetInt64("user_info.score.D", 2000);
        });
        friend.Do("GroupAction.create", "name", name, "shortName", tag, "img", "BAN1", "lang", "en");
        friend.Do("GroupAction.setMerge", "open", 1);
        return (friend, friend.Do("GroupAction.myGroup").GetString("group.gid"));
    }
}
