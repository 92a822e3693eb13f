namespace Crownmere;

/// <summary>One-time calls of the player's features at server times, checked every second.</summary>
public sealed class TickerController : XActorBehaviour
{
    readonly List<TickerCell> m_waitList = [];

    sealed record TickerCell(string id, int fireTime, XCallbackFunc cb, JsonTree data);

    public override void OnStart()
    {
        m_waitInterval = 1;
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        while (m_waitList.Count > 0 && m_waitList[0].fireTime <= Now)
        {
            var cell = m_waitList[0];
            m_waitList.RemoveAt(0);
            GlobalManager.Guard(() => cell.cb(cell.data));
        }
    }

    /// <summary>Calls back at a server time, or now when that has passed. An id that already waits keeps its first call.</summary>
    public void AddItem(string id, int fireTime, XCallbackFunc? cb, JsonTree data)
    {
        if (cb is null || m_waitList.Exists(cell => cell.id == id))
            return;
        if (fireTime <= Now)
        {
            cb(data);
            return;
        }
        var later = m_waitList.FindIndex(cell => cell.fireTime > fireTime);
        m_waitList.Insert(later < 0 ? m_waitList.Count : later, new(id, fireTime, cb, data));
    }

    public void RemoveItem(string id) => m_waitList.RemoveAll(cell => cell.id == id);

    public void Clear() => m_waitList.Clear();
}
