/*
 * Checks the task screen and the rules behind it: growth tasks, daily tasks and the boxes opened
 * by the daily score. State is prepared with Given or reported as deeds with Tell, then the screen
 * is opened by OpenTasks and pressed through Press. Rewards are checked on the client, and in
 * places compared with Truth, the server's state, to show that both sides booked the same.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

public sealed class TaskScreenTests : GameTest
{
    /// <summary>
    /// The client's own copy of the bag, read afresh at each use, so it can be compared with Truth
    /// after a reward.
    /// </summary>
    static JsonTree Bag => Player.GetSubJsonTree("bagView.item_list")!;

    [Fact]
    public void A_growth_task_is_collected_and_the_next_one_opens()
    {
        // Adds the building that the first task still lacks, so it stands at 2/2 and can be
        // collected.
        Given(state =>
            state.SetSubJsonTree("maincity.building_list.63", JsonTree.Create("build_idu", "63", "build_id", "B6", "build_lv", 1)));
        var screen = OpenTasks();
        Assert.Equal("Tasks", Text(screen, "title"));
        var before = City.SelfRes.GetInt("W");
        Assert.Equal("2/2", Text(screen, "recommend/short0/slider"));

        var list = screen.GetWidget<ScrollView>("task");
        // Scrolled away from the top first, because a list that jumped back to its start after the
        // reward would otherwise go unnoticed.
        list.ScrollBy(Key.Down);
        var place = list.gameObject.LocalPosition.Y;
        Press(screen, "recommend/short0/btn");
        Step(0.5f);
        Assert.Equal(place, list.gameObject.LocalPosition.Y, 1f);
        Assert.Equal((before + 300, 6), (City.SelfRes.GetInt("W"), Actor.GetTaskController().GetGrowTaskCount()));
        Assert.Equal("0/1", Text(screen, "recommend/short0/slider"));
        // Compared as text, so the order of the items has to agree as well as their numbers.
        Assert.Equal(Truth.GetJson("bagView.item_list"), Bag.ToString());
    }

    [Fact]
    public void A_growth_task_sees_whatever_deed_it_asks_for()
    {
        // The deed is cast straight to TASK_SUB_TYPE below, so the two enums must give these deeds
        // the same numbers.
        foreach (var deed in (Deed[])[Deed.Arena, Deed.HelpAlly, Deed.Donate, Deed.Bless, Deed.Alchemy, Deed.JoinRally])
        {
            Tell<GrowthTaskActions>(deed, 1);
            // The deed stands on both sides so that a failure names the one that wasn't seen.
            Assert.Equal((deed, 1), (deed, Actor.GetTaskController().GetGrowTaskProcessValue((TASK_SUB_TYPE)deed)));
        }
    }

    /// <summary>Donations are counted for each technology, and the task asks for any.</summary>
    [Fact]
    public void Whoever_has_donated_is_rewarded_for_it()
    {
        const string Task = "GD_593", Open = "task_data.grow_task";
        Given(static state => state.SetInt($"{Open}.{Task}", 1));
        // Donated to one technology by name, while the task is looked up without one; the progress
        // must be found all the same.
        Tell<GrowthTaskActions>(Deed.Donate, 1, "UT1");
        Assert.Contains(Task, Game.Tasks.GetAllCanFinishedGrowTasks(false).Select(static task => task.m_id));
        Do(static then => Game.Tasks.GetTaskReward(TASK_TYPE.GROW_TYPE, Task, then));
        // A collected task leaves the list of open ones, so it can't be rewarded again.
        Assert.DoesNotContain(Task, Player.GetTree(Open).Keys);
    }

    [Fact]
    public void The_score_of_daily_tasks_opens_boxes()
    {
        // DQ_1 is far enough along to be collected, and DQ_4 stands at 1 so that the guide has
        // something to mark.
        Given(state => state.SetSubJsonTree("TaskView.index_arr", JsonTree.Create("DQ_1", 20, "DQ_3", 2, "DQ_4", 1)));
        var screen = OpenTasks();
        Assert.Equal(("Daily Tasks", true), (Text(screen, "title"), Actor.GetGuideController().IsNeedHandle("TaskView.DQ_4")));
        Press(screen, "TreasureChest1/RewardBoxBtn");
        Assert.True(Screens.IsUIActive("SpecialRewardUI"), "A closed box shows what it holds.");
        Screens.CloseUI("SpecialRewardUI");
        Step(0.3f);

        var list = screen.FindDeep("DownInfo")!.GetWidget<XList>("list");
        var before = list.count;
        Press(screen.FindDeep("DownInfo")!, "0/TakeBtn");
        Assert.Equal(("150", true), (Text(screen, "CurScore"), list.count < before));
        Press(screen, "TreasureChest1/RewardBoxBtn");
        // 2 marks the box that was taken. The second must still be 0, because 150 points don't
        // open it.
        Assert.Equal((2, 0), (Player.GetInt("TaskView.box.1"), Player.GetInt("TaskView.box.2")));
        Assert.Equal(Truth.GetJson("bagView.item_list"), Bag.ToString());
        Assert.Equal(Truth.GetInt("lord.exp"), Player.GetInt("lord.exp"));
    }

    [Fact]
    public void The_city_asks_for_no_research_when_all_is_known()
    {
        Given(static state =>
        {
            // Puts each technology at its last level: a table of 11 rows gives 10.
            foreach (var (_, type) in ConfigManager.GetTable("tolvar_technology").Rows)
                foreach (var (id, levels) in type.Rows)
                    state.SetInt("techView.tech." + id, levels.Count - 1);
            // The other daily tasks are marked as finished, so DQ_4 would be the obvious choice if
            // research were still possible.
            state.SetSubJsonTree("TaskView.single_task", JsonTree.Create("DQ_1", 2, "DQ_2", 2, "DQ_3", 2));
        });
        Assert.NotEqual("DQ_4", Actor.GetTaskController().GetRecommendedDailyTask()!.GetString("id"));
    }

    [Fact]
    public void What_armies_gather_while_the_player_reads_his_tasks_shows_there()
    {
        OpenTasks();
        Tap("Toggle/daily");
        // The same deed is reported to both handlers while the daily page is open, and the page
        // must follow without being opened again.
        Tell<FarDeeds>(Deed.Gather, 1200);
        Tell<DailyTaskActions>(Deed.Gather, 1200);
        Step();
        Assert.True(Reads("1,200/5,000"));
    }

    [Fact]
    public void Boxes_of_an_old_world_hold_what_they_promise()
    {
        // 2,592,000 seconds are 30 days, which makes the world old enough for other contents.
        Server.Console.Run("skip 2592000");
        Given(state => state.SetInt("TaskView.score", 200));
        var screen = OpenTasks();
        var before = Bag.GetInt("ACT_SC");
        // 200 points are too few for the third box, so pressing it only shows what it holds; the
        // second is then really opened.
        Press(screen, "TreasureChest3/RewardBoxBtn");
        Assert.True(Reads("3 +1"));
        Screens.CloseUI("SpecialRewardUI");
        Step(0.3f);
        Press(screen, "TreasureChest2/RewardBoxBtn");
        Assert.Equal(before + 22, Bag.GetInt("ACT_SC"));
    }

    GameObject OpenTasks()
    {
        Do(_ => UITask.Show());
        Step(0.3f);
        return Screens.GetUI("TaskUI")!;
    }

    /// <summary>Taps an element and lets the server answer.</summary>
    void Press(GameObject screen, string name) => Do(_ => Tap(screen, name));
}
