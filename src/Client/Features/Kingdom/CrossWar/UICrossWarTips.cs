namespace Crownmere;

/// <summary>A herald's notice of the war between kingdoms: how long this stage and the whole war still last.</summary>
public sealed class UICrossWarTips : XUI
{
    const string Screen = "CrossWarTipsUI";

    /// <summary>When the war of which it tells is over. News of the next one may come before that second.</summary>
    int m_over;

    public UICrossWarTips() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI(Screen);

    /// <summary>Shows it once when the kingdoms get ready for a war.</summary>
    public static void Announce()
    {
        if (Features.CheckFeatureIsUnlock("CROSS_TIME") && CrossWarController.isCrossWarPreTime())
            UIShowQueueMgr.instance!.ShowOnce(Screen, CrossWarController.GetTotalEndTime() - Now);
    }

    public override void OnStart() => xSubObject("label_goto").SetListener(static _ => UICrossWarInfo.Show());

    public override void OnShow(XEvent e)
    {
        m_over = CrossWarController.GetTotalEndTime();
        xLabel("label_goto").SetText($"[u]{Localization.Get("crossbattle_start_tips7")}[-]");
        Refresh();
    }

    protected override void Refresh()
    {
        var pre = CrossWarController.GetPreTime();
        var open = CrossWarController.GetOpenTime();
        var end = CrossWarController.GetEndTime();
        xSubObject("Container1").SetActive(pre <= Now && Now < end);
        xSubObject("Container2").SetActive(end <= Now && Now < CrossWarController.GetTotalEndTime());
        Count("ContainerTotalEndTime", "tnw_end_time", CrossWarController.WholeCourse);
        Count("ContainerLocalEndTime", "tnw_rest_time",
            new("tnw_rest_time", pre, IsCounted: false), new("spw_rest_time", open), new("tnw_rest_time", end));
    }

    /// <summary>The clock stays when nothing counts, and shows zeros.</summary>
    void Count(string line, string over, params ReadOnlySpan<Stage> course)
    {
        Phase.Tell(xSubObject(line), over, Renew, course);
        var clock = xWidget<XCountdown>(line + "/label_remain_time");
        if (clock.gameObject.Active)
            return;
        clock.gameObject.SetActive(true);
        clock.Label.SetText("00:00:00");
        xSubObject(line).LayRow();
    }

    /// <summary>The next stage has begun, or the war is over.</summary>
    void Renew()
    {
        if (Now < m_over && CrossWarController.GetTotalEndTime() == m_over)
            Refresh();
        else
            CloseAsOver();
    }
}
