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

    public GameObject? CreateCorpse(Vector3 pos) => throw new NotImplementedException();

    public void DestroyCorpse(GameObject? corpse) => throw new NotImplementedException();

    public void DestroyCorpse(int idx) => throw new NotImplementedException();

    public void DestroyAllCorpse() => throw new NotImplementedException();

    public void AddHeroProp(JsonTree ps) => throw new NotImplementedException();

    public JsonTree? GetHeroProp(string uid) => throw new NotImplementedException();

    public void ClearHeroPropList() => m_heroPropList.Clear();

    public void AddBattleDebugInfo(string info) =>
        battleDebugInfo.Append(info).Append(" frame:").Append(GlobalManager.battleTimeMgr.m_frameCount).Append("\r\n");

    public string GetBattleDebugInfo() => battleDebugInfo.ToString();
}
