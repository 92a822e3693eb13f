namespace Crownmere.Tests;

/// <summary>The ways from tasks to where they are done.</summary>
public sealed class TaskWayTests : GameTest
{
    [Fact]
    public void Every_task_leads_somewhere()
    {
        Given(static state => state.SetInt("maincity.building_list.1.build_lv", 12));
        GoHome();
        var tasks = Actor.GetTaskController();
        var dead = ConfigManager.GetConfig("task_growth")!.GetKeys().Select(id => tasks.GetTaskObj(id)!)
            .Where(task => tasks.CheckGrowTaskProgress(task) is var (current, aim) && current < aim).DistinctBy(static task => task.type)
            .Where(task => !Leads(() => TaskManager.instance.JumpGrowTask(task))).Select(static task => task.m_id).ToList();
        foreach (var (id, row) in ConfigManager.GetConfig("task_daily")!)
            if (!Leads(() => TaskManager.instance.JumpDailyTask((TASK_SUB_TYPE)((JsonTree)row!).GetInt("type"))))
                dead.Add(id);
        Assert.Empty(dead);
    }

    /// <summary>A screen, an arrow or at least a word.</summary>
    bool Leads(Action go)
    {
        ArrowManager.RemoveArrow();
        Messages.Clear();
        var before = FrontToBack.ToList();
        go();
        Step(1.5f);
        Settle();
        var leads = Messages.Count > 0 || ArrowManager.GetNameArrowShow() is not null || FrontToBack.Except(before).Any();
        if (!Screens.IsUIActive("MainCityUI") || FrontToBack.Count() != before.Count)
        {
            Screens.CloseAllActivityUIWithout(["MainCityUI", UIMain.Name]);
            GoHome();
        }
        return leads;
    }
}
