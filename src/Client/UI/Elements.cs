namespace Crownmere;

/// <summary>
/// Finds the elements of a screen by name. Use it where an element may well be absent; what a screen must have is asked for
/// through the lookups of <see cref="XUIBehaviour"/> and <see cref="WidgetEx"/>, which note what they don't find.
/// </summary>
public static class Elements
{
    /// <summary>A name anywhere below; or a path whose first name may lie anywhere and whose others are each a direct child.</summary>
    public static GameObject? Find(GameObject? at, string name)
    {
        if (!at.IsAlive())
            return null;
        var slash = name.IndexOf('/');
        return slash < 0 ? at.FindDeep(name) : at.FindDeep(name[..slash])?.Find(name[(slash + 1)..]);
    }

    /// <summary>The component on the element or below it; one that shows comes before one that is switched off.</summary>
    public static T? Find<T>(GameObject? at, string name) where T : class => Find(at, name)?.FindComponent<T>();

    /// <summary>The direct children whose names begin alike, also those that come while the caller walks over them.</summary>
    public static IEnumerable<GameObject> Children(GameObject at, string prefix) =>
        at.GetSubObjects().Where(child => child.Name.StartsWith(prefix ?? "", StringComparison.Ordinal));

    /// <summary>
    /// An element that a screen counts on. A missing one is noted, and a stand-in that nobody sees takes what was meant for it,
    /// so that the rest of the screen works.
    /// </summary>
    internal static GameObject Expect(GameObject? at, string name, GameObject? found)
    {
        if (found is not null)
            return found;
        Miss(at, name);
        return StandIn<Label>(name).gameObject;
    }

    /// <summary>A component that a screen counts on. A missing one is noted, and has a stand-in.</summary>
    internal static T Expect<T>(GameObject? at, string name, GameObject? found) where T : Component =>
        found?.FindComponent<T>() ?? Missing<T>(at, name);

    internal static T Missing<T>(GameObject? at, string name) where T : Component
    {
        Miss(at, $"{name} ({typeof(T).Name})");
        return StandIn<T>(name);
    }

    static void Miss(GameObject? at, string name)
    {
        if (at.IsAlive())
            Misses.Note("element", name, at);
    }

    /// <summary>An element of its own with what most components look for beside them. It lives until the end of the frame.</summary>
    static T StandIn<T>(string name) where T : Component
    {
        var standIn = new GameObject(name);
        standIn.AddComponent<Panel>();
        standIn.AddComponent<Label>();
        var component = standIn.GetComponent<T>() ?? (T)standIn.AddComponent(typeof(T));
        standIn.Discard();
        return component;
    }
}
