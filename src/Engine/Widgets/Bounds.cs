/*
 * Gathers points into a box: start at None and keep what each With returns, since the value itself
 * never changes.
 */
namespace Crownmere.Engine;

/// <summary>A rectangle that surrounds points; <see cref="None"/> surrounds nothing.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    /// <summary>
    /// Inverted, so that the first point becomes both corners.
    /// </summary>
    public static readonly Bounds None = new(new(float.MaxValue), new(float.MinValue));

    public bool IsEmpty => Min.X > Max.X;

    public Vector3 Center => IsEmpty ? Vector3.Zero : (Min + Max) / 2;

    public Vector3 Size => IsEmpty ? Vector3.Zero : Max - Min;

    public Bounds With(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));
}
