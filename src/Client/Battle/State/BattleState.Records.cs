using System.Text;

namespace Crownmere;

/// <remarks>What the battle keeps of its units: their data, their tombstones, and notes for developers.</remarks>
public partial class BattleState
{
    readonly StringBuilder battleDebugInfo = new();

    /// <summary>The tombstones on the field, the oldest first.</summary>
    public List<GameObject> m_corpseList { get; } = [];

    /// <summary>The live data of every unit by its "uid".</summary>
    public Dictionary<string, JsonTree> m_heroPropList { get; } = [];

    /// <summary>Sets a tombstone; when the field gets full, the oldest one goes.</summary>
    public GameObject? CreateCorpse(Vector3 pos)
    {
        if (ObjectBuilder.CreateCorpse(pos) is not { } corpse)
            return null;
        GlobalManager.playbackRecorder.RecordCreateCorpse(pos);
        m_corpseList.Add(corpse);
        // A record says itself when one goes.
        if (!IsPlayBackState() && m_corpseList.Count > ConfigManager.misc.GetInt("corpse_max_num", 10))
            DestroyCorpse(0);
        return corpse;
    }

    public void DestroyCorpse(GameObject? corpse)
    {
        if (!corpse.IsAlive())
            return;
        var idx = m_corpseList.IndexOf(corpse);
        if (idx >= 0)
        {
            GlobalManager.playbackRecorder.RecordDestroyCorpse(idx);
            m_corpseList.RemoveAt(idx);
        }
        ResourceObjectPool.instance.Free(corpse);
    }

    public void DestroyCorpse(int idx)
    {
        if (idx < m_corpseList.Count)
            DestroyCorpse(m_corpseList[idx]);
    }

    public void DestroyAllCorpse()
    {
        foreach (var corpse in m_corpseList)
            if (corpse.IsAlive())
                ResourceObjectPool.instance.Free(corpse);
        m_corpseList.Clear();
    }

    public void AddHeroProp(JsonTree ps)
    {
        if (!m_heroPropList.TryAdd(ps.GetString("uid"), ps))
            GlobalManager.LogError("hero add multi:ps" + ps);
    }

    public bool HasHeroProp(string uid) => m_heroPropList.ContainsKey(uid);

    public JsonTree? GetHeroProp(string uid)
    {
        if (m_heroPropList.TryGetValue(uid, out var hero))
            return hero;
        GlobalManager.LogError($"can not found hero uid:{uid}, hero_count:{m_heroPropList.Count} ");
        return null;
    }

    public void ClearHeroPropList() => m_heroPropList.Clear();

    public void AddBattleDebugInfo(string info) =>
        battleDebugInfo.Append(info).Append(" frame:").Append(Clock.m_frameCount).Append("\r\n");

    public string GetBattleDebugInfo() => battleDebugInfo.ToString();
}
