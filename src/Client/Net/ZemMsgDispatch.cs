using System.Collections.Concurrent;
using Google.Protobuf;

namespace Crownmere;

/// <summary>
/// Brings each message of the socket to the features that listen to its number. Handlers get the message as a tree; one that
/// came encoded is the tree's "info".
/// </summary>
public sealed partial class ZemMsgDispatch : XActorBehaviour
{
    /// <summary>What handlers find beside "info" when its number has a reader.</summary>
    public const string Made = "made";

    const int MostPings = 3;

    /// <summary>Parses one message at a time, so that an older state can't overtake a newer one.</summary>
    static readonly TaskFactory s_parser = new(new ConcurrentExclusiveSchedulerPair().ExclusiveScheduler);

    readonly ConcurrentDictionary<short, Func<IMessage, object>> m_readers = [];
    readonly Queue<float> allPing = [];

    /// <summary>Ends when all that has arrived is read. Its handlers hear of it in the next frame.</summary>
    public static Task Reading => s_parser.StartNew(static () => { });

    // Controllers that start before this one register their handlers too.

    public void RegisterHandler(short msgNo, Component owner, CsCallbackFunc csFunc) =>
        PlayerEvents.SetEventListener("socket" + msgNo, owner, csFunc);

    public void RegisterHandlerOnce(short msgNo, Component owner, CsCallbackFunc csFunc) =>
        PlayerEvents.SetEventListener("socket" + msgNo, owner, csFunc, once: true);

    public void RemoveHandler(short msgNo, Component owner, CsCallbackFunc csFunc) =>
        PlayerEvents.RemoveEventListener("socket" + msgNo, owner, csFunc);

    /// <summary>Lets a long encoded message be made into what the game needs before its handlers hear of it, so that no frame waits.</summary>
    /// <param name="msgNo">Its number.</param>
    /// <param name="read">Runs beside the game. Handlers find the result as <see cref="Made"/>.</param>
    public void RegisterReader(short msgNo, Func<IMessage, object> read) => m_readers[msgNo] = read;

    /// <summary>Takes in a frame from the socket. Its handlers hear of it in one of the next frames of the game.</summary>
    public void Receive(NetFrame frame)
    {
        var now = LogStatisticsMgr.Milliseconds;
        s_parser.StartNew(() => Parse(frame, now));
    }

    /// <summary>Handles one message now.</summary>
    public void Dispatch(short msgNo, JsonTree data)
    {
        switch (msgNo)
        {
            case ZemMsgNo.ACK_SYSTEM_NOTICE:
                NetLinks.ShowMessage(data.GetString("type") + data.GetString("id"));
                break;
            case ZemMsgNo.ACK_ERR:
                ShowError(data);
                break;
            case ZemMsgNo.ACK_GATE_HEARTBEAT:
                MeasureDelay(data.GetInt64("ct"), data.GetInt64("st"));
                break;
            default:
                PlayerEvents.FireEvent("socket" + msgNo, data);
                break;
        }
    }

    void Parse(NetFrame frame, int received)
    {
        try
        {
            JsonTree data;
            if (!frame.IsProtobuf)
            {
                if ((frame.Payload.Length == 0 ? new() : JsonTree.Parse(frame.Payload)) is not { } news)
                {
                    ThreadManager.RunOnMainThread(_ => ServerReply.Unreadable($"{frame.MsgNo}", frame.Text, 2022));
                    return;
                }
                data = news;
            }
            else if (frame.ReadMessage() is { } message)
            {
                data = new() { ["info"] = message };
                if (m_readers.TryGetValue(frame.MsgNo, out var read))
                    data[Made] = read(message);
            }
            else
                return;
            LogStatisticsMgr.SetTcpResponseInfo(frame.MsgNo, data, received);
            ThreadManager.RunOnMainThread(_ => Finish(frame, data));
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex, isMainThread: false);
        }
    }

    void Finish(NetFrame frame, JsonTree data)
    {
        if (!GlobalManager.isQuitting && !Destroyed)
            PropController.TakeIn(frame.Serial, () => Dispatch(frame.MsgNo, data));
    }

    void ShowError(JsonTree data)
    {
        var code = data.GetString("code");
        if (code == "err_login")
        {
            ServerReply.Refused(code, data);
            return;
        }
        if (code == "tcp_msg_10011")
        {
            ServerReply.GiveWay();
            return;
        }
        var replace = data.GetString("replace");
        NetLinks.ShowMessage(Localization.Get(code != "" ? code : data.GetString("msg"), replace == "" ? [] : replace.Split(',')));
        if (code.Contains("reach_max_") && UIMgr.instance.IsUIActive("TerritoryBuildingUI"))
            UIMgr.instance.CloseUI("TerritoryBuildingUI");
    }

    /// <param name="sent">When the heartbeat left, in milliseconds of the server's clock as the game knows it.</param>
    /// <param name="answered">When the server answered, in seconds.</param>
    void MeasureDelay(long sent, long answered)
    {
        var now = TimeMgr.instance.GetTimeStampMilli();
        allPing.Enqueue(now - sent);
        if (allPing.Count > MostPings)
            allPing.Dequeue();
        GlobalManager.lastTcpPing = (int)(now - sent);
        GlobalManager.lastSendTime = sent;
        GlobalManager.lastC2s = (int)(answered * 1000 - sent);
        GlobalManager.lastS2c = (int)(now - answered * 1000);
        GlobalManager.averageTcpPing = (int)allPing.Sum() / allPing.Count;
    }
}
