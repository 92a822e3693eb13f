namespace Crownmere;

/// <summary>
/// Counts what is gathered from a field, or what is left of it, second by second. The data tell where the number starts ("curNum"), and how
/// much each gatherer takes in which time ("collectMember").
/// </summary>
public sealed class XCollectResIncrease : XNumIncreaseBase
{
    List<JsonTree> m_gatherers = [];

    public override void StartIncrease(JsonTree data, StdCallbackFunc? cb)
    {
        base.StartIncrease(data, cb);
        curNum = data.GetInt("curNum");
        m_gatherers = [.. data.GetSubJsonTreeList("collectMember")];
        SmartUpdate();
    }

    public override void StopIncrease()
    {
        base.StopIncrease();
        m_gatherers = [];
    }

    public override void SmartUpdate()
    {
        if (m_state == STATE.STOP)
            return;
        if (m_gatherers.Count == 0)
        {
            m_state = STATE.STOP;
            return;
        }
        var (sum, isRunning) = (0, false);
        foreach (var gatherer in m_gatherers)
        {
            var (start, end, all) = (gatherer.GetInt("collectStartTime"), gatherer.GetInt("collectEndTime"), gatherer.GetInt("collectNum"));
            sum += Now >= end ? all : Now <= start ? 0 : (int)((double)all * (Now - start) / (end - start));
            isRunning |= Now < end;
        }
        m_label.SetText(XUtil.ToFormatString(isReduce ? curNum - sum : curNum + sum, 1));
        if (isRunning)
            return;
        m_state = STATE.STOP;
        m_cb?.Invoke();
    }
}
