/*
 * Walks through the buildings of a grown city and opens two screens for each, the upgrade panel
 * and above it the list of all levels. The constructor puts the buildings from s_city into the
 * state before the test runs, together with work and a boon in progress. The list must be complete
 * and scrolled to the present level.
 */
namespace Crownmere.Tests;

/// <summary>Opens the screens behind the buildings of a grown city. Each must show without an error or a missing element.</summary>
public sealed class BuildingTourTests : GameTest
{
    static readonly Dictionary<string, (string Place, string Kind, int Level)> s_city = new()
    {
        ["castle"] = ("1", "B1", 12), ["wall"] = ("2", "B2", 9), ["barracks"] = ("41", "B7", 8), ["institute"] = ("20", "B19", 4),
        ["embassy"] = ("21", "B18", 5),
        ["altar"] = ("25", "B16", 12), ["hospital"] = ("63", "B17", 3), ["tent"] = ("64", "B24", 30),
    };

    public BuildingTourTests() => Given(state =>
    {
        foreach (var (place, kind, level) in s_city.Values)
            state.SetSubJsonTree("maincity.building_list." + place,
                JsonTree.Create("build_idu", place, "build_id", kind, "build_lv", level, "start_time", 0));
        // One stone is still in the making for 500 seconds and one has no end time, so both kinds
        // of entry occur.
        state["alchemy_data"] = JsonTree.Create("1", JsonTree.Create("id", "STONE1", "end_time", Now + 500),
            "2", JsonTree.Create("id", "STONE2"));
        state["mainCityBuff"] = JsonTree.Create("buff_info",
            JsonTree.Create("FOOD_BOON", JsonTree.Create("startTime", Now - 100, "endTime", Now + 100)));
    });

    [Fact]
    public void Every_building_shows_its_next_level_and_all_levels()
    {
        foreach (var (place, kind, level) in s_city.Values)
        {
            City.ShowBuildUpgradePanel(place);
            Step(0.1f);
            ZemCityController.ShowBuildDetailUI(kind, level, place);
            Step(0.1f);
            var (list, view) = (Screens.GetCurrentUI()!.GetWidget<XList>("list"), Screens.GetCurrentUI()!.GetWidget<ScrollView>("Panel"));
            // The altar and the embassy list what others have as stars.
            Assert.Equal(kind is "B16" or "B18" ? 60 : 30, list.count);
            var clip = view.Panel.FinalClipRegion;
            // The present level and the one five further must both lie within the visible height.
            // For the castle these are 12 and 17; the tent at 30 has no further level, so 30 is
            // checked twice. Rows count from zero, hence the minus one.
            foreach (var shown in (int[])[level, Math.Min(level + 5, 30)])
                Assert.InRange(view.gameObject.ToLocal(list[shown - 1].gameObject.Position).Y, clip.Y - clip.W / 2, clip.Y + clip.W / 2);
            // Once for the list of levels and once for the upgrade panel beneath it.
            PressBack();
            PressBack();
        }
    }
}
