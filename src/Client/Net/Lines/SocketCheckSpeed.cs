using System.Collections;

namespace Crownmere;

/// <summary>Measures one socket address, over a connection of its own that opens at once.</summary>
public sealed class SocketCheckSpeed : ISocketListener
{
    /// <summary>Seconds to wait for the connection, and for each answer.</summary>
    const double timeOutDelay = 5;

    readonly List<double> m_delays = [];
    readonly IGameSocket webSocket;
    double sendHeartbeatTime;
    bool m_isOpen, m_isLost;

    public SocketCheckSpeed(string url) => webSocket = GameSocket.Open(url, this);

    /// <summary>Ends with a tree whose "ping_val" is the mean delay in milliseconds, -1 when there was no connection.</summary>
    public IEnumerator GetPingSpeedAsync(int times)
    {
        var start = Time.RealNow;
        while (!m_isOpen && !m_isLost && Time.RealNow - start <= timeOutDelay)
            yield return EndOfFrame.Instance;
        if (!m_isOpen)
        {
            webSocket.Close();
            yield return JsonTree.Create("ping_val", -1);
            yield break;
        }

        sendHeartbeatTime = Time.RealNow;
        for (var i = 0; i < times; i++)
            webSocket.Send(NetFrame.Write(ZemMsgNo.REQ_GATE_HEARTBEAT_1, "{}"));
        while (m_delays.Count < times && !m_isLost && Time.RealNow - start <= timeOutDelay * times)
            yield return EndOfFrame.Instance;
        webSocket.Close();
        // An answer that never came counts as a late one.
        while (m_delays.Count < times)
            m_delays.Add(timeOutDelay);
        yield return JsonTree.Create("ping_val", NetworkCheckMgr.Milliseconds(m_delays.Average()));
    }

    public void OnOpened() => m_isOpen = true;

    public void OnMessage(byte[] bytes)
    {
        if (NetFrame.TryRead(bytes, out var frame) && frame.MsgNo == ZemMsgNo.ACK_GATE_HEARTBEAT_2)
            m_delays.Add(Time.RealNow - sendHeartbeatTime);
    }

    public void OnClosed(int code, string reason) => m_isLost = true;

    public void OnFailed(string answer, Exception error) => m_isLost = true;
}
