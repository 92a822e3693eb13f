namespace Crownmere;

/// <remarks>Where cells lie: their places on the map's plane, whose y grows upwards, and back.</remarks>
public sealed partial class MapMgr
{
    /// <summary>The place of a cell's tile in the map's rows.</summary>
    public int GetMapTileDataIndex(int x, int y) => x + y * mapW;

    /// <summary>The column and row of a cell's tile.</summary>
    public void GetIsometricDisplayCoord(int x, int y, out int isoX, out int isoY) => (isoX, isoY) = ((x - (y & 1)) / 2, y);

    /// <summary>A cell's centre.</summary>
    public Vector2 MapItemWorldCoordToLocalPos(int x, int y) => new(x * tileWidth * .5f, -y * tileHeight * .5f);

    /// <summary>The cell whose diamond holds a point.</summary>
    public void LocalPosToMapItemCoord(Vector2 localPos, out int x, out int y)
    {
        // In steps along the edges of cells, to the lower right and to the lower left, each cell is a square.
        var (across, down) = (localPos.X / tileWidth, -localPos.Y / tileHeight);
        var (right, left) = ((int)MathF.Round(down + across), (int)MathF.Round(down - across));
        (x, y) = (right - left, right + left);
    }

    /// <summary>A cell's corners: left, bottom, right and top.</summary>
    public Vector2[] GetRhombusVector(int x, int y)
    {
        var center = MapItemWorldCoordToLocalPos(x, y);
        var right = new Vector2(tileWidth * .5f, 0);
        var top = new Vector2(0, tileHeight * .5f);
        return [center - right, center - top, center + right, center + top];
    }

    /// <summary>The number of the area in which the server tells of a cell. No two areas share one.</summary>
    public int GetServerAreaNo(int x, int y) => map_x == 0 || map_y == 0 ? 0 : x / map_x + y / map_y * (2 * mapW / map_x + 1);
}
