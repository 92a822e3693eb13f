/*
 * Keeps a block of ground for each cell in view and an item for each thing that stands there, and
 * reuses them instead of building new ones. Both update methods first free what has left the view,
 * so that the same pass can take it from the stores again, and then walk the cells around centerX
 * and centerY. Those must be current, so FindCenter has to run before. The dictionaries hold what
 * is shown, the stacks what waits; an object moves between them only through the new and Free
 * methods.
 */
namespace Crownmere;

/// <remarks>
/// The blocks and items around the middle of the view. Each is named after its cell, so that others find it; those that are out of sight
/// wait far outside for their next cell.
/// </remarks>
public sealed partial class XMapScroller
{
    const string Parked = "cache";

    /// <summary>
    /// Parked objects are only moved here; they are neither switched off nor destroyed.
    /// </summary>
    static readonly Vector3 s_away = new(-10000, -10000, 0);

    /// <summary>What the blocks and each kind of item are made from; set by the layout.</summary>
    Template map_element = null!, castle_element = null!, res_element = null!, monster_element = null!, new_monster_element = null!,
        dartest_element = null!, wonder_element = null!, hold_element = null!, unionBase_element = null!, unionFlag_element = null!, // sic
        unionRes_element = null!, unknown_element = null!, mineWar_element = null!, mineWarRes_element = null!;

    readonly Dictionary<ulong, XMapBlock> m_blocks = [];
    readonly Dictionary<ulong, XMapItem> m_items = [];
    readonly Stack<XMapBlock> m_blocksCache = [];
    /// <summary>
    /// The key is the result of GetMapType, kept in item.store, and not the plain MAP_TP.
    /// </summary>
    readonly Dictionary<int, Stack<XMapItem>> m_itemsCache = [];

    /// <summary>The ground of a cell, while it is in view.</summary>
    public GameObject? BlockAt(int x, int y) => m_blocks.GetValueOrDefault(MapCells.Key(0, x, y))?.gameObject;

    /// <summary>What stands on a cell, while it is in view.</summary>
    public XMapItem? ItemAt(int x, int y) => m_items.GetValueOrDefault(MapCells.Key(0, x, y));

    /// <summary>
    /// Notes the offset, from which the next frame measures whether the map has moved far enough
    /// for another pass.
    /// </summary>
    public void UpdateMapTerrain()
    {
        m_mapLastUpdateTerrainPos = m_sc.Offset;
        foreach (var key in m_blocks.Keys.ToArray())
            if (!IsInView(key))
                FreeXmapBlock(key);
        var (world, kingdom) = (WorldMap, Kingdom);
        foreach (var (x, y) in CellsInView())
        {
            var key = MapCells.Key(0, x, y);
            if (!m_blocks.TryGetValue(key, out var block))
            {
                m_blocks[key] = block = newBlock();
                block.gameObject.Name = NameOf(key);
            }
            // Blocks that stayed in view are set too, because a new record hides the growth on
            // their cell and a lost one brings it back.
            block.SetData(kingdom, x, y, world.GetMapGridData(kingdom, x, y));
            block.ScaleFlag(SignScale);
            m_hasPlateNews |= block.FlagPlate is { IsActive: true };
        }
    }

    public void UpdateMapItems()
    {
        m_mapLastUpdateMapItemPos = m_sc.Offset;
        foreach (var key in m_items.Keys.ToArray())
            if (!IsInView(key))
                FreeXmapItem(key);
        var (world, kingdom) = (WorldMap, Kingdom);
        foreach (var (x, y) in CellsInView())
        {
            var (key, record) = (MapCells.Key(0, x, y), world.GetMapGridData(kingdom, x, y));
            GlobalManager.Guard(() => ShowItem(key, x, y, record), record);
        }
        // Set without a check, since items may have come, gone or changed their plates.
        m_hasPlateNews = true;
    }

    /// <summary>Which things share a store, besides those of one kind: mines and smelteries of the mine war look different.</summary>
    public static int GetMapType(MAP_TP tp, string id, string type) => (tp, id, type) switch
    {
        (MAP_TP.MAP_TP_EVENT_BUILDING, _, "35") => (int)EXTRA_MAP_TP.MINE_WAR_EVENT_BUILDING,
        (MAP_TP.RES, "13", _) => (int)EXTRA_MAP_TP.MINE_WAR_RES,
        _ => (int)tp,
    };

    /// <summary>
    /// Brings one cell in line with its record. Where a mine stood and the record is now null, tp
    /// becomes NULL, the mine is freed and nothing follows. While the type stays the same, the item
    /// is kept and only gets the new record.
    /// </summary>
    void ShowItem(ulong key, int x, int y, JsonTree? record)
    {
        var tp = record?.GetEnum<MAP_TP>("tp") ?? MAP_TP.NULL;
        if (m_items.TryGetValue(key, out var item) && item.type != tp)
        {
            FreeXmapItem(key);
            item = null;
        }
        if (tp == MAP_TP.NULL)
            return;
        if (item is null)
        {
            item = newItem(tp, record!);
            // A type without a template leaves no entry in m_items, so the next update tries it
            // again.
            if (item is null)
                return;
            m_items[key] = item;
            item.gameObject.Name = $"item_{x}_{y}";
            item.SetPos(x, y);
        }
        item.SetItem(record);
        foreach (var plate in item.Plates)
            plate.Scale(SignScale);
    }

    /// <summary>
    /// Takes a waiting block if one is still alive. Dead ones are dropped on the way, and a new one
    /// is built only when the stack is empty.
    /// </summary>
    XMapBlock newBlock()
    {
        while (m_blocksCache.TryPop(out var block))
            if (block.IsAlive())
                return block;
        return map_element.Build(gameObject).GetComponent<XMapBlock>()!;
    }

    XMapItem? newItem(MAP_TP tp, JsonTree record)
    {
        var store = GetMapType(tp, record.GetString("info.id"), record.GetString("info.type"));
        if (m_itemsCache.TryGetValue(store, out var cache))
            while (cache.TryPop(out var known))
                if (known.IsAlive())
                    return known;
        // Mines alone choose by store; both stores of event buildings are filled from the same
        // template.
        var template = tp switch
        {
            MAP_TP.CITY => castle_element,
            MAP_TP.HOLD => hold_element,
            MAP_TP.RES => store == (int)EXTRA_MAP_TP.MINE_WAR_RES ? mineWarRes_element : res_element,
            MAP_TP.NPC => monster_element,
            MAP_TP.BOSS => dartest_element,
            MAP_TP.WONDER => wonder_element,
            MAP_TP.GUILD_BASE => unionBase_element,
            MAP_TP.GUILD_FLAG => unionFlag_element,
            MAP_TP.GUIDE_RES => unionRes_element,
            MAP_TP.MONSTER_NEW => new_monster_element,
            MAP_TP.MAP_TP_EVENT_BUILDING => mineWar_element,
            MAP_TP.UNKNOWN => unknown_element,
            _ => null,
        };
        if (template is null)
        {
            GlobalManager.Log($"mapitem..................unknown{tp}");
            return null;
        }
        // Set only at building: a reused item comes from the store it was built for, so both
        // values still hold.
        var item = template.Build(gameObject).GetComponent<XMapItem>()!;
        (item.type, item.store) = (tp, store);
        return item;
    }

    /// <summary>
    /// The entry goes even if the block has been destroyed, but only a living block is stored. As
    /// this changes m_blocks, callers loop over a copy of the keys.
    /// </summary>
    void FreeXmapBlock(ulong key)
    {
        if (!m_blocks.Remove(key, out var block) || !block.IsAlive())
            return;
        (block.gameObject.Name, block.gameObject.LocalPosition) = (Parked, s_away);
        m_blocksCache.Push(block);
    }

    void FreeXmapItem(ulong key)
    {
        if (!m_items.Remove(key, out var item) || !item.IsAlive())
            return;
        (item.gameObject.Name, item.gameObject.LocalPosition) = (Parked, s_away);
        // Cleared before it is stored, so that it doesn't wait with the data of its old cell.
        item.ClearData();
        if (!m_itemsCache.TryGetValue(item.store, out var cache))
            m_itemsCache[item.store] = cache = [];
        cache.Push(item);
    }

    /// <summary>A bookmark has come, changed or gone.</summary>
    void UpdateMapFlag(XEvent e)
    {
        // Marks of other kingdoms are passed over. A cell out of view has no block here; its flag
        // is checked by SetData once it comes into view.
        if (e.ps.GetSubJsonTree("info") is { } mark && mark.GetInt("k") == Kingdom)
            BlockAt(mark.GetInt("x"), mark.GetInt("y"))?.GetComponent<XMapBlock>()!.CheckFlag();
        m_hasPlateNews = true;
    }

    /// <summary>All names and signs of what stands in view, with how much their things matter.</summary>
    IEnumerable<(MapPlate Plate, PlateRank Thing)> PlatesInView()
    {
        // Runs lazily over the live dictionaries, so no block or item may be taken or freed during
        // the enumeration.
        foreach (var item in m_items.Values)
            foreach (var plate in item.Plates)
                yield return (plate, item.Rank);
        foreach (var block in m_blocks.Values)
            if (block.FlagPlate is { } plate)
                yield return (plate, PlateRank.Flag);
    }

    /// <summary>
    /// Only places with an even sum of x and y are cells, so neighbouring rows are offset by one.
    /// Around (10, 10) with half sizes 2 and 1, row 9 gives x 9 and 11, row 10 gives 8, 10 and 12,
    /// and row 11 gives 9 and 11: seven cells. Negative places are cut off.
    /// </summary>
    IEnumerable<(int X, int Y)> CellsInView()
    {
        for (var y = Math.Max(0, centerY - realOneScreenMapHalfHeight); y <= centerY + realOneScreenMapHalfHeight; y++)
            for (var x = Math.Max(0, centerX - realOneScreenMapHalfWidth); x <= centerX + realOneScreenMapHalfWidth; x++)
                if (((x + y) & 1) == 0)
                    yield return (x, y);
    }

    /// <summary>
    /// Its limits include the edge just as CellsInView does. If they were narrower, cells at the
    /// edge would be freed and filled again in each update.
    /// </summary>
    bool IsInView(ulong key)
    {
        var (_, x, y) = MapCells.Place(key);
        return Math.Abs(x - centerX) <= realOneScreenMapHalfWidth && Math.Abs(y - centerY) <= realOneScreenMapHalfHeight;
    }

    static string NameOf(ulong key) => key.ToString();
}
