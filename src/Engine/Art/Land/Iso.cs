namespace Crownmere.Engine;

/// <summary>The one view on the land: x runs to the lower right, y to the lower left, z up, all in design units.</summary>
public static class Iso
{
    const float Across = .7071f, Down = .42f, Up = .8f;

    /// <summary>Where a shadow falls on the ground for each unit of height: the sun stands at the upper left.</summary>
    public static readonly Vector3 Shade = new(.66f, -.22f, 0);

    public static SKPoint Project(Vector3 p) => new((p.X - p.Y) * Across, (p.X + p.Y) * Down - p.Z * Up);

    /// <summary>The ground point that lies under a screen point.</summary>
    public static Vector3 Ground(float screenX, float screenY) =>
        new(screenY / Down / 2 + screenX / Across / 2, screenY / Down / 2 - screenX / Across / 2, 0);

    /// <summary>A matrix that lays a flat drawing (u to the right, v down) on any plane in space.</summary>
    public static SKMatrix Plane(Vector3 origin, Vector3 u, Vector3 v)
    {
        var (o, a, b) = (Project(origin), Project(u), Project(v));
        return new SKMatrix(a.X, b.X, o.X, a.Y, b.Y, o.Y, 0, 0, 1);
    }

    /// <summary>The radii on screen of a level circle.</summary>
    public static (float X, float Y) Circle(float radius) => (radius, radius * Down / Across);

    public static SKPath Hull(IEnumerable<SKPoint> points)
    {
        var sorted = points.OrderBy(p => p.X).ThenBy(p => p.Y).ToArray();
        var hull = new List<SKPoint>();
        foreach (var side in new[] { sorted, sorted.Reverse().ToArray() })
        {
            var start = hull.Count;
            foreach (var p in side)
            {
                while (hull.Count >= start + 2 && Turn(hull[^2], hull[^1], p) <= 0) hull.RemoveAt(hull.Count - 1);
                hull.Add(p);
            }
            hull.RemoveAt(hull.Count - 1);
        }
        return Brush.Poly(hull.ToArray());
    }

    static float Turn(SKPoint a, SKPoint b, SKPoint c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
