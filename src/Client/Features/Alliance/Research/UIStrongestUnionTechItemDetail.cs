namespace Crownmere;

/// <summary>What each level of an alliance's technology gives.</summary>
public sealed class UIStrongestUnionTechItemDetail : XUI
{
    public UIStrongestUnionTechItemDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string type, string techId) =>
        UIMgr.instance.ShowUI("StrongestUnionTechItemDetailUI", JsonTree.Create("type", type, "techId", techId));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var id = e.ps.GetString("techId");
        var levels = UnionTechUtil.GetTechList(id) ?? new();
        var present = Alliance.GetTechLvById(id);
        xLabel("title").SetTextKey(levels.GetString("1.name_key"));
        xWidget<XList>("list").Fill(Enumerable.Range(1, UnionTechUtil.GetMaxLevel(id)),
            (row, level) =>
            {
                row.GetComponent<Sprite>().SetSpriteName(level == present ? "bg_hengdi" : "row");
                row.GetWidget<Label>("Level").SetText(BuildingStars.Level(level));
                row.GetWidget<Label>("Effect").SetText(ResearchWork.EffectText(levels.GetSubJsonTree($"{level}")));
            });
        xWidget<ScrollView>("Panel").ResetPosition();
    }
}
