/*
 * Turns property values into text by the rows of property_desc, which hold each property's
 * formats, hiding flags and place in the order. FormatPropValue with a name takes the format from
 * that row, or goes by tolvar_buff_type when there is no row or the caller wants it so; either way
 * the overload that takes only a value and a format writes the text. GetPropRate and
 * GetPropRateByFloat first send the value through s_rates, which hands it to DamageObject.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Says how the values of heroes, equipment and buffs are shown, which of them are shown, and in what order.</summary>
public static class PropertyFormatMgr
{
    const string AttackSpeed = "attack_speed";

    /// <summary>
    /// Each function gets the value and the level, but only the two recover rates use the level.
    /// </summary>
    static readonly Dictionary<string, Func<float, int, float>> s_rates = new()
    {
        [AttackSpeed] = static (value, _) => DamageObject.GetAttackSpeedRate(value),
        ["critical_attack"] = static (value, _) => DamageObject.GetCriticalRate(value),
        ["re_crit"] = static (value, _) => DamageObject.GetCriticalRate(value),
        ["hp_recover_value"] = DamageObject.GetHpRecoverRate,
        ["rage_recover_value"] = DamageObject.GetRageRecoverRate,
        ["hit"] = static (value, _) => DamageObject.GetMissRate(value),
        ["miss"] = static (value, _) => DamageObject.GetMissRate(value),
        ["blood_absorb"] = static (value, _) => DamageObject.GetBloodAbsorbRate(value),
        ["re_blood"] = static (value, _) => DamageObject.GetBloodAbsorbRate(value),
        ["heal_output"] = static (value, _) => DamageObject.GetHealOutputRate(value),
    };

    /// <summary>Properties whose rate is known but never shown.</summary>
    static readonly HashSet<string> s_hiddenRates = ["re_crit", "hit", "re_blood"];

    /// <param name="value">The value.</param>
    /// <param name="formatMode">"int", "float", "percent", "second", or a format of .NET.</param>
    public static string FormatPropValue(float value, string formatMode) => formatMode switch
    {
        "int" => XUtil.ToFormatString(value, 1, 0),
        "float" => value.ToString("0.##", CultureInfo.CurrentCulture),
        "percent" => XUtil.ToPercent(value),
        "second" => value.ToString("f1", CultureInfo.CurrentCulture) + "s",
        _ => value.ToString(formatMode, CultureInfo.CurrentCulture),
    };

    /// <summary>
    /// Formats the value itself, not its growth: isGrowProp is passed as false.
    /// </summary>
    public static string FormatPropValue(string propName, float value, bool first_use_zem_fm = false, bool lessThanOneToInt = false) =>
        FormatPropValue(propName, value, false, first_use_zem_fm, lessThanOneToInt);

    /// <summary>The value of a property, or what it grows by.</summary>
    public static string FormatPropValue(string propName, float value, bool isGrowProp, bool first_use_zem_fm, bool lessThanOneToInt) =>
        first_use_zem_fm || Row(propName) is not { } row
            ? FormatZemPropValue(propName, value, lessThanOneToInt)
            : FormatPropValue(value, Format(row, isGrowProp));

    /// <summary>The value of a buff.</summary>
    public static string FormatZemPropValue(string propName, float value, bool lessThanOneToInt) => FormatZemPropValue(value,
        ConfigManager.GetConfig("tolvar_buff_type", propName)?.GetInt("percentage") == 1 ? "percent" : "int", lessThanOneToInt);

    /// <summary>A fraction below one is shown as a percentage, unless the caller wants whole numbers.</summary>
    public static string FormatZemPropValue(float value, string formatMode, bool lessThanOneToInt) =>
        FormatPropValue(value, formatMode == "int" && value is >= 0 and < 1 && !lessThanOneToInt ? "percent" : formatMode);

    /// <summary>
    /// A property without a row is not shown.
    /// </summary>
    public static bool IsShowProp(string propName, bool isGrowProp) =>
        Row(propName) is { } row && !row.GetBool(isGrowProp ? "grow_hide" : "hide");

    public static bool IsArtifactShowProp(string propName, bool isGrowProp) => propName != AttackSpeed && IsShowProp(propName, isGrowProp);

    /// <summary>
    /// Attack speed counts even when its combat_power_conversion is 0, but it too needs a row.
    /// </summary>
    public static bool IsShowDetail(string type) =>
        Row(type) is { } row && (row.GetFloat("combat_power_conversion") != 0 || type == AttackSpeed);

    /// <summary>
    /// The limit is 1 for whole numbers and a thousandth for other formats: 0.0005 gives 0.5 and is
    /// too small, 0.002 gives 2 and is not. A negative value is too small in both cases.
    /// </summary>
    public static bool IsValueTooSmall(string propName, bool isGrowProp, float val) =>
        Format(Row(propName) ?? JsonTree.Empty, isGrowProp) == "int" ? val < 1 : val * 1000 < 1;

    /// <summary>What a property comes to in battle, as text; "" when that isn't shown.</summary>
    public static string GetPropRate(string propName, float val, int level)
    {
        // Here the table decides quietly; a property that passes but has no rate to show is
        // reported below.
        if (Row(propName) is not { } row || !row.GetBool("is_show_prop_rate"))
            return "";
        if (!s_rates.TryGetValue(propName, out var rate) || s_hiddenRates.Contains(propName))
        {
            GlobalManager.LogException(new NotSupportedException("this prop no support show rate"));
            return "";
        }
        // Attack speed is written as the speed from GetAttackSpeed, not as the rate in s_rates
        // that GetPropRateByFloat returns.
        return FormatPropValue(propName == AttackSpeed ? DamageObject.GetAttackSpeed(val) : rate(val, level),
            row.GetString("prop_rate_display_format"));
    }

    /// <summary>
    /// The rate as a number. It asks neither property_desc nor s_hiddenRates, so "hit" gives a rate
    /// here though GetPropRate writes none. An unknown property is reported and gives 0.
    /// </summary>
    public static float GetPropRateByFloat(string propName, float val, int level)
    {
        if (s_rates.TryGetValue(propName, out var rate))
            return rate(val, level);
        GlobalManager.LogException(new NotSupportedException(propName + " prop no support show rate"));
        return 0;
    }

    /// <summary>Sorts names of properties as screens list them; unknown ones come last.</summary>
    public static void SortPropNameList(List<string>? propNameList)
    {
        if (propNameList is not { Count: > 1 })
            return;
        // ToList must run before Clear, because OrderBy reads its source only when it is walked
        // through; without it the list would end up empty. The sort is stable, so names with the
        // same number keep their order.
        var sorted = propNameList.OrderBy(name => Row(name)?.GetInt("sort") ?? int.MaxValue).ToList();
        propNameList.Clear();
        propNameList.AddRange(sorted);
    }

    public static string GetUnionProperty(float val) => FormatPropValue(val, "percent");

    /// <summary>
    /// None for an empty name too, since GetConfig refuses an empty key.
    /// </summary>
    static JsonTree? Row(string propName) => ConfigManager.GetConfig("property_desc", propName);

    /// <summary>
    /// Value and growth have a format each, so one property can be shown in two ways.
    /// </summary>
    static string Format(JsonTree row, bool isGrowProp) => row.GetString(isGrowProp ? "grow_display_format" : "display_format");
}
