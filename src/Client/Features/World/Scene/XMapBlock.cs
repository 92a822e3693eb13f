namespace Crownmere;

/// <summary>
/// The ground of one cell: what covers it, what grows there while nothing stands on it, the border of the territory, the flag of a
/// bookmark, and a cloud while the island is closed. Most cells need only the first two, so the others are made on first use.
/// </summary>
public sealed partial class XMapBlock : Component
{
    public const int BLOCK_HEIGHT = 128, BLOCK_WIDTH = 254;

    const int GroundLayer = 0, GrowthLayer = 1;

    int bgTileID = -1, resTileID = -1;
    (int X, int Y) m_pos;

    /// <summary>The parts of the layout; the meadow shows where the ground doesn't cover it.</summary>
    GroundSprite bg = null!, meadow = null!;

    Sprite res = null!;

    /// <summary>Shows a cell anew.</summary>
    /// <param name="k">The kingdom.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="itemInfo">What stands there, if anything.</param>
    public void SetData(int k, int x, int y, JsonTree? itemInfo)
    {
        SetPos(x, y);
        SetBlockTexture(x, y, itemInfo);
        SetTerritory(k, x, y);
    }

    public bool IsVisible(int minX, int maxX, int minY, int maxY) =>
        m_pos.X >= minX && m_pos.X <= maxX && m_pos.Y >= minY && m_pos.Y <= maxY;

    void SetPos(int x, int y)
    {
        var isNew = m_pos != (x, y);
        m_pos = (x, y);
        gameObject.LocalPosition = new(MapMgr.instance.MapItemWorldCoordToLocalPos(x, y), 0);
        if (isNew)
            res.Depth = MapDepths.Growth + y;
        SetCloud(x, y);
        CheckFlag();
    }

    void SetBlockTexture(int x, int y, JsonTree? itemInfo)
    {
        var ground = MapMgr.instance.GetTileID(GroundLayer, x, y);
        if (ground != bgTileID)
        {
            bgTileID = ground;
            meadow.gameObject.SetActive(!GroundArt.IsCovered(ground));
            bg.gameObject.SetActive(!GroundArt.IsMeadow(ground));
        }
        meadow.Show(GroundArt.Meadow, x, y);
        bg.Show($"{ground}", x, y);

        var growth = itemInfo is null ? MapMgr.instance.GetTileID(GrowthLayer, x, y) : 0;
        res.gameObject.SetActive(growth != 0);
        if (growth == 0 || growth == resTileID)
            return;
        resTileID = growth;
        res.SetSpriteNameAndAdjust($"{growth}");
        res.gameObject.LocalPosition = new(GrowthArt.CornerOf(growth), 0);
    }
}
