/*
 * Plays small events from start to end through the same requests a player sends. Run starts and
 * ends the rounds by console command, Perform counts deeds without doing them, Pay delivers a pack
 * as if it had been bought, and Try and Mails show what came of it. Each test starts with a
 * logged-in lord, an open gate and a city of level 25, which InitializeAsync prepares. Most steps
 * build on the ones before, since claims, purchases and the moved clock stay in force until the
 * test ends.
 */
using System.Net.WebSockets;
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>The smaller events: what they ask for, what they pay once, and what they still owe in the end.</summary>
public sealed class SmallEventTests : ServerTest
{
    /// <summary>
    /// One code answers for several reasons, such as an aim not reached yet, a reward already taken
    /// or roses sent to oneself. Which of them is meant follows only from the steps before.
    /// </summary>
    const string Refused = "msg_code_1";

    /// <summary>Who isn't here gets no packs from the console.</summary>
    WebSocket? m_gate;

    public override async Task InitializeAsync()
    {
        // The base comes first, then the login, and then the gate, whose socket Pay relies on. The
        // level is set last, on the lord who has logged in.
        await base.InitializeAsync();
        await LogIn();
        m_gate = await PassGate();
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 25));
    }

    [Fact]
    public async Task A_board_pays_for_tasks_and_for_cells_and_mails_what_was_left()
    {
        // The awaits in the list below run from left to right, so their order is part of the test:
        // after the training cell 3 is still closed, cell 2 pays, and its second claim and cell 10
        // are refused.
        Run("LIANLIANKAN start");
        Perform(Deed.Train, 200);
        Assert.Equal([Refused, "ok", Refused, Refused], [await Cell("3"), await Cell("2"), await Cell("2"), await Cell("10")]);
        Perform(Deed.MonsterLevel, 10);
        // So far only cell 2 was claimed by its own number, yet after this one claim the view
        // lists 1 to 4 as taken.
        Assert.Equal("ok", await Cell("9999"));
        Assert.Equal(["1", "2", "3", "4"], (await Do("FeedAction.lianLianKanView")).GetSubJsonTree("get_task")!.GetKeys().Order());
        // What these draws earn is left unclaimed on purpose, so that the end of the event has
        // something to mail.
        Perform(Deed.Draw, 5);
        Run("LIANLIANKAN end");
        Assert.Equal(("msg_event_end", 1), (await Cell("5"), await Mails("lucky_link_left")));
        // A new round must not remember the claims of the last one, though the player is the same.
        Run("LIANLIANKAN start");
        Assert.Empty((await Do("FeedAction.lianLianKanView")).GetSubJsonTree("get_task")!.GetKeys());

        Task<string> Cell(string index) => Try("FeedAction.getLianLianKanAward", "index", index);
    }

    [Fact]
    public async Task A_week_of_calls_begins_anew_after_its_last_gift_and_sells_its_packs_only_then()
    {
        Run("WEEK_CALL start");
        // Of the 205 draws 5 are left over when the last gift is reached, and they count for the
        // next round: id 2 with a score of 5.
        Perform(Deed.Draw, 205);
        Assert.Equal((6, 2, 5), (await Mails("week_call_mail"), Week("id"), Week("score")));
        Assert.Equal(["ok", Refused], [await Try("FeedAction.getLimitCallReward"), await Try("FeedAction.getLimitCallReward")]);
        // Asking to buy is only a question and uses nothing up. The pack is sold out once Pay has
        // delivered it, which is why the same request gets another answer afterwards.
        Assert.Equal("ok", await Try("ShopAction.buyDiamond", "type", "20403"));
        Pay("20403");
        Assert.Equal("pack_sold_out", await Try("ShopAction.buyDiamond", "type", "20403"));
        Run("WEEK_CALL end");
        // This pack was never bought, so it is the end of the event that takes it off sale.
        Assert.Equal("pack_not_on_sale", await Try("ShopAction.buyDiamond", "type", "20402"));
        Assert.Equal("msg_event_end", await Try("FeedAction.getLimitCallReward"));

        int Week(string what) => Player.Notes.GetInt("events.WEEK_CALL." + what);
    }

    [Fact]
    public async Task Each_box_of_the_clearance_is_sold_once_and_its_tickets_buy_as_much_as_they_are_worth()
    {
        Run("LUCKY start");
        Assert.Equal([20300, 20301, 20302], await OnSale());
        // A box that is paid for makes room for the next one in its own place of the list: 20300
        // gives way to 20303, and after that one the place holds 0. The other two places don't
        // move.
        Pay("20300");
        Assert.Equal([20303, 20301, 20302], await OnSale());
        Assert.Equal(1, await Mails("blast_sale_drawn"));
        Assert.Equal("pack_not_on_sale", await Try("ShopAction.buyDiamond", "type", "20300"));
        // Five pieces bring the tickets down to exactly 0, so even a single one more must be
        // refused.
        var sold = await Do("TaskAction.blastSaleExchange", "id", "1", "num", 5);
        Assert.Equal((0, 5), (sold.GetInt("tick"), sold.GetInt("shop_data.1")));
        Assert.NotEqual("ok", await Try("TaskAction.blastSaleExchange", "id", "1", "num", 1));
        Pay("20303");
        Assert.Equal([0, 20301, 20302], await OnSale());

        async Task<List<int>> OnSale() => (await Do("TaskAction.blastSaleView")).GetIntList("current_sale_id");
    }

    [Fact]
    public async Task Luck_fills_the_shelf_once_a_day_for_nothing_and_then_for_coupons()
    {
        Run("LUCKY_GIFT start");
        Change(static state => state.SetInt("user_info.score.D", 5000));
        // The first filling of the day is free. He has no coupon yet, so the second is refused.
        Assert.Equal(6, (await Do("ShopAction.luckyStoreView", "refresh", 1)).GetSubJsonTreeList("store.list").Count);
        Assert.NotEqual("ok", await Try("ShopAction.luckyStoreView", "refresh", 1));
        Assert.Equal(["ok", Refused],
            [await Try("ShopAction.luckyStoreBuy", "index", 1), await Try("ShopAction.luckyStoreBuy", "index", 1)]);
        // Four more fillings cost eight coupons together, and the refused one after them costs
        // none: 20 - 8 = 12.
        Change(static state => state.SetInt("bagView.item_list.LUCKY_COUPON", 20));
        for (var i = 0; i < 4; i++)
            await Do("ShopAction.luckyStoreView", "refresh", 1);
        Assert.Equal("msg_code_323", await Try("ShopAction.luckyStoreView", "refresh", 1));
        Assert.Equal(12, Player.Count("LUCKY_COUPON"));
        Server.Clock.Skip(Span.Day);
        // The day's count begins anew, so the first filling of the new day makes day_num 1.
        Assert.Equal(0, (await Do("ShopAction.luckyStoreView", "refresh", 1)).GetInt("day_num") - 1);
    }

    [Fact]
    public async Task Soul_stones_are_for_heroes_who_need_them()
    {
        Change(state =>
        {
            // Every hero from H1 to H16 but 5, 6 and 7 is given the last quality and five stars,
            // which leaves just these three in need of stones.
            foreach (var id in Enumerable.Range(1, 16).Except([5, 6, 7]).Select(static number => $"H{number}"))
                state.SetSubJsonTree("heroView.had." + id,
                    JsonTree.Create("id", id, "quality", HeroGrowth.LastQuality(Server.Tables, id), "star", 5, "lv", 1));
        });
        Assert.Equal(["5", "6", "7"], (await Do("ShopAction.soulStoneView")).GetStringList("list").Order());

        // Whoever needs all of them finds others each day.
        Change(static state => state.SetSubJsonTree("heroView.had", new()));
        // Collects the different ids of seven days. A list that never changed would add nothing
        // after the first day, and a failure prints what was seen.
        var seen = new HashSet<string>();
        for (var day = 0; day < 7; day++)
        {
            Server.Clock.Skip(Span.Day);
            seen.UnionWith((await Do("ShopAction.soulStoneView")).GetStringList("list"));
        }
        Assert.True(seen.Count > 6, string.Join(' ', seen));
    }

    [Fact]
    public async Task Roses_honour_both_lords_and_the_best_are_rewarded_once()
    {
        Run("GLAMOUR start");
        // The friend is whoever leads the ranking by now, so he has roses of his own before any
        // are sent to him.
        Server.Clock.Skip(Span.Day / 2);
        var friend = (await Do("TaskAction.charmerView")).GetString("rank.rank_list.0.uid");
        Change(static state => state.SetInt("bagView.item_list.ROSE", 90));
        Assert.Equal(Refused, await Try("TaskAction.sendRose", "fid", Player.Key, "num", 1));
        Assert.Equal("ok", await Try("TaskAction.sendRose", "fid", PlayerKey.Mask(friend), "num", 80));
        Assert.NotEqual("ok", await Try("TaskAction.sendRose", "fid", friend, "num", 80));
        var view = await Do("TaskAction.charmerView");
        Assert.Equal(("1", friend), (view.GetString("w_give_rank.my_rank"), view.GetSubJsonTreeList("rank.rank_list")[0].GetString("uid")));
        // More than 80, because the roses sent are added to those he already had.
        Assert.True(view.GetSubJsonTreeList("rank.rank_list")[0].GetInt("num") > 80);
        Assert.Equal(friend, (await Do("TaskAction.getCharmerLog")).GetSubJsonTreeList("log").Single().GetString("fuidk"));

        // Those that would come too late he keeps for the next feast.
        Run("GLAMOUR claim");
        // He still has ten roses, so it is the claim phase that refuses them and not an empty bag.
        Assert.Equal("roses_later", await Try("TaskAction.sendRose", "fid", PlayerKey.Mask(friend), "num", 10));
        Run("GLAMOUR end");
        Assert.Equal((1, 1, 0), (await Mails("charm_give_rank"), await Mails("charm_w_give_rank"), await Mails("charm_rank")));
    }

    [Fact]
    public async Task Who_follows_the_link_grows_in_the_other_game_and_is_rewarded_here()
    {
        Run("JOINT_OPS1 start");
        Assert.Equal(Refused, await Reward("1", "1"));
        Assert.True((await Do("ActivityAction.getJointOperationLink", "link", 1, "chick_type", 2)).ContainsKey("syncItem"));
        // The first link has brought something. The second, with another chick_type, brings
        // nothing.
        Assert.False((await Do("ActivityAction.getJointOperationLink", "link", 1, "chick_type", 3)).ContainsKey("syncItem"));
        // Index 1 pays once. Index 4 is refused now and paid three days later, so only time was
        // missing.
        Assert.Equal(["ok", Refused, Refused, Refused],
            [await Reward("1", "1"), await Reward("1", "1"), await Reward("1", "4"), await Reward("3", "1")]);
        Server.Clock.Skip(3 * Span.Day);
        Assert.Equal("ok", await Reward("1", "4"));

        Task<string> Reward(string type, string index) =>
            Try("ActivityAction.getJointOperationReward", "period", 1, "type", type, "index", index);
    }

    [Fact]
    public async Task Each_day_of_the_trial_has_aims_of_its_own_and_a_ranking()
    {
        Run("PERSONAL_ACTIVITY start");
        // Starts once more exactly at midnight, so that the skip of one day further down crosses a
        // single midnight and leads to section 2.
        Server.Clock.Skip(Server.Clock.NextMidnight - Now);
        Run("PERSONAL_ACTIVITY start");
        Perform(Deed.BuildingLevel, 8);
        Perform(Deed.Train, 1000);
        Assert.Equal((800, 1), ((await Do("TaskAction.personActivityView")).GetInt("scores"), await Mails("trial_reached")));
        Assert.InRange((await Do("RankingAction.personRankView")).GetInt("my_rank"), 1, 61);
        Server.Clock.Skip(Span.Day);
        var view = await Do("TaskAction.personActivityView");
        // The score of 800 belonged to the first day. The second begins at 0, and the first day's
        // ranking has been mailed by then.
        Assert.Equal((0, 2, 1), (view.GetInt("scores"), view.GetInt("section"), await Mails("trial_rank")));
    }

    /// <summary>
    /// The answer is checked here, so a command that the console doesn't take fails at once and not
    /// in some later assertion.
    /// </summary>
    void Run(string command) => Assert.StartsWith("Round", Server.Console.Run("events " + command));

    /// <summary>
    /// Tells each group of actions that the deed was done, without doing it: no soldier is trained
    /// and no monster beaten. All groups are told in one turn, and Take gives the player in the
    /// form that may be changed.
    /// </summary>
    void Perform(Deed deed, long count) => Server.InTurn(() =>
    {
        foreach (var group in Server.Actions.Groups)
            group.Count(Server.Players.Take(Player), deed, "", count);
    });

    /// <summary>
    /// The console gives packs only to somebody connected. The socket is checked first, so that a
    /// lost connection isn't mistaken for a refused pack. An empty answer means success.
    /// </summary>
    void Pay(string pack)
    {
        Assert.Equal(WebSocketState.Open, m_gate!.State);
        Assert.Equal("", Server.Console.Run("pack " + pack));
    }

    async Task<string> Try(string action, params object[] arguments) => (await Ask(action, arguments)).GetString("msg");
}
