namespace Crownmere.Engine;

/// <summary>
/// All scene objects and the loop that runs them. A window steps it once for each picture, a test as it likes:
/// fixed steps, starts, updates, routines, late updates, drawing, routines that waited for the frame's end, destruction.
/// </summary>
public static class World
{
    const int MostFixedSteps = 10;

    static readonly HookList[] s_hooks = [new(), new(), new()];
    static readonly List<Component> s_starts = [];
    static readonly List<IAlive> s_doomed = [];
    static readonly List<(IAlive Owner, float Due, Action Action)> s_calls = [];
    static GameObject? s_limbo;

    /// <summary>Told of every exception in a hook, routine or handler.</summary>
    public static Action<Exception> Report { get; set; } = Console.Error.WriteLine;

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
            s_hooks[(int)Hook.Fixed].Run(static c => c.FixedUpdate());
            Routine.Resume(Routine.Phase.FixedStep);
        }
        if (Time.Pending >= Time.FixedStep) Time.Pending = 0;
        RunStarts();
        s_hooks[(int)Hook.Frame].Run(static c => c.Update());
        Routine.Resume(Routine.Phase.Frame);
        RunCalls();
        Tween.StepAll();
        s_hooks[(int)Hook.Late].Run(static c => c.LateUpdate());
        RunStarts();
        Panel.UpdateAllAnchors();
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
        // What objects leave behind while they go takes another round.
        while (RootList.Count > 0)
            foreach (var root in RootList.ToArray()) root.DestroyNow();
        s_limbo = null;
        s_starts.Clear();
        s_doomed.Clear();
        s_calls.Clear();
        foreach (var hooks in s_hooks) hooks.Clear();
        Routine.Reset();
        Tween.Reset();
        Touches.Reset();
        Layouts.Reset();
        Time.Reset();
    }

    internal static void AddRoot(GameObject root) => RootList.Add(root);

    internal static void Doom(IAlive thing) => s_doomed.Add(thing);

    internal static void CallLater(IAlive owner, float seconds, Action action) => s_calls.Add((owner, Time.Now + seconds, action));

    internal static void CancelCalls(IAlive owner) => s_calls.RemoveAll(call => call.Owner == owner);

    internal static void Register(Component component)
    {
        if (!component.Started) s_starts.Add(component);
        var hooks = Hooks.Of(component.GetType());
        for (var i = 0; i < s_hooks.Length; i++)
            if ((hooks & (1 << i)) != 0) s_hooks[i].Add(component, i);
    }

    internal static void Unregister(Component component)
    {
        for (var i = 0; i < s_hooks.Length; i++) s_hooks[i].Remove(component, i);
    }

    static void RunCalls()
    {
        for (var i = 0; i < s_calls.Count; i++)
        {
            if (s_calls[i].Due > Time.Now) continue;
            var (owner, _, action) = s_calls[i];
            s_calls.RemoveAt(i--);
            if (owner.Destroyed) continue;
            try { action(); }
            catch (Exception e) { Report(e); }
            i = Math.Min(i, s_calls.Count - 1);
        }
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

    /// <summary>The components that have one kind of per-frame hook. Members may come and go while it runs.</summary>
    sealed class HookList
    {
        readonly List<Component?> m_members = [];
        int m_holes;

        public void Add(Component component, int kind)
        {
            if (component.m_places[kind] >= 0) return;
            component.m_places[kind] = m_members.Count;
            m_members.Add(component);
        }

        public void Remove(Component component, int kind)
        {
            if (component.m_places[kind] < 0) return;
            m_members[component.m_places[kind]] = null;
            component.m_places[kind] = -1;
            m_holes++;
        }

        public void Run(Action<Component> hook)
        {
            var count = m_members.Count;
            for (var i = 0; i < count; i++)
            {
                if (m_members[i] is not { } component) continue;
                try
                {
                    hook(component);
                }
                catch (Exception e)
                {
                    Report(e);
                    component.Enabled = false;
                }
            }
            if (m_holes > 32 && m_holes > m_members.Count / 4) Close();
        }

        public void Clear()
        {
            m_members.Clear();
            m_holes = 0;
        }

        void Close()
        {
            var kind = Array.IndexOf(s_hooks, this);
            m_members.RemoveAll(c => c is null);
            for (var i = 0; i < m_members.Count; i++) m_members[i]!.m_places[kind] = i;
            m_holes = 0;
        }
    }

    enum Hook { Fixed, Frame, Late }

    /// <summary>Which per-frame hooks a class really has, so that the others cost nothing.</summary>
    static class Hooks
    {
        static readonly Dictionary<Type, int> s_known = [];

        public static int Of(Type type)
        {
            if (s_known.TryGetValue(type, out var hooks)) return hooks;
            string[] names = [nameof(Component.FixedUpdate), nameof(Component.Update), nameof(Component.LateUpdate)];
            for (var i = 0; i < names.Length; i++)
                if (type.GetMethod(names[i], Flags, []) is { } method && method.DeclaringType != typeof(Component)) hooks |= 1 << i;
            return s_known[type] = hooks;
        }

        const System.Reflection.BindingFlags Flags = System.Reflection.BindingFlags.Instance
            | System.Reflection.BindingFlags.Public | System.Reflection.BindingFlags.NonPublic;
    }
}
