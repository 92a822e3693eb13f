namespace Crownmere;

/// <summary>
/// Shows rewards in a row that flies to where they are kept, each a moment after the one before. Rows that come at once wait for
/// each other, and the screen closes after the last.
/// </summary>
public sealed partial class UITaskReward : XOverlayUI
{
    /// <summary>Where the boxes fly.</summary>
    public enum FlowType { ToMainUI, ToTaskUI, ToPosition }

    const float FLOW_DELAY = 1.2f;

    /// <summary>The rows that are on the screen.</summary>
    readonly List<JsonTree> m_flowList = [];

    float m_flowDelay = FLOW_DELAY;
    double m_lastFlowTime = double.MinValue;
    GameObject m_flowRoot = null!;

    public override void OnStart()
    {
        m_flowRoot = xSubObject("flowRoot");
        xSubObject("bg_Container").SetActive(false);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (!e.ps.IsEmpty())
            AddFlow(e.ps);
    }

    public override void OnClose(XEvent e)
    {
        m_flowRoot.DiscardChildren();
        m_flowList.Clear();
        GlobalManager.main_actor?.GetEventController()?.FireEvent("guide_action_run", new());
    }

    /// <summary>Starts a row now, or as soon as those before it have had their time.</summary>
    void AddFlow(JsonTree msg)
    {
        m_flowDelay = msg.GetFloat("flow_delay") is > 0 and var delay ? delay : FLOW_DELAY;
        if (Time.Now - m_lastFlowTime >= m_flowDelay)
        {
            StartFlow(msg);
            return;
        }
        var last = m_waitingList[m_waitingList.count - 1]?.time ?? Time.Now;
        m_waitingList.AddTimedAction(last + m_flowDelay, msg, _ => StartFlow(msg));
    }

    void EndFlow(JsonTree msg, GameObject row)
    {
        m_flowList.Remove(msg);
        (msg["cb"] as StdCallbackFunc)?.Invoke();
        XStyleMgr.DestroyWidget(row);
        if (m_flowList.Count == 0 && m_waitingList.count == 0)
            CloseUI();
    }
}
