namespace Crownmere.Engine;

/// <summary>A view of the world, flat or in perspective. Screen places are pixels from the lower left corner.</summary>
public sealed class Camera : Component
{
    /// <summary>Width by height of the window for which scenes are arranged.</summary>
    const float Shape = 9f / 16;

    public bool IsOrthographic { get; set; }

    /// <summary>Half the height that a flat camera sees.</summary>
    public float Size { get; set; } = 1;

    /// <summary>
    /// The opening angle from top to bottom in degrees. A window narrower than 9:16 sees as much to the sides as that, and more above
    /// and below.
    /// </summary>
    public float FieldOfView { get; set; } = 45;

    /// <summary>So many times as much shows in each direction, from the same place.</summary>
    public float Span { get; set; } = 1;

    /// <summary>How far right of and above the middle of the screen the middle of the view lies, as shares of width and height.</summary>
    public Vector2 Shift { get; set; }

    /// <summary>The angle that shows from top to bottom, in degrees.</summary>
    public float Lens => MathF.Atan(Slope) * 360 / MathF.PI;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 1000;

    public float Aspect => Desktop.Pixels.X / Desktop.Pixels.Y;

    /// <summary>How steeply the upper edge of the view leaves its middle.</summary>
    float Slope => MathF.Tan(FieldOfView * MathF.PI / 360) * Span * MathF.Max(1, Shape / Aspect);

    Matrix4x4 View
    {
        get
        {
            var (at, turn) = (gameObject.Position, gameObject.Rotation);
            return Matrix4x4.CreateLookAtLeftHanded(at, at + Vector3.Transform(Vector3.UnitZ, turn),
                Vector3.Transform(Vector3.UnitY, turn));
        }
    }

    Matrix4x4 Projection => IsOrthographic
        ? Matrix4x4.CreateOrthographicLeftHanded(Size * 2 * Aspect, Size * 2, Near, Far)
        : Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(Lens * MathF.PI / 180, Aspect, Near, Far);

    /// <summary>0 to 1 across the screen, and the distance from the camera.</summary>
    public Vector3 WorldToViewport(Vector3 world)
    {
        var seen = Vector3.Transform(world, View);
        var clip = Vector4.Transform(new Vector4(seen, 1), Projection);
        var w = Math.Abs(clip.W) < 1e-6f ? 1e-6f : clip.W;
        return new(clip.X / w / 2 + .5f + Shift.X, clip.Y / w / 2 + .5f + Shift.Y, seen.Z);
    }

    public Vector3 ViewportToWorld(Vector3 viewport)
    {
        var half = IsOrthographic ? Size : viewport.Z * Slope;
        var seen = new Vector3(((viewport.X - Shift.X) * 2 - 1) * half * Aspect, ((viewport.Y - Shift.Y) * 2 - 1) * half, viewport.Z);
        return gameObject.Position + Vector3.Transform(seen, gameObject.Rotation);
    }

    public Vector3 ScreenToViewport(Vector3 screen) => new(screen.X / Desktop.Pixels.X, screen.Y / Desktop.Pixels.Y, screen.Z);

    public Vector3 ScreenToWorld(Vector3 screen) => ViewportToWorld(ScreenToViewport(screen));

    /// <summary>The line of sight through a point of the screen.</summary>
    public (Vector3 From, Vector3 Direction) Ray(Vector3 screen)
    {
        var near = ScreenToWorld(screen with { Z = Near });
        return (near, Vector3.Normalize(ScreenToWorld(screen with { Z = Near + 10 }) - near));
    }

    /// <summary>Lower left, upper left, upper right and lower right corner of the view at a distance.</summary>
    public Vector3[] Corners(float distance) =>
        [.. new[] { (0, 0), (0, 1), (1, 1), (1, 0) }.Select(c => ViewportToWorld(new(c.Item1, c.Item2, distance)))];
}
