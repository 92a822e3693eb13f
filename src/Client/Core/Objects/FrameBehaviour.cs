using System.Collections;

namespace Crownmere;

/// <summary>
/// What managers, feature controllers and battle objects share: named hooks, pauses, delayed calls and a slower periodic hook.
/// </summary>
public abstract class FrameBehaviour : Component
{
    /// <summary>Wished seconds between two <see cref="SmartUpdate"/>; set it before <see cref="StartSmartUpdate"/>.</summary>
    protected float m_waitInterval = 0.1f;

    PauseAccount m_pauses;
    bool m_isInitTime;
    int m_fixedInterval = 1;
    int m_fixedCount;

    public bool isStarted { get; private protected set; }

    public bool UseSmartUpdate { get; private set; }

    /// <summary>The clock that runs this component, in seconds.</summary>
    private protected abstract float OwnClock { get; }

    /// <summary>Seconds between two calls of <see cref="RunFixedStep"/>.</summary>
    private protected abstract float OwnStep { get; }

    /// <summary>Whether the logic hooks run in this frame too.</summary>
    private protected abstract bool InLogicFrame { get; }

    public virtual void OnStart() { }

    /// <summary>Runs every <see cref="m_waitInterval"/> seconds after <see cref="StartSmartUpdate"/>.</summary>
    public virtual void SmartUpdate() { }

    /// <summary>Runs about ten times a second, for work that no eye follows.</summary>
    public virtual void OnLogicFrameUpdate() { }

    public virtual void OnRenderFrameUpdate() { }

    public virtual void OnLateLogicFrameUpdate() { }

    public virtual void OnLateRenderFrameUpdate() { }

    public void TimeInit() => TimeInit(false);

    /// <summary>Forgets all pauses; only the first time, unless forced.</summary>
    public void TimeInit(bool isForce)
    {
        if (m_isInitTime && !isForce)
            return;
        m_isInitTime = true;
        m_pauses = default;
        ResetTime();
    }

    public virtual void Pause() => m_pauses.Pause(OwnClock);

    public virtual void Resume() => m_pauses.Resume(OwnClock);

    public void SetPaused(bool isPaused)
    {
        if (isPaused)
            Pause();
        else
            Resume();
    }

    public bool IsPaused() => m_pauses.Paused;

    /// <summary>The clock without this component's pauses. It runs on during a pause and steps back when that ends.</summary>
    public float GetTime() => OwnClock - m_pauses.Kept;

    public void StartSmartUpdate()
    {
        var steps = MathF.Ceiling(m_waitInterval / OwnStep);
        m_fixedInterval = float.IsFinite(steps) ? Math.Max(1, (int)steps) : 1;
        m_fixedCount = 0;
        UseSmartUpdate = true;
    }

    public void StopSmartUpdate()
    {
        m_fixedCount = 0;
        UseSmartUpdate = false;
    }

    /// <summary>Calls back after seconds of game time. <paramref name="errSources"/> begins the report when the callback fails.</summary>
    public virtual void DelayCall(float delay, CsCallbackFunc f, string errSources = "")
    {
        StartRoutine(Run());

        IEnumerator Run()
        {
            yield return new WaitSeconds(delay);
            try
            {
                f(XEvent.Empty);
            }
            catch (Exception ex)
            {
                if (errSources == "")
                    GlobalManager.LogError(errSources = "errSources is null");
                GlobalManager.LogException(new InvalidOperationException(errSources + ex.Message, ex));
            }
        }
    }

    /// <summary>Calls back at the end of the next frame, quietly if this was called so.</summary>
    public virtual void NextFrame(CsCallbackFunc f)
    {
        StartRoutine(Run(ZemBridge.IsQuiet));

        IEnumerator Run(bool isQuiet)
        {
            yield return null;
            yield return EndOfFrame.Instance;
            if (isQuiet)
                ZemBridge.Quietly(() => f(XEvent.Empty));
            else
                f(XEvent.Empty);
        }
    }

    public virtual void CallOnTheFrameEnd(CsCallbackFunc f)
    {
        StartRoutine(Run());

        IEnumerator Run()
        {
            yield return EndOfFrame.Instance;
            f(XEvent.Empty);
        }
    }

    /// <summary>The component of this kind on the object with that name somewhere below, or on its children.</summary>
    public T? xComponent<T>(string name) where T : class =>
        gameObject.FindSubObjectRecursive(name)?.GetComponentInChildren<T>(inactiveToo: true);

    private protected virtual void ResetTime() { }

    private protected void RunFrame()
    {
        if (IsPaused())
            return;
        OnRenderFrameUpdate();
        if (InLogicFrame)
            OnLogicFrameUpdate();
    }

    private protected void RunLateFrame()
    {
        if (IsPaused())
            return;
        OnLateRenderFrameUpdate();
        if (InLogicFrame)
            OnLateLogicFrameUpdate();
    }

    private protected void RunFixedStep()
    {
        if (!UseSmartUpdate)
            return;
        // Counts on during a pause, so that the hook runs at once when the pause ends.
        m_fixedCount++;
        if (IsPaused() || m_fixedCount < m_fixedInterval)
            return;
        m_fixedCount = 0;
        SmartUpdate();
    }
}
