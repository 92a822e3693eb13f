namespace Crownmere;

/// <remarks>What the alliance builds on the world map.</remarks>
public sealed partial class ZemUnionController
{
    const string BuildingView = "groupBuildView";

    /// <summary>The alliance has a base, or its base is being built.</summary>
    public bool HasBase => WorldMap.IsBuildingGUILD_BASE || GetUnionBuildingByType((int)MAP_TP.GUILD_BASE).Count > 0;

    /// <summary>Asks what stands on the map.</summary>
    public void RequestUnionBuildingData(UIEventCallback cb) => Ask("GroupAction.groupBuildView", then: info =>
    {
        Player.SetSubJsonTree(BuildingView, info, false);
        cb(info);
    });

    /// <summary>What was last heard of it.</summary>
    public JsonTree GetUnionBuildingData() => Player.GetSubJsonTree(BuildingView) ?? new();

    /// <summary>The same of one kind.</summary>
    public List<JsonTree> GetUnionBuildingByType(int type) => (MAP_TP)type switch
    {
        MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG =>
            GetUnionBuildingData().GetSubJsonTreeList("flag").FindAll(one => one.GetInt("mapTp") == type),
        MAP_TP.RES => GetUnionBuildingData().GetSubJsonTreeList("resources"),
        MAP_TP.GUIDE_RES => GetUnionBuildingData().GetSubJsonTreeList("groupOre"),
        _ => [],
    };

    /// <summary>What a building costs the alliance.</summary>
    public JsonTree getUnionBuildingRes(string id)
    {
        var costs = ConfigManager.GetConfig("union_build", id)?.GetSubJsonTree("need_ures")?.Clone() ?? new();
        var saved = 1 + Buffs.GetTotalBuffValue("10_u_build_res");
        foreach (var good in costs.GetKeys())
            costs[good] = (int)MathF.Ceiling(costs.GetInt(good) / (float)saved);
        return costs;
    }

    /// <summary>The row in the table "union_build" of a kind of building, and for mines of what they yield.</summary>
    public static string? GetUnionBuildingId(int tp, ResType resTp) => (ConfigManager.GetConfig("union_build") ?? JsonTree.Empty)
        .FirstOrDefault(row => row.Value is JsonTree building && building.GetInt("map_type") == tp && building.GetInt("p_type") == (int)resTp).Key;

    /// <summary>What a building is called; the flags that alliances plant in the ancient realm have a name of their own.</summary>
    public static string GetUnionBuildingName(string u_b_id) => ConfigManager.GetConfig("union_build", u_b_id) is not { } row ? ""
        : Localization.Get(GlobalManager.IS_ANCIENT && row.GetInt("map_type") == (int)MAP_TP.GUILD_FLAG ? "flag_expedition" : row.GetString("id_key"));
}
