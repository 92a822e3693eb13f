using System.Globalization;

namespace Crownmere;

/// <summary>The great smeltery of the mine war: who holds it, and how to take it from him.</summary>
public sealed class UIMiningAreaSmeltery : XUI
{
    JsonTree data = JsonTree.Empty;

    /// <summary>The smeltery with what only the server knows, such as how far it is.</summary>
    JsonTree m_detail = JsonTree.Empty;

    static JsonTree? MineWar => Player.GetSubJsonTree("MineWarAction");

    static JsonTree Row => WorldController.GetWonderCfg(WonderRules.Smeltery) ?? JsonTree.Empty;

    /// <summary>So many seconds after a round has begun it opens.</summary>
    internal static int Delay => Row.GetInt("first_time_open");

    /// <summary>When that is in the round that the player has joined; 0 without one.</summary>
    internal static int Opening =>
        MineWar?.GetInt($"times_list.{MineWar.GetString("join_times_no")}.times_start_time") is > 0 and var start ? start + Delay : 0;

    /// <summary>The crystals that it brings each second, with what the player has learnt.</summary>
    internal static string Yield =>
        (Row.GetInt("crystals") * (1 + WorldController.LearnedInMines(MineSkill.Smelting))).ToString("0.#", CultureInfo.CurrentCulture);

    JsonTree Place => JsonTree.Create("k", data.GetInt("k"), "x", data.GetInt("x"), "y", data.GetInt("y"));

    /// <param name="data">The building's cell.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("MiningAreaSmelteryUI", JsonTree.Create("data", data));

    /// <summary>Whether the smeltery is open in the round that the player has joined.</summary>
    public static bool CheckCanAttack() => MineWar is not null && Now >= Opening;

    public override void OnStart()
    {
        // Others want it too, and take it while he looks.
        WorldController.Watch(this, () => (data.GetInt("k"), data.GetInt("x"), data.GetInt("y")), () =>
            UIMgr.instance.ShowNews(this, nameof(Ask), Ask));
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
        data = e.ps.GetTree("data");
        Ask();
    }

    void Ask()
    {
        m_detail = data = WorldMap.GetMapGridData(data.GetInt("k"), data.GetInt("x"), data.GetInt("y")) ?? data;
        WorldMap.ReqGetMapGridDetail(data.GetInt("k"), data.GetInt("x"), data.GetInt("y"), this, (int)MAP_TP.MAP_TP_EVENT_BUILDING,
            detail => m_detail = detail ?? data);
        UpdateUI();
    }

    public void UpdateUI()
    {
        var holder = data.GetString("uid");
        xLabel("Container/Name").SetText(holder == "" ? Localization.Get("teleport_function_49") : XMapContested.HolderOf(data));
        xSubObject("SeachBtn").SetActive(holder != "");
        xLabel("Yield").SetText(Localization.Get("mine_smeltery_brings", Yield));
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
