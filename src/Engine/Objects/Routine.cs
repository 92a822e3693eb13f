using System.Collections;

namespace Crownmere.Engine;

/// <summary>Yield this to go on after so many seconds of game time.</summary>
public sealed record WaitSeconds(float Seconds);

/// <summary>Yield this to go on when the frame has been drawn.</summary>
public sealed class EndOfFrame
{
    public static readonly EndOfFrame Instance = new();
}

/// <summary>Yield this to go on in the next fixed step.</summary>
public sealed class NextFixedStep
{
    public static readonly NextFixedStep Instance = new();
}

/// <summary>
/// Steps that run over several frames. They may yield <see cref="WaitSeconds"/>, <see cref="EndOfFrame"/>,
/// <see cref="NextFixedStep"/> or another routine; anything else waits for the next frame.
/// </summary>
public sealed class Routine
{
    internal enum Phase { Frame, FixedStep, FrameEnd }

    static readonly List<Routine> s_running = [];

    readonly Component m_owner;
    readonly IEnumerator m_steps;
    object? m_wait;
    double m_due;
    int m_frame;
    bool m_isMoving;

    Routine(Component owner, IEnumerator steps) => (m_owner, m_steps) = (owner, steps);

    /// <summary>The last value that was yielded.</summary>
    public object? Last { get; private set; }

    public bool Done { get; private set; }

    internal static Routine Run(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        if (owner.Destroyed)
        {
            routine.Done = true;
            return routine;
        }
        (owner.m_routines ??= []).Add(routine);
        s_running.Add(routine);
        routine.Go();
        return routine;
    }

    /// <summary>Ends the steps here; those that stop themselves end at their next yield.</summary>
    public void Stop()
    {
        if (Done) return;
        Done = true;
        m_owner.m_routines?.Remove(this);
        if (!m_isMoving) CleanUp();
    }

    internal static void Resume(Phase phase)
    {
        for (var i = 0; i < s_running.Count; i++)
            if (!s_running[i].Done && s_running[i].Ready(phase)) s_running[i].Go();
        if (phase == Phase.FrameEnd) s_running.RemoveAll(static r => r.Done);
    }

    internal static void Reset() => s_running.Clear();

    bool Ready(Phase phase) => m_wait switch
    {
        EndOfFrame => phase == Phase.FrameEnd,
        NextFixedStep => phase == Phase.FixedStep,
        WaitSeconds => phase == Phase.Frame && Time.HasCome(m_due),
        Routine other => phase == Phase.Frame && other.Done,
        _ => phase == Phase.Frame && Time.Frame > m_frame,
    };

    void Go()
    {
        m_frame = Time.Frame;
        var goesOn = false;
        m_isMoving = true;
        try { goesOn = m_steps.MoveNext(); }
        catch (Exception e) { World.Report(e); }
        m_isMoving = false;
        if (goesOn)
        {
            m_wait = Last = m_steps.Current;
            if (m_wait is WaitSeconds wait) m_due = Time.Now + wait.Seconds;
        }
        if (Done) CleanUp();
        else if (!goesOn) Stop();
    }

    /// <summary>Runs what the steps have in their "finally".</summary>
    void CleanUp() => (m_steps as IDisposable)?.Dispose();
}
