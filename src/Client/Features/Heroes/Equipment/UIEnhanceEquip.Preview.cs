/*
 * Draws the state that the other half of the class keeps: the worn piece and the counts chosen
 * from the bag. Refresh redraws all but the list, after each change of choice and after new data;
 * the list calls ShowFood for its cells. Nothing is changed here, as taps go back to OnFood and
 * OnLess.
 */
namespace Crownmere;

/// <remarks>What shows: the piece as it is and as it will be, and what it can learn from.</remarks>
public sealed partial class UIEnhanceEquip
{
    protected override void Refresh()
    {
        var level = Level;
        var last = HeroGear.LastLevel(Kind);
        // The preview is worked out anew on each reading, so it is taken once and used for all
        // that follows.
        var growth = Preview;
        // A kind taken back stays in the dictionary with count 0, so its mere presence proves
        // nothing.
        var isChosen = m_selecetEquipList.Values.Any(static count => count > 0);
        var box = xWidget<XZemViewBox>("piece");
        box.SetItem(m_equip);
        box.SetStar(level);
        GearText.ShowName(xSubObject("head"), m_equip);
        ShowStars("cur_star", level);
        ShowStars("next_star", growth.Level);
        foreach (var part in (ReadOnlySpan<string>)["arrow", "next_star"])
            xSubObject(part).SetActive(growth.Level != level);

        xLabel("cur_level").SetText($"{Localization.Get("bk_strengthenLv")}: {level}"
            + (growth.Level > level ? $"{Tints.Better} (+{growth.Level - level})[-]" : ""));
        var next = m_cur_level_is_max ? last : growth.Level + 1;
        xLabel("next_level").SetText($"{Localization.Get("bk_strengthenLv")}: {next}"
            + (next == last ? " " + Localization.Get("gear_last_level") : ""));
        var isFull = growth.IsFull || m_cur_level_is_max;
        // The cast keeps the fraction: 30 of 120 gives 0.25, where whole numbers would give 0.
        xWidget<Slider>("Progress").Value = isFull ? 1 : growth.Exp / (float)growth.Need;
        // Exp left over on a full piece is written in front of the full bar, so the player sees
        // what would be wasted. At the last level there is no text.
        xLabel("Progress/Label").SetText(m_cur_level_is_max ? ""
            : isFull && growth.Exp > 0 ? $"{XUtil.ToFormatString(growth.Exp, 1)}+{XUtil.OutOf(growth.Need, growth.Need)}"
            : XUtil.OutOf(isFull ? growth.Need : growth.Exp, growth.Need));
        xSubObject("overrange_exp_tip").SetActive(growth.IsFull && growth.Exp > 0);

        ShowValues(growth.Level);
        xWidget<Cost>("condition").Show("M", growth.Cost);
        xSubObject("condition").SetActive(growth.Cost > 0);
        // Choosing by itself is offered only until the preview gains a level. With too little
        // chosen for that, both buttons show.
        xSubObject("AutoBtn").SetActive(!m_cur_level_is_max && growth.Level == level && !growth.IsFull);
        xSubObject("ChangeBtn").SetActive(!m_cur_level_is_max && isChosen);
        xSubObject("max_lv_tip").SetActive(m_cur_level_is_max);
        xSubObject("btn_g").LayRow(gap: 14);
    }

    void ShowStars(string row, int level)
    {
        xWidget<XStarLevel>(row).SetMaxStarLevel(HeroGear.LastLevel(Kind));
        xWidget<XStarLevel>(row).SetStarLevel(level);
    }

    void ShowValues(int level)
    {
        var now = ZemItemController.GetEquipCp(m_equip) ?? JsonTree.Empty;
        // The second values belong to the same kind of piece at the level previewed, and their
        // keys decide which lines are listed.
        var then = ZemItemController.GetEquipCp(m_equip.GetString("id"), level) ?? JsonTree.Empty;
        xWidget<XList>("ncpG").Fill(then.GetKeysArray(), (row, key) =>
        {
            var (before, after) = (now.GetFloat(key), then.GetFloat(key));
            // Without a gain in level the old value stays blank. The comparison gives only the
            // direction: 12 to 15 is positive.
            row.GetComponent<Change>()!.Show(Localization.Get(key), level == Level ? "" : PropertyFormatMgr.FormatPropValue(key, before),
                PropertyFormatMgr.FormatPropValue(key, after), after.CompareTo(before));
        });
    }

    void ShowFood(GameObject cell, Equip food)
    {
        var (box, chosen) = (cell.GetWidget<XZemViewBox>("view_box"), Chosen(food));
        box.SetItem(food.Item);
        box.SetStar(food.lv);
        box.gameObject.GetElement("selected").SetActive(chosen > 0);
        cell.GetWidget<Label>("MidLbl").SetText(chosen > 0 ? $"{chosen}/{food.Count}" : $"{food.Count}");
        cell.GetElement("reduce").SetActive(chosen > 0);
        // Listeners are set on each drawing, since after new data the same cell may stand for
        // another food.
        cell.GetElement("reduce").SetListener(_ => OnLess(food));
        cell.SetListener(_ => OnFood(food));
        box.gameObject.SetListener(_ => OnFood(food));
    }
}
