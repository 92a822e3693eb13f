/*
 * Each update takes one delay, the average ping while the socket is connected and 9999 otherwise,
 * and compares it with a limit to choose sign, text colour, flashing and alert. OnStart looks up
 * the socket controller, the limit and the report settings once, then starts the updates. While
 * the average ping is above a threshold of its own, the updates can also send reports, spaced by
 * an interval from the player's data.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Shows how good the connection is: a sign when it is slow, with the delay if wished, and a mark when it is lost.</summary>
public sealed class XTcpStatus : XUIBehaviour
{
    const int DelayWhenLost = 9999;

    /// <summary>The sign flashes and an alert shows while the connection is slow; slow connections are reported.</summary>
    public bool isFlash, isShowAlert, isSendReport;

    /// <summary>The sign shows even when all is well.</summary>
    public bool isAlwaysDisplay;

    public bool isHideWhenDisconnect, isHidePingText;

    /// <summary>
    /// In milliseconds; stands when the rules have no "network_ping".
    /// </summary>
    int pingSlowValue = 500;
    int sendPingStatInterval, sendPingStatValue;
    double m_nextSendReportTime;
    Sprite m_sign = null!;
    TweenAlpha tweenAlpha = null!;
    GameObject? alertWg;
    ZemSocketController? socketCtrl;

    /// <summary>
    /// The controller is looked up only once, so it may be missing or destroyed by now; both count
    /// as not connected.
    /// </summary>
    bool IsConnected => socketCtrl is { Destroyed: false, isConnected: true };

    int ShownDelay => IsConnected ? GlobalManager.averageTcpPing : DelayWhenLost;

    public override void OnStart()
    {
        socketCtrl = GlobalManager.main_actor?.GetComponent<ZemSocketController>();
        var player = GlobalManager.main_actor?.GetPropController();
        sendPingStatInterval = player?.GetInt("ping_stat_open") ?? 0;
        sendPingStatValue = player?.GetInt("ping_stat_val") ?? 0;
        pingSlowValue = ConfigManager.rules.GetInt("network_ping", pingSlowValue);

        m_sign = xWidget<Sprite>("tcpStatus");
        tweenAlpha = m_sign.GetComponent<TweenAlpha>()!;
        tweenAlpha.Enabled = isFlash;
        m_sign.Alpha = 1;
        alertWg = gameObject.FindDeep("alertWg");
        alertWg?.SetActive(isShowAlert);
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        var delay = ShownDelay;
        ShowStatus(delay);
        // A lost connection raises the alert too, since 9999 is above any limit lower than that.
        if (isShowAlert)
            alertWg?.SetActive(delay > pingSlowValue);
        if (isSendReport && sendPingStatInterval >= 1 && Time.Now > m_nextSendReportTime
            && GlobalManager.averageTcpPing > sendPingStatValue)
            SendReport();
    }

    void ShowStatus(int delay)
    {
        // With a limit of 500, a delay of 500 already gets the bad sign; flashing and alert begin
        // at 501.
        var isSlow = delay >= pingSlowValue;
        var shows = IsConnected && (isSlow || isAlwaysDisplay);
        gameObject.Find("tcpContent")?.SetActive(shows);
        gameObject.Find("tcpDisconnect")?.SetActive(!IsConnected && !isHideWhenDisconnect);
        if (!shows)
            return;

        m_sign.SpriteName = isSlow ? "icon_wuxinhao" : "xinhao_lv4ge";
        foreach (var name in (ReadOnlySpan<string>)["tcpPingTitle", "tcpPingValue"])
        {
            if (gameObject.FindDeep(name)?.GetComponent<Label>() is not { } label)
                continue;
            label.gameObject.SetActive(!isHidePingText);
            label.Color = isSlow ? Palette.Crimson : Palette.Vellum;
            if (name == "tcpPingValue")
                label.Text = XUtil.ToFormatString(delay, 1) + " ms";
        }
        if (isFlash)
            Flash(delay);
    }

    void Flash(int delay)
    {
        // At 2500 ms the duration is 0.1, at 1500 it is 0.4 and at 800 it is 0.6. The alpha is put
        // back to 1 because a stopped tween may leave the sign half faded.
        tweenAlpha.Enabled = delay > pingSlowValue;
        if (!tweenAlpha.Enabled)
            m_sign.Alpha = 1;
        else
            tweenAlpha.Duration = delay switch { > 2000 => 0.1f, > 1000 => 0.4f, _ => 0.6f };
    }

    void SendReport()
    {
        // Set before the checks, so that a report skipped for want of a connection or of traffic
        // also waits a full interval.
        m_nextSendReportTime = Time.Now + sendPingStatInterval;
        if (!IsConnected || DebugInfo.socketLastMinuteNum == 0)
            return;
        GlobalManager.requestMgr.Request("ClientAction.pingStat", JsonTree.Create(
            "ping", (float)GlobalManager.averageTcpPing,
            "kid", Player.GetInt("lord.k"),
            "tcp_size", DebugInfo.socketLastMinuteAvgSize.ToString("F2", CultureInfo.InvariantCulture),
            "tcp_num", DebugInfo.socketLastMinuteNum,
            "max_msgNo", DebugInfo.max_msgNo,
            "max_size", DebugInfo.max_size), showLoading: false, msg_block: false);
        GlobalManager.Log("Send ping Report");
    }
}
