using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <remarks>The close-up of a winner or a new hero: light breaks out behind him, and confetti falls.</remarks>
public partial class XModelPreviewer
{
    const float RaysSeconds = 14, ConfettiSeconds = 8;

    /// <summary>Seen from below. Above him there is room for a raised sword and a headline.</summary>
    const float GloryAir = 2.05f, EyeLevel = 0.42f, Middle = 0.83f;

    public bool Glory { get; set; }

    /// <summary>How much of his size somebody has who grows into the picture, above 0. The light around him is there already.</summary>
    public float Growth
    {
        get;
        set
        {
            field = value;
            if (m_figure is not null)
                m_figure.Scale = m_request.Scale * value;
        }
    } = 1;

    /// <summary>How far below the widget the light goes on, where nothing hides its end.</summary>
    public float GloryBelow { get; set; }

    void AddGlory()
    {
        var size = m_figure!.Size / Growth;
        Vector3 heart = new(0, 1.35f * size, -1.2f * size);
        m_scene.Effects.Add(new(Recipe.Rays, heart, heart, Dyes.Orange, size, Time: (float)(Time.Now / RaysSeconds % 1)));
        m_scene.Effects.Add(new(Recipe.Aura, default, default, Dyes.Gold, 1.2f * size, Time: 0.15f));
        m_scene.Effects.Add(new(Recipe.Confetti, default, default, Palette.Snow, size, Time: (float)(Time.Now / ConfettiSeconds % 1)));
    }

    /// <summary>Light that ended before the window does would end in a line.</summary>
    SKRect RoomForGlory(SKRect box) =>
        new(box.Left, Math.Min(box.Top, 0), box.Right, box.Bottom + GloryBelow * box.Height / Height);

    SceneCamera AimAtGlory(float high)
    {
        var far = high * GloryAir / 2 / MathF.Tan(Lens * MathF.PI / 360);
        return new(new(0.06f * far, high * EyeLevel, far), new(0, high * Middle, 0), Lens);
    }
}
