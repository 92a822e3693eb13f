namespace Crownmere;

/// <remarks>Units, places and settings in the short form in which a record keeps them.</remarks>
public sealed partial class PlaybackRecorder
{
    /// <summary>A short name for a unit: the units count up as they first appear.</summary>
    public string UIDToKey(string uid)
    {
        if (m_uidToKey.TryGetValue(uid, out var known))
            return (string)known!;
        var key = $"{m_uidToKey.Count + 1}";
        m_uidToKey.SetString(uid, key, oneKey: true);
        m_keyToUid.SetString(key, uid, oneKey: true);
        return key;
    }

    /// <summary>The short name of a unit, or nothing when it is gone.</summary>
    public string GetHeroUID(GameObject? unit) => unit.IsAlive() ? UIDToKey(Uid(unit)) : "";

    public static List<string> GetHeroListUID(IEnumerable<GameObject?> units) =>
        [.. units.Where(unit => unit.IsAlive()).Select(unit => Uid(unit!))];

    /// <summary>"1" for the attacker's side, "2" for the other.</summary>
    public static string GetMasterID(GameObject? actor) => actor == Battle?.GetAPlayer() ? "1" : "2";

    public static List<float> VectorToList(Vector3 pos) => [XUtil.RoundToN(pos.X, 3), XUtil.RoundToN(pos.Y, 3), XUtil.RoundToN(pos.Z, 3)];

    public static List<object?> VectorsToList(IEnumerable<Vector3> points) => [.. points.Select(VectorToList)];

    /// <summary>Settings as a record can keep them: units by name, no callbacks, and only what was set for this one occasion.</summary>
    public JsonTree? PropObjectToString(JsonTree? ps)
    {
        if (ps is null)
            return null;
        var kept = new JsonTree();
        foreach (var (key, value) in ps)
            if (key is not ("on_hit" or "on_over" or "userdata") && ps.TryGetValue(key, out _) && value is not null)
                kept.SetObject(key, Storable(key, value), onekey: true);
        return kept;
    }

    object? Storable(string key, object value) => value switch
    {
        IEnumerable<GameObject?> units when key == "targets" => GetHeroListUID(units),
        _ when key is "target" or "sender" || key.Contains("object") => GetHeroUID(value as GameObject),
        Vector3 point => new List<float> { point.X, point.Y, point.Z },
        Delegate => null,
        _ => value,
    };

    static string Uid(GameObject unit) => unit.GetPropController().GetString("uid");
}
