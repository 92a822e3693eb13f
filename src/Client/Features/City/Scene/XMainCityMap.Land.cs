namespace Crownmere;

/// <remarks>The land, in squares of which only those around the view exist.</remarks>
public sealed partial class XMainCityMap
{
    const int Columns = m_mapWidth / SceneBlock.BLOCK_WIDTH, Rows = m_mapHeight / SceneBlock.BLOCK_HEIGHT;

    /// <summary>Land that shows only below a building which stands near the edge and is brought up above a screen.</summary>
    const int RowsBelow = 1;

    /// <summary>The map may scroll so far before the squares are looked at again.</summary>
    const float ScrollStep = 5;

    const float MAP_OFFSET_X = Columns * 0.5f - 0.5f, MAP_OFFSET_Y = Rows * 0.5f - 0.5f;

    readonly List<SceneBlock> m_sceneBlocks = [];

    /// <summary>What a square is made from; set by the layout.</summary>
    Template sceneBlock = null!;

    Vector2 m_lastUpdateSceneMapPoint;

    /// <summary>The middle of a square, whose columns count from the left and rows from the top.</summary>
    public static Vector3 GridToLocalPos(int x, int y) =>
        new((x - MAP_OFFSET_X) * SceneBlock.BLOCK_WIDTH, (MAP_OFFSET_Y - y) * SceneBlock.BLOCK_HEIGHT, 0);

    public static void LocalPosToGrid(Vector2 localPos, out int x, out int y)
    {
        x = (int)MathF.Round(localPos.X / SceneBlock.BLOCK_WIDTH + MAP_OFFSET_X);
        y = (int)MathF.Round(MAP_OFFSET_Y - localPos.Y / SceneBlock.BLOCK_HEIGHT);
    }

    /// <summary>Lays squares around the view and takes up those that lie too far away.</summary>
    public void UpdateSceneMap()
    {
        m_lastUpdateSceneMapPoint = m_sc.Offset;
        var half = UIMgr.desktopFullSize / m_scale / 2;
        LocalPosToGrid(-m_sc.Offset + half with { X = -half.X }, out var minX, out var minY);
        LocalPosToGrid(-m_sc.Offset + half with { Y = -half.Y }, out var maxX, out var maxY);
        // One more on each side, so that its picture is there when it comes into view.
        (minX, minY) = (Math.Max(minX - 1, 0), Math.Max(minY - 1, 0));
        (maxX, maxY) = (Math.Min(maxX + 1, Columns - 1), Math.Min(maxY + 1, Rows - 1 + RowsBelow));

        var free = new Stack<SceneBlock>(m_sceneBlocks.Where(block => !block.IsVisible(minX, maxX, minY, maxY)));
        // Pictures are painted in the order in which they are asked for: those in the middle of the view first.
        LocalPosToGrid(-m_sc.Offset, out var middleX, out var middleY);
        foreach (var (x, y) in Enumerable.Range(minX, maxX - minX + 1)
            .SelectMany(x => Enumerable.Range(minY, maxY - minY + 1), static (x, y) => (x, y))
            .Where(cell => !m_sceneBlocks.Exists(block => block.x == cell.x && block.y == cell.y)).ToList()
            .OrderBy(cell => Math.Abs(cell.x - middleX) + Math.Abs(cell.y - middleY)))
            Show(free.TryPop(out var unused) ? unused : NewBlock(), x, y);
    }

    void LookAround()
    {
        var moved = Vector2.Abs(m_sc.Offset - m_lastUpdateSceneMapPoint);
        if (Math.Max(moved.X, moved.Y) > ScrollStep)
            UpdateSceneMap();
    }

    SceneBlock NewBlock()
    {
        var block = sceneBlock.Build(m_cityBgPanel).GetComponent<SceneBlock>()!;
        m_sceneBlocks.Add(block);
        return block;
    }

    static void Show(SceneBlock block, int x, int y)
    {
        block.SetPos(x, y);
        block.gameObject.Name = $"city{x}_{y}";
        block.GetComponent<PictureBox>()!.Texture = ResourceManager.LoadTexture($"texture/city/city_{x + Columns * y}");
    }
}
