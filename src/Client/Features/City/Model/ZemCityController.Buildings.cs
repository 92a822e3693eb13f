namespace Crownmere;

/// <remarks>Which buildings there are, and how high. A building is named by its place, a number written as text ("idu").</remarks>
public sealed partial class ZemCityController
{
    public JsonTree? BuildingList => Player.GetSubJsonTree(Buildings);

    public int castleLevel => Player.GetInt($"{Buildings}.{CastlePlace}.build_lv");

    /// <summary>How many soldiers and heroes the castle lets march together.</summary>
    public int maxArmySize => CastleRow.GetInt("effect.soldier_limit");

    public int maxHeroSize => CastleRow.GetInt("effect.hero_limit");

    internal JsonTree CastleRow => GetBuildingCfg(EnumBuildName.Castle, castleLevel) ?? JsonTree.Empty;

    IEnumerable<(string Idu, JsonTree Record)> AllBuildings => (BuildingList ?? JsonTree.Empty).Rows;

    /// <summary>The record of a building; an empty one when the place is free.</summary>
    public JsonTree? CurBuildingData(string build_idu) =>
        BuildingList?.ContainsKey(build_idu) == true ? BuildingList.GetSubJsonTree(build_idu) : new();

    /// <summary>The record of a building; null when the place is free.</summary>
    public JsonTree? GetBuildByIdu(string build_idu)
    {
        if (string.IsNullOrEmpty(build_idu))
        {
            GlobalManager.LogError("Build Idu Is Null Or Empty");
            return null;
        }
        return BuildingList?.GetSubJsonTree(build_idu) is { Count: > 0 } building ? building : null;
    }

    /// <summary>The records of all buildings of a kind, each with its place.</summary>
    public List<JsonTree> GetBuildListInfoById(string build_id)
    {
        List<JsonTree> buildings = [];
        foreach (var (idu, building) in OfKind(build_id))
        {
            if (building.GetString("build_idu") == "")
                building["build_idu"] = idu;
            buildings.Add(building);
        }
        return buildings;
    }

    /// <summary>How many buildings of a kind have a level; the kind "build" stands for all.</summary>
    public int GetBuildNumOfLv(string id, int lv) => OfLevel(id, lv).Count();

    public int GetBuildCount(string buildID) => OfKind(buildID).Count();

    public bool CheckBuilding(string build_id) => OfKind(build_id).Any();

    /// <summary>The place of the first building of a kind; empty when there is none.</summary>
    public string GetBuildIduById(string build_id) => OfKind(build_id).FirstOrDefault().Idu ?? "";

    public JsonTree? GetBuildById(string build_id) => OfKind(build_id).FirstOrDefault().Record;

    /// <summary>The place of the highest building of a kind.</summary>
    public string GetBuildIduByIdSortByLv(string buildingID) =>
        OfKind(buildingID).OrderByDescending(static building => building.Record.GetInt("build_lv")).FirstOrDefault().Idu ?? "";

    /// <summary>The lowest building of a kind, told by "build_id", "build_idu" and "build_lv".</summary>
    public JsonTree? GetBuildIduByIdASortByLv(string buildingID) =>
        OfKind(buildingID).OrderBy(static building => building.Record.GetInt("build_lv")).FirstOrDefault() is ({ } idu, { } lowest)
            ? JsonTree.Create("build_id", buildingID, "idu", idu, "build_lv", lowest.GetInt("build_lv"), "build_idu", idu)
            : null;

    /// <summary>The level of the first building of a kind, and 1 for one that the city lacks.</summary>
    public int GetBuildLv(string build_id) => GetBuildById(build_id)?.GetInt("build_lv") ?? 1;

    /// <summary>The level of the first building of a kind, for callers who need the building: -1 when it is missing.</summary>
    public int GetBuildLvWithBuilding(string build_id)
    {
        if (GetBuildById(build_id) is { } building)
            return building.GetInt("build_lv");
        GlobalManager.LogError($"build_id:{build_id} is not exit");
        return -1;
    }

    public int GetBuildLvByIdu(string build_idu) => BuildingList?.GetSubJsonTree(build_idu)?.GetInt("build_lv") ?? 1;

    /// <summary>The place of the first barracks; empty when there is none.</summary>
    public string GetBarrackBuildIdu() => AllBuildings.FirstOrDefault(static building => building.Record.GetString("build_id")
        is EnumBuildName.Camp_infantry or EnumBuildName.Camp_archer or EnumBuildName.Camp_cavalry or EnumBuildName.Camp_magic).Idu ?? "";

    /// <summary>The table's row for a kind of building at a level.</summary>
    public static JsonTree? GetBuildingCfg(string build_id, int lv) =>
        ConfigManager.GetConfig("building", build_id)?.GetSubJsonTree(lv.ToString());

    /// <summary>The row for a kind of building as high as the city has it; the row of level 0 when it has none.</summary>
    public JsonTree? GetCurBuildingCfg(string build_id) => GetBuildingCfg(build_id, GetBuildById(build_id)?.GetInt("build_lv") ?? 0);

    /// <summary>What all buildings of a kind yield together in an hour.</summary>
    public int GetSameBuildingInfo(string build_id) =>
        OfKind(build_id).Sum(building => GetBuildingCfg(build_id, building.Record.GetInt("build_lv"))?.GetInt("effect_show.p_speed") ?? 0);

    public static string BuildingIdFindBuildingName(string build_id) => "build_name_" + build_id;

    IEnumerable<(string Idu, JsonTree Record)> OfLevel(string id, int lv) =>
        AllBuildings.Where(building => building.Record.GetInt("build_lv") >= lv
            && building.Record.GetString("build_id") is { Length: > 0 } kind && (id == "build" || id == kind));

    IEnumerable<(string Idu, JsonTree Record)> OfKind(string kind) =>
        AllBuildings.Where(building => building.Record.GetString("build_id") == kind);
}
