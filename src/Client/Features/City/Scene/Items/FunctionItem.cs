/*
 * Serves several kinds of building from one table, keyed by building id, that feeds both the
 * bubble and the extra menu button. A building without an entry keeps just the inherited menu and
 * shows no bubble. Research and forging are reported separately as running work, with Refresh
 * handed along as the callback.
 */
using static Crownmere.UICityMenu;

namespace Crownmere;

/// <summary>A place inside the walls for the buildings that each serve one purpose: institute, embassy, forge, prison and others.</summary>
public sealed class FunctionItem : UpgradableItem
{
    /// <summary>The button that leads to what a building at a place is for, and the red dots that call the player there.</summary>
    static readonly Dictionary<string, (string Text, string Icon, Func<string, Action?> Way, string[] Dots)> s_purposes = new()
    {
        [EnumBuildName.Embassy] = ("information_name_4", "btn_zengyuanjuntuan", static idu => () => UISupportLegion.Show(idu),
            ["embassyView"]),
        [EnumBuildName.Institute] = ("Institute_9", "btn_keyan", static idu => () => UIInstituteTech.Show(idu), []),
        [EnumBuildName.Altar] = ("build_name_B16", "tb__xianji", static idu => () => UIAltarSacrifice.Show(idu), []),
        [EnumBuildName.Prison] = ("build_name_B25", "btn_jianyuqiujin", static idu => () => UIPrison.Show(idu), []),
        [EnumBuildName.Blacksmith] =
            ("build_name_B22", "btn_duanzao", static _ => UIForgeBuildingEntry.Show, ["lord.equip.can_advance", "B22", "lord.gem"]),
    };

    protected override string PlotChoice => "inside_function_building";

    protected override string[] RedDots => ["embassyView", "lord.equip.can_advance", "lord.equip.mateial", "lord.gem"]; // sic

    /// <summary>
    /// A prison goes by its inmates alone, since its dot list is empty; jail_num above 0 gives it a
    /// picture of its own. The others need one of their dots lit, so the institute and the altar,
    /// with empty lists, never show a bubble.
    /// </summary>
    protected override Tip? Wish => !s_purposes.TryGetValue(m_build_id, out var purpose) || purpose.Way(idu) is not { } way ? null
        : m_build_id == EnumBuildName.Prison && Player.GetInt("jail_num") > 0 ? new("image_jianyuqiujin", way)
        : Array.Exists(purpose.Dots, HasRed) ? new(purpose.Icon, way) : null;

    /// <summary>
    /// The forge counts as working only when forging data is found; otherwise its case falls
    /// through to null.
    /// </summary>
    protected override Work? OwnWork => m_build_id switch
    {
        EnumBuildName.Institute => Research,
        EnumBuildName.Blacksmith when Gear.GetBuildForgingData(out _, out _, out var end, out var total) =>
            new(end, total, "icon_shengjietishi", Refresh),
        _ => null,
    };

    protected override IEnumerable<CityMenuData> Menu()
    {
        foreach (var button in base.Menu())
            yield return button;
        if (s_purposes.TryGetValue(m_build_id, out var purpose))
            yield return new(Localization.Get(purpose.Text), purpose.Icon, purpose.Way(idu),
                m_build_id == EnumBuildName.Institute ? CityMenuData.TYPE_RESEARCH : "");
    }

    /// <summary>
    /// Research with no time left counts as none. A place without a record is asked with an empty
    /// tree instead of null.
    /// </summary>
    Work? Research => WorkTime.OfResearch(m_data ?? JsonTree.Empty) is { Left: > 0 } work
        ? new(work.End, work.Total, "btn_keyan", Refresh) : null;
}
