namespace Crownmere;

/// <remarks>Throws objects of the scene in a bow, such as the contents of a chest around it.</remarks>
public sealed partial class HudMgr
{
    /// <summary>
    /// Throws an object by a distance. <paramref name="yaw"/> turns its forward direction, <paramref name="see"/> is the angle at
    /// which it rises, both in degrees.
    /// </summary>
    public static void Throw(GameObject go, float yaw, float see, float dist, float dt, Action? cb = null)
    {
        var from = go.Position;
        var way = Vector3.Transform(go.Forward, Maths.Rotation(new(0, yaw, 0))) * dist;
        var height = dist / 2 * MathF.Tan(see * MathF.PI / 180);
        TweenValue.Begin(go, dt, 0, 1, share =>
        {
            var at = share < 1 ? 1 - MathF.Pow(2, -10 * share) : 1;
            go.Position = from + way * at + new Vector3(0, height * 4 * at * (1 - at), 0);
        }).SetOnFinished(cb);
    }

    /// <summary>Throws many in rings: each ring has twice the objects, the distance and the time of the one before.</summary>
    public static void BatchThrow(IReadOnlyList<GameObject> gos, float see, float init_dist, int init_count, float init_time,
        Action? cb = null)
    {
        for (var (first, count, size) = (0, init_count, 1); first < gos.Count; first += count, count *= 2, size *= 2)
        {
            var ring = Math.Min(count, gos.Count - first);
            for (var i = 0; i < ring; i++)
                Throw(gos[first + i], i * 360f / ring, see, init_dist * size, init_time * size, cb);
        }
    }
}
