/*
 * Adds a dragon screen and, once the SEAL feature is unlocked, an imprint screen to the inherited
 * menu, and floats a bubble when a red dot calls for either. The plot stays shut while the days
 * passed plus one are below the row's open_day: with 5 it needs four passed days, after which the
 * inherited lock decides.
 */
using static Crownmere.UICityMenu;

namespace Crownmere;

/// <summary>The dragon's lair.</summary>
public sealed class DragonItem : UpgradableItem
{
    protected override string PlotChoice => "dragon_building";

    protected override string[] RedDots => ["dragonNotice"];

    /// <summary>
    /// The narrower dot is asked first, because the broader one is taken as the imprint's call.
    /// </summary>
    protected override Tip? Wish => HasRed("dragonNotice.dragon") ? new("btn_julongpeiyang", UIDragonMain.Show)
        : HasRed("dragonNotice") ? new("btn_julongyinji", UIDragonImprint.Show) : null;

    /// <summary>Dragons come only some days after a kingdom has been founded.</summary>
    protected override (string Sign, string Reason)? PlotLock =>
        TimeMgr.instance.GetPassedServerDays(Servers.GetSourceServerStartTime(), Now) + 1 < PlaceRow.GetInt("open_day")
            ? ("99", Localization.Get("Maincity_1_13"))
            : base.PlotLock;

    protected override IEnumerable<CityMenuData> Menu()
    {
        foreach (var button in base.Menu())
            yield return button;
        yield return Marked("dragonNotice.dragon", Button("dragonGrow", "btn_julongpeiyang", UIDragonMain.Show));
        if (Features.CheckFeatureIsUnlock("SEAL"))
            yield return Marked("dragonNotice.imprint", Button("dragonSign", "btn_julongyinji", UIDragonImprint.Show));
    }
}
