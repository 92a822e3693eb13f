using System.Globalization;

namespace Crownmere;

/// <remarks>What a lover can do for the lord, and how that reads.</remarks>
public sealed partial class LoverController
{
    const int Skills = 4;

    /// <summary>Her skills, each with the intimacy that opens it.</summary>
    public static List<JsonTree> GetGirlSkillId(string id) =>
        [.. Enumerable.Range(1, Skills).Select(number => GetRow(id).GetSubJsonTree($"skill_{number}")).OfType<JsonTree>()];

    /// <summary>How far she is with a skill; one that was never trained stands at its beginning.</summary>
    public JsonTree GetGirlSkillInfo(string loverId, string skillId) =>
        ladyInfo.GetSubJsonTree($"SkillList.{loverId}.{skillId}") ?? JsonTree.Create("culture", 0, "lv", 1);

    public static JsonTree? GetSkillCfg(string id, int lv, int culture) =>
        ConfigManager.GetConfig("g_skill_effect")?.GetSubJsonTree($"{id}_{lv}.{culture}");

    /// <summary>What the next step takes: hearts as long as she trains, then talents.</summary>
    public static JsonTree GetSkillCosts(JsonTree? skill) =>
        ConfigManager.GetTable("g_skill_advance").GetTree($"{skill?.GetString("quality")}.{skill?.GetString("lv")}");

    /// <summary>The last entry of a record that holds one thing and how much of it.</summary>
    public static (string Id, int Value) LastOf(JsonTree? record) =>
        record?.GetKeys() is [.., var id] ? (id, record.GetInt(id)) : ("", 0);

    /// <summary>How often a skill was reset.</summary>
    public int GetSkillResetTimes(string loverId, string skillId) => ladyInfo.GetInt($"resetSkillLog.{loverId}.{skillId}");

    public static string? GetBuffName(JsonTree? jst) => jst is not { Count: > 0 } ? null
        : Localization.Get($"buff_name_{jst.GetString("target_f")}_{BuffOf(jst).Key}");

    public static string GetBuffValue(JsonTree? jst, bool hasJudge) =>
        jst is null ? "" : (hasJudge ? Sign(jst) : "") + Format(jst, BuffOf(jst).Value);

    /// <param name="per">How far it is on the way from one value to the next, from 0 to 1.</param>
    public static string GetBuffValue(JsonTree? curJst, JsonTree? nextJst, float per)
    {
        if (curJst is null)
            return "";
        var (key, value) = BuffOf(curJst);
        return Sign(curJst) + Format(curJst, value + ((nextJst?.GetFloat("effect." + key) ?? 0) - value) * per);
    }

    static (string Key, float Value) BuffOf(JsonTree buff) =>
        buff.GetSubJsonTree("effect") is { } effect && effect.GetKeys() is [.., var key] ? (key, effect.GetFloat(key)) : ("", 0);

    static string Sign(JsonTree buff) => buff.GetInt("judge") == 1 ? "+" : "-";

    static string Format(JsonTree buff, float value)
    {
        var row = ConfigManager.GetConfig("tolvar_buff_type", $"{buff.GetString("target_f")}_{BuffOf(buff).Key}");
        return row?.GetInt("percentage") == 1 ? XUtil.ToPercent(value) : value.ToString("0.##", CultureInfo.CurrentCulture);
    }
}
