namespace Crownmere;

/// <remarks>
/// What was sent is kept until the server confirms it. The next line gets it again if one is lost, and the server does it once. While a
/// player waits for a deed, he can't do it twice.
/// </remarks>
public sealed partial class ZemSocketController
{
    /// <summary>They belong to the line itself.</summary>
    static readonly short[] s_signals = [ZemMsgNo.REQ_GATE_USER_LOGIN, ZemMsgNo.REQ_GATE_HEARTBEAT];

    /// <summary>What only asks, or may well be said twice. All else spends or moves something.</summary>
    static readonly short[] s_words =
    [
        ZemMsgNo.REQ_CHAT, ZemMsgNo.REQ_MAP_GRID_LIST, ZemMsgNo.REQ_MAP_GRID_LIST_NEW, ZemMsgNo.REQ_MAP_GRID_DETAIL,
        ZemMsgNo.REQ_MAP_FRIENDS_HELP, ZemMsgNo.REQ_EMBASSY_HELP, ZemMsgNo.REQ_MARCH_QUEUE_LIST, ZemMsgNo.REQ_MASS_GROUPWAR_VIEW,
        ZemMsgNo.REQ_WONDER_VIEW, ZemMsgNo.REQ_GROUP_BUILD_VIEW,
    ];

    readonly Queue<Kept> m_unconfirmed = [];

    /// <summary>Sends a message and, behind it, a question that any gate answers: by then all before it is done.</summary>
    /// <param name="msgNo">Its number.</param>
    /// <param name="frame">The message.</param>
    /// <param name="deed">What it does, for what the player waits for.</param>
    void QueueAndKeep(short msgNo, byte[] frame, string deed = "")
    {
        var kept = new Kept(deed, [frame, NetFrame.Write(ZemMsgNo.REQ_GATE_HEARTBEAT_1, "{}")]);
        m_unconfirmed.Enqueue(kept);
        foreach (var part in kept.Frames)
            Queue(msgNo, part, isPriority: false);
        ShowWaiting();
    }

    void OnConfirmed(XEvent e)
    {
        m_unconfirmed.TryDequeue(out _);
        ShowWaiting();
    }

    /// <summary>The line is lost, and nobody knows what it has still brought.</summary>
    void QueueAgain()
    {
        var kept = m_unconfirmed.SelectMany(static message => message.Frames).ToList();
        var others = m_requestQueue.Except(kept).ToList();
        m_requestQueue.Clear();
        foreach (var frame in others.Concat(kept))
            m_requestQueue.Enqueue(frame);
        ShowWaiting();
    }

    /// <summary>Without a line the player may look around meanwhile, and is told why nothing happens.</summary>
    void ShowWaiting() => ZemBridge.instance.Alive()?.ShowWaiting(nameof(ZemSocketController),
        isConnected && m_unconfirmed.Any(static message => message.Deed != ""));

    sealed record Kept(string Deed, byte[][] Frames);
}
