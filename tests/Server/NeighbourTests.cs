/*
 * Plays one lord whose city is visited by trouble and luck, and checks what the server answers and
 * saves. Console commands stand for what others do to him, such as help, capture or fire, and
 * requests stand for what he does himself. Time moves by the server's clock, which the tests skip
 * ahead, so that waits of hours or days take no real time. Change writes straight into the
 * player's saved state to prepare a case, and news that the server sends unasked is read from the
 * socket.
 */
using System.Net.WebSockets;
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>What comes to the city from outside: help, fire, prisoners, merchants and gifts.</summary>
public sealed class NeighbourTests : ServerTest
{
    const string Castle = "1";

    /// <summary>
    /// InitializeAsync sets this before a test runs. What has been read from it is gone, so the
    /// order of reads matters.
    /// </summary>
    ClientWebSocket m_socket = null!;

    public override async Task InitializeAsync()
    {
        // The lord has to be logged in before he can pass the gate, and the socket is open before
        // a test acts, so that no news is missed.
        await base.InitializeAsync();
        await LogIn();
        m_socket = await PassGate();
        Change(player => player.SetInt64("user_info.score.G", 100000));
    }

    [Fact]
    public async Task An_ally_shortens_a_build()
    {
        Change(player => player.SetInt("maincity.building_list.1.build_lv", 5));
        await Do("BuildingAction.buildingUpgrade", "build_id", "B3", "build_idu", "62", "queue", 1);
        Assert.NotEqual("ok", (await Ask("GroupAction.askGroupHelp", "build_idu", "62", "type", 1)).GetString("msg"));
        await Do("GroupAction.join", "gid", "101");
        // The end is set to a known time, so that the help can be measured: from 5000 seconds
        // ahead it falls to 4900, both in the message and in the saved queue.
        Change(player => player.SetInt64("maincity.queue.1.time", Now + 5000));

        var help = await Do("GroupAction.askGroupHelp", "build_idu", "62", "type", 1);
        Assert.Single(help.GetSubJsonTreeList($"help_list.{Player.Key}"));
        Server.Console.Run("help Ally");

        var news = JsonTree.Parse((await Message(ZemMsgNo.ACK_SYS_NOTICE_HELP)).GetString("msg"))!;
        Assert.Equal(("Ally", "62", Now + 4900), (news.GetString("info.name"), news.GetString("info.idu"), news.GetInt64("info.end_time")));
        Assert.Equal(Now + 4900, Player.State.GetInt64("maincity.queue.1.time"));
    }

    [Fact]
    public async Task Fire_eats_the_wall_until_it_is_put_out_or_the_people_flee()
    {
        var whole = (await Do("BuildingAction.wallView")).GetInt64("wall_data.wall_info.hp");
        Server.Console.Run("burn");
        Server.Clock.Skip(100);
        var burnt = (await Do("BuildingAction.wallView")).GetInt64("wall_data.wall_info.hp");
        Assert.True(burnt < whole);

        var diamonds = Player.Money.GetInt64("D");
        await Do("ItemAction.useAllItem", "isDiamond", 2, "itemNum", 1, "itemId", "FIRE_SAND");
        Assert.True(Player.Money.GetInt64("D") < diamonds);
        // As much time passes as while it burned. The same wall as before shows that the fire is
        // out, and also that nothing has been mended meanwhile.
        Server.Clock.Skip(100);
        Assert.Equal(burnt, (await Do("BuildingAction.wallView")).GetInt64("wall_data.wall_info.hp"));

        // With so little left, the wall can't outlast another 100 seconds of fire.
        Change(player => player.SetInt64("wall_data.wall_info.hp", 10));
        Server.Console.Run("burn");
        Server.Clock.Skip(100);
        await Do("LordAction.lordView");
        // Two earlier messages of this kind are read and dropped. The third must say 3, and the
        // read after it takes the fourth.
        Assert.Equal(3, (await Message(ZemMsgNo.ACK_SYS_CITY_BROKEN_ID, skip: 2)).GetInt("msg"));
        // A cart follows them.
        Assert.Equal(2, (await Message(ZemMsgNo.ACK_SYS_CITY_BROKEN_ID)).GetInt("msg"));
        Assert.Equal(4, (await Do("FeedAction.getCompensateReward")).GetSubJsonTreeList("syncItem").Count);
    }

    [Fact]
    public async Task Nobody_is_captured_without_a_prison()
    {
        Server.Console.Run("capture");
        Assert.Empty((await Do("WorldwarAction.prisonView")).GetSubJsonTreeList("jailList"));
    }

    [Fact]
    public async Task A_prisoner_is_bought_free_or_judged()
    {
        BuildPrison();
        Server.Console.Run("capture");
        Server.Clock.Skip(1);
        Server.Console.Run("capture");
        Assert.Equal(2, Player.State.GetInt("jail_num"));

        var prisoners = (await Do("WorldwarAction.prisonView")).GetSubJsonTreeList("jailList");
        await Do("WorldwarAction.prisonRansom", "uid", prisoners[0].GetString("uid"), "num", 500);
        // The gold is counted after the ransom is set and before time passes, so that the 500 can
        // only show up in the later count.
        var gold = Player.Money.GetInt64("G");
        // The clock stops just when the second prisoner's time is up. By then the first has gone
        // and paid, while the second is still listed, now in state 4.
        Server.Clock.Skip(prisoners[1].GetInt64("eTime") - Now);
        var left = Assert.Single((await Do("WorldwarAction.prisonView")).GetSubJsonTreeList("jailList"));
        Assert.Equal((prisoners[1].GetString("uid"), 4, gold + 500),
            (left.GetString("uid"), left.GetInt("state"), Player.Money.GetInt64("G")));
        await Do("WorldwarAction.prisonKill", "uid", left.GetString("uid"), "free", 0);
        Assert.Equal(0, Player.State.GetInt("jail_num"));
    }

    [Fact]
    public async Task An_offering_on_the_altar_burns_on_with_the_next_one()
    {
        BuildPrison();
        Assert.Equal(0, (await Do("BuildingAction.altarView")).GetInt("endTime"));
        await Offer();
        var end = (await Do("BuildingAction.altarView")).GetInt("endTime");
        Server.Clock.Skip(Span.Hour);
        await Offer();
        // The second offering comes an hour after the first, yet a whole day is added to the old
        // end and not to the present time, so nothing of the first is lost.
        Assert.Equal(end + Span.Day, (await Do("BuildingAction.altarView")).GetInt("endTime"));
        // One second before the common end the buff must still work.
        Server.Clock.Skip(end + Span.Day - Now - 1);
        Assert.Equal(0.01f, Player.Buff("29_atk_a", Now));

        async Task Offer()
        {
            // The count is set and not raised, so each offering starts with exactly one of these.
            Change(static player => player.SetInt("bagView.item_list.FLASH_KILL", 1));
            Server.Console.Run("capture");
            // Each call ends with the death of the prisoner it has caught, so the first in the
            // list is the new one.
            var next = (await Do("WorldwarAction.prisonView")).GetSubJsonTreeList("jailList")[0];
            await Do("WorldwarAction.prisonKill", "uid", next.GetString("uid"), "free", 0);
        }
    }

    [Fact]
    public async Task A_captured_lord_comes_home_for_ransom_or_by_way_of_death()
    {
        Server.Console.Run("seize");
        await Do("WorldwarAction.prisonGiveRansom");
        Assert.Equal(1, (await Do("LordAction.lordView")).GetInt("lordState"));

        // There is a poison for each of the two rounds. Of the two REBIRTH the first round uses
        // one and the patient second round none, so one is left after both.
        Change(player => player.Merge(new JsonTree { ["bagView.item_list.POISON"] = 2, ["bagView.item_list.REBIRTH"] = 2 }));
        // Revived at once, which costs an item, or at home by himself no later than without the poison.
        foreach (var isPatient in new[] { false, true })
        {
            Server.Console.Run("seize");
            Server.Clock.Skip(2 * Span.Hour);
            await Do("WorldwarAction.prisonPoison");
            Assert.NotEqual("ok", (await Ask("WorldwarAction.prisonPoison")).GetString("msg"));
            // He was seized five hours ago and poisoned three hours ago, and is dead by now. The
            // patient one waits three hours more, eight in all.
            Server.Clock.Skip(3 * Span.Hour);
            Assert.Equal(4, (await Do("LordAction.lordView")).GetInt("lordState"));
            if (isPatient)
                Server.Clock.Skip(3 * Span.Hour);
            else
                await Do("WorldwarAction.lordRebirth", "free", 0);
            Assert.Equal((1, 1), ((await Do("LordAction.lordView")).GetInt("lordState"), Player.Count("REBIRTH")));
        }
    }

    [Fact]
    public async Task The_merchant_keeps_what_he_was_asked_to_keep()
    {
        Change(static player =>
        {
            // He has plenty of each, so that the purchase doesn't fail for want of whatever the
            // offer costs.
            foreach (var good in (string[])["R", "W", "S", "I", "G", "D"])
                player.SetInt64("user_info.score." + good, 1000000);
        });
        var offers = (await Do("BuildingAction.boatView")).GetSubJsonTree("normal")!.Keys.ToList();
        await Do("BuildingAction.boatLock", "id", offers[0]);
        Assert.NotEmpty((await Do("BuildingAction.boatShop", "id", offers[1])).GetSubJsonTreeList("syncItem"));
        Assert.NotEqual("ok", (await Ask("BuildingAction.boatShop", "id", offers[1])).GetString("msg"));

        // After a day the offers are new, but the locked one must still be among them, under its
        // old id and with the value 3, and their number must be the same.
        Server.Clock.Skip(Span.Day);
        var next = (await Do("BuildingAction.boatView")).GetSubJsonTree("normal")!;
        Assert.Equal((3, offers.Count), (next.GetInt(offers[0]), next.Count));
    }

    [Fact]
    public async Task Essences_ripen_one_at_a_time()
    {
        Server.Console.Run("essence 1");
        Server.Console.Run("essence 2");
        var end = (await Do("BuildingAction.alchemyRun", "pos_id", 1)).GetInt64("end_time");
        Assert.NotEqual("ok", (await Ask("BuildingAction.alchemyRun", "pos_id", 2)).GetString("msg"));
        // Asking too early fetches nothing: the answer only tells the same end again.
        Assert.Equal(end, (await Ask("BuildingAction.getAlchemy", "pos_id", 1)).GetInt64("info.end_time"));

        Server.Clock.Skip(end - Now);
        var goods = await Do("BuildingAction.getAlchemy", "pos_id", 1);
        Assert.Equal(goods.GetSubJsonTree("item_list")!.Count, goods.GetSubJsonTreeList("syncItem").Count);
        // The second may begin only now that the first has been fetched. It is then given up,
        // which empties the place but adds nothing to the log, so the one entry there is from the
        // first.
        await Do("BuildingAction.alchemyRun", "pos_id", 2);
        await Do("BuildingAction.delAlchemy", "pos_id", 2);
        var view = await Do("BuildingAction.alchemyView");
        Assert.Empty(view.GetSubJsonTree("alchemy_data")!);
        Assert.Single(view.GetSubJsonTreeList("logList"));
    }

    [Fact]
    public async Task A_gift_waits_until_it_is_fetched()
    {
        Server.Console.Run("cart RW1 3");
        Assert.Equal(3, (await Do("FeedAction.viewCompensateReward")).GetInt("item_list.RW1"));
        // Counted after the look at the gift, so the three that are added must come from fetching
        // it.
        var before = Player.Count("RW1");
        await Do("FeedAction.getCompensateReward");
        Assert.Equal(before + 3, Player.Count("RW1"));
        Assert.NotEqual("ok", (await Ask("FeedAction.getCompensateReward")).GetString("msg"));
    }


    /// <summary>The next message of a kind, after some others of that kind.</summary>
    async Task<JsonTree> Message(short number, int skip = 0)
    {
        // With a skip of 2 this reads two messages and the return reads the third. With 0 nothing
        // is dropped.
        while (skip-- > 0)
            await Receive(m_socket, number);
        return await Receive(m_socket, number);
    }

    void BuildPrison() => Change(static player =>
    {
        // Both stand at once at level 1, without cost or building time, and replace whatever was
        // saved at these places. Tests call this before the first capture, since without it nobody
        // is kept.
        foreach (var (place, kind) in new[] { ("24", "B25"), ("25", "B16") })
            player.SetSubJsonTree("maincity.building_list." + place, JsonTree.Create("build_idu", place, "build_id", kind, "build_lv", 1));
    });
}
