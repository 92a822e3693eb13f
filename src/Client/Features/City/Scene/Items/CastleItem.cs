/*
 * Adds the lovers and the castle skins to an upgradable building. The tip and the menu both lead
 * to VisitLovers, and unlocked features decide what is offered.
 */
using static Crownmere.UICityMenu;

namespace Crownmere;

/// <summary>The castle, where the lord's lovers live and his skins hang.</summary>
public sealed class CastleItem : UpgradableItem
{
    const string Manor = EnumBuildName.Manor;

    public override void OnStart()
    {
        base.OnStart();
        GuideActionManager.ForceAddClickRect("CityGrid_Icon_1", xSubObject("TipBg"));
    }

    protected override string UpgradeEffect => "ui/jianzaotexiao3";

    protected override string[] Watched => ["ladyInfo"];

    protected override string[] RedDots => ["loveRedUpdate"];

    /// <summary>
    /// The unlock check comes first, so the lovers are not asked for a red mark while the feature
    /// is locked.
    /// </summary>
    protected override Tip? Wish => Features.CheckFeatureIsUnlock(Manor) && Lovers.HomeRed() ? new("btn_feizi", VisitLovers) : null;

    protected override IEnumerable<CityMenuData> Menu()
    {
        // The buttons of the base class come first. The features are checked as the list is read,
        // so each reading follows their current state.
        foreach (var button in base.Menu())
            yield return button;
        yield return Button("build_name_B1", "btn_zhuchengbao", () => UICastleBuildingMilitaryInfo.Show(idu));
        if (Features.CheckFeatureIsUnlock(Manor))
            yield return new(Localization.Get("build_name_" + Manor), "btn_feizi", VisitLovers);
        if (Features.CheckFeatureIsUnlock("SKIN"))
            yield return Marked("skin_red_point",
                Button("Marsch_kleidung", "btn_zhuangban", static () => UIMarchSkin.Show(enItemType.CastleSkin)));
    }

    static void VisitLovers()
    {
        // Checked again at the tap, which comes later than the check that offered the button.
        if (Features.CheckFeatureIsUnlock(Manor))
            UILoverHome.Show();
        else
            Features.ShowUnlockTip(Manor, false);
    }
}
