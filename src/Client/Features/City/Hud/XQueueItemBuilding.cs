/*
 * Draws one running build, or an invitation to build while data is null. Setting data draws the
 * row through ShowUI; the base's countdown and update event lead to Refresh, which checks whether
 * that build still runs and sets data anew, and so draws again.
 */
namespace Crownmere;

/// <summary>A build that runs, as {"buildQueue", "building"}; or builders that wait for work.</summary>
public sealed class XQueueItemBuilding : XQueueItemBase
{
    const int HelpToBuild = 1;

    protected override QueueItemType Kind => QueueItemType.Building;

    public override void ShowUI()
    {
        // An inactive row draws nothing, but the setter has stored the data by then, so a later
        // call can still show it.
        if (!gameObject.Active)
            return;
        if (data is null)
        {
            ShowIdle("Maincity_252", static () =>
            {
                // Whoever can't pay for anything sees there what he lacks.
                if (!City.CheckCanBuildIdu(false))
                    City.CheckCanUpgradeBuild();
            });
            return;
        }
        var queue = data.GetSubJsonTree("buildQueue")!;
        var building = data.GetSubJsonTree("building")!;
        var idu = queue.GetString("build_idu");
        var end = queue.GetInt("time");
        // The record keeps the old level while the build runs: with build_lv 4 the title says
        // Level 5.
        var level = building.GetInt("build_lv") + 1;
        ShowRunning(BuildingStars.Goal(Localization.Get("build_name_" + building.GetString("build_id")), level), end,
            Lord.vip_free_time, () => City.FreeBuildBuilding(idu), Refresh);
        // Has to follow ShowRunning, which puts the free button on the row once the time left is
        // within vip_free_time. A state without a case here keeps the button as it is.
        switch (City.GetUpgradeBuildBtnState(idu))
        {
            case ZemCityController.BuildButton.SpeedUp:
                SetButton("btn_lvdihuangjiantou", () => Supplies.SpeedUpBuild(this, idu));
                break;
            case ZemCityController.BuildButton.AskForHelp:
                SetButton("btn_zidibangzhu", () => City.HelpBuildingRequest(idu, $"{HelpToBuild}", null));
                break;
            case ZemCityController.BuildButton.JoinAlliance:
                SetButton("btn_zidibangzhu", () =>
                {
                    ZemUnionController.SuggestUnion();
                    Refresh();
                });
                break;
        }
        GuideActionManager.ForceAddClickRect($"queue_build_{idu}_{level}_speed", xSubObject("Btn_Queue_Cell"));
        AskForArrow(idu);
    }

    protected override bool IsMeant(JsonTree arrow) =>
        arrow.GetBool("isShow") && data is not null && arrow.GetString("idu") == data.GetString("buildQueue.build_idu");

    protected override void Refresh()
    {
        // The id comes from the work shown so far, so a row with a build follows that one until
        // data is set from outside.
        var idu = data?.GetString("buildQueue.build_idu") ?? "";
        var isRunning = City.TryGetBuildOnUpgradeQueenData(idu) is not null;
        Guide.SetHandleState("queue.build", isRunning);
        data = isRunning ? JsonTree.Create("buildQueue", City.GetBuildQueueData(idu), "building", City.GetBuildByIdu(idu)) : null;
    }
}
