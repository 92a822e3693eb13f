using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>What a ray can hit: level ground without end at the object's height, or a ball around the object.</summary>
public sealed class RayTarget : Component
{
    static readonly List<RayTarget> s_active = [];

    /// <summary>The size of the ball; 0 for ground.</summary>
    public float Radius { get; set; }

    /// <summary>Where the ball's centre lies above the object.</summary>
    public float Height { get; set; }

    protected override void OnEnable() => s_active.Add(this);

    protected override void OnDisable() => s_active.Remove(this);

    /// <summary>The nearest object of a layer that a ray meets, and where.</summary>
    public static GameObject? Find(int layer, SceneRay ray, out Vector3 hit)
    {
        GameObject? target = null;
        hit = default;
        var nearest = float.PositiveInfinity;
        foreach (var one in s_active)
        {
            if (one.gameObject.Layer != layer || one.Meet(ray) is not { } met)
                continue;
            var distance = Vector3.DistanceSquared(ray.From, met);
            if (distance < nearest)
                (nearest, target, hit) = (distance, one.gameObject, met);
        }
        return target;
    }

    Vector3? Meet(SceneRay ray)
    {
        var at = gameObject.Position;
        return Radius > 0 ? ray.HitBall(at with { Y = at.Y + Height }, Radius) : ray.HitGround(at.Y);
    }
}
