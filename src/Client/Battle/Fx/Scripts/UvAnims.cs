using SkiaSharp;

namespace Crownmere;

/// <summary>Lets the picture on its object run on for ever.</summary>
public sealed class UVMove : Component
{
    /// <summary>Widths in a second.</summary>
    public float speed { get; set; }

    public int SizeY { get; set; }

    protected override void Update()
    {
        if (GetComponent<XSpriteTexture>() is { } picture)
            picture.Scrolled = new((float)(Time.Now * speed % 1), SizeY);
    }
}

/// <summary>
/// Lets its object's picture run on and fade from one colour's strength to another's, faster and faster, once or to and fro.
/// </summary>
public sealed class UvAnims : Component
{
    const float Haste = 0.001f;

    float m_alpha, m_pace;
    double m_startTime;
    bool m_isBack;

    /// <summary>Seconds until it begins.</summary>
    public float Times { get; set; }

    /// <summary>How fast a picture runs on, in its own widths and heights.</summary>
    public float XscrollSpeed { get; set; } = 0.5f;

    public float YscrollSpeed { get; set; } = 0.5f;

    public float ColoSpeed { get; set; } // sic

    public SKColor SetColor_a { get; set; }

    public SKColor SetColor_b { get; set; }

    /// <summary>To and fro, for ever or once.</summary>
    public bool AutoRest { get; set; }

    public bool AutoRestOnce { get; set; }

    /// <summary>The object goes when it has grown as strong as it should, or as weak.</summary>
    public bool AutoDelete_a { get; set; }

    public bool AutoDelete_b { get; set; }

    protected override void Start()
    {
        (m_alpha, m_startTime) = (SetColor_a.Alpha, Time.Now + Times);
        Paint();
    }

    protected override void Update()
    {
        if (GetComponent<XSpriteTexture>() is { } picture)
            picture.Scrolled = new((float)(XscrollSpeed * Time.Now % 1), (float)(YscrollSpeed * Time.Now % 1));
        if (Time.Now < m_startTime)
            return;
        var frames = Time.Delta / Time.DesignFrame;
        m_pace += Haste * frames;
        var goal = (m_isBack ? SetColor_a : SetColor_b).Alpha;
        var step = m_pace * ColoSpeed * byte.MaxValue * frames;
        m_alpha = m_alpha < goal ? Math.Min(m_alpha + step, goal) : Math.Max(m_alpha - step, goal);
        Paint();
        if (m_alpha != goal)
            return;
        if (AutoRest ? m_isBack && AutoRestOnce : SetColor_b.Alpha > SetColor_a.Alpha ? AutoDelete_a : AutoDelete_b)
            gameObject.Destroy();
        else if (AutoRest)
            (m_isBack, m_pace) = (!m_isBack, 0);
    }

    void Paint()
    {
        foreach (var picture in gameObject.GetComponentsInChildren<FxPicture>())
            picture.Color = SetColor_a.WithAlpha((byte)m_alpha);
    }
}
