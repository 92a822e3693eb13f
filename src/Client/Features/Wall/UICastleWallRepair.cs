/*
 * Shows the state of the city wall and offers repair, faster repair, wall items and fire sand.
 * UpdateUI asks the server and then calls Refresh, which draws from WallState.Now without asking.
 * Answers to repairs, the durability bar and the countdowns all lead back to UpdateUI, so each
 * change of state is confirmed by the server.
 */
namespace Crownmere;

/// <summary>Mends the city wall, puts out its fire and lets the masons come back sooner.</summary>
public sealed class UICastleWallRepair : XUI
{
    const string FireSand = "FIRE_SAND";
    const int FullPage = 410, FireHeight = 60, NoteHeight = 34;

    public UICastleWallRepair() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>When the masons are ready again.</summary>
    static int m_end_time => City.Wall_data?.GetInt("wall_info.repair_time") ?? 0;

    static JsonTree Effect => City.GetCurBuildingCfg(EnumBuildName.Door)?.GetSubJsonTree("effect") ?? JsonTree.Empty;

    string Place => viewData!.GetString("build_idu");

    public static void Show(string build_idu) => UIMgr.instance.ShowUI("CastleWallRepairUI", JsonTree.Create("build_idu", build_idu));

    public override void OnStart()
    {
        const int Glass = (int)enItemType.WALL_REPAIR_UP;
        // WhileOpen guards the answer, which may arrive after the window has been closed.
        xButton("RepairBtn").SetListener(_ => City.WallRepqir(WhileOpen(_ => UpdateUI())));
        xButton("UseItemBtn").SetListener(_ => Supplies.Open(Glass, m_end_time, Effect.GetInt("service_cd"), Place, choice =>
            City.AccelWallRepair(choice.GetString("itemId"), choice.GetInt("use_num"), Place, Glass, new(this, WhileOpen(_ => UpdateUI()))),
            forAnyWork: false));
        xButton("AddBtn").SetListener(static _ => UIUseResourceItems.ShowUI(enItemType.WALL_HP, WallState.Now.Full));
        xButton("FireBtn").SetListener(static _ => UIResetLordGenius.Show(FireSand, FireSand, null, 1));
        RefreshOn("wall_data.wall_info");
    }

    public override void OnShow(XEvent e)
    {
        xWidget<Sprite>("wall").SetSpriteName(CityBuildings.OwnViewOf("B2"));
        UpdateUI();
    }

    /// <summary>Asks the server and shows everything anew. Others call this by its name.</summary>
    public void UpdateUI() => City.WallView(WhileOpen(_ => Refresh()));

    protected override void Refresh()
    {
        var wall = WallState.Now;
        var isDamaged = wall.IsDamaged;
        wall.Show(xSubObject("Progress"), UpdateUI);
        xLabel("RepairNum").SetText($"{Localization.Get("castleWall_tips4")}{XUtil.ToFormatString(Effect.GetInt("durability"), 1)}");
        // The worst case is tested first, since a falling wall also burns and a burning one also
        // counts as damaged. With 500 durability and a loss of 2 a second, 300 seconds of fire
        // would take 600, so the wall falls; 200 seconds take 400, so it holds.
        xLabel("StateTip").SetTextKey(wall.Falls ? "Rampart_64" : wall.IsBurning ? "wall_holds"
            : isDamaged ? "Rampart_63" : "castleWall_tips1");
        // RepairBtn and RepairSp exclude each other: at the very second m_end_time the button is
        // back. Without wall data that time is 0, which counts as ready.
        foreach (var (name, shown) in (ReadOnlySpan<(string, bool)>)
            [("zhaohuo", wall.IsBurning), ("FireState", wall.IsBurning), ("RepairNum", isDamaged), ("AddBtn", isDamaged),
            ("RepairBtn", isDamaged && Now >= m_end_time), ("RepairSp", isDamaged && Now < m_end_time)])
            xSubObject(name).SetActive(shown);
        xSubObject("page").ShowFoot(isDamaged);
        // The page is 410 high while the wall burns, 350 when it is only damaged and 316 when it
        // is whole, to match the parts hidden above.
        topFrame!.FitTo(xWidget<Widget>("page"),
            wall.IsBurning ? FullPage : isDamaged ? FullPage - FireHeight : FullPage - FireHeight - NoteHeight);
        if (wall.IsBurning)
            xSubObject("FireState").GetWidget<XCountdown>("Time").StartCountdown(wall.FireEnd - Now, UpdateUI, false);
        // The countdown takes the seconds left, not the end time, and runs under the same
        // condition that makes RepairSp visible.
        if (isDamaged && Now < m_end_time)
            xSubObject("RepairSp").GetWidget<XCountdown>("Rest").StartCountdown(m_end_time - Now, UpdateUI, false);
    }
}
