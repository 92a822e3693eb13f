using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Where streets, walls and water of the city lie, in paces from its main gate: x runs to the lower right, along the front
/// wall, and y out of the city to the lower left.
/// </summary>
static class CityPlan
{
    /// <summary>Design units of a pace, measured along the ground.</summary>
    public const float Pace = .82f;

    /// <summary>Paces for a unit of the drawing kit, and how large all that stands in the city is.</summary>
    public const float KitPaces = 1.55f, Scale = KitPaces * Pace;

    /// <summary>Where the four walls stand.</summary>
    public const float West = -1080, East = 2160, North = -2160, South = 0;

    const float Road = 46, Street = 38, Lane = 28, Path = 24;

    /// <summary>
    /// Where the towers of the walls stand: along the back, the front and the sides. In front they keep clear of the fields; the gate is 0.
    /// </summary>
    public static readonly float[] Back = [-1080, -720, -360, 0, 360, 720, 1080, 1440, 1800, 2160],
        Front = [-1080, -720, -360, 0, 300, 720, 1080, 1440, 1800, 2160],
        Sides = [-2160, -1800, -1440, -1080, -720, -360, 0];

    /// <summary>The main gate, as a point of the map.</summary>
    static readonly SKPoint s_gate = new(709, 1478);

    static readonly Way[] s_streets =
    [
        new(Road, (0, 0), (0, -925)), new(Road, (-860, -925), (400, -925)), new(Street, (-860, -660), (-120, -640)),
        new(Street, (-860, -660), (-860, -1259)),
        new(Road, (-860, -1259), (-190, -1259), (-130, -1210), (2060, -1210)), new(Street, (-190, -925), (-190, -1530)),
        new(Street, (-860, -1530), (2060, -1530)), new(Street, (-860, -1259), (-860, -1815), (2060, -1815)),
        new(Street, (-527, -925), (-527, -1815)), new(Street, (430, -597), (430, -1815)), new(Street, (1310, -876), (1310, -1815)),
    ];

    static readonly Way[] s_lanes =
    [
        new(Lane, (400, -857), (2060, -857)), new(Lane, (180, -578), (2060, -578)), new(Lane, (0, -297), (2060, -297)),
        new(Lane, (498, -297), (498, -578)), new(Lane, (1560, -297), (1560, -857)), new(Lane, (2060, -297), (2060, -1815)),
        new(Lane, (0, 190), (0, 330), (-160, 520), (-160, 1400)), new(Lane, (-160, 620), (900, 620), (1300, 760), (2600, 760)),
    ];

    public static (float, SKPoint[])[] Streets => [.. s_streets.Select(Lay)];

    public static (float, SKPoint[])[] Lanes => [.. s_lanes.Select(Lay)];

    /// <summary>The point of the map where something of the plan lies.</summary>
    public static SKPoint At(float x, float y) => s_gate + Iso.Project(new Vector3(x, y, 0) * Pace);

    /// <summary>What lies at a point of the map, in paces.</summary>
    public static Vector3 Paces(SKPoint at) => Iso.Ground(at.X - s_gate.X, at.Y - s_gate.Y) / Pace;

    /// <summary>The short path that joins a place to the nearest way, or to the nearest street.</summary>
    public static (float, SKPoint[]) PathFrom(SKPoint place, bool toStreet = false)
    {
        var from = Paces(place);
        var to = s_streets.Concat(toStreet ? [] : s_lanes).SelectMany(way => way.Points.Zip(way.Points.Skip(1)))
            .Select(part => Nearest(from, new(part.First.X, part.First.Y, 0), new(part.Second.X, part.Second.Y, 0)))
            .MinBy(point => Vector3.DistanceSquared(from, point));
        return (Path * Pace, [place, At(to.X, to.Y)]);
    }

    static Vector3 Nearest(Vector3 from, Vector3 start, Vector3 end) =>
        start + (end - start) * Math.Clamp(Vector3.Dot(from - start, end - start) / (end - start).LengthSquared(), 0, 1);

    static (float, SKPoint[]) Lay(Way way) => (way.Width * Pace, [.. way.Points.Select(point => At(point.X, point.Y))]);

    readonly record struct Way(float Width, params (float X, float Y)[] Points);
}
