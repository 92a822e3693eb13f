using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Where streets, walls and water of the city lie, in paces from its main gate: x runs to the lower right, along the front
/// wall, and y out of the city to the lower left.
/// </summary>
static class CityPlan
{
    /// <summary>How large all that stands in the city is, from the measures of the drawing kit.</summary>
    public const float Scale = 1.55f;

    /// <summary>The inner edges of the four walls.</summary>
    public const float West = -1105, East = 2150, North = -2150, South = 0;

    public const int FirstField = 61;

    const float Road = 46, Street = 38, Lane = 28;

    /// <summary>The main gate, as a point of the map.</summary>
    static readonly SKPoint s_gate = new(595, 1550);

    static readonly (float Width, (float X, float Y)[] Points)[] s_streets =
    [
        (Road, [(0, 0), (0, -925)]), (Road, [(-860, -925), (400, -925)]), (Street, [(-860, -660), (-120, -640)]),
        (Street, [(-860, -660), (-860, -1259)]),
        (Road, [(-1000, -1259), (-190, -1259), (-130, -1215), (2060, -1215)]), (Street, [(-190, -925), (-190, -1530)]),
        (Street, [(-1000, -1530), (2060, -1530)]), (Street, [(-800, -1815), (2060, -1815)]),
        (Street, [(-527, -925), (-527, -1815)]), (Street, [(430, -560), (430, -1815)]), (Street, [(1310, -857), (1310, -1815)]),
    ];

    static readonly (float Width, (float X, float Y)[] Points)[] s_lanes =
    [
        (Lane, [(400, -857), (2060, -857)]), (Lane, [(180, -578), (2060, -578)]), (Lane, [(0, -297), (2060, -297)]),
        (Lane, [(498, -297), (498, -578)]), (Lane, [(1560, -297), (1560, -857)]), (Lane, [(2060, -297), (2060, -1815)]),
    ];

    /// <summary>The point of the map where something of the plan lies.</summary>
    public static SKPoint At(float x, float y) => s_gate + Iso.Project(new(x, y, 0));

    public static Vector3 Paces(SKPoint at) => Iso.Ground(at.X - s_gate.X, at.Y - s_gate.Y);

    public static (float, SKPoint[])[] Streets => [.. s_streets.Select(Lay)];

    public static (float, SKPoint[])[] Lanes => [.. s_lanes.Select(Lay)];

    static (float, SKPoint[]) Lay((float Width, (float X, float Y)[] Points) way) =>
        (way.Width, [.. way.Points.Select(point => At(point.X, point.Y))]);
}
