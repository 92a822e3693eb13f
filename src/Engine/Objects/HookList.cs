using System.Reflection;

namespace Crownmere.Engine;

/// <summary>
/// Says of a per-frame hook that it only serves others. A class that has none of those is called once, and then no more until its
/// component is switched on again.
/// </summary>
[AttributeUsage(AttributeTargets.Method, Inherited = false)]
public sealed class ServesAttribute(params string[] hooks) : Attribute
{
    public IReadOnlyList<string> Hooks => hooks;
}

/// <summary>The active components that have one kind of per-frame hook. Members may come and go while it runs.</summary>
/// <param name="kind">The list's number, under which each component remembers its place here.</param>
/// <param name="hook">The hook's name: classes that don't have it cost nothing.</param>
sealed class HookList(int kind, string hook)
{
    enum Need { Never, Once, Always }

    const int FewHoles = 32;

    /// <summary>In place of a member's place: not here now, or without such a hook.</summary>
    const int Away = -1, Hookless = -2;

    readonly List<Component?> m_members = [];
    readonly List<Component> m_leaving = [];
    readonly Dictionary<Type, Need> m_known = [];
    int m_holes;

    public void Add(Component component)
    {
        if (component.m_places[kind] != Away) return;
        var need = NeedOf(component.GetType());
        if (need == Need.Never)
        {
            component.m_places[kind] = Hookless;
            return;
        }
        component.m_places[kind] = m_members.Count;
        m_members.Add(component);
        if (need == Need.Once) m_leaving.Add(component);
    }

    public void Remove(Component component)
    {
        if (component.m_places[kind] < 0) return;
        m_members[component.m_places[kind]] = null;
        component.m_places[kind] = Away;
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
        for (var i = m_leaving.Count - 1; i >= 0; i--)
        {
            // Who came meanwhile is yet to be called.
            if (m_leaving[i].m_places[kind] >= count) continue;
            Remove(m_leaving[i]);
            m_leaving.RemoveAt(i);
        }
        if (m_holes > FewHoles && m_holes > m_members.Count / 4) CloseHoles();
    }

    public void Clear()
    {
        m_members.Clear();
        m_leaving.Clear();
        m_holes = 0;
    }

    Need NeedOf(Type type)
    {
        if (m_known.TryGetValue(type, out var need)) return need;
        return m_known[type] = Own(hook) is not { } method ? Need.Never
            : method.GetCustomAttribute<ServesAttribute>() is not { } serves || serves.Hooks.Any(name => Own(name) is not null) ? Need.Always
            : Need.Once;

        // What the class or one above it has made of an empty hook.
        MethodInfo? Own(string name)
        {
            const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
            return type.GetMethod(name, flags, []) is { } method && method.GetBaseDefinition().DeclaringType != method.DeclaringType
                ? method : null;
        }
    }

    void CloseHoles()
    {
        m_members.RemoveAll(static c => c is null);
        for (var i = 0; i < m_members.Count; i++) m_members[i]!.m_places[kind] = i;
        m_holes = 0;
    }
}
