namespace Crownmere;

/// <remarks>
/// Research in the institute, one technology at a time. The stored level of a technology rises when its research begins; the
/// institute's record says until when it isn't finished.
/// </remarks>
public sealed partial class ZemCityController
{
    const string ResearchOver = "msg_code_431";

    public void StudyTech(int tech_type, string tech_id, string build_idu, UIEventCallback? cb) =>
        Ask("BuildingAction.studyTech", JsonTree.Create("tech_type", tech_type, "tech_id", tech_id, "build_idu", build_idu), info =>
        {
            SuggestAlliance();
            Learn(tech_id, build_idu, info.GetInt("end_time"));
            SetTechQueueLog(tech_id, TechLv(tech_id), info.GetInt("end_time"), "AddInstituteData");
            cb?.Invoke(info);
            PointAtQueue(ResearchHelp, "");
        });

    /// <summary>Ends the running research, or buys a level outright.</summary>
    /// <param name="type">1 to pay with diamonds, 2 with speed-up items.</param>
    /// <param name="level">
    /// What the player was shown, see <see cref="LevelToFinish"/>. When its research ends before he has answered, he has it, and doesn't
    /// buy the next one.
    /// </param>
    public void ImmediatelyStudyTech(int tech_type, string tech_id, string build_idu, int type, UIEventCallback? cb, int level = 0)
    {
        var wanted = level > 0 ? level : LevelToFinish(tech_id);
        var request = JsonTree.Create("tech_type", tech_type, "tech_id", tech_id, "build_idu", build_idu, "type", type, "tech_lv", wanted);
        Ask("BuildingAction.immediatelyStudyTech", request, info =>
        {
            if (wanted > TechLv(tech_id))
                Learn(tech_id, build_idu, Now);
            else
                Set($"{Place(build_idu)}.end_time", Math.Min(Player.GetInt($"{Place(build_idu)}.end_time"), Now));
            RemoveUnionHelp(ResearchHelp, build_idu);
            UIMgr.instance.PlaySound("sound/building_UP_public");
            cb?.Invoke(info);
        });
    }

    /// <summary>The level of a technology that is in research, or else the next one.</summary>
    public int LevelToFinish(string tech_id) => TechLv(tech_id) + (TechOnUpgrade(tech_id) ? 0 : 1);

    /// <summary>Ends a research that needs no more time than the player has for free.</summary>
    public void FreeStudyTech(int tech_type, string tech_id, string build_idu, UIEventCallback? cb)
    {
        var request = JsonTree.Create("tech_type", tech_type, "tech_id", tech_id, "build_idu", build_idu,
            "et", Player.GetInt($"{Place(build_idu)}.end_time"));
        Ask("BuildingAction.freeTech", request, (error, data) =>
        {
            if (error == HttpController.Ok)
                UIMgr.instance.ShowMessage(ResearchOver);
            else if (error == NotYet)
                Set($"{Place(build_idu)}.end_time", data.GetInt("info.end_time"));
            if (error is not (HttpController.Ok or ResearchOver))
                return;
            Set($"{Place(build_idu)}.end_time", Now);
            RemoveUnionHelp(ResearchHelp, build_idu);
            cb?.Invoke(data);
        });
    }

    public void AccelTechnology(string item_id, int count, string build_idu, int type, XUIEventCallback? cb) =>
        Bag.UseBuildingSpeedItems(build_idu, item_id, count, ResearchWork, info =>
        {
            UpdateInstituteData(info.GetInt("end_time"), build_idu, "UseBuildingSpeedItems");
            cb?.Callback(info);
        }, type);

    /// <summary>Moves the end of the research.</summary>
    public void UpdateInstituteData(int end_time, string build_idu, string path)
    {
        Set($"{Place(build_idu)}.end_time", end_time);
        CheckTechUpgradeOver(build_idu);
        SetTechQueueLog(Player.GetString($"{Place(build_idu)}.tech_id"), Player.GetInt($"{Place(build_idu)}.tech_lv"), end_time, path);
    }

    /// <summary>Withdraws the plea for help with a research that has ended.</summary>
    public void CheckTechUpgradeOver(string building_idu)
    {
        if (Player.GetInt($"{Place(building_idu)}.end_time") <= Now)
            RemoveUnionHelp(ResearchHelp, building_idu);
    }

    void Learn(string id, string institute, int end)
    {
        var level = TechLv(id) + 1;
        Player.UpdatePropertySet(new()
        {
            [$"techView.tech.{id}"] = level,
            [$"{Place(institute)}.study_time"] = Now,
            [$"{Place(institute)}.end_time"] = end,
            [$"{Place(institute)}.tech_id"] = id,
            [$"{Place(institute)}.tech_lv"] = level,
            [$"{Place(institute)}.help"] = 0,
        });
        Tasks.Count(Deed.ResearchLevel, 1);
    }
}
