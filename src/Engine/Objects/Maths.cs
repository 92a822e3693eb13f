namespace Crownmere.Engine;

/// <summary>Vector and rotation helpers that System.Numerics lacks.</summary>
public static class Maths
{
    public static bool Near(Vector3 a, Vector3 b) => (a - b).LengthSquared() < 1e-10f;

    public static bool Near(Quaternion a, Quaternion b) => Quaternion.Dot(a, b) > 0.999999f;

    public static float Lerp(float a, float b, float t) => a + (b - a) * t;

    /// <summary>The point on the way to another that is at most one step nearer to it.</summary>
    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        var way = Vector3.Distance(from, to);
        return way > step ? from + (to - from) * (step / way) : to;
    }

    /// <summary>Part of the way from one direction to another along an arc; the length changes with it.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float t)
    {
        var axis = Vector3.Cross(from, to);
        if (axis.LengthSquared() < 1e-10f) return Vector3.Lerp(from, to, t);
        var (before, after) = (from.Length(), to.Length());
        var angle = MathF.Atan2(axis.Length(), Vector3.Dot(from, to));
        var turn = Quaternion.CreateFromAxisAngle(Vector3.Normalize(axis), angle * t);
        return Vector3.Transform(from, turn) * (Lerp(before, after, t) / before);
    }

    /// <summary>Turns about z first, then x, then y, in degrees.</summary>
    public static Quaternion Rotation(Vector3 degrees)
    {
        var r = degrees * (MathF.PI / 180);
        return Quaternion.CreateFromYawPitchRoll(r.Y, r.X, r.Z);
    }

    public static Vector3 Angles(Quaternion q)
    {
        var m = Matrix4x4.CreateFromQuaternion(q);
        var x = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        var (y, z) = MathF.Abs(m.M32) < 0.99999f
            ? (MathF.Atan2(m.M31, m.M33), MathF.Atan2(m.M12, m.M22))
            : (MathF.Atan2(-m.M13, m.M11), 0f);
        return new Vector3(Round(x), Round(y), Round(z));

        static float Round(float radians)
        {
            var degrees = radians * (180 / MathF.PI);
            return degrees < -1e-4f ? degrees + 360 : Math.Max(degrees, 0);
        }
    }

    /// <summary>The turn that looks along a direction with the head up.</summary>
    public static Quaternion Look(Vector3 direction)
    {
        if (direction.LengthSquared() < 1e-12f) return Quaternion.Identity;
        var d = Vector3.Normalize(direction);
        return Quaternion.CreateFromYawPitchRoll(MathF.Atan2(d.X, d.Z), -MathF.Asin(Math.Clamp(d.Y, -1, 1)), 0);
    }
}
