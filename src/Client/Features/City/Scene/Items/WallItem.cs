/*
 * Adds to a building with levels a repair tip while the wall is damaged, and a menu button for its
 * defence.
 */
using static Crownmere.UICityMenu;

namespace Crownmere;

/// <summary>The city wall. It shows when it needs to be mended.</summary>
public sealed class WallItem : UpgradableItem
{
    protected override string UpgradeEffect => "ui/jianzaotexiao2";

    protected override string PlotChoice => "outward_barracks_building";

    protected override string[] Watched => ["wall_data.wall_info"];

    protected override Tip? Wish => WallState.Now.IsDamaged ? new("image_xiuli", () => UICastleWallRepair.Show(idu)) : null;

    /// <summary>
    /// At level 0 ShowMenuBtn takes Basics instead, so the defence button is missing.
    /// </summary>
    protected override IEnumerable<CityMenuData> Menu() =>
        [.. base.Menu(), Button("Maincity_68", "btn_chengqiangfangyu", () => UICityDefenseWall.Show(idu))];
}
