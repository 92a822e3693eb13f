namespace Crownmere;

/// <summary>
/// The data of the player, of a battle unit or of the game as a whole: a tree read and written by dotted paths. Every
/// change is announced on the object's <see cref="EventController"/> as "property_change." and the path.
/// </summary>
public sealed partial class PropController : XSmartBehaviour
{
    const string ChangeEvent = "property_change";

    JsonTree m_jsonTree = new();
    EventController? m_eventCtrl;
    JsonTree? m_changeData;

    /// <summary>Tells a listener whose data has changed; the same for all single changes.</summary>
    JsonTree ChangeData => m_changeData ??= new JsonTree { ["go"] = gameObject, frozen = true };

    public void SetPropertyChangeEventListener(string path, Component b, CsCallbackFunc func) =>
        Events?.SetEventListener(EventName(path), b, func);

    public void ClearPropertyChangeEventListener(string path, Component b, CsCallbackFunc func) =>
        Events?.RemoveEventListener(EventName(path), b, func);

    /// <summary>Listens too, but calls back once in the next frame for all changes that one frame brings under a key.</summary>
    public void SetPropertyChangeEventListenerNextFrameOnce(string path, string key, XSmartBehaviour b, CsCallbackFunc func) =>
        SetPropertyChangeEventListener(path, b, e =>
        {
            // Events are used again after the call, so this one is copied for later.
            var first = new XEvent { eventName = e.eventName, ps = e.ps };
            b.NextFrameOnce(key, _ => func(first));
        });

    public void FirePropertyChangeEvent(string path) => FirePropertyChangeEvent(path, ChangeData);

    public void FirePropertyChangeEvent(string path, JsonTree p) => Events?.FireEvent(ChangeEvent, path, p);

    /// <summary>Announces every path of a tree of changes, the deeper ones first.</summary>
    public void FirePropertyChangeEvent(JsonTree change_set) =>
        Events?.FireEventTreeRecursive(change_set, ChangeEvent, JsonTree.Create("go", gameObject, "change_set", change_set));

    /// <summary>
    /// Takes over a block of server data, whose keys are paths, and announces it when all of it is in place. Empty entries remove. What a
    /// tree no longer has that takes the place of another is news too, to those who listen to that part.
    /// </summary>
    public void UpdatePropertySet(JsonTree? change_set)
    {
        if (change_set is null)
            return;
        var changed = new JsonTree();
        List<string> removed = [];
        foreach (var (path, news) in change_set)
        {
            var value = news;
            if (!Takes(path, ref value))
                continue;
            changed.SetObject(path, WithLost(value, GetObject(path)));
            if (value is null)
                removed.Add(path);
            else
                m_jsonTree.SetObject(path, value);
        }
        foreach (var path in removed)
            m_jsonTree.Remove(path);
        FirePropertyChangeEvent(changed);
    }

    /// <summary>Takes over a record that was fetched anew. Whoever keeps a part of it, such as a piece of equipment, sees the news too.</summary>
    public void Renew(string path, JsonTree record)
    {
        object? news = record;
        if (!Takes(path, ref news))
            return;
        record = (JsonTree)news!;
        if (GetSubJsonTree(path) is not { } known || known == record)
        {
            UpdatePropertySet(new() { [path] = record });
            return;
        }
        var changed = new JsonTree();
        changed.SetObject(path, WithLost(record, known));
        known.BecomeLike(record);
        FirePropertyChangeEvent(changed);
    }

    /// <summary>For developers: writes all of the data into the log.</summary>
    public void PrintPropJsonTree() => GlobalManager.Log(m_jsonTree.ToString());

    EventController? Events => m_eventCtrl.Alive() ?? (m_eventCtrl = gameObject.GetComponent<EventController>());

    /// <summary>What is new where something else was: the new value, and empty entries for the parts that it lacks.</summary>
    static object? WithLost(object? value, object? before)
    {
        if (before is not JsonTree old || value == before)
            return value;
        var (now, news) = (value as JsonTree ?? JsonTree.Empty, (JsonTree?)null);
        foreach (var (key, part) in old)
        {
            var own = now[key];
            var told = WithLost(own, part);
            if (told is not null && told == own)
                continue;
            if (news is null)
            {
                news = new();
                foreach (var (name, kept) in now)
                    news[name] = kept;
            }
            news[key] = told;
        }
        return news ?? value;
    }

    static string EventName(string path) => path == "" ? ChangeEvent : $"{ChangeEvent}.{path}";
}
