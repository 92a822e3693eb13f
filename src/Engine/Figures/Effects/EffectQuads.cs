namespace Crownmere.Engine.Figures;

/// <summary>One drawing of the <see cref="ShapeSheet"/> in the scene. X and Y reach from its middle to its right and upper edge.</summary>
/// <param name="Shape">Which one.</param>
/// <param name="At">Its middle.</param>
/// <param name="X">To the right.</param>
/// <param name="Y">Upwards.</param>
/// <param name="Color">What it adds.</param>
/// <param name="IsBacklight">It faces the viewer and fills the picture, as soft as if it were painted much smaller.</param>
public readonly record struct EffectQuad(Shape Shape, Vector3 At, Vector3 X, Vector3 Y, SKColor Color, bool IsBacklight = false);

/// <summary>
/// Turns effects into quads. Every recipe is a pure function of its moment: pausing, speeding up and replaying cost nothing, and
/// nothing is stored.
/// </summary>
public sealed partial class EffectQuads
{
    readonly List<EffectQuad> m_quads = [];
    Vector3 m_eye, m_right, m_up;
    float m_light = 1;
    bool m_isBacklight;

    public IReadOnlyList<EffectQuad> All => m_quads;

    /// <summary>Starts a new list of quads that face this camera.</summary>
    public void Begin(SceneCamera camera)
    {
        m_quads.Clear();
        (m_eye, m_right, m_up) = (camera.Position, camera.Right, camera.Up);
    }

    /// <summary>Adds an effect with only a part of its light.</summary>
    public void Add(in SceneEffect effect, float light)
    {
        m_light = light;
        Add(effect);
        m_light = 1;
    }

    /// <summary>Faces the viewer. Lift moves it towards the eye so that it doesn't cut into what it lights.</summary>
    public void Face(Shape shape, Vector3 at, float size, SKColor color, float alpha = 1, float spin = 0, float lift = 0.5f)
    {
        var (sin, cos) = MathF.SinCos(spin);
        at += Vector3.Normalize(m_eye - at) * (size * lift);
        Add(shape, at, (m_right * cos + m_up * sin) * size, (m_up * cos - m_right * sin) * size, color, alpha);
    }

    /// <summary>Reaches from one point to another: arrows, beams, sparks, trails.</summary>
    public void Stretch(Shape shape, Vector3 from, Vector3 to, float width, SKColor color, float alpha = 1)
    {
        var way = (to - from) * 0.5f;
        var middle = from + way;
        Add(shape, middle, Vector3.Normalize(Vector3.Cross(way, m_eye - middle)) * width, way, color, alpha);
    }

    /// <summary>Lies on the ground.</summary>
    public void Flat(Shape shape, Vector3 at, float size, SKColor color, float alpha = 1, float spin = 0)
    {
        var (sin, cos) = MathF.SinCos(spin);
        Add(shape, at with { Y = at.Y + 0.03f }, new Vector3(cos, 0, sin) * size, new Vector3(sin, 0, -cos) * size, color, alpha);
    }

    void Add(Shape shape, Vector3 at, Vector3 x, Vector3 y, SKColor color, float alpha)
    {
        if (alpha > 0) m_quads.Add(new(shape, at, x, y, color.Fade(MathF.Min(alpha, 1) * m_light), m_isBacklight));
    }
}
