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

    /// <summary>Takes down the flags that are in some states.</summary>
    /// <param name="flag_status">Their numbers, with commas between them.</param>
    public static void RemoveUnionFlag(string flag_status, UIEventCallback cb)
    {
        if (flag_status == "")
            UIMgr.instance.ShowMessage("word_sel_delete_flag");
        else
            Ask("GroupAction.removeGroupFlag",
                JsonTree.Create("flag_type", GlobalManager.SELF_IN_ANCIENT ? 1 : 2, "flag_status", flag_status), info => cb(info));
    }

    /// <summary>What was last heard of it.</summary>
    public JsonTree GetUnionBuildingData() => Player.GetSubJsonTree(BuildingView) ?? new();

    /// <summary>What was last heard of the alliance's buildings of one kind.</summary>
    public List<JsonTree> GetUnionBuildingByType(int type) => (MAP_TP)type switch
    {
        MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG =>
            GetUnionBuildingData().GetSubJsonTreeList("flag").FindAll(one => one.GetInt("mapTp") == type),
        MAP_TP.RES => GetUnionBuildingData().GetSubJsonTreeList("resources"),
        MAP_TP.GUIDE_RES => GetUnionBuildingData().GetSubJsonTreeList("groupOre"),
        _ => [],
    };

    /// <summary>What a building costs the alliance. The more flags it has, the less the next one may cost.</summary>
    public JsonTree getUnionBuildingRes(string id)
    {
        var row = GetUnionBuildingCfgById(id);
        return BuildingCosts.Of(row, WorldMap.GetCurAncientActivityState() == WorldController.CAAS.IN_ANCIENT,
            (float)Buffs.GetTotalBuffValue("10_u_build_res") + (IsFlag(row) ? GetFlagNumDiscount() : 0));
    }

    /// <summary>The row in the table "union_build" of a kind of building, and for mines of what they yield.</summary>
    public static string? GetUnionBuildingId(int tp, ResType resTp) => ConfigManager.GetTable("union_build")
        .FirstOrDefault(row =>
            row.Value is JsonTree building && building.GetInt("map_type") == tp && building.GetInt("p_type") == (int)resTp).Key;

    /// <summary>What a building is called; the flags that alliances plant in the ancient realm have a name of their own.</summary>
    public static string GetUnionBuildingName(string u_b_id) => ConfigManager.GetConfig("union_build", u_b_id) is not { } row ? ""
        : Localization.Get(GlobalManager.IS_ANCIENT && row.GetInt("map_type") == (int)MAP_TP.GUILD_FLAG
            ? "flag_expedition"
            : row.GetString("id_key"));

    /// <summary>What a building is called in English; allies of other languages may know it by that name.</summary>
    public static string GetUnionBuildingNameEn(string u_b_id) =>
        GetUnionBuildingCfgById(u_b_id) is { } row ? Localization.Get(row.GetString("id_key") + "_en") : "";

    public static JsonTree? GetUnionBuildingCfgById(string id) => ConfigManager.GetConfig("union_build", id);

    /// <summary>All kinds of buildings that stand as the same thing on the map.</summary>
    public static List<JsonTree> GetUnionBuildingCfg(int tP) =>
        [.. ConfigManager.GetTable("union_build").Values.OfType<JsonTree>()
            .Where(row => row.GetInt("map_type") == tP)];

    public static int GetUnionBuildingNumsByType(int tP) => GetUnionBuildingCfg(tP).Count;

    public static int GetUnionBuildingMaxHp(string id, bool isAncient) =>
        GetUnionBuildingCfgById(id)?.GetInt(isAncient ? "ancient_hp" : "build_hp", 1) ?? 1;

    static bool IsFlag(JsonTree? row) => row?.GetInt("map_type") == (int)MAP_TP.GUILD_FLAG;
}
