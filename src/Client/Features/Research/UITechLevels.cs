/*
 * Fills a list with the effect of each level of a technology and marks the present one; subclasses
 * supply the rows through ShowLevels.
 */
namespace Crownmere;

/// <summary>What each level of a technology gives.</summary>
public abstract class UITechLevels : XUI
{
    protected UITechLevels() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="levels">Their rows, from 0 on.</param>
    /// <param name="present">The one to mark.</param>
    protected void ShowLevels(string id, JsonTree levels, int present)
    {
        xLabel("title").SetTextKey(levels.GetString("0.name_key"));
        // Row 0 gives only the title, as it stands for nothing learnt: four rows list levels 1 to
        // 3. Max keeps the count from going negative for an empty table.
        xWidget<XList>("list").Fill(Enumerable.Range(1, Math.Max(0, levels.Count - 1)), (row, level) =>
        {
            var data = levels.GetTree($"{level}");
            row.GetComponent<Sprite>().SetSpriteName(level == present ? "bg_hengdi" : "row");
            row.GetWidget<Label>("Level").SetText(BuildingStars.Level(level));
            if (data.GetSubJsonTree("buff_effect") is { Count: > 0 })
                row.GetWidget<Label>("Effect").SetText(ResearchWork.EffectText(data));
            else
                GlobalManager.LogError($"科技：{id} lv:{level} 配置错误");
        });
    }
}
