/*
 * Fills the two bonus parts of a battle report: a table that sets each bonus of the attacker
 * against the defender's, and a foldable list of timed bonuses grouped by source. ShowBattleBuffs
 * and UpdateTimeBuffInfo both begin with OrderOfBuffs, which decides from the report which bonus
 * keys count. The first splits them into army and damage lists; the second sums them into one tree
 * of source, effect and side, from which the cells are drawn. In the report, side "1" is the
 * attacker and "2" the defender. The table tolvar_buff_type supplies order, number format and
 * weight, while timeBuffToggle keeps the open sources between refills.
 */
using System.Globalization;

namespace Crownmere;

/// <remarks>
/// What made the sides of a battle stronger: a row for each bonus, with its value at the attacker's side and at the defender's.
/// </remarks>
public sealed partial class UIReadBattleEmail
{
    /// <summary>
    /// A bonus whose "type" equals OfDefenderOnly shows 0 for the attacker, whatever the report
    /// holds. Always is an end marker that is matched exactly, not a time to count down to.
    /// DaysOfBuff is the limit for sources whose "buff_from" row is missing or has no "time_limit".
    /// </summary>
    const int OfDefenderOnly = 3, Always = 1945413375, DaysOfBuff = 360;

    /// <summary>These come last, in this order.</summary>
    static readonly string[] s_last = ["29_atk_a", "29_def_a", "29_hp", "10_wt", "10_friendly_forces_limit"];

    /// <summary>
    /// Of the keys that begin with "10_", only these pass the filter in OrderOfBuffs; "10_wt" and
    /// "10_friendly_forces_limit" get in through s_last instead.
    /// </summary>
    static readonly string[] s_ofHunters = [BuffKeys.DAMAGE_MONSTER, BuffKeys.DAMAGE_MONSTER_FOR_GOOD, BuffKeys.U_MONSTER_DAMAGE];

    /// <summary>The sources whose bonuses are spread out.</summary>
    readonly HashSet<string> timeBuffToggle = [];

    static JsonTree BuffTypes => ConfigManager.GetTable("tolvar_buff_type");

    /// <summary>
    /// Reads each counted key from both sides and keeps it if either value is above zero, so a row
    /// may show 0 on one side. The "dmg_buff" flag picks the list; a key without a table row goes
    /// to the army list.
    /// </summary>
    void ShowBattleBuffs(GameObject battleInfo, JsonTree data)
    {
        var order = OrderOfBuffs(data);
        var army = new Dictionary<string, (float Atk, float Def)>();
        var damage = new Dictionary<string, (float Atk, float Def)>();
        foreach (var key in order)
        {
            var row = BuffTypes.GetSubJsonTree(key);
            var atk = row?.GetInt("type") == OfDefenderOnly ? 0 : data.GetFloat("1.buff." + key);
            var def = data.GetFloat("2.buff." + key);
            if (atk > 0 || def > 0)
                (row?.GetBool("dmg_buff") == true ? damage : army)[key] = (atk, def);
        }
        // In a lair fight a side's lord id is looked up as a lair. What that lair gives replaces
        // the side's value and isn't added to it, while the other side's value is kept: (5, 8)
        // with a lair value of 12 for the attacker becomes (12, 8). A key not yet in the list
        // starts from (0, 0).
        if (data.GetInt("map_type") == Lair)
        {
            foreach (var (key, value) in BuffsOfLair(data.GetString("1.lord.id")))
                army[key] = (value, army.GetValueOrDefault(key).Def);
            foreach (var (key, value) in BuffsOfLair(data.GetString("2.lord.id")))
                army[key] = (army.GetValueOrDefault(key).Atk, value);
        }
        // What only a lair gives comes after all others.
        LordBuffInfo(battleInfo.GetWidget<XList>("BuffInfo"),
            army.OrderBy(buff => order.Contains(buff.Key) ? order.IndexOf(buff.Key) : order.Count));
        LordBuffInfo(battleInfo.GetWidget<XList>("DmgBuffInfo"), damage);
        // The whole block also stays visible without rows when btnHint is active, so btnHint must
        // have got its state before this method runs.
        battleInfo.GetElement("BattleBuff")
            .SetActive(army.Count + damage.Count > 0 || battleInfo.GetElement("btnHint").ActiveSelf);
    }

    /// <summary>
    /// The bonuses that may have counted: those of soldiers only when such soldiers fought, those of hunters only in a lair. A lord's
    /// others are for his wall and his work.
    /// </summary>
    static List<string> OrderOfBuffs(JsonTree data)
    {
        // A fight in a lair against rebels is no hunt, so the hunters' bonuses are left out there
        // too.
        var isHunt = data.GetInt("map_type") == Lair && !AreRebels(data);
        // The soldier types of both sides go into one set. If only the defender had soldiers of
        // type 3, the "3_" bonuses are still listed for both.
        var kinds = new[] { "1", "2" }.SelectMany(side => data.GetSubJsonTreeList(side + ".soldier_info"))
            .SelectMany(static army => army.GetSubJsonTree("soldier")?.GetKeys() ?? [])
            .Select(static id => ConfigManager.GetRow("soldier", id).GetInt("type")).ToHashSet();
        // The keys of s_last are taken out of the sorted part and put back at the end, so they
        // can't appear twice. They skip the filters on "type_show" and soldier type; callers drop
        // those that have no value.
        return [.. BuffTypes.GetKeys().Where(key => BuffTypes.GetInt(key + ".type_show") is >= 3 and <= 6 && IsOfThem(key))
            .Except(s_last)
            .OrderBy(static key => BuffTypes.GetInt(key + ".sort")), .. s_last];

        // Judges a key by the part before its first underscore. "3_atk" passes only if soldiers of
        // type 3 fought, since '3' - '0' is 3. "29_hp" begins with "29", matches neither case and
        // passes.
        bool IsOfThem(string key) => key.Split('_') switch
        {
            ["10", ..] => isHunt && s_ofHunters.Contains(key),
            ["1" or "2" or "3" or "4" or "5", _, ..] => kinds.Contains(key[0] - '0'),
            _ => true,
        };
    }

    /// <summary>What a lair gives its own side.</summary>
    static IEnumerable<(string Key, float Value)> BuffsOfLair(string lair) =>
        ConfigManager.GetRow("tolvar_lair_buff", lair).Values.OfType<JsonTree>()
            .Select(static one => one.GetSubJsonTree("effect")).OfType<JsonTree>().Where(static effect => effect.Count > 0)
            .Select(static effect => (effect.GetKeys()[0], MathF.Round(effect.GetFloat(effect.GetKeys()[0]))));

    /// <summary>
    /// Serves both lists and hides a list without rows. A "percentage" of 0 gives the plain number
    /// with a point as decimal mark; other values of that flag give a percentage.
    /// </summary>
    static void LordBuffInfo(XList list, IEnumerable<KeyValuePair<string, (float Atk, float Def)>> buffs)
    {
        list.gameObject.SetActive(buffs.Any());
        list.Fill(buffs, static (row, buff) =>
            ShowVersus(row, buff.Key, Write(buff.Key, buff.Value.Atk), Write(buff.Key, buff.Value.Def)));

        static string Write(string key, float value) => BuffTypes.GetInt(key + ".percentage") == 0
            ? value.ToString(CultureInfo.InvariantCulture)
            : XUtil.ToPercent(value);
    }

    /// <summary>
    /// Shared by the battle table and the opened time cells, so the row templates of both need
    /// labels called "name", "atk" and "def".
    /// </summary>
    static void ShowVersus(GameObject row, string key, string atk, string def)
    {
        row.GetWidget<Label>("name").SetText(Localization.Get("buff_name_" + key));
        row.GetWidget<Label>("atk").SetText(atk);
        row.GetWidget<Label>("def").SetText(def);
    }

    /// <summary>Bonuses that run for a time, by what they come from.</summary>
    void UpdateTimeBuffInfo(JsonTree data, long time)
    {
        // Both sides write into the same tree, so a source that helped only one of them still gets
        // a single cell with both columns.
        var (timeBuff, counting) = (new JsonTree(), OrderOfBuffs(data));
        foreach (var (side, path) in new[] { ("1", "atk"), ("2", "def") })
            SetTimeBuffType(data.GetSubJsonTreeList(side + ".time_buff")
                .FindAll(buff => counting.Contains(buff.GetString("effectId"))), timeBuff, time, path);
        xSubObject("TimeBuffInfo").SetActive(timeBuff.Count > 0);
        xWidget<Label>("TimeBuff").SetTip(static () => UITip.ShowTextTip(Localization.Get("wold_time_buff_desc")));
        xWidget<XList>("TimeBuffList").Fill(timeBuff.GetKeys(),
            (cell, source) => UpdateTimeBuffCell(cell, source, timeBuff.GetSubJsonTree(source)!));
        // The list is laid out before the grid around it, because the grid takes its size from
        // what is inside.
        xWidget<XList>("TimeBuffList").Layout(false);
        xWidget<UIGridEx>("TimeBuffInfo").ResetPositionAndAdjustParentSize();
    }

    /// <summary>Adds up the bonuses of one side. Those that last very long belong to the lord and not to the fight.</summary>
    static void SetTimeBuffType(List<JsonTree> buffs, JsonTree timeBuff, long time, string path)
    {
        foreach (var buff in buffs)
        {
            // A bonus counts if it still runs at the given time and ends before the limit of its
            // source. With a limit of 360 days, one that ends in 10 days is added and one that
            // ends in 400 is not. The cast makes the product 64 bits wide, so a large limit can't
            // overflow an int.
            var end = buff.GetInt64("endTime");
            // Bonuses without a source are gathered under "0".
            var source = buff.GetString("from_id") is { Length: > 0 } from ? from : "0";
            var days = ConfigManager.GetConfig("buff_from", source)?.GetInt("time_limit", DaysOfBuff) ?? DaysOfBuff;
            // The dots make the levels of the tree: two bonuses of 5 and 3 for "29_hp" from source
            // "7" on the attacker's side end as 8 at "7.29_hp.atk".
            if (end > time && end != Always && end < time + (long)days * Span.Day)
                timeBuff.AddFloat($"{source}.{buff.GetString("effectId")}.{path}", buff.GetFloat("add"));
        }
    }

    /// <summary>
    /// Draws the heading with the weighed strength of each side, then the rows if this source is
    /// open. A source without a row in "buff_from" is called by the text "word_other".
    /// </summary>
    void UpdateTimeBuffCell(GameObject cell, string source, JsonTree effects)
    {
        var (atk, def) = GetBuffStrength(effects);
        cell.GetWidget<Label>("LabName")
            .SetTextKey(ConfigManager.GetConfig("buff_from", source)?.GetString("name_key") ?? "word_other");
        cell.GetWidget<Label>("AtkStrength").SetText(Localization.Get("teleport_function_36", atk));
        cell.GetWidget<Label>("DefStrength").SetText(Localization.Get("teleport_function_36", def));
        UpdateTimeBuffList(cell, effects, timeBuffToggle.Contains(source));
        cell.GetElement("head").SetListener(_ =>
        {
            // Remove returns false when the source was closed, and only then is it added, so each
            // click flips the state.
            if (!timeBuffToggle.Remove(source))
                timeBuffToggle.Add(source);
            UpdateTimeBuffList(cell, effects, timeBuffToggle.Contains(source));
            xWidget<XList>("TimeBuffList").Layout(false);
            // Opening changes the height of the cell, so the sizes are worked out again from the
            // inside outwards: first the list, then the three grids in this order.
            foreach (var grid in (string[])["TimeBuffInfo", "BattleInfo", "DownInfo"])
                xWidget<UIGridEx>(grid).ResetPositionAndAdjustParentSize();
        });
    }

    /// <summary>
    /// A closed cell is filled with no rows and its list is hidden. The cell's own grid is
    /// refreshed here, so callers only need to refresh what lies around it.
    /// </summary>
    static void UpdateTimeBuffList(GameObject cell, JsonTree effects, bool isOpen)
    {
        cell.GetWidget<Sprite>("btnBuff").SetSpriteName(isOpen ? "icon_ChevronDown@Leather" : "icon_ChevronRight@Leather");
        cell.GetElement("list").SetActive(isOpen);
        cell.GetWidget<XList>("list").Fill(isOpen ? effects.GetKeys() : [], (row, key) =>
            ShowVersus(row, key, Write(key, "atk"), Write(key, "def")));
        cell.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();

        string Write(string key, string path) => PropertyFormatMgr.FormatPropValue(key, effects.GetFloat($"{key}.{path}"));
    }

    /// <summary>How much the bonuses of one source are worth to each side.</summary>
    static (long Atk, long Def) GetBuffStrength(JsonTree effects)
    {
        // Effects without a positive "strength_ratio" add nothing to the strength, though they
        // still have a row in the opened list.
        var weighed = effects.Select(static effect =>
            (Ratio: BuffTypes.GetDouble(effect.Key + ".strength_ratio"), Of: effect.Value as JsonTree))
            .Where(static effect => effect.Ratio > 0 && effect.Of is not null).ToList();
        // The fraction is cut off after adding and not for each effect: 2 × 1.4 plus 1 × 0.4 is
        // 3.2 and gives 3.
        return ((long)weighed.Sum(static effect => effect.Ratio * effect.Of!.GetFloat("atk")),
            (long)weighed.Sum(static effect => effect.Ratio * effect.Of!.GetFloat("def")));
    }
}
