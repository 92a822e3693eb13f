namespace Crownmere.Engine.Figures;

/// <summary>A straight line into the scene, to find what someone points at. Way has the length 1.</summary>
public readonly record struct SceneRay(Vector3 From, Vector3 Way)
{
    /// <summary>Where the ray meets level ground, or none when it never does.</summary>
    public Vector3? HitGround(float height = 0)
    {
        var distance = (height - From.Y) / Way.Y;
        return distance >= 0 && float.IsFinite(distance) ? (From + Way * distance) with { Y = height } : null;
    }

    /// <summary>Where the ray enters a ball, or its own start when it begins inside.</summary>
    public Vector3? HitBall(Vector3 centre, float radius)
    {
        var middle = Vector3.Dot(centre - From, Way);
        var inside = radius * radius - (From + Way * middle - centre).LengthSquared();
        if (inside < 0) return null;
        var half = MathF.Sqrt(inside);
        return middle + half < 0 ? null : From + Way * MathF.Max(0, middle - half);
    }
}
