using ZemPb3;

namespace Crownmere;

/// <remarks>
/// Asks the server what stands around a place. However fast the map is dragged, one question leaves at a time, and the latest place counts.
/// </remarks>
public sealed partial class WorldController
{
    /// <summary>The map is told of in areas of so many cells. A march is in view when it crosses one that lies so near.</summary>
    const int NearView = 12;

    const float m_reqTimeIntarval = 0.4f, RetryInterval = 0.5f; // sic
    const int MostRetries = 2;

    MapRequest? m_lastReq, m_delayReq;
    bool m_waitForMapData;
    int m_retryTimes;

    /// <summary>The place that was asked for last.</summary>
    public int viewK { get; private set; }

    public int viewCenterX { get; private set; }

    public int viewCenterY { get; private set; }

    /// <summary>The areas around it.</summary>
    public int viewMinAreaX { get; private set; }

    public int viewMaxAreaX { get; private set; }

    public int viewMinAreaY { get; private set; }

    public int viewMaxAreaY { get; private set; }

    public static ulong GetMapGridKey(int k, int x, int y) => MapCells.Key(k, x, y);

    public static void GetMapGridKXY(ulong key, out int k, out int x, out int y) => (k, x, y) = MapCells.Place(key);

    /// <summary>Names a cell's things on the screen, which stay when another kingdom comes into view.</summary>
    public static string GetMapGridKeyString(int k, int x, int y) => GetMapGridKey(0, x, y).ToString();

    /// <summary>Asks for the cells around a place, now or as soon as the last question is old enough.</summary>
    /// <param name="k">The kingdom.</param>
    /// <param name="x">The place.</param>
    /// <param name="y">The place.</param>
    /// <param name="isFirstEnter">The map has just been opened.</param>
    public void ReqMapGridData(int k, int x, int y, bool isFirstEnter)
    {
        var request = new MapRequest(k, x, y, isFirstEnter, Time.RealNow);
        if (m_lastReq is { } last && Time.RealNow - last.time < m_reqTimeIntarval)
            m_delayReq = request;
        else
            Send(request);
    }

    /// <summary>Asks again for the place that is in view, for features that have changed something there.</summary>
    public void ReqLastMapGridData()
    {
        if (m_lastReq is { } last)
            ReqMapGridData(last.k, last.x, last.y, false);
    }

    /// <summary>Asks for more about one cell.</summary>
    /// <param name="k">The kingdom.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="owner">Whoever waits for the reply.</param>
    /// <param name="tp">The kind that stands there as far as he knows; 0 for any.</param>
    /// <param name="cb">Gets the reply about this cell, or null when something else stands there now.</param>
    public void ReqGetMapGridDetail(int k, int x, int y, Component owner, int tp, Action<JsonTree?> cb)
    {
        var dispatch = gameObject.GetComponent<ZemMsgDispatch>()!;
        CsCallbackFunc take = null!;
        take = e =>
        {
            if (Key(e.ps) != GetMapGridKey(k, x, y))
                return;
            dispatch.RemoveHandler(ZemMsgNo.ACK_MAP_GRID_DETAIL, owner, take);
            var isAsExpected = tp == 0 || e.ps.GetInt("tp") == tp;
            if (!isAsExpected)
                GlobalManager.Log($"server object changed! {k},{x},{y},{e.ps}");
            cb(isAsExpected ? e.ps : null);
        };
        dispatch.RegisterHandler(ZemMsgNo.ACK_MAP_GRID_DETAIL, owner, take);
        Socket?.SendMsg(ZemMsgNo.REQ_MAP_GRID_DETAIL, JsonTree.Create("k", k, "x", x, "y", y));
    }

    /// <summary>Whether a cell's diamond and a rectangle overlap; both are given by their four corners in order.</summary>
    public static bool RhombusRectangleCollider(Vector2[]? rhombus, Vector2[]? rectangle) =>
        rhombus is { Length: 4 } && rectangle is { Length: 4 } && !IsParted(rhombus, rectangle) && !IsParted(rectangle, rhombus);

    /// <summary>Whether a line along an edge of the first shape leaves the second one wholly outside.</summary>
    static bool IsParted(Vector2[] shape, Vector2[] other)
    {
        for (var i = 0; i < shape.Length; i++)
        {
            var edge = shape[(i + 1) % shape.Length] - shape[i];
            var across = new Vector2(-edge.Y, edge.X);
            var (own, others) = (shape.Select(Along), other.Select(Along));
            if (own.Max() <= others.Min() || others.Max() <= own.Min())
                return true;

            float Along(Vector2 corner) => Vector2.Dot(corner, across);
        }
        return false;
    }

    /// <summary>Sends what had to wait, and what was never answered.</summary>
    void AskAgain()
    {
        if (m_lastReq is not { } last)
            return;
        var age = Time.RealNow - last.time;
        if (m_delayReq is { } waiting && age >= m_reqTimeIntarval)
        {
            Send(waiting);
        }
        else if (m_waitForMapData && m_retryTimes < MostRetries && age > RetryInterval)
        {
            m_retryTimes++;
            GlobalManager.Log($"time out, resend get map grid req x:{last.x} y:{last.y}");
            Send(last);
        }
    }

    void Send(MapRequest request)
    {
        var (k, x, y, isFirst, _) = request;
        if (GlobalManager.IS_NEW_MAP)
            Socket?.SendMsg(ZemMsgNo.REQ_MAP_GRID_LIST_NEW, new REQ_MAP_GRID_LIST_NEW { K = k, X = x, Y = y, F = isFirst ? 1 : 0 });
        else
            Socket?.SendMsg(ZemMsgNo.REQ_MAP_GRID_LIST, JsonTree.Create("k", k, "x", x, "y", y, "f", isFirst ? 1 : 0));
        (m_lastReq, m_delayReq, m_waitForMapData) = (request with { time = Time.RealNow }, null, true);
        (viewK, viewCenterX, viewCenterY) = (k, x, y);
        (viewMinAreaX, viewMaxAreaX) = ((x - NearView) / MarchRules.AreaSize, (x + NearView) / MarchRules.AreaSize);
        (viewMinAreaY, viewMaxAreaY) = ((y - NearView) / MarchRules.AreaSize, (y + NearView) / MarchRules.AreaSize);
        UIMgr.instance.OnEvent(WorldMapUI, "ShowLoading", true);
    }

    readonly record struct MapRequest(int k, int x, int y, bool isFirstEnter, double time);
}
