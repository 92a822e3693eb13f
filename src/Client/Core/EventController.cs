namespace Crownmere;

/// <summary>
/// Carries news by dotted names: firing "a.b.c" tells the listeners of "a", "a.b" and "a.b.c". Names that nobody
/// listens to cost next to nothing, so fire freely.
/// </summary>
public sealed class EventController : XBattleSmartBehaviour
{
    /// <summary>Above all names.</summary>
    readonly Listeners m_all = new("");
    bool m_hasDestroyEvent;

    public override void OnLogicFrameUpdate()
    {
        if (!m_hasDestroyEvent)
            return;
        m_hasDestroyEvent = false;
        m_all.PurgeAll();
    }

    /// <summary>Registers a method under a name. The same owner and method count once; the owner's end ends it too.</summary>
    public void SetEventListener(string name, Component? owner, CsCallbackFunc csfunc, bool once = false) =>
        m_all.Entry(name).Add(new(csfunc, owner, once));

    public void RemoveEventListener(string name, Component? owner, CsCallbackFunc csfunc)
    {
        if (m_all.Find(name) is not { } listeners)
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

    public void FireEvent(string name, JsonTree? ps = null) => m_all.Find(name, ps ?? JsonTree.Empty);

    /// <summary>Tells the listeners of a name in two parts, which needn't be put together for that.</summary>
    public void FireEvent(string above, string name, JsonTree ps) => m_all.Find(above, ps)?.Find(name, ps);

    /// <summary>Fires one event for each key path of a tree, children before their parent.</summary>
    public void FireEventTreeRecursive(JsonTree change_set, string _parent_path = "", JsonTree? ps = null)
    {
        if ((_parent_path == "" ? m_all : m_all.Find(_parent_path)) is { } listeners)
            FireTree(change_set, listeners, ps ?? JsonTree.Empty);
    }

    public int GetEventHandlerCount(string name, Component? be, bool includingInvalid) =>
        m_all.Find(name)?.Handlers.Count(h => h.behavior.Alive() == be.Alive() && (includingInvalid || !h.IsInvalid())) ?? 0;

    public void ClearEvent(string name) => m_all.Find(name)?.Clear();

    public void ClearAllEvent() => m_all.ClearAll();

    static void FireTree(JsonTree tree, Listeners above, JsonTree ps)
    {
        foreach (var (key, value) in tree)
        {
            if (above.Find(key) is not { } listeners)
                continue;
            if (value is JsonTree below)
                FireTree(below, listeners, ps);
            listeners.Fire(ps);
        }
    }

    /// <summary>
    /// The handlers of one name, and the names below it that someone listens to. The list keeps its order and length while an event goes
    /// through it.
    /// </summary>
    sealed class Listeners(string name)
    {
        Dictionary<string, Listeners>? m_below;
        Dictionary<string, Listeners>.AlternateLookup<ReadOnlySpan<char>> m_byPiece;
        int m_firing;

        public List<XEventHandler> Handlers { get; } = [];

        /// <summary>A name that goes on from this one; null when nobody listens to it, nor to anything below.</summary>
        /// <param name="path">The pieces that it adds.</param>
        /// <param name="news">What the listeners of each piece are told on the way, if anything.</param>
        public Listeners? Find(ReadOnlySpan<char> path, JsonTree? news = null)
        {
            var found = this;
            while (found.m_below is not null)
            {
                var dot = path.IndexOf('.');
                if (!found.m_byPiece.TryGetValue(dot < 0 ? path : path[..dot], out found))
                    return null;
                if (news is not null)
                    found.Fire(news);
                if (dot < 0)
                    return found;
                path = path[(dot + 1)..];
            }
            return null;
        }

        /// <summary>A name that goes on from this one, made if it isn't there.</summary>
        public Listeners Entry(string path)
        {
            var found = this;
            foreach (var piece in path.Split('.'))
                found = found.Find(piece) ?? found.Append(piece);
            return found;
        }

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

        public void ClearAll()
        {
            Clear();
            foreach (var listeners in Names)
                listeners.ClearAll();
            m_below = null;
        }

        public void PurgeAll()
        {
            Purge();
            foreach (var listeners in Names)
                listeners.PurgeAll();
        }

        IEnumerable<Listeners> Names => m_below?.Values ?? Enumerable.Empty<Listeners>();

        Listeners Append(string piece)
        {
            if (m_below is null)
                m_byPiece = (m_below = []).GetAlternateLookup<ReadOnlySpan<char>>();
            return m_below[piece] = new(name == "" ? piece : $"{name}.{piece}");
        }

        void Purge()
        {
            if (m_firing == 0)
                Handlers.RemoveAll(static h => h.IsDestroy());
        }
    }
}
