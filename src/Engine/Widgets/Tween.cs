namespace Crownmere.Engine;

public enum Ease { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut }

public enum TweenStyle { Once, Loop, PingPong }

/// <summary>
/// Changes one thing of an object over time. An object has one tween of each kind and group; beginning it again goes on
/// from the present value and forgets the old finish action, so that a reopened screen isn't closed by its old fade.
/// </summary>
public abstract class Tween : Component
{
    static readonly List<Tween> s_running = [];

    float m_factor, m_waited;
    bool m_forward = true;

    public float Duration { get; set; } = 1;

    public float Delay { get; set; }

    public Ease Ease { get; set; }

    public TweenStyle Style { get; set; }

    public int Group { get; set; }

    public List<Action> OnFinished { get; } = [];

    /// <summary>How far the tween has come, from 0 to 1.</summary>
    public float Factor
    {
        get => m_factor;
        set
        {
            m_factor = Math.Clamp(value, 0, 1);
            Sample(m_factor);
        }
    }

    public bool IsPlaying => Enabled;

    /// <summary>Gives the object's tween of this kind, ready to run from the start once its targets are set.</summary>
    public static T Begin<T>(GameObject target, float duration) where T : Tween, new()
    {
        var tween = target.GetComponents<T>().FirstOrDefault(t => t.Group == 0) ?? target.AddComponent<T>();
        (tween.Duration, tween.Delay, tween.Style, tween.Ease) = (duration, 0, TweenStyle.Once, Ease.Linear);
        (tween.m_factor, tween.m_waited, tween.m_forward) = (0, 0, true);
        tween.OnFinished.Clear();
        tween.Enabled = true;
        return tween;
    }

    /// <summary>Sets the one thing to do at the end; it replaces what was set before.</summary>
    public void SetOnFinished(Action? action)
    {
        OnFinished.Clear();
        if (action is not null) OnFinished.Add(action);
    }

    public void PlayForward() => Play(true);

    public void Play(bool forward)
    {
        m_forward = forward;
        Enabled = true;
    }

    public void ResetToBeginning()
    {
        m_waited = 0;
        Factor = m_forward ? 0 : 1;
    }

    /// <summary>Jumps to the end and tells so.</summary>
    public void Finish()
    {
        Factor = m_forward ? 1 : 0;
        End();
    }

    protected internal override void OnEnable() => s_running.Add(this);

    protected internal override void OnDisable() => s_running.Remove(this);

    /// <summary>Puts the thing where it is at this eased share of the way.</summary>
    protected abstract void Apply(float share);

    internal static void StepAll()
    {
        for (var i = s_running.Count - 1; i >= 0; i--)
        {
            if (i >= s_running.Count) continue;
            try { s_running[i].Step(); }
            catch (Exception e) { World.Report(e); }
        }
    }

    internal static void Reset() => s_running.Clear();

    /// <summary>A tween without duration applies its end when it is begun.</summary>
    protected void ApplyNowIfInstant()
    {
        if (Duration > 0) return;
        Factor = 1;
        Enabled = false;
    }

    void Step()
    {
        var delta = Time.UnscaledDelta;
        if (m_waited < Delay)
        {
            m_waited += delta;
            return;
        }
        m_factor += (m_forward ? 1 : -1) * (Duration > 0 ? delta / Duration : 1);
        if (Style == TweenStyle.Loop) m_factor -= MathF.Floor(m_factor);
        else if (Style == TweenStyle.PingPong)
        {
            if (m_factor > 1) (m_factor, m_forward) = (Math.Max(0, 2 - m_factor), false);
            else if (m_factor < 0) (m_factor, m_forward) = (Math.Min(1, -m_factor), true);
        }
        else if (m_factor is > 1 or < 0 || Duration <= 0)
        {
            Finish();
            return;
        }
        Sample(m_factor);
    }

    void End()
    {
        Enabled = false;
        m_waited = 0;
        foreach (var action in OnFinished.ToArray()) action();
    }

    void Sample(float t) => Apply(Eased(Ease, t));

    public static float Eased(Ease ease, float t) => ease switch
    {
        Ease.EaseIn => 1 - MathF.Sin(MathF.PI / 2 * (1 - t)),
        Ease.EaseOut => MathF.Sin(MathF.PI / 2 * t),
        Ease.EaseInOut => t - MathF.Sin(t * 2 * MathF.PI) / (2 * MathF.PI),
        Ease.BounceIn => 1 - Bounce(1 - t),
        Ease.BounceOut => Bounce(t),
        _ => t,
    };

    static float Bounce(float t) => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t - 1.5f / 2.75f) * (t - 1.5f / 2.75f) + .75f,
        < 2.5f / 2.75f => 7.5625f * (t - 2.25f / 2.75f) * (t - 2.25f / 2.75f) + .9375f,
        _ => 7.5625f * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + .984375f,
    };
}
