namespace Crownmere;

/// <summary>
/// The rules of what alliances study, from the table "union_technology": fields, technologies, and a row for each level, which
/// tells what that level gives and what the next one needs.
/// </summary>
public static class UnionTechUtil
{
    static IEnumerable<KeyValuePair<string, object?>> Fields => ConfigManager.GetTable("union_technology");

    /// <summary>A level of a technology; none when it doesn't exist.</summary>
    public static JsonTree? GetTechItem(string techid, int lv) => GetTechList(techid)?.GetSubJsonTree($"{lv}");

    /// <summary>All levels of a technology.</summary>
    public static JsonTree? GetTechList(string techid) =>
        Fields.Select(static field => field.Value as JsonTree).FirstOrDefault(field =>
            field?.IsSubJsonTree(techid) == true)?.GetSubJsonTree(techid);

    public static int GetMaxLevel(string techid) => (GetTechList(techid)?.Count ?? 1) - 1;

    /// <summary>The field of a technology; "" when there is none.</summary>
    public static string GetTypeById(string techid) =>
        Fields.FirstOrDefault(field => (field.Value as JsonTree)?.IsSubJsonTree(techid) == true).Key ?? "";

    /// <summary>The skills with their levels, in whatever field they stand.</summary>
    public static JsonTree GetSkillList()
    {
        var skills = new JsonTree();
        foreach (var (_, field) in Fields)
            foreach (var (id, levels) in field as JsonTree ?? JsonTree.Empty)
                if ((levels as JsonTree)?.GetInt("0.activation") == 1)
                    skills[id] = levels;
        return skills;
    }

    /// <summary>The name of an effect of a level, counted from 1; "" when there are fewer.</summary>
    public static string FormatBuffKeyString(JsonTree? techItem, int index) =>
        EffectAt(techItem, index) is { } effect ? Localization.Get($"buff_name_{techItem!.GetString("target_f")}_{effect}") : "";

    /// <summary>How much that effect gives.</summary>
    public static string FormatBuffValueString(JsonTree? techItem, int index)
    {
        if (EffectAt(techItem, index) is not { } effect)
            return "";
        var isShare = ConfigManager.GetConfig("tolvar_buff_type",
            $"{techItem!.GetString("target_f")}_{effect}")?.GetInt("percentage") == 1;
        return isShare ? XUtil.ToPercent(techItem.GetFloat("buff_effect." + effect))
            : techItem.GetString("buff_effect." + effect);
    }

    public static bool IsPointEnough(string techid, int lv, int point) => GetTechItem(techid, lv) is { } row
        && point >= row.GetInt("POINT_T");

    public static bool IsEnergyEnough(string techid, int lv, int point) => GetTechItem(techid, lv) is { } row
        && point >= row.GetInt("POINT_E");

    public static bool IsLevelReached(string techid, int lv) => Alliance.GetTechLvById(techid) >= lv;

    public static bool IsUnlock(string techid, int lv) => IsUnlock(GetTechItem(techid, lv)?.GetSubJsonTree("need_tech"));

    /// <summary>Whether the alliance has all technologies on the levels that are named.</summary>
    public static bool IsUnlock(JsonTree? need_tech) =>
        need_tech?.GetKeys().TrueForAll(id => IsLevelReached(id, need_tech.GetInt(id))) != false;

    public static bool IsSkillUnlock(string techid, int lv) => IsUnlock(GetTechItem(techid, lv)?.GetSubJsonTree("skill_unlock"));

    static string? EffectAt(JsonTree? techItem, int index) =>
        techItem?.GetSubJsonTree("buff_effect")?.GetKeys().ElementAtOrDefault(index - 1);
}
