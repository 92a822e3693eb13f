/*
 * Shows a prison building's limits and the captives in it. Refresh reads the level and its effects
 * from the local building list and the configuration, then asks for the captives and fills the
 * rest from the reply. It runs on opening, on a change of "jail_num" or the buildings, and
 * whenever a listed captive's countdown ends. A click on a row opens UIJailDetailInfo with that
 * captive's record.
 */
namespace Crownmere;

/// <summary>The player's prison: the lords that it holds, for how long, and what they bring.</summary>
public sealed class UIPrison : XUI
{
    /// <summary>Higher levels have signs of their own.</summary>
    const int LastNamed = 30;

    string build_idu = "";

    public UIPrison() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string build_idu) => UIMgr.instance.ShowUI("PrisonUI", JsonTree.Create("build_idu", build_idu));

    public override void OnStart() => RefreshOn("jail_num", "maincity.building_list");

    public override void OnShow(XEvent e)
    {
        // Kept in a field because Refresh also runs from events and countdowns, which bring no
        // parameters.
        build_idu = e.ps.GetString("build_idu");
        Refresh();
    }

    /// <summary>Asks anew who sits here.</summary>
    protected override void Refresh()
    {
        var building = City.BuildingList?.GetSubJsonTree(build_idu) ?? JsonTree.Empty;
        var (id, level) = (building.GetString("build_id"), building.GetInt("build_lv"));
        var effect = ConfigManager.GetRow("building", id).GetTree($"{level}.effect");
        var (seconds, room) = (effect.GetInt("execute_time"), effect.GetInt("capture_limit"));
        xLabel("title").SetText(Localization.Get("build_name_" + id)
            + (level <= LastNamed ? $" {BuildingStars.Level(level)}" : ""));
        xLabel("execute_time").SetText(XCountdown.GetTimeString(seconds));
        City.PrisonView(WhileOpen(info =>
        {
            var captives = info.GetSubJsonTreeList("jailList");
            // An empty prison gives 0 here; without DefaultIfEmpty, Max would throw.
            var highest = captives.Select(static captive => captive.GetInt("lv")).DefaultIfEmpty().Max();
            xLabel("capture_limit").SetText($"{captives.Count}/{room}");
            xLabel("prisonerMaxLv").SetInt(highest);
            xLabel("LegionAttach").SetText(level < PrisonRules.PaysFrom ? Localization.Get("prison_15") : GetAttach(level, highest));
            // Captives whose time is over get no row, yet they still count in the number and the
            // highest level above. With three captives, one of them expired, the label says 3 and
            // two rows appear.
            xWidget<XList>("rows").Fill(captives.FindAll(static captive => captive.GetInt("eTime") > Now), ShowCaptive);
        }));
    }

    /// <summary>How much stronger captives make the army: the one with the highest level decides.</summary>
    static string GetAttach(int level, int top_lv)
    {
        // Only the first effect of the bonus row is shown, its name prefixed with the row's
        // "target_f". No row, or a row without effects, gives "0%".
        var row = PrisonRules.Bonus(Tables, level, top_lv);
        return row?.GetSubJsonTree("effect")?.Keys.FirstOrDefault() is { } name
            ? PropertyFormatMgr.FormatPropValue($"{row.GetInt("target_f")}_{name}", row.GetFloat("effect." + name)) : "0%";
    }

    void ShowCaptive(GameObject row, JsonTree captive)
    {
        row.GetWidget<XLordHeadIcon>("LordHeadNew").SetHead(captive);
        row.GetWidget<Label>("LordLv").SetText(Localization.Get("word_rankOfLord", captive.GetInt("lv")));
        row.GetWidget<Label>("LordName").SetText(Captives.NameOf(captive));
        Captives.ShowTime(row, captive, Refresh);
        row.SetListener(_ => UIJailDetailInfo.Show(captive));
    }
}
