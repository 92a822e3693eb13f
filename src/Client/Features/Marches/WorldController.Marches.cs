namespace Crownmere;

/// <remarks>The player's own marches, as the server tells of them.</remarks>
public sealed partial class WorldController
{
    /// <summary>Kinds of marches that fight when they arrive.</summary>
    static readonly MARCH_TP[] s_fighting =
    [
        MARCH_TP.MARCH_TP_ATK_PLAYER, MARCH_TP.MARCH_TP_MASS_PUBLISH, MARCH_TP.MARCH_TP_MONSTER, MARCH_TP.MARCH_TP_BOSS,
        MARCH_TP.MARCH_TP_WONDER,
        MARCH_TP.MARCH_TP_MONSTER_NEW,
    ];

    /// <summary>In the order in which they set out.</summary>
    public List<JsonTree> marchQueueList { get; private set; } = [];

    /// <summary>The marches that the player is told of: those that dig for ore have a map of their own.</summary>
    public List<JsonTree> GetShowMarchQueueList() =>
        marchQueueList.FindAll(static march => march.GetEnum<MARCH_TP>("marchTp") != MARCH_TP.MARCH_TP_MINE_MINERAL);

    public JsonTree? GetMyMarchData(string marchId) => marchQueueList.Find(march => march.GetString("marchId") == marchId);

    /// <summary>The first march to a cell or back from there.</summary>
    public JsonTree? GetMyMarchDataWithIgnore(int endPosX, int endPosY) => marchQueueList.Find(march => IsTo(march, endPosX, endPosY));

    public JsonTree? GetMarchInfoByType(MARCH_TP type) => marchQueueList.Find(march => march.GetEnum<MARCH_TP>("marchTp") == type);

    /// <summary>Whether the player's own troops are on their way to a cell, or stay there.</summary>
    public bool CheckHasSelfRally(Vector2 pos) => marchQueueList.Exists(march => IsTo(march, (int)pos.X, (int)pos.Y)
        && march.GetEnum<MarchTo>("marchTo") is not (MarchTo.MARCH_TO_NULL or MarchTo.MARCH_TO_BACK or MarchTo.MARCH_TO_END));

    /// <summary>Whether a march may be held up in a fight at its target.</summary>
    public static bool CheckShowRefByMarchTP(MARCH_TP marchTp, MarchTo marchTo) =>
        marchTo == MarchTo.MARCH_TO_OUT && s_fighting.Contains(marchTp);

    public void ReqMarchQueueData() => Socket?.SendMsg(ZemMsgNo.REQ_MARCH_QUEUE_LIST, new JsonTree());

    void ListenToMarches(ZemMsgDispatch dispatch)
    {
        dispatch.RegisterHandler(ZemMsgNo.ACK_MARCH_QUEUE_LIST, this, OnGetMarchQueueList);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MARCH_QUEUE_INFO, this, OnGetMarchQueueInfo);
        dispatch.RegisterHandler(ZemMsgNo.ACK_UPDATE_USER_INFO, this, UpdateMarchData);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MAP_MARCH_LIST, this, OnGetMapMarchList);
        dispatch.RegisterHandler(ZemMsgNo.ACK_MAP_MARCH_SYNC, this, OnSyncMarchList);
    }

    void OnGetMarchQueueList(XEvent e)
    {
        marchQueueList = [.. e.ps.GetSubJsonTreeList("marchQueueInfo")];
        TellScreens();
        UIMgr.instance.OnEvent("MarchInfoUI", "UpdateUI");
    }

    void OnGetMarchQueueInfo(XEvent e)
    {
        var march = e.ps.GetSubJsonTree("marchQueueInfo") ?? new();
        var at = marchQueueList.FindIndex(known => known.GetString("marchId") == march.GetString("marchId"));
        if (march.GetEnum<MarchTo>("marchTo") == MarchTo.MARCH_TO_END)
        {
            if (at >= 0)
                marchQueueList.RemoveAt(at);
        }
        else if (at >= 0)
            marchQueueList[at] = march;
        else
            marchQueueList.Add(march);
        UpdateMassDic(march);
        TellScreens();
        UIMgr.instance.OnEvent("ArmyMarchDetailUI", nameof(UIArmyMarchDetail.OnMarchUpdate), march.GetString("marchId"));
        UIMgr.instance.OnEvent("MarchInfoUI", "UpdateUI");
    }

    /// <summary>The lord, heroes or soldiers have left the city or come home.</summary>
    void UpdateMarchData(XEvent e)
    {
        var (changes, soldiers) = (new JsonTree(), e.ps.GetSubJsonTreeList("soldier"));
        if (e.ps.GetInt("lord") is > 0 and var state)
            changes["lord.lordState"] = state;
        foreach (var hero in e.ps.GetSubJsonTreeList("hero").Select(static hero => hero.GetString("k")).Where(Heroes.IsOwnHero))
            changes[$"heroView.had.{hero}.march"] = e.ps.GetEnum<MarchTo>("to") == MarchTo.MARCH_TO_OUT ? 1 : 0;
        // Soldiers who were collected or healed since are missing in these counts.
        if (Player.isLate && soldiers.Count > 0)
            ZemBridge.Quietly(static () => City.GetUserSoldider(null));
        else
            foreach (var soldier in soldiers.Where(static soldier => City.SoldierList.ContainsKey(soldier.GetString("id"))))
            {
                var (kind, march, hurt) = ($"soldier_list.{soldier.GetString("id")}", soldier.GetInt("march"), soldier.GetInt("hurt"));
                (changes[kind + ".march"], changes[kind + ".hurt"]) = (march, hurt);
                changes[kind + ".curnum"] = Math.Max(0, soldier.GetInt("sum") - march - hurt);
            }
        Player.UpdatePropertySet(changes);
    }

    static bool IsTo(JsonTree march, int x, int y) => (march.GetInt("endPosX"), march.GetInt("endPosY")) == (x, y);

    static void TellScreens()
    {
        UIMgr.instance.eventService.FireEvent("marchQueueInfoUpdate");
        UIMgr.instance.OnEvent("UIMainUI", "UpdateQueueList");
        UIMgr.instance.OnEvent("UIMainUI", "UpdateMarchRedNum");
    }
}
