/*
 * Reads go straight to the tree by path. Most setters compare the new value with the present one
 * and pass the result to Store, which asks Takes whether the path accepts the value, writes it and
 * announces it if asked. Both SetJson methods and SetPrototype go past Store. The counts of golden
 * eggs lie in the same tree, each beside the time at which it runs out.
 */
namespace Crownmere;

/// <remarks>Reading and writing single values. A value that is already there is neither written nor announced.</remarks>
public sealed partial class PropController
{
    /// <summary>When the next day of the game begins, in server seconds.</summary>
    public int next_day_time
    {
        get
        {
            var known = GetInt("next_day_time");
            var now = Now;
            // A time that has passed is moved on by whole days. If now is two days and 500 seconds
            // after known, the remainder is 500 and the result is known plus three days. At
            // exactly known it is one day later.
            return known <= 0 || now < known ? known : now - (now - known) % Span.Day + Span.Day;
        }
    }

    public bool IsOfficial => false;

    public bool isAdmin() => GetBool("admin");

    /// <summary>
    /// This is the live tree: what a caller changes in it is neither checked by Takes nor
    /// announced.
    /// </summary>
    public JsonTree __GetJsonTree() => m_jsonTree;

    public bool ContainsKey(string path) => m_jsonTree.GetObject(path) is not null;

    public string GetString(string path, string def = "") => m_jsonTree.GetString(path, def)!;

    public int GetInt(string path, int def = 0) => m_jsonTree.GetInt(path, def);

    public long GetInt64(string path, long def = 0) => m_jsonTree.GetInt64(path, def);

    public float GetFloat(string path, float def = 0) => m_jsonTree.GetFloat(path, def);

    public double GetDouble(string path, float def = 0) => m_jsonTree.GetDouble(path, def);

    public bool GetBool(string path, bool def = false) => m_jsonTree.GetBool(path, def);

    public DateTime GetTime(string path) => m_jsonTree.GetTime(path);

    public string GetJson(string path) => m_jsonTree.GetJson(path);

    public object? GetObject(string path) => m_jsonTree.GetObject(path);

    public JsonTree? GetSubJsonTree(string path, JsonTree? def = null) => m_jsonTree.GetSubJsonTree(path, def);

    public JsonTree GetTree(string path) => m_jsonTree.GetTree(path);

    public List<JsonTree> GetSubJsonTreeList(string path) => m_jsonTree.GetSubJsonTreeList(path);

    public List<string> GetStringList(string path) => m_jsonTree.GetStringList(path);

    public void SetString(string path, string value, bool fireEvent) => Store(path, value, fireEvent, value != GetString(path));

    /// <summary>
    /// The default int.MinValue lets a first 0 at a missing path count as a change.
    /// </summary>
    public void SetInt(string path, int value, bool fireEvent, bool oneKey = false) =>
        Store(path, value, fireEvent, value != GetInt(path, int.MinValue), oneKey);

    public void SetInt64(string path, long value, bool fireEvent) => Store(path, value, fireEvent, value != GetInt64(path));

    public void SetFloat(string path, float value, bool fireEvent) => Store(path, value, fireEvent, value != GetFloat(path));

    public void SetBool(string path, bool value, bool fireEvent) => Store(path, value, fireEvent, value != GetBool(path));

    /// <summary>
    /// Counts as changed even if the time is the same.
    /// </summary>
    public void SetTime(string path, DateTime value, bool fireEvent) => Store(path, value, fireEvent, true);

    /// <summary>
    /// Compares references: an equal number in a new box is a change, but a tree altered in place
    /// and set again is not.
    /// </summary>
    public void SetObject(string path, object? value, bool fireEvent) => Store(path, value, fireEvent, value != GetObject(path));

    public void SetSubJsonTree(string path, JsonTree? value, bool fireEvent) => SetObject(path, value, fireEvent);

    public void SetSubJsonTreeList(string path, List<JsonTree>? value, bool fireEvent) => SetObject(path, value, fireEvent);

    public void SetJson(string path, string jsonText, bool fireEvent)
    {
        // Writes without asking Takes or comparing.
        m_jsonTree.SetJsonString(path, jsonText);
        if (fireEvent)
            FirePropertyChangeEvent(path);
    }

    /// <summary>Puts another tree in place of this one, without a word to anyone.</summary>
    public void SetJson(JsonTree cfg) => m_jsonTree = cfg;

    public void SetPrototype(JsonTree? proto) => m_jsonTree.prototype = proto;

    /// <summary>How many golden eggs of a kind were used today.</summary>
    public int gold_egg_num(string itemId)
    {
        var (count, reset) = GoldEggPaths(itemId);
        // The first reading stores the day's end as the server gave it. If that has passed
        // already, the next check sets the count to 0.
        if (GetInt(reset) == 0)
            SetInt(reset, GetInt("next_day_time"), false);
        // The stored end lies before the coming one, so a new day has begun.
        if (GetInt(reset) < next_day_time)
            gold_egg_num(itemId, 0);
        return GetInt(count);
    }

    public void gold_egg_num(string itemId, int num)
    {
        // Replaces the count rather than adding to it, and makes it last until the next day
        // begins.
        var (count, reset) = GoldEggPaths(itemId);
        SetInt(count, num, false);
        SetInt(reset, next_day_time, false);
    }

    /// <summary>The path of every plain value in a tree, and of each empty one below it. All begin with a key.</summary>
    public List<string> GetJsonTreeAllTempKeyList(string key, JsonTree jt)
    {
        // For key "a" and a tree with b = 1, c holding d = 2, and an empty e, this gives a.b,
        // a.c.d and a.e.
        List<string> paths = [];
        foreach (var (name, value) in jt)
        {
            var path = $"{key}.{name}";
            if (value is JsonTree { Count: > 0 } below)
                paths.AddRange(GetJsonTreeAllTempKeyList(path, below));
            else
                paths.Add(path);
        }
        return paths;
    }

    static (string Count, string Reset) GoldEggPaths(string itemId) => ($"gold_egg_num.{itemId}", $"gold_egg_num.{itemId}_next_time");

    void Store(string path, object? value, bool fireEvent, bool changed, bool oneKey = false)
    {
        // Takes comes first because it also notes how new the word about this path is, even if the
        // value stays the same. It may put a merged copy in place of value, while changed still
        // speaks of the caller's value.
        if (!Takes(path, ref value) || !changed)
            return;
        m_jsonTree.SetObject(path, value, oneKey);
        if (fireEvent)
            FirePropertyChangeEvent(path);
    }
}
