namespace Crownmere;

/// <summary>Shows talents the same way on all screens. The owner is whose talents these are: heroes' or lovers'.</summary>
public static class TalentCell
{
    /// <summary>What a talent's value is worth: some talents give more of what they strengthen than others, and some less.</summary>
    public static string Share(JsonTree? row, double value) => XUtil.ToPercent(value * FactorOf(row));

    /// <summary>What a talent strengthens, by its name, and by how much.</summary>
    public static string Effect(JsonTree? row, double value) => $"{EffectName(row)} +{Share(row, value)}";

    /// <summary>What a talent strengthens.</summary>
    public static string EffectName(JsonTree? row) =>
        row is null ? "" : Localization.Get($"buff_name_{row.GetString("target_f")}_{EffectOf(row)}");

    /// <summary>A place with its talent, or with what it costs to open it.</summary>
    /// <param name="talent">Another talent than the one that is there.</param>
    public static void ShowSlot(GameObject cell, TalentController owner, string hero, string slot, string talent = "")
    {
        var id = talent != "" ? talent : owner.HeroTalentIdBySlot(hero, slot);
        cell.Name = talent != "" ? talent : slot;
        cell.GetElement("state_lock").SetActive(id == "");
        cell.GetElement("state_unlock").SetActive(id != "");
        cell.GetElement("progress").SetActive(false);
        if (id == "")
            cell.GetWidget<Label>("label_need_diamond").SetText(XUtil.ToFormatString(owner.UnlockTalentSlotNeedDiamond(hero, slot), 1));
        else if (owner.GetTalentCfg(id, hero) is { } row)
        {
            var isOpen = owner.IsServerTimeEnough(slot);
            var value = owner.HeroTalentBuffValueBySlot(hero, slot);
            ShowName(cell, row);
            ShowBar(cell, owner, hero, slot, value);
            cell.GetElement("progress").SetActive(isOpen);
            cell.GetWidget<Label>("label_progress")
                .SetText(isOpen ? $"{owner.ComprehendTimes(hero, slot)}/{owner.MaxComprehendTimes(hero, slot)}" : "");
            cell.GetWidget<Label>("label_canUse").SetText(isOpen ? "" : NotYet(owner, slot));
        }
    }

    /// <summary>A talent with a value of its own.</summary>
    /// <param name="gain">What came last, which stands beside it in green.</param>
    public static void ShowValue(GameObject row, TalentController owner, string talent, string hero, string slot, double value,
        double gain = 0)
    {
        if (owner.GetTalentCfg(talent, hero) is { } cfg)
        {
            ShowName(row, cfg);
            row.GetWidget<Label>("label_effect").SetText(Effect(cfg, value));
            row.GetWidget<Label>("label_buff_add").SetText(gain > 0 ? $"{Tints.Better}+{Share(cfg, gain)}[-]" : "");
        }
        ShowBar(row, owner, hero, slot, value);
    }

    public static string NotYet(TalentController owner, string slot) =>
        Localization.Get(owner.Texts + "RuleDesc2", slot, owner.LimitDaysUnlockTalentSlot(slot));

    static string EffectOf(JsonTree? row) => row?.GetTree("effect").GetKeys().FirstOrDefault() ?? "";

    static double FactorOf(JsonTree? row) => row?.GetDouble("effect." + EffectOf(row)) ?? 0;

    static void ShowName(GameObject cell, JsonTree row)
    {
        cell.GetWidget<Label>("label_buff_name").SetTextKey(row.GetString("name"));
        cell.GetWidget<Sprite>("icon_buff").SetSpriteName(row.GetString("icon"));
    }

    static void ShowBar(GameObject cell, TalentController owner, string hero, string slot, double value)
    {
        var top = owner.MaxHeroTalentBuffValue(hero, slot);
        cell.GetWidget<Slider>("progress").Value = (float)Math.Clamp(value / (top > 0 ? top : 1), 0, 1);
    }
}
