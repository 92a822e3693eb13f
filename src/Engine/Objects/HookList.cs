using System.Reflection;

namespace Crownmere.Engine;

/// <summary>The active components that have one kind of per-frame hook. Members may come and go while it runs.</summary>
/// <param name="kind">The list's number, under which each component remembers its place here.</param>
/// <param name="hook">The hook's name: classes that don't have it cost nothing.</param>
sealed class HookList(int kind, string hook)
{
    const int FewHoles = 32;

    readonly List<Component?> m_members = [];
    readonly Dictionary<Type, bool> m_known = [];
    int m_holes;

    public void Add(Component component)
    {
        if (component.m_places[kind] >= 0 || !Has(component.GetType())) return;
        component.m_places[kind] = m_members.Count;
        m_members.Add(component);
    }

    public void Remove(Component component)
    {
        if (component.m_places[kind] < 0) return;
        m_members[component.m_places[kind]] = null;
        component.m_places[kind] = -1;
        m_holes++;
    }

    /// <summary>Calls the hook of all who are members now. One that throws is switched off.</summary>
    public void Run(Action<Component> call)
    {
        var count = m_members.Count;
        for (var i = 0; i < count; i++)
        {
            if (m_members[i] is not { } component) continue;
            try
            {
                call(component);
            }
            catch (Exception e)
            {
                World.Report(e);
                component.Enabled = false;
            }
        }
        if (m_holes > FewHoles && m_holes > m_members.Count / 4) CloseHoles();
    }

    public void Clear()
    {
        m_members.Clear();
        m_holes = 0;
    }

    bool Has(Type type)
    {
        if (m_known.TryGetValue(type, out var has)) return has;
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        return m_known[type] = type.GetMethod(hook, flags, []) is { } method && method.DeclaringType != typeof(Component);
    }

    void CloseHoles()
    {
        m_members.RemoveAll(static c => c is null);
        for (var i = 0; i < m_members.Count; i++) m_members[i]!.m_places[kind] = i;
        m_holes = 0;
    }
}
