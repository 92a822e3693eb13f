namespace Crownmere.Engine;

/// <summary>The names of the object layers. A name gets its number when it is first used.</summary>
public static class Layers
{
    static readonly List<string> s_names = ["Default", "UI", "Terrain", "Box", "XObject", "Corpse", "Trigger", "Ignore"];

    public static int Find(string name)
    {
        var index = s_names.IndexOf(name);
        if (index >= 0) return index;
        s_names.Add(name);
        return s_names.Count - 1;
    }
}
