using System.Globalization;

namespace Crownmere;

/// <remarks>Items, soul stones of heroes and hallows.</remarks>
public sealed partial class UITip
{
    /// <summary>The lines beside the box stand higher for hero equipment, which has one more.</summary>
    const float NameY = 223, QualityY = 190, RoomForClass = 16;

    /// <summary>Colour and sign of heroes that hit hard, think and run; equipment is made for one of them.</summary>
    static readonly Dictionary<int, (int Quality, string Icon)> s_heroTypes =
        new() { [1] = (6, "icon_liliang"), [2] = (3, "icon_zhili"), [3] = (2, "icon_minjie") };

    void ShowItem(GameObject bubble, JsonTree item)
    {
        if (FindItem(item) is not { } row)
            return;
        var (id, type, quality) = (item.GetString("id"), (enItemType)row.GetInt("type"), item.GetInt("quality"));
        var isHeroGear = type == enItemType.EQUIPMENT_MILITARY;
        ShowBox(bubble, item);
        var color = isHeroGear ? XColorTable.EquipQualityToBBColor(quality) : XColorTable.ItemQualityToBBCode(quality);
        bubble.GetWidget<Label>("name").SetText($"{color}{ZemItemController.GetItemName(item, true)}[-]");
        bubble.GetWidget<Label>("quality").SetText(isHeroGear ? $"{color}{Localization.Get($"euqip_quality_{quality}")}[-]"
            : type == enItemType.EQUIPMENT_LORD ? EquipController.GetEquipQualityName(row.GetInt("quality"), true, true) : "");
        bubble.GetWidget<Label>("lv").SetText(type == enItemType.EQUIPMENT_LORD
            ? string.Format(ColorConst.OrangeFormat, Localization.Get("Lv_tips") + (m_context["equip_data"] as LordEquipData? ?? default).EquipJt?.GetInt("lv")) : "");
        ShowClass(bubble, id, isHeroGear);

        var rows = Begin(bubble);
        if (type == enItemType.GEM)
            AddProperties(rows, GemController.GetGemEffect(id), static (name, value) => $"{Localization.Get("buff_name_" + name)}+{value.ToString("P2", CultureInfo.CurrentCulture)}");
        if (!isHeroGear && item.GetString("describe") != "")
        {
            AddHeading(rows, "word_source");
            AddLine(rows, Cream(Describe(item, type)));
        }
        if (type == enItemType.EQUIPMENT_LORD)
            AddProperties(rows, ZemItemController.GetLordEquipBaseProp(id), static (name, value) =>
                value > 0 ? $"{Localization.Get("buff_name_" + name)}  {PropertyFormatMgr.FormatPropValue(name, value)}" : "");
        AddProperties(rows, isHeroGear ? ZemItemController.GetEquipCp(item) : row.GetSubJsonTree("cp"), static (name, value) =>
            $"{Localization.Get(name)}  +{PropertyFormatMgr.FormatPropValue(name, value)}");
        AddWays(rows, id, isWonInCampaign: type is enItemType.SOULSTONE or enItemType.EQUIPMENT_MILITARY or enItemType.EQUIPMENT_MILITARY_PIECE);
        rows.Layout();
    }

    void ShowStone(GameObject bubble, JsonTree item)
    {
        if (FindItem(item) is null)
            return;
        var id = item.GetString("id");
        ShowBox(bubble, item);
        bubble.GetWidget<Label>("name").SetText($"{XColorTable.ItemQualityToBBCode(item.GetInt("quality"))}{Localization.Get(item.GetString("name"))}[-]");
        bubble.GetWidget<Label>("ItemNun").SetText($"{Localization.Get("castle_have")}: {GlobalManager.main_actor.GetZemItemController().GetItemCount(id)}");
        // A stone is named after its hero and one more letter.
        var hero = ConfigManager.GetConfig("pux_hero", id[..^1])!;
        var steps = ConfigManager.GetConfig("hero_star", hero.GetString("grade"))!.Last().Value as JsonTree;
        bubble.GetWidget<Label>("RequireNum").SetText((steps!.Last().Value as JsonTree)!.GetString("stone_num"));

        var rows = Begin(bubble);
        if (item.GetString("describe") is { Length: > 0 } text)
        {
            AddHeading(rows, "word_source");
            AddLine(rows, Cream(Localization.Get(text)));
        }
        AddWays(rows, id, isWonInCampaign: true);
        AddHeading(rows, "boss_legionSkills");
        foreach (var skill in GetHeroLegionSkills(hero))
            AddLegionSkill(rows, skill);
        AddLine(rows, ColorConst.Green + Localization.Get(hero.GetInt("grade") == 4 ? "hero_MaxBuff" : "hero_MaxBuff_2"));
        if (hero.GetInt("open_day") is >= 1 and var day)
            AddLine(rows, string.Format(ColorConst.GreenFormat, Localization.Get("speLimit", day)));
        rows.Layout();
    }

    void ShowHallow(GameObject bubble, JsonTree hallow)
    {
        var id = hallow.GetString("id");
        var row = ConfigManager.GetConfig("item", id)!;
        ShowBox(bubble, row);
        bubble.GetWidget<Label>("name").SetText($"{XColorTable.ItemQualityToBBCode(row.GetInt("quality"))}{Localization.Get(row.GetString("name"))}[-]");
        bubble.GetWidget<Label>("Label").SetText(HallowText(HallowController.getHallowEffectConfig(id)));

        var left = hallow.GetInt("hallow_pt") - TimeMgr.instance.GetTimeStamp();
        var time = bubble.FindDeep("label_time")!;
        time.SetActive(left > 0);
        if (time.GetComponent<XCountdown>() is not { } countdown || left <= 0)
            return;
        countdown.StopCountDown();
        countdown.SetLabelColor(s_green);
        countdown.before_string = Localization.Get("product_zeit");
        countdown.StartCountdown((int)left, () => time.SetActive(false), isResetLabelColor: false);
    }

    /// <summary>The five skills that a hero's army gets with his highest quality.</summary>
    public static List<JsonTree> GetHeroLegionSkills(JsonTree hero)
    {
        var first = HeroController.GetLegionSkillsStartIndex(HeroController.GetHeroGradeMaxQuality().GetInt(hero.GetString("grade")));
        return [.. Enumerable.Range(first, 5).Select(i =>
        {
            var id = hero.GetString($"sk{i}");
            var skill = JsonTree.Create("id", id, "unlock_cfg", ConfigManager.GetConfig("skill_hero_unlock", $"sk{i}"));
            skill.prototype = ConfigManager.GetConfig("skill_legion", id);
            return skill;
        })];
    }

    JsonTree? FindItem(JsonTree item)
    {
        var id = item.GetString("id");
        if (ConfigManager.GetConfig("item", id) is { Count: > 0 } row)
            return row;
        GlobalManager.Log($"Unknow Item Id:\"{id}\""); // sic
        Close();
        return null;
    }

    static void ShowBox(GameObject bubble, JsonTree item)
    {
        var box = bubble.GetWidget<XZemViewBox>("zemVb")!;
        box.SetItem(item);
        box.SetStar(item.GetInt("type") == (int)enItemType.EQUIPMENT_MILITARY ? HeroController.GetHeroEquipLv(item) : 0);
    }

    /// <summary>For which heroes a piece of equipment is made.</summary>
    static void ShowClass(GameObject bubble, string id, bool isHeroGear)
    {
        bubble.FindDeep("occupation")!.SetActive(isHeroGear);
        Raise("ItemName", NameY);
        Raise("ItemQuality", QualityY);
        if (!isHeroGear || ConfigManager.GetConfig("hero_eq", id + ".0") is not { } gear)
            return;
        var type = gear.GetInt("hero_type");
        var (color, icon) = s_heroTypes.TryGetValue(type, out var known) ? (XColorTable.ItemQualityToBBCode(known.Quality), known.Icon) : ("", "icon_liliang");
        bubble.GetWidget<Label>("occupation/Label").SetText($"[A45D1D]{Localization.Get("word_career")}:[-] ");
        bubble.GetWidget<Label>("occupationValue").SetText($"{color}{Localization.Get($"hero_type_{type}")}[-]");
        bubble.GetWidget<Sprite>("occupationSp").SetSpriteName(icon);

        void Raise(string name, float y)
        {
            var line = bubble.FindDeep(name)!;
            line.LocalPosition = line.LocalPosition with { Y = isHeroGear ? y + RoomForClass : y };
        }
    }

    static string Describe(JsonTree item, enItemType type) =>
        JsonTreeEx.GetFirstPair(item.GetSubJsonTree("effect")) is { } effect ? Localization.Get(item.GetString("describe"), effect.Value)
        : type == enItemType.EXP_L ? Localization.Get(item.GetString("describe"), item["count"])
        : ZemItemController.GetItemDes(item);

    static void AddProperties(XLayout rows, JsonTree? properties, Func<string, float, string> write)
    {
        if (properties is not { Count: > 0 })
            return;
        AddHeading(rows, "word_attribute");
        foreach (var name in properties.GetKeysArray())
        {
            if (write(name, properties.GetFloat(name)) is { Length: > 0 } text)
                AddLine(rows, Cream(text));
        }
    }

    /// <summary>Where to get an item. What is won in the campaign says so once.</summary>
    static void AddWays(XLayout rows, string id, bool isWonInCampaign)
    {
        if (ZemItemController.GetItemGetWayTip(id) is not { Count: > 0 } ways)
            return;
        AddHeading(rows, "bk_access");
        if (isWonInCampaign)
            AddLine(rows, Cream(Localization.Get("word_BARRIERALL")));
        else
            foreach (var (_, way) in ways)
                AddLine(rows, Cream(Localization.Get($"get_way_{way}")));
    }

    static void AddLegionSkill(XLayout rows, JsonTree skill)
    {
        var stars = Localization.Get("new_legion_stars", HeroController.QualityToName(skill.GetInt("unlock_cfg.need_quality"), false), skill.GetInt("unlock_cfg.need_star"));
        AddLine(rows, ColorConst.Red + Localization.Get(skill.GetString("skill_name")) + stars);
        foreach (var name in (skill.GetSubJsonTree("effect") ?? JsonTree.Empty).GetKeysArray())
        {
            var value = skill.GetFloat($"effect.{name}");
            AddLine(rows, $"{ColorConst.White}{Localization.Get(skill.GetString("desc_name"))}{ColorConst.Green}{(value > 0 ? " +" : " ")}"
                + value.ToString(name is "corps_spectacle" or "limit_energy" ? "" : "P1", CultureInfo.CurrentCulture));
        }
    }

    /// <summary>What a hallow does, by the first of its effects.</summary>
    static string HallowText(JsonTree effects)
    {
        if (JsonTreeEx.GetFirstPair(effects)?.Value is not JsonTree first)
            return "";
        var target = first.GetInt("target_f");
        var lines = string.Concat((first.GetSubJsonTree("effect") ?? JsonTree.Empty).GetKeysArray().Select(name =>
        {
            var value = first.GetFloat($"effect.{name}");
            return $"{Cream(Localization.Get($"buff_name_{target}_{name}"))} "
                + string.Format(ColorConst.GreenFormat, (value > 0 ? "+" : "") + PropertyFormatMgr.FormatPropValue($"{target}_{name}", value)) + "\n";
        }));
        return $"{lines}\n{string.Format(ColorConst.OrangeFormat, Localization.Get("word_specialEffect"))}\n{Cream(Localization.Get(first.GetString("extra_effect")))}";
    }
}
