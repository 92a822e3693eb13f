namespace Crownmere.Engine;

/// <summary>The point of a widget that lies on its object's place.</summary>
public enum Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight }

public static class PivotExtensions
{
    /// <summary>How far the pivot lies from the lower left corner: 0, a half or 1 on each axis.</summary>
    public static Vector2 Offset(this Pivot pivot) => new((int)pivot % 3 / 2f, 1 - (int)pivot / 3 / 2f);
}
