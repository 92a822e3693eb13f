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

    /// <summary>The component on the element or below it. Elements that are switched off don't count.</summary>
    public static T? Find<T>(GameObject? at, string name) where T : class => Find(at, name)?.GetComponentInChildren<T>();

    /// <summary>The direct children whose names begin alike, also those that come while the caller walks over them.</summary>
    public static IEnumerable<GameObject> Children(GameObject at, string prefix) =>
        at.GetSubObjects().Where(child => child.Name.StartsWith(prefix ?? "", StringComparison.Ordinal));

    /// <summary>Notes an element that a screen counts on and doesn't have.</summary>
    internal static GameObject? Expect(GameObject? at, string name, GameObject? found)
    {
        if (found is null && at.IsAlive())
            Misses.Note("element", name, at);
        return found;
    }

    /// <summary>
    /// The same for a component. While a screen starts, a switched-off one is a miss too: it stays without its handler.
    /// </summary>
    internal static T? Expect<T>(GameObject? at, string name, GameObject? found) where T : class
    {
        var component = Expect(at, name, found)?.GetComponentInChildren<T>();
        if (component is null && found is not null && (XUI.isStarting || found.GetComponentInChildren<T>(inactiveToo: true) is null))
            Misses.Note("element", $"{name} ({typeof(T).Name})", at);
        return component;
    }
}
