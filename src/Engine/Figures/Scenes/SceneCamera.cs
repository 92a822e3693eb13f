namespace Crownmere.Engine.Figures;

/// <summary>
/// Where a scene is seen from. Lens is the angle from the lower to the upper edge in degrees; a flat camera has no perspective, and
/// its Lens is the height that it sees, in units.
/// </summary>
public readonly record struct SceneCamera(Vector3 Position, Vector3 Target, float Lens = 45, bool Flat = false)
{
    const float Near = 0.5f, Far = 160;

    /// <summary>How far right of and above the middle of the picture the target shows, as shares of its width and height.</summary>
    public Vector2 Shift { get; init; }

    public Vector3 Ahead => Vector3.Normalize(Target - Position);

    public Vector3 Right => Vector3.Normalize(Vector3.Cross(Ahead, Vector3.UnitY));

    public Vector3 Up => Vector3.Cross(Right, Ahead);

    public Matrix4x4 View => Matrix4x4.CreateLookAt(Position, Target, Vector3.UnitY);

    /// <summary>A camera that looks down on a point: turned around it from +Z, and tilted, in degrees.</summary>
    public static SceneCamera Around(Vector3 target, float turn, float tilt, float distance, float lens = 40)
    {
        var (turnSin, turnCos) = MathF.SinCos(turn * MathF.PI / 180);
        var (tiltSin, tiltCos) = MathF.SinCos(tilt * MathF.PI / 180);
        return new(target + new Vector3(turnSin * tiltCos, tiltSin, turnCos * tiltCos) * distance, target, lens);
    }

    /// <summary>Takes seen points to a cube from -1 to 1 (depth from 0 to 1). Aspect is width by height.</summary>
    public Matrix4x4 Projection(float aspect) => (Flat
        ? Matrix4x4.CreateOrthographic(Lens * aspect, Lens, Near, Far)
        : Matrix4x4.CreatePerspectiveFieldOfView(Lens * MathF.PI / 180, aspect, Near, Far))
        * Matrix4x4.CreateTranslation(2 * Shift.X, 2 * Shift.Y, 0);

    /// <summary>The camera for a larger picture around this one's, in which the same shows at the same place.</summary>
    public SceneCamera Widen(SKRect box, SKRect larger)
    {
        var more = larger.Height / box.Height;
        return this with
        {
            Lens = Flat ? Lens * more : MathF.Atan(MathF.Tan(Lens * MathF.PI / 360) * more) * 360 / MathF.PI,
            Shift = new((Shift.X * box.Width + box.MidX - larger.MidX) / larger.Width,
                (Shift.Y * box.Height + larger.MidY - box.MidY) / larger.Height),
        };
    }

    /// <summary>Where a point shows when the picture fills this box. Z is the distance from the camera, below 0 behind it.</summary>
    public Vector3 ToScreen(Vector3 point, SKRect box)
    {
        var seen = Vector4.Transform(new Vector4(point, 1), View * Projection(box.Width / box.Height));
        return new(box.MidX + seen.X / seen.W * box.Width / 2, box.MidY - seen.Y / seen.W * box.Height / 2,
            Vector3.Dot(point - Position, Ahead));
    }

    /// <summary>The ray that leaves the camera through a point of the box.</summary>
    public SceneRay RayThrough(Vector2 point, SKRect box)
    {
        var high = Flat ? Lens / 2 : MathF.Tan(Lens * MathF.PI / 360);
        var aside = Right * (((point.X - box.MidX) / box.Width - Shift.X) * 2 * high * box.Width / box.Height)
            + Up * (((box.MidY - point.Y) / box.Height - Shift.Y) * 2 * high);
        return Flat ? new(Position + aside, Ahead) : new(Position, Vector3.Normalize(Ahead + aside));
    }
}
