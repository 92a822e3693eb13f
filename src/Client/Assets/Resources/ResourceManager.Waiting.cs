namespace Crownmere;

/// <remarks>Starts load requests and keeps them until they are over.</remarks>
public sealed partial class ResourceManager
{
    static readonly List<IWaitForLoad> m_waitingList = [];
    static readonly HashSet<string> m_waitingAssetMap = [];

    /// <summary>Starts a request at once, or a moment later when another one for the same path is on its way.</summary>
    public static void ScheduleWaitForRequest(IWaitForLoad w)
    {
        if (w.state == IWaitForLoad.STATE.LOADED)
            return;
        m_waitingList.Add(w);
        if (w.WaitingPath == "" || m_waitingAssetMap.Add(w.WaitingPath))
            instance.StartRoutine(w.StartLoad());
    }

    void StepWaitingRequests()
    {
        for (var i = 0; i < m_waitingList.Count; i++)
            if (m_waitingList[i].state == IWaitForLoad.STATE.UNLOADED)
                StartRoutine(m_waitingList[i].StartLoad());
        foreach (var w in m_waitingList)
            if (w.isLoadOver)
                m_waitingAssetMap.Remove(w.WaitingPath);
        m_waitingList.RemoveAll(static w => w.isLoadOver);
    }
}
