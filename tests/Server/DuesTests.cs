/*
 * Checks on a saved world that a lord keeps what is due to him over long absences, full stores and
 * broken-off fights. The constructor opens the world and lets one lord log in; the tests send his
 * requests with m_lord, alter him with Change and move time with Pass. What reaches him by mail is
 * fetched and summed by Gifts. Dispose searches the log after each test, so a failure that the
 * server only wrote down counts too, and tests that end without an assertion rely on that.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>
/// What a lord has earned or paid for stays his: while he is away, when his stores are full, and when he leaves in the middle.
/// </summary>
public sealed class DuesTests : SavedWorldTest
{
    /// <summary>
    /// Arena is sent as "ancient" and picks the arena; Fight and TitleFight are sent as "pk_type".
    /// </summary>
    const int Arena = 1, Fight = 15, TitleFight = 16;

    readonly OtherLord m_lord;

    public DuesTests()
    {
        Open(Usual with { Veterans = true, DoNeighboursSleep = true });
        m_lord = new OtherLord(Server, "device-1").Listen();
    }

    public override void Dispose()
    {
        // Closing comes before the search, so that what the server logs while it shuts down is
        // searched as well.
        base.Dispose();
        Assert.DoesNotContain(Log, static line => line.Contains(" failed: "));
    }

    Player Lord => m_lord.Player;

    /// <summary>
    /// Runs in a turn of the server and on the player that Take returns, as the changes in the
    /// other tests do.
    /// </summary>
    void Change(Action<Player> change) => Server.InTurn(() => change(Server.Players.Take(Lord)));

    /// <summary>What the mails with a text hold.</summary>
    JsonTree Gifts(string text)
    {
        var gifts = new JsonTree();
        // The ids are listed in full before the first reward is fetched. Fetching is part of the
        // call, so it also gives the lord the goods that it counts.
        foreach (var id in m_lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows
            .Where(mail => mail.Row.GetInt("reward_fn") == 1 && mail.Row.GetString("preview1.key") == text + "_title")
            .Select(static mail => mail.Id).ToList())
            gifts.AddNumberic(m_lord.Do("MailAction.getMailReward", "mail", id).GetSubJsonTree("reward")!);
        return gifts;
    }

    void Pass(long seconds) => Server.Console.Run($"skip {seconds}");

    [Fact]
    public void What_finds_no_room_stays_in_the_field_as_long_as_that_is_there()
    {
        const string Field = "61";
        var good = "";
        Change(lord =>
        {
            var field = lord.State.GetSubJsonTree("maincity.building_list." + Field)!;
            field["build_lv"] = 20;
            good = Server.Tables.Row("building", field.GetString("build_id")).GetString("20.effect.p_target");
            // Change adds to what he has, so the negative count empties his store and the first
            // harvest finds room.
            lord.Change(good, -lord.Count(good));
        });
        Pass(Span.Week);
        var whole = Harvest();
        Pass(Span.Week);
        var warehouse = Lord.State.GetInt("maincity.building_list.23.build_lv");
        var limit = Server.Tables["building"].GetInt64($"B20.{warehouse}.resource_storage_limit.{good}");
        // Leaves room for exactly 50. With a whole harvest of 1,000, that brings 50, the next one
        // 0, and 950 must stay in the field.
        Change(lord => lord.Change(good, limit - 50 - lord.Count(good)));
        Assert.Equal(50, Harvest());
        Assert.Equal(0, Harvest());
        m_lord.Do("BuildingAction.buildingUpgrade", "build_idu", Field, "queue", 1);
        // Now there is room again, so the 0 that follows comes from the building work and not from
        // a full store.
        Change(lord => lord.Change(good, -lord.Count(good)));
        Assert.Equal(0, Harvest());
        Pass(Lord.State.GetInt64("maincity.queue.1.time") - Server.Clock.Now);
        // The 950 of the example must have outlasted the work; up to 1,300 is allowed, as the
        // field goes on growing.
        Assert.InRange(Harvest(), whole - 50, 1.3 * whole);

        // When the field goes, all comes along.
        Pass(Span.Week);
        // The store is filled to its limit, so whatever tearing down the field brings must lie
        // above it.
        Change(lord => lord.Change(good, limit - lord.Count(good)));
        m_lord.Do("BuildingAction.agreeDelet", "build_idu", Field); // sic
        Assert.True(Lord.Count(good) - limit >= whole);

        long Harvest() => m_lord.Do("BuildingAction.win", "build_list", $"[{Field}]").GetInt64($"build_list_win.{Field}.{good}");
    }

    [Fact]
    public void What_a_full_store_takes_piece_by_piece_is_missing_in_the_field()
    {
        const string Field = "61";
        var (good, limit) = ("", 0L);
        Change(lord =>
        {
            var field = lord.State.GetSubJsonTree("maincity.building_list." + Field)!;
            field["build_lv"] = 20;
            good = Server.Tables.Row("building", field.GetString("build_id")).GetString("20.effect.p_target");
            limit = Server.Tables["building"].GetInt64($"B20.{lord.State.GetInt("maincity.building_list.23.build_lv")}.resource_storage_limit.{good}");
        });
        // Empties the field first, so that the hour to be measured starts from nothing.
        Harvest(0);
        Pass(Span.Hour);
        var whole = 0L;
        // With room for one piece each time, 40 harvests must bring 40. They and the rest then
        // have to equal the next hour's harvest taken in one go, so neither fractions nor pieces
        // may be lost or doubled.
        for (var i = 0; i < 40; i++)
            whole += Harvest(limit - 1);
        Assert.Equal(40, whole);
        whole += Harvest(0);
        Pass(Span.Hour);
        Assert.Equal(whole, Harvest(0));

        long Harvest(long store)
        {
            // Sets the store to a given amount before each harvest, whatever the last one brought.
            Change(lord => lord.Change(good, store - lord.Count(good)));
            return m_lord.Do("BuildingAction.win", "build_list", $"[{Field}]").GetInt64($"build_list_win.{Field}.{good}");
        }
    }

    [Fact]
    public void Each_day_in_the_arena_is_paid_and_bought_attacks_stay()
    {
        m_lord.Do("ArenaAction.view", "ancient", Arena);
        m_lord.Do("ArenaAction.getRankReward", "ancient", Arena);
        // Bought before the week passes: the 15 attacks expected afterwards are these ten and five
        // others.
        m_lord.Do("ArenaAction.buyTimes", "ancient", Arena, "num", 10);
        Pass(Span.Week);
        var place = m_lord.Do("ArenaAction.view", "ancient", Arena).GetInt("last_rank");
        // The prize is that of the row whose range of ranks holds his last place, both ends
        // included.
        var prize = Server.Tables["cross_arena_ranking_reward"].Values.OfType<JsonTree>()
            .First(row => row.GetInt("start_rank") <= place && place <= row.GetInt("end_rank")).GetInt("res.D");
        // The last one of seven waits in the arena itself.
        Assert.Equal((15, 6 * prize), (Lord.State.GetInt("arena_attack_num"), Gifts("mail_arena").GetInt("D")));
        // Fetches the seventh day's prize by hand; the other six have come by mail.
        m_lord.Do("ArenaAction.getRankReward", "ancient", Arena);

        // In the ancient realm nobody can fetch one when the arena has closed.
        Server.Console.Run("events ANCIENT_ARENA start");
        m_lord.Do("ArenaAction.view", "ancient", 2);
        // One day passes with the arena open and one after its end, so that the prize has time to
        // arrive as a letter.
        Pass(Span.Day);
        Server.Console.Run("events ANCIENT_ARENA end");
        Pass(Span.Day);
        Assert.True(Gifts("mail_arena").GetInt("D") >= 20);
    }

    [Fact]
    public void Whoever_leaves_a_fight_has_lost_it()
    {
        var hero = Lord.State.GetSubJsonTree("heroView.had")!.GetKeys()[0];
        var team = JsonTree.Create("1", JsonTree.Create("heroidu", hero, "hero_pos", 0));
        var foe = m_lord.Do("ArenaAction.view", "ancient", Arena).GetSubJsonTreeList("pk_list")[0];
        // He logs in again, or has given up and looks at his reports.
        foreach (var lost in (int[][])[[2], [2, 2]])
        {
            // Opens a fight and never sends a result. The first time a new login follows, the
            // second time only the look at the log; a 2 in "win" is a defeat, so the log must read
            // 2 and then 2, 2.
            m_lord.Do("AttackAction.attackPreInfo", "pk_type", Fight, "ancient", Arena, "rank", foe["rank"], "form_json", team);
            if (lost.Length == 1)
                m_lord.Do("IndexAction.run");
            Assert.Equal(lost, m_lord.Do("ArenaAction.pkLog", "ancient", Arena).GetSubJsonTreeList("arenaLog")
                .ConvertAll(static fight => fight.GetInt("win")));
        }

        Server.Console.Run("events H_CROSS_ARENA start");
        m_lord.Do("RankingAction.rankView", "type", 25, "page", 1, "page_num", 10);
        // A known score of 2,000 makes the loss measurable: the fight he leaves must cost at least
        // 1 and at most 100 points.
        Change(static lord => lord.Notes.SetInt("events.H_CROSS_ARENA.score", 2000));
        var rival = m_lord.Do("HighArenaAction.changeRival").GetSubJsonTreeList("rival_data")[0];
        m_lord.Do("AttackAction.attackPreInfo", "pk_type", TitleFight, "fuidk", rival["uidk"], "form_json", JsonTree.Create("1", team));
        Assert.InRange(m_lord.Do("RankingAction.rankView", "type", 25, "page", 1, "page_num", 10).GetInt("my_score"), 1900, 1999);
    }

    [Fact]
    public void Whoever_empties_his_teams_chest_often_finds_as_much()
    {
        var finds = Server.Tables["barrier"].GetTree(Lord.State.GetString("dungeonView.dungeon") + ".finds");
        // Empties the chest so that counting starts now. Ask is used because there may be nothing
        // in it yet.
        m_lord.Ask("AttackAction.getGjBoxReward");
        var before = finds.GetKeys().ToDictionary(static item => item, Lord.Count);
        for (var i = 0; i < 72; i++)
        {
            Pass(10 * Span.Minute);
            m_lord.Do("AttackAction.getGjBoxReward");
        }
        // 72 visits every ten minutes are 720 minutes. A find of 0.05 a minute is half a piece per
        // visit; rounding down each time would give 0, where 36 are due. One piece more or less is
        // allowed.
        Assert.All(before, find => Assert.InRange(Lord.Count(find.Key) - find.Value - finds.GetDouble(find.Key) * 720, -1, 1.01));
    }

    [Fact]
    public void The_goddess_counts_the_fights_of_a_war_together_and_brings_back_whom_nobody_asks_for()
    {
        Server.Console.Run("war open");
        var before = Lord.State.GetInt64("soldier_list.S30.sum");
        // Ten falls of 100 make 1,000 dead, of whom the goddess can wake 500 and 250 lie in the
        // infirmary. An entry of 310 isn't counted among these.
        for (var i = 0; i < 10; i++)
            Server.Console.Run("fall S30 100");
        var view = m_lord.Do("CrossWarAction.warGoddessView");
        Assert.Equal((1000, 500), (view.GetInt("dead_soldier.S30"), view.GetInt("wake_up_soldier.S30")));
        Assert.Equal(250, Lord.State.GetTree("icuSoliderView.icu_list").Values.OfType<JsonTree>() // sic
            .Where(static entry => entry.GetString("id") == "S30" && entry.GetInt("num") != 310).Sum(static entry => entry.GetInt("num")));
        // Nobody asks the goddess for them. After four days the 500 must be back by themselves,
        // which leaves the lord 500 short of his old sum.
        Pass(4 * Span.Day);
        m_lord.Do("LordAction.lordView");
        Assert.Equal(before - 500, Lord.State.GetInt64("soldier_list.S30.sum"));
    }

    [Fact]
    public void An_empty_board_of_the_wishing_star_is_filled_again_and_the_last_wishes_come_true()
    {
        Server.Console.Run("events STAR start");
        // Eleven more than the board holds, so that draws of ten go past its end: with 100 prizes
        // there are 111 wishes and 110 draws, and the last ones need a new board.
        var wishes = Server.Tables["lucky_star"].Values.OfType<JsonTree>().Sum(static prize => prize.GetInt("num")) + 11;
        Change(lord => lord.Notes.SetInt("events.STAR.flower", wishes));
        for (var left = wishes; left >= 10; left -= 10)
            m_lord.Do("TaskAction.luckStarLottery", "num", 10);
        // Three wishes are too few for another draw of ten; when the event ends they must come as
        // a letter with something in it.
        Change(static lord => lord.Notes.SetInt("events.STAR.flower", 3));
        Server.Console.Run("events STAR end");
        Assert.False(Gifts("lucky_star_left").IsEmpty());
    }

    [Fact]
    public void Clothes_that_are_needed_once_come_once()
    {
        // He has dressed no hero but the first ones.
        var clothes = Server.Tables["hero_skin"].GetSubJsonTree("H9")!.GetKeys();
        // Looks for a choice in the box that is one of H9's clothes, as opening it takes the row's
        // id.
        var choice = Server.Tables["f_lottery_list"].GetSubJsonTree("hero_skins")!.Rows
            .First(row => clothes.Contains(row.Row.GetSubJsonTree("item")!.GetKeys()[0]));
        Change(static lord => lord.Change("HSKINBOX_1", 3 - lord.Count("HSKINBOX_1")));
        // Three at once are refused, one is given, and one more is refused because he has it by
        // then. The order matters, and refusals must use up no box: 3 - 1 = 2.
        Assert.Equal(["word_ThemeA_duihuan", "ok", "msg_code_609"], new[] { 3, 1, 1 }.Select(count => // sic
            m_lord.Ask("ItemAction.openbag", "item_id", "HSKINBOX_1", "item_num", count, "item_index", choice.Id).GetString("msg")));
        Assert.Equal(2, Lord.Count("HSKINBOX_1"));
    }

    [Fact]
    public void A_chest_for_allies_waits_until_the_player_has_some()
    {
        // Sent with Ask, since he may have no alliance to leave.
        m_lord.Ask("GroupAction.doQuit");
        Change(static lord => lord.Notes.Remove("alliance_gifts"));
        Server.Console.Run("pack 1");
        Pass(Span.Week);
        m_lord.Do("GroupAction.join", "gid", "101");
        // A week after the purchase the gift's time must still lie ahead, so waiting without
        // allies has not used it up.
        Assert.InRange(m_lord.Do("GroupAction.giftView").GetTree("data").Values.OfType<JsonTree>()
            .Count(gift => gift.GetInt64("time") > Server.Clock.Now), 1, 2);
    }

    [Fact]
    public void A_charged_skill_of_the_alliance_stays_charged_when_it_rises()
    {
        // Gives until the server first refuses, whatever the reason, so that the skill is charged
        // and can rise.
        while (m_lord.Ask("GroupAction.doDonate", "tech_id", "AT_MILL", "type", 2, "num", 10).GetString("msg") == "ok") { }
        Pass(m_lord.Do("GroupAction.techUpgrade", "tech_id", "AT_MILL").GetInt64("up_tech_time") - Server.Clock.Now + 1);
        // Nothing is asserted after this: using the skill right after its rise, without another
        // donation, is the test itself.
        m_lord.Do("GroupAction.setGroupSkill", "tech_id", "AT_FEAST");
    }

    [Fact]
    public void Places_that_lie_on_no_map_are_refused_and_leave_no_mark()
    {
        const int Nowhere = int.MaxValue;
        // Two places have one coordinate far out, where adding to it would overflow, and one is in
        // kingdom 999. Both map messages are tried with all three. The day and the view afterwards
        // show that the server still works, and Dispose looks for failures in its log.
        foreach (var (k, x, y) in new[] { (1, Nowhere, 10), (1, 10, Nowhere), (999, 10, 10) })
            foreach (var message in (ReadOnlySpan<short>)[ZemMsgNo.REQ_MAP_GRID_DETAIL, ZemMsgNo.REQ_MAP_GRID_LIST_NEW])
                m_lord.Say(message, "k", k, "x", x, "y", y);
        Pass(Span.Day);
        m_lord.Do("LordAction.lordView");
    }
}
