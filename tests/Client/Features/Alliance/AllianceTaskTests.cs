/*
 * Plays a member's part in what his alliance shares: growth goals, the coin store, and a round of
 * tasks that ends with prizes. The constructor gives each test the same start: level 8 for the
 * first building, 1,000 diamonds, and membership of Watchers. A test then taps through the screens
 * or sends the request itself with Do, while console commands such as "merit" and "events LEAGUE
 * claim" move the round along. Refused gathers the codes of failed requests and Messages what the
 * player is told, so a test that compares all of Refused depends on earlier refusals having been
 * cleared.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Goals, coins and tasks that allies share.</summary>
public sealed class AllianceTaskTests : GameTest
{
    const string Watchers = "101", Tide = "102", Main = "AllianceActivityMainUI";

    public AllianceTaskTests() : base(byDay: true)
    {
        // The amounts matter further down: 1,000 diamonds less the 30 for a quick new task make
        // the 970 that one test expects.
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 8);
            state.SetInt64("user_info.score.D", 1000);
        });
        GoHome();
        Do(cb => Alliance.JoinUnion(Watchers, cb));
    }

    [Fact]
    public void Goals_that_all_reach_pay_everybody_once()
    {
        LogIn();
        GoHome();
        Tap("UNION");
        Assert.Equal("2", Text("UnionGrowthTask/point/Label"));
        Tap("UnionGrowthTask");
        var list = Screens.GetUI("UnionGrowthTaskUI")!.GetElement("TaskList");
        // The name has to be read before the tap on Collect, because a goal that has been paid
        // gives up the first place in the list.
        var reached = list.Children[0].Name;
        Tap("Collect");
        AssertInStep();
        Assert.Equal(1, Player.GetInt("groupGrowthTaskView.task_get." + reached));
        Assert.NotEqual(reached, list.Children[0].Name);

        // Neither again, nor what isn't reached.
        Do(cb => Alliance.GetUnionGrowthTaskReward(reached, cb));
        Do(cb => Alliance.GetUnionGrowthTaskReward("11", cb));
        // One refusal is for the goal that was paid already and one for goal 11, which isn't
        // reached. Neither request may pass, so the count has to be exactly two.
        Assert.Equal(2, Refused.Count);
        Refused.Clear();
        // There is land for all flags that the goals ask for.
        Assert.All(ConfigManager.GetTable("union_task_growth").Rows.Where(static goal => goal.Row.GetInt("type") == 3),
            static goal => Assert.True(goal.Row.GetInt("target_num") <= ZemUnionController.GetCanBuildUnionFlagMaxNums()));
    }

    [Fact]
    public void Coins_for_help_buy_packs_and_never_more_than_there_are()
    {
        // The coins are set on the server before the login. Of 20,000 the pack for 4,500 leaves
        // 15,500, and that is what the store has to show.
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.SetInt("alliance_coins", 20_000));
        LogIn();
        GoHome();
        Tap("UNION");
        Tap("UnionStoreBtn");
        Tap("SpeedBtn");
        Tap("4,500");
        Tap("use");
        AssertInStep();
        Assert.Equal("15,500", Text("ConsumeCurrency/num"));
        Assert.True(Reads("You have 3"));

        Do(cb => Shop.GroupBuyItem(4, "SPDA2", cb));
        Assert.Equal(["msg_code_1412"], Refused);
        Refused.Clear();
        // The balance still reads 15,500, so a purchase that is refused takes nothing.
        Assert.Equal("15,500", Text("ConsumeCurrency/num"));
    }

    [Fact]
    public void A_task_is_taken_done_by_playing_and_handed_in_for_the_alliance()
    {
        Tap("ACTIVITY");
        Tap("btn_LEAGUE/Icon");
        // Members who have done nothing yet are listed too, so the place below the list is that in it.
        var ranking = Do(Calendar.sendHttpMemberRank)!;
        // Single also fails when the lord is missing or listed twice, so this line checks the list
        // itself before his place in it is compared.
        var own = ranking.GetSubJsonTreeList("rank_list").Single(row => row.GetString("uidk") == TheLord.Key);
        Assert.Equal((0, own.GetInt("rank")), (own.GetInt("score"), ranking.GetInt("my_rank.rank")));

        // The keys are kept from before the task is taken. Later lines need both the first, which
        // he takes, and the second, which he may not take as well.
        var board = Player.GetSubJsonTree("groupActivity.taskList")!.GetKeys();
        var task = ConfigManager.GetConfig("union_task", board[0])!;
        Tap(board[0]);
        Tap("bottom_btn");
        Assert.StartsWith("0/", Text("bottom_progress/Label"));
        // The task he took has left the first place on the board, so nobody is offered it there
        // any more.
        Assert.NotEqual(board[0], Player.GetSubJsonTree("groupActivity.taskList")!.GetKeys()[0]);

        // The second argument tells the two sources apart: 0 takes a task from the shared board, 1
        // one of the player's own. This request fails because he may hold only one at a time.
        Do(cb => Calendar.sendHttpGetTask(board[1], 0, cb));
        Assert.Equal("msg_clan_tips3", Refused[^1]);

        // Counts the whole target in one go on the server, in place of playing. Deed and number
        // come from the task's own row, so the test works with whatever task hangs first.
        Server.InTurn(() => Server.Actions.Group<Crownmere.Server.LeagueActions>().Count(Server.Players.Take(TheLord),
            (Deed)task.GetInt("deed"), "", task.GetInt("target_num")));
        Settle();
        Step(1);
        // The alliance's score is read before the hour passes, so what his allies earn in that
        // hour comes on top of his own points in the check below.
        var (before, points) = (Player.GetInt("groupActivity.groupScore"), task.GetInt("integral"));
        Wait(Span.Hour);
        Tap("finishBtn");
        // A task from the shared board pays its plain number of points, unlike one of his own,
        // which counts double.
        Assert.Equal((points, 1), (Player.GetInt("groupActivity.my_score"), Player.GetInt("groupActivity.finish_rate_list_100.100")));
        // His allies have done more meanwhile, and still he reads what he has brought himself.
        Assert.True(Player.GetInt("groupActivity.groupScore") > before + points);
        Assert.Equal($"{Localization.Get("activity_clan_score_increase")}{points}", Messages[^1]);
    }

    [Fact]
    public void Who_comes_too_late_at_the_board_reads_so_and_sees_the_new_one()
    {
        Server.Console.Run("post 8");
        var ally = Join();
        // The ally gets the same building level that the constructor gives the player, and gets it
        // before he joins.
        Server.InTurn(() => Server.Players.Take(ally.Player).State.SetInt("maincity.building_list.1.build_lv", 8));
        ally.Do("GroupAction.join", "gid", Watchers);
        Open();
        // Two ways to come too late: taking the task, and replacing it, which also asks for an OK.
        // The task's own name is put in front of each, so the first round taps the task and then
        // bottom_btn. At the start of a round the ally gives up what he holds, since nobody may
        // hold two.
        foreach (var taps in new[] { "bottom_btn", "updateTask_btn OK" })
        {
            // What somebody only takes away hangs there again.
            ally.Do("GroupActivityAction.abandonTask");
            Do(Calendar.sendHttpGuildActivityInfo);
            // The value beside each task is a time: later than now means that the place is still
            // waiting for its task, otherwise the task can be taken. After the ally has given his
            // up, no place may be waiting.
            Assert.DoesNotContain(Board(), static task => Player.GetInt("groupActivity.taskList." + task) > Now);
            var wanted = Board().Find(static task => Player.GetInt("groupActivity.taskList." + task) <= Now)!;
            // The ally takes the task on the server while the player still has the old board
            // before him. His taps therefore end in a refusal, and after that the board no longer
            // holds the task.
            ally.Do("GroupActivityAction.getTask", "taskId", wanted);
            foreach (var tap in taps.Split(' ').Prepend(wanted))
                Tap(tap);
            Assert.Equal("msg_Task_Refresh", Refused[^1]);
            Assert.DoesNotContain(wanted, Board());
        }
        // Neither attempt may have left him with a task.
        Assert.Null(Player.GetSubJsonTree("groupActivity.myTask"));

        static List<string> Board() => Player.GetTree("groupActivity.taskList").GetKeys();
    }

    [Fact]
    public void A_task_that_is_finished_while_its_dialog_is_open_can_be_handed_in_there()
    {
        Open();
        var board = Player.GetSubJsonTree("groupActivity.taskList")!.GetKeys();
        Do(cb => Calendar.sendHttpGetTask(board[0], 0, cb));
        Screens.ShowUI("AllianceActivityMessageBoxUI", JsonTree.Create("data", Player.GetTree("groupActivity")));
        Settle();
        // Shows that the dialog was opened with an unfinished task; otherwise the button for
        // handing in would prove nothing.
        Assert.Equal(Localization.Get("word_abandon"), Text("bottom_btn"));
        var task = ConfigManager.GetRow("union_task", board[0]);
        // The deed is counted while the dialog stays open, so the dialog has to change its button
        // by itself.
        Tell<Crownmere.Server.LeagueActions>((Deed)task.GetInt("deed"), task.GetInt("target_num"));
        Settle();
        Tap(Localization.Get("task_fn_4"));
        Assert.Equal(task.GetInt("integral"), Player.GetInt("groupActivity.my_score"));
    }

    [Fact]
    public void Whoever_gives_a_task_up_is_asked_first_and_keeps_it_when_it_is_finished_meanwhile()
    {
        Open();
        // The target must be above 1, because a single deed is counted first and the task has to
        // be unfinished after it. With a target of 1 that deed would already finish it.
        var id = Player.GetSubJsonTree("groupActivity.taskList")!.GetKeys()
            .Find(static id => ConfigManager.GetRow("union_task", id).GetInt("target_num") > 1)!;
        var task = ConfigManager.GetRow("union_task", id);
        Do(cb => Calendar.sendHttpGetTask(id, 0, cb));
        Tell<Crownmere.Server.LeagueActions>((Deed)task.GetInt("deed"), 1);
        Tap("mine");
        Tap("bottom_btn");
        // The task is finished between the question and the answer. The OK that follows must be
        // refused and leave him the task, or there would be nothing to hand in.
        Tell<Crownmere.Server.LeagueActions>((Deed)task.GetInt("deed"), task.GetInt("target_num"));
        Tap("OK");
        Assert.Equal(["msg_code_1"], Refused);
        Refused.Clear();
        Tap("finishBtn");
        Assert.Equal(task.GetInt("integral"), Player.GetInt("groupActivity.my_score"));
    }

    [Fact]
    public void Own_tasks_are_worth_more_and_diamonds_bring_the_next_at_once()
    {
        Open();
        var id = Player.GetString("groupActivity.user_task.list.1.task_id");
        // The 1 says that the task comes from his own list and not from the shared board.
        Do(cb => Calendar.sendHttpGetTask(id, 1, cb));
        Tap("mine");
        // No OK is needed here because nothing has been counted yet. The test before this one
        // counts a deed first and is asked.
        Tap(Localization.Get("word_abandon"));
        // Whoever has taken it by mistake finds it in its place again.
        Tap("own1");
        Tap("bottom_btn");
        Assert.Equal((id, 2), (Player.GetString("groupActivity.myTask.taskId"), Player.GetFloat("groupActivity.myTask.task_rate")));
        // The button carries its price: 30 of the 1,000 diamonds are spent, which leaves 970.
        Tap("30");
        AssertInStep();
        Assert.Equal(970, Player.GetInt("user_info.score.D"));
        // The place has its next task already, so it can't be hurried a second time.
        Do(cb => Calendar.RefreshUserTask("1", 1, cb));
        Assert.Equal(["msg_code_1"], Refused);
        Refused.Clear();

        // The city shows it from the first moment on.
        Screens.CloseUI(Main);
        LogIn();
        GoHome();
        Assert.True(Reads("Alliance task"));
    }

    [Fact]
    public void A_task_that_is_done_counts_also_when_play_ends_before_it_was_handed_in()
    {
        Open();
        var id = Player.GetString("groupActivity.user_task.list.1.task_id");
        Do(cb => Calendar.sendHttpGetTask(id, 1, cb));
        var task = ConfigManager.GetConfig("union_task", id)!;
        Server.InTurn(() => Server.Actions.Group<Crownmere.Server.LeagueActions>().Count(Server.Players.Take(TheLord),
            (Deed)task.GetInt("deed"), "", task.GetInt("target_num")));
        // Ends the time for tasks while his is done but not handed in.
        Server.Console.Run("events LEAGUE claim");
        Do(cb => Calendar.sendHttpGuildActivityInfo(cb));
        // Double points, since the task came from his own list: one worth 50 would bring 100.
        Assert.Equal(2 * task.GetInt("integral"), Player.GetInt("groupActivity.my_score"));
    }

    [Fact]
    public void Milestones_pay_the_alliance_and_those_who_did_their_share_and_the_rest_comes_by_mail()
    {
        Server.Console.Run("merit 300");
        Open();
        Tap("btn_landmask_reward");
        Tap("Collect");
        AssertInStep();
        // One tap on Collect takes the alliance's first mark and his own first one together. His
        // fifth isn't reached with this merit and stays open.
        Assert.Equal((1, 1, 0), (Mark("g.1"), Mark("p.1"), Mark("p.5")));

        Server.Console.Run("merit 1000");
        Server.Console.Run("events LEAGUE claim");
        Do(cb => Calendar.sendHttpGuildActivityInfo(cb));
        // Stage 9 can't be chosen, and the request fails as a whole. The next one names stage 1
        // again and passes, so the refused request hasn't used that stage up.
        Do(cb => Calendar.sendHttpGetUserStageReward(JsonTree.Create("1", "SPDB3", "9", "SPDB3"), cb));
        Assert.Equal(["msg_code_1"], Refused);
        Refused.Clear();
        Do(cb => Calendar.sendHttpGetUserStageReward(JsonTree.Create("1", "SPDB3", "2", "SPDR3"), cb));
        AssertInStep();

        Server.Console.Run("events LEAGUE end");
        LogIn();
        // The letters are searched as one text, so only their kinds are checked here and not what
        // they hold.
        var mails = Mails().ToString();
        Assert.All(["union_tasks_left", "union_tasks_place", "union_tasks_member"], mail => Assert.Contains(mail, mails));

        int Mark(string path) => Player.GetInt("groupActivity.landmarkReward." + path);
    }

    [Fact]
    public void Whoever_watches_the_end_chooses_his_prizes_and_sees_the_alliance_rise()
    {
        Server.Console.Run("merit 30000");
        Open();
        // Waits until one second after the tasks end, with the page open, so the page has to
        // notice the end without a new login.
        Wait(Player.GetInt("groupActivity.reward_time") - Now + 1);
        Settle();
        Tap("btn_phase_reward");
        // Nothing is chosen yet, so this tap only brings the message that is checked next.
        Tap("btn");
        Assert.Equal("activity_clan_tips6", Messages[^1]);
        // Takes the first prize the table offers for stage 1, so the test doesn't depend on a
        // certain item.
        var first = ConfigManager.GetConfig("union_integral", "1.p_reward")!.GetKeys()[0];
        Tap(first);
        Tap("btn");
        Assert.Equal(1, Player.GetInt("groupActivity.user_stage_rewarded"));
        Assert.True(Screens.GetUI("AllianceActivityFinishedUI")!.GetElement("arrow_up2").Active);
        // It rises after this round, which pays no more than the stages of its old league.
        Assert.True(Reads("Your alliance has reached stage 4."));

        // Then those of the alliance.
        Tap("bottom_btn");
        Tap(ConfigManager.GetConfig("union_integral", "1.reward")!.GetKeys()[0]);
        Tap("btn");
        Assert.Equal(1, Player.GetInt("groupActivity.stage_rewarded"));
        Assert.Equal(Localization.Get("Maincity_329"), Text("received_tip"));
        AssertInStep();

        // From the other stages he has chosen nothing, but they are his, too.
        Server.Console.Run("events LEAGUE end");
        LogIn();
        Assert.True(Letter("union_tasks_left").GetInt(first) > 0);
    }

    [Fact]
    public void Who_comes_when_the_tasks_are_over_is_led_to_his_prizes()
    {
        // He has done nothing himself, so only his allies' stages have something for him.
        Server.Console.Run("events LEAGUE claim");
        LogIn();
        GoHome();
        Tap("ACTIVITY");
        Tap("btn_LEAGUE/Icon");
        Assert.True(Screens.IsUIActive("AllianceActivityFinishedUI"));
        Assert.True(Guide.IsNeedHandle("activityCalendar.LEAGUE"));

        Tap("bottom_btn");
        Tap(ConfigManager.GetConfig("union_integral", "1.reward")!.GetKeys()[0]);
        Tap("btn");
        // The hint goes out only after he has taken the last prize that waits for him.
        Assert.False(Guide.IsNeedHandle("activityCalendar.LEAGUE"));
    }

    [Fact]
    public void Who_changes_his_alliance_waits_for_the_next_round()
    {
        Open();
        // He holds a task when he leaves, so the city's sign for it has to go as well as the open
        // page.
        Do(cb => Calendar.sendHttpGetTask(Player.GetString("groupActivity.user_task.list.1.task_id"), 1, cb));
        Screens.CloseUI(Main);
        GoHome();
        Assert.True(Reads("Alliance task"));
        Open();
        Do(cb => Alliance.QuitUnion(cb, 0));
        Step(1);
        Assert.False(Reads("Alliance task") || Screens.IsUIActive(Main));
        // Joining another alliance in the same round brings neither the old task back nor new
        // ones: the list stays empty, the rewards only give a message, and a request for a task is
        // refused.
        Do(cb => Alliance.JoinUnion(Tide, cb));
        LogIn();
        GoHome();
        Assert.False(Reads("Alliance task"));
        Open();
        Assert.Equal(0, Screens.GetUI(Main)!.GetWidget<XList>("xlist").count);
        Tap("btn_landmask_reward");
        Assert.Equal("activity_clan_tips10", Messages[^1]);
        Do(cb => Calendar.sendHttpGetTask("HELP1", 0, cb));
        Assert.Equal("msg_clan_tips6", Refused[^1]);
    }

    void Open()
    {
        // Opens the page directly, for tests that aren't about the way there through the calendar.
        UIAllianceActivityMain.ShowUI();
        Settle();
        Step(1);
    }
}
