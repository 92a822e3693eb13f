namespace Crownmere.Engine;

/// <summary>
/// A piece of behaviour on a <see cref="GameObject"/>. Hooks run in this order: Awake and OnEnable when the object is
/// first active, Start before the first frame, then FixedUpdate, Update and LateUpdate, OnDisable, OnDestroy.
/// A hook that throws is reported and switches off this component alone.
/// </summary>
public abstract class Component : IAlive
{
    internal readonly int[] m_places = [-1, -1, -1];
    internal List<Routine>? m_routines;
    internal bool m_awake, m_live;
    bool m_enabled = true;

    public GameObject gameObject { get; internal set; } = null!;

    public bool Destroyed { get; internal set; }

    /// <summary>Set once Start has run, or when someone has run it by hand.</summary>
    public bool Started { get; internal set; }

    public bool Enabled
    {
        get => m_enabled;
        set { if (Change(ref m_enabled, value) && !Destroyed && m_awake && gameObject.Active) Switch(value); }
    }

    /// <summary>Enabled, on an active object and not destroyed.</summary>
    public bool IsActive => m_enabled && !Destroyed && gameObject.Active;

    protected internal virtual void Awake() { }

    protected internal virtual void OnEnable() { }

    protected internal virtual void Start() { }

    protected internal virtual void FixedUpdate() { }

    protected internal virtual void Update() { }

    protected internal virtual void LateUpdate() { }

    protected internal virtual void OnDisable() { }

    protected internal virtual void OnDestroy() { }

    /// <summary>Runs when this object or one above it got another parent.</summary>
    protected internal virtual void OnParentChanged() { }

    /// <summary>Runs Start now unless it has run.</summary>
    public void StartNow()
    {
        if (Started || Destroyed) return;
        Started = true;
        Guard(this, static c => c.Start());
    }

    /// <summary>Runs the steps up to their first yield at once, the rest in later frames. Ends with this component's object.</summary>
    public Routine StartRoutine(System.Collections.IEnumerator steps) => Routine.Run(this, steps);

    public void StopRoutine(Routine? routine) => routine?.Stop();

    public void StopAllRoutines()
    {
        if (m_routines is null) return;
        foreach (var routine in m_routines.ToArray()) routine.Stop();
    }

    /// <summary>Calls back after scaled seconds, also when the object has become inactive meanwhile.</summary>
    public void CallLater(float seconds, Action action) => World.CallLater(this, seconds, action);

    /// <summary>Calls back for what the calendar brings: it is also there in time when a battle ran faster, or the machine slept.</summary>
    public void CallInTime(float seconds, Action action) => World.CallInTime(this, seconds, action);

    public void CancelCalls() => World.CancelCalls(this);

    public T? GetComponent<T>() where T : class => gameObject.GetComponent<T>();

    /// <summary>Removes this component at the end of the frame.</summary>
    public void Destroy() => World.Doom(this);

    public void DestroyNow()
    {
        if (Destroyed) return;
        if (m_live) Switch(false);
        Destroyed = true;
        StopAllRoutines();
        World.CancelCalls(this);
        gameObject.Forget(this);
        if (m_awake) Guard(this, static c => c.OnDestroy());
    }

    internal void Activate()
    {
        if (!m_awake)
        {
            m_awake = true;
            Guard(this, static c => c.Awake());
        }
        if (IsActive && !m_live) Switch(true);
    }

    internal void Switch(bool on)
    {
        if (m_live == on) return;
        m_live = on;
        if (on)
        {
            World.Register(this);
            Guard(this, static c => c.OnEnable());
        }
        else
        {
            World.Unregister(this);
            Guard(this, static c => c.OnDisable());
        }
    }

    internal static void Guard(Component component, Action<Component> hook)
    {
        World.Breathe();
        try
        {
            hook(component);
        }
        catch (Exception e)
        {
            World.Report(e);
        }
    }
}
