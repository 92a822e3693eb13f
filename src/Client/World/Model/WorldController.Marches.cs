/*
 * Keeps the list of the player's marches and carries what the server says about troops into the
 * player's data. ListenToMarches must run before any answer can arrive: a full list replaces
 * marchQueueList, and a single march is added, exchanged or removed by its marchId. Both paths end
 * in TellScreens, which makes the screens redraw. Heroes, soldiers and the lord's state take
 * another path, through OnUpdateUserInfo and UpdatePropertySet.
 */
namespace Crownmere;

/// <remarks>The player's own marches, as the server tells of them.</remarks>
public sealed partial class WorldController
{
    /// <summary>
    /// Values of three different fields: "to", "marchTo" and "marchTp", in this order.
    /// </summary>
    const int GoingOut = 1, Ended = 3, Mining = 19;

    List<JsonTree> marchQueueList = [];

    /// <summary>The marches that the player is told of: those that dig for ore have a map of their own.</summary>
    public List<JsonTree> GetShowMarchQueueList() => marchQueueList.FindAll(static march => march.GetInt("marchTp") != Mining);

    /// <summary>
    /// Without a socket nothing is sent and the list stays as it is.
    /// </summary>
    public void ReqMarchQueueData() => Socket?.SendMsg(ZemMsgNo.REQ_MARCH_QUEUE_LIST, new JsonTree());

    void ListenToMarches(ZemMsgDispatch dispatch)
    {
        dispatch.RegisterHandler(ZemMsgNo.ACK_MARCH_QUEUE_LIST, this, OnGetMarchQueueList);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MARCH_QUEUE_INFO, this, OnGetMarchQueueInfo);
        dispatch.RegisterHandler(ZemMsgNo.ACK_UPDATE_USER_INFO, this, OnUpdateUserInfo);
    }

    void OnGetMarchQueueList(XEvent e)
    {
        // Copied into a list of its own, since single updates later add and remove entries.
        marchQueueList = [.. e.ps.GetSubJsonTreeList("marchQueueInfo")];
        TellScreens();
    }

    void OnGetMarchQueueInfo(XEvent e)
    {
        var march = e.ps.GetSubJsonTree("marchQueueInfo") ?? new();
        // Gives -1 for a march not yet in the list, which is then added unless it has ended.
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

    /// <summary>The lord, heroes or soldiers have left the city or come home.</summary>
    void OnUpdateUserInfo(XEvent e)
    {
        // A zero or absent "lord" leaves the stored state alone.
        if (e.ps.GetInt("lord") is > 0 and var state)
            Player.UpdatePropertySet(new() { ["lord.lordState"] = state });
        if (e.ps.GetSubJsonTreeList("hero") is { Count: > 0 } heroes && Player.GetSubJsonTree("heroView.had") is { } roster)
        {
            // Marks heroes as away (1) only when "to" is GoingOut, otherwise as home (0); ids
            // missing from the roster are skipped.
            foreach (var hero in heroes.Select(hero => roster.GetSubJsonTree(hero.GetString("k"))))
                hero?.SetInt("march", e.ps.GetInt("to") == GoingOut ? 1 : 0);
            Player.UpdatePropertySet(new() { ["heroView.had"] = roster });
        }
        if (e.ps.GetSubJsonTreeList("soldier") is not { Count: > 0 } soldiers || Player.GetSubJsonTree("soldier_list") is not { } army)
            return;
        // Only kinds already in the army are updated; an unknown id adds no entry.
        foreach (var soldier in soldiers)
        {
            if (army.GetSubJsonTree(soldier.GetString("id")) is not { } known)
                continue;
            // Those at hand are what remains of the sum: 100 with 30 marching and 10 hurt leaves
            // 60, while 100 with 80 and 30 would be -10 and becomes 0.
            var (sum, march, hurt) = (soldier.GetInt("sum"), soldier.GetInt("march"), soldier.GetInt("hurt"));
            (known["march"], known["hurt"], known["curnum"]) = (march, hurt, Math.Max(0, sum - march - hurt));
        }
        Player.UpdatePropertySet(new() { ["soldier_list"] = army });
    }

    /// <summary>
    /// Call it after the list has changed, since listeners such as UISpeedMarch read march data
    /// again at once.
    /// </summary>
    static void TellScreens()
    {
        UIMgr.instance.eventService.FireEvent("marchQueueInfoUpdate");
        UIMgr.instance.OnEvent("UIMainUI", "UpdateQueueList");
        UIMgr.instance.OnEvent("UIMainUI", "UpdateMarchRedNum");
    }
}
