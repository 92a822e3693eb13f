/*
 * Offers the revival of soldiers for its own building, from the tip as well as from the menu, and
 * lets only an open church react to a tap in the usual way.
 */
using static Crownmere.UICityMenu;

namespace Crownmere;

/// <summary>The church, which brings fallen soldiers back.</summary>
public sealed class ChurchItem : UpgradableItem
{
    protected override string[] RedDots => ["churchView"];

    protected override Tip? Wish => HasRed("churchView") ? new("btn_fuhuo", () => UIChurchRevivalSoldier.Show(idu)) : null;

    protected override IEnumerable<CityMenuData> Menu() =>
        [.. base.Menu(), Button("word_Revive", "btn_fuhuo", () => UIChurchRevivalSoldier.Show(idu))];

    protected override void OnTap()
    {
        if (IsOpen)
            base.OnTap();
        else
            Features.ShowUnlockTip(Feature, false);
    }
}
