using System.Globalization;

namespace Crownmere;

/// <summary>Shows talents the same way on all screens.</summary>
public static class TalentCell
{
    public static string Percent(double value) => value.ToString("P2", CultureInfo.CurrentCulture);

    /// <summary>A place with its talent, or with what it costs to open it.</summary>
    /// <param name="talent">Another talent than the one that is there.</param>
    public static void ShowSlot(GameObject cell, string hero, string slot, string talent = "")
    {
        var id = talent != "" ? talent : HeroTalentController.HeroTalentIdBySlot(hero, slot);
        cell.Name = talent != "" ? talent : slot;
        cell.GetElement("state_lock").SetActive(id == "");
        cell.GetElement("state_unlock").SetActive(id != "");
        cell.GetElement("progress").SetActive(false);
        if (id == "")
            cell.GetWidget<Label>("label_need_diamond").SetText(XUtil.ToFormatString(HeroTalentController.UnlockTalentSlotNeedDiamond(hero, slot), 1));
        else if (HeroTalentController.GetTalentCfg(id, hero) is { } row)
        {
            var (isOpen, value) = (HeroTalentController.IsServerTimeEnough(slot), HeroTalentController.HeroTalentBuffValueBySlot(hero, slot));
            ShowName(cell, row, "");
            ShowBar(cell, hero, slot, value);
            cell.GetElement("progress").SetActive(isOpen);
            cell.GetWidget<Label>("label_progress").SetText(isOpen
                ? $"{HeroTalentController.ComprehendTimes(hero, slot)}/{HeroTalentController.MaxComprehendTimes(hero, slot)}" : "");
            cell.GetWidget<Label>("label_canUse").SetText(isOpen ? "" : NotYet(slot));
        }
    }

    /// <summary>A talent with a value of its own.</summary>
    /// <param name="before">Stands between both.</param>
    /// <param name="gain">Follows in green, when there is any.</param>
    public static void ShowValue(GameObject row, string talent, string hero, string slot, double value, string before = " +", double gain = 0)
    {
        if (HeroTalentController.GetTalentCfg(talent, hero) is { } cfg)
            ShowName(row, cfg, before + Percent(value));
        ShowBar(row, hero, slot, value);
        row.GetWidget<Label>("label_buff_add").SetText(gain > 0 ? $"[09AC01]+{Percent(gain)}[-]" : "");
    }

    public static string NotYet(string slot) => Localization.Get("heroTaRuleDesc2", slot, HeroTalentController.LimitDaysUnlockTalentSlot(slot));

    static void ShowName(GameObject cell, JsonTree row, string value)
    {
        cell.GetWidget<Label>("label_buff_name").SetText(Localization.Get(row.GetString("name")) + value);
        cell.GetWidget<Sprite>("icon_buff").SetSpriteName(row.GetString("icon"));
    }

    static void ShowBar(GameObject cell, string hero, string slot, double value)
    {
        var top = HeroTalentController.MaxHeroTalentBuffValue(hero, slot);
        cell.GetWidget<Slider>("progress")!.Value = (float)Math.Clamp(value / (top > 0 ? top : 1), 0, 1);
    }
}
