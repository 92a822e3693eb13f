namespace Crownmere;

/// <remarks>Two more maps that are open for a time: that of the empire, and the mines over which players fight.</remarks>
public sealed partial class WorldController
{
    static readonly (string Name, string Key)[] s_minerValues =
    [
        ("mineral_exp", "mineralExp"), ("mineral_crystal", "mineralCrystal"),
        ("mineral_crystal_by_collecting", "mineralCrystalByCollecting"),
        ("mineral_crystal_by_skill", "mineralCrystalBySkill"), ("move_cd_expire_time", "moveCdExpireTime"), ("move_times", "moveTimes"),
    ];

    /// <summary>What the player's data tells of the war for the empire; an empty tree when there is none.</summary>
    public JsonTree GetEmpireData() => Player.GetSubJsonTree("empireView") ?? new();

    public int GetEmpireStartTime() => GetEmpireData().GetInt("start_time");

    public int GetEmpireEndTime() => GetEmpireData().GetInt("end_time");

    public int GetEmpirePreTime() => GetEmpireData().GetInt("pre_time");

    public int GetEmpireBound() => GetEmpireData().GetInt("bound");

    public int GetEmpireNoticeTime() => GetEmpireData().GetInt("notice_time");

    /// <summary>The kingdom that is the empire.</summary>
    public string GetEmpireId() => GetEmpireData().GetString("empire_id");

    public bool IsOpenEmpire() => GetEmpireStartTime() <= Now && Now < GetEmpireEndTime();

    /// <summary>The kingdoms that take part.</summary>
    public static void GetEmpireKids(UIEventCallback? cb) => Ask("EmpireWarAction.getEmpireKids", then: cb);

    /// <summary>Moves the player's city to a cell of the empire's map.</summary>
    /// <param name="kid">The empire.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="cb">Gets the city's new cell.</param>
    public void ReqEmpireTransfer(int kid, int x, int y, UIEventCallback? cb) =>
        SendMove(ZemMsgNo.REQ_MOVE_IN_EMPIRE, JsonTree.Create("x", x, "y", y, "k", kid), cb);

    public void MoveOutEmpire() => SendMove(ZemMsgNo.REQ_MOVE_OUT_EMPIRE, new(), null);

    /// <summary>Moves the player's city to the mines. The server chooses the place.</summary>
    public void MoveToMineWar(int k, UIEventCallback? cb) => SendMove(ZemMsgNo.REQ_MINE_WAR_JOIN, JsonTree.Create("k", k), cb);

    public void MoveOutMineWar(UIEventCallback? cb) => SendMove(ZemMsgNo.REQ_MINE_WAR_LEAVE, new(), cb);

    /// <summary>Moves it about the mines: for nothing now and then, else for an item or its price.</summary>
    public void ReqMineWarTransfer(int x, int y, string itemId)
    {
        if (ActivityController.GetMineWarFreeMigrateCD() > 0 && Bag.GetItemCount(itemId) < 1
            && Lord.diamond < ZemItemController.GetItemPrice(itemId))
            UIMgr.instance.ShowMessage($"{Localization.Get("msg_code_2")} ({Localization.Get("word_D")} x{Lord.diamond:N0})");
        else
            SendMove(ZemMsgNo.REQ_MINE_WAR_MOVE, JsonTree.Create("x", x, "y", y, "itemId", itemId), null);
    }

    /// <summary>What the player has dug and learned in the mines, and when he may move again.</summary>
    void OnACK_ACK_MINE_WAR_INFO(XEvent e) // sic
    {
        if (ActivityController.MineWarData is null)
            return;
        var changes = new JsonTree();
        foreach (var (name, key) in s_minerValues)
            changes["MineWarAction." + name] = e.ps.GetInt(key);
        var injured = new JsonTree();
        foreach (var hero in e.ps.GetSubJsonTreeList("heroInjuryCd"))
            injured[hero.GetString("k")] = hero.GetInt("v");
        if (injured.Count > 0)
            changes["MineWarAction.hero_injury_cd"] = injured;
        Player.UpdatePropertySet(changes);
    }

    /// <param name="number">The message.</param>
    /// <param name="move">The message's content.</param>
    /// <param name="cb">Gets the city's new cell.</param>
    internal void SendMove(short number, JsonTree move, UIEventCallback? cb = null)
    {
        (m_moved, m_newHome) = (cb, 0);
        Socket?.SendMsg(number, move);
    }
}
