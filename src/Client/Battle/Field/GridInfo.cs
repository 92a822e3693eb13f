namespace Crownmere;

/// <summary>Who stands in a cell of the battlefield and who is on his way there.</summary>
public sealed class GridInfo
{
    readonly List<(GameObject go, bool isLeaving)> m_standingList = [];
    GameObject? m_moving_in_master;

    public GridInfo(int grid_id) => Reset(grid_id);

    public int m_gridID { get; private set; }

    /// <summary>Whether the cell lies on the field; unknown until someone asks.</summary>
    public bool? m_navigable { get; set; }

    public GameObject? standing_master => m_standingList.Count > 0 ? m_standingList[0].go.Alive() : null;

    public GameObject? moving_in_master => m_moving_in_master.Alive();

    public void Reset(int grid_id)
    {
        m_standingList.Clear();
        (m_moving_in_master, m_navigable, m_gridID) = (null, null, grid_id);
    }

    public bool HaveStandMaster(bool includingLeaving)
    {
        foreach (var (go, isLeaving) in m_standingList)
            if (go.IsAlive() && (includingLeaving || !isLeaving))
                return true;
        return false;
    }

    public bool HaveStandMaster(GameObject go) => IndexOf(go) >= 0;

    public void SetStandMaster(GameObject go)
    {
        if (HaveStandMaster(go))
            return;
        m_standingList.Add((go, false));
        go.GetPropController().SetInt("grid_id", m_gridID, false);
    }

    public void ClearStandMaster(GameObject go)
    {
        if (IndexOf(go) is >= 0 and var i)
            m_standingList.RemoveAt(i);
        go.GetPropController().SetInt("grid_id", -1, false);
    }

    /// <summary>Expects a unit, which from now on is leaving the cell where it stands.</summary>
    public void SetMovingInMaster(GameObject go)
    {
        m_moving_in_master = go;
        GridManager.instance.GetGridInfo(go.GetPropController().GetInt("grid_id", -1))?.SetStandingMasterLeaving(go);
    }

    public void SetStandingMasterLeaving(GameObject go)
    {
        if (IndexOf(go) is >= 0 and var i)
            m_standingList[i] = (go, true);
    }

    public void ClearMovingInMaster(GameObject go)
    {
        if (m_moving_in_master == go)
            m_moving_in_master = null;
    }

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
