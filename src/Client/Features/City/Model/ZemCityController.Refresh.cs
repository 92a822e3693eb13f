namespace Crownmere;

/// <remarks>
/// Taking over the city from the server. The server names the level that a build will reach; the player sees the level before it
/// until the build is done, and likewise until he has seen the tip of a new star.
/// </remarks>
public sealed partial class ZemCityController
{
    /// <summary>Digests of the parts that the last refresh brought; the server leaves out what hasn't changed.</summary>
    string m_md5City = "", m_md5SoliderList = "", m_md5GroupeHelp = ""; // sic

    /// <summary>Fetches the whole city anew, as after a move to another kingdom.</summary>
    public void GetMainCity()
    {
        var request = m_md5City == "" ? new()
            : JsonTree.Create("md5_city", m_md5City, "md5_soldier", m_md5SoliderList, "md5_help", m_md5GroupeHelp);
        Ask("ZovozirAction.getMainCity", request, info =>
        {
            if (Take(info, "md5_city", ref m_md5City, "city_info") is { } city)
            {
                SetMainCityData(city);
                HoldLevelsBack();
            }
            if (Take(info, "md5_soldier", ref m_md5SoliderList, "soldier_list") is { } soldiers)
                SetSoliderList(soldiers);
            if (Take(info, "md5_help", ref m_md5GroupeHelp, "group_help") is { } help)
                Set("checkGroupHelp", help);
            Set("actAuthority", info.GetObject("actAuthority"));
        });
    }

    public void SetMainCityData(JsonTree data) => Set("maincity", data);

    public void SetSoliderList(JsonTree data) => Set("soldier_list", data); // sic

    /// <summary>Adds a building from a reply to a set of changes.</summary>
    /// <param name="need_reduce_lv">The build has only begun.</param>
    public static void UpdateBuildingInfo(JsonTree changes, JsonTree? building, bool need_reduce_lv)
    {
        if (building is null || building.GetInt("build_idu") <= 0)
            return;
        var place = Place(building.GetString("build_idu"));
        foreach (var (name, value) in building)
            changes[$"{place}.{name}"] = value;

        var level = building.GetInt("build_lv");
        var isNewStar = LevelRules.IsStar(level) && level != CityPlots.FirstLevel(building.GetString("build_id"));
        if (isNewStar)
            changes[$"{place}.tips"] = level;
        if (level >= 1)
            changes[$"{place}.build_lv"] = need_reduce_lv || isNewStar ? level - 1 : level;
    }

    /// <summary>The player has seen the tip of a building's new star.</summary>
    public void DelBuildingTips(string build_idu, Action? cb) =>
        Ask("BuildingAction.delBuildingTips", JsonTree.Create("build_idu", build_idu), _ =>
        {
            var place = Place(build_idu);
            // An impatient player may have asked twice.
            if (Player.GetInt($"{place}.tips") > 0)
                Player.UpdatePropertySet(new() { [$"{place}.tips"] = 0, [$"{place}.build_lv"] = GetBuildLvByIdu(build_idu) + 1 });
            cb?.Invoke();
        });

    static JsonTree? Take(JsonTree info, string digest, ref string known, string part)
    {
        var isNew = known == "" || info.GetString(digest) != known;
        known = info.GetString(digest);
        return isNew ? info.GetSubJsonTree(part) : null;
    }

    /// <summary>Runs once for each copy of the city that came from the server, or levels would sink with every call.</summary>
    void HoldLevelsBack()
    {
        var changes = new JsonTree();
        foreach (var (idu, building) in AllBuildings)
        {
            var queue = TryGetBuildOnUpgradeQueenData(idu);
            if (queue is not null || building.GetInt("tips") > 0)
                changes[$"{Place(idu)}.build_lv"] = building.GetInt("build_lv") - 1;
            if (queue is not null)
                SetTiemrFreeBuilding(idu, queue.GetInt("time"));
        }
        Player.UpdatePropertySet(changes);
    }
}
