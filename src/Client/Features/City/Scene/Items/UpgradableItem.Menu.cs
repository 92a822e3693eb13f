using static Crownmere.UICityMenu;

namespace Crownmere;

/// <remarks>The menu of a building. It is put together when the player taps, so it always fits what he may do now.</remarks>
public abstract partial class UpgradableItem
{
    const string BuildHelp = "1";

    /// <summary>Buildings with levels can be looked at and raised even before they open.</summary>
    protected override void OnTap() => ShowMenuBtn();

    /// <summary>Brings the building into view and opens its menu.</summary>
    protected void ShowMenuBtn() =>
        UIMainCity.MoveToBuildIdu(idu, () =>
            Show(gameObject, [.. (m_build_lv > 0 ? Menu() : Basics).Where(static button => button.cb is not null)]));

    /// <summary>What the building offers from its first level on.</summary>
    protected virtual IEnumerable<CityMenuData> Menu() => Basics;

    IEnumerable<CityMenuData> Basics => [DetailsBtn(), UpgradeBtn()];

    /// <param name="open">What the button does; it isn't offered without.</param>
    protected static CityMenuData Button(string text, string icon, Action? open) => new(Localization.Get(text), icon, open);

    /// <summary>A button with a red dot when that is set.</summary>
    protected CityMenuData Marked(string dot, CityMenuData button)
    {
        button.red = HasRed(dot);
        return button;
    }

    protected CityMenuData DetailsBtn() => new(Localization.Get("word_details"), "btn_xiangqingtanhao",
        ZemCityController.HasDetails(m_build_id) ? () => ZemCityController.ShowBuildDetailUI(m_build_id, m_build_lv, idu) : null);

    /// <summary>Begins the next level; while that is being built, whatever brings its end nearer.</summary>
    protected CityMenuData UpgradeBtn() => City.GetUpgradeBuildBtnState(idu) switch
    {
        ZemCityController.BuildButton.SpeedUp => Hurry("Maincity_157", "image_jiasu", () => Supplies.SpeedUpBuild(this, idu)),
        ZemCityController.BuildButton.FinishFree => Hurry("word_freeofcharge", "image_dui", Finish),
        ZemCityController.BuildButton.AskForHelp =>
            Hurry("word_help", "btn_bangzhu", () => City.HelpBuildingRequest(idu, BuildHelp, null)),
        ZemCityController.BuildButton.JoinAlliance =>
            Hurry("word_help", "btn_bangzhu", ZemUnionController.SuggestUnion),
        _ => Upgrade("word_upgrade", "btn_shengjihuangjiantou", () =>
        {
            if (m_data?.GetInt("tips") > 0)
                ShowStar();
            else
                City.ShowBuildUpgradePanel(idu);
        }),
    };

    protected void Finish() => City.FreeBuildBuilding(idu);

    /// <summary>While the guide leads the player, a tap on a building ends a build whose rest is free.</summary>
    protected bool HandleClickWhenGuiding()
    {
        if (!GuideManager.IsGuiding || !City.BuildintCanFree(idu))
            return false;
        Finish();
        return true;
    }

    /// <summary>
    /// While the menu is open the rest of the build may become free, which nobody needs help for, or the build may end; then there is
    /// nothing left to hurry.
    /// </summary>
    CityMenuData Hurry(string text, string icon, Action tap) => Upgrade(text, icon, () =>
    {
        if (City.BuildintCanFree(idu))
            Finish();
        else if (City.BuildingIsInQueue(idu))
            tap();
    });

    static CityMenuData Upgrade(string text, string icon, Action tap) => new(Localization.Get(text), icon, tap, CityMenuData.TYPE_UPGRADE);
}
