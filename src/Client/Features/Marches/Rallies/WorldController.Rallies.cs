namespace Crownmere;

/// <remarks>Joint attacks that concern the player's alliance: its own, and those against it.</remarks>
public sealed partial class WorldController
{
    /// <summary>Each rally by its id, as the server told of it last.</summary>
    public OrderedDictionary<string, JsonTree> massDic { get; } = [];

    public List<string> rallyList => Rallies("publisher");

    public List<string> beRallyList => [.. Rallies("beAttack").Except(rallyList)];

    public void SendMsgMassGroupReq()
    {
        if (Alliance.isJoinUnion)
            Socket?.SendMsg(ZemMsgNo.REQ_MASS_GROUPWAR_VIEW, new JsonTree());
    }

    /// <summary>Ends a rally of the player's. All who joined go home.</summary>
    public void DissolveMass(string massId)
    {
        Socket?.SendMsg(ZemMsgNo.REQ_MASS_CANCEL, JsonTree.Create("massId", massId));
        UIMgr.instance.ShowMessage("rally_function_19");
    }

    /// <summary>Sends somebody home from a rally: the player himself, or from his own one anybody.</summary>
    public void ReqMassRepatriate(string massId, string uid) =>
        Socket?.SendMsg(ZemMsgNo.REQ_MASS_REPATRIATE, JsonTree.Create("massId", massId, "uid", uid));

    void ListenToRallies(ZemMsgDispatch dispatch)
    {
        dispatch.RegisterHandler(ZemMsgNo.ACK_MASS_GROUPWAR_VIEW, this, OnMassGroupwarView);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MASS_PUBLISH, this, OnMassPublish);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MASS_CANCEL, this, OnMassCancel);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MASS_ALL_GO, this, OnMassAllGo);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MASS_REPATRIATE, this, OnMassRepatriate);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MASS_QUICK, this, OnMassQuick);
    }

    void OnMassGroupwarView(XEvent e)
    {
        massDic.Clear();
        foreach (var rally in e.ps.GetSubJsonTreeList("massList"))
            massDic[rally.GetString("massId")] = rally;
        TellOfRallies();
    }

    /// <summary>A rally is new, or others have joined it.</summary>
    void OnMassPublish(XEvent e)
    {
        if (Alliance.gid == "" || e.ps.GetString("publisher.gId") != Alliance.gid && e.ps.GetString("beAttack.gId") != Alliance.gid)
            return;
        massDic[e.ps.GetString("massId")] = e.ps;
        TellOfRallies();
    }

    void OnMassCancel(XEvent e)
    {
        if (massDic.Remove(e.ps.GetString("massId")))
            TellOfRallies();
    }

    void OnMassRepatriate(XEvent e)
    {
        if (massDic.GetValueOrDefault(e.ps.GetString("massId")) is not { } rally)
            return;
        rally.SetSubJsonTreeList("participant",
            rally.GetSubJsonTreeList("participant").FindAll(member => member.GetString("uid") != e.ps.GetString("uid")));
        TellOfRallies();
    }

    /// <summary>Somebody on his way to others has become faster, or a whole rally.</summary>
    void OnMassQuick(XEvent e)
    {
        UIMgr.instance.OnEvent("SpeedMarchUI", nameof(UISpeedMarch.OnMarchUpdate), e.ps);
        if (e.ps.GetString("massId") != "")
            SendMsgMassGroupReq();
    }

    /// <summary>Everybody who joined has set out.</summary>
    void OnMassAllGo(XEvent e)
    {
        if (!massDic.TryGetValue(e.ps.GetString("massId"), out var rally) || !e.ps.ContainsKey("startTime") || !e.ps.ContainsKey("endTime"))
            return;
        rally.SetInt("publisher.startTime", e.ps.GetInt("startTime"));
        rally.SetInt("publisher.endTime", e.ps.GetInt("endTime"));
        rally.SetInt("publisher.isGo", 1);
        TellOfRallies();
    }

    /// <summary>Whether an army marches with a rally, whose leader alone can hurry it or call it back.</summary>
    public bool IsLed(MARCH_TP kind, string massId) =>
        kind == MARCH_TP.MARCH_TP_MASS_JOIN && massDic.GetValueOrDefault(massId)?.GetInt("publisher.isGo") == 1;

    /// <summary>Whether a march has called others together.</summary>
    public bool MassDicContainsMarchId(string march_id) =>
        march_id != "" && massDic.Values.Any(rally => rally.GetString("publisher.marchId") == march_id);

    /// <summary>A leader's own march has another end now, and with it the whole rally.</summary>
    void UpdateMassDic(JsonTree march)
    {
        if (massDic.GetValueOrDefault(march.GetString("massId")) is not { } rally
            || rally.GetString("publisher.marchId") != march.GetString("marchId"))
            return;
        rally.SetInt("publisher.endTime", march.GetInt("eTime"));
        TellOfRallies();
    }

    void TellOfRallies() => PlayerEvents.FireEvent("update_rally_num");

    /// <param name="side">Whose alliance must be the player's.</param>
    List<string> Rallies(string side)
    {
        var own = Alliance.gid;
        return [.. massDic.Where(rally => own != "" && rally.Value.GetString(side + ".gId") == own).Select(static rally => rally.Key)];
    }
}
