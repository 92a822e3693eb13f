/*
 * Maps screen names to actions that open those screens with sample arguments, for use through
 * ISamples. Screens joins a written list with entries made from s_upgrades and s_tables, and
 * nothing opens or changes until one of the actions runs. Actions that need a building in the city
 * get its place from Lend, which may first write a level 1 building into the player's properties.
 * OpenTable shows a table of levels without lending anything.
 */
namespace Crownmere;

/// <summary>The screens of buildings. A building that the city still lacks is lent to it, on the player's side only.</summary>
sealed class BuildingSamples : ISamples
{
    const string Plot = "63", Barracks = "41", Refuge = "7", Mushroom = "88";

    /// <summary>
    /// Kind of building to the place where Lend puts it. A kind that is passed to Lend has to stand
    /// here, because Lend reads the entry directly and throws without it. OpenTable is more lenient
    /// and falls back to "1".
    /// </summary>
    static readonly Dictionary<string, string> s_places = new()
    {
        ["B1"] = "1", ["B2"] = "2", ["B13"] = "3", ["B15"] = "6", ["B6"] = "61", ["B7"] = Barracks, ["B11"] = "64", ["B16"] = "25", ["B17"] = "65",
        ["B41"] = Mushroom,
    };

    /// <summary>
    /// Upgrade screen to the kind of building that it shows. Screens turns these pairs into OpenAt
    /// calls, so a kind added here needs its place in s_places too.
    /// </summary>
    static readonly Dictionary<string, string> s_upgrades = new()
    {
        ["CastleBuildingInfoUI"] = "B1", ["CastleWallBuildingInfoUI"] = "B2", ["WatchTowerBuildingInfoUI"] = "B13", ["FunctionBuildingInfoUI"] = "B15",
        ["ResourcesBuildingInfoUI"] = "B6", ["BarracksBuildingInfoUI"] = "B7", ["HouseBuildingInfoUI"] = "B11",
    };

    /// <summary>Kinds that have a table of levels of their own.</summary>
    static readonly string[] s_tables = ["B1", "B2", "B16", "B17", "B18", "B19", "B20", "B22", "B24", "B25", "B27", "B32", "B38", "B40"];

    static int Now => TimeMgr.instance.GetTimeStamp();

    /// <summary>
    /// ToDictionary throws on a repeated key, so a screen may come from just one of the three
    /// sources. The kinds in s_tables become names such as "B16BuildingDetailUI".
    /// </summary>
    public Dictionary<string, Action> Screens => new Dictionary<string, Action>
    {
        ["CityFunctionBuildingUI"] = static () => Open("CityFunctionBuildingUI", "buildType", "outward_resources_building", "build_idu", Plot),
        ["BuildBuildingInfoUI"] = static () => Open("BuildBuildingInfoUI", "build_name", "B6", "build_idu", Plot),
        ["BuildingUpgradeStarUI"] = static () => UIBuildingUpgradeStar.Show(40, "1", "B1", ""),
        ["TrainingSoldierUI"] = static () => OpenAt("TrainingSoldierUI", "B7"),
        ["SoldierUpgradeUI"] = static () => UISoldierUpgrade.Show("S1", "S2", Lend("B7")),
        ["SoldierDetailUI"] = static () => UISoldierDetail.Show("S1"),
        ["DeleteSoldierUI"] = static () => UIDeleteSoldier.Show("S1", 20, null),
        ["HospitalCureSoldierUI"] = static () => OpenAt("HospitalCureSoldierUI", "B17"),
        ["CastleBuildingMilitaryInfoUI"] = static () => OpenAt("CastleBuildingMilitaryInfoUI", "B1"),
        ["AltarSacrificeUI"] = static () => Open("AltarSacrificeUI", "build_idu", Lend("B16"), "data", JsonTree.Create("startTime", Now - 600, "endTime", Now + 3000)),
        ["MushroomBuildingInfoUI"] = static () => Open("MushroomBuildingInfoUI", "build_idu", Lend("B41"), "data", JsonTree.Create("reward_keys", Mushrooms())),
        ["CityDefenseWallUI"] = static () => OpenAt("CityDefenseWallUI", "B2"),
        ["CastleWallRepairUI"] = static () => OpenAt("CastleWallRepairUI", "B2"),
        ["CityWallStatisticsUI"] = static () => UICityWallStatistics.Show("B2", "9"),
        ["HeroGuardingCityUI"] = static () => UIHeroGuardingCity.Show(4),
        ["RefugeBuildingInfoUI"] = static () => Open("RefugeBuildingInfoUI", "build_idu", Refuge),
        ["SelectRefugeSoldierUI"] = static () => UISelectRefugeSoldier.Show("1", 15),
        ["BarracksBuildingDetailUI"] = static () => OpenTable("BarracksBuildingDetailUI", "B7"),
        ["ResourcesBuildingDetailUI"] = static () => OpenTable("ResourcesBuildingDetailUI", "B6"),
        ["WatchTowerDetailUI"] = static () => OpenTable("WatchTowerDetailUI", "B13"),
        ["AlchemyDetailUI"] = static () => UIAlchemyDetail.Show(1, JsonTree.Create("id", "STONE1", "end_time", Now + 500)),
    }
        .Concat(s_upgrades.Select(static pair => KeyValuePair.Create(pair.Key, () => OpenAt(pair.Key, pair.Value))))
        .Concat(s_tables.Select(static kind => KeyValuePair.Create(kind + "BuildingDetailUI", () => OpenTable(kind + "BuildingDetailUI", kind))))
        .ToDictionary();

    /// <summary>
    /// The arguments are names and values in turn, as JsonTree.Create takes them.
    /// </summary>
    static void Open(string screen, params ReadOnlySpan<object?> with) => UIMgr.instance.ShowUI(screen, JsonTree.Create(with));

    static void OpenAt(string screen, string kind) => Open(screen, "build_idu", Lend(kind));

    /// <summary>
    /// Kinds without a place get "1": B18 opens with place "1", while B16 opens with "25".
    /// </summary>
    static void OpenTable(string screen, string kind) => Open(screen, "build_id", kind, "build_lv", 4, "build_idu", s_places.GetValueOrDefault(kind, "1"));

    /// <summary>The place of the building.</summary>
    static string Lend(string kind)
    {
        var city = GlobalManager.main_actor.GetZemCityController();
        // A building that the city has wins, and then nothing is written.
        if (city.GetBuildIduByIdSortByLv(kind) is { Length: > 0 } own)
            return own;
        var place = s_places[kind];
        // For B7 this writes "maincity.building_list.41" with level 1. It has to happen before the
        // screen opens, since the screen is given just the place.
        GlobalManager.main_actor.GetPropController().UpdatePropertySet(new()
        {
            ["maincity.building_list." + place] = JsonTree.Create("build_idu", place, "build_id", kind, "build_lv", 1, "start_time", 0),
        });
        return place;
    }

    /// <summary>
    /// The first three keys of the table serve as rewards; the table must exist.
    /// </summary>
    static List<string> Mushrooms() => [.. ConfigManager.GetConfig("mushroom_house")!.GetKeysArray().Take(3)];
}
