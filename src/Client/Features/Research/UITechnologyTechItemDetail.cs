using System.Globalization;

namespace Crownmere;

/// <summary>What each level of a technology gives.</summary>
public sealed class UITechnologyTechItemDetail : XUI
{
    public UITechnologyTechItemDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string techId, JsonTree techLvList) =>
        UIMgr.instance.ShowUI("TechnologyTechItemDetailUI", JsonTree.Create("techId", techId, "techLvList", techLvList));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var (id, levels) = (e.ps.GetString("techId"), e.ps.GetTree("techLvList"));
        var present = City.TechLv(id);
        xLabel("title").SetTextKey(levels.GetString("0.name_key"));
        xWidget<XList>("list").Fill(levels.GetKeysArray().Select(static key => int.Parse(key, CultureInfo.InvariantCulture))
            .Where(static level => level > 0),
            (row, level) =>
            {
                var data = levels.GetSubJsonTree($"{level}")!;
                row.GetComponent<Sprite>().SetSpriteName(level == present ? "bg_hengdi" : "row");
                row.GetWidget<Label>("Level").SetText(BuildingStars.Level(level));
                if (data.GetSubJsonTree("buff_effect") is { Count: > 0 })
                    row.GetWidget<Label>("Effect").SetText(ResearchWork.EffectText(data));
                else
                    GlobalManager.LogError($"科技：{id} lv:{level} 配置错误");
            });
        xWidget<ScrollView>("Panel").ResetPosition();
    }
}
