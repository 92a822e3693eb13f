/*
 * Puts a player on the throne of kingdom 2, or in the seat of a realm, by console commands such as
 * "crown 1" and "win 200", then works the screens as he would and checks what came of it. A test
 * taps or types first and then looks for the result in Messages, in the screen itself, in Player
 * and Truth, or in the lords that the server holds. Time is part of many rules here, so Wait
 * carries a test past a cooldown, a midnight or the end of a vote. Touch, Find and Buttons pick
 * out one button among rows that look alike, while OpenThrone and GoToEmpire bring the player to
 * where a test begins.
 */
namespace Crownmere.Tests;

/// <summary>What rulers do for others: titles, gifts, boons and words, and the vote on the next contest.</summary>
public sealed class CourtTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Follows one title through its whole round: given to an ally, taken back, resting, given to a
    /// lord outside the alliance, and kept through a contest. Holder asks the server after each
    /// step, so the test doesn't rest on what the screen says.
    /// </summary>
    [Fact]
    public void A_king_gives_titles_to_allies_and_to_others_and_takes_them_back()
    {
        OpenThrone();
        Tap("WonderTitle");
        // Some titles may be held already, so the test takes the first row that still shows its
        // Choose button. First throws if there is none among these seven.
        var free = ((string[])["2", "3", "4", "5", "6", "7", "8"]).First(static title => Find("KingdomTitleUI", title, "Choose").Active);
        Touch("KingdomTitleUI", free, "Choose");
        Tap("ManagerBtn");
        Assert.Equal("clan_power30", Messages[^1]);
        // The title must have gone to a lord without an account, and so not to the player himself.
        Assert.False(Holder()!.HasAccount);

        Touch("KingdomTitleUI", free, "CancelTitle");
        Tap("OK");
        Assert.Null(Holder());
        // It rests for an hour before somebody else can have it.
        Assert.False(Find("KingdomTitleUI", free, "Choose").Active);
        // One second more than the hour of 3600 seconds, so that the wait ends clearly beyond the
        // rest.
        Wait(3601);
        UIKingdomTitle.Show(2, false, "");
        Settle();
        Touch("KingdomTitleUI", free, "Choose");
        // The second giving goes by way of the other alliances, where the first took somebody from
        // the list that opened by itself.
        Tap("otherUnion");
        Tap("106");
        Tap("ManagerBtn");
        Assert.NotNull(Holder());
        Assert.False(Screens.IsUIActive("SetTitleForUnionMemberUI"));
        AssertInStep();

        // A king who keeps his throne keeps his court.
        Server.Console.Run("contest 100");
        Server.Console.Run("contest 100");
        Wait(5);
        Assert.NotNull(Holder());

        // A new login loads the player's data again, so this shows that his own title comes from
        // the server and not from what the client still remembered.
        LogIn();
        Assert.Equal(1, Player.GetInt("lord.titleId"));

        // Looks the holder up anew at each call, by the title that free names, and only among the
        // lords of kingdom 2. Null means that nobody has it, which is what the test wants after
        // the title is taken back.
        Crownmere.Server.Player? Holder() => Server.Players.All.FirstOrDefault(lord =>
            lord.State.GetInt("lord.k") == 2 && lord.State.GetString("lord.titleId") == free);
    }

    /// <summary>
    /// Takes the throne away with "crown 0" while a screen is open. Both screens that open for a
    /// chosen lord must drop their Give button, and the choice of a lord must close.
    /// </summary>
    [Fact]
    public void Whoever_loses_his_throne_while_he_chooses_has_nothing_to_give_any_more()
    {
        var lord = Server.Players.All.First(static lord => !lord.HasAccount && lord.State.GetInt("lord.k") == 2).Key;
        // Both Show methods take the same three arguments, so one loop can open either screen and
        // put it through the same loss of the throne.
        foreach (var open in new[] { UIKingdomTitle.Show, UIKingdomReward.Show })
        {
            Server.Console.Run("crown 1");
            Settle();
            open(2, true, lord);
            Settle();
            Assert.True(Reads("Give"));
            Server.Console.Run("crown 0");
            Settle();
            // The loss reaches a screen that is already open, and it gets one more step to draw
            // itself without the button.
            Step(1);
            Assert.False(Reads("Give"));
        }
        // He may still look who has a title, but chooses nobody.
        Server.Console.Run("crown 1");
        Settle();
        UIKingdomTitle.Show(2, false, "");
        Settle();
        Tap(Buttons("KingdomTitleUI", "Choose").First(static button => button.Active));
        Settle();
        Assert.True(Screens.IsUIActive("SetTitleForUnionMemberUI"));
        Server.Console.Run("crown 0");
        Settle();
        Step(1);
        // Only the choice of a lord closes. The list of titles behind it stays, since anybody may
        // read it.
        Assert.Equal((false, true), (Screens.IsUIActive("SetTitleForUnionMemberUI"), Screens.IsUIActive("KingdomTitleUI")));
    }

    [Fact]
    public void A_king_without_allies_finds_lords_in_other_alliances()
    {
        Server.Console.Run("crown 1");
        // He leaves his alliance after the crowning, so he is a king with no allies when the list
        // opens.
        Do(cb => Actor.GetUnionController().QuitUnion(cb, 0));
        UIKingdomTitle.Show(2, false, "");
        Settle();
        Tap(Buttons("KingdomTitleUI", "Choose").First(static button => button.Active));
        Settle();
        // Opening the choice must not make the client ask for the members of an alliance that he
        // no longer has, which would show up among the refused requests.
        Assert.Empty(Refused);
        Tap("106");
        Assert.True(Reads("Give"));
    }

    [Fact]
    public void A_king_thanks_a_lord_once()
    {
        UIKingdomReward.Show(2, true, Server.Players.All.First(static lord => !lord.HasAccount && lord.State.GetInt("lord.k") == 2).Key);
        Settle();
        Touch("KingdomRewardUI", "3", "FuncBtn");
        Assert.Equal("clan_power35", Messages[^1]);
        // The button must still be there, or GetComponent would have nothing to read, but it takes
        // no second tap.
        Assert.False(Find("KingdomRewardUI", "3", "FuncBtn").GetComponent<Button>()!.IsEnabled);
    }

    [Fact]
    public void A_king_who_has_spoken_in_the_chat_cannot_honour_himself_there()
    {
        // The same screen is opened for the player and for another lord of his kingdom. The second
        // round shows that the button is missing for the player alone and not for everybody.
        foreach (var speaker in new[] { TheLord, Server.Players.All.First(static lord => !lord.HasAccount && lord.State.GetInt("lord.k") == 2) })
        {
            UIChatInfo.Show(JsonTree.Create("uid", speaker.Key, "k", 2));
            Step();
            // What is expected comes from the comparison: false when the speaker is the player
            // himself, true for the other lord.
            Assert.Equal(speaker != TheLord, Screens.GetUI("ChatInfoUI")!.GetElement("conferringBtn").Active);
            Screens.CloseUI("ChatInfoUI");
        }
    }

    [Fact]
    public void A_king_speaks_to_his_kingdom_without_a_link()
    {
        OpenThrone();
        Tap("WonderNotice");
        Tap("Edit");
        Type("Message", "To the bridges! [url='https://example.com']Go[/url]");
        Tap("OK");
        Assert.Contains("To the bridges!", Text("Content"));
        // Looks only for the beginning of the tag, so it holds whether the game cuts the link out
        // or changes it into plain text.
        Assert.DoesNotContain("[url='https", Text("Content"));
    }

    [Fact]
    public void A_king_who_still_writes_at_midnight_may_speak_again()
    {
        OpenThrone();
        // Goes to 20 seconds past midnight first. Three words at 3601 seconds each then end about
        // three hours into the same day, so all of them count against that one day.
        Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now + 20);
        foreach (var word in (string[])["One", "Two", "Three"])
        {
            Do(cb => WorldController.SetKingdomMessage(word, cb));
            Wait(Span.Hour + 1);
        }
        UIKingdomNotice.Show(2);
        Settle();
        Tap("Edit");
        Type("Message", "Four");
        // Midnight passes between the typing and the OK, with the screen still open. The fourth
        // word must be judged by the new day and not by the one on which he began to write.
        Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now + 20);
        Tap("OK");
        Assert.Equal("Four", Text("Content"));
    }

    [Fact]
    public void A_king_buys_his_kingdom_a_boon_for_some_hours()
    {
        OpenThrone();
        Give("D", 5000);
        // Read before the boon, because other things may already speed up his building. The test
        // compares with this value and not with a fixed one.
        var before = Truth.GetFloat("update_buff.10_spd_build");
        Tap("WonderStrengthen");
        Touch("KingdomEnhanceUI", "1", "Goto");
        Tap("KingUseBtn");
        Assert.True(Find("KingdomEnhanceUI", "1", "Process").Active);
        // The boon adds a tenth: 0.2 before would have to read 0.3 now. Four decimals are
        // compared, since sums of floats are seldom exact.
        Assert.Equal(before + 0.1f, Truth.GetFloat("update_buff.10_spd_build"), 4);
        AssertInStep();
        Wait(8 * Span.Hour + 1);
        Assert.Equal(before, Truth.GetFloat("update_buff.10_spd_build"), 4);
    }

    [Fact]
    public void The_vote_of_a_lord_decides_when_they_fight_for_the_throne()
    {
        GoHome();
        // An end_time that lies ahead means that a vote is open. If none is, the loop moves on a
        // day at a time, for seven days at most.
        for (var day = 0; day < 7 && Player.GetInt("wonderVote.end_time") <= Now; day++)
            Wait(Span.Day);
        Tap("VOTE_TIME");
        var time = Player.GetSubJsonTree("wonderVote")!.GetIntList("list").Max();
        // The last button must belong to the latest time, which Max has just found. This rests on
        // the rows standing in the order of time.
        Tap(Buttons("KingdomWarVotingUI", "BtnVoting").Last());
        Step(1);
        Tap("OK");
        Assert.Equal("voteOK", Messages[^1]);
        Wait(Player.GetInt("wonderVote.end_time") - Now + 1);
        Assert.Equal(time, Do(static cb => WorldController.GetWonderView(2, 100, cb))!.GetInt("nextOpenTime"));
        // The vote must be over for good: its end still lies in the past after the throne was
        // asked about, so no other has begun in its place.
        Assert.True(Player.GetInt("wonderVote.end_time") <= Now);
    }

    [Fact]
    public void Whoever_is_at_war_far_away_still_votes_and_sets_flags_at_home()
    {
        GoHome();
        for (var day = 0; day < 7 && Player.GetInt("wonderVote.end_time") <= Now; day++)
            Wait(Span.Day);
        GoToEmpire();
        // The call with 0 serves to read the times on offer. The next one passes one of these
        // times and so casts the vote, which comes back as user_vote.
        var times = Do(static cb => Game.WorldMap.WonderVote(0, cb))!.GetIntList("list");
        Assert.Equal(times[0], Do(cb => Game.WorldMap.WonderVote(times[0], cb))!.GetInt("user_vote"));
        // The flag names kingdom 2, although he stands in realm 91 when he sets it. After "realm
        // 91" and a new login he must find it at home.
        var flag = JsonTree.Create("k", 2, "x", 100, "y", 100, "name", "Meet here", "type", 5, "img", "3");
        Do(cb => Game.Bookmarks.SetBookMark(flag, cb));
        Server.Console.Run("realm 91");
        Wait(5);
        LogIn();
        Assert.Equal(2, Player.GetInt("k"));
        Assert.NotNull(Game.Bookmarks.GetImgmark("3", 5));
    }

    /// <summary>His throne is where it was.</summary>
    [Fact]
    public void A_king_who_is_at_war_far_away_still_rules_at_home()
    {
        GoHome();
        GoToEmpire();
        UIWorldMap.ShowAndMove(262, 518, k: 2);
        // The map changes kingdoms behind a curtain of clouds. The throne is opened only when k
        // has become 2 and the curtain is gone.
        StepUntil(static () => Player.GetInt("k") == 2 && !Screens.IsUIActive("CloudLoadingUI"), "His kingdom doesn't show.");
        // OpenThrone would go home first, and this test is about ruling from afar, so the screen
        // is opened directly.
        UIWonderDetail.Show(2, 100);
        Settle();
        Tap("WonderStrengthen");
        Touch("KingdomEnhanceUI", "1", "Goto");
        Tap("KingUseBtn");
        Assert.True(Find("KingdomEnhanceUI", "1", "Process").Active);
        Screens.CloseUI("KingdomEnhanceUI");
        Tap("WonderNotice");
        Assert.True(Screens.FindUI("KingdomNoticeUI")!.FindDeep("Edit")!.Active);
    }

    /// <summary>Some of them have stayed at home, and some are at war too.</summary>
    [Fact]
    public void A_king_who_is_at_war_far_away_still_thanks_his_lords()
    {
        GoHome();
        GoToEmpire();
        Watch(Span.Hour);
        foreach (var k in (int[])[2, 91])
        {
            // The key tells from which kingdom a lord comes and k where he is now. So this finds
            // one of kingdom 2 who stayed there, and then one who is in realm 91.
            var lord = Server.Players.All.First(lord => lord.Key.StartsWith("GU_2_") && !lord.HasAccount && lord.State.GetInt("k") == k);
            UIWorldMap.ShowAndMove(lord.State.GetInt("x"), lord.State.GetInt("y"), k: k);
            StepUntil(() => Player.GetInt("k") == k && !Screens.IsUIActive("CloudLoadingUI"), "He doesn't show.");
            GoTo(lord.State.GetInt("x"), lord.State.GetInt("y"));
            Tap("GiveRewardsBtn");
            Assert.True(Screens.IsUIActive("KingdomRewardUI"));
            Screens.CloseUI("KingdomRewardUI");
            // The second way to the same screen, through the page about the lord instead of the
            // map.
            UIViewLordInfo.Show(lord.Key);
            Settle();
            Tap("viewBtn3");
            Tap("RewardBtn");
            Assert.True(Screens.IsUIActive("KingdomRewardUI"));
            Screens.CloseUI("KingdomRewardUI");
        }
    }

    [Fact]
    public void The_lords_of_the_ancient_realm_vote_once_for_each_holy_site()
    {
        GoHome();
        Server.Console.Run("join 90");
        for (var hour = 0; hour < 30 && Player.GetInt("wonderVote.end_time") <= Now; hour++)
            Wait(Span.Hour);
        Vote();
        Assert.False(Screens.FindUI("WonderWarVotingUI")!.GetElement("Toggle/HolyCastle/Point").Active);
        Tap("BtnVoting");
        Assert.Equal("word_alreadyVoted", Messages[^1]);
        // There is no vote on the others now. Nothing sends him there, and that doesn't end the one that there is.
        foreach (var site in (string[])["Sanctuary", "HolyZone", "Temple"])
        {
            Assert.False(Screens.FindUI("WonderWarVotingUI")!.GetElement($"Toggle/{site}/Point").Active);
            Tap(site);
        }
        Tap("Close");
        // The other sites have no open vote, and visiting their tabs must not overwrite the end of
        // the one that runs.
        Assert.True(Player.GetInt("wonderVote.end_time") > Now);
        // The vote still runs, but he has cast his, so nothing calls him to it any more.
        Assert.False(Game.Features.CheckFeatureIsUnlock("VOTE_TIME"));
        // Whoever is called to the vote on another site finds that one.
        for (var hour = 0; hour < 30 && !Game.Features.CheckFeatureIsUnlock("VOTE_TIME"); hour++)
            Wait(Span.Hour);
        Vote();

        void Vote()
        {
            // No site is chosen here, so the tap on BtnVoting only works if the screen itself
            // opens at the site whose vote is on.
            UIWonderWarVoting.Show();
            Settle();
            Step(1);
            Tap("BtnVoting");
            Tap("OK");
            Assert.Equal("voteOK", Messages[^1]);
        }
    }

    [Fact]
    public void A_king_who_leads_his_alliance_makes_knights()
    {
        // He may come to lead it after his crowning.
        Server.Console.Run("crown 1");
        Server.Console.Run("post 9");
        GoHome();
        UITarotKnightsTitle.Show();
        Settle();
        Touch("TarotKnightsTitleUI", "4", "btn_appoint");
        // The player himself stands first.
        Tap(Buttons("StrongestUnionMemberUI", "ManagerBtn").First());
        Settle();
        Assert.Contains(Server.Players.All, static lord => lord.State.GetInt("lord.tarotKnightsTitle") == 4);
        Touch("TarotKnightsTitleUI", "4", "btn_remove");
        Tap("OK");
        Assert.DoesNotContain(Server.Players.All, static lord => lord.State.GetInt("lord.tarotKnightsTitle") == 4);
        Touch("TarotKnightsTitleUI", "4", "btn_appoint");
        // A title that was just taken back rests, so the second appointment is met with this
        // answer.
        Assert.True(Reads("This title can't be given again yet."));
    }

    [Fact]
    public void The_lord_of_the_holy_city_gives_titles_and_buys_what_is_his_alone()
    {
        GoHome();
        UIMilitaryStore.Show();
        Settle();
        // Before he holds the city the store must refuse him. The same button sells to him further
        // down.
        Touch("MilitaryStoreUI", "list", "buy_btn");
        Assert.Equal("HolyWarOnlyForLord", Messages[^1]);
        Screens.CloseUI("MilitaryStoreUI");

        Server.Console.Run("join 90");
        Wait(5);
        Server.Console.Run("win 200");
        Wait(5);
        Assert.True(WorldController.IsHoly());
        UIKingdomTitle.ShowAncientTitle(90, false, "");
        Settle();
        Touch("KingdomTitleUI", "21", "Choose");
        Tap("ManagerBtn");
        Assert.Contains(Server.Players.All, static lord => lord.State.GetInt("lord.ancientTitle") == 21);
        Screens.CloseUI("KingdomTitleUI");

        UIMilitaryStore.Show();
        Settle();
        var (merit, medals) = (Game.WorldMap.MilitaryScore, Game.Bag.GetItemCount("HERO_MEDAL"));
        // It binds him to his place, so he may think again.
        foreach (var answer in (string[])["Cancel", "OK"])
        {
            // Checked at the head of each round. In the second round it proves that Cancel cost no
            // merit and left him free to move; only then does OK buy.
            Assert.Equal((merit, true), (Game.WorldMap.MilitaryScore, Game.Lord.holyCanTransfer));
            Touch("MilitaryStoreUI", "list", "buy_btn");
            Tap("use");
            Tap(answer);
        }
        Assert.False(Game.Lord.holyCanTransfer);
        Assert.Equal((merit - 600, medals + 50), (Game.WorldMap.MilitaryScore, Game.Bag.GetItemCount("HERO_MEDAL")));
        Assert.Equal(merit - 600, Truth.GetInt("ancientView.EXPLOIT"));
        AssertInStep();

        // The season's end pays him for the time for which he has held the city, and for his merit.
        Server.Console.Run("events ANCIENT end");
        Wait(5);
        var mails = $"{Mails()}";
        Assert.Contains("ancient_keeper_place", mails);
        Assert.Contains("ancient_merit_place", mails);
    }

    [Fact]
    public void Whoever_holds_the_holy_city_after_the_last_fight_keeps_it()
    {
        GoHome();
        Server.Console.Run("join 90");
        Wait(5);
        Server.Console.Run("win 200");
        Assert.Equal(1, HoldType());
        // Moves to two hours before the season's end, so that the next win comes late enough to
        // decide who keeps the city.
        Wait(Player.GetInt("ancientView.end_time") - Now - 7200);
        Server.Console.Run("win 200");
        // Whether they fight just now or not, they have done so then.
        for (var i = 0; i < 2 && HoldType() == 1; i++)
            Server.Console.Run("contest 200");
        Assert.Equal(2, HoldType());

        // Asks the server for the ranking at each call and reads the player's own row. If he has
        // no row there, the test stops with an exception.
        int HoldType() => Do(static cb => WorldController.HolyRankView("200", cb))!.GetSubJsonTreeList("rank_list")
            .Find(static row => row.GetString("uidk") == Game.Lord.uidk)!.GetInt("hold_type");
    }

    /// <summary>
    /// The war must be on before he can join its realm, and the wait lets the server carry out the
    /// move.
    /// </summary>
    void GoToEmpire()
    {
        Server.Console.Run("empire start");
        Server.Console.Run("join 91");
        Wait(5);
    }

    void OpenThrone()
    {
        GoHome();
        UIWonderDetail.Show(2, 100);
        Settle();
    }

    /// <summary>
    /// Taps a button in one row of a list. The step before the search gives the screen time to draw
    /// its rows, and the step and Settle after it let the answer arrive before the test reads on.
    /// </summary>
    void Touch(string screen, string row, string button)
    {
        Step(1);
        Tap(Find(screen, row, button));
        Step(1);
        Settle();
    }

    /// <summary>
    /// Gives the buttons of that name in the order in which the screen holds them, on which First
    /// and Last in the tests rely.
    /// </summary>
    static IEnumerable<GameObject> Buttons(string screen, string name) => Screens.FindUI(screen)!.GetComponentsInChildren<Button>()
        .Select(static button => button.gameObject).Where(button => button.Name == name);

    /// <summary>Something in a row of a list.</summary>
    static GameObject Find(string screen, string row, string name) => Screens.FindUI(screen)!.FindDeep(row)!.FindDeep(name)!;
}
