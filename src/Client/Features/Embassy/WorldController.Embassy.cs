namespace Crownmere;

/// <remarks>Allies who stand by each other in their cities.</remarks>
public sealed partial class WorldController
{
    /// <summary>
    /// The allies in the player's city: "helpFormation", and who keeps a garrison there as "holdLord" and "holdFormation".
    /// </summary>
    public JsonTree helpFormation { get; private set; } = new();

    /// <summary>Asks how many soldiers an ally's city can still take.</summary>
    public void ReqFriendsHelp(int k, int x, int y) =>
        Socket?.SendMsg(ZemMsgNo.REQ_MAP_FRIENDS_HELP, JsonTree.Create("k", k, "x", x, "y", y));

    /// <summary>Asks who stands by the player in his city.</summary>
    public void ReqEmbassyHelp() => Socket?.SendMsg(ZemMsgNo.REQ_EMBASSY_HELP, new JsonTree());

    /// <summary>Sends those home who stand by the player (1), or the one who keeps a garrison (2).</summary>
    public void ReqEmbassyRepatriate(int type) => Socket?.SendMsg(ZemMsgNo.REQ_EMBASSY_REPATRIATE, JsonTree.Create("type", type));

    void ListenToEmbassy(ZemMsgDispatch dispatch)
    {
        dispatch.RegisterHandler(ZemMsgNo.ACK_SYNC_HELP_SOLDIER_NUM, this, OnSyncHelpSoldier);
        dispatch.RegisterHandler(ZemMsgNo.ACK_EMBASSY_HELP, this, OnEmbassyHelp);
    }

    /// <summary>Allies have come to stand by the player in his city, or have left it.</summary>
    void OnEmbassyHelp(XEvent e)
    {
        helpFormation = e.ps.Clone();
        Guide.SetHandleState("embassyView.help", helpFormation.GetSubJsonTree("helpFormation") is { Count: > 0 });
        Guide.SetHandleState("embassyView.station", helpFormation.GetString("holdLord.uid") != "");
        UIMgr.instance.OnEvent("SupportLegionUI", nameof(UISupportLegion.OnEmbassyHelpData), helpFormation);
        UIMgr.instance.OnEvent("CityMenuUI", "RefreshView", helpFormation);
    }

    static void OnSyncHelpSoldier(XEvent e) => UIMgr.instance.OnEvent("WorldSupportAllyUI", nameof(UIWorldSupportAlly.UpdateUI), e.ps);
}
