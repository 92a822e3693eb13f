using System.Collections;
using Google.Protobuf;

namespace Crownmere;

/// <remarks>What the features send. It waits while there is no connection and goes out one message in each fixed step.</remarks>
public sealed partial class ZemSocketController
{
    const int Protobuf = 2;

    readonly Queue<byte[]> m_requestQueue = [];

    /// <summary>Goes first: a new connection carries nothing before the gate knows whose it is.</summary>
    readonly Queue<byte[]> m_priorityRequestQueue = [];

    /// <summary>Keeps what goes over the line, for developers.</summary>
    public bool saveLog { get; set; }

    public List<string> log { get; } = [];

    public void SendMsg(short msgNo, IMessage msg, bool isPriority = false) => Send(msgNo, msg, isPriority);

    /// <param name="msgNo">The message's number.</param>
    /// <param name="data">Its fields.</param>
    /// <param name="isPriority">Before all others.</param>
    /// <param name="versionNo">1 for JSON text, 2 for the number's own message class.</param>
    public void SendMsg(short msgNo, JsonTree data, bool isPriority = false, int versionNo = 1)
    {
        if (versionNo != Protobuf)
        {
            // A heartbeat comes of no click, and the next one must not be taken for the rest of it.
            if (msgNo != ZemMsgNo.REQ_GATE_HEARTBEAT)
                LastClick.Finish();
            Agreement.AddTo(data);
            var isSignal = s_signals.Contains(msgNo);
            var deed = isSignal || s_words.Contains(msgNo) ? "" : $"{msgNo} {data}";
            if (deed != "" && m_unconfirmed.Any(message => message.Deed == deed))
                return;
            if (!isSignal)
                data["request_id"] = LocalUIDGenerator.NextUID();
            LogStatisticsMgr.StampMessage(msgNo, data);
            Note("send:", msgNo, $"{msgNo}", data);
            var frame = NetFrame.Write(msgNo, data.ToString());
            if (isSignal)
                Queue(msgNo, frame, isPriority);
            else
                QueueAndKeep(msgNo, frame, deed);
        }
        else if (MessageRegistry.ParserOf(msgNo) is { } parser)
        {
            SendMsg(msgNo, parser.ParseJson(data.ToString()), isPriority);
        }
    }

    /// <summary>Sends a request and calls back with the next message of the number that answers it.</summary>
    public void SendMsg(short msgNo, JsonTree data, short recMsgNo, Component owner, CsCallbackFunc? cb)
    {
        if (cb is not null)
            m_zemMsgDispatch.RegisterHandlerOnce(recMsgNo, owner, cb);
        SendMsg(msgNo, data);
    }

    void Send(short msgNo, IMessage msg, bool isPriority = false, string deed = "")
    {
        LogStatisticsMgr.StampMessage(msgNo, msg);
        Note("send:", msgNo, $"{(Tessel.Pb3.Proto.Types.No)msgNo}", msg);
        var frame = NetFrame.Write(msgNo, msg);
        if (isPriority)
            Queue(msgNo, frame, isPriority);
        else
            QueueAndKeep(msgNo, frame, deed);
    }

    /// <summary>Writes a line of the traffic log, if it is on. Heartbeats would only fill it.</summary>
    /// <param name="direction">Whether it comes or goes.</param>
    /// <param name="msgNo">The message's number.</param>
    /// <param name="name">How the log calls it: an encoded message by its name.</param>
    /// <param name="data">What it says.</param>
    void Note(string direction, short msgNo, string name, object data)
    {
        if (saveLog && msgNo != ZemMsgNo.REQ_GATE_HEARTBEAT)
            log.Add($"{direction}{name} data:{Secrets.Mask(data.ToString()!)}  {DeviceClock.Now:HH:mm:ss}");
    }

    void Queue(short msgNo, byte[] frame, bool isPriority)
    {
        (isPriority ? m_priorityRequestQueue : m_requestQueue).Enqueue(frame);
        DebugInfo.AddMsgStat(send: true, frame.Length, msgNo);
    }

    IEnumerator SendAll()
    {
        while (!GlobalManager.isQuitting)
        {
            if (m_socketState == SocketState.Disconnect && !GlobalManager.isApplicationPause)
                ReConnectToServer();
            else if (isConnected && (m_priorityRequestQueue.TryDequeue(out var frame) || m_requestQueue.TryDequeue(out frame)))
                webSocket!.Send(frame);
            yield return NextFixedStep.Instance;
        }
    }
}
