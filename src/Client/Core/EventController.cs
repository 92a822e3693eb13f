namespace Crownmere;

/// <summary>
/// Carries news by dotted names: firing "a.b.c" tells the listeners of "a", "a.b" and "a.b.c". Names that nobody
/// listens to cost next to nothing, so fire freely.
/// </summary>
public sealed class EventController : XBattleSmartBehaviour
{
    /// <summary>Has an entry for every name that someone listens to, and for all names above it.</summary>
    readonly Dictionary<string, Listeners> m_eventMap = [];
    readonly Dictionary<string, Listeners>.AlternateLookup<ReadOnlySpan<char>> m_byPiece;
    bool m_hasDestroyEvent;

    public EventController() => m_byPiece = m_eventMap.GetAlternateLookup<ReadOnlySpan<char>>();

    public override void OnLogicFrameUpdate()
    {
        if (!m_hasDestroyEvent)
            return;
        m_hasDestroyEvent = false;
        foreach (var listeners in m_eventMap.Values)
            listeners.Purge();
    }

    /// <summary>Registers a method under a name. The same owner and method count once; the owner's end ends it too.</summary>
    public void SetEventListener(string name, Component? owner, CsCallbackFunc csfunc, bool once = false) =>
        Entry(name).Add(new(csfunc, owner, once));

    public void RemoveEventListener(string name, Component? owner, CsCallbackFunc csfunc)
    {
        if (!m_eventMap.TryGetValue(name, out var listeners))
            return;
        foreach (var handler in listeners.Handlers)
        {
            if (handler.behavior.Alive() != owner.Alive() || handler.csfunc != csfunc)
                continue;
            handler.FlagDestroy();
            m_hasDestroyEvent = true;
        }
    }

    public void FireEvent(XEvent e) => FireEvent(e.eventName, e.ps);

    public void FireEvent(string name, JsonTree? ps = null) => FireEvent(name.AsSpan(), ps ?? JsonTree.Empty);

    public void FireEvent(ReadOnlySpan<char> name, JsonTree ps)
    {
        for (var i = 0; i <= name.Length; i++)
        {
            if (i < name.Length && name[i] != '.')
                continue;
            if (!m_byPiece.TryGetValue(name[..i], out var listeners))
                return;
            listeners.Fire(ps);
        }
    }

    /// <summary>Fires one event for each key path of a tree, children before their parent.</summary>
    public void FireEventTreeRecursive(JsonTree change_set, string _parent_path = "", JsonTree? ps = null)
    {
        var path = new PathWriter(_parent_path);
        FireTree(change_set, ref path, ps ?? JsonTree.Empty);
        path.Dispose();
    }

    public int GetEventHandlerCount(string name, Component? be, bool includingInvalid) =>
        !m_eventMap.TryGetValue(name, out var listeners) ? 0
            : listeners.Handlers.Count(h => h.behavior.Alive() == be.Alive() && (includingInvalid || !h.IsInvalid()));

    public void ClearEvent(string name)
    {
        if (m_eventMap.TryGetValue(name, out var listeners))
            listeners.Clear();
    }

    public void ClearAllEvent()
    {
        foreach (var listeners in m_eventMap.Values)
            listeners.Clear();
        m_eventMap.Clear();
    }

    Listeners Entry(string name)
    {
        if (m_eventMap.TryGetValue(name, out var known))
            return known;
        var dot = name.LastIndexOf('.');
        if (dot >= 0)
            Entry(name[..dot]);
        return m_eventMap[name] = new(name);
    }

    void FireTree(JsonTree tree, ref PathWriter path, JsonTree ps)
    {
        var parentLength = path.Length;
        foreach (var (key, value) in tree)
        {
            path.Append(key);
            if (m_byPiece.TryGetValue(path.Text, out var listeners))
            {
                if (value is JsonTree below)
                    FireTree(below, ref path, ps);
                listeners.Fire(ps);
            }
            path.Length = parentLength;
        }
    }

    /// <summary>The handlers of one name. The list keeps its order and length while an event goes through it.</summary>
    sealed class Listeners(string name)
    {
        int m_firing;

        public List<XEventHandler> Handlers { get; } = [];

        public void Add(XEventHandler handler)
        {
            // Under a name that is never fired again, nothing else would forget the owners that have ended.
            if (m_firing == 0)
                Handlers.RemoveAll(static h => h.behavior is { Destroyed: true });
            foreach (var earlier in Handlers)
            {
                if (earlier.IsSame(handler))
                    earlier.FlagDestroy();
            }
            Handlers.Add(handler);
        }

        /// <summary>Tells the newest listener first.</summary>
        public void Fire(JsonTree ps)
        {
            if (Handlers.Count == 0)
                return;
            var e = XEvent.AllocateEvent();
            (e.eventName, e.ps) = (name, ps);
            var dead = false;
            m_firing++;
            for (var i = Handlers.Count - 1; i >= 0; i--)
            {
                Handlers[i].OnCall(e);
                dead |= Handlers[i].IsDestroy();
            }
            m_firing--;
            XEvent.FreeEvent(e);
            if (dead)
                Purge();
        }

        /// <summary>Ends all handlers; an event that is on its way finds none of them any more.</summary>
        public void Clear()
        {
            foreach (var handler in Handlers)
                handler.FlagDestroy();
            Purge();
        }

        public void Purge()
        {
            if (m_firing == 0)
                Handlers.RemoveAll(static h => h.IsDestroy());
        }
    }
}
