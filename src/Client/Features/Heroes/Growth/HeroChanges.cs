namespace Crownmere;

/// <summary>What more stars or another quality change: a row for each value with how it was and how it will be.</summary>
static class HeroChanges
{
    /// <summary>The signs of a hero's values, the same wherever they stand.</summary>
    static readonly Dictionary<string, string> s_signs = new()
    {
        ["max_hp"] = "Heart@Blood", ["attack"] = "Sword@Steel", ["physical_defense"] = "Shield@Water",
        ["magical_defense"] = "ShieldStar@Magic",
        ["attack_speed"] = "RunFast@Leaf", ["critical_attack"] = "Clover@Leaf", ["miss"] = "Ghost@Stone", ["hit"] = "BullseyeArrow@Copper",
        ["word_LvUpperLimit"] = "ChevronTripleUp@Gold",
    };

    /// <param name="rows">A list of the part "icon_change".</param>
    /// <param name="showAll">Lists what stays as it is, too.</param>
    public static void Show(XList rows, JsonTree hero, (int Quality, int Star) from, (int Quality, int Star) to, bool showAll = false)
    {
        Show(rows, Values(from), Values(to), showAll);

        JsonTree Values((int Quality, int Star) at)
        {
            var values = new JsonTree { ["word_LvUpperLimit"] = HeroController.GetHeroMaxLevel(at.Quality, hero.GetInt("grade"), at.Star) };
            return WithShown(values, HeroController.GetHeroProp(hero, hero.GetInt("lv", 1), at.Star, at.Quality));
        }
    }

    /// <summary>Shows what has changed between two records of a hero.</summary>
    public static void Show(XList rows, JsonTree before, JsonTree after) =>
        Show(rows, WithShown([], HeroController.GetHeroProp(before)), WithShown([], HeroController.GetHeroProp(after)), true);

    static void Show(XList rows, JsonTree before, JsonTree after, bool showAll)
    {
        rows.Fill(after.GetKeysArray().Where(key => showAll || Shown(before, key) != Shown(after, key)), (row, key) =>
        {
            row.GetWidget<Sprite>("icon").SetSpriteName(SignOf(key));
            row.GetComponent<Change>()!.Show(Localization.Get(key), before.GetFloat(key), after.GetFloat(key),
                value => PropertyFormatMgr.FormatPropValue(key, (float)value));
        });

        static string Shown(JsonTree values, string key) => PropertyFormatMgr.FormatPropValue(key, values.GetFloat(key));
    }

    public static string SignOf(string value) => "icon_" + s_signs.GetValueOrDefault(value, "Star@Gold");

    /// <summary>Adds those values of a hero that players see.</summary>
    static JsonTree WithShown(JsonTree values, JsonTree hero)
    {
        var all = hero.GetSubJsonTree("n_cp")!;
        foreach (var key in all.GetKeysArray().Where(static key => PropertyFormatMgr.IsShowProp(key, false)))
            values[key] = all[key];
        return values;
    }

    /// <summary>Lets as many stars of a row shine.</summary>
    public static void ShowStars(GameObject row, int count)
    {
        for (var star = 1; star <= 5; star++)
            row.GetElement($"{star}").SetActive(star <= count);
        row.LayRow(gap: 2);
    }

    /// <summary>Tells which skill for the army a star brings, and what it does.</summary>
    public static void ShowArmySkill(GameObject screen, JsonTree hero, int quality, int star)
    {
        var skill = LegionText.SkillOf(hero, quality, star);
        screen.GetElement("armySkill").SetActive(skill is not null);
        if (skill is null)
            return;
        var name = Localization.Get(skill.GetString("skill_name"));
        screen.GetWidget<Label>("UnlockSkillTip").SetText($"{Localization.Get("legion_tips1")}: {name}");
        screen.GetWidget<Label>("SkillGrow").SetText(LegionText.Effects(skill));
    }
}
