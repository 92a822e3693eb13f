/*
 * Ties the lifetime of scene objects to a holder. Dispose destroys what is held and empties the
 * holder, so a second call does nothing, while UnOwn lets go and leaves the objects alive. Both
 * classes destroy through the same static method.
 */
namespace Crownmere;

/// <summary>Holds one scene object and destroys it when it gets another.</summary>
public sealed class UnityResourceOwner<T> where T : class, IAlive
{
    T? m_resource;

    public T? value => m_resource;

    public void Own(T res)
    {
        Dispose();
        m_resource = res;
    }

    public void UnOwn() => m_resource = null;

    public void Dispose()
    {
        UnityResourcesOwner<T>.Destroy(m_resource);
        m_resource = null;
    }
}

/// <summary>Holds several scene objects and destroys them together.</summary>
public sealed class UnityResourcesOwner<T> where T : class, IAlive
{
    readonly List<T> m_resources = [];

    public void Own(T res) => m_resources.Add(res);

    public void UnOwn() => m_resources.Clear();

    public void Dispose()
    {
        m_resources.ForEach(Destroy);
        m_resources.Clear();
    }

    internal static void Destroy(T? resource)
    {
        // Null matches neither pattern, so disposing of an owner that holds nothing has no effect.
        if (resource is GameObject go)
            go.Destroy();
        else if (resource is Component component)
            component.Destroy();
    }
}
