using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>The shape of the globes: where kingdoms lie on one, and how one looks from the camera.</summary>
static class GlobeShape
{
    public const float Radius = 4.2f;

    /// <summary>How many kingdoms have room on a globe.</summary>
    public const int Places = 78;

    /// <summary>Pixels of a thing of size 1 at a distance of 1.</summary>
    const float Lens = 770;

    /// <summary>The first kingdoms keep so far apart, in degrees, that their names don't meet.</summary>
    const float Apart = 44;

    /// <summary>The places of kingdoms, from the middle of a globe, evenly spread. The first ones lie around its front.</summary>
    public static readonly IReadOnlyList<Vector3> Anchors = Spread();

    /// <summary>Where a point shows, from the middle of the picture, y up; the camera looks along +z.</summary>
    public static Vector2 Project(Vector3 fromCamera) => new Vector2(fromCamera.X, fromCamera.Y) * Lens / fromCamera.Z;

    /// <summary>
    /// Where a point of a globe's skin shows. Every globe looks as if it were right before the camera, or those aside would be drawn long.
    /// </summary>
    /// <param name="globe">The globe's middle, from the camera.</param>
    /// <param name="way">The way from there to the point.</param>
    public static Vector2 Project(Vector3 globe, Vector3 way) => Project(globe) + Project(new Vector3(0, 0, globe.Length()) + way * Radius);

    /// <summary>The way to the point of a globe's skin that shows at a place, or none beside its disc.</summary>
    public static Vector3? WayAt(Vector3 globe, Vector2 place)
    {
        var seen = new SceneRay(Vector3.Zero, WayThrough(place - Project(globe)));
        var middle = new Vector3(0, 0, globe.Length());
        return (seen.HitBall(middle, Radius) - middle) / Radius;
    }

    /// <summary>The way from the camera through a place of the picture.</summary>
    static Vector3 WayThrough(Vector2 at) => Vector3.Normalize(new(at.X / Lens, at.Y / Lens, 1));

    /// <summary>How large a globe's disc shows.</summary>
    public static float DiscRadius(float distance) => Lens * Radius / MathF.Sqrt(distance * distance - Radius * Radius);

    /// <summary>A turn that brings one way to another.</summary>
    public static Quaternion Between(Vector3 from, Vector3 to)
    {
        var axis = Vector3.Cross(from, to);
        if (axis.LengthSquared() < 1e-10f)
            return Vector3.Dot(from, to) > 0 ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
        return Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), Angle(from, to) * MathF.PI / 180);
    }

    /// <summary>The angle between two ways, in degrees.</summary>
    public static float Angle(Vector3 one, Vector3 other) =>
        MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Normalize(one), Vector3.Normalize(other)), -1, 1)) * 180 / MathF.PI;

    static List<Vector3> Spread()
    {
        const float GoldenAngle = 2.399963f;
        var free = Enumerable.Range(0, Places).Select(static i =>
        {
            var z = -1 + (2 * i + 1f) / Places;
            var (sin, cos) = MathF.SinCos(i * GoldenAngle);
            return new Vector3(cos * MathF.Sqrt(1 - z * z), sin * MathF.Sqrt(1 - z * z), z);
        }).ToList();
        var anchors = new List<Vector3>();
        while (free.Count > 0)
        {
            var next = free.MaxBy(place =>
                anchors.Select(other => Angle(place, other)).Append(Apart).Min() - Angle(place, -Vector3.UnitZ) / 1000);
            free.Remove(next);
            anchors.Add(next);
        }
        return anchors;
    }
}
