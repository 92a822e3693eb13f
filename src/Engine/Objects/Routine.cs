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

    public void Stop()
    {
        if (Done) return;
        Done = true;
        m_owner.m_routines?.Remove(this);
        try
        {
            (m_steps as IDisposable)?.Dispose();
        }
        catch (NotSupportedException)
        {
            // A routine that stops itself is still running and can't be disposed; it ends at its next yield.
        }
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
        try
        {
            if (!m_steps.MoveNext())
            {
                Stop();
                return;
            }
        }
        catch (Exception e)
        {
            World.Report(e);
            Stop();
            return;
        }
        m_wait = Last = m_steps.Current;
        if (m_wait is WaitSeconds wait) m_due = Time.ExactNow + wait.Seconds;
    }
}
