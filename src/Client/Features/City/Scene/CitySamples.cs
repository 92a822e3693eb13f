namespace Crownmere;

/// <summary>What a player sees at home, and the menu that opens around a building.</summary>
sealed class CitySamples : ISamples
{
    /// <summary>A tap beside the drawer closes it, and what takes that tap lies behind the drawer.</summary>
    internal const string DrawerInFront = "drawer lies over it, after a tap on /ui/besideDrawer";

    public Dictionary<string, Action> Screens => new()
    {
        ["UIMainUI"] = static () => UIMgr.instance.ShowUI(UIMain.Name),
        ["CityMenuUI"] = static () => UICityMenu.Show(Samples.Target,
        [
            new("Details", "btn_xiangqingtanhao", null), new("Upgrade", "btn_shengjihuangjiantou", null), new("Help", "btn_bangzhu", null),
        ]),
    };

    // These places wait for features.
    public Dictionary<string, string[]> Meant => new()
    {
        // What a field yields rises past its level.
        ["MainCityUI"] = ["level over resTip"],
        ["UIMainUI"] = ["empty list leftBottomList2", "empty list rightBottomList2", DrawerInFront],
    };
}
