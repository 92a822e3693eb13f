/*
 * Checks moves between kingdoms by tapping through the immigration screens and by sending requests
 * directly, then compares where the lord lives with what is left in his bag. A log in follows
 * where a changed server state has to reach the client before the next step. The remaining tests
 * cover the king's control over newcomers, questions about the list of kingdoms answered from a
 * state written by hand, the rule for prices, and the editor for announcements.
 */
namespace Crownmere.Tests;

/// <summary>The kingdoms, moves between them, and what their kings decide.</summary>
public sealed class KingdomTests : GameTest
{
    const int Far = 3;

    [Fact]
    public void A_city_moves_to_another_kingdom_for_good()
    {
        Give("TRANSFER_IMMIGRANT", 3);
        var old = Player.GetInt("lord.k");
        UIImmigration.Show(JsonTree.Create("itemId", "TRANSFER_IMMIGRANT", "k", Far, "x", 90, "y", 176));
        Settle();
        Tap("btn");
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
        Settle();
        Assert.Contains(Localization.Get("word_transfer_suc"), Messages.Select(Localization.Get));
        // One of the three items is spent, so two are left. The current and the previous kingdom
        // both read Far, which makes the move a lasting one and no visit.
        Assert.Equal((Far, Far, Far, 2),
            (Player.GetInt("lord.k"), Player.GetInt("preKid"), Game.Servers.GetCurKid(), Game.Bag.GetItemCount("TRANSFER_IMMIGRANT")));
        // Without this the test would also pass for a lord who had lived in Far from the start.
        Assert.NotEqual(Far, old);
        AssertInStep();

        LogIn();
        Assert.Equal(Far, Player.GetInt("lord.k"));
    }

    [Fact]
    public void Lords_of_the_empire_move_elsewhere_for_less()
    {
        const int Imperial = 5;
        GrowTo(30);
        Give("TRANSFER_IMMIGRANT", 9);
        Do(static cb => Game.WorldMap.ReqImmigration(Imperial, 90, 176, "TRANSFER_NOVICE", cb));
        // The event starts after the move into kingdom 5 and before the log in, so the client
        // begins its session with both.
        Server.Console.Run("events IMGRANT_DISCOUNT start");
        LogIn();
        GoHome();
        Tap("IMGRANT_DISCOUNT");
        Tap("GoBtn");
        Assert.True(Reads("-30"));
        // The ancient realm and the mines are no kingdoms.
        Assert.Equal(["1", "2", "3", "4", "5", "58"],
            Elements.Find<XList>(Screens.FindUI("KingdomListUI")!, "list")!.Select(static row => row.gameObject.Name));
        Tap("3/GoToBtn");
        Step(3);
        Settle();
        // Going there changes only k, the kingdom on view. The lord's own lord.k is checked after
        // the move further down.
        Assert.Equal((Far, false), (Player.GetInt("k"), Screens.IsUIActive("EmigrantDiscountUI")));

        UIMapBlockInfo.Show(Far, 90, 176);
        Settle();
        Tap("TransferBtn");
        Tap("OK");
        // The price on the screen must be the price that is paid: 9 items less 2 leave the 7 in
        // the last line.
        Assert.Equal("Needed: 2", Text("need"));
        Tap("btn");
        Assert.Equal((Far, 7), (Player.GetInt("lord.k"), Game.Bag.GetItemCount("TRANSFER_IMMIGRANT")));
    }

    [Fact]
    public void Whoever_was_shown_a_discount_pays_no_more_when_it_ends()
    {
        GrowTo(30);
        Give("TRANSFER_IMMIGRANT", 2);
        Give("D", 5000);
        Do(static cb => Game.WorldMap.ReqImmigration(5, 90, 176, "TRANSFER_NOVICE", cb));
        Server.Console.Run("events IMGRANT_DISCOUNT start");
        LogIn();
        UIImmigration.Show(JsonTree.Create("itemId", "TRANSFER_IMMIGRANT", "k", Far, "x", 90, "y", 176));
        Settle();
        // Noted once the screen has shown its price, because the refused move may touch neither
        // the items nor the diamonds.
        var diamonds = TheLord.Count("D");
        // The discount ends while the screen still shows the lower price. The tap then agrees to
        // less than the move costs, so the answer is Agreement.Dearer, and the lord stays in 5
        // with both items.
        Server.Console.Run("events IMGRANT_DISCOUNT end");
        Tap("btn");
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
        Assert.Equal((5, 2, diamonds), (Player.GetInt("lord.k"), TheLord.Count("TRANSFER_IMMIGRANT"), TheLord.Count("D")));
        Assert.Contains(Localization.Get(Agreement.Dearer), Messages.Select(Localization.Get));
    }

    /// <summary>What follows the tap when other lords of the account, by the levels of their castles, live there already.</summary>
    [Theory]
    [InlineData("word_transfer_suc")]
    [InlineData("word_transfer_suc", 10)]
    [InlineData("StrongestUnionWriteEmailUI", 11)]
    [InlineData("notice_impossible_immigrate", 3, 4)]
    public void On_old_maps_a_small_lord_of_the_account_gives_way_to_the_newcomer(string outcome, params int[] castles)
    {
        Give("TRANSFER_IMMIGRANT", 1);
        UIImmigration.Show(JsonTree.Create("itemId", "TRANSFER_IMMIGRANT", "k", Far, "x", 90, "y", 176));
        Settle();
        // The other lords are written into the client's state alone, keyed by the level of their
        // castle, so the levels within one row must differ. One lord of level 10 gives way, one of
        // level 11 leads to the letter, and two stop the move even at levels 3 and 4.
        foreach (var castle in castles)
            Player.SetSubJsonTree($"ChangeKidRuleInfo.{castle}",
                JsonTree.Create("curKid", Far, "bornKid", Far, "B1Lv", castle, "name", "Edda"), false);
        // This flag is static and outlives the test, so it is set back even when the tap throws.
        GlobalManager.IS_NEW_MAP = false;
        try
        {
            Tap("btn");
        }
        finally
        {
            GlobalManager.IS_NEW_MAP = true;
        }
        // Only a single other lord raises a question. With none the move goes ahead at once, and
        // with two it is refused at once, so there is no button to tap.
        if (castles.Length == 1)
            Tap(outcome == "word_transfer_suc" ? "OK" : "Write to us");
        // The outcome is either the name of a screen or the key of a message, so one of the two is
        // enough. If both fail, the messages that did come are listed.
        Assert.True(Screens.IsUIActive(outcome) || Messages.Contains(outcome), string.Join(", ", Messages));
        Assert.Equal(outcome == "word_transfer_suc" ? Far : 2, Player.GetInt("lord.k"));
    }

    [Fact]
    public void A_closed_kingdom_takes_in_no_newcomer_until_he_has_played_for_long_or_paid_for_much()
    {
        const int Closed = 58, Month = 30 * Span.Day;
        Give("TRANSFER_NOVICE", 1);
        Assert.Equal(MoveRules.Closed, Try());
        // Thirty days of play are enough by themselves, and the lower bound counts as reached: by
        // the time of the check at least a full Month has passed.
        Change(static state => state.SetInt64("reg_time", Now - Month));
        Assert.Equal("MessageBox", Try());
        // Makes him a newcomer again, so that the next success can come from svip_lv alone.
        Change(static state => state.SetInt64("reg_time", Now));
        Assert.Equal(MoveRules.Closed, Try());
        Change(static state => state.SetInt("svip_lv", 3));
        Assert.Equal("MessageBox", Try());
        Tap("OK");
        Tap("btn");
        Assert.Equal(Closed, Player.GetInt("lord.k"));
        AssertInStep();

        // What the map says, and the server says the same.
        string Try()
        {
            // Change alters the server's state, so the client must log in before its map can judge
            // by the new values.
            LogIn();
            GoIntoTheWorld();
            UIWorldMap.ShowAndMove(90, 176, k: Closed);
            Settle();
            UIMapBlockInfo.Show(Closed, 90, 176);
            Settle();
            Tap("TransferBtn");
            if (Screens.IsUIActive("MessageBox"))
                return "MessageBox";
            var refusal = Messages[^1];
            // The map has refused by its own check, and this request goes past it to the server.
            // The map leaves the key of a text among the messages while the server's refusal
            // arrives translated, which is why only the first is looked up.
            Game.WorldMap.ReqImmigration(Closed, 90, 176, "TRANSFER_NOVICE", static _ => { });
            Settle();
            Assert.Equal(Localization.Get(refusal), Messages[^1]);
            return refusal;
        }
    }

    [Fact]
    public void A_refused_move_changes_nothing_and_the_next_one_is_no_immigration()
    {
        Give("TRANSFER_IMMIGRANT", 3);
        var (home, arrived) = (Player.GetInt("lord.k"), false);
        // Nobody moves into the sea, nor to a kingdom in which nobody lives any more.
        foreach (var (k, x, y) in new[] { (Far, 0, 0), (1, 90, 176), (6, 90, 176) })
        {
            // The callback stands for a successful arrival, so arrived must still be false after
            // all three attempts.
            Game.WorldMap.ReqImmigration(k, x, y, "TRANSFER_IMMIGRANT", _ => arrived = true);
            Settle();
        }
        // A move within the own kingdom follows directly. If a refused attempt had left its target
        // behind, GetPreKid would now name another kingdom than home.
        Server.Console.Run("move 90 180");
        Settle();
        Assert.Equal((home, false, 3), (CrossWarController.GetPreKid(), arrived, Game.Bag.GetItemCount("TRANSFER_IMMIGRANT")));
    }

    [Fact]
    public void Only_a_king_decides_who_may_move_into_his_kingdom()
    {
        // Opened first for a lord who is no king: choosing a rule brings only a message, and the
        // button to save stays hidden. The same choice is repeated below with the crown.
        UIImmigrationControl.Show(false, true, Player.GetInt("lord.k"));
        Settle();
        Tap("3");
        Assert.Equal("clan_power36_1", Messages[^1]);
        Assert.False(Screens.FindUI("ImmigrationControlUI")!.GetElement("Btn_save").Active);

        Server.Console.Run("crown 1");
        Settle();
        Assert.Equal(1, Player.GetInt("lord.titleId"));
        UIImmigrationControl.Show(true, true, Player.GetInt("lord.k"));
        Settle();
        Tap("3");
        Tap("Btn_save");
        // Asks the server again instead of trusting the screen, so the rule must have been saved.
        Assert.Equal(3, Do(cb => WorldController.GetKingdomMigrateManageView(Player.GetInt("lord.k"), cb))!.GetInt("type"));
    }

    [Fact]
    public void The_list_of_kingdoms_answers_where_a_lord_belongs_and_what_is_open()
    {
        // The times lie just beside their limits. Kingdom 2 opened 86399 seconds ago and counts 0
        // days, kingdom 5 a full Span.Day ago and counts 1. War 90 is running, while war 91 begins
        // at this very second and does not count yet.
        Player.SetJson(JsonTree.Parse($$"""
            {"cross_zone":1,"lord":{"k":4},"serverInfo":{
             "user_server":[{"curKid":4,"back_id":2,"svip":3},{"curKid":9,"svip":7}],
             "ancient_list":[{"kid":90,"start_time":{{Now - 9}},"end_time":{{Now + 99}} },{"kid":91,"start_time":{{Now}},"end_time":{{Now + 99}} }],
             "server":[
              {"kid":2,"back_id":2,"earth_hide":17,"ancient_kid":90,"ancient_area":3,"combine_k":17,"start_time":{{Now - 86399}} },
              {"kid":4,"back_id":8,"map_id":4,"uid":"{{ZemPropController.uidk}}","cross_zone":1,"crossWarSTime":{{Now - 9}},"crossWarETime":{{Now + 99}} },
              {"kid":5,"ancient_kid":91,"start_time":{{Now - Span.Day}} },
              {"kid":6,"ancient_notice":{"st":{{Now - 90000}},"et":{{Now + 99999}},"day":0.5} }]} }
            """)!);
        var servers = Game.Servers;
        // The lord stands in the empire; his home has become a part of kingdom 17.
        Assert.Equal(17, servers.GetCurKid());
        Assert.Equal((7, 0, 1), (servers.UserAccountMaxSVIP(), servers.GetServerOpenDays(2), servers.GetServerOpenDays(5)));
        Assert.Equal((2, 1, 0), (servers.IsAncientWarServer(2), servers.IsAncientWarServer(90), servers.IsAncientWarServer(5)));
        Assert.Equal((2, 0), (servers.IsAncientNoticeTime(6), servers.IsAncientNoticeTime(2)));
        // The list names both wars, begun or not. Kingdom 2 appears as 17 with its area 3, and
        // kingdom 5, which has no area, with 0.
        Assert.Equal("""{"90":{"17":3},"91":{"5":0}}""", servers.GetAncientWarList().ToString());
        Assert.True(servers.IsEmperor() && servers.CheckIsCrossWarTime(4) && servers.BeMerged(2) && !servers.BeMerged(5));
        // Replaces the invented state with the server's own.
        LogIn();
    }

    /// <summary>
    /// A price of 10 at 0.7 becomes 7. At 0.05 it would be 0.5, which is lifted to 1, so no
    /// discount makes a move free. TRANSFER_NOVICE does not follow the price: one item is enough
    /// where 10 are asked.
    /// </summary>
    [Theory]
    [InlineData("TRANSFER_IMMIGRANT", 10, 0.7f, 7)]
    [InlineData("TRANSFER_IMMIGRANT", 10, 0.05f, 1)]
    [InlineData("TRANSFER_IMMIGRANT", 10, 1f, 10)]
    [InlineData("TRANSFER_NOVICE", 10, 1f, 1)]
    public void Emigrants_pay_less_but_never_nothing(string item, int cost, float discount, int expected) =>
        Assert.Equal(expected, MoveRules.Cost(item, cost, discount));

    [Fact]
    public void Announcements_are_cut_at_their_limit_and_released_when_their_time_comes()
    {
        var text = "";
        // The face takes two chars, so the text has 301 and the limit of 300 falls in the middle
        // of it. It is dropped whole and 299 letters remain, as half a pair would be no valid
        // character.
        UIEditMessage.Show("", new string('a', 299) + "😀", info => text = info.GetString("content"), Now + 90, 1, "word_Release");
        Settle();
        Assert.Equal("299/300", Text("LimitLbl"));
        // A second may pass between opening and reading, so 01:29 is as good as 01:30.
        Assert.Matches("01:(30|29)", Text("xcountdown"));
        // Before the release time OK does nothing and the screen stays. The same tap works after
        // 91 seconds, one past the limit.
        Tap("OK");
        Assert.True(Screens.IsUIActive("EditMessageUI"));
        Wait(91);
        Tap("OK");
        Assert.Equal(new string('a', 299), text);

        // Forty line breaks make the text higher than its page, so there is something to scroll.
        UIEditMessage.Show("", new string('\n', 40) + "the end", null, 0, 1, "word_Release");
        Settle();
        var field = Elements.Find<TextInput>(Screens.FindUI("EditMessageUI")!, "Message")!;
        var page = Screens.FindUI("EditMessageUI")!.GetComponentInChildren<ScrollView>()!;
        var below = page.gameObject.LocalPosition.Y;
        field.OnWheel(9);
        Step(1);
        Assert.True(page.gameObject.LocalPosition.Y < below - 100);
        // A key that moves the caret brings the page back to it, and the caret stands at the end
        // of the text, where the page was before the wheel.
        field.OnKey(Key.Right);
        Assert.Equal(below, page.gameObject.LocalPosition.Y, 1f);
    }
}
