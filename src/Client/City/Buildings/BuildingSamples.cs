namespace Crownmere;

/// <summary>The screens of buildings that every city has from the start, and of free places.</summary>
sealed class BuildingSamples : ISamples
{
    const string Castle = "1", Wall = "2", WatchTower = "3", Tavern = "6", Farm = "61", Plot = "63";

    public Dictionary<string, Action> Screens => new()
    {
        ["CastleBuildingInfoUI"] = static () => Open("CastleBuildingInfoUI", "B1", Castle),
        ["CastleWallBuildingInfoUI"] = static () => Open("CastleWallBuildingInfoUI", "B2", Wall),
        ["WatchTowerBuildingInfoUI"] = static () => Open("WatchTowerBuildingInfoUI", "B13", WatchTower),
        ["FunctionBuildingInfoUI"] = static () => Open("FunctionBuildingInfoUI", "B15", Tavern),
        ["ResourcesBuildingInfoUI"] = static () => Open("ResourcesBuildingInfoUI", "B6", Farm),
        ["BarracksBuildingInfoUI"] = static () => OpenOwn("BarracksBuildingInfoUI", "B7"),
        ["HouseBuildingInfoUI"] = static () => OpenOwn("HouseBuildingInfoUI", "B11"),
        ["CityFunctionBuildingUI"] = static () =>
            UIMgr.instance.ShowUI("CityFunctionBuildingUI", JsonTree.Create("buildType", "outward_resources_building", "build_idu", Plot)),
        ["BuildBuildingInfoUI"] = static () => UIMgr.instance.ShowUI("BuildBuildingInfoUI", JsonTree.Create("build_name", "B6", "build_idu", Plot)),
    };

    static void Open(string screen, string id, string place) =>
        UIMgr.instance.ShowUI(screen, JsonTree.Create("build_id", id, "build_lv", 1, "build_idu", place));

    /// <summary>A new city lacks the building; there the farm stands in.</summary>
    static void OpenOwn(string screen, string id)
    {
        var place = GlobalManager.main_actor.GetZemCityController().GetBuildIduByIdSortByLv(id);
        if (place == "")
            Open(screen, "B6", Farm);
        else
            Open(screen, id, place);
    }
}
