namespace Crownmere;

/// <remarks>Looks up wonders and temples in the tables of the world's maps.</remarks>
public sealed partial class WorldController
{
    static readonly string[] s_wonderTables =
        ["tolvar_wonder_coordinate", "ancient_wonder_coordinate", "empire_wonder_coordinate", "mine_war_coordinate"];

    /// <summary>The islands up to this one are never closed to each other.</summary>
    const int LastOpenIsland = 6;

    /// <summary>The wonders of the kingdom and who holds them.</summary>
    public List<JsonTree> WonderList { get; private set; } = [];

    /// <summary>Asks who holds what in the kingdom that the player looks at, and whether lords vote there.</summary>
    public void ReqKingdomWonderInfo()
    {
        // A vote on the other side of the realm's border is none here.
        if (Player.GetBool("wonderVote.inAncient") != GlobalManager.SELF_IN_ANCIENT)
            UpdateVotingEntry(new());
        var k = Player.GetInt("k");
        Ask("WorldwarAction.wonderListView", JsonTree.Create("k", k), data =>
        {
            // He may have gone on to another kingdom meanwhile.
            if (k != Player.GetInt("k"))
                return;
            SetWonderInfo(data);
            UpdateVotingEntry(data);
        });
    }

    public void SetWonderInfo(JsonTree data)
    {
        WonderList = [.. data.GetSubJsonTreeList("list")];
        closeIsland.Clear();
        ResetIsland();
    }

    /// <summary>Opens and closes the bridges as the list of wonders says. Nobody can reach the island behind a closed one.</summary>
    public void ResetIsland()
    {
        Dijkstra.InitMap(MapMgr.PathPosNum);
        // The list may still be that of the map which the player has just left.
        var here = GetWonderCoordinateByMapId();
        foreach (var wonder in WonderList)
        {
            var (id, isOpen) = (wonder.GetString("wonderId"), wonder.GetInt("status") == 1);
            if (here?.GetSubJsonTree(id) is not { } row || !IsCheckPoint(row))
                continue;
            ChangeCheckPoint(wonder.GetInt("wonderId"), wonder.GetString("gid"), isOpen);
            var (outer, inner) = (row.GetInt("belong.0"), row.GetInt("belong.1"));
            if (!isOpen && !closeIsland.Contains(inner) && (outer > LastOpenIsland || inner > LastOpenIsland))
                closeIsland.Add(inner);
        }
    }

    /// <summary>Opens or closes the way to the vote on the main screen.</summary>
    void UpdateVotingEntry(JsonTree data)
    {
        var end = data.GetInt("vote_end_time");
        if (IsAbroad || end == Player.GetInt("wonderVote.end_time"))
            return;
        Player.UpdatePropertySet(new()
        {
            ["wonderVote.end_time"] = end, ["wonderVote.inAncient"] = GlobalManager.SELF_IN_ANCIENT,
            ["wonderVote.vote_list"] = data.GetSubJsonTree("vote_list") ?? new(),
        });
    }

    public static JsonTree? GetWonderCfg(string wonder_id)
    {
        foreach (var table in s_wonderTables)
            if (ConfigManager.GetConfig(table, wonder_id) is { } wonder)
                return wonder;
        GlobalManager.LogError("error GetWonderCfg " + wonder_id);
        return null;
    }

    /// <summary>The table of the wonders, check points and other fixed buildings of the map that is shown.</summary>
    public static JsonTree? GetWonderCoordinateByMapId()
    {
        var table = GlobalManager.IS_ANCIENT ? "ancient_wonder_coordinate"
            : GlobalManager.is_mine_war_map ? "mine_war_coordinate"
            : GlobalManager.is_empire_map ? "empire_wonder_coordinate"
            : "tolvar_wonder_coordinate";
        var wonders = ConfigManager.GetConfig(table);
        if (wonders is null)
            GlobalManager.LogError($"map_id {GlobalManager.MAP_ID} not has wonder_coordinate cfg");
        return wonders;
    }

    /// <summary>The table of the best veins of the map that is shown. The empire has none.</summary>
    public static JsonTree? GetMapCoordinateCfgByMapId() => GlobalManager.IS_ANCIENT ? ConfigManager.GetConfig("ancient_map_coordinate")
        : GlobalManager.is_empire_map ? null : ConfigManager.GetConfig("map_coordinate");

    /// <summary>The title that goes with a wonder, of whatever map it is.</summary>
    public static JsonTree? GetWonderTitleCfg(string wonder_id) =>
        FindTitle(wonder_id, "tolvar_kingdom_title", "ancient_title", "empire_wonder_title");

    /// <summary>The title that goes with a wonder of the map that is shown.</summary>
    public static JsonTree? GetWonderTitleCfgByMapId(string wonder_id) => FindTitle(wonder_id,
        GlobalManager.IS_ANCIENT ? "ancient_title" : GlobalManager.is_empire_map ? "empire_wonder_title" : "tolvar_kingdom_title");

    static JsonTree? FindTitle(string id, params string[] tables)
    {
        var title = tables.Select(table => ConfigManager.GetConfig(table, id)).FirstOrDefault(static row => row is not null);
        // Bridges and some temples bring nothing to those who hold them.
        if (title is null && GetWonderCfg(id) is null)
            GlobalManager.LogError("error GetTitleCfg " + id);
        return title;
    }

    internal static void ReportUnknownWonder(string id)
    {
        GlobalManager.LogError($"error kkk {Lord.k} , {Player.GetInt("k")}");
        GlobalManager.LogError("error WonderCfg is null " + id);
    }

    public static JsonTree? GetTempleBuff(JsonTree? temple_buff, string id) => (temple_buff ?? JsonTree.Empty).Values
        .OfType<JsonTree>().Select(row => row.GetSubJsonTree(id)).FirstOrDefault(buff => buff is not null);
}
