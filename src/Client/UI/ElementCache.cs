namespace Crownmere;

/// <summary>Remembers the elements found below one object, so that screens may ask by name in every frame.</summary>
sealed class ElementCache
{
    readonly Dictionary<string, GameObject> m_known = [];

    /// <summary>Only plain names are remembered; paths are searched for each time.</summary>
    public GameObject? Find(GameObject at, string name)
    {
        if (m_known.TryGetValue(name, out var known) && known.IsAlive())
            return known;
        var found = Elements.Find(at, name);
        if (found is not null && !name.Contains('/'))
            m_known[name] = found;
        return found;
    }
}
