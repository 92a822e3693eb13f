/*
 * Draws the research row straight from the institute's record in City, without the base's data, so
 * that each ShowUI, also through the inherited Refresh, reads the state afresh. Once the end time
 * has come the row turns idle, and a tap leads to the institute or to a place for it.
 */
namespace Crownmere;

/// <summary>The research that runs, or scholars who wait for work.</summary>
public sealed class XQueueItemTech : XQueueItemBase
{
    const int HelpToStudy = 2;

    protected override QueueItemType Kind => QueueItemType.Tech;

    public override void ShowUI()
    {
        if (!gameObject.Active)
            return;
        xWidget<Sprite>("kind").SetSpriteName("work_study");
        var institute = City.FindInstitute();
        var work = institute?.GetSubJsonTree("buildCfg") ?? JsonTree.Empty;
        var (idu, end) = (institute?.GetString("build_idu") ?? "", work.GetInt("end_time"));
        Guide.SetHandleState("queue.institute", end <= Now);
        if (end <= Now)
        {
            // Runs whenever an existing institute is drawn idle, not just when a research has this
            // moment ended.
            if (idu != "")
                City.CheckTechUpgradeOver(idu);
            ShowIdle(City.GetBuildIduById(EnumBuildName.Institute) != "" ? "Maincity_253" : "queue_no_institute", GoToInstitute);
            return;
        }
        var (tech, level) = (work.GetString("tech_id"), work.GetInt("tech_lv"));
        var free = Lord.vip_free_time;
        ShowRunning($"{Localization.Get(ZemCityController.FindTechName(tech))} {BuildingStars.Level(level)}", end, free,
            Finish, () =>
            {
                Finish();
                ShowUI();
            });
        // The same test as in ShowRunning, which has already bound the button to Finish when it
        // fails. With 300 free seconds, 301 left brings ShowHelp and 300 left keeps the free
        // button, which ShowHelp would otherwise replace.
        if (end - Now > free)
            ShowHelp();
        AskForArrow(idu);

        void ShowHelp()
        {
            if (Alliance.CanHelpBuilding(tech, HelpToStudy))
                SetButton("btn_zidibangzhu", () => City.HelpBuildingRequest(idu, $"{HelpToStudy}", null));
            else if (Alliance.CanHelpJoinUnion(tech, HelpToStudy))
                SetButton("btn_zidibangzhu", () =>
                {
                    ZemUnionController.SuggestUnion();
                    ShowUI();
                });
            else
                SetButton("btn_lvdihuangjiantou", () => ResearchWork.SpeedUp(this, idu));
        }

        void Finish() => City.FreeStudyTech(ZemCityController.FindInstituteTechData(tech).GetInt("tech_type"), tech, idu, null);
    }

    /// <summary>
    /// The base has compared the type before it asks, and that is enough here; the id is not looked
    /// at.
    /// </summary>
    protected override bool IsMeant(JsonTree arrow) => true;

    static void GoToInstitute()
    {
        var own = City.GetBuildIduById(EnumBuildName.Institute);
        // The player's own institute comes first, else a place to build one; the latter must be a
        // number as text, since it is parsed below.
        var place = own != "" ? own : City.FindBuild(EnumBuildName.Institute, true);
        if (place == "")
            return;
        UIMainCity.MoveToBuildIdu(place, () =>
        {
            if (own != "")
                UIInstituteTech.Show(own, "");
            else
                UIBuildBuildingInfo.Show(EnumBuildName.Institute, int.Parse(place));
        });
    }
}
