/*
 * Leads lords through life in an alliance, from applying and founding to posts, titles, help and
 * dismissal, against the test server. The lord under test acts by taps or through Do with a call
 * of Alliance, and others act as OtherLord or are sent by the server's console. What others do
 * reaches the game as news, so Settle, Wait or Step comes before a screen is read. LateNews holds
 * such news back, so that the game acts on what is no longer true. Limits in Server.Tables are
 * lowered before the alliance is founded.
 */
namespace Crownmere.Tests;

/// <summary>Into an alliance and out again, as a player does it.</summary>
public sealed class AllianceJourneyTests : GameTest
{
    /// <summary>
    /// Watchers takes a lord at once, Oaks lets him wait for an answer.
    /// </summary>
    const string Watchers = "101", Oaks = "103";

    static ZemUnionController Alliance => Actor.GetUnionController();

    /// <summary>
    /// These means go to the lord under test alone; another lord who founds or builds is given his
    /// own in the test that needs him.
    /// </summary>
    public AllianceJourneyTests() => Given(static state =>
    {
        state.SetInt("maincity.building_list.1.build_lv", 5);
        state.SetInt64("user_info.score.D", 1000);
    });

    [Fact]
    public void An_open_alliance_takes_a_player_at_once_and_another_one_after_a_while()
    {
        GoHome();
        Tap("UNION");
        Tap("JoinUnionBtn");
        Type("UnionName", "Oak");
        var list = Screens.GetUI("StrongestUnionListUI").GetWidget<XList>("UnionList");
        // The count is kept because applying and withdrawing may change a row's button but not the
        // list.
        var found = list.count;
        Tap(Oaks + "/Join/JoinBtn");
        Assert.Equal(("Withdraw", found), (Text(Oaks + "/Join/JoinBtn/Label"), list.count));
        Tap(Oaks + "/Join/JoinBtn");
        Assert.Equal("Apply", Text(Oaks + "/Join/JoinBtn/Label"));
        // The same from the alliance's own page.
        Tap(Oaks + "/OtherUnionInfoBtn");
        Tap("ContainerJoin/JoinBtn");
        Assert.Equal(("Withdraw", found), (Text(Oaks + "/Join/JoinBtn/Label"), list.count));
        // One tap withdraws and the next applies again, so an application is open when the wait
        // begins.
        Tap(Oaks + "/Join/JoinBtn");
        Tap(Oaks + "/Join/JoinBtn");
        Assert.False(Alliance.isJoinUnion);
        Wait(120);
        Assert.Equal((Oaks, 1, 50000), (Alliance.gid, Alliance.status, Alliance.group.GetInt("group_gold_max")));
        Assert.Contains("guild_tips19", Messages);

        // He leaves first, since the second half is about a lord without an alliance who is taken
        // in at once.
        Do(cb => Alliance.QuitUnion(cb, 0));
        Screens.CloseUI("StrongestUnionListUI");
        Step(1);
        Tap("UNION");
        Tap("JoinUnionBtn");
        Tap(Watchers + "/Join/JoinBtn");
        Assert.True(Screens.IsUIActive("StrongestUnionUI"));
        Assert.Equal("9/50", Text("MemberNum"));
        // A new log-in reads the membership from the server, so it was not just noted on the
        // screen.
        LogIn();
        Assert.Equal(Watchers, Alliance.gid);
    }

    [Fact]
    public void Who_joins_over_a_bad_line_reads_once_that_he_is_in()
    {
        GoHome();
        Tap("UNION");
        Tap("JoinUnionBtn");
        // From here the line loses what is sent, so the join fails at first and BtnOk asks again.
        // However often it is asked, Messages may hold guild_tips19 a single time.
        Server.Console.Run("lost 5");
        Tap(Watchers + "/Join/JoinBtn");
        Tap("BtnOk");
        Assert.Equal((Watchers, true), (Alliance.gid, Screens.IsUIActive("StrongestUnionUI")));
        Assert.Equal(["guild_tips19"], Messages);
    }

    [Fact]
    public void A_name_that_another_alliance_has_is_refused_and_stays_to_be_changed()
    {
        GoHome();
        Tap("UNION");
        Tap("createBtn");
        var screen = Screens.GetUI("CreatStrongestUnionUI")!;
        var name = screen.GetWidget<TextInput>("InputeName");
        // He types the second name before the first is judged.
        (name.Value, screen.GetWidget<TextInput>("InputeShortName").Value) = ("The Lanternfolk", "OWL");
        Wait(1);
        Assert.Equal("Somebody has this name already", Text("checkLbl/Label"));
        // The warning does not lock the button. The attempt is refused all the same, and the form
        // keeps what was typed.
        Tap("CreatUnionBtn");
        Assert.Equal(("alliance_name_taken", "The Lanternfolk"), (Refused[^1], name.Value));
    }

    [Fact]
    public void Who_founds_an_alliance_leads_it_until_he_hands_it_over_or_dissolves_it()
    {
        GoHome();
        Tap("UNION");
        Tap("createBtn");
        // The short name goes first, because Enter in the name field sends the form and both must
        // be filled by then.
        Type("InputeShortName", "OWL");
        // Enter presses the button.
        Type("InputeName", "Night Owls");
        Assert.Equal("[OWL]Night Owls", Markup.Strip(Text("UnionName")));
        // The 1000 from the constructor less the price of 200 for founding leaves 800.
        Assert.Equal((true, 800L), (Alliance.IsLeader, Truth.GetInt64("user_info.score.D")));
        // It may write its own name otherwise.
        Assert.Equal(0, Do(cb => Alliance.CheckName("night owls", cb))!.GetInt("code"));

        Tap("NoticeBtn");
        Type("InputeContentBg", "Fly at night.");
        Tap("SaveBtn");
        Assert.Equal("Fly at night.", Text("Declaration"));

        Tap("btn_setting");
        Tap("DissolveUnionBtn");
        // The button stays locked until konw is ticked.
        Assert.False(Screens.GetUI("StrongestUnionDissolveUI")!.GetWidget<Button>("btn").IsEnabled);
        Tap("konw");
        Tap("btn");
        Assert.Equal((false, 0, false), (Alliance.isJoinUnion, Alliance.status, Screens.IsUIActive("StrongestUnionUI")));
        AssertInStep();
        LogIn();
        Assert.False(Alliance.isJoinUnion);
    }

    [Fact]
    public void Lords_without_an_alliance_join_a_new_one_which_calls_for_members()
    {
        GoHome();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Tap("UNION");
        Give("UN_HORN", 1);
        Tap("UnionRecruteBtn");
        Tap("ResetBtn");
        Assert.Contains(Actor.GetChatController().GetChatList(ChatType.World),
            static line => Markup.Strip(line.GetString("content")).Contains("seeks lords for [OWL] Night Owls"));
        // Founded with its leader alone, it shows 1/50; other lords need time to answer the call.
        Wait(600);
        Assert.NotEqual("1/50", Text("MemberNum"));
    }

    [Fact]
    public void A_leader_admits_as_many_as_there_is_room_for()
    {
        // There is room for two, and the leader is one of them. Both applicants are agreed to
        // together and one gets in; the second round asks for the one still waiting and is
        // refused. Waiting asks the server anew each time, so it names just those who are left.
        Server.Tables["union"].SetInt("maxmember", 2);
        GoHome();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Do(cb => Alliance.JoinUnionRequestRatify(1, cb));
        Server.Console.Run("applicant");
        Server.Console.Run("applicant");
        foreach (var _ in Enumerable.Range(0, 2))
            Do(cb => Alliance.AgreeJoinUnionRequest(Waiting(), cb));
        Assert.Single(Waiting());
        Assert.Equal(["alliance_is_full", "This alliance is full."], Messages.TakeLast(2));

        List<string> Waiting() => Do(cb => Alliance.JoinUnionRequest(cb))!.GetSubJsonTreeList("group_user")
            .ConvertAll(static lord => lord.GetString("uid"));
    }

    [Fact]
    public void Nobody_takes_the_place_of_a_deputy_whose_post_is_kept()
    {
        // Room for two makes the kept post decisive: once the deputy has left with remain_position
        // 1, the leader is alone, and still the other lord finds the alliance full. The deputy
        // comes back straight into status 8.
        Server.Tables["union"].SetInt("maxmember", 2);
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        var (deputy, other) = (Join(), new OtherLord(Server, "device-3"));
        deputy.Do("GroupAction.join", "gid", Alliance.gid);
        Do(cb => Alliance.SetGrade("8", deputy.Player.Key, cb));
        deputy.Do("GroupAction.doQuit", "remain_position", 1);
        Assert.Equal("alliance_is_full", other.Ask("GroupAction.join", "gid", Alliance.gid).GetString("msg"));
        Assert.Equal(8, deputy.Do("GroupAction.join", "gid", Alliance.gid).GetInt("status"));

        // Who is away reads later what has become of him.
        Do(cb => Alliance.DoKick(deputy.Player.Key, cb, 0));
        other.Do("GroupAction.join", "gid", Alliance.gid);
        // The other lord goes through a post, a dismissal, a refusal and an admission, which makes
        // the four letters below. Order sorts the titles, so it doesn't matter which came first.
        Do(cb => Alliance.SetGrade("7", other.Player.Key, cb));
        Do(cb => Alliance.DoKick(other.Player.Key, cb, 0));
        Do(cb => Alliance.JoinUnionRequestRatify(1, cb));
        other.Do("GroupAction.join", "gid", Alliance.gid);
        Do(cb => Alliance.RefuseJoinUnionRequest([other.Player.Key], cb));
        other.Do("GroupAction.join", "gid", Alliance.gid);
        Do(cb => Alliance.AgreeJoinUnionRequest([other.Player.Key], cb));
        Assert.Empty(Letters(deputy));
        Assert.Equal(["alliance_admitted_title", "alliance_dismissed_title", "alliance_post_title", "alliance_refused_title"],
            Letters(other).Order());

        // Nor does he see who takes the post that was kept for him.
        Do(cb => Alliance.JoinUnionRequestRatify(0, cb));
        // He makes room for the deputy, since the alliance holds no more than two.
        other.Do("GroupAction.doQuit");
        // The kept post is lost in two ways, first by DelRemainPosition and then with the whole
        // alliance. Each adds one letter, so times + 1 are expected.
        for (var times = 0; times < 2; times++)
        {
            deputy.Do("GroupAction.join", "gid", Alliance.gid);
            Do(cb => Alliance.SetGrade("8", deputy.Player.Key, cb));
            deputy.Do("GroupAction.doQuit", "remain_position", 1);
            if (times == 0)
                Do(cb => Alliance.DelRemainPosition(deputy.Player.Key, cb));
            else
                Do(cb => Alliance.DissolveUnion(cb));
            Assert.Equal(times + 1, Letters(deputy).Count(static title => title == "alliance_post_gone_title"));
        }

        static IEnumerable<string> Letters(OtherLord lord) => lord.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.SystemEmail)
            .GetTree("mail").Rows.Select(static mail => mail.Row.GetString("preview1.key"))
            .Where(static title => title.StartsWith("alliance_"));
    }

    [Fact]
    public void A_leader_admits_who_has_applied_gives_a_post_and_dismisses()
    {
        GoHome();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Do(cb => Alliance.JoinUnionRequestRatify(1, cb));
        Server.Console.Run("applicant");
        Server.Console.Run("applicant");
        Settle();
        Tap("UNION");
        Assert.Equal("2", Text("btn_setting/point/Label"));
        Tap("btn_setting");
        Assert.Equal("2", Text("UnionRequestBtn/point/Label"));
        Tap("UnionRequestBtn");
        Tap("AllSelect");
        Tap("SureBtn");
        Assert.Equal(0, Screens.GetUI("StrongestUnionRequestUI")!.GetWidget<XList>("list").count);
        // Both windows lie over the alliance's page and must go before btn_member can be tapped.
        Screens.CloseUI("StrongestUnionRequestUI");
        Screens.CloseUI("StrongestUnionFunctionUI");
        Step(1);

        Tap("btn_member");
        Tap("Member/Head");
        Assert.Equal("2", Text("Member/Head/Num"));
        Tap("Manage");
        Tap("AdjustPostBtn");
        Tap("DeputyLeader");
        Tap("AdjustGradeBtn");
        Assert.Equal("Deputy", Text("GradeName"));
        // Only deputies have titles.
        Assert.True(Screens.GetUI("StrongestUnionManagerUI")!.FindDeep("OfficialTitles")!.Active);
        Tap("KickOutUnionBtn");
        Tap("OK");
        Assert.Equal("0", Text("DeputyUnionLeader/Head/Num"));
        // The leader and the one applicant who was not dismissed make 2.
        Assert.Equal(2, Do(Alliance.GetMyUnionInfo)!.GetInt("group.member"));
    }

    /// <summary>One knocks while the list is open, and then finds his place elsewhere.</summary>
    [Fact]
    public void Whoever_is_chosen_to_be_admitted_stays_so_while_others_come_and_go()
    {
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Do(cb => Alliance.JoinUnionRequestRatify(1, cb));
        Server.Console.Run("applicant");
        GoHome();
        Tap("UNION");
        Tap("btn_setting");
        Tap("UnionRequestBtn");
        Tap("select");
        var fickle = new OtherLord(Server, "device-2");
        // The fickle lord first applies here, so two wait, and then goes to the Watchers, who take
        // him, so one is left. SureBtn must stay enabled throughout, since it shows that the first
        // choice has not been lost.
        foreach (var (gid, waiting) in new[] { (Alliance.gid, 2), (Watchers, 1) })
        {
            fickle.Do("GroupAction.join", "gid", gid);
            Settle();
            Assert.Equal((waiting, true), (Screens.GetUI("StrongestUnionRequestUI")!.GetWidget<XList>("list").count,
                Screens.GetUI("StrongestUnionRequestUI")!.GetWidget<Button>("SureBtn").IsEnabled));
        }

        // One who comes and goes so quickly that nobody has seen it yet is no member, and the leader reads why.
        fickle.Do("GroupAction.doQuit");
        fickle.Do("GroupAction.join", "gid", Alliance.gid);
        Settle();
        Tap(fickle.Player.Key + "/select");
        // The news are held back, so the list still shows the lord after he has withdrawn. Both
        // chosen lords are sent, one is admitted, and the leader and he make 2.
        LateNews = 60;
        fickle.Do("GroupAction.cancelJoin", "gid", Alliance.gid);
        Tap("SureBtn");
        Assert.Equal(("One lord no longer wants to join.", 2), (Messages[^1], Do(Alliance.GetMyUnionInfo)!.GetInt("group.member")));
    }

    [Fact]
    public void Whoever_loses_his_post_while_others_knock_reads_so_and_leaves_their_list()
    {
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        // The post lets him answer applicants. It is taken away below while LateNews holds the
        // news back, so the window still offers RefuseBtn and the server has to say no.
        Server.Console.Run("post 8");
        Do(cb => Alliance.JoinUnionRequestRatify(1, cb));
        Join().Do("GroupAction.join", "gid", Watchers);
        UIStrongestUnionRequest.Show();
        Settle();
        Tap("select");
        LateNews = 60;
        Server.Console.Run("post 1");
        Tap("RefuseBtn");
        Assert.Equal(("msg_code_208", false), (Assert.Single(Refused), Screens.IsUIActive("StrongestUnionRequestUI")));
    }

    [Fact]
    public void Who_finds_an_alliance_full_or_gone_reads_so_and_sees_it()
    {
        Server.Tables["union"].SetInt("maxmember", 2);
        var (leader, other) = (Join(), new OtherLord(Server, "device-3"));
        // The leader is another lord, whom the constructor gives nothing, so he gets the D he
        // needs for founding.
        Server.InTurn(() => Server.Players.Take(leader.Player).Change("D", 5000));
        leader.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "type", 0, "img", "BAN1", "lang", "en");
        var gid = leader.Player.State.GetString("group.gid");
        GoHome();
        Tap("UNION");
        Tap("JoinUnionBtn");
        Tap(gid + "/OtherUnionInfoBtn");
        // The page was opened before this lord came in, so its count is out of date until the
        // refusal makes it read 2/2.
        other.Do("GroupAction.join", "gid", gid);
        Tap("ContainerJoin/JoinBtn");
        Assert.Equal(("alliance_is_full", "2/2"), (Refused[^1], Text("MemberNum").Split(' ')[^1]));
        // The page stays open, so the next tap asks for an alliance that is gone; then the page
        // closes and the row loses its name.
        leader.Do("GroupAction.doDismiss");
        Tap("ContainerJoin/JoinBtn");
        Assert.Equal(("alliance_is_gone", false, ""), (Refused[^1], Screens.IsUIActive("OthersStrongestUnionUI"), Text(gid + "/name")));
        Assert.Equal(2, Refused.Count);
    }

    [Fact]
    public void Whom_an_alliance_has_blocked_comes_back_no_more_though_everybody_else_may()
    {
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Server.Console.Run("applicant");
        var gone = Members().Find(static one => one.GetInt("status") == 1)!.GetString("uid");
        Do(cb => Alliance.DoKick(gone, cb, 0));
        Assert.Equal(1, Alliance.group.GetInt("member"));
        Do(cb => BlackListMgr.Instance.SetGroupBlackList(Alliance.gid, gone, cb));
        // Twenty more lords are sent, so the blocked one has many chances to return. More than two
        // members prove that the door was open and that his absence means something.
        for (var i = 0; i < 20; i++)
            Server.Console.Run("applicant");
        Assert.DoesNotContain(gone, Members().ConvertAll(static one => one.GetString("uid")));
        Assert.True(Members().Count > 2);

        List<JsonTree> Members() => Do(cb => Alliance.GetUnionMemberPostInfo(Alliance.gid, cb))!.GetSubJsonTreeList("member");
    }

    /// <summary>
    /// With an empty action the work simply runs out after its hour. Otherwise the friend finishes
    /// it at once or leaves the alliance with it, and a short wait is enough for the call to
    /// vanish.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("BuildingAction.immediatelyBuildingUpgrade")]
    [InlineData("GroupAction.doQuit")]
    public void Nobody_is_called_to_help_with_work_that_is_over_or_that_a_friend_has_taken_along(string action)
    {
        const string Farm = "62";
        GoHome();
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        var friend = Join();
        Server.InTurn(() =>
        {
            var state = Server.Players.Take(friend.Player).State;
            state.SetInt("maincity.building_list.1.build_lv", 5);
            state.SetInt64("user_info.score.D", 10_000);
        });
        friend.Do("GroupAction.join", "gid", Watchers);
        friend.Do("BuildingAction.buildingUpgrade", "build_id", "B3", "build_idu", Farm, "queue", 1);
        // The work is made to last an hour from now, so that it can't end by itself while the call
        // is checked.
        Server.InTurn(() => Server.Players.Take(friend.Player).State.SetInt64("maincity.queue.1.time", Now + Span.Hour));
        friend.Do("GroupAction.askGroupHelp", "build_idu", Farm, "type", 1);
        Settle();
        Assert.True(IsCalled());
        if (action.Length > 0)
            friend.Do(action, "build_idu", Farm, "type", 1);
        Wait(action.Length > 0 ? 1 : Span.Hour);
        Assert.False(IsCalled());

        static bool IsCalled() => Screens.FindUI(UIMain.Name)!.GetElement("unionHelpG").ActiveSelf;
    }

    [Fact]
    public void Allies_are_helped_from_the_main_screen_for_coins()
    {
        GoHome();
        Do(cb => Alliance.JoinUnion(Watchers, cb));
        Server.Console.Run("plead");
        Settle();
        Tap("unionHelp");
        Assert.True(Reads("Upgrades "));
        Tap("HelpAllBtn");
        Assert.Equal((1000, 0),
            (Alliance.group.GetInt("group_gold"), Screens.GetUI("StrongestUnionHelpUI")!.GetWidget<XList>("list").count));
        Assert.Equal(0, Game.Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_HELP));
        Step(5);

        // Who has earned all of a day's coins helps for thanks, and no coins fly.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt64("alliance_coins_today", 50000));
        Server.Console.Run("plead");
        Settle();
        // The list is fetched again, because the window was already open when the new calls came.
        Do(Alliance.GetUnionHelpInfo);
        Tap("HelpAllBtn");
        Assert.Equal((1000, false), (Alliance.group.GetInt("group_gold"), Screens.IsUIActive("TaskRewardUI")));

        // Whoever comes too late reads so, and the list shows it.
        Server.Console.Run("plead");
        Settle();
        Do(Alliance.GetUnionHelpInfo);
        // Server.Answer helps on the player's behalf without the game knowing, and the late news
        // keep it so. The tap on HelpAllBtn therefore comes too late and is refused, after which
        // the list must be empty.
        LateNews = 30;
        Server.Answer("GroupAction.helpAll", TheLord, new());
        Tap("HelpAllBtn");
        LateNews = 0;
        Assert.Equal(("msg_clan_help_done", 0),
            (Refused[^1], Screens.GetUI("StrongestUnionHelpUI")!.GetWidget<XList>("list").count));

        // The next day begins while he looks at the ways to help.
        Screens.CloseUI("StrongestUnionHelpUI");
        UIStrongestUnionHelpFunction.Show();
        Settle();
        // The 50,000 coins belong to the day before, so the window must begin again at 0.
        Wait(Span.Day);
        Tap("SpeedHelp");
        Assert.Equal((true, "0/50,000"), (Screens.IsUIActive("StrongestUnionHelpUI"), Text("Coins/Label")));
    }

    [Fact]
    public void A_leader_gives_a_deputy_a_title_that_helps_him_until_it_is_taken_back()
    {
        GoHome();
        var member = Join();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        member.Do("GroupAction.join", "gid", Alliance.gid);
        Do(cb => Alliance.SetGrade("8", member.Player.Key, cb));
        // Measured before the title, so that the .1 it adds can be told from what the member has
        // already.
        var speed = March();
        Tap("UNION");
        Tap("btn_member");
        Tap("Manage");
        Tap("OfficialTitles");
        Tap("Give");
        Assert.Equal(speed + .1f, March(), 0.0005f);
        Tap("DetailBtn");
        Assert.True(Reads("Held by " + member.Player.Name));
        Screens.CloseUI("CheckUnionTitlesUI");
        Step(1);

        // It was given only now, so taking it back needs a second word.
        Tap("Manage");
        Tap("OfficialTitles");
        Tap("Take back");
        // The first tap just raises the question; the title still works until OK.
        Assert.NotEqual(speed, March());
        Tap("OK");
        Assert.Equal(speed, March());
        Tap("Manage");
        Tap("OfficialTitles");
        // Given again so soon after it was taken back, the title has no effect, and the speed
        // stays as it was at first.
        Tap("Give");
        Assert.Equal(speed, March());
        AssertInStep();

        // Asks the server for the member's buff at this moment, so the title is judged by its
        // effect and not by its label.
        float March() => Server.Players.Find(member.Player.Id)!.Buff("10_spd_march", Now);
    }

    [Fact]
    public void Open_pages_show_who_leads_now_and_let_each_do_what_his_post_allows()
    {
        GoHome();
        var ally = Join();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        ally.Do("GroupAction.join", "gid", Alliance.gid);
        Tap("UNION");
        var (leader, members) = (Text("LeaderName"), Text("MemberNum"));
        var guest = Join("device-3");
        guest.Do("GroupAction.join", "gid", Alliance.gid);
        Settle();
        Assert.NotEqual(members, Text("MemberNum"));
        guest.Do("GroupAction.doQuit");
        Settle();
        Assert.Equal(members, Text("MemberNum"));

        Tap("btn_setting");
        Assert.True(Reads("Edit notice"));
        // Sent past the open page, which must notice the new leader by itself.
        Do(cb => Game.Ask("GroupAction.doTransfer", JsonTree.Create("fid", ally.Player.Key), cb));
        Assert.NotEqual(leader, Text("LeaderName"));
        // The lord falls to a lower post, and what he could do as an officer must go from the open
        // window.
        Server.Console.Run("post 1");
        Settle();
        Step();
        Assert.False(Reads("Edit notice"));
    }

    [Fact]
    public void An_officer_sees_what_another_one_changes_meanwhile()
    {
        GoHome();
        var other = Join();
        Server.InTurn(() => Server.Players.Take(other.Player).Change("D", 100));
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        other.Do("GroupAction.join", "gid", Alliance.gid);
        // Grade 8 makes the other lord a deputy, so the server lets him change the settings too.
        Do(cb => Alliance.SetGrade("8", other.Player.Key, cb));
        UIStrongestUnionRequest.Show();
        Settle();
        // The switch shows the opposite of wait: 1 turns it off.
        other.Do("GroupAction.setWait", "wait", 1);
        other.Do("GroupAction.powerLimitSetting", "num", 777);
        Settle();
        Assert.Equal((false, "777"),
            (Screens.GetUI("StrongestUnionRequestUI")!.GetWidget<Switch>("ratifyTog").IsOn, Text("PowerValue")));

        UIChangeStrongestUnionIcon.Show();
        Settle();
        Tap("BAN3");
        // BAN3 is chosen in the window but not yet confirmed when the other lord sets it, so there
        // is nothing left to change and the button locks.
        other.Do("GroupAction.setGroupImg", "id", "BAN3");
        Settle();
        Assert.False(Screens.GetUI("ChangeStrongestUnionIconUI")!.GetWidget<Button>("SelectIconBtn").IsEnabled);
    }

    [Fact]
    public void What_is_taken_off_a_board_stays_away_though_somebody_writes_meanwhile()
    {
        GoHome();
        var guest = Join();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Wait(5);
        guest.Do("GroupAction.setGroupMessage", "gid", Alliance.gid, "msg", "Buy my turnips");
        UIStrongestUnionDiplomaticMessage.Show(Alliance.gid);
        Settle();
        Wait(2);
        Tap("btn_remove");
        // A new message arrives while the question about the first is open. OK must take away the
        // one that was asked about, and not whatever stands in its place by then.
        guest.Do("GroupAction.setGroupMessage", "gid", Alliance.gid, "msg", "Or my carrots");
        Settle();
        Tap("OK");
        Step(1);
        Assert.Equal((false, true), (Reads("turnips"), Reads("carrots")));

        // Whoever writes to others sees what they answer.
        UIStrongestUnionDiplomaticMessage.Show(Watchers);
        Settle();
        Type("words", "Good evening");
        // The answer comes from the Watchers after a while, under the alliance's name.
        Wait(Span.Minute);
        Assert.True(Reads("Watchers of the Gate"));
    }

    [Fact]
    public void Words_on_a_board_get_an_answer_unless_their_writer_is_blocked()
    {
        GoHome();
        var guest = Join();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Wait(5);
        guest.Do("GroupAction.setGroupMessage", "gid", Alliance.gid, "msg", "Is there cake?");
        Tap("UNION");
        Assert.Equal("1", Text("UnionForeignMessageBtn/point/Label"));
        Tap("UnionForeignMessageBtn");
        Assert.True(Reads("Is there cake?"));
        Type("words", "Only on Sundays");
        Assert.True(Reads("Only on Sundays"));
        // Until now the guest could write. Blocked, he gets alliance_blocks_you, and Ask hands
        // that refusal back to be read.
        Do(cb => BlackListMgr.Instance.SetGroupBlackList(Alliance.gid, guest.Player.Key, cb));
        Assert.Equal("alliance_blocks_you",
            guest.Ask("GroupAction.setGroupMessage", "gid", Alliance.gid, "msg", "And on Mondays?").GetString("msg"));
    }
}
