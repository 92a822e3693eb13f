namespace Crownmere;

/// <remarks>What of the map is in view: its limits, the zoom, and going to a place.</remarks>
public sealed partial class XMapScroller
{
    /// <summary>The scale with which the map begins.</summary>
    public const float Usual = 0.7f;

    /// <summary>The scales between which the player steps back and comes near.</summary>
    const float Farthest = 0.6f, Nearest = 1.5f;

    /// <summary>Up to this scale nobody sees that pictures are stretched.</summary>
    const float UnseenZoom = 1.1f;

    /// <summary>Cells beyond the edge of the view, so that nothing appears under the player's eyes.</summary>
    const int Margin = 2;

    int realOneScreenMapHalfWidth, realOneScreenMapHalfHeight;
    int mapPanelCoordinateMinX, mapPanelCoordinateMaxX, mapPanelCoordinateMinY, mapPanelCoordinateMaxY;
    float m_scale = Usual;

    /// <summary>Names and bars keep their size while the land shrinks.</summary>
    float SignScale => Math.Clamp(1 / m_scale, 1, 1 / Farthest);

    /// <summary>Works out how many cells are in view, and how far the map may be moved.</summary>
    public void CalculateScrollRegion()
    {
        var (screen, map) = (UIMgr.desktopFullSize, MapMgr.instance);
        map.InitMapData(MapMgr.enMapType.Pux);
        realOneScreenMapHalfWidth = Cells(screen.X, XMapBlock.BLOCK_WIDTH / 2);
        realOneScreenMapHalfHeight = Cells(screen.Y, XMapBlock.BLOCK_HEIGHT / 2);
        var (halfWidth, halfHeight) = ((int)(screen.X / m_scale) / 2, (int)(screen.Y / m_scale) / 2);
        (mapPanelCoordinateMinX, mapPanelCoordinateMaxX) = (halfWidth - map.mapW * map.tileWidth, -halfWidth);
        mapPanelCoordinateMinY = halfHeight;
        mapPanelCoordinateMaxY = map.mapH * map.tileHeight / 2 - halfHeight;

        int Cells(float size, int cell) => (int)MathF.Round(MathF.Ceiling(size / cell * .5f) / m_scale) + Margin;
    }

    /// <summary>Zooms, and keeps the land under a point of the screen where it is.</summary>
    public void Scale(float scaleFactor, Vector2 center)
    {
        if (scaleFactor == m_scale || UIMgr.instance.IsUIActive("ScreenMaskUI"))
            return;
        var place = gameObject.Parent!.Parent!.ToLocal(GlobalManager.uiCamera.ScreenToWorld(new(center, 0)));
        ZoomAt(scaleFactor, new(place.X, place.Y));
    }

    /// <param name="scaleFactor">The new scale.</param>
    /// <param name="place">From the middle of the view.</param>
    void ZoomAt(float scaleFactor, Vector2 place)
    {
        var offset = m_sc.Offset - place * (1 / m_scale - 1 / scaleFactor);
        m_scale = scaleFactor;
        gameObject.Parent!.LocalScale = new(scaleFactor, scaleFactor, 1);
        // One step is enough, as in the city: between them pictures only shrink.
        gameObject.GetComponent<Panel>()!.Fineness = scaleFactor > UnseenZoom ? Nearest : 1;
        CalculateScrollRegion();
        m_sc.Offset = offset;
        FindCenter();
        UpdateUI();
    }

    /// <summary>Zooms around the middle of the screen, also further than the player's fingers can.</summary>
    public void ScaleTo(float value)
    {
        var zoom = gameObject.Parent!.GetComponent<XTouchScale>()!;
        (zoom.minScale, zoom.maxScale) = (Math.Min(value, Farthest), Math.Max(value, Nearest));
        ZoomAt(value, Vector2.Zero);
    }

    /// <summary>Puts the map itself at a place, as near as its limits allow.</summary>
    public void SetMapCenterMoveTo(float x, float y, bool updateMapImmediately)
    {
        m_sc.Stop();
        m_sc.Offset = new(x, y);
        FindCenter();
        if (updateMapImmediately)
            UpdateUI();
    }

    /// <summary>Lets the map follow a finger.</summary>
    public void Press(bool down) => m_sc.Press(down);

    public void Drag(Vector2 by) => m_sc.Drag(by / m_scale);

    public Vector2 ClampScrollPosition(Vector2 pos) => new(
        Math.Clamp(pos.X, mapPanelCoordinateMinX, Math.Max(mapPanelCoordinateMinX, mapPanelCoordinateMaxX)),
        Math.Clamp(pos.Y, mapPanelCoordinateMinY, Math.Max(mapPanelCoordinateMinY, mapPanelCoordinateMaxY)));
}
