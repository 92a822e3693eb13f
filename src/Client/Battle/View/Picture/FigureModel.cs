using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <summary>A figure of the table on a scene object: it stands where the object stands and shows one animation at a time.</summary>
public sealed class FigureModel : SceneRenderer
{
    /// <summary>Seconds in which one animation passes into the next.</summary>
    const float BlendSeconds = 0.12f;

    const float FlashSeconds = 0.25f;

    /// <summary>Who is struck while he stands idle flinches for so long, and by this share of the whole clip.</summary>
    const float FlinchSeconds = 0.35f, FlinchShare = 0.7f;

    /// <summary>
    /// Battles move in steps of a thirtieth second. The picture closes this share of the gap in each hundredth, but a leap beyond some
    /// units shows at once.
    /// </summary>
    const float Softness = 0.25f, Leap = 1.2f;

    /// <summary>How far apart two stand when a blade reaches, and from how far one steps up to the other.</summary>
    const float ArmLength = 1.35f, FarthestLunge = 3.6f;

    /// <summary>Nobody stands nearer to the middle of a giant.</summary>
    const float Belly = 2.7f;

    static readonly SKColor s_struck = new(255, 204, 153);

    /// <summary>What a figure does in the animations whose names don't say it; the first that fits counts.</summary>
    static readonly (string Begin, Clip Clip)[] s_clips =
    [
        ("Idle2Stun", Clip.Stun), ("Attack2_Run", Clip.Run), ("Attack2_1", Clip.Run), ("Attack5", Clip.Run), ("Attack2", Clip.Sweep),
        ("Attack3", Clip.Cast), ("Attack", Clip.Attack),
        ("Reborn", Clip.Death), ("Jump", Clip.Win), ("BossShow", Clip.Win), ("Walk", Clip.Run),
    ];

    SceneFigure m_figure = null!;
    float m_length = 1;
    double m_time, m_struckTime = double.NegativeInfinity, m_flinchTime = double.NegativeInfinity;
    (Clip Clip, float Time) m_before;
    Clip m_clip;
    bool m_isLoop = true, m_isBackwards, m_isPaused;
    Vector3 m_at, m_ahead;

    /// <summary>A figure with all its colours.</summary>
    public FigureRow Row
    {
        get => m_figure.Row;
        set => m_figure = new(value);
    }

    /// <summary>The ring at its feet; clear for none.</summary>
    public SKColor Ring
    {
        get => m_figure.Ring;
        set => m_figure.Ring = value;
    }

    /// <summary>1 is solid, 0 is gone.</summary>
    public float Fade
    {
        get => m_figure.Fade;
        set => m_figure.Fade = value;
    }

    /// <summary>How fine it is when it shows in front of all others.</summary>
    public float Detail
    {
        set => m_figure.Detail = value;
    }

    /// <summary>What covers it, such as ice or stone. The last one shows, and whoever adds one takes just that one away again.</summary>
    public List<Material> Layers { get; } = [];

    /// <summary>What colours all of it, by the same rule.</summary>
    public List<SKColor> Tints { get; } = [];

    /// <summary>How far from its place in the battle it shows at this moment. What hangs on it goes along.</summary>
    public Vector3 Aside { get; private set; }

    /// <summary>What it did once is done.</summary>
    public bool IsOver => !m_isLoop && m_time >= m_length;

    protected override void OnEnable()
    {
        base.OnEnable();
        (m_at, m_ahead) = (gameObject.Position, gameObject.Forward);
    }

    protected override void LateUpdate()
    {
        // A slow machine slows the battle down too.
        if (!m_isPaused)
            m_time += MathF.Min(Time.Delta, GlobalManager.battleTimeMgr.deltaTime * 2);
        var (at, ahead) = (gameObject.Position, gameObject.Forward);
        var share = Vector3.Distance(at, m_at) > Leap ? 1 : 1 - MathF.Pow(1 - Softness, Time.Delta * 100);
        m_at = Vector3.Lerp(m_at, at, share);
        // Straight back has no way round; any will do.
        m_ahead = Vector3.Lerp(m_ahead, ahead, Vector3.Dot(m_ahead, ahead) < -0.99f ? 1 : share);
    }

    /// <summary>Shows an animation from its start.</summary>
    public void Play(string name, float seconds, bool loop)
    {
        var clip = Array.Find(s_clips, clip => name.StartsWith(clip.Begin, StringComparison.Ordinal)) is { Begin: not null } found
            ? found.Clip : Enum.TryParse<Clip>(name, out var same) ? same : Clip.Idle;
        m_before = (m_clip, m_figure.Time);
        (m_clip, m_isBackwards) = (clip, name == "Reborn");
        (m_time, m_length, m_isLoop, m_isPaused) = (0, Math.Max(seconds, 0.01f), loop, false);
        // A rider does as its mount.
        foreach (var child in gameObject.Children)
            child.GetComponentInChildren<FigureModel>()?.Play(name, seconds, loop);
    }

    public void Pause() => m_isPaused = true;

    public void Resume() => m_isPaused = false;

    /// <summary>Shines for a moment, like all that is hit while the battle stands still for a great skill.</summary>
    public void Strike() => m_struckTime = Time.Now;

    /// <summary>Feels a blow, unless it is busy.</summary>
    public void Flinch() => m_flinchTime = Time.Now;

    public override void AddTo(SceneView scene)
    {
        Aside = default;
        if (Fade <= 0)
            return;
        Place();
        var struck = 1 - (Time.Now - m_struckTime) / FlashSeconds;
        m_figure.Flash = struck > 0 ? s_struck.WithAlpha((byte)(struck * 110)) : Layers.LastOrDefault()?.Cover ?? default;
        m_figure.Tint = Tints.LastOrDefault(SKColors.White);
        m_figure.InFront = Overlay;
        m_figure.Position += Step();
        Aside = FromSeen(m_figure.Position) - gameObject.Position;
        scene.Figures.Add(m_figure);
    }

    /// <summary>
    /// Who strikes with a blade steps up to the nearest opponent and back again, and who has come too near to a giant keeps off it. Only
    /// the picture does: in the battle they fight from cell to cell.
    /// </summary>
    Vector3 Step()
    {
        var (way, isGiant) = (new Vector3(0, 0, float.PositiveInfinity), false);
        foreach (var shown in Shown)
        {
            if (shown is not FigureModel { Fade: >= 1 } other || other.Ring == Ring)
                continue;
            var to = Seen(other.m_at - m_at) - Seen(default);
            if (to.LengthSquared() < way.LengthSquared())
                (way, isGiant) = (to with { Y = 0 }, IsGiant(other.Row));
        }
        var gap = way.Length();
        if (isGiant && !IsGiant(Row) && gap is > 0.1f and < Belly)
            return way * ((gap - Belly) / gap);
        if (m_figure.Clip is not (Clip.Attack or Clip.Sweep) || !IsMelee(Row) || gap is > FarthestLunge or < ArmLength)
            return default;
        var (there, back) = (Math.Clamp(m_figure.Time / 0.35f, 0, 1), Math.Clamp((1 - m_figure.Time) / 0.35f, 0, 1));
        var share = Math.Min(there, back);
        return way * ((gap - ArmLength) / gap * share * share * (3 - 2 * share));
    }

    static bool IsMelee(FigureRow row) => row.Body is not (Body.Archer or Body.Caster or Body.Object or Body.Dragon);

    static bool IsGiant(FigureRow row) => row.Body is Body.Giant or Body.Dragon;

    void Place()
    {
        var share = (float)(m_isLoop ? m_time / m_length % 1 : Math.Min(m_time / m_length, 1));
        (m_figure.Clip, m_figure.Time) = (m_clip, m_isBackwards ? 1 - share : share);
        (m_figure.Before, m_figure.BeforeShare) = (m_before, (float)Math.Max(0, 1 - m_time / BlendSeconds));
        if (m_clip == Clip.Idle && (float)(Time.Now - m_flinchTime) / FlinchSeconds is >= 0 and < 1 and var flinch)
        {
            (m_figure.Before, m_figure.BeforeShare) = ((m_clip, m_figure.Time), 1 - FlinchShare * MathF.Sin(flinch * MathF.PI));
            (m_figure.Clip, m_figure.Time) = (Clip.Damage, flinch);
        }
        m_figure.Position = Seen(m_at);
        m_figure.Heading = Heading(m_ahead);
        m_figure.Scale = gameObject.WorldScale.X * Larger;
    }
}
