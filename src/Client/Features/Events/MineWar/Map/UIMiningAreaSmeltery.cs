namespace Crownmere;

/// <summary>The great smeltery of the mine war: who holds it, and how to take it from him.</summary>
public sealed class UIMiningAreaSmeltery : XUI
{
    JsonTree data = JsonTree.Empty;

    /// <summary>The same with what only the server knows, such as how far it is.</summary>
    JsonTree m_detail = JsonTree.Empty;

    static JsonTree? MineWar => Player.GetSubJsonTree("MineWarAction");

    JsonTree Place => JsonTree.Create("k", data.GetInt("k"), "x", data.GetInt("x"), "y", data.GetInt("y"));

    /// <param name="data">The building's cell.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("MiningAreaSmelteryUI", JsonTree.Create("data", data));

    /// <summary>Whether the smeltery is open in the round that the player has joined.</summary>
    public static bool CheckCanAttack()
    {
        var delay = WorldController.GetWonderCfg(WonderRules.Smeltery)?.GetInt("first_time_open") ?? 0;
        return MineWar is { } war && Now >= war.GetInt($"times_list.{war.GetString("join_times_no")}.times_start_time") + delay;
    }

    public override void OnStart()
    {
        xButton("SeachBtn").SetListener(_ => UIViewLordInfo.Show(data.GetString("uid"))); // sic
        xButton("ScoutBtn").SetListener(_ =>
        {
            UIWorldScout.Show(m_detail);
            CloseUI();
        });
        xButton("AttachBtn").SetListener(_ => Attack()); // sic
        xButton("buildTipsBtn").SetListener(_ => UIMiningAreaMineMessage.Show(data));
        xButton("rankBtn").SetListener(static _ =>
        {
            if (MineWar is { } war)
                UIMiningAreaOccupyReward.Show(MineRanking.Held, war.GetString("war_no"));
        });
        xButton("ReturnBtn").SetListener(_ =>
        {
            WorldMap.ReqMarchBackHelp(data.GetInt("k"), data.GetInt("x"), data.GetInt("y"), data.GetString("marchId"));
            CloseUI();
            UIMgr.instance.ShowMessage("march_function_3");
        });
    }

    public override void OnShow(XEvent e)
    {
        m_detail = data = e.ps.GetTree("data");
        WorldMap.ReqGetMapGridDetail(data.GetInt("k"), data.GetInt("x"), data.GetInt("y"), this, (int)MAP_TP.MAP_TP_EVENT_BUILDING,
            detail => m_detail = detail ?? data);
        UpdateUI();
    }

    public void UpdateUI()
    {
        var holder = data.GetString("uid");
        xLabel("Container/Name").SetText(holder == "" ? Localization.Get("teleport_function_49") : XMapContested.HolderOf(data));
        xSubObject("SeachBtn").SetActive(holder != "");
        var isOwn = holder == Lord.uidk;
        xSubObject("ReturnBtn").SetActive(isOwn);
        xSubObject("ScoutBtn").SetActive(!isOwn);
        xSubObject("AttachBtn").SetActive(!isOwn);
    }

    void Attack()
    {
        if (!CheckCanAttack())
        {
            UIMgr.instance.ShowMessage("mine_smeltery_closed");
            return;
        }
        var (k, x, y) = (data.GetInt("k"), data.GetInt("x"), data.GetInt("y"));
        UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_ATK_PLAYER, Place, cb: formation =>
            WorldMap.ReqMarchOut(new(k, x, y, MARCH_TP.MARCH_TP_ATK_PLAYER) { Formation = formation }));
        CloseUI();
    }
}
