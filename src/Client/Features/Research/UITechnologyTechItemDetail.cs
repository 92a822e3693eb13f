namespace Crownmere;

/// <summary>What each level of a technology of the institute gives.</summary>
public sealed class UITechnologyTechItemDetail : UITechLevels
{
    public static void Show(string techId, JsonTree techLvList) =>
        UIMgr.instance.ShowUI("TechnologyTechItemDetailUI", JsonTree.Create("techId", techId, "techLvList", techLvList));

    public override void OnShow(XEvent e)
    {
        var id = e.ps.GetString("techId");
        ShowLevels(id, e.ps.GetTree("techLvList"), City.TechLv(id));
    }
}
