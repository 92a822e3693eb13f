/*
 * Opens the city screen once per test and plays through it: harvest, menu, then a new building.
 * Touches go through TapBuilding, and the overlays on a building, such as its tip or progress bar,
 * are looked up by place and name through Part.
 */
namespace Crownmere.Tests;

/// <summary>The city as a player sees and touches it, with the server's rules behind it.</summary>
public sealed class CitySceneTests : CityTest
{
    const string Castle = "1", Farm = "61", Plot = "63";

    readonly GameObject m_screen;

    public CitySceneTests()
    {
        // The base constructor put in a move that arrives at once; this one brings back the city's
        // own, so it must come after it.
        CityLinks.MoveTo = UIMainCity.MoveToBuildIdu;
        m_screen = Open("MainCityUI");
    }

    XMainCityMap Map => m_screen.GetComponentInChildren<XMainCityMap>()!;

    [Fact]
    public void A_player_harvests_opens_a_menu_and_builds()
    {
        Assert.All(ConfigManager.GetConfig("building_pos")!.GetKeysArray(), place => Assert.NotNull(Map.GetBuildByIdu(place)));
        Wait(300);
        Step(5);
        Assert.True(Part(Farm, "TipBg").Active);
        var food = Actor.GetMainActorController().GetRes("R");
        TapBuilding(Farm);
        Assert.True(Actor.GetMainActorController().GetRes("R") > food);
        Assert.False(Part(Farm, "TipBg").Active);
        // Place 62 shows no tip either, though only the farm was tapped.
        Assert.False(Part("62", "TipBg").Active);

        TapBuilding(Castle);
        Assert.Contains("Upgrade", Menu());

        Do(cb => City.AddBuilding("B6", Plot, cb));
        Step(0.1f);
        Assert.True(Part(Plot, "Progress").Active && Part(Plot, "UpgradeBuildingAnim").Active);
        Assert.False(Part(Plot, "level_tip").Active);
        Wait(5);
        Step(0.1f);
        Assert.False(Part(Plot, "Progress").Active || Part(Plot, "UpgradeBuildingAnim").Active);
        Assert.Equal("1", Part(Plot, "level_tip/level").GetComponent<Label>()!.Text);
    }

    GameObject Part(string place, string name) => Map.GetBuildByIdu(place)!.Find(name)!;

    static IEnumerable<string> Menu() => Screens.FindUI("CityMenuUI")!.GetComponentsInChildren<Label>().Select(label => label.Text);

    void TapBuilding(string place)
    {
        // The map goes to the building first, and only then is its icon tapped.
        Map.MoveToBuildIdu(place, null, true);
        Tap(Map.GetBuildByIdu(place)!, "buildIcon");
        // Nothing is asked here; the empty call only waits until the server has answered what the
        // tap sent.
        Do(_ => { });
        Step(0.5f);
    }
}
