namespace Crownmere;

/// <summary>How hallows are shown.</summary>
static class HallowTexts
{
    const int OwnText = 0;

    public static void ShowRules() => UIRule.Show(OwnText, Localization.Get("Super_hallow_rules"), "word_ruleDescription");

    /// <summary>What a hallow does: its lasting bonuses, and last the item that it pays for, which has no value.</summary>
    public static List<(string Name, string Value)> GainsOf(string id)
    {
        if (HallowController.getHallowEffectConfig(id).Values.FirstOrDefault() is not JsonTree first)
            return [];
        var effects = Effects.Sum(JsonTree.Create("first", first));
        return
        [
            .. effects.Keys.Select(key => (Localization.Get("buff_name_" + key), $"{Tints.Better}{(effects.GetFloat(key) > 0 ? "+" : "")}"
                + $"{PropertyFormatMgr.FormatPropValue(key, effects.GetFloat(key), false, false)}[-]")),
            (Localization.Get(first.GetString("extra_effect")), ""),
        ];
    }

    /// <summary>What a hallow does, as one text.</summary>
    public static string EffectOf(string id) => string.Join('\n',
        GainsOf(id).Select(static gain => $"{gain.Name}  {gain.Value}".TrimEnd()));

    public static void ShowIcon(GameObject cell, string id, bool isChosen)
    {
        cell.GetWidget<Sprite>("icon").SetSpriteName(id);
        cell.GetElement("selected").SetActive(isChosen);
        cell.GetElement("worn").SetActive(GlobalManager.main_actor.GetHallowrController().Worn == id);
    }

    /// <summary>Shows a place with a countdown as long as it runs.</summary>
    public static void Count(GameObject place, int end, Action over)
    {
        place.SetActive(end > Now);
        if (end > Now)
            place.GetWidget<XCountdown>("label_time").StartCountdown(end - Now, () => over());
    }
}
