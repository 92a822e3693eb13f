using static Crownmere.BuildingStars;

namespace Crownmere;

/// <summary>Announces that a building has reached a new star.</summary>
public sealed class UIBuildingUpgradeStar : XUI
{
    public UIBuildingUpgradeStar() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="tips">The building's level as it shows until the player has read this: the one before the star.</param>
    /// <param name="uiName">The screen to refresh when the player has read it; null for none.</param>
    public static void Show(int tips, string build_idu, string id, string? uiName) => UIMgr.instance.ShowUI("BuildingUpgradeStarUI",
        JsonTree.Create("tips", tips, "build_idu", build_idu, "build_id", id, "uiName", uiName));

    public override void OnStart() => xButton("btn").SetListener(_ => OnEscape());

    public override void OnShow(XEvent e)
    {
        var (kind, level) = (e.ps.GetString("build_id"), e.ps.GetInt("tips"));
        xWidget<Sprite>("build_texture").SetSpriteName(CityBuildings.ViewOf(kind, level));
        xLabel("building").SetText(Title(kind, 0));
        var star = LevelRules.Stars(level).Stars;
        xLabel("star1").SetInt(star);
        xLabel("star2").SetInt(star + 1);
        var gain = Strength(kind, level + 1) - Strength(kind, level);
        xLabel("Strength").SetText($"{Localization.Get("word_ff")} +{gain:N0}");
    }

    /// <summary>However the player leaves, he has read it: until then he sees a level less, and would pay for one that he has.</summary>
    public override void OnEscape() => City.DelBuildingTips(viewData!.GetString("build_idu"), () =>
    {
        CloseUI();
        if (viewData!.GetString("uiName") is { Length: > 0 } screen)
            UIMgr.instance.OnEvent(screen, "RefreshView");
    });

    static int Strength(string kind, int level) => ZemCityController.GetBuildingCfg(kind, level)?.GetInt("effect_show.strength") ?? 0;
}
