namespace Crownmere;

/// <summary>
/// Short notices that rise from a point of the screen and fade, one after another: gains, losses, changes of power. Any code
/// queues one, as with <c>UIFlowTip.FlowTip(Vector3.Zero, "Well done!")</c>, and goes on.
/// </summary>
public partial class UIFlowTip : XOverlayUI
{
    protected const float FLOW_HEIGHT = 160, FLOW_DELAY = 0.8f, FLOW_TIME = 1.5f;

    const float AfterglowSeconds = 0.55f;

    static readonly List<JsonTree> s_msgList = [];

    /// <summary>Told once when all that was asked for is over.</summary>
    protected static StdCallbackFunc? s_cb;

    /// <summary>The motions of the notices that are on the screen.</summary>
    protected readonly List<UITweenMonitor> m_flowList = [];

    protected float m_flowHeight = FLOW_HEIGHT, m_flowDelay, m_flowTime = FLOW_TIME;
    protected double m_lastFlowTime = double.MinValue;

    /// <summary>What came since the last showing.</summary>
    protected virtual List<JsonTree> Waiting => s_msgList;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var waiting = Waiting.ToArray();
        Waiting.Clear();
        foreach (var msg in waiting)
            AddFlow(msg);
        if (!e.ps.IsEmpty())
            AddFlow(e.ps);
    }

    public override void OnClose(XEvent e) => Clear();

    /// <summary>Starts a notice now, or as soon as those before it have had their time.</summary>
    public virtual void AddFlow(JsonTree msg)
    {
        m_flowDelay = Positive(msg, "flow_delay", FLOW_DELAY);
        m_flowHeight = Positive(msg, "flow_height", FLOW_HEIGHT);
        m_flowTime = Positive(msg, "flow_time", FLOW_TIME);
        if (m_waitingList[m_waitingList.count - 1] is { } last)
            m_waitingList.AddTimedAction(last.time + m_flowDelay, msg, _ => StartFlow(msg));
        else if (Time.Now - m_lastFlowTime >= m_flowDelay)
            StartFlow(msg);
        else
            m_waitingList.AddTimedAction(m_lastFlowTime + m_flowDelay, msg, _ => StartFlow(msg));
    }

    protected static float Positive(JsonTree msg, string key, float absent) => msg.GetFloat(key) is > 0 and var value ? value : absent;

    /// <summary>Describes a motion for <see cref="UITweenMonitor"/>.</summary>
    protected static JsonTree Move(string type, float seconds, object target) =>
        JsonTree.Create("type", type, "duration", seconds, type, target);

    /// <summary>Takes away what still rises.</summary>
    protected void Clear()
    {
        foreach (var running in m_flowList)
            running.gameObject.Alive()?.Discard();
        m_flowList.Clear();
    }

    /// <summary>Closes the screen when nothing is left, and then tells who waits for that.</summary>
    protected void CloseIfDone()
    {
        if (m_flowList.Count > 0 || m_waitingList.count > 0 || Waiting.Count > 0)
            return;
        CloseUI();
        var callback = s_cb;
        s_cb = null;
        callback?.Invoke();
    }

    void StartFlow(JsonTree msg)
    {
        m_lastFlowTime = Time.Now;
        if (CreateWidget(gameObject, msg) is not { } notice)
        {
            GlobalManager.LogError("start flow null " + msg);
            return;
        }
        var from = msg["pos"] is Vector3 pos ? pos : Vector3.Zero;
        notice.LocalPosition = from;
        var motion = new UITweenMonitor();
        m_flowList.Add(motion);
        var rise = Move("position", m_flowTime, from + new Vector3(0, m_flowHeight, 0));
        var fade = Move("alpha", m_flowTime + AfterglowSeconds, 0f);
        motion.Start(notice, JsonTree.Create("type", "group", "value", JsonTree.Create("1", rise, "2", fade)), End);
        if (msg.GetString("sound") is { Length: > 0 } sound)
            UIMgr.instance.PlaySound(sound);

        void End()
        {
            m_flowList.Remove(motion);
            notice.Discard();
            if (m_flowList.Count == 0)
                (msg["cb"] as StdCallbackFunc)?.Invoke();
            CloseIfDone();
        }
    }
}
