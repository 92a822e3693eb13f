using static Crownmere.UICityMenu;

namespace Crownmere;

/// <summary>The watch tower, from which the player sees who comes.</summary>
public sealed class WatchTowerItem : UpgradableItem
{
    protected override string PlotChoice => "inside_function_building";

    protected override IEnumerable<CityMenuData> Menu() =>
        [.. base.Menu(), Button("build_name_B13", "btn_liaowantayujing", () => UIWatchTowerWarning.Show(idu))];
}
