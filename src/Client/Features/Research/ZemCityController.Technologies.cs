namespace Crownmere;

/// <remarks>What is researched, and what can be. The table holds technologies by their types, and each one's levels from 0 on.</remarks>
public sealed partial class ZemCityController
{
    const string AllianceBattleType = "10";
    const string AllianceBattleTech = "UBT1";

    public JsonTree? techView => Player.GetSubJsonTree("techView.tech");

    static JsonTree Technologies => ConfigManager.GetTable("tolvar_technology");

    /// <summary>The level of a technology, counting the one that is being researched.</summary>
    public int TechLv(string tech_id) => Player.GetInt($"techView.tech.{tech_id}");

    public bool IsStudyTech(string tech_id) => FinishedLevel(tech_id) > 0;

    /// <summary>Whether a technology has another level, which may still need something else.</summary>
    public bool CanLearn => Technologies.Rows.Any(type => type.Row.Keys.Any(id => NextTechLevel(type.Id, id) is not null));

    /// <summary>How many technologies have a level.</summary>
    public int GetTechCountsByLv(int level) => (techView ?? JsonTree.Empty).GetKeysArray().Count(id => FinishedLevel(id) >= level);

    /// <summary>The building that researched last, as its place "build_idu" and its record "buildCfg".</summary>
    public JsonTree? FindInstitute() =>
        AllBuildings.FirstOrDefault(static building => building.Record.GetString("tech_id") != "") is ({ } idu, { } record)
            ? new() { ["build_idu"] = idu, ["buildCfg"] = record }
            : null;

    /// <summary>"tech_id", "tech_lv" and "end_time" of the research that goes on; null when there is none.</summary>
    public JsonTree? GetInstituteBuildingInfo() =>
        GetBuildById(EnumBuildName.Institute) is { } institute && institute.GetInt("end_time") > Now
            ? JsonTree.Create("end_time", institute.GetInt("end_time"), "tech_lv", institute.GetInt("tech_lv"),
                "tech_id", institute.GetString("tech_id"))
            : null;

    public bool TechOnUpgrade(string techID) => GetInstituteBuildingInfo()?.GetString("tech_id") == techID;

    /// <summary>Whether the rest of the research is free.</summary>
    public bool TechCanFree() =>
        GetInstituteBuildingInfo() is { } research && research.GetInt("end_time") - Now <= Lord.vip_free_time;

    /// <summary>Whether all that a level's row asks for is researched.</summary>
    public bool IsTechUnlock(JsonTree? techCfg)
    {
        var (all, oneOf) = (techCfg?.GetSubJsonTree("need_tech"), techCfg?.GetSubJsonTree("need_either_tech"));
        return all?.GetKeysArray().All(id => TechLv(id) >= all.GetInt(id)) != false
            && oneOf?.GetKeysArray().Any(id => TechLv(id) >= oneOf.GetInt(id)) != false;
    }

    public bool IsUnlockUnionBattleTech(out int up_need_buildlv)
    {
        up_need_buildlv = Technologies.GetInt($"{AllianceBattleType}.{AllianceBattleTech}.0.up_need_buildlv");
        return GetBuildById(EnumBuildName.Institute)?.GetInt("build_lv") >= up_need_buildlv;
    }

    /// <summary>The levels of a technology under its id, with its type as "tech_type"; empty for an unknown one.</summary>
    public static JsonTree FindInstituteTechData(string techId)
    {
        foreach (var (type, value) in Technologies)
            if ((value as JsonTree)?.GetSubJsonTree(techId) is { } levels)
                return new() { ["tech_type"] = type, [techId] = levels };
        return new();
    }

    /// <summary>The text key of a technology's name.</summary>
    public static string FindTechName(string techId) => FindInstituteTechData(techId).GetString($"{techId}.0.name_key");

    public static JsonTree? GetTechnologyCfgByType(string type) => Technologies.GetSubJsonTree(type);

    /// <summary>Whether the next level of a technology can be begun now.</summary>
    public bool CheckTechCanUpgrade(string type, string tech_id) =>
        GetInstituteBuildingInfo() is null
        && NextTechLevel(type, tech_id) is { } row
        && GetBuildById(EnumBuildName.Institute)?.GetInt("build_lv") >= row.GetInt("up_need_buildlv")
        && IsTechUnlock(row)
        && Has(row.GetSubJsonTree("need_res"), static _ => true, Lord.GetRes);

    public bool CheckTechTypeRed(string type) =>
        GetTechnologyCfgByType(type)?.GetKeysArray().Any(id => CheckTechCanUpgrade(type, id)) == true;

    /// <summary>Seconds of the next level that the player doesn't have for free; the largest number when there is no next level.</summary>
    public int GetTechUpgradeTime(string type, string tech_id) => NextTechLevel(type, tech_id) is { } row
        ? LevelRules.Seconds(row.GetInt("need_time"), Buffs.GetTotalBuffValue(BuffKeys.SPD_TECHNOLOGY)) - Lord.vip_free_time
        : int.MaxValue;

    int FinishedLevel(string id) => TechLv(id) - (TechOnUpgrade(id) ? 1 : 0);

    JsonTree? NextTechLevel(string type, string id) =>
        Technologies.GetSubJsonTree($"{type}.{id}.{TechLv(id) + 1}");
}
