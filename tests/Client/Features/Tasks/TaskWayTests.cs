/*
 * Checks that tasks lead the player to where they can be done, and that those he can't do yet say
 * so or stand back. Most tests set a castle level with GrowTo or Given, start a jump through
 * TaskManager, let time pass with Step and Settle, and look at messages, arrows and open screens.
 * Others write open tasks into Player and see which one becomes the current task. Leads is the
 * common measure of whether a jump had any visible effect.
 */
namespace Crownmere.Tests;

/// <summary>The ways from tasks to where they are done.</summary>
public sealed class TaskWayTests : GameTest
{
    [Fact]
    public void Every_task_leads_somewhere()
    {
        GrowTo(12);
        GoHome();
        var tasks = Actor.GetTaskController();
        // Finished tasks are left out, and one of each type is enough, since the way depends on
        // the type. ToList runs the jumps here and now, before the daily tasks add to the same
        // list.
        var dead = ConfigManager.GetConfig("task_growth")!.GetKeys().Select(id => tasks.GetTaskObj(id)!)
            .Where(IsOpen).DistinctBy(static task => task.type)
            .Where(task => !Leads(() => TaskManager.instance.JumpGrowTask(task))).Select(static task => task.m_id).ToList();
        foreach (var (id, row) in ConfigManager.GetConfig("task_daily")!)
            if (!Leads(() => TaskManager.instance.JumpDailyTask((TASK_SUB_TYPE)((JsonTree)row!).GetInt("type"))))
                dead.Add(id);
        // The dead ids are gathered first, so a failure names all of them at once.
        Assert.Empty(dead);

        bool IsOpen(TaskObj task)
        {
            // A task is open while its count is below its aim: 1 of 2 is open, 2 of 2 is not.
            var (current, aim) = tasks.CheckGrowTaskProgress(task);
            return current < aim;
        }
    }

    [Theory]
    [InlineData(1, TASK_SUB_TYPE.UNION_CHAT, "clan_unlock")]
    [InlineData(1, TASK_SUB_TYPE.UNION_TECHNOLOG, "clan_unlock")]
    [InlineData(1, TASK_SUB_TYPE.LOVER_GAME, "Needs Castle level 10.")]
    [InlineData(4, TASK_SUB_TYPE.UNION_CHAT, "StrongestUnionJoinUI")]
    [InlineData(10, TASK_SUB_TYPE.LOVER_GAME, "LoverUI")]
    public void A_task_for_which_it_is_too_soon_says_so(int castle, TASK_SUB_TYPE task, string expected)
    {
        GrowTo(castle);
        GoHome();
        TaskManager.instance.JumpDailyTask(task);
        Step(1);
        Settle();
        // Messages and screen names are searched together, because a jump may answer with a word
        // or with a screen.
        Assert.Contains(expected, Messages.Concat(FrontToBack.Select(static screen => screen.Name)));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void The_city_asks_for_no_task_of_the_day_for_which_it_is_too_soon(int castle)
    {
        GrowTo(castle);
        SetsByHand("TaskView");
        var tasks = Actor.GetTaskController();
        foreach (var only in tasks.DailyTasks.ToList())
        {
            // The jump of the round before may have left another screen in front.
            GoHome();
            // All tasks but one are marked as finished, so the city can recommend that one or
            // nothing.
            foreach (var (id, _) in tasks.DailyTasks)
                Player.SetInt("TaskView.single_task." + id, id == only.Id ? 0 : 2, false);
            // No recommendation is a good answer too: the task is too early and was held back.
            if (tasks.GetRecommendedDailyTask() is not { } task)
                continue;
            TaskManager.instance.JumpDailyTask(task.GetEnum<TASK_SUB_TYPE>("type"));
            Step(1);
            Settle();
            // A message here would mean that the city recommended something and then refused it.
            Assert.True(Messages.Count == 0, $"{only.Id}: {Messages.FirstOrDefault()}");
        }
    }

    /// <summary>His castle is being raised, so the task for it only needs time.</summary>
    [Theory]
    [InlineData(6, "GD_35 GD_122 GD_107", "GD_107")]
    [InlineData(7, "GD_38 GD_40 GD_582", "GD_582")]
    [InlineData(7, "GD_38 GD_40", "GD_38")]
    [InlineData(8, "GD_42 GD_40 GD_582", "GD_40")]
    [InlineData(8, "GD_42 GD_131 GD_132 GD_133 GD_171 GD_107", "GD_107")]
    [InlineData(10, "GD_211 GD_131 GD_589", "GD_131")]
    public void A_task_for_which_it_is_too_soon_stands_back_while_another_can_be_done(int castle, string open, string expected)
    {
        const string Buildings = "maincity.building_list.", Barracks = "B10", Plot = "20";
        Given(state =>
        {
            // The stored level is one above the given one while the queue still works on it for a
            // day: with 6, 7 is written. The barracks below are judged by the given level.
            state.SetInt(Buildings + "1.build_lv", castle + 1);
            state.SetSubJsonTree("maincity.queue.1", JsonTree.Create("build_idu", "1", "start_time", Now, "time", Now + Span.Day));
            // Barracks are added only where the castle allows them, so tasks that need them are
            // possible in the later cases and not in the earlier ones.
            if (castle >= Row(Barracks, 1).GetInt("need_build.B1"))
                state.SetSubJsonTree(Buildings + Plot, JsonTree.Create("build_idu", Plot, "build_id", Barracks, "build_lv", 1));
        });
        SetsByHand("task_data");
        // Turns "GD_38 GD_40" into the pairs GD_38, 1, GD_40, 1, which JsonTree.Create reads as
        // keys and values.
        Player.SetSubJsonTree("task_data.grow_task",
            JsonTree.Create([.. open.Split(' ').SelectMany(static id => new object[] { id, 1 })]), true);
        Assert.Equal(expected, Game.Tasks.m_curTask?.m_id);
    }

    [Fact]
    public void The_task_for_a_talent_stands_back_until_there_is_a_point_for_it()
    {
        const string Talent = "GD_111", Other = "GD_18";
        GrowTo(4);
        SetsByHand("task_data");
        // The talent task is listed first, so choosing the other one shows that it was passed over
        // and not merely later in order.
        Player.SetSubJsonTree("task_data.grow_task", JsonTree.Create(Talent, 1, Other, 1), true);
        Assert.Equal(Other, Game.Tasks.m_curTask?.m_id);
        // One point is enough to bring it back, and the current task must change without a new
        // login or a change to the list.
        Change(static state => state.SetInt("genius_point", 1));
        Settle();
        Assert.Equal(Talent, Game.Tasks.m_curTask?.m_id);
    }

    [Theory]
    [InlineData(3, false)]
    [InlineData(4, true)]
    public void Lairs_which_only_allies_can_clear_are_no_task_before_there_are_alliances(int castle, bool isTask)
    {
        GrowTo(castle);
        Assert.Equal(isTask, TaskManager.IsPossible(Deed.LairKind));
    }

    [Theory]
    [InlineData(1, EnumBuildName.Institute, "Needs Castle level 3.")]
    [InlineData(3, EnumBuildName.Stone_plant, "Needs Castle level 4.")]
    [InlineData(5, EnumBuildName.Iron_plant, "Needs Castle level 6.")]
    [InlineData(6, EnumBuildName.Iron_plant, null)]
    public void Whoever_shall_build_what_his_castle_does_not_allow_learns_when_it_will(int castle, string kind, string? words)
    {
        GrowTo(castle);
        GoHome();
        City.LeadToKind(kind, newBuild: true);
        Step(1);
        // Null stands for no message: at level 6 the building is allowed, so nothing needs to be
        // said.
        Assert.Equal(words, Messages.LastOrDefault());
    }

    /// <summary>He comes from the report of a scout.</summary>
    [Fact]
    public void Whoever_reads_about_a_study_on_the_map_is_led_home_to_the_institute()
    {
        const string Place = "20";
        Given(static state =>
        {
            // The institute must stand and one technology be known, or there would be no place to
            // be led to.
            state.SetSubJsonTree($"maincity.building_list.{Place}",
                JsonTree.Create("build_idu", Place, "build_id", EnumBuildName.Institute, "build_lv", 1));
            state.SetInt("techView.tech.DRILL", 1);
        });
        // The page is opened over the map, so the way has two parts: first back to the city, then
        // to the building. The two waits check them in that order.
        GoIntoTheWorld();
        UITechnologyTechItem.Show(1, "BLADES", ConfigManager.GetConfig("tolvar_technology")!.GetSubJsonTree("1.BLADES"), Place);
        Settle();
        Tap(Localization.Get("building_go"));
        StepUntil(static () => Screens.IsUIActive("MainCityUI"), "He stays on the map.");
        StepUntil(static () => Screens.IsUIActive("FunctionBuildingInfoUI"), "The institute doesn't open.");
    }

    [Fact]
    public void Whoever_shall_take_a_bargain_hears_when_the_trader_sells_some()
    {
        GrowTo(3);
        GoHome();
        TaskManager.Lead(Deed.Bargain);
        Step(1);
        Assert.Contains("Needs Castle level 4.", Messages);
    }

    [Fact]
    public void Builders_without_work_are_led_to_the_other_building_that_a_task_wants()
    {
        const string Mill = "B3", First = "62", Second = "64", TwoMills = "GD_24";
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 5);
            state.SetInt($"maincity.building_list.{First}.build_lv", 3);
        });
        GoHome();
        Do(static then => City.AddBuilding(Mill, Second, then));
        // Lets the second mill be finished, so that both mills stand before one of them is raised.
        Wait(60);
        Do(static then => City.UpgradeBuilding(Mill, First, then));
        // Raising the first mill takes one builder. A second one is hired so that the jump finds
        // someone free.
        Do(static then => City.BuySecondQueue("BUILD_HIRE", 1, 1, then));
        TaskManager.instance.JumpGrowTask(Game.Tasks.GetTaskObj(TwoMills)!);
        Step(1.5f);
        Settle();
        Tap("UpgradeBtn");
        // The first was already in work, so the tap must have raised the second. Had the jump led
        // to the first again, the second wouldn't be in the queue.
        Assert.True(City.BuildingIsInQueue(First) && City.BuildingIsInQueue(Second));
    }

    /// <summary>The castle lists more boons than fit on a page.</summary>
    [Fact]
    public void Whoever_shall_bless_his_farms_sees_the_boon_for_them()
    {
        GoHome();
        TaskManager.instance.JumpDailyTask(TASK_SUB_TYPE.RESG_R);
        Settle();
        var boon = Screens.GetUI("CastleBuildingIncreaseUI")!.GetComponentsInChildren<Label>()
            .First(static label => label.Text == Localization.Get("item_name_FOOD_BOON"));
        var view = boon.gameObject.GetComponentInParent<ScrollView>()!;
        var (clip, place) = (view.Panel.FinalClipRegion, Widget.Surround(view.gameObject, boon.gameObject));
        // Y is the middle of the visible region and W its height, so with Y 0 and W 400 the middle
        // of the label must lie between -200 and 200. This fails if the page opens without
        // scrolling to the boon.
        Assert.InRange((place.Min.Y + place.Max.Y) / 2, clip.Y - clip.W / 2, clip.Y + clip.W / 2);
    }

    [Fact]
    public void A_hunt_that_was_put_off_does_not_lead_the_gatherers_astray()
    {
        GoHome();
        TaskManager.instance.JumpGrowTask(Actor.GetTaskController().GetTaskObj("GD_305")!);
        // One second starts the way to the hunt. The next jump then replaces it, and nothing of
        // the hunt may be left in the search.
        Step(1);
        TaskManager.instance.JumpDailyTask(TASK_SUB_TYPE.RESOURCE_MINING);
        StepUntil(static () => Screens.IsUIActive("SearchResPanelUI"), "The search doesn't open.");
        Settle();
        // Single also fails if no row or more than one is lit.
        var chosen = Screens.GetUI("SearchResPanelUI")!.GetWidget<XList>("List")
            .Single(static row => row.gameObject.GetElement("effect").ActiveSelf);
        Assert.True(chosen.gameObject.GetElement("res").ActiveSelf);
    }

    /// <summary>A screen, an arrow or at least a word.</summary>
    bool Leads(Action go)
    {
        // Old arrows and messages are cleared first, since they would count as an answer to this
        // jump.
        ArrowManager.RemoveArrow();
        Messages.Clear();
        // Copied with ToList, because FrontToBack is read again after the jump and must be
        // compared with how it was.
        var before = FrontToBack.ToList();
        go();
        Step(1.5f);
        Settle();
        var leads = Messages.Count > 0 || ArrowManager.GetNameArrowShow() is not null || FrontToBack.Except(before).Any();
        // Leaves the city alone in front again, so that the next jump doesn't start from the
        // screens of this one.
        if (!Screens.IsUIActive("MainCityUI") || FrontToBack.Count() != before.Count)
        {
            Screens.CloseAllActivityUIWithout(["MainCityUI", UIMain.Name]);
            GoHome();
        }
        return leads;
    }
}
