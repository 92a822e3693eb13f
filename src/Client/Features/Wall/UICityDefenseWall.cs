/*
 * Gathers the wall's heroes, traps and durability in one window and leads to the window for each.
 * Show asks the server first and opens the window only with the answer, so OnShow can draw at once
 * through UpdateInfo. Later changes of the watched data redraw it without a request, while
 * UpdateUI asks the server again before drawing.
 */
namespace Crownmere;

/// <summary>The defence of the city: its wall, the heroes on it and the traps before it.</summary>
public sealed class UICityDefenseWall : XUI
{
    public UICityDefenseWall() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Place => viewData!.GetString("build_idu");

    static int WallLevel => City.GetBuildLvByIdu(City.GetBuildIduById(EnumBuildName.Door));

    /// <summary>How many heroes the wall may hold.</summary>
    static int defHeroCount => City.maxHeroSize;

    public static void Show(string build_idu) => City.WallView(_ =>
        UIMgr.instance.ShowUI("CityDefenseWallUI", JsonTree.Create("build_idu", build_idu)));

    public override void OnStart()
    {
        // The number of heroes and, below, the wall's level are read at the press, so an upgrade
        // made while the window is open is taken into account.
        Lead("defense_hero", static () => UIHeroGuardingCity.Show(defHeroCount));
        xButton("wall_repair").SetListener(_ => UICastleWallRepair.Show(Place));
        Lead("trap_workshop", static () => UITrapWorkShop1.Show(EnumBuildName.Door, $"{WallLevel}"));
        Lead("trap_repair", static () => UITrapRepair.Show(EnumBuildName.Door, WallLevel));
        xButton("statistics").SetListener(_ => UICityWallStatistics.Show(EnumBuildName.Door, $"{City.GetBuildLvByIdu(Place)}"));
        RefreshOn("wall_data.traps_list", "wall_data.wall_info", "maincity.building_list");
    }

    public override void OnShow(XEvent e) => UpdateInfo();

    /// <summary>Asks the server and shows everything anew. Others call this by its name.</summary>
    public void UpdateUI() => City.WallView(WhileOpen(_ => UpdateInfo()));

    protected override void Refresh() => UpdateInfo();

    /// <summary>
    /// The same name serves for the button here and for the progress widget in ShowGauge.
    /// </summary>
    void Lead(string gauge, Action open) => xButton(gauge).SetListener(_ => open());

    void UpdateInfo()
    {
        xLabel("title").SetText(BuildingStars.Title(EnumBuildName.Door, City.GetBuildLvByIdu(Place)));
        // Missing wall data gives an empty list, and a missing building row gives room 0, so the
        // gauges then show zero.
        var traps = (City.Wall_data?.GetSubJsonTree("traps_list") ?? JsonTree.Empty).Values.OfType<JsonTree>().ToList();
        var room = City.GetCurBuildingCfg(EnumBuildName.Door)?.GetInt("effect.trap_num") ?? 0;
        ShowGauge("defense_hero", "Rampart_4", City.Wall_data?.GetSubJsonTree("formation")?.Count ?? 0, defHeroCount);
        // The count is capped so that the gauge can't run past its end: 120 whole traps with room
        // for 100 show as 100. Whole and damaged traps are each measured against the full room.
        ShowGauge("trap_workshop", "Rampart_6", Math.Min(room, traps.Sum(static trap => trap.GetInt("sum"))), room);
        ShowGauge("trap_repair", "Rampart_7", Math.Min(room, traps.Sum(static trap => trap.GetInt("hurt"))), room);

        var (repair, wall) = (xSubObject("wall_repair"), WallState.Now);
        repair.GetWidget<Label>("name").SetTextKey("Rampart_5");
        repair.SetGuidePoint(wall.IsDamaged);
        // When the fire ends or nothing is left of the wall, the bar calls UpdateUI, which fetches
        // the true state from the server.
        wall.Show(repair.GetElement("progress"), UpdateUI);
    }

    /// <summary>
    /// The cast comes before the division, as whole numbers would turn 45 of 60 into 0 instead of
    /// 0.75. A limit of 0 gives an empty gauge rather than a division by zero.
    /// </summary>
    void ShowGauge(string gauge, string name, int current, int most) =>
        xWidget<XCastleWallProgress>(gauge).SetInfo(current, most, most > 0 ? (float)current / most : 0, name);
}
