/*
 * Shows the wall's strength, traps, heroes and damaged traps as rows of name and number, followed
 * by a row for each kind of trap. OnShow takes the limit of traps from the table of buildings and
 * asks the server for the wall; UpdateData builds the rows when the answer comes.
 */
namespace Crownmere;

/// <summary>The figures of the city's defence, and how many traps there are of each kind.</summary>
public sealed class UICityWallStatistics : XUI
{
    public UICityWallStatistics() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string build_id, string build_lv) =>
        UIMgr.instance.ShowUI("CityWallStatisticsUI", JsonTree.Create("build_id", build_id, "build_lv", build_lv));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // For "B2" and "9" this reads "9.effect" of B2. Without such an entry the limit of traps
        // shows as 0.
        var effect = ConfigManager.GetConfig("building", e.ps.GetString("build_id"))?.GetSubJsonTree(e.ps.GetString("build_lv") + ".effect") ?? JsonTree.Empty;
        City.WallView(WhileOpen(info => UpdateData(info.GetSubJsonTree("wall_data") ?? JsonTree.Empty, effect)));
    }

    void UpdateData(JsonTree wall, JsonTree effect)
    {
        var traps = wall.GetSubJsonTree("traps_list") ?? JsonTree.Empty;
        // Adds up one figure over the kinds of traps: kinds with a "sum" of 10 and 5 give 15.
        int Count(string state) => traps.Values.OfType<JsonTree>().Sum(trap => trap.GetInt(state));
        List<(string Name, string Number)> rows =
        [
            ("Rampart_32", $"{wall.GetInt("wall_info.hp")}/{wall.GetInt("wall_info.max_hp")}"),
            ("Rampart_33", $"{Count("sum")}/{effect.GetInt("trap_num")}"),
            ("Rampart_34", $"{wall.GetSubJsonTree("formation")?.Count ?? 0}/{City.maxHeroSize}"),
            ("Rampart_35", $"{Count("hurt")}/{effect.GetInt("trap_num")}"),
            .. traps.GetKeysArray().Select(id => ("arms_name_" + id, traps.GetInt(id + ".sum").ToString("N0", System.Globalization.CultureInfo.CurrentCulture))),
        ];
        xWidget<XList>("list").Fill(rows, static (element, row) =>
        {
            element.GetWidget<Label>("name").SetTextKey(row.Name);
            element.GetWidget<Label>("num").SetText(row.Number);
        });
        // Measured after the list is filled, as its height depends on the rows.
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("list").Height);
    }
}
