namespace Crownmere;

/// <remarks>The pictures of land and buildings. Their names are their numbers.</remarks>
public sealed partial class MapMgr
{
    const int Ground = 0;

    /// <summary>The picture of a cell's ground (layer 0) or of what grows there (1), or 0. Beyond the map the border goes on.</summary>
    public int GetTileID(int layerIdx, int x, int y)
    {
        var land = Land;
        GetIsometricDisplayCoord(x, y, out var column, out var row);
        var isInside = column >= 0 && column < mapW && row >= 0 && row < mapH;
        var id = layerIdx == Ground
            ? isInside ? land.GroundAt(GetMapTileDataIndex(column, row)) : new GroundTile(Cover.Boundary).Id
            : isInside ? land.GrowthAt(GetMapTileDataIndex(column, row)) : 0;
        return id == 0 ? 0 : id + Offset;
    }

    /// <summary>A number that belongs to a cell's ground. There is one, "type", see <see cref="EnumKingdom"/>.</summary>
    public int GetTileProperty(int x, int y, string propertyName) => propertyName == "type" ? Land.Type(x, y) : 0;

    /// <summary>The picture of something that stands on the map.</summary>
    /// <param name="buildType">A <see cref="MAP_TP"/>.</param>
    /// <param name="id">Which one of them, such as a <see cref="ResType"/> or the size of a castle.</param>
    /// <param name="lv">The mines of the mine war look different at each level.</param>
    public int GetTileIdByBuildType(int buildType, int id, int lv)
    {
        InitMapData(enMapType.Pux);
        var step = GlobalManager.is_mine_war_map && buildType == (int)MAP_TP.RES && id == (int)ResType.MINE_SPAR ? lv - 1 : 0;
        var tile = buildTypeDic.GetValueOrDefault($"{buildType}_{id}");
        return tile + (tile > 0 ? step : 0) + Offset;
    }

    static int Offset => GlobalManager.IS_NEW_MAP || Plan != LandPlan.Old ? 0 : offsetId;
}
