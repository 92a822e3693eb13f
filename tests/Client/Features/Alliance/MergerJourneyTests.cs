/*
 * Plays mergers of two alliances from both sides: the lord reads, accepts or refuses an offer, or
 * makes one himself and takes it back. The constructor makes him leader of the Night Owls before
 * each test. Offers come from the console command "merger" or from a second leader made by Found,
 * and name the alliance that is to remain and who will lead it. Many tests change something
 * between a tap and its confirmation, to see that the server judges the state of that moment and
 * not what the screen showed.
 */
namespace Crownmere.Tests;

/// <summary>Two alliances become one.</summary>
public sealed class MergerJourneyTests : GameTest
{
    static ZemUnionController Alliance => Actor.GetUnionController();

    /// <summary>
    /// Castle level and diamonds are raised first because founding the alliance follows at once.
    /// The assertion stops a test early if that failed.
    /// </summary>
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
    public void A_leader_refuses_an_offer()
    {
        Server.Console.Run("merger");
        ReadOffer();
        Tap("RefuseBtn");
        Tap("OK");
        Assert.Equal("The offer was refused.", Text("label_time_des"));
    }

    [Fact]
    public void A_leader_agrees_and_finds_himself_with_new_allies()
    {
        // The points are earned before the merger, so that the sum at the end can show whether
        // they came along.
        Server.Console.Run("merit 20000");
        Server.Console.Run("merger");
        Server.Console.Run("win 101");
        ReadOffer();
        Tap("AgreeBtn");
        Tap("OK");
        Assert.Contains("msg_combination_P", Messages);
        // The offer was to go over to the neighbours and to lead them.
        Assert.Equal(("Watchers of the Gate", true), (Alliance.gname, Alliance.IsLeader));
        // The same check after a new login shows that the server has kept the result, and not just
        // the client.
        LogIn();
        Assert.Equal(("Watchers of the Gate", true), (Alliance.gname, Alliance.IsLeader));
        Assert.Contains("101", Truth.GetSubJsonTreeList("group.wonder").ConvertAll(static wonder => wonder.GetString("wonderId")));
        AssertInStep();

        // His points for the alliance tasks have come along, and he goes on with his new allies.
        Server.Console.Run("merit 100");
        var league = Do(cb => Game.Calendar.sendHttpGuildActivityInfo(cb))!;
        // 20,000 from before the merger and 100 from after it make 20,100. The alliance's score is
        // compared with "at least", as others may have added to it.
        Assert.Equal((0, 20_100), (league.GetInt("change_flag"), league.GetInt("my_score")));
        Assert.True(league.GetInt("groupScore") >= 20_100);
    }

    /// <summary>
    /// Both answers must be refused with merger_changed once the offer behind the open question has
    /// been replaced.
    /// </summary>
    [Theory]
    [InlineData("AgreeBtn")]
    [InlineData("RefuseBtn")]
    public void A_leader_answers_only_the_offer_that_he_has_read(string answer)
    {
        var (early, gid) = Found("device-2", "Early Birds", "EAR");
        Do(cb => Alliance.SetUnionMergeState(1, cb));
        // The first offer would leave him leader and keep his alliance. The second, made after he
        // has tapped his answer, names the other leader and the other alliance.
        Offer(TheLord.Key, Alliance.gid);
        ReadOffer();
        Tap(answer);
        early.Do("GroupAction.cancelMerge", "gid", Alliance.gid);
        Offer(early.Player.Key, gid);
        Tap("OK");
        Assert.Equal((Localization.Get("merger_changed"), "Night Owls", true), (Messages[^1], Alliance.gname, Alliance.IsLeader));
        // The second offer must still stand: an answer to the first may neither accept nor refuse
        // it.
        Assert.True(early.Do("GroupAction.applyMergeView", "gid", Alliance.gid).ContainsKey("apply_data"));
        AssertInStep();

        void Offer(string leader, string name) =>
            early.Do("GroupAction.applyMerge", "gid", Alliance.gid, "leader_uidk", leader, "new_gid", name);
    }

    [Fact]
    public void A_leader_who_agrees_too_late_reads_that_the_offer_was_taken_back()
    {
        var (early, _) = Found("device-2", "Early Birds", "EAR");
        Do(cb => Alliance.SetUnionMergeState(1, cb));
        early.Do("GroupAction.applyMerge", "gid", Alliance.gid, "leader_uidk", TheLord.Key, "new_gid", Alliance.gid);
        ReadOffer();
        Tap("AgreeBtn");
        // Taken back while the question is still open, so the refusal comes from the server at OK.
        // The letter behind it must then show the new state and hide its button.
        early.Do("GroupAction.cancelMerge", "gid", Alliance.gid);
        Tap("OK");
        Assert.Equal(("msg_cancel_03", "The offer was taken back."), (Refused[^1], Text("label_time_des")));
        Assert.False(Screens.GetUI("ReadUnionMergeEmailUI")!.GetElement("AgreeBtn").ActiveSelf);
    }

    /// <summary>While he thinks about it, the others agree that he leads both.</summary>
    [Fact]
    public void A_leader_who_ends_his_alliance_doesnt_end_the_one_that_it_has_become()
    {
        var (early, gid) = Found("device-2", "Early Birds", "EAR");
        // Asks that the other alliance's gid remain and that he lead it. Once they agree, his own
        // gid becomes that one.
        Do(cb => Alliance.RequestMergeUnion(gid, TheLord.Key, gid, cb));
        UIStrongestUnionDissolve.Show("dissolve", "", null);
        Settle();
        Tap("konw");
        early.Do("GroupAction.agreeMerger", "gid", Alliance.gid);
        Settle();
        // The window was opened for the Night Owls, but he now leads the joint alliance. Without
        // the refusal this tap would end that one.
        Tap("btn");
        Assert.Equal(("alliance_other_now", gid, true), (Refused[^1], Alliance.gid, Alliance.IsLeader));
    }

    [Fact]
    public void Whoever_leads_no_more_has_no_say()
    {
        Server.Console.Run("merger");
        // Made directly and not through Join as elsewhere, since this heir is to be away when the
        // lead passes to him.
        var heir = new OtherLord(Server, "device-2");
        heir.Do("GroupAction.join", "gid", Alliance.gid);
        Do(cb => Alliance.DoTransfer("yes", heir.Player.Key, cb));
        // He is away, and reads of it when he comes back.
        Assert.Contains("alliance_yours_title", $"{heir.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.SystemEmail)}");
        // The answer is his now.
        Assert.Contains("mail_title_combine_01", $"{heir.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.OwnEmail)}");
        // The former leader can still open his old letter. The refusal comes at the first tap,
        // before a box asks him to confirm.
        ReadOffer();
        Tap("RefuseBtn");
        Assert.Equal(("guild_jurisdiction", false), (Messages[^1], Screens.IsUIActive("MessageBox")));
    }

    /// <summary>
    /// The price is taken when the offer is made and comes back by mail when the offer ends without
    /// a merger. Three offers end in three ways here: replaced by an offer to others, refused, and
    /// ended by a change of leader, which makes 1, 2 and 3 refunds.
    /// </summary>
    [Fact]
    public void An_offer_costs_nothing_until_it_is_accepted()
    {
        var (early, late) = (Found("device-2", "Early Birds", "EAR"), Found("device-3", "Late Birds", "LAT"));
        var diamonds = TheLord.Count("D");
        Do(cb => Alliance.RequestMergeUnion(early.Gid, TheLord.Key, Alliance.gid, cb));
        Assert.True(TheLord.Count("D") < diamonds);
        // One who offers it to others has thought better of it.
        Do(cb => Alliance.RequestMergeUnion(late.Gid, TheLord.Key, Alliance.gid, cb));
        Assert.Equal(1, Refunds());
        // The first alliance can no longer accept, since the offer to it ended with the second
        // one.
        Assert.Equal("msg_cancel_03", early.Lord.Ask("GroupAction.agreeMerger", "gid", Alliance.gid).GetString("msg"));
        late.Lord.Do("GroupAction.refuseMerge", "gid", Alliance.gid);
        Assert.Equal(2, Refunds());
        // What he has offered to lead himself ends when another one leads.
        Do(cb => Alliance.RequestMergeUnion(early.Gid, TheLord.Key, Alliance.gid, cb));
        var heir = Join("device-4");
        heir.Do("GroupAction.join", "gid", Alliance.gid);
        Do(cb => Alliance.DoTransfer("yes", heir.Player.Key, cb));
        Assert.Equal(3, Refunds());
        AssertInStep();

        // Counts the letters of refund in the whole mailbox, so the number grows from step to
        // step.
        int Refunds() => Mails().Rows.Count(static mail => mail.Row.GetString("preview1.key") == "merger_refund_title");
    }

    [Fact]
    public void Its_price_counts_as_spent_when_the_other_leader_agrees()
    {
        var early = Found("device-2", "Early Birds", "EAR");
        var spent = TheLord.DiamondsSpent;
        Do(cb => Alliance.RequestMergeUnion(early.Gid, TheLord.Key, Alliance.gid, cb));
        // The diamonds are already gone from his purse, but the count of those spent stays as it
        // was until the other side agrees, and then rises by 500.
        Assert.Equal(spent, TheLord.DiamondsSpent);
        early.Lord.Do("GroupAction.agreeMerger", "gid", Alliance.gid);
        Assert.Equal(spent + 500, TheLord.DiamondsSpent);
    }

    [Fact]
    public void A_leader_offers_to_join_forces_and_thinks_better_of_it()
    {
        const string emberforge = "106";
        // Nobody joins those who are weaker.
        Given(static state =>
            state.GetSubJsonTree("soldier_list.S1")!.Merge(JsonTree.Create("curnum", 9_000_000, "sum", 9_000_000)));
        GoHome();
        var diamonds = TheLord.Count("D");
        UIOthersStrongestUnion.Show(emberforge, false, false);
        Settle();
        Tap("ApplyBtn");
        Tap("ContainerUnionData/receive");
        Tap("btnApply");
        Assert.Equal(diamonds - 500, TheLord.Count("D"));
        // Reads the offer back from the server, which must know both the alliance asked and the
        // leader proposed.
        var offer = Do(static cb => Alliance.RequestMergeUnionViewInfo(emberforge, cb))!;
        Assert.Equal((emberforge, TheLord.Key), (offer.GetString("apply_data.gid"), offer.GetString("apply_data.uidk")));
        Tap("btnCancle");
        Tap("OK");
        // After the withdrawal the window must let him apply again without being opened anew.
        Assert.True(Screens.GetUI("UnionMergeApplyUI")!.GetElement("btnApply").ActiveSelf);
    }

    [Fact]
    public void A_leader_lets_others_ask_and_then_no_longer()
    {
        GoHome();
        Tap("UNION");
        Tap("btn_setting");
        // The same three taps first switch the setting on and then off. Client and server are
        // compared each time.
        foreach (var open in (int[])[1, 0])
        {
            Tap("SetUnionMergeBtn");
            Tap("checkbox_bg");
            Tap("btnOK");
            Assert.Equal((open, open), (Alliance.unionMergeState, Do(Alliance.GetMyUnionInfo)!.GetInt("group.merge_open")));
        }
    }

    [Fact]
    public void Others_ask_one_after_the_other_however_often_the_leader_has_thought_about_it()
    {
        // Counted beforehand, so that other letters don't matter. Opening the alliance twice may
        // bring one request within ten minutes, not one for each time.
        var letters = Mails(EnumEmailType.OwnEmail).Count;
        foreach (var open in (int[])[1, 0, 1])
            Do(cb => Alliance.SetUnionMergeState(open, cb));
        Wait(10 * Span.Minute);
        Assert.Equal(letters + 1, Mails(EnumEmailType.OwnEmail).Count);
    }

    /// <summary>
    /// Needs an offer already delivered, and finds the letter by its title. It leaves the letter
    /// open, so the caller can tap an answer.
    /// </summary>
    void ReadOffer()
    {
        GoHome();
        Tap("MAIL");
        Tap("OwnEmail");
        Tap("An Offer to Your Alliance");
    }

    (OtherLord Lord, string Gid) Found(string device, string name, string tag)
    {
        // Castle level and diamonds are set on the server before the alliance is founded. The
        // alliance is then opened to mergers, so a test can send it an offer at once.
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
