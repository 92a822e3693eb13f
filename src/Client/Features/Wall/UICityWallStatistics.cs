/*
 * Lists the wall's durability, traps and heroes against their limits, then the whole traps of each
 * kind. OnShow asks the server and then calls Refresh, which builds all rows anew from the wall
 * data, the building's effects and WallState.
 */
namespace Crownmere;

/// <summary>The figures of the city's defence, and how many traps there are of each kind.</summary>
public sealed class UICityWallStatistics : XUI
{
    public UICityWallStatistics() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string build_id, string build_lv) =>
        UIMgr.instance.ShowUI("CityWallStatisticsUI", JsonTree.Create("build_id", build_id, "build_lv", build_lv));

    public override void OnStart() => RefreshOn("wall_data", "maincity.building_list");

    public override void OnShow(XEvent e) => City.WallView(WhileOpen(_ => Refresh()));

    protected override void Refresh()
    {
        var (wall, effect) = (City.Wall_data ?? JsonTree.Empty, City.GetCurBuildingCfg(viewData!.GetString("build_id"))!.GetTree("effect"));
        // The state is worked out for this moment only. While the wall burns, each pass therefore
        // books another one a second later, and the chain ends with the first pass after the fire.
        var (traps, whole) = (wall.GetTree("traps_list"), WallState.Now);
        // A fire takes its toll every second.
        if (whole.IsBurning)
            TimerMgr.instance.SetDelayTimer(this, nameof(Refresh), 1, ShowAnew);
        // Adds up one state over all kinds: T1 with 5 whole and 2 damaged and T2 with 3 whole give
        // 8 for "sum" and 2 for "hurt".
        int Count(string state) => traps.Values.OfType<JsonTree>().Sum(trap => trap.GetInt(state));
        List<(string Icon, string Name, string Number)> rows =
        [
            ("build_fx_durability", "Rampart_32", XUtil.OutOf(whole.Durability, whole.Full)),
            ("build_fx_trap_num", "Rampart_33", XUtil.OutOf(Count("sum"), effect.GetInt("trap_num"))),
            ("build_fx_hero_limit", "Rampart_34", XUtil.OutOf(wall.GetSubJsonTree("formation")?.Count ?? 0, City.maxHeroSize)),
            ("icon_HammerScrewdriver@Steel", "Rampart_35", XUtil.OutOf(Count("hurt"), effect.GetInt("trap_num"))),
            .. traps.GetKeysArray().Select(id =>
                ("Mini" + id, "arms_name_" + id, XUtil.ToFormatString(traps.GetInt(id + ".sum"), 1))),
        ];
        xWidget<XList>("list").Fill(rows, static (element, row) =>
        {
            element.GetWidget<Sprite>("icon").SetSpriteName(row.Icon);
            element.GetWidget<Label>("name").SetTextKey(row.Name);
            element.GetWidget<Label>("num").SetText(row.Number);
        });
        // The height depends on the number of rows, so the frame is fitted after the list is
        // filled.
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("list").Height);
    }
}
