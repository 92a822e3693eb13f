using SkiaSharp;

namespace Crownmere;

/// <summary>Shows a building in the upper part of the screen while the lower part tells of it.</summary>
public sealed class ScreenshotsManager : XSmartBehaviour
{
    const string City = "MainCityUI";
    const float Faded = 0.1f;

    /// <summary>From the upper edge of the screen to the middle of a usual building, and from there to the ground.</summary>
    const int FromTop = 195, FromGround = 65;

    /// <summary>What a building screen leaves free of the height.</summary>
    const int FreeHeight = 400;
    const int RoomBelow = 40;

    /// <summary>Brings a building to the top of the screen. Whoever is elsewhere is led home first.</summary>
    /// <param name="height">How much higher than a usual building it is, so that its roof stays on the screen.</param>
    public static void GetBuildingShots(string idu, int height, Action ready)
    {
        if (!UIMgr.instance.IsUIActive(City))
        {
            UIMainCity.MoveToBuildIdu(idu, () => GetBuildingShots(idu, height, ready));
            return;
        }
        if (Map?.GetBuildByIdu(idu) is not { } building)
            return;
        FadeHud(Faded);
        var screen = UIMgr.desktopFullSize.Y;
        Map.SetOpenClamp(new(0, RoomBelow, 0, screen - FreeHeight));
        Map.Show(building.LocalPosition + new Vector3(0, FromGround, 0), new(0, screen / 2 - FromTop - height));
        ready();
    }

    /// <summary>Shows the city as before, with the building in its middle.</summary>
    public static void OnNeedScreenUIClose(string idu)
    {
        FadeHud(1);
        Map?.SetOpenClamp(Vector4.Zero);
        Map?.MoveToBuildIdu(idu, null, true);
    }

    /// <summary>Photographs what a panel and those inside it show around a widget, as the texture "tex".</summary>
    public void GetScreenshots(Panel tarPanel, Widget tarRect, UIEventCallback cb) => NextFrame(_ =>
    {
        if (Photos.Take is not { } take)
            return;
        var (left, bottom, right, top) = tarRect.Sides;
        var a = Desktop.ToWindow(tarRect.gameObject.ToWorld(new(left, top, 0)));
        var b = Desktop.ToWindow(tarRect.gameObject.ToWorld(new(right, bottom, 0)));
        var area = SKRect.Intersect(new(a.X, a.Y, b.X, b.Y), SKRect.Create(Desktop.Size.X, Desktop.Size.Y));
        if (!area.IsEmpty)
            cb(JsonTree.Create("tex", Texture.Of("screenshot", take(tarPanel.DrawAlone(), area))));
    });

    /// <summary>None while the city only begins to open, which closes what lies over it.</summary>
    static XMainCityMap? Map => UIMgr.instance.FindUI(City) is { } city && city.GetComponent<XUI>()?.IsInitOver() == true
        ? city.GetComponentInChildren<XMainCityMap>(inactiveToo: true)
        : null;

    static void FadeHud(float alpha)
    {
        if (UIMgr.instance.FindUI(UIMain.Name)?.GetComponent<Panel>() is { } hud)
            hud.Alpha = alpha;
    }
}
