using System.Globalization;

namespace Crownmere;

// A segment is the quadruple (x, y) to (z, w), a rectangle the quadruple (left, bottom, right, top).
public static partial class XUtil
{
    public static bool IsInRect(Vector2 pos, Vector2 leftBottom, Vector2 rightTop) =>
        leftBottom.X <= pos.X && pos.X <= rightTop.X && leftBottom.Y <= pos.Y && pos.Y <= rightTop.Y;

    /// <summary>Where two segments cross: the place along each (0 at its start, 1 at its end) and the point.</summary>
    public static bool LineSegmentIntersect(Vector4 s1, Vector4 s2, out float t1, out float t2, out Vector2 p)
    {
        (t1, t2, p) = (0, 0, Vector2.Zero);
        Vector2 a = new(s1.X, s1.Y), b = new(s1.Z, s1.W), c = new(s2.X, s2.Y), d = new(s2.Z, s2.W);
        var cross = (a.Y - b.Y) * (d.X - c.X) - (a.X - b.X) * (d.Y - c.Y);
        if (cross == 0)
            return false;

        t1 = ((c.Y - d.Y) * (a.X - c.X) + (d.X - c.X) * (a.Y - c.Y)) / cross;
        t2 = ((a.Y - b.Y) * (a.X - c.X) + (b.X - a.X) * (a.Y - c.Y)) / cross;
        p = a + (b - a) * t1;
        return t1 is >= 0 and <= 1 && t2 is >= 0 and <= 1;
    }

    /// <summary>How often a segment crosses the border of a rectangle; p1 lies nearer to the segment's start.</summary>
    public static int LineSegmentRectIntersect(Vector4 s1, Vector4 rect, out Vector2 p1, out Vector2 p2)
    {
        (p1, p2) = (Vector2.Zero, Vector2.Zero);
        float? first = null;
        ReadOnlySpan<Vector4> edges =
        [
            new(rect.X, rect.Y, rect.X, rect.W),
            new(rect.X, rect.W, rect.Z, rect.W),
            new(rect.Z, rect.W, rect.Z, rect.Y),
            new(rect.Z, rect.Y, rect.X, rect.Y),
        ];
        foreach (var edge in edges)
        {
            if (!LineSegmentIntersect(s1, edge, out var t, out _, out var p))
                continue;
            if (first is null)
            {
                (first, p1) = (t, p);
            }
            else if (t != first)
            {
                (p1, p2) = t > first ? (p1, p) : (p, p1);
                return 2;
            }
        }
        return first is null ? 0 : 1;
    }

    /// <summary>The part of the segment from p1 to p2 that lies in a rectangle; false when there is none to draw.</summary>
    public static bool GetRelationLine(Vector2 p1, Vector2 p2, Vector2 lb, Vector2 rt, out Vector2 ps1, out Vector2 ps2,
        bool include_inside)
    {
        (ps1, ps2) = (p1, p2);
        var startInside = IsInRect(p1, lb, rt);
        var endInside = IsInRect(p2, lb, rt);
        if (startInside && endInside)
            return include_inside;

        var count = LineSegmentRectIntersect(new(p1, p2.X, p2.Y), new(lb, rt.X, rt.Y), out var near, out var far);
        if (Vector2.DistanceSquared(near, far) < 1e-10f || (!startInside && !endInside && count != 2))
            return false;

        if (!startInside)
            ps1 = near;
        if (!endInside)
            ps2 = count == 2 ? far : near;
        return true;
    }

    public static bool GetRelationLine(Vector2 p1, Vector2 p2, Vector4 rect, out Vector2 ps1, out Vector2 ps2, bool include_inside) =>
        GetRelationLine(p1, p2, new(rect.X, rect.Y), new(rect.Z, rect.W), out ps1, out ps2, include_inside);

    public static float GetCastleDistanceByFloat(int posAx, int posAy, int posBx, int posBy) =>
        MathF.Sqrt((float)(Math.Pow(posAx - posBx, 2) + Math.Pow(posAy - posBy, 2)));

    public static string GetCastleDistance(int posAx, int posAy, int posBx, int posBy) =>
        GetCastleDistanceByFloat(posAx, posAy, posBx, posBy).ToString("F1", CultureInfo.CurrentCulture);
}
