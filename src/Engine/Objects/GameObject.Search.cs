using System.Collections.Concurrent;

namespace Crownmere.Engine;

/// <remarks>Finds components and objects. Names are matched letter for letter.</remarks>
public sealed partial class GameObject
{
    /// <summary>From so many components on the object remembers which one is the first of a kind.</summary>
    const int Many = 16;

    ConcurrentDictionary<Type, Component?>? m_firsts;

    /// <summary>The first component of this kind; classes and interfaces both serve.</summary>
    public T? GetComponent<T>() where T : class
    {
        // The player has a controller for each feature, and everybody asks him for them all the time.
        if (m_components.Count >= Many)
            return (m_firsts ??= []).GetOrAdd(typeof(T), static (type, at) => at.GetComponent(type), this) as T;
        foreach (var component in m_components)
            if (component is T wanted) return wanted;
        return null;
    }

    public Component? GetComponent(Type type) => m_components.Find(type.IsInstanceOfType);

    public IEnumerable<T> GetComponents<T>() where T : class => m_components.ToArray().OfType<T>();

    /// <summary>The first one on this object or below it, depth first; by default only on active objects.</summary>
    public T? GetComponentInChildren<T>(bool inactiveToo = false) where T : class => inactiveToo || Active ? First<T>(inactiveToo) : null;

    /// <summary>
    /// For whoever writes what will show, be it now or later: the first one that shows whenever this object does, or else one that is
    /// switched off.
    /// </summary>
    public T? FindComponent<T>() where T : class => First<T>(false) ?? First<T>(true);

    public List<T> GetComponentsInChildren<T>(bool inactiveToo = false) where T : class
    {
        var found = new List<T>();
        Collect(this);
        return found;

        void Collect(GameObject at)
        {
            if (!inactiveToo && !at.Active) return;
            foreach (var component in at.m_components)
                if (component is T wanted) found.Add(wanted);
            foreach (var child in at.m_children) Collect(child);
        }
    }

    /// <summary>The nearest one on this object or above it.</summary>
    public T? GetComponentInParent<T>() where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at.GetComponent<T>() is { } found) return found;
        return null;
    }

    /// <summary>A direct child by name, or a deeper one by a path of names with slashes. Inactive ones count.</summary>
    public GameObject? Find(string path)
    {
        var (at, start) = (this, 0);
        for (var slash = path.IndexOf('/'); slash >= 0; slash = path.IndexOf('/', start))
        {
            if (at.Child(path.AsSpan(start, slash - start)) is not { } next) return null;
            (at, start) = (next, slash + 1);
        }
        return at.Child(path.AsSpan(start));
    }

    /// <summary>Like <see cref="Find"/>, then the same below each child in order, depth first.</summary>
    public GameObject? FindDeep(string path)
    {
        // Most objects have no children, and screens have thousands.
        if (m_children.Count == 0) return null;
        if (Find(path) is { } near) return near;
        foreach (var child in m_children)
            if (child.FindDeep(path) is { } far) return far;
        return null;
    }

    GameObject? Child(ReadOnlySpan<char> name)
    {
        foreach (var child in m_children)
            if (name.SequenceEqual(child.Name)) return child;
        return null;
    }

    T? First<T>(bool inactiveToo) where T : class
    {
        if (GetComponent<T>() is { } own) return own;
        foreach (var child in m_children)
            if ((inactiveToo || child.m_activeSelf) && child.First<T>(inactiveToo) is { } found) return found;
        return null;
    }
}
