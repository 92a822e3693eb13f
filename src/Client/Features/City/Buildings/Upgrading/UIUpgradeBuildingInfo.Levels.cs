/*
 * Fills the upgrade screen from the building's id and level, which must be read before
 * UpdateShowInfo runs. That method decides which parts are visible, has UpdateEffectDes compare
 * the effects of two levels, and lets Info list the conditions and set up the buttons. The
 * comparison works key by key: GetAmount splits a value into base and bonus, GetBuildingFxValues
 * writes both levels, and Gain judges the change. Past the last plain level the comparison looks
 * ahead to the next whole star, while conditions and buttons still concern the next single step.
 */
using System.Globalization;
using static Crownmere.BuildingStars;
using static Crownmere.LevelRules;

namespace Crownmere;

/// <remarks>The present level beside the next one. Above level 30 a building grows by stars, ten steps each.</remarks>
public abstract partial class UIUpgradeBuildingInfo
{
    const long Million = 1_000_000;

    /// <summary>The one value that is better when it is lower.</summary>
    const string Tax = "tax_rate";

    /// <summary>Values of buildings that grow by a bonus: by how much, the bonus being a share.</summary>
    static readonly Dictionary<string, string> s_bonuses = new()
    {
        ["limit_res"] = "10_cy_cellar", ["friendly_forces_limit"] = "10_friendly_forces_limit", ["soldier_limit"] = "10_march_size",
        ["every_soldier_limit"] = "10_train_scaling", ["durability"] = "10_wall_hp_scaling", ["contain_ws_num"] = "10_contain_ws_s",
        ["soldier_soul_limit"] = "10_b38_capacity", ["water_limit"] = "10_water_limit", ["gather_spd"] = "10_water_recovery",
    };

    protected virtual void UpdateShowInfo()
    {
        var next = m_build_lv + 1;
        var hasNext = ZemCityController.GetBuildingCfg(m_build_id, next) is not null;
        // At the last plain level a building can't go on without a star tower, even though a next
        // row exists. The conditions then give way to the button that leads to the tower.
        var needsTower = hasNext && m_build_lv == LastLevel && City.GetBuildIduById(EnumBuildName.Star_Tower) == "";
        var grows = hasNext && !needsTower;
        var hasStars = m_build_lv >= LastLevel && grows;

        xLabel("title").SetText(Title(m_build_id, m_build_lv));
        xWidget<Sprite>("build_texture").SetSpriteName(CityBuildings.ViewOf(m_build_id, m_build_lv));
        foreach (var (name, shown) in (ReadOnlySpan<(string, bool)>)
            [("DownDragInfo", grows), ("RightInfo", grows), ("StarBtn", needsTower), ("Tips", !hasNext), ("BigStarG", hasStars),
                ("ConditionStarList", hasStars)])
            gameObject.GetElement(name).SetActive(shown);

        // Runs even without a next level; UpdateEffectDes then falls back to one column.
        UpdateEffectDes(next);
        if (hasStars)
            UpdateStarInfo();
        if (grows)
        {
            xLabel("condition").SetTextKey(hasStars ? "upgrade_Star_Needed" : "Rampart_49");
            Info.ShowConditionsList(xWidget<XList>("List"), xWidget<XList>("Goods"), next, m_build_id, m_build_idu, UpdateUI);
        }
        // Must follow ShowConditionsList, because the diamond price includes the missing goods and
        // items that the list has just worked out.
        Info.ShowBtn(m_build_id, next);
        foreach (var name in (ReadOnlySpan<string>)["UpgradeBtn", "UseSpeedItemBtn"])
            gameObject.FindDeep(name).SetPossible(Info.redIndex < 0);
        // Diamonds can stand in for some unmet conditions, so this button may be possible while
        // the two above are not.
        gameObject.FindDeep("SpeedDiamondBtn").SetPossible(Info.canDiamondSpeedUp);
        if (grows)
            xWidget<UIGridEx>("DownDragInfo").ResetPositionAndAdjustParentSize();
        // FitTo below reads the height of this grid, so the layout has to be done first.
        xWidget<UIGridEx>("Info").ResetPositionAndAdjustParentSize();
        xSubObject("page").ShowFoot(hasNext);
        xSubObject("frame").FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("Info").Height, grows ? LeastHeight : 0);
    }

    protected virtual void UpdateStarInfo()
    {
        UpdateBigStarInfo(m_build_lv);
        // On level 34 this lights 34 % 10 = 4 of the ten steps; while a new star waits to be
        // announced, all ten are lit.
        UpdateConditionStarList(m_build_lv);
    }

    /// <summary>Shows the whole stars. Until a new one has been announced, the level stays below it.</summary>
    protected void UpdateBigStarInfo(int build_lv)
    {
        // The same number serves as count and as lit count, so no empty stars appear. With none
        // the row is switched off again, although UpdateShowInfo has just switched it on.
        var stars = LevelRules.Stars(build_lv).Stars;
        var list = gameObject.GetElement("BigStarG");
        list.GetComponent<XBuildStarList>()!.SetStarList(stars, stars);
        list.SetActive(stars > 0);
    }

    /// <summary>Shows the steps towards the next star.</summary>
    protected void UpdateConditionStarList(int build_lv) =>
        xWidget<XBuildStarList>("XConditionBuildStarList").SetStarList(StarSteps, HasNews ? StarSteps : build_lv % StarSteps);

    /// <summary>The keys of both levels' values, those of the present level first.</summary>
    static IEnumerable<string> GetBuildingFxKeys(JsonTree? cur, JsonTree? next) =>
        (cur?.GetKeysArray() ?? []).Union(next?.GetKeysArray() ?? []);

    /// <summary>One value of both levels, each with what the player's bonuses add to it.</summary>
    (string Now, string Then) GetBuildingFxValues(JsonTree? now, JsonTree? then, string key)
    {
        var (first, second) = (GetAmount(now, key), GetAmount(then, key));
        // Two numbers of seven digits have no room beside two others, and a line writes all of its numbers in one way.
        var isShort = Math.Max(first.Bonus, second.Bonus) >= 1
            && Math.Max(Math.Max(first.Value, first.Bonus), Math.Max(second.Value, second.Bonus)) >= Million;
        // A value of 1,200,000 with a bonus of 300,000 makes both levels short; without any bonus
        // the same value is written in full.
        Func<long, string> write = isShort ? static n => Amount.Text(n) : static n => XUtil.ToFormatString(n, 1);
        return (Write(now, first), Write(then, second));

        // What is no number is taken as a text key and translated. A bonus below 1 is left out.
        string Write(JsonTree? effect, (long Value, long Bonus) amount) =>
            !IsNumber(effect, key) ? Localization.Get(effect?.GetString(key) ?? "")
            : amount.Bonus < 1 ? write(amount.Value)
            : $"{write(amount.Value)}{Tints.Better} +{write(amount.Bonus)}[-]";
    }

    /// <summary>
    /// Missing values, percentages such as "5%" and texts that exist as translation keys are no
    /// numbers. They get no bonus and don't affect how the line is written.
    /// </summary>
    static bool IsNumber(JsonTree? effect, string key) =>
        (effect?.GetString(key) ?? "") is var text && text != "" && !text.Contains('%') && !LocalizationMgr.Exists(text);

    (long Value, long Bonus) GetAmount(JsonTree? effect, string key)
    {
        if (!IsNumber(effect, key))
            return default;
        var value = effect!.GetInt64(key);
        // Some bonuses are flat amounts and others a share of the value: 200,000 with a share of
        // 0.25 gains 50,000. The soldier_soul_limit has both kinds, and keys without a rule gain
        // nothing.
        var bonus = key switch
        {
            "p_speed" or "h_limit" => Yield(),
            "array_limit" => VipRow.GetInt("vip_effect.array_increase") + (long)Buffs.GetTotalBuffValue("10_array_limit"),
            "concentrate_limit" or "transport_limit" => (long)Buffs.GetTotalBuffValue("10_" + key),
            "soldier_soul_limit" => (long)Buffs.GetTotalBuffValue("10_temple_capacity") + Share(s_bonuses[key]),
            _ => s_bonuses.TryGetValue(key, out var buff) ? Share(buff) : 0,
        };
        return (value, bonus);

        // The call returns the value with its buffs included, so the value is taken off again to
        // leave the bonus alone.
        long Yield() => (long)Buffs.GetBuildEffectValueWithBuff("p_speed", value, YieldOf(m_build_id), true) - value;

        long Share(string buff) => (long)(value * Buffs.GetTotalBuffValue(buff));
    }

    /// <summary>Whether the second value is better. What is no number, such as a new right, is always news.</summary>
    static int Gain(JsonTree? now, JsonTree? then, string key)
    {
        var (before, after) = (now?.GetString(key) ?? "", then?.GetString(key) ?? "");
        // Yields 1 for better, 0 for equal and -1 for worse. A tax going from 10% to 8% compares
        // 10 with 8 and gives 1; for other keys the order is reversed.
        return Number(before) is { } first && Number(after) is { } second
            ? key == Tax ? first.CompareTo(second) : second.CompareTo(first)
            : before == after ? 0 : 1;

        // A missing value counts as 0, so an effect that starts with the next level is a gain.
        // Text that can't be parsed gives null, and Gain then only asks whether the two texts
        // differ.
        static double? Number(string text) =>
            text == "" ? 0 : double.TryParse(text.TrimEnd('%'), CultureInfo.InvariantCulture, out var value) ? value : null;
    }

    static string YieldOf(string kind) => kind switch { "B3" => "W", "B4" => "S", "B5" => "I", "B6" => "R", "B11" => "G", _ => "" };

    static JsonTree VipRow => ConfigManager.GetRow("payment_vip_effect", Lord.vip_level);

    /// <summary>Compares what the present level gives with the next one, or with the next whole star.</summary>
    void UpdateEffectDes(int next)
    {
        // Integer division drops the steps already taken: level 34 gives 34 / 10 * 10 + 10 = 40,
        // and level 40 gives 50.
        if (next > LastLevel)
            next = m_build_lv / StarSteps * StarSteps + StarSteps;
        var (cur, later) = (ZemCityController.GetBuildingCfg(m_build_id, m_build_lv), ZemCityController.GetBuildingCfg(m_build_id, next));
        // Two columns need both a standing building and a row to compare it with; a free place or
        // the top level has one.
        var compares = m_curBuild is not null && later is not null;
        xLabel("desTip").SetTextKey("castle_explain_" + m_build_id);
        var (now, then) = Headings(next, compares);
        xLabel("CurLabel").SetText(now);
        xLabel("NextLabel").SetText(then);
        gameObject.GetElement("arrow_level").SetActive(compares);
        gameObject.GetElement("NextLabel").SetActive(compares);
        // The labels have their texts and visibility by now, so the row can close up around what
        // is left.
        xWidget<UIGridEx>("levels").Reposition();

        // Without a comparison there is one column.
        var only = m_curBuild is null ? later : cur;
        // The single set goes to the right and the left stays null. It is the coming level for a
        // free place and the present one at the top.
        var (left, right) = compares ? (cur, later) : (null, only);
        xWidget<XList>("effList").Fill(GetBuildingFxKeys(left?.GetSubJsonTree("effect_show"), right?.GetSubJsonTree("effect_show")),
            (row, key) =>
            {
                var (now, then) = (left?.GetSubJsonTree("effect_show"), right?.GetSubJsonTree("effect_show"));
                row.GetWidget<Sprite>("icon").SetSpriteName("build_fx_" + key);
                var values = GetBuildingFxValues(now, then, key);
                row.GetComponent<Change>()!.Show(Localization.Get(key), values.Now, values.Then, compares ? Gain(now, then, key) : 0);
            });

        var (had, gets) = (left?.GetString("extra_effect") ?? "", right?.GetString("extra_effect") ?? "");
        // What a building does already is no promise.
        if (gets == had)
            gets = "";
        // Both lines appear only when one extra effect replaces another. If it stays the same,
        // gets is empty by now and only_extra shows the old one untinted; a first one appears
        // there tinted.
        var changes = had != "" && gets != "";
        gameObject.GetElement("extra").SetActive(had + gets != "");
        gameObject.GetElement("both_extra").SetActive(changes);
        var news = gets == "" ? "" : $"{Tints.Better}{Localization.Get(gets)}[-]";
        xLabel("only_extra").SetText(changes ? "" : had == "" ? news : Localization.Get(had));
        if (changes)
        {
            xLabel("cur_extra").SetTextKey(had);
            xLabel("next_extra").SetText(news);
        }
    }

    (string Now, string Then) Headings(int next, bool compares)
    {
        // Next is already raised to the whole star here. So level 12 is headed by levels 12 and
        // 13, level 30 by its level and the coming star, and level 34 by its star steps and the
        // coming star.
        var stars = LevelRules.Stars(m_build_lv).Stars;
        if (compares)
            return next <= LastLevel
                ? (LevelText("prison_47", m_build_lv), LevelText("prison_48", next))
                : (m_build_lv <= LastLevel
                    ? LevelText("prison_47", m_build_lv)
                    : Localization.Get("nowStar", BuildingStars.Steps(m_build_lv)), Localization.Get("nextStar", stars + 1));
        if (m_curBuild is not null)
            return (Localization.Get("当前效果"), "");
        if (m_build_id == EnumBuildName.Mushroom_House)
            return (Localization.Get("wold_Mushroom_House2", Mushrooms.mushroom_num, MushroomController.mushroom_num_limit), "");
        // Reached for a free place, where the one heading names what would be built.
        return (next > LastLevel ? Localization.Get("nextStar", stars + 1) : BuildingStars.Level(next), "");
    }

    static string LevelText(string key, int level) => Localization.Get(key, BuildingStars.Level(level));
}
