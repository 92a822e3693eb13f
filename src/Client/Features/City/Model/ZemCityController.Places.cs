namespace Crownmere;

/// <remarks>Where a new building can go, and which building the player should look at next.</remarks>
public sealed partial class ZemCityController
{
    /// <summary>What the player is led to: first the kinds that he may still build, in this order.</summary>
    static readonly string[] m_need_jump_build_ids =
        ["B1", "B2", "B3", "B4", "B5", "B6", "B7", "B8", "B9", "B10", "B11", "B13", "B17", "B18", "B19", "B20", "B24"];

    static readonly string[] m_need_jump_build_ids_Two = [.. m_need_jump_build_ids, "B16", "B25", "B27", "B32", "B38"];

    /// <summary>Costly kinds, which come after others of the same level.</summary>
    static readonly string[] m_need_diamond_build_ids = ["B16", "B25", "B27", "B32"];

    /// <summary>What kind of place a kind of building needs.</summary>
    public static string GetBuildType(string id) =>
        ConfigManager.GetConfig("building", id)?.Values.OfType<JsonTree>().FirstOrDefault()?.GetString("type") ?? "";

    /// <summary>The lowest building of a kind that can be raised now, and isn't being raised yet.</summary>
    public JsonTree? GetMinLvCanUpdateById(string build_id) => GetBuildListInfoById(build_id)
        .OrderBy(static building => building.GetInt("build_lv"))
        .FirstOrDefault(building => CanBuildBuilding(build_id, building.GetInt("build_lv") + 1)
            && !BuildingIsInQueue(building.GetString("build_idu")));

    /// <summary>The place of the first building of a kind that can be raised now and isn't being built; null when there is none.</summary>
    public string? GetCanUpgradeBuildIdu(string id) =>
        OfKind(id).FirstOrDefault(building =>
            CanBuildBuilding(id, building.Record.GetInt("build_lv") + 1) && !BuildingIsInQueue(building.Idu)).Idu;

    /// <summary>The place of a building of a kind, or a free place for one; empty when there is neither.</summary>
    /// <param name="newBuild">Only a free place will do.</param>
    public string FindBuild(string id, bool newBuild) =>
        !newBuild && GetBuildIduById(id) is { Length: > 0 } existing ? existing : FreePlace(id, castleLevel);

    /// <summary>Leads the player to a building of a kind or to a free place for one. When there is neither, he learns why.</summary>
    /// <param name="newBuild">Only a free place will do.</param>
    /// <param name="lead">Takes him there in another way.</param>
    public void LeadToKind(string id, bool newBuild, Action<string>? lead = null)
    {
        if (FindBuild(id, newBuild) is { Length: > 0 } place)
            (lead ?? LeadTo)(place);
        else if (!Features.CheckFeatureIsUnlock(id))
            Features.ShowUnlockTip(id, false);
        else
            UIMgr.instance.ShowMessage(Enumerable.Range(castleLevel + 1, LevelRules.LastLevel)
                .FirstOrDefault(level => FreePlace(id, level) != "") is > 0 and var needed
                ? Localization.Get("Maincity_259", Localization.Get(BuildingIdFindBuildingName(EnumBuildName.Castle)), needed)
                : "msg_no_empty");
    }

    /// <summary>A place where a new building can stand when the castle is so high; empty when there is none.</summary>
    string FreePlace(string id, int castle)
    {
        if (!IsOneMoreAllowed(id, castle))
            return "";
        var places = ConfigManager.GetTable("building_pos");
        var free = places.GetKeysArray()
            .Where(place => MayStandAt(id, place, castle)
                && Features.IsPassLevel(places.GetString($"{place}.dup_id"))
                && BuildingList?.ContainsKey(place) != true)
            .OrderBy(place => places.GetInt($"{place}.unlock_b1_lv"))
            .ThenBy(static place => int.Parse(place));
        return GetBuildingCfg(id, CityPlots.FirstLevel(id)) is { } row && CityPlots.Sites(row) is { Count: > 0 } sites
            ? sites.FirstOrDefault(free.Contains) ?? ""
            : free.FirstOrDefault() ?? "";
    }

    /// <summary>Whether a place is one for this kind of building, taken or not.</summary>
    public bool MayStandAt(string id, string place) => MayStandAt(id, place, castleLevel);

    static bool MayStandAt(string id, string place, int castle) =>
        CityPlots.Fits(place, ConfigManager.GetConfig("building_pos", place), GetBuildingCfg(id, CityPlots.FirstLevel(id)), castle);

    /// <summary>Whether a building has another level, which may still need something else.</summary>
    public bool CanGrow => AllBuildings.Any(static building =>
        GetBuildingCfg(building.Record.GetString("build_id"), building.Record.GetInt("build_lv") + 1) is not null);

    /// <summary>Whether something can be built or raised; leads the player there unless he only wants to know.</summary>
    public bool CheckCanBuildIdu(bool only_check)
    {
        var place = m_need_jump_build_ids.Select(id => FindBuild(id, true))
            .Concat(m_need_jump_build_ids.Select(GetCanUpgradeBuildIdu))
            .FirstOrDefault(static place => !string.IsNullOrEmpty(place));
        if (place is not null && !only_check)
            LeadTo(place);
        return place is not null;
    }

    /// <summary>Leads the player to the building that he should raise next: the lowest that he can, else the lowest of all.</summary>
    public void CheckCanUpgradeBuild()
    {
        var next = m_need_jump_build_ids_Two
            .Where(id => CheckBuilding(id) && Features.CheckFeatureIsUnlock(id))
            .Select(id => (Id: id, Ready: GetMinLvCanUpdateById(id), Lowest: GetBuildIduByIdASortByLv(id)!))
            .OrderBy(static kind => kind.Ready is null)
            .ThenBy(static kind => (kind.Ready ?? kind.Lowest).GetInt("build_lv"))
            .ThenBy(static kind => m_need_diamond_build_ids.Contains(kind.Id))
            .FirstOrDefault();
        if (next.Lowest is not null)
            LeadTo((next.Ready ?? next.Lowest).GetString("build_idu"));
    }

    /// <summary>Leads the player to the highest building of a kind and gives its place.</summary>
    public string FindBuildingById(string buildId)
    {
        var place = GetBuildIduByIdSortByLv(buildId);
        if (place != "")
            LeadTo(place);
        return place;
    }

    /// <summary>Brings a place into view and points at it.</summary>
    public static void LeadTo(string place) => CityLinks.MoveTo(place, () => ArrowManager.ShowArrowByBuildIds(place));
}
