/*
 * Fills the bubbles for soul stones and hallows. A stone leads to its hero, whose configuration
 * gives the stones needed, the legion skills and the opening day; a hallow leads to its item row,
 * its effects and the time its protection still runs. The stone builds rows between Begin and
 * Layout, while the hallow puts one joined text into a label. GetHeroLegionSkills is public and
 * may return skills without a configuration row, so callers have to filter them.
 */
using System.Globalization;

namespace Crownmere;

/// <remarks>Soul stones of heroes, with the skills that a hero gives his army, and hallows.</remarks>
public sealed partial class UITip
{
    void ShowStone(GameObject bubble, JsonTree item)
    {
        if (FindItem(item) is null)
            return;
        var id = item.GetString("id");
        ShowBox(bubble, item);
        ShowName(bubble, item);
        var own = Bag.GetItemCount(id);
        bubble.GetWidget<Label>("ItemNun").SetText($"{Localization.Get("castle_have")}: {own}");
        // A stone is named after its hero and one more letter, or the hero names it.
        var hero = ConfigManager.GetConfig("pux_hero", id[..^1]) ?? HeroController.GetHeroCfgByStoneId(id) ?? JsonTree.Empty;
        bubble.GetWidget<Label>("RequireNum").SetText(MostStones(hero));

        var rows = Begin(bubble);
        if (item.GetString("describe") is { Length: > 0 } text)
            AddDescription(rows, Localization.Get(text));
        AddWays(rows, id, isWonInCampaign: true);
        // Skills without a row in skill_legion are dropped, and when none is left the heading and
        // the closing line go too.
        if (GetHeroLegionSkills(hero).FindAll(static skill => skill.prototype is not null) is { Count: > 0 } skills)
        {
            AddHeading(rows, "boss_legionSkills");
            foreach (var skill in skills)
                AddLegionSkill(rows, skill);
            AddLine(rows, ColorConst.Green + Localization.Get(hero.GetInt("grade") == 4 ? "hero_MaxBuff" : "hero_MaxBuff_2"));
        }
        // An open_day of 0 adds no line; 1 is the first that does.
        if (hero.GetInt("open_day") is >= 1 and var day)
            AddLine(rows, string.Format(ColorConst.GreenFormat, Localization.Get("speLimit", day)));
        rows.Layout();
    }

    /// <summary>How many stones the hero's last star takes.</summary>
    static string MostStones(JsonTree hero)
    {
        // Both tables are read from their end, so the highest star must stand last. Here the last
        // value of the hero's last row counts: rows {5, 10} and {20, 40} give 40. Without such a
        // row the last step of the hero's grade decides, and without that the text is empty.
        if (ConfigManager.GetConfig("hero_soulstone", hero.GetString("id"))?.Values.LastOrDefault() is JsonTree { Count: > 0 } stars)
            return $"{stars.Values.Last()}";
        return ConfigManager.GetConfig("hero_star", hero.GetString("grade"))?.Values.LastOrDefault() is JsonTree { Count: > 0 } steps
            ? ((JsonTree)steps.Values.Last()!).GetString("stone_num") : "";
    }

    void ShowHallow(GameObject bubble, JsonTree hallow)
    {
        var id = hallow.GetString("id");
        var row = ConfigManager.GetConfig("item", id)!;
        ShowBox(bubble, row);
        ShowName(bubble, row);
        bubble.GetWidget<Label>("Label").SetText(HallowText(HallowController.getHallowEffectConfig(id)));

        var left = hallow.GetInt("hallow_pt") - Now;
        var time = bubble.GetElement("label_time");
        time.SetActive(left > 0);
        if (left <= 0 || time.GetComponent<XCountdown>() is not { } countdown)
            return;
        // Refresh can come again while the clock runs, as when the bag changes, so it is stopped
        // before it gets the new time. Its end hides the clock only; the tip stays open.
        countdown.StopCountDown();
        countdown.SetLabelColor(s_green);
        countdown.before_string = Localization.Get("product_zeit");
        countdown.StartCountdown((int)left, () => time.SetActive(false), isResetLabelColor: false);
    }

    /// <summary>The five skills that a hero's army gets with his highest quality.</summary>
    public static List<JsonTree> GetHeroLegionSkills(JsonTree hero)
    {
        // The grade gives the highest quality, and that the first index: a start at 6 reads sk6 to
        // sk10. The configuration row becomes the prototype, so its names and effects are read
        // through the skill, while id and unlock_cfg are the skill's own.
        var quality = HeroController.GetHeroGradeMaxQuality().GetInt(hero.GetString("grade"));
        return [.. Enumerable.Range(HeroController.GetLegionSkillsStartIndex(quality), 5).Select(i =>
        {
            var id = hero.GetString($"sk{i}");
            var skill = JsonTree.Create("id", id, "unlock_cfg", ConfigManager.GetConfig("skill_hero_unlock", $"sk{i}"));
            skill.prototype = ConfigManager.GetConfig("skill_legion", id);
            return skill;
        })];
    }

    static void ShowName(GameObject bubble, JsonTree item) => bubble.GetWidget<Label>("name").SetText(
        $"{XColorTable.ItemQualityToBBCode(item.GetInt("quality"))}{Localization.Get(item.GetString("name"))}[-]");

    static void AddLegionSkill(XLayout rows, JsonTree skill)
    {
        var quality = HeroController.QualityToName(skill.GetInt("unlock_cfg.need_quality"), false);
        var stars = Localization.Get("new_legion_stars", quality, skill.GetInt("unlock_cfg.need_star"));
        AddLine(rows, ColorConst.Red + Localization.Get(skill.GetString("skill_name")) + stars);
        foreach (var name in skill.GetTree("effect").GetKeysArray())
        {
            var value = skill.GetFloat($"effect.{name}");
            // These two effects are shown as plain numbers, the others as percent. Plus adds a
            // sign only above 0, as a negative number brings its own minus.
            var amount = name is "corps_spectacle" or "limit_energy" ? value.ToString(CultureInfo.CurrentCulture) : XUtil.ToPercent(value);
            AddLine(rows, $"{ColorConst.White}{Localization.Get(skill.GetString("desc_name"))}{ColorConst.Green} {Plus(value)}{amount}");
        }
    }

    /// <summary>What a hallow does, by the first of its effects.</summary>
    static string HallowText(JsonTree effects)
    {
        if (JsonTreeEx.GetFirstPair(effects)?.Value is not JsonTree first)
            return "";
        var target = first.GetInt("target_f");
        var lines = first.GetTree("effect").GetKeysArray().Select(name =>
        {
            // The target is part of the name: target_f 2 and effect "x" give "2_x", which picks
            // both the label buff_name_2_x and the number format.
            var (key, value) = ($"{target}_{name}", first.GetFloat($"effect.{name}"));
            var amount = Plus(value) + PropertyFormatMgr.FormatPropValue(key, value);
            return $"{Cream(Localization.Get("buff_name_" + key))} {string.Format(ColorConst.GreenFormat, amount)}";
        });
        var special = string.Format(ColorConst.OrangeFormat, Localization.Get("word_specialEffect"));
        return $"{string.Join('\n', lines)}\n\n{special}\n{Cream(Localization.Get(first.GetString("extra_effect")))}";
    }

    static string Plus(float value) => value > 0 ? "+" : "";
}
