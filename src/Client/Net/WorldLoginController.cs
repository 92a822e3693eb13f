using System.Collections;

namespace Crownmere;

/// <summary>Tells the gate whose connection it is, each time one opens, and keeps it alive with heartbeats.</summary>
public sealed class WorldLoginController : XActorBehaviour
{
    public enum LoginState { LoginNo, Logining, LoginSuccess, LoginFail, LoginKick }

    const float HeartbeatInterval = 10;
    const int HeartbeatScene = 10003;

    /// <summary>So long a gate may say nothing. Then the next line may do better.</summary>
    const float LongestSilence = 8;

    /// <summary>So many silent lines the start takes.</summary>
    const int MostSilent = 3;

    /// <summary>A shorter gap is nobody's business.</summary>
    const float Noticeable = 5;

    ZemSocketController m_socketCtrl = null!;
    PropController m_propCtrl = null!;
    LoginState m_loginState;
    double m_lastHeartbeatTime;
    double m_askedTime;
    double m_heardTime;
    int m_silent;
    bool m_wasAccepted;
    bool m_isMissed;

    public override void OnStart()
    {
        m_socketCtrl = gameObject.GetComponent<ZemSocketController>()!;
        m_propCtrl = Player;
        var dispatch = gameObject.GetComponent<ZemMsgDispatch>()!;
        dispatch.RegisterHandler(ZemMsgNo.ACK_GATE_USER_LOGIN_SUCC, this, OnAccepted);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GATE_USER_LOGIN_FAIL, this, OnRefused);
        dispatch.RegisterHandler(ZemMsgNo.ACK_GATE_USER_LOGIN_TICK, this, OnKicked);
        m_socketCtrl.SetConnectionListener(this, OnConnected);
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        if (m_loginState == LoginState.Logining && m_socketCtrl.isConnected && Time.Now - m_askedTime > LongestSilence)
            m_socketCtrl.HangUp(isLast: !m_wasAccepted && ++m_silent == MostSilent);
        TellOfGap();
        // Heartbeats that wait for a connection would measure the wait.
        if (m_loginState == LoginState.LoginSuccess && m_socketCtrl.isConnected && Time.Now - m_lastHeartbeatTime > HeartbeatInterval)
            SendHeartBeat();
    }

    /// <summary>Logs in at the gate and ends with "ok" or "fail"; a callback is told the same as "result".</summary>
    public IEnumerator Login(CsCallbackFunc? cb)
    {
        (m_loginState, m_askedTime) = (LoginState.Logining, Time.Now);
        m_socketCtrl.SendMsg(ZemMsgNo.REQ_GATE_USER_LOGIN, JsonTree.Create("uidk", m_propCtrl.GetString("lord.uidk"),
            "z", m_propCtrl.GetString("zone"), "k", m_propCtrl.GetString("k"), "a", m_propCtrl.GetString("app_id"),
            "heard", m_socketCtrl.heard), isPriority: true);
        return WaitForGate(cb);
    }

    /// <summary>Waits for the end of a log-in that goes out when the connection opens.</summary>
    public IEnumerator LoginCheck(CsCallbackFunc? cb)
    {
        if (m_loginState == LoginState.LoginNo)
            m_loginState = LoginState.Logining;
        return WaitForGate(cb);
    }

    public void SendHeartBeat()
    {
        m_lastHeartbeatTime = Time.Now;
        m_socketCtrl.SendMsg(ZemMsgNo.REQ_GATE_HEARTBEAT,
            JsonTree.Create("ct", TimeMgr.instance.GetTimeStampMilli().ToString(), "p", 0, "sceneId", HeartbeatScene,
                "heard", m_socketCtrl.heard));
    }

    IEnumerator WaitForGate(CsCallbackFunc? cb)
    {
        while (m_loginState == LoginState.Logining)
            yield return null;
        var result = m_loginState == LoginState.LoginSuccess ? "ok" : "fail";
        cb?.Invoke(XEvent.Create("zem_login", "result", result));
        GlobalManager.Log(result == "ok" ? "websocket login success" : "websocket login fail");
        yield return result;
    }

    /// <summary>Without the gate no news comes, and in the city nothing else shows that.</summary>
    void TellOfGap()
    {
        // Whoever was sent away isn't waiting for a line.
        var isThere = m_loginState != LoginState.Logining && m_socketCtrl.isConnected;
        if (isThere || !m_wasAccepted || GlobalManager.isApplicationPause || m_socketCtrl.state == ZemSocketController.SocketState.Close)
            m_heardTime = Time.Now;
        if (isThere != m_isMissed || !isThere && Time.Now - m_heardTime <= Noticeable)
            return;
        m_isMissed = !isThere;
        NetLinks.ShowMessage(isThere ? "line_back" : "line_lost");
    }

    void OnConnected(XEvent e) => StartRoutine(Login(null));

    void OnAccepted(XEvent e)
    {
        (m_loginState, m_wasAccepted) = (LoginState.LoginSuccess, true);
        UIMgr.instance.eventService.FireEvent(CommonEventName.SOCKET_LOGIN_SUCCESS, JsonTree.Empty);
    }

    void OnRefused(XEvent e)
    {
        var wasIn = m_wasAccepted;
        (m_loginState, m_wasAccepted) = (LoginState.LoginFail, false);
        // A server that has started anew knows nobody. Nothing would reach the player until he asks for something.
        if (wasIn)
            ServerReply.Refused("err_login", JsonTree.Empty);
    }

    void OnKicked(XEvent e) => m_loginState = LoginState.LoginKick;
}
