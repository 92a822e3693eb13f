namespace Crownmere;

/// <summary>The things on the screen that the guide can point at, by the names that its steps have for them.</summary>
public static class GuideActionManager
{
    static readonly Dictionary<string, GameObject> s_targets = [];

    /// <summary>Names a thing unless another one has the name.</summary>
    public static void AddClickRect(string key, GameObject obj)
    {
        if (Find(key) is null)
            s_targets[key] = obj;
    }

    public static void ForceAddClickRect(string key, GameObject obj) => s_targets[key] = obj;

    public static void RemoveClickRect(string key) => s_targets.Remove(key);

    public static GameObject? Find(string key) => s_targets.GetValueOrDefault(key).Alive();
}
