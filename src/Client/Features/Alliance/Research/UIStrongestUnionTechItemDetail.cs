/*
 * Passes UITechLevels the levels of the technology named in the event, or an empty tree if there
 * are none, along with the level that the alliance has reached.
 */
namespace Crownmere;

/// <summary>What each level of an alliance's technology gives.</summary>
public sealed class UIStrongestUnionTechItemDetail : UITechLevels
{
    public static void Show(string type, string techId) =>
        UIMgr.instance.ShowUI("StrongestUnionTechItemDetailUI", JsonTree.Create("type", type, "techId", techId));

    public override void OnShow(XEvent e)
    {
        var id = e.ps.GetString("techId");
        ShowLevels(id, UnionTechUtil.GetTechList(id) ?? JsonTree.Empty, Alliance.GetTechLvById(id));
    }
}
