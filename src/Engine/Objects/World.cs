using System.Diagnostics;

namespace Crownmere.Engine;

/// <summary>
/// All scene objects and the loop that runs them. A window steps it once for each picture, a test as it likes:
/// fixed steps, starts, updates, routines, late updates, drawing, routines that waited for the frame's end, destruction.
/// </summary>
public static class World
{
    const int MostFixedSteps = 10;
    const double BreathMilliseconds = 4;

    static readonly HookList s_fixed = new(0, nameof(Component.FixedUpdate)), s_frame = new(1, nameof(Component.Update)),
        s_late = new(2, nameof(Component.LateUpdate));
    static readonly List<Component> s_starts = [];
    static readonly List<IAlive> s_doomed = [];
    static readonly LaterCalls s_calls = new(static () => Time.Now), s_realCalls = new(static () => Time.RealNow);
    static GameObject? s_limbo;
    static long s_breath;

    /// <summary>Told of every exception in a hook, routine or handler.</summary>
    public static Action<Exception> Report { get; set; } = Console.Error.WriteLine;

    /// <summary>
    /// Called every few milliseconds while a frame takes long, such as one that opens a screen, so that no click in the meantime is lost.
    /// </summary>
    public static Action? Meanwhile { get; set; }

    public static IReadOnlyList<GameObject> Roots => RootList;

    internal static List<GameObject> RootList { get; } = [];

    /// <summary>Where discarded objects wait for the end of the frame, out of everyone's sight.</summary>
    internal static GameObject Limbo => s_limbo.Alive() ?? (s_limbo = new GameObject("limbo") { Persistent = true });

    /// <summary>Runs one frame. <paramref name="draw"/> is called when everything has its final place.</summary>
    public static void Step(float seconds, Action? draw = null)
    {
        Time.Advance(seconds);
        Touches.Step();
        for (var i = 0; Time.Pending >= Time.FixedStep && i < MostFixedSteps; i++)
        {
            Time.Pending -= Time.FixedStep;
            RunStarts();
            s_fixed.Run(static c => c.FixedUpdate());
            Routine.Resume(Routine.Phase.FixedStep);
        }
        if (Time.Pending >= Time.FixedStep) Time.Pending = 0;
        RunStarts();
        s_frame.Run(static c => c.Update());
        Routine.Resume(Routine.Phase.Frame);
        s_calls.Run();
        s_realCalls.Run();
        Tween.StepAll();
        s_late.Run(static c => c.LateUpdate());
        RunStarts();
        Box.UpdateAllAnchors();
        if (draw is not null)
            try { draw(); }
            catch (Exception e) { Report(e); }
        Routine.Resume(Routine.Phase.FrameEnd);
        DestroyDoomed();
    }

    /// <summary>Starts what became active since the last start step, also what those starts created.</summary>
    public static void RunStarts()
    {
        for (var i = 0; i < s_starts.Count; i++)
            if (s_starts[i].IsActive) s_starts[i].StartNow();
        s_starts.Clear();
    }

    /// <summary>Finds an object by its full path: "/Desktop/Camera".</summary>
    public static GameObject? Find(string path)
    {
        var parts = path.TrimStart('/').Split('/', 2);
        var root = RootList.Find(o => o.Name == parts[0]);
        return parts.Length == 1 ? root : root?.Find(parts[1]);
    }

    /// <summary>Active objects with this tag.</summary>
    public static IEnumerable<GameObject> FindTagged(string tag)
    {
        return RootList.ToArray().SelectMany(Below);

        IEnumerable<GameObject> Below(GameObject at) => !at.Active ? []
            : at.Children.SelectMany(Below).Prepend(at).Where(o => o.Tag == tag);
    }

    /// <summary>Destroys everything and sets the clocks to zero: a fresh world for the next test.</summary>
    public static void Reset()
    {
        // What is destroyed may leave something behind, such as an effect.
        for (var i = 0; i < MostFixedSteps && RootList.Count > 0; i++)
            foreach (var root in RootList.ToArray()) root.DestroyNow();
        RootList.Clear();
        s_limbo = null;
        s_starts.Clear();
        s_doomed.Clear();
        s_calls.Clear();
        s_realCalls.Clear();
        foreach (var hooks in (HookList[])[s_fixed, s_frame, s_late]) hooks.Clear();
        Routine.Reset();
        Tween.Reset();
        Touches.Reset();
        Layouts.Reset();
        Time.Reset();
    }

    internal static void Breathe()
    {
        if (Meanwhile is null || Stopwatch.GetElapsedTime(s_breath).TotalMilliseconds < BreathMilliseconds) return;
        Meanwhile();
        s_breath = Stopwatch.GetTimestamp();
    }

    internal static void AddRoot(GameObject root) => RootList.Add(root);

    internal static void Doom(IAlive thing) => s_doomed.Add(thing);

    internal static void CallLater(IAlive owner, float seconds, Action action) => s_calls.Add(owner, seconds, action);

    internal static void CallInTime(IAlive owner, float seconds, Action action) => s_realCalls.Add(owner, seconds, action);

    internal static void CancelCalls(IAlive owner)
    {
        s_calls.Cancel(owner);
        s_realCalls.Cancel(owner);
    }

    internal static void Register(Component component)
    {
        if (!component.Started) s_starts.Add(component);
        s_fixed.Add(component);
        s_frame.Add(component);
        s_late.Add(component);
    }

    internal static void Unregister(Component component)
    {
        s_fixed.Remove(component);
        s_frame.Remove(component);
        s_late.Remove(component);
    }

    static void DestroyDoomed()
    {
        for (var i = 0; i < s_doomed.Count; i++)
        {
            if (s_doomed[i] is GameObject o) o.DestroyNow();
            else ((Component)s_doomed[i]).DestroyNow();
        }
        s_doomed.Clear();
    }
}
