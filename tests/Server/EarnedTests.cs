/*
 * Checks that rewards which lords have reached arrive exactly once, whether they are fetched or
 * sent by letter after the end. The first test compares three lords with equal progress, led by
 * the table s_kept: Great makes them, Reach gives them the progress, Fetch measures what requests
 * bring, and LettersOf sums what the mail holds. The others follow a race, a share in the ancient
 * realm and two allies who part. Lords end their connection, the clock moves on by days, and a new
 * OtherLord with the same name logs in as the same lord. So names must differ within a test.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>
/// Whatever lords have reached comes to them once, be it that they fetch it, are away when it ends, or have lost their allies before.
/// </summary>
public sealed class EarnedTests : SavedWorldTest
{
    /// <summary>
    /// The id of the alliance that all three lords join, so that they share what allies reach
    /// together.
    /// </summary>
    const string Watchers = "101";

    /// <summary>
    /// Used as an amount of deeds and goods alike; it is meant to pass whatever goal a reward asks
    /// for.
    /// </summary>
    const int Plenty = 1_000_000;

    /// <summary>
    /// Things that are good for nothing when their event is over, and don't come with a letter; and a chest that joins the gifts of allies.
    /// </summary>
    static readonly string[] s_gone = ["CAKE", "FEAST_COIN", "HERO_G", "JRDJ2026SJB", "LEAF_RAKE", "PT1", "SPRING_FLOWER", "STAR_V", "TREAT",
        "UCHEST2", "mystical_egg"];

    /// <summary>Events that keep nothing until it is fetched, or whose own tests tell what becomes of it.</summary>
    static readonly string[] s_others =
    [
        "BITEFIGHT", "CROSS_WAR", "EXPEDITION", "GLAMOUR", "H_CROSS_ARENA", "HERO_PALACE", "LUCKY", "MINE_WAR",
        "PERSONAL_ACTIVITY", "PUZZLE", "REBEL", "STAR", "WEEK_CALL", "WEEK_WABAO", "WORLD_BOSS",
    ];

    /// <summary>
    /// All events, passes, lists and chests that keep something for who has reached it: the letter that brings what he leaves, whose it is,
    /// and how he fetches it himself. Where luck decides what he finds, nobody fetches it here.
    /// </summary>
    static readonly (string Letter, string Events, string[] Requests)[] s_kept =
    [
        ("alchemist_left", "BAKING ANCIENT_BAKING",
            ["TaskAction.getBakeMasterReward type=2 index=1..2", "TaskAction.getAlchemistReward type=2 index=1..2"]),
        ("ally_chest_left", "", []),
        ("ancient_left", "ANCIENT", ["AncientAction.getAllHonorReward type=2_1"]),
        ("arms_left", "ARMS", ["TaskAction.reserveGetReward id=1..12"]),
        ("arms_race_left", "ARMS_RACE",
            ["ActivityAction.getArmsRaceReward type=stage index=1..6", "ActivityAction.getArmsRaceReward type=daily index=1..9"]),
        ("autumn_left", "AUTUMN_TREASURE", ["TaskAction.setAutumnTask type=box index=1..9"]),
        ("benefits_left", "WELFARE_BOX", ["FeedAction.getBenefitsEvent index=1..20", "FeedAction.getBenefitsBox"]),
        ("card_left", "", ["FeedAction.getAccumulateReward pay_id=1001", "FeedAction.getAccumulateReward pay_id=1009"]),
        ("cart_left", "CARRY ANCIENT_CARRY",
            ["TaskAction.getQTransportReward type=3 index=1", "TaskAction.getWTransportReward type=3 index=1"]),
        ("cup_tries", "", []),
        ("daily_left", "daily_activity_1 daily_activity_2 daily_activity_3 daily_activity_4 daily_activity_5 daily_activity_6 "
            + "daily_activity_7 daily_activity_8 daily_activity_9 daily_activity_10",
            ["FeedAction.getDailyReward activityId=1..10 index=9999", "DailyTaskAction.getDailyTaskReward index=9999",
                "DailyTaskAction.openBox index=1..9"]),
        ("diamond_gift_left", "D_C", ["FeedAction.getDiamondGift index=1..12"]),
        ("divination_left", "LUCK_DRAW",
            ["EventAction.getDivineReward type=2 id=9999", "EventAction.getDivineReward type=4 id=1..9"]),
        ("easter_left", "", ["ActivityAction.getEasterStageReward free=2 index=1..9"]),
        ("explore_left", "EXPLORE", ["TaskAction.getExploreReward id=1..6"]),
        ("festival_left", "FESTIVAL_ACTIVITY", ["ActivityAction.getDailyTaskReward type=2", "ActivityAction.easterSpecialSellReward",
            "ActivityAction.dragonGiftTargetReward", "ActivityAction.easterLuckyDrawTarget"]),
        ("fighter_left", "HERO_FIGHTER", ["ActivityAction.getHeroFighterReward type=card id=1..11"]),
        ("first_weeks_left", "", ["SevenTaskAction.getSevenTask flag=1 date=1 id=1..12", "SevenTaskAction.openBox flag=1 index=1..5"]),
        ("gem_wheel_left", "", []),
        ("hero_event_left", "HERO_EVENT", ["ActivityAction.heroicExpeditionBox index=1..9"]),
        ("jungle_left", "JUNGLE_EXPLORE", []),
        ("kingdom_left", "kingdom_activity_1 kingdom_activity_2 kingdom_activity_3",
            ["FeedAction.getKingdomReward activityId=1..3 index=9999"]),
        ("lotto_left", "BIG_LOTTO", []),
        ("lucky_gift_left", "LUCKY_GIFT", ["ActivityAction.luckyGiftReward index=1..12"]),
        ("lucky_link_left", "LIANLIANKAN", ["FeedAction.getLianLianKanAward index=9999"]),
        ("minerals_left", "MINERAL_TYCOON", ["FeedAction.getMineralTycoonReward index=1"]),
        ("mythic_left", "", ["FeedAction.getMythicCallBox index=10", "FeedAction.getMythicCallBox index=30"]),
        ("online_left", "", ["FeedAction.getAccumulateReward type=1"]),
        ("partner_left", "JOINT_OPS1 JOINT_OPS2", ["ActivityAction.getJointOperationReward period=1 type=1 index=1"]),
        ("pass_left", "HERO_PASS NEW_HERO_PASS PIONEER1 ANCIENT_PIONEER",
            ["TaskAction.getHeroPassReward type=2 index=9999", "TaskAction.getHeroPassReward type=1 index=9999",
                "TaskAction.getNewHeroPassReward type=1 index=9999"]),
        ("point_store_left", "SCORE_SHOP", []),
        ("rebate_left", "PAYMENT_FEEDBACK", ["ActivityAction.getMonthAccumulatedReward"]),
        ("return_left", "", ["ActivityAction.playerReturnTaskReward id=21..24", "ActivityAction.playerReturnTaskReward type=box id=1..2"]),
        ("season_left", "BATTLE_PASS", ["ActivityAction.finishBattleSeasonTask type=1 day=0 index=9999",
            "ActivityAction.getBattleSeasonReward", "ActivityAction.battleSeasonBox"]),
        ("signin_rest", "SIGNIN_DAILY", ["TaskAction.getDailyCheckReward type=3 index=1..9"]),
        ("stars_left", "STARGAZING", ["FeedAction.getStarTaskReward index=9999", "FeedAction.getStarGazingBox index=1..9"]),
        ("theme_left", "THEME_ACTIVITY", ["FeedAction.getThemeReward type=1..32 index=1..3"]),
        ("union_battle_left", "UNION_BATTLE", ["UnionBattleAction.openBox index=9999"]),
        ("union_tasks_left", "LEAGUE", ["GroupActivityAction.getLandmarkReward"]),
        ("variety_left", "VARIETY", ["TaskAction.getActivityVarietyStoreReward"]),
    ];

    /// <summary>
    /// All three reach the same. One fetches and gets the rest by letter, one leaves everything,
    /// and one quits his alliance before he goes away. In the end each must have the same goods.
    /// </summary>
    [Fact]
    public void Whatever_was_reached_comes_once_to_who_fetches_it_who_stays_away_and_who_loses_his_allies()
    {
        Open(Usual with { DoNeighboursSleep = true });
        // The festival's machine plays treats out, and here it has one prize for all.
        foreach (var prize in Server.Tables["festival_draw"].Keys)
            Server.Tables["festival_draw"].SetInt($"{prize}.odds", prize == "1" ? 1 : 0);
        // The names also serve for the later logins, and the order is used below: 0 fetches, 1
        // stays away, 2 loses his allies.
        var names = (string[])["fetches", "stays away", "loses his allies"];
        var lords = names.Select(Great).ToList();
        // Whatever group of actions keeps rewards must have its letter in s_kept, so a new one
        // fails here until it gets a row.
        Assert.Empty(Server.Actions.Groups.OfType<IKeepsRewards>().Select(static one => one.Letter).Except(s_kept.Select(static row => row.Letter)));

        // Before the events start, so that all progress is made as allies.
        lords.ForEach(static lord => lord.Do("GroupAction.join", "gid", Watchers));
        foreach (var (key, _) in Server.Tables["event_schedule"].Rows.Where(static row => row.Row.GetInt("first") > 0))
            Server.Console.Run($"events {key} start");
        Server.Console.Run("away 30");
        Server.Console.Run($"merit {Plenty}");
        // The events in a lord's notes must be just those of s_kept and s_others together. One
        // that is missing from both lists fails here, and so does one that is named twice.
        Assert.Equal(lords[0].Player.Notes.GetTree("events").Keys.Order(StringComparer.Ordinal),
            s_kept.SelectMany(static row => row.Events.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Concat(s_others)
                .Order(StringComparer.Ordinal));
        foreach (var lord in lords)
        {
            // Reach comes first, because the eggs for the donation are among what it gives.
            Server.InTurn(() => Reach(Server.Players.Take(lord.Player)));
            lord.Do("ActivityAction.easterDonate", "num", 5000);
        }

        // Fetched while the events run and all are still allies. The table's order is also the
        // order of the requests.
        var fetched = s_kept.ToDictionary(static row => row.Letter, row => Fetch(lords[0], row.Requests));
        // Only now does he quit, with everything reached but nothing fetched.
        lords[2].Do("GroupAction.doQuit");
        // The first lord leaves too: what he didn't fetch has to reach him by letter.
        lords.ForEach(static lord => lord.Player.Gate!.End());
        var letters = LettersAfter(40 * Span.Day);
        var faults = new List<string>();
        foreach (var (letter, _, requests) in s_kept)
        {
            // Clones, because goods are added and taken out below while the letters themselves are
            // still needed for later checks.
            var all = letters.ConvertAll(one => one.GetTree(letter).Clone());
            // Fetched and sent goods are taken together: 30 by request and 20 by letter must equal
            // 50 by letter for the others.
            all[0].AddNumberic(fetched[letter]);
            // Things in s_gone are taken from all three, so a difference in them isn't noticed
            // here.
            foreach (var thing in s_gone)
                all.ForEach(one => one.Remove(thing));
            // The two who fetch nothing must get something from each row. Amounts are compared
            // only where the row has requests, as luck may differ in the others. Faults are
            // collected, so that one run names them all.
            if (all[1].Count == 0 || all[2].Count == 0 || requests.Length > 0 && (!AreSame(all[0], all[1]) || !AreSame(all[1], all[2])))
                faults.Add($"{letter}:\n  " + string.Join("\n  ", names.Zip(all, static (name, one) => $"who {name}: {one}")));
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        // So are a place that he has won himself, and his share of what they had reached together.
        Assert.Empty(((string[])["easter_rank_1", "easter_rank_2", "easter_rank_3", "goals_left", "union_battle_place", "union_tasks_member"])
            .Except(letters[2].Keys));

        // All is fetched or sent by now, and nothing was done since.
        var later = LettersAfter(Span.Day);
        // A day more must change nothing: a letter sent twice would raise the sums of the lord who
        // stayed away.
        Assert.All(s_kept, row => Assert.True(AreSame(letters[1].GetTree(row.Letter), later[1].GetTree(row.Letter)), row.Letter));

        List<JsonTree> LettersAfter(int seconds)
        {
            Clock.Advance(seconds);
            // A new login for each lord, as the old connections have ended.
            return [.. names.Select(name => LettersOf(new(Server, name)))];
        }
    }

    /// <summary>
    /// One lord is away at the end, one has the game open but does nothing, and a third only reads
    /// the ranking. Both builders must be counted with level 13, which their builders finish an
    /// hour before the end.
    /// </summary>
    [Fact]
    public void A_newcomers_race_counts_what_is_finished_at_its_end_and_his_place_then_however_late_he_comes_back()
    {
        const string Castles = "3";
        Open(Usual with { DoNeighboursSleep = true });
        var (lord, dozer, other) = (Great("races"), Great("sleeps with the game open"), Great("looks on"));
        // The end is read from the lord's own state, and all times below are reckoned from it.
        var end = lord.Player.State.GetInt64($"celebration.{Castles}.reward_time");
        // Their builders are done an hour before the end.
        foreach (var builder in (OtherLord[])[lord, dozer])
            Server.InTurn(() => Server.Players.Take(builder.Player).State.Merge(JsonTree.Create("maincity", JsonTree.Create(
                "building_list", JsonTree.Create("1", JsonTree.Create("build_lv", 13)),
                "queue", JsonTree.Create("1", JsonTree.Create("build_idu", "1", "time", end - Span.Hour))))));
        // Leaves before his building is done, so the server has to settle it without him. The
        // dozer's connection stays open.
        lord.Player.Gate!.End();
        // Two seconds before the end the ranking still runs, and the building was done an hour
        // ago. The place read now must be the one in the letter.
        Clock.Advance(end - Now - 2);
        var place = other.Do("RankingAction.celebrationRankView", "type", Castles, "page", 1, "page_num", 200)
            .GetSubJsonTreeList("rank_list").Find(row => row.GetString("uid") == lord.Player.Key)!.GetString("rank");
        Clock.Advance(40 * Span.Day);
        var late = new OtherLord(Server, "races");
        // Single also checks that there is exactly one such letter after 40 days.
        var letter = late.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows
            .Single(static mail => mail.Row.GetString("preview1.key") == "race_prize_3_title").Id;
        Assert.All([late, dozer], static one => Assert.Equal("13", one.Player.State.GetString($"celebration.{Castles}.city_lv")));
        // Looks for the place in the letter's text as a list with one string, so that place 1
        // isn't found in 10.
        Assert.Contains($"[\"{place}\"]", $"{late.Do("MailAction.readMail", "mail", letter)}");
    }

    [Fact]
    public void Whoever_has_helped_to_rebuild_the_ancient_realm_has_his_share_although_he_is_away_when_it_stands()
    {
        const int Slow = 4;
        Open(Usual with { DoNeighboursSleep = true });
        var lord = Great("helps");
        Server.Console.Run("events ANCIENT start");
        Server.InTurn(() => Server.Players.Take(lord.Player).Change("R", Plenty));
        // This one donation is his whole part in the rebuilding, made in the kingdom where he
        // starts.
        lord.Do("AncientAction.donate", "state", 1, "itemId", "R");
        // He moves from a kingdom that is done to one that isn't yet. That brings him no second share.
        Clock.Advance(8 * Span.Day);
        Server.InTurn(() => Server.Players.Take(lord.Player).Change("TRANSFER_IMMIGRANT", 9));
        // Needs the item given just before. The check of lord.k below makes sure that he really
        // moved; otherwise the test would prove nothing about a second share.
        lord.Say(ZemMsgNo.REQ_MOVE_CITY_FIXED_POS_K, "k", Slow, "x", 90, "y", 176, "itemId", "TRANSFER_IMMIGRANT");
        lord.Do("AncientAction.donateView");
        Assert.Equal(Slow, lord.Player.State.GetInt("lord.k"));
        lord.Player.Gate!.End();
        Clock.Advance(4 * Span.Day);
        var brought = LettersOf(new(Server, "helps")).GetTree("mail_ancient_stage");
        // Compared for equality, not for a minimum: a second share from the new kingdom would
        // double the amounts.
        Assert.True(AreSame(Server.Tables["ancient_unity"].GetTree("6.1.reward"), brought), $"{brought}");
    }

    /// <summary>
    /// They have filled the nest of the Spring Feast and a cart, and fought in a war. Then one of them leaves, or their leader ends it all.
    /// </summary>
    [Theory]
    [InlineData(1, "GroupAction.doQuit")]
    [InlineData(0, "GroupAction.doDismiss")]
    public void What_two_allies_have_reached_stays_with_each_when_they_part(int one, string how)
    {
        Open(Usual with { DoNeighboursSleep = true });
        Server.Console.Run("events CARRY start");
        Server.Console.Run("war open");
        // The leader comes first, so the 0 and 1 of InlineData name who acts: the follower quits
        // or the leader dissolves the alliance.
        List<OtherLord> lords = [Great("leads"), Great("follows")];
        // Comes after both logins and before the founding.
        Server.Console.Run($"gift D {Plenty}");
        lords[0].Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en", "type", 0);
        lords[1].Do("GroupAction.join", "gid", lords[0].Player.State.GetString("group.gid"));
        foreach (var lord in lords)
        {
            // Both get the same: 100 eggs to donate, 1,000 points for the cart and 4,900 for the
            // war.
            Server.InTurn(() =>
            {
                var player = Server.Players.Take(lord.Player);
                player.Change("mystical_egg", 100);
                player.Notes.SetInt("events.CARRY.score", 1000);
                player.Notes.SetInt("events.CROSS_WAR.score", 4900);
            });
            lord.Do("ActivityAction.easterDonate", "num", 100);
        }
        lords[one].Do(how);
        // 2 × 100 eggs and 2 × 1,000 points: both must still see the sum of the two, not just
        // their own half.
        Assert.All(lords, static lord => Assert.Equal((200, 2000), (lord.Do("ActivityAction.getEasterInfo").GetInt("group_score"),
            lord.Do("TaskAction.qTransportView").GetInt("alliance_score"))));

        // Rings of grade three: 2 of his own and 3 of his alliance's when they win, else 3 and 1.
        Server.Console.Run("war end");
        // A win gives 2 + 3 = 5 rings, a defeat 3 + 1 = 4. Had the alliance's share gone with the
        // parting, only 2 or 3 would be left. "is var" always matches and just names the letters.
        Assert.All(lords, static lord => Assert.Contains(
            LettersOf(lord) is var letters ? letters.GetInt("war_won.RG3") + letters.GetInt("war_lost.RG3") : 0, (int[])[4, 5]));
    }

    /// <summary>A lord who may take part in everything.</summary>
    OtherLord Great(string name)
    {
        var lord = new OtherLord(Server, name).Listen();
        // Set directly in the state, so level 60 and castle 30 come without the rewards or deeds
        // of growing.
        Server.InTurn(() =>
        {
            var player = Server.Players.Take(lord.Player);
            player.State.SetInt("lord.lv", 60);
            player.State.SetInt("maincity.building_list.1.build_lv", 30);
        });
        return lord;
    }

    /// <summary>Lets a lord reach as much of everything as he can.</summary>
    void Reach(Player lord)
    {
        // Every deed is reported to every group of actions, as if he had done it a million times.
        // Purchases are left to the next loop, since they need the name of a pack.
        foreach (var group in Server.Actions.Groups)
            foreach (var deed in Enum.GetValues<Deed>().Except([Deed.None, Deed.Purchase]))
                group.Count(lord, deed, "", Plenty);
        foreach (var pack in (string[])["1001", "1009", "20600"])
            foreach (var group in Server.Actions.Groups)
                group.Count(lord, Deed.Purchase, pack, Plenty);
        lord.Notes.AddInt64("diamonds_spent", 20_000);
        // Moves the start back by an hour, so that the time online seems to have passed already.
        lord.Notes.AddInt64("online_gifts.since", -Span.Hour);
        lord.Notes["tavern"] = JsonTree.Create("call", JsonTree.Create("round", 0, "num", 60));
        lord.Change("mystical_egg", 5000);
        lord.Change("UCHEST2", 1);
        lord.Change("PT1", Plenty);
        // Points, cards and tasks that no deed above brings. Merge adds to the notes that an event
        // has made, so the events must have started before; without such notes the call fails.
        foreach (var (key, more) in JsonTree.Parse("""
            {
              "ANCIENT": { "honor": 90000, "events": { "3": 9000000, "4": 9000 } },
              "ANCIENT_BAKING": { "ab_state": 1, "card": 1, "point": 3000, "world_point": 90000 }, "BAKING": { "ab_state": 1, "card": 1, "point": 3000, "world_point": 90000 },
              "ANCIENT_CARRY": { "card": 1, "score": 90000 }, "CARRY": { "card": 1, "score": 90000 },
              "AUTUMN_TREASURE": { "score": 5000 }, "BATTLE_PASS": { "pay": 1, "point": 90000 },
              "EXPLORE": { "task": { "1": 90, "2": 90, "3": 90 } },
              "FESTIVAL_ACTIVITY": { "given": 90000, "draws": 90000, "world_cup_shoot": { "tries": 9, "buy_num": 8 } },
              "HERO_EVENT": { "all_roll": 900 }, "HERO_PASS": { "can_buy": 2 }, "JOINT_OPS1": { "joined": 1 },
              "JUNGLE_EXPLORE": { "jungle_info": { "1": { "e_t": 1, "reward": 0 } } }, "LUCK_DRAW": { "cost_num": 90000 },
              "SCORE_SHOP": { "point": 7000, "gained": 7000 }, "SIGNIN_DAILY": { "list": { "1": 1, "2": 1, "3": 1, "4": 1, "5": 1 } },
              "STARGAZING": { "energy_num": 90000 }, "THEME_ACTIVITY": { "EASTER": { "payment": 1 } }, "VARIETY": { "index": 2 }
            }
            """)!.Rows)
            lord.Notes.GetSubJsonTree("events." + key)!.Merge(more);
        // Takes the first find that needs time to unlock, and marks it further down as list 1's
        // entry with status 1.
        var cart = Server.Tables["mineral_tycoon"].Rows.First(static find => find.Row.GetInt64("unlock_time") > 0).Id;
        foreach (var card in Server.Tables["hero_fighter_odds"].Keys)
            lord.Notes.SetInt($"events.HERO_FIGHTER.card.{card}", 1);
        lord.Notes.SetInt($"events.MINERAL_TYCOON.list.1.{cart}.status", 1);
    }

    /// <summary>What a lord gets by some requests. Those that the server refuses bring nothing.</summary>
    static JsonTree Fetch(OtherLord lord, string[] requests)
    {
        // Goods before and after are compared, not the answers of the requests: from 10 to 25
        // counts as 15. What he spent comes out negative, and what stays equal is left out.
        var before = GoodsOf(lord);
        // Starts at word 1, because word 0 is the name of the action.
        foreach (var request in requests)
            Ask(request.Split(' '), 1, []);
        var gains = new JsonTree();
        foreach (var (item, count) in GoodsOf(lord))
            if (Convert.ToInt64(count) - before.GetInt64(item) is not 0 and var gain)
                gains[item] = gain;
        return gains;

        // A field such as "index=1..5" is asked for with each number.
        void Ask(string[] words, int next, List<object?> fields)
        {
            // Once all words are used up, the fields are complete and the request goes out.
            if (next == words.Length)
            {
                lord.Ask(words[0], [.. fields]);
                return;
            }
            var (name, value) = (words[next].Split('=')[0], words[next].Split('=')[1]);
            // Goes through all combinations, the last field fastest: "type=1..3 index=1..2" makes
            // six requests. A value without two dots, such as "2_1", is sent as it stands. Each
            // step builds a new list, so one branch leaves nothing behind for the next.
            foreach (var one in value.Split("..") is [var first, var last]
                ? Enumerable.Range(int.Parse(first), int.Parse(last) - int.Parse(first) + 1).Select(static number => $"{number}") : [value])
                Ask(words, next + 1, [.. fields, name, one]);
        }
    }

    static JsonTree GoodsOf(OtherLord lord)
    {
        // A clone, or the merge would write the bag's items into the player's money.
        var goods = lord.Player.Money.Clone();
        goods.Merge(lord.Player.State.GetSubJsonTree("bagView.item_list")!);
        return goods;
    }

    /// <summary>What all letters hold that a lord has, by their texts.</summary>
    static JsonTree LettersOf(OtherLord lord)
    {
        var all = new JsonTree();
        // Goes through all kinds of mail, since a letter may lie in any of them. Ask returns the
        // whole answer, so the mails are under "info", unlike with Do.
        foreach (var category in Enum.GetValues<EnumEmailType>())
            foreach (var id in lord.Ask("MailAction.getMailInfo", "type", (int)category).GetTree("info.mail").GetKeys())
            {
                // Letters are only read here and their rewards not fetched, so calling this again
                // gives the same sums as long as no new letter comes.
                var letter = lord.Ask("MailAction.readMail", "mail", id).GetTree("info");
                var text = letter.GetString("preview1.key").Replace("_title", "");
                // Letters with the same text add up: two with 5 each make 10 under one name.
                var goods = all.GetTree(text).Clone();
                goods.AddNumberic(letter.GetTree("reward"));
                all[text] = goods;
            }
        return all;
    }

    /// <summary>
    /// The union of the keys catches an item that only one side has. Two empty trees are the same,
    /// so who needs something to be there must check that himself.
    /// </summary>
    static bool AreSame(JsonTree one, JsonTree other) =>
        one.Keys.Union(other.Keys).All(item => one.GetInt64(item) == other.GetInt64(item));
}
