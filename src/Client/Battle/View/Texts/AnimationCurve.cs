namespace Crownmere;

/// <summary>A value that a curve passes at a time, and how steeply it comes and goes.</summary>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A value that changes with time: soft from key to key, and level before the first and after the last one.</summary>
public sealed class AnimationCurve(params CurveKey[] keys)
{
    public float Length => keys[^1].Time;

    /// <summary>Times and values in turn: "0 0 0.9 54".</summary>
    public static AnimationCurve Parse(string text) =>
        new([.. LayoutValues.Numbers(text).Chunk(2).Select(static pair => new CurveKey(pair[0], pair[1]))]);

    public float At(float time)
    {
        if (time <= keys[0].Time)
            return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            var (a, b) = (keys[i - 1], keys[i]);
            if (time > b.Time)
                continue;
            var span = b.Time - a.Time;
            var t = (time - a.Time) / span;
            var (t2, t3) = (t * t, t * t * t);
            return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.Out
                + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.In;
        }
        return keys[^1].Value;
    }
}
