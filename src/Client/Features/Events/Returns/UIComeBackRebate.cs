namespace Crownmere;

/// <summary>Gives players who come back a part of the diamonds that they spend.</summary>
public sealed class UIComeBackRebate() : HubPage(UIComeBackActivity.Screen)
{
    internal const string Screen = "ComeBackRebateUI";

    /// <param name="ex">What the player has done since he came back.</param>
    public static void Show(JsonTree ex) => UIMgr.instance.ShowUI(Screen, JsonTree.Create("data", ex));

    public override void OnStart() => RefreshOn(ZemActivityController.Return);

    public override void OnShow(XEvent e)
    {
        var data = e.ps.GetTree("data");
        UIComeBackSevenDayTask.CountDown(xWidget<XCountdown>("clock"), data.GetInt("e_t"));
        UpdateTasks(data);
    }

    /// <summary>The player has spent more, or collected something.</summary>
    protected override void Refresh() => UpdateTasks(Player.GetTree(ZemActivityController.Return));

    void UpdateTasks(JsonTree data)
    {
        var list = xWidget<XList>("tasks");
        list.Fill(ZemActivityController.ReturnTasks(2), (cell, task) =>
        {
            var row = UIComeBackSevenDayTask.Describe(cell, data, task.Id, task.Row);
            var state = data.GetInt($"task.{task.Id}.r");
            var isDone = data.GetInt64($"task.{task.Id}.n") >= task.Row.GetInt64("condition");
            if (state != 0)
                row.Close(isTaken: state == 1);
            else
                row.Offer("word_receive", isDone ? () => Take(task.Id) : null);
        });
        list.Layout(false);
    }

    static void Take(string id)
    {
        UIMgr.instance.PlayClaim();
        Activities.GetPlayerReturnTaskReward(id, "", null);
    }
}
