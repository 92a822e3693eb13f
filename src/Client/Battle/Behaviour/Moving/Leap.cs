namespace Crownmere;

/// <summary>Reckons the way of a unit that flies through the air.</summary>
static class Leap
{
    /// <summary>The top of the arc between two points, for a start at an angle in degrees.</summary>
    public static Vector3 Top(Vector3 from, Vector3 to, float angle, float lowest = 0)
    {
        var height = MathF.Tan(angle * MathF.PI / 180) * Vector3.Distance(from, to) / 2;
        return (from + to) / 2 + GlobalManager.GetUpDirection() * MathF.Max(height, lowest);
    }
}
