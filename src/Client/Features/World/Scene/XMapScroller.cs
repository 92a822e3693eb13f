namespace Crownmere;

/// <summary>
/// The world map under the player's finger. Around the middle of the view it keeps a block of ground for each cell and an item for each
/// thing that stands there, takes them up again where they go out of sight, and asks the server what stands further on.
/// </summary>
public sealed partial class XMapScroller : XUIBehaviour
{
    /// <summary>The map may move so far before the ground is looked at again.</summary>
    const float TerrainStepX = XMapBlock.BLOCK_WIDTH / 2 + 1, TerrainStepY = XMapBlock.BLOCK_HEIGHT / 2;

    /// <summary>The map may move so far before what stands on it is looked at again.</summary>
    const float ItemStep = 220;

    MapScroll m_sc = null!;
    Vector2 m_mapLastUpdateTerrainPos, m_mapLastUpdateMapItemPos, m_mapLastRequestPos;
    Label? m_curPosLbl;
    int m_centerX, m_centerY;
    bool m_hasCellNews, m_hasPlateNews;
    MapPlates? m_plates;

    /// <summary>The cell in the middle of the view.</summary>
    public int centerX => m_centerX;

    public int centerY => m_centerY;

    static int Kingdom => GlobalManager.main_actor.GetZemPropController().k;

    /// <summary>Called once, when the player's data are there.</summary>
    public void Init()
    {
        StartSmartUpdate();
        m_sc = gameObject.GetOrAdd<MapScroll>();
        m_sc.Clamp = ClampScrollPosition;
        var zoom = gameObject.Parent!.GetComponent<XTouchScale>()!;
        (zoom.minScale, zoom.maxScale, zoom.isUseMouseWheel) = (Farthest, Nearest, true);
        zoom.CurScale(m_scale);
        gameObject.Parent!.LocalScale = new(m_scale, m_scale, 1);
        zoom.SetCb(new(this, to => Scale(to.GetFloat("scale"), (Vector2)to["center"]!)));
        CalculateScrollRegion();
        PlayerEvents.SetEventListener(CommonEventName.UpdateMapUnionFlag, this, UpdateMapFlag);
    }

    public override void OnRenderFrameUpdate()
    {
        var place = m_sc.Offset;
        var hasMoved = IsFurther(m_mapLastUpdateTerrainPos, TerrainStepX, TerrainStepY);
        // A cell that can't be shown fails once, not in every frame.
        (var hasCellNews, m_hasCellNews) = (m_hasCellNews, false);
        if (hasMoved || hasCellNews)
        {
            FindCenter();
            UpdateMapTerrain();
        }
        if (hasMoved || m_hasMarchNews || m_hasLateMarch)
            UpdateMarchLineClip();
        if (hasCellNews || IsFurther(m_mapLastUpdateMapItemPos, ItemStep, ItemStep))
            UpdateMapItems();
        UpdatePlates();
        if (AreaAt(place) == AreaAt(m_mapLastRequestPos))
            return;
        m_mapLastRequestPos = place;
        WorldMap.ReqMapGridData(Kingdom, centerX, centerY, false);
        TellPlace();
    }

    /// <summary>Shows the cells anew in the next frame, for the world has told of some. Much may happen at once.</summary>
    public void UpdateCells() => m_hasCellNews = true;

    public override void SmartUpdate()
    {
        UpdateCurPositionLabel();
        if (m_build is not null)
            SetUnionBuildingPos(centerX, centerY);
    }

    /// <summary>Looks at everything anew, and asks the server what stands here.</summary>
    public void UpdateUI()
    {
        m_mapLastRequestPos = m_sc.Offset;
        TellPlace();
        WorldMap.ReqMapGridData(Kingdom, centerX, centerY, !UIWorldMap.isCastleShow);
        UpdateMapTerrain();
        UpdateMapItems();
        UpdateMarchLineClip();
    }

    /// <summary>Takes up all blocks and items, for the next time.</summary>
    public void Clear()
    {
        foreach (var key in m_blocks.Keys.ToArray())
            FreeXmapBlock(key);
        foreach (var key in m_items.Keys.ToArray())
            FreeXmapItem(key);
        m_marches.FreeAllLine();
    }

    void UpdatePlates()
    {
        m_plates ??= new(gameObject);
        (var hasNews, m_hasPlateNews) = (m_hasPlateNews, false);
        if (hasNews)
            m_plates.Settle(PlatesInView());
        m_plates.Watch(m_marches, hasNews);
    }

    void UpdateCurPositionLabel()
    {
        m_curPosLbl ??= gameObject.Parent!.Parent!.FindDeep("curPos")?.FindComponent<Label>();
        FindCenter();
        m_curPosLbl?.SetText($"X:{centerX} Y:{centerY}");
        UIWorldMap.CurPos = new(centerX, centerY);
    }

    bool IsFurther(Vector2 from, float x, float y)
    {
        var moved = Vector2.Abs(m_sc.Offset - from);
        return moved.X > x || moved.Y > y;
    }

    void TellPlace() =>
        PlayerEvents.FireEvent(CommonEventName.WorldMapScrolleBig, JsonTree.Create("curPosX", centerX, "curPosY", centerY));

    void FindCenter() => MapMgr.instance.LocalPosToMapItemCoord(-m_sc.Offset, out m_centerX, out m_centerY);

    static int AreaAt(Vector2 place)
    {
        MapMgr.instance.LocalPosToMapItemCoord(-place, out var x, out var y);
        return MapMgr.instance.GetServerAreaNo(x, y);
    }
}
