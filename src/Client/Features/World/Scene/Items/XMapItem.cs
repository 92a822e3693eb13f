namespace Crownmere;

/// <summary>
/// What stands on a cell of the world map. The map puts it there, hands it the cell's record whenever something may have changed, and takes
/// it away to use it for another cell of the same kind: so it shows everything anew each time.
/// </summary>
public abstract partial class XMapItem : XUIBehaviour
{
    static readonly Vector2 s_nowhere = new(-99999, -99999);

    int m_depth;
    float m_signs = 1;

    public MAP_TP type { get; internal set; }

    /// <summary>Where it waits for its next cell, see <see cref="XMapScroller.GetMapType"/>.</summary>
    internal int store { get; set; }

    /// <summary>The cell on which it stands.</summary>
    public Vector2 pos { get; private set; } = s_nowhere;

    public virtual void SetPos(int x, int y)
    {
        pos = new(x, y);
        gameObject.LocalPosition = new(MapMgr.instance.MapItemWorldCoordToLocalPos(x, y), 0);
        var depth = MapDepths.OfRow(y);
        Widget.ShiftDepths(gameObject, depth - m_depth);
        m_depth = depth;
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
            badge.LocalPosition = badge.LocalPosition with { X = plate.gameObject.LocalPosition.X - plate.Width / 2f * m_signs };
        }
    }

    /// <summary>Makes names, bars and marks larger than the thing to which they belong; what stands in a row keeps its distances.</summary>
    internal void ScaleSigns(float scale)
    {
        if (scale == m_signs)
            return;
        var (signs, grown) = (Signs(gameObject).ToList(), scale / m_signs);
        foreach (var side in signs.GroupBy(static sign => sign.LocalPosition.Y < 0))
        {
            var nearest = side.MinBy(static sign => Math.Abs(sign.LocalPosition.Y))!.LocalPosition.Y;
            foreach (var sign in side)
            {
                var place = sign.LocalPosition;
                sign.LocalPosition = new(place.X * grown, nearest + (place.Y - nearest) * grown, place.Z);
                sign.LocalScale = new(scale, scale, 1);
            }
        }
        m_signs = scale;

        static IEnumerable<GameObject> Signs(GameObject part) => part.Children.SelectMany(static child =>
            child.GetComponent<Widget>() is { Depth: >= MapDepths.Signs } ? [child] : Signs(child));
    }

    public virtual void ClearData() => pos = s_nowhere;
}
