/*
 * Tests the city by playing it through requests: buildings, fields, soldiers, research, healing,
 * tasks and boxes. Ask returns a reply that may be a refusal, while Do serves where success is
 * expected. What the player would see lies in m_player, which is as old as the last Enter, so a
 * test enters again before it looks for the effect of a request. Change writes to the server's
 * state directly, to reach situations that would take long to play, and the server's clock is
 * moved instead of waiting.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

public sealed class CityTests : ServerTest
{
    /// <summary>
    /// The places of buildings in the city, not their kinds, which are written B1, B6 and so on. A
    /// new player has a castle and a farm at the first and third; 41 and 63 are empty until a test
    /// builds there.
    /// </summary>
    const string Castle = "1", Barracks = "41", Farm = "61", Plot = "63";

    /// <summary>
    /// Replaced by Enter and by nothing else. Requests don't change it, so it can serve as the
    /// picture from before them.
    /// </summary>
    JsonTree m_player = new();

    public override async Task InitializeAsync()
    {
        // The base has to come first, since Enter sends requests to the server.
        await base.InitializeAsync();
        await Enter();
    }

    [Fact]
    public async Task An_upgrade_costs_takes_its_time_and_ends()
    {
        // The second level takes so little time that it may be finished for free at once; the third needs a better farm.
        await Upgrade(Castle, 2);
        await Upgrade(Farm, 2);
        await Enter();
        // The row of a level holds what it takes to reach it, so the step from 2 to 3 is paid by
        // row 3.
        var row = Row("B1", 3);
        var wood = Wood;

        var started = await Do("BuildingAction.buildingUpgrade", "build_id", "B1", "build_idu", Castle, "queue", 1);
        // The reply names the level that is being built, although it is reached only at end_time.
        Assert.Equal(3, started.GetInt("building.build_lv"));
        Assert.Equal(Now + row.GetInt("need_time"), started.GetInt64("end_time"));
        Assert.Equal(wood - row.GetInt("need_res.W"), Left(started, "W"));

        // Asked too early, the server refuses but sends the true end time again, which hasn't
        // moved.
        var early = await Ask("BuildingAction.freeBuild", "build_idu", Castle, "queue", 1);
        Assert.Equal("msg_code_434", early.GetString("msg"));
        Assert.Equal(started.GetInt64("end_time"), early.GetInt64("info.end_time"));

        // It ends by itself, also while the server is away.
        await Server.Stop();
        // The time passes while no server runs, so the end has to be worked out from the saved
        // time at the next start or login.
        Server.Clock.Skip(row.GetInt("need_time"));
        await StartServer();
        await Enter();
        Assert.Equal(3, m_player.GetInt("maincity.building_list.1.build_lv"));
        // The level was already there at the login. A client that asks for the end afterwards
        // still gets its answer and no refusal, and the queue is free for the next building.
        Assert.Equal(3, (await Do("BuildingAction.freeBuild", "build_idu", Castle, "queue", 1)).GetInt("lv"));
        await Do("BuildingAction.buildingUpgrade", "build_id", "B2", "build_idu", "2", "queue", 1);
    }

    [Fact]
    public async Task What_the_player_sees_as_free_is_free_though_his_clock_is_a_second_ahead()
    {
        await Upgrade(Castle, 2);
        await Do("BuildingAction.buildingUpgrade", "build_id", "B2", "build_idu", "2", "queue", 1);
        var free = Server.Tables["payment_vip_effect"].GetInt64("0.vip_effect.free_time");
        // Puts the end two seconds beyond the free time. If that were 300, 302 seconds left are
        // refused and, one second later, 301 are accepted: the server yields one second and no
        // more.
        Change(state => state.SetInt64("maincity.queue.1.time", Now + free + 2));
        Assert.Equal("msg_code_434", (await Ask("BuildingAction.freeBuild", "build_idu", "2", "queue", 1)).GetString("msg"));
        Server.Clock.Skip(1);
        await Do("BuildingAction.freeBuild", "build_idu", "2", "queue", 1);
    }

    /// <summary>
    /// A row holds the action and then its arguments as pairs of name and value. Besides the marked
    /// cases there are places, buildings and soldiers that can't be used, and a number of soldiers
    /// below zero or far too high.
    /// </summary>
    [Theory]
    [InlineData("BuildingAction.buildingUpgrade", "build_idu", Castle, "queue", 0)] // sent when no queue is free
    [InlineData("BuildingAction.buildingUpgrade", "build_idu", Castle, "queue", 2)] // not hired
    [InlineData("BuildingAction.buildingUpgrade", "build_idu", "999", "queue", 1)]
    [InlineData("BuildingAction.add", "index", Farm, "build_id", "B6", "queue", 1)] // taken
    [InlineData("BuildingAction.add", "index", "80", "build_id", "B6", "queue", 1)] // locked
    [InlineData("BuildingAction.add", "index", Plot, "build_id", "B7", "queue", 1)] // no field
    [InlineData("BuildingAction.add", "index", Plot, "build_id", "B99", "queue", 1)]
    [InlineData("BuildingAction.trainSoldier", "build_idu", Barracks, "soldier_id", "S1", "num_soldier", -5, "quick", 0)]
    [InlineData("BuildingAction.trainSoldier", "build_idu", Barracks, "soldier_id", "S1", "num_soldier", 1000000, "quick", 0)]
    [InlineData("BuildingAction.trainSoldier", "build_idu", Barracks, "soldier_id", "S30", "num_soldier", 1, "quick", 0)]
    [InlineData("BuildingAction.buySecondQueue", "item_id", "SPDB1", "num", 1, "type", 1)]
    [InlineData("BuildingAction.buildUseItem", "build_idu", Castle, "item_id", "SPDB1", "num_item", 1, "type", 1, "queue", 1)]
    [InlineData("BuildingAction.agreeDelet", "build_idu", Castle)]
    public async Task A_refusal_changes_nothing(string action, params object[] arguments)
    {
        // The picture from the login in InitializeAsync. The whole text is compared, so a change
        // anywhere in the reply would show; the clock isn't moved in between, as time alone could
        // change it.
        var before = m_player.ToString();

        // Any refusal will do here; which msg it brings isn't laid down.
        Assert.NotEqual("ok", (await Ask(action, arguments)).GetString("msg"));

        await Enter();
        Assert.Equal(before, m_player.ToString());
    }

    [Fact]
    public async Task A_new_field_yields_until_it_is_full()
    {
        // With quick at 0 the field takes its time, so the clock has to reach the end before it
        // can be finished at level 1.
        await Do("BuildingAction.add", "index", Plot, "build_id", "B6", "quick", 0, "queue", 1);
        Server.Clock.Skip(Row("B6", 1).GetInt("need_time"));
        Assert.Equal(1, (await Do("BuildingAction.freeBuild", "build_idu", Plot, "queue", 1)).GetInt("lv"));

        Server.Clock.Skip(600);
        var effect = Row("B6", 1).GetSubJsonTree("effect")!;
        // p_speed is the yield of one second, and the fraction is cut off: 0.0275 * 600 = 16.5
        // would give 16. Harvesting starts the count anew, hence the 0 right after it.
        Assert.Equal((long)(effect.GetDouble("p_speed") * 600), await Harvest());
        Assert.Equal(0, await Harvest());
        Server.Clock.Skip(30 * Span.Day);
        // Thirty days would bring more than the field can hold, so h_limit is what comes.
        Assert.Equal(effect.GetInt64("h_limit"), await Harvest());

        // The places go out as a JSON list in a text, "[63]", and the yield comes back under the
        // place and the resource R.
        async Task<long> Harvest() => (await Do("BuildingAction.win", "build_list", $"[{Plot}]")).GetInt64($"build_list_win.{Plot}.R");
    }

    [Fact]
    public async Task Soldiers_are_trained_collected_and_sped_up()
    {
        // Has to be read now, because Enter replaces m_player further down.
        var before = m_player.GetInt("soldier_list.S1.curnum");
        // With quick at 1 the barracks stand at once and can train without a call to freeBuild.
        await Do("BuildingAction.add", "index", Barracks, "build_id", "B7", "quick", 1);
        var training = await Do("BuildingAction.trainSoldier", "build_idu", Barracks, "soldier_id", "S1", "num_soldier", 5, "time", 0,
            "quick", 0);
        Assert.False(training.ContainsKey("soldier_list"), "the client adds the soldiers itself");
        var early = await Ask("BuildingAction.finishTrain", "type", 0, "build_idu", Barracks);
        // The refusal carries the end time, which must be the same as the one given at the start.
        Assert.Equal(("msg_code_412", training.GetInt64("end_time")), (early.GetString("msg"), early.GetInt64("info.end_time")));

        var item = await Do("ItemAction.useAllItem", "itemId", "SPDT1", "itemNum", 1, "isDiamond", 2, "object", Barracks);
        Assert.True(item.GetInt64("extra.endTime") < training.GetInt64("end_time"));
        // Skips what is left after the item has shortened the training. The old end time would
        // pass the test even if the item had done nothing to the training itself.
        Server.Clock.Skip(item.GetInt64("extra.endTime") - Now);
        Assert.Equal(5, (await Do("BuildingAction.finishTrain", "type", 0, "build_idu", Barracks)).GetInt("num"));
        // Trained at once, these two need no finishTrain. With the five before they make the 7
        // that the soldiers and the statistics must show.
        await Do("BuildingAction.trainSoldier", "build_idu", Barracks, "soldier_id", "S1", "num_soldier", 2, "time", 0, "quick", 1);

        await Enter();
        Assert.Equal(before + 7, m_player.GetInt("soldier_list.S1.curnum"));
        Assert.Equal(7, m_player.GetInt("growth_stat.6.S1"));
        Assert.True(m_player.GetInt64("lord.sword") > 0);
    }

    [Fact]
    public async Task A_research_takes_the_institute_and_strengthens_the_player()
    {
        // Research needs a building of kind B19, so one is put at place 20 without playing up to
        // it.
        Change(player =>
            player.SetSubJsonTree("maincity.building_list.20", JsonTree.Create("build_idu", "20", "build_id", "B19", "build_lv", 5)));
        // Start and end take the same arguments, so one list serves all the requests of this test.
        object[] drill = ["tech_type", 1, "tech_id", "DRILL", "build_idu", "20"];

        var started = await Do("BuildingAction.studyTech", drill);
        // The first research still runs in this building, so a second order is refused.
        Assert.NotEqual("ok", (await Ask("BuildingAction.studyTech", drill)).GetString("msg"));
        Assert.Equal("msg_code_434", (await Ask("BuildingAction.freeTech", drill)).GetString("msg"));
        await Enter();
        // Starting the research gives no buff yet; it has to be finished first.
        Assert.Equal(0, m_player.GetDouble("update_buff.10_spd_train"));

        Server.Clock.Skip(started.GetInt64("end_time") - Now);
        await Do("BuildingAction.freeTech", drill);
        await Enter();
        // The path in the table is type, research, level: the effect of the first level of DRILL
        // must arrive unchanged.
        Assert.Equal(Server.Tables["tolvar_technology"].GetDouble("1.DRILL.1.buff_effect.10_spd_train"),
            m_player.GetDouble("update_buff.10_spd_train"));
    }

    [Fact]
    public async Task The_wounded_pay_and_wait_for_their_health()
    {
        Change(player =>
        {
            // Place 63 gets a B17, which can heal, and of 100 soldiers 40 are hurt. The refused
            // orders below differ from the good one in one thing each: 41 patients where there are
            // 40, or the castle as the building.
            player.SetSubJsonTree("maincity.building_list.63", JsonTree.Create("build_idu", "63", "build_id", "B17", "build_lv", 1));
            player.SetSubJsonTree("soldier_list.S1", JsonTree.Create("soldier_id", "S1", "sum", 100, "hurt", 40, "curnum", 60, "cnum", 0));
        });
        // So many aren't there, and nobody is healed in a castle.
        foreach (var (building, patients) in new[] { ("63", 41), ("1", 40) })
            Assert.NotEqual("ok", (await Ask("BuildingAction.cureSoldier", "type", 0, "build_idu", building,
                "cure_json", JsonTree.Create("S1", patients))).GetString("msg"));

        var cure = await Do("BuildingAction.cureSoldier", "type", 0, "build_idu", "63", "cure_json", "{\"S1\":40}");
        // m_player is still from the login, so it shows R as it was before the cure was paid.
        Assert.True(Left(cure, "R") < m_player.GetInt64("user_info.score.R"));
        Assert.Equal("msg_code_4", (await Ask("BuildingAction.finishCure", "type", 0, "build_idu", "63")).GetString("msg"));
        // While the forty are being healed, fireSoldier with type 1 is refused.
        Assert.NotEqual("ok", (await Ask("BuildingAction.fireSoldier", "type", 1, "soldier_id", "S1", "num_soldier", 1)).GetString("msg"));
        Server.Clock.Skip(cure.GetInt64("end_time") - Now);
        Assert.Equal(40, (await Do("BuildingAction.finishCure", "type", 0, "build_idu", "63")).GetInt("cure.S1"));
        await Enter();
        // The healed return to the ready ones, 60 + 40 = 100, and nobody is left hurt.
        Assert.Equal((100, 0), (m_player.GetInt("soldier_list.S1.curnum"), m_player.GetInt("soldier_list.S1.hurt")));
    }

    [Fact]
    public async Task Tasks_pay_once_and_only_when_they_are_done()
    {
        // The player starts with one farm, so the first request is refused. The one built at once
        // on the plot is the second.
        object[] first = ["type", 3, "id", "GD_1"]; // two farms
        Assert.NotEqual("ok", (await Ask("TaskAction.getTaskRewardH5", first)).GetString("msg"));
        await Do("BuildingAction.add", "index", Plot, "build_id", "B6", "quick", 1);

        var reward = await Do("TaskAction.getTaskRewardH5", first);
        Assert.Equal("GD_1", reward.GetString("task_id"));
        // grow_task lists the tasks that are open now, and the one that was paid must be gone from
        // it.
        Assert.False(reward.GetSubJsonTree("grow_task")!.ContainsKey("GD_1"));
        Assert.NotEmpty(reward.GetSubJsonTreeList("syncItem"));
        Assert.NotEqual("ok", (await Ask("TaskAction.getTaskRewardH5", first)).GetString("msg"));

        // The client adds a daily reward by itself, so the reply must not name it again.
        Assert.NotEqual("ok", (await Ask("DailyTaskAction.getDailyTaskReward", "index", "9999")).GetString("msg"));
        // Gives DQ_1 more than enough progress and the score that the first box needs. Before
        // this, the same request for index 9999 was refused because nothing was done.
        Change(player =>
        {
            player.SetInt("TaskView.index_arr.DQ_1", 1000);
            player.SetInt("TaskView.score", 40);
        });
        // The index 9999 names no single task but collects what is done, here DQ_1 alone.
        var daily = await Do("DailyTaskAction.getDailyTaskReward", "index", "9999");
        Assert.Equal(["DQ_1"], daily.GetSubJsonTree("get")!.Keys);
        Assert.False(daily.ContainsKey("syncItem"));
        // Unlike the daily reward, the box does name its items in syncItem. It opens once.
        Assert.NotEmpty((await Do("DailyTaskAction.openBox", "index", 1)).GetSubJsonTreeList("syncItem"));
        Assert.NotEqual("ok", (await Ask("DailyTaskAction.openBox", "index", 1)).GetString("msg"));

        // One that nobody has collected by midnight counts for the season's tasks, too.
        Change(static player => player.SetInt("TaskView.index_arr.DQ_2", 1000));
        Server.Clock.Skip(Span.Day);
        // Two tasks count: DQ_1, which was collected, and DQ_2, which was done but left lying over
        // midnight.
        Assert.Equal(2, (await Do("ActivityAction.battleSeasonView")).GetInt("week_task.1"));
    }

    /// <summary>Whoever comes from an old save may lack tasks that stand before his by now.</summary>
    [Fact]
    public async Task New_tasks_take_no_open_one_away()
    {
        string[] mine = ["GD_24", "GD_25", "GD_26", "GD_27", "GD_28", "GD_29"];
        // JsonTree.Create takes names and values in turn, so the six ids are spread out as GD_24,
        // 1, GD_25, 1 and so on.
        Change(player => player.SetSubJsonTree("task_data.grow_task", JsonTree.Create([.. mine.SelectMany(static id => new object[] { id, 1 })])));
        await Enter();
        // Except leaves those of the six that are missing after the login, and there must be none.
        Assert.Empty(mine.Except(m_player.GetTree("task_data.grow_task").Keys));

        Change(static player => player.SetInt("maincity.building_list.1.build_lv", 6));
        var open = (await Do("TaskAction.getTaskRewardH5", "type", 3, "id", "GD_28")).GetTree("grow_task").Keys;
        // Of the six, just the rewarded GD_28 may be missing; GD_1, which the old save lacked, is
        // open beside the others.
        Assert.Equal(["GD_28"], mine.Except(open));
        Assert.Contains("GD_1", open);
    }

    [Fact]
    public async Task Whoever_leaves_tasks_undone_is_led_on()
    {
        // Seven tasks are left open behind the player. They must not fill the list so that the
        // next one, GD_213, finds no room.
        string[] undone = ["GD_123", "GD_131", "GD_132", "GD_133", "GD_171", "GD_172", "GD_591"];
        const string Last = "GD_528", Next = "GD_213";
        var tasks = Server.Tables["task_growth"];
        Server.InTurn(() =>
        {
            // Works on the player inside the server's turn, because the notes are changed here
            // directly. Single holds as long as the test has one account.
            var lord = Server.Players.Take(Server.Players.WithAccount.Single());
            // The order of tasks is given by s_id and not by the number in the id: GD_213 comes
            // after GD_528. What stands up to Last is noted as done, except the seven.
            foreach (var id in tasks.Keys.Where(id => tasks.GetInt(id + ".s_id") <= tasks.GetInt(Last + ".s_id")).Except(undone))
                lord.Notes.SetInt("growth_tasks." + id, 1);
        });
        await Enter();
        Assert.Empty(undone.Append(Next).Except(m_player.GetTree("task_data.grow_task").Keys));
    }

    [Fact]
    public async Task A_box_gives_what_it_says()
    {
        var opened = await Do("ItemAction.openbag", "item_id", "CHEST1", "item_num", 1);

        // The box brings one kind of item, and the amount added to the bag must be the one shown
        // as the reward. The player has one such box, so opening another is refused.
        var gain = Assert.Single(opened.GetSubJsonTreeList("syncItem"));
        Assert.Equal(gain.GetInt("diff"), opened.GetInt("reward_list." + gain.GetString("itemId")));
        Assert.NotEqual("ok", (await Ask("ItemAction.openbag", "item_id", "CHEST1", "item_num", 1)).GetString("msg"));
    }

    [Fact]
    public async Task Many_requests_at_once_spend_nothing_twice()
    {
        var cost = (int)Row("B1", 2).GetInt("need_res.W");
        // Forty equal orders are sent without waiting for one another. One of them takes the queue
        // and the other 39 have to be refused.
        var replies = await Task.WhenAll(Enumerable.Range(0, 40).Select(_ =>
            Ask("BuildingAction.buildingUpgrade", "build_id", "B1", "build_idu", Castle, "queue", 1)));

        Assert.Single(replies, reply => reply.GetString("msg") == "ok");
        // Still the wood from the first login, as the requests don't touch m_player. Had two
        // orders been paid, more than one cost would be missing after Enter.
        var wood = Wood;
        await Enter();
        Assert.Equal(wood - cost, Wood);
    }

    [Fact]
    public async Task Whoever_was_away_is_told_only_once_that_his_wall_burns()
    {
        // The next line takes wall_data from the state without a check for null, so the wall is
        // viewed first.
        await Do("BuildingAction.wallView");
        Change(static player => player.GetSubJsonTree("wall_data")!.SetInt("fire_tips", 1));
        await Enter();
        Assert.Equal(1, m_player.GetInt("wall_data.fire_tips"));

        // The login has still reported the fire. Once the player has also come through the gate,
        // the wall must show 0; the socket stays open until the test ends.
        using var socket = await PassGate();
        Assert.Equal(0, (await Do("BuildingAction.wallView")).GetInt("wall_data.fire_tips"));
    }

    /// <summary>
    /// The wood as of the last Enter, so a test that wants the present amount has to enter again.
    /// </summary>
    long Wood => m_player.GetInt64("user_info.score.W");

    /// <summary>
    /// Looks up a kind and a level, such as B1.3. The level is the one to be reached, and the row
    /// has to exist.
    /// </summary>
    JsonTree Row(string kind, int level) => Server.Tables["building"].GetSubJsonTree($"{kind}.{level}")!;

    /// <summary>
    /// Starts an upgrade and finishes it at the same moment, which works only while the building
    /// time lies within the free time. Queue 1 must be free. The level is what the caller expects;
    /// the server simply builds the next one.
    /// </summary>
    async Task Upgrade(string idu, int level)
    {
        await Do("BuildingAction.buildingUpgrade", "build_idu", idu, "queue", 1);
        Assert.Equal(level, (await Do("BuildingAction.freeBuild", "build_idu", idu, "queue", 1)).GetInt("lv"));
    }

    async Task Enter()
    {
        await LogIn();
        // Takes a new tree instead of changing the old one, then lays the second reply over it.
        // The login has to come before both requests.
        m_player = await Do("IndexAction.run", "lord", 1001);
        m_player.Merge(await Do("ZovozirAction.run"));
    }
}
