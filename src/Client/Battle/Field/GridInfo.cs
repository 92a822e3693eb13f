namespace Crownmere;

/// <summary>Who stands in a cell of the battlefield and who is on his way there.</summary>
public sealed class GridInfo
{
    readonly List<(GameObject go, bool isLeaving)> m_standingList = [];
    GameObject? m_moving_in_master;

    /// <summary>The one who stands here longest.</summary>
    public GameObject? standing_master => m_standingList.Count > 0 ? m_standingList[0].go.Alive() : null;

    public GameObject? moving_in_master => m_moving_in_master.Alive();

    public void Reset()
    {
        m_standingList.Clear();
        m_moving_in_master = null;
    }

    public bool HaveStandMaster(bool includingLeaving)
    {
        foreach (var (go, isLeaving) in m_standingList)
            if (go.IsAlive() && (includingLeaving || !isLeaving))
                return true;
        return false;
    }

    public bool HaveStandMaster(GameObject go) => IndexOf(go) >= 0;

    /// <summary>A unit has come, or stays after all.</summary>
    public void SetStandMaster(GameObject go)
    {
        if (IndexOf(go) is >= 0 and var i)
            m_standingList[i] = (go, false);
        else
            m_standingList.Add((go, false));
    }

    public void SetStandingMasterLeaving(GameObject go)
    {
        if (IndexOf(go) is >= 0 and var i)
            m_standingList[i] = (go, true);
    }

    public void ClearStandMaster(GameObject go)
    {
        if (IndexOf(go) is >= 0 and var i)
            m_standingList.RemoveAt(i);
    }

    public void SetMovingInMaster(GameObject go) => m_moving_in_master = go;

    public void ClearMovingInMaster(GameObject go)
    {
        if (m_moving_in_master == go)
            m_moving_in_master = null;
    }

    /// <summary>Whether a unit may come in: nobody else is coming, and all others who stand here are leaving.</summary>
    public bool CanComeIn(GameObject go)
    {
        if (moving_in_master is { } coming && coming != go)
            return false;
        foreach (var (standing, isLeaving) in m_standingList)
            if (standing.IsAlive() && standing != go && !isLeaving)
                return false;
        return true;
    }

    int IndexOf(GameObject go)
    {
        for (var i = 0; i < m_standingList.Count; i++)
            if (m_standingList[i].go == go)
                return i;
        return -1;
    }
}
