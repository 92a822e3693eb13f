namespace Crownmere;

/// <remarks>Looks up wonders and temples in the tables of the world's maps.</remarks>
public sealed partial class WorldController
{
    static readonly string[] s_wonderTables =
        ["tolvar_wonder_coordinate", "ancient_wonder_coordinate", "empire_wonder_coordinate", "mine_war_coordinate"];

    /// <summary>The wonders of the kingdom and who holds them.</summary>
    public List<JsonTree> WonderList { get; private set; } = [];

    public void SetWonderInfo(JsonTree data) => WonderList = [.. data.GetSubJsonTreeList("list")];

    public static JsonTree? GetWonderCfg(string wonder_id)
    {
        foreach (var table in s_wonderTables)
            if (ConfigManager.GetConfig(table, wonder_id) is { } wonder)
                return wonder;
        GlobalManager.LogError("error GetWonderCfg " + wonder_id);
        return null;
    }

    public static JsonTree? GetTempleBuff(JsonTree? temple_buff, string id) => (temple_buff ?? JsonTree.Empty).Values
        .OfType<JsonTree>().Select(row => row.GetSubJsonTree(id)).FirstOrDefault(buff => buff is not null);
}
