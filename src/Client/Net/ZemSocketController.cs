using System.Collections;

namespace Crownmere;

/// <summary>
/// Keeps the player's one lasting connection to the game server: opens it, opens it again when it is lost, and sends what the
/// features queue. What arrives goes to <see cref="ZemMsgDispatch"/>.
/// </summary>
public sealed partial class ZemSocketController : XActorBehaviour, ISocketListener
{
    public enum SocketState
    {
        /// <summary>Ended for good.</summary>
        Close = -1,
        Disconnect = 1,
        Connecting = 2,
        Connected = 3,
        ReConnecting = 4,
    }

    const string ConnectionEvent = "socket_connection";

    /// <summary>So many attempts may fail before the log-in gives up.</summary>
    const int loginConnectMax = 6;

    IGameSocket? webSocket;
    ZemMsgDispatch m_zemMsgDispatch = null!;
    List<string> m_socketList = [];
    SocketState m_socketState = SocketState.Disconnect;
    int urlIndex;
    bool loginSuccess;
    string errorMsg = "";
    string m_lastTrouble = "";

    /// <summary>A player's connection has begun to open; the loading screen shows it.</summary>
    public static bool isStartTcp { get; set; }

    /// <summary>Attempts so far, until the first one succeeds.</summary>
    public int connectTimes { get; private set; } = 1;

    public string serverUrl { get; private set; } = "";

    /// <summary>The number of the last news, for a server that keeps what a lost line didn't bring.</summary>
    public int heard { get; private set; }

    /// <summary>The player goes on elsewhere.</summary>
    public bool hasGivenUp { get; private set; }

    public SocketState state => m_socketState;

    public bool isConnected => m_socketState == SocketState.Connected;

    public override void OnStart()
    {
        m_zemMsgDispatch = gameObject.GetComponent<ZemMsgDispatch>()!;
        m_socketList = ResourceManager.Addresses("socket_server_url") ?? [ResourceManager.serverConfig.GetString("socket_server_url")];
        var fastest = NetworkCheckMgr.instace.GetSaveFasterTcpUrl();
        urlIndex = Math.Max(0, m_socketList.FindIndex(url => NetworkCheckMgr.ServerIn(url) == fastest));
        serverUrl = m_socketList[urlIndex];
        m_socketState = SocketState.Disconnect;
    }

    public override void OnLateStart()
    {
        connectTimes = 1;
        isStartTcp = true;
        ConnectToServer();
        StartRoutine(SendAll());
        m_zemMsgDispatch.RegisterHandler(ACK_HTTP_2_TCP, this, GetHttp2Tcp);
        m_zemMsgDispatch.RegisterHandler(ZemMsgNo.ACK_GATE_HEARTBEAT_2, this, OnConfirmed);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        isStartTcp = false;
        CloseSocketByUser(true);
    }

    public void SetConnectionListener(Component owner, CsCallbackFunc csfunc) =>
        PlayerEvents.SetEventListener(ConnectionEvent, owner, csfunc);

    public void RemoveConnectionListener(Component owner, CsCallbackFunc csfunc) =>
        PlayerEvents.RemoveEventListener(ConnectionEvent, owner, csfunc);

    /// <summary>Goes over to another configured address and remembers it.</summary>
    public void ChangeSocketUrl(int index)
    {
        if (index < 0 || index >= m_socketList.Count)
        {
            GlobalManager.LogError("try to change socket url index error:" + index);
            return;
        }
        if (index == urlIndex)
        {
            GlobalManager.Log("socket url not need change :" + serverUrl);
            return;
        }
        UseAddress(index);
        NetworkCheckMgr.instace.SaveFasterTcpUrl(serverUrl);
        ConnectToServer();
    }

    public void ConnectToServer()
    {
        CloseSocketByUser(false);
        webSocket = GameSocket.Open(serverUrl, this);
        m_socketState = SocketState.Connecting;
    }

    /// <summary>Tries again: the next address until one has answered, from then on the same.</summary>
    public void ReConnectToServer()
    {
        if (m_socketState == SocketState.Close)
            return;
        if (!loginSuccess)
        {
            if (connectTimes >= loginConnectMax)
            {
                m_socketState = SocketState.Close;
                BreakLogin(errorMsg);
                return;
            }
            UseAddress((urlIndex + 1) % m_socketList.Count);
            connectTimes++;
        }
        ConnectToServer();
        m_socketState = SocketState.ReConnecting;
    }

    /// <summary>Ends a line at whose other end nobody speaks. The next one opens by itself.</summary>
    /// <param name="isLast">That was tried often enough for a log-in.</param>
    public void HangUp(bool isLast)
    {
        CloseSocketByUser(isLast);
        if (isLast)
            BreakLogin("The gate says nothing.");
    }

    /// <param name="closeGame">For good; otherwise the connection opens again by itself.</param>
    public void CloseSocketByUser(bool closeGame)
    {
        if (webSocket is null)
            return;
        webSocket.Close();
        webSocket = null;
        m_socketState = closeGame ? SocketState.Close : SocketState.Disconnect;
        QueueAgain();
    }

    /// <summary>Stays closed, also when the connection is gone already.</summary>
    public void GiveUp()
    {
        hasGivenUp = true;
        CloseSocketByUser(true);
        m_socketState = SocketState.Close;
    }

    public void OnOpened()
    {
        var isReconnect = m_socketState != SocketState.Connecting;
        connectTimes = 0;
        loginSuccess = true;
        m_lastTrouble = "";
        m_socketState = SocketState.Connected;
        ShowWaiting();
        PlayerEvents.FireEvent(ConnectionEvent, JsonTree.Create("isReconnect", isReconnect));
    }

    public void OnMessage(byte[] bytes)
    {
        if (GlobalManager.isQuitting || !NetFrame.TryRead(bytes, out var frame))
            return;
        heard = Math.Max(heard, frame.Serial);
        DebugInfo.AddMsgStat(send: false, bytes.Length, frame.MsgNo);
        LogStatisticsMgr.AddTcpCount(frame.MsgNo);
        if (saveLog && !frame.IsProtobuf)
            Note("get:", frame.MsgNo, $"{frame.MsgNo}", frame.Text);
        m_zemMsgDispatch.Receive(frame);
    }

    public void OnClosed(int code, string reason)
    {
        if (!GlobalManager.isQuitting)
            Lose($"WebSocket closed! Code: {code} Message: {reason}\n");
    }

    public void OnFailed(string answer, Exception error)
    {
        errorMsg = answer;
        Lose($"{serverUrl}An error occured: {error.Message}\n{answer}");
    }

    static void BreakLogin(string error) => GlobalManager.eventService.FireEvent(CommonEventName.Login_Process_Break,
        JsonTree.Create("Method", "socket_connect", "error", error));

    void UseAddress(int index) => (urlIndex, serverUrl) = (index, m_socketList[index]);

    void Lose(string trouble)
    {
        CloseSocketByUser(false);
        // A long outage fails the same way many times a second.
        if (trouble == m_lastTrouble)
            return;
        m_lastTrouble = trouble;
        GlobalManager.LogException(new IOException(trouble));
    }
}
