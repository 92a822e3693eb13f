namespace Crownmere;

/// <summary>A technology or skill of the alliance.</summary>
public sealed class XUnionTechTreeCell : TechNode
{
    /// <param name="techid">Names its picture too.</param>
    /// <param name="techData">The rows of its levels.</param>
    public void SetInfo(string techid, JsonTree techData, int lv, int max_colunm)
    {
        var row = Place(techid, techData, lv, max_colunm);
        ShowTime(Alliance.IsStudied(techid) ? Player.GetInt("groupTech.up_tech_time") - Now : 0);
        ShowLevel(lv, techData);
        Lock(lv == 0 && !UnionTechUtil.IsUnlock(row.GetSubJsonTree("need_tech")));
    }

    /// <summary>Shows a skill with its energy, or how long it still helps.</summary>
    public void SetSkill(string techid, JsonTree techData, int lv, int max_colunm)
    {
        var row = Place(techid, techData, lv, max_colunm);
        var left = Player.GetInt("groupTech.skill_end_time") - Now;
        var energy = Alliance.GetTechEnergyById(techid);
        var full = row.GetInt("POINT_E");
        var isCalled = Player.GetString("groupTech.skill_id") == techid && left > 0;
        ShowTime(isCalled ? left : 0);
        if (isCalled || lv == 0 || full <= 0)
            ShowProgress(0, "");
        else
            ShowProgress((float)energy / full, XUtil.OutOf(energy, full));
        Lock(lv < 1);
    }
}
