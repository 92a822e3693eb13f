namespace Crownmere;

/// <summary>A window onto the world map: a cell in its middle and the land around it, without what stands there.</summary>
public sealed class CellView : Component
{
    /// <summary>How far one sees. What grows further down reaches up into the picture.</summary>
    const int Aside = 3, Above = 3, Below = 3;

    readonly List<XMapBlock> m_blocks = [];
    Template m_block = null!;
    GameObject? m_ground;

    public void Show(int k, int x, int y)
    {
        m_ground ??= new("ground", gameObject) { Layer = gameObject.Layer };
        m_ground.LocalPosition = new(-MapMgr.instance.MapItemWorldCoordToLocalPos(x, y), 0);
        var cells = from dy in Enumerable.Range(-Above, Above + Below + 1)
                    from dx in Enumerable.Range(-Aside, 2 * Aside + 1)
                    where (dx + dy & 1) == 0
                    select (X: x + dx, Y: y + dy);
        foreach (var (i, cell) in cells.Index())
        {
            if (i == m_blocks.Count)
                m_blocks.Add(m_block.Build(m_ground).GetComponent<XMapBlock>()!);
            m_blocks[i].SetData(k, cell.X, cell.Y, WorldMap.GetMapGridData(k, cell.X, cell.Y));
        }
        // There is no room for what flags say.
        foreach (var block in m_blocks)
            block.gameObject.FindDeep("top")?.SetActive(false);
    }
}
