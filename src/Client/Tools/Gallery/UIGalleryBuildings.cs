/*
 * Fills a panel for each of two buildings from the player's city whenever the screen is shown, and
 * lists the effects of the first kind from its configuration. Without a living main actor nothing
 * is filled.
 */
namespace Crownmere;

/// <summary>Shows the castle and a farm of the player in the widgets for buildings.</summary>
public sealed class UIGalleryBuildings : XUI
{
    public override void OnShow(XEvent e)
    {
        if (!GlobalManager.main_actor.IsAlive())
            return;
        ShowBuilding("castle", "B1");
        ShowBuilding("farm", "B6");
        XBuildingPublicInfo.ShowEffectList(xWidget<XList>("effects"), ZemCityController.GetBuildingCfg("B1", 1)!);
    }

    void ShowBuilding(string name, string kind)
    {
        var place = City.GetBuildIduByIdSortByLv(kind);
        var panel = xWidget<XExtraUpgradeBuilding>(name);
        panel.SetDownInfo(City.GetBuildLvByIdu(place), place, kind, City);
        // All buttons found in the panel lead to the same upgrade panel, for the place looked up
        // at this showing.
        foreach (var button in panel.gameObject.GetComponentsInChildren<Button>(true))
            button.SetListener(_ => City.ShowBuildUpgradePanel(place));
    }
}
