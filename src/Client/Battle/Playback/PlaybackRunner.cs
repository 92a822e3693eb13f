namespace Crownmere;

/// <summary>
/// Shows a recorded battle again: whenever the battle clock reaches an entry of the record, the units on the field do what it says.
/// Nobody decides anything here.
/// </summary>
public sealed partial class PlaybackRunner : XSmartBehaviour
{
    static readonly string s_tick = PlaybackRecorder.encodeKey("tick");

    List<JsonTree>? m_playbackSeqList;
    JsonTree m_uidMapping = JsonTree.Empty;

    /// <summary>The next entry to show.</summary>
    int m_currentPlayIndex;

    static BattleState Battle => GlobalManager.currentBattleState!;

    /// <param name="records">What <see cref="PlaybackRecorder.GetSeqList"/> gave.</param>
    public void Init(JsonTree? records)
    {
        if (records is null)
            return;
        (m_playbackSeqList, m_currentPlayIndex) = (records.GetSubJsonTreeList("seq"), 0);
        m_uidMapping = records.GetTree("uids");
    }

    /// <summary>Shows all that is due.</summary>
    public void DoAction()
    {
        if (m_playbackSeqList is not { } entries)
        {
            GlobalManager.Log("has not playback seq");
            return;
        }
        while (m_currentPlayIndex < entries.Count && entries[m_currentPlayIndex].GetInt(s_tick) <= Battle.tickCount)
            Show(PlaybackRecorder.Decode(entries[m_currentPlayIndex++]));
    }

    /// <summary>The uid of a unit by its short name in the record. What isn't a short name is a uid already.</summary>
    public string keyToUID(string key) => m_uidMapping.GetString(key) is { Length: > 0 } uid ? uid : key;

    public GameObject? GetHero(string uidKey) => uidKey == "" ? null : BattleState.GetHeroByUID(keyToUID(uidKey));

    /// <summary>The units in the same order, with nothing in place of those that are gone.</summary>
    public List<GameObject?> GetHeroList(IEnumerable<string> uids) => [.. uids.Select(GetHero)];

    /// <summary>The object of a side. Older records name the sides "a" and "b".</summary>
    public static GameObject GetMaster(string id) => id is "1" or "a" ? Battle.m_aPlayer : Battle.m_bPlayer;

    /// <summary>Settings as they were before <see cref="PlaybackRecorder.PropObjectToString"/>.</summary>
    public JsonTree? PropStringToObject(JsonTree? ps)
    {
        if (ps is null)
            return null;
        var live = new JsonTree();
        foreach (var (key, value) in ps)
            if (key is "target" or "sender" || key.Contains("object"))
                live.SetObject(key, GetHero(ps.GetString(key)), onekey: true);
            else if (key == "targets")
                live.SetObject(key, GetHeroList(ps.GetStringList(key)), onekey: true);
            else if (!key.Contains("pos") && !key.Contains("forward"))
                live.SetObject(key, value, onekey: true);
            else if (ps.GetFloatList(key) is { Count: 3 } point)
                live.SetObject(key, ListToVector(point), onekey: true);
        return live;
    }

    /// <summary>A list that is too short is no place at all.</summary>
    public static Vector3 ListToVector(List<float>? list) => list is [var x, var y, var z, ..] ? new(x, y, z) : default;

    public static List<Vector3> ListToVectors(JsonTree entry, string key) =>
        [.. entry.GetObjectList(key).Select(static point => ListToVector(JsonTree.Create("at", point).GetFloatList("at")))];

    /// <summary>An entry that can't be shown must not stop those that follow.</summary>
    void Show(JsonTree entry) => GlobalManager.Guard(() =>
    {
        var kind = entry.GetString("record_type");
        if (!ShowOnField(kind, entry) && GetHero(entry.GetString("uid")) is { } unit)
            ShowOnUnit(kind, unit, entry);
    }, entry);
}
