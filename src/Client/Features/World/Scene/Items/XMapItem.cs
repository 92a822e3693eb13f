namespace Crownmere;

/// <summary>
/// What stands on a cell of the world map. The map puts it there, hands it the cell's record whenever something may have changed, and takes
/// it away to use it for another cell of the same kind: so it shows everything anew each time.
/// </summary>
public abstract partial class XMapItem : XUIBehaviour
{
    static readonly Vector2 s_nowhere = new(-99999, -99999);

    int m_depth;
    List<MapPlate>? m_plates;

    public MAP_TP type { get; internal set; }

    /// <summary>Where it waits for its next cell, see <see cref="XMapScroller.GetMapType"/>.</summary>
    internal int store { get; set; }

    /// <summary>The cell on which it stands.</summary>
    public Vector2 pos { get; private set; } = s_nowhere;

    /// <summary>Its names and signs.</summary>
    internal List<MapPlate> Plates
    {
        get
        {
            if (m_plates is null)
            {
                m_plates = gameObject.GetComponentsInChildren<MapPlate>(inactiveToo: true);
                m_plates.ForEach(plate => plate.LeadTo(() => UIWorldMap.OpenCell(JsonTree.Create("x", (int)pos.X, "y", (int)pos.Y))));
            }
            return m_plates;
        }
    }

    /// <summary>How much it matters that they can be read.</summary>
    internal virtual PlateRank Rank => type is MAP_TP.WONDER or MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG or MAP_TP.GUIDE_RES
        or MAP_TP.MAP_TP_EVENT_BUILDING ? PlateRank.Building : PlateRank.Wild;

    public virtual void SetPos(int x, int y)
    {
        pos = new(x, y);
        gameObject.LocalPosition = new(MapMgr.instance.MapItemWorldCoordToLocalPos(x, y), 0);
        var depth = MapDepths.OfRow(y);
        Widget.ShiftDepths(gameObject, depth - m_depth);
        m_depth = depth;
        Plates.ForEach(static plate => plate.Forget());
    }

    public bool IsVisible(int minX, int maxX, int minY, int maxY) => pos.X >= minX && pos.X <= maxX && pos.Y >= minY && pos.Y <= maxY;

    /// <param name="data">The cell's record.</param>
    public abstract void SetItem(JsonTree? data);

    /// <summary>The picture of something that stands on the map.</summary>
    internal static string PictureOf(MAP_TP kind, int which = 0) =>
        MapMgr.instance.GetTileIdByBuildType((int)kind, which, 1).ToString();

    /// <summary>Makes the plate as wide as the name on it, and puts the level before that.</summary>
    protected void FitPlate(params ReadOnlySpan<string> levels)
    {
        const int room = 44;
        var plate = xWidget<Widget>("namePlate");
        plate.Width = plate.gameObject.FindComponent<Label>()!.Width + room;
        foreach (var level in levels)
        {
            var badge = xSubObject(level);
            badge.LocalPosition = badge.LocalPosition with { X = plate.gameObject.LocalPosition.X - plate.Width / 2f };
        }
    }

    public virtual void ClearData() => pos = s_nowhere;
}
