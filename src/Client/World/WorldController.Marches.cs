/*
 * Keeps a list of the player's marches in step with the server. OnStart registers the handlers;
 * ReqMarchQueueData asks for the list, a full list replaces what was known, and news of one march
 * changes just its entry. After either, TellScreens lets the screens read the list again.
 */
namespace Crownmere;

/// <remarks>The player's own marches, as the server tells of them.</remarks>
public sealed partial class WorldController : XActorBehaviour
{
    /// <summary>
    /// These belong to different fields: Ended is a value of "marchTo", Mining one of "marchTp".
    /// </summary>
    const int Ended = 3, Mining = 19;

    List<JsonTree> marchQueueList = [];

    public override void OnStart()
    {
        base.OnStart();
        if (gameObject.GetComponent<ZemMsgDispatch>() is not { } dispatch)
            return;
        dispatch.RegisterHandler(ZemMsgNo.ACK_MARCH_QUEUE_LIST, this, OnGetMarchQueueList);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MARCH_QUEUE_INFO, this, OnGetMarchQueueInfo);
        ListenToRallies(dispatch);
    }

    /// <summary>The marches that the player is told of: those that dig for ore have a map of their own.</summary>
    public List<JsonTree> GetShowMarchQueueList() => marchQueueList.FindAll(static march => march.GetInt("marchTp") != Mining);

    public void ReqMarchQueueData() => gameObject.GetComponent<ZemSocketController>()?.SendMsg(ZemMsgNo.REQ_MARCH_QUEUE_LIST, new JsonTree());

    void OnGetMarchQueueList(XEvent e)
    {
        // Copied into a list of its own, because news of single marches later adds, replaces and
        // removes entries.
        marchQueueList = [.. e.ps.GetSubJsonTreeList("marchQueueInfo")];
        TellScreens();
    }

    void OnGetMarchQueueInfo(XEvent e)
    {
        var march = e.ps.GetSubJsonTree("marchQueueInfo") ?? new();
        // Gives -1 for an unknown march. With a and b known, news of b replaces it, c is appended,
        // and the end of an unknown d changes nothing.
        var at = marchQueueList.FindIndex(known => known.GetString("marchId") == march.GetString("marchId"));
        if (march.GetInt("marchTo") == Ended)
        {
            if (at >= 0)
                marchQueueList.RemoveAt(at);
        }
        else if (at >= 0)
            marchQueueList[at] = march;
        else
            marchQueueList.Add(march);
        TellScreens();
    }

    static void TellScreens()
    {
        UIMgr.instance.eventService.FireEvent("marchQueueInfoUpdate");
        UIMgr.instance.OnEvent("UIMainUI", "UpdateQueueList");
        UIMgr.instance.OnEvent("UIMainUI", "UpdateMarchRedNum");
    }
}

public static partial class Game
{
    public static WorldController WorldMap => GlobalManager.main_actor.GetWorldController();
}

public static partial class GameObjectComponentEx
{
    public static WorldController GetWorldController(this GameObject go) => go.GetComponent<WorldController>()!;
}
