/*
 * Checks that progress bars and figures on open pages agree with the work and the numbers behind
 * them. The first test starts a building and a study and reads the bars of the visible screens.
 * The second leaves a page open while the castle grows and then while enemies attack, and expects
 * the new figures without opening it again.
 */
namespace Crownmere.Tests;

public sealed class WorkBarTests() : GameTest(asVeteran: true)
{
    const string Farm = "61", Research = "DRILL";

    [Fact]
    public void The_bars_of_work_that_has_just_begun_are_empty_however_fast_the_players_people_are()
    {
        Given(static state =>
        {
            state.SetInt($"maincity.building_list.{Farm}.build_lv", 6);
            state.SetInt("techView.tech." + Research, 1);
        });
        GoHome();
        var (kind, institute) = (City.GetBuildByIdu(Farm)!.GetString("build_id"), City.GetBuildIduById(EnumBuildName.Institute));
        Do(cb => City.UpgradeBuilding(kind, Farm, cb));
        Do(cb => City.StudyTech(ZemCityController.FindInstituteTechData(Research).GetInt("tech_type"), Research, institute, cb));
        // Proves that this player really builds faster, as the test would show little otherwise.
        // If 80 of 100 seconds were left at the start, a bar measured against the full 100 would
        // begin at 0.2, beyond the 0.1 allowed below.
        Assert.True(City.GetBuildQueueData(Farm)!.GetInt("time") - Now < 0.8 * Row(kind, 7).GetInt("need_time"));

        UIInstituteTech.Show(institute);
        Settle();
        var bars = FrontToBack.SelectMany(static screen => screen.GetComponentsInChildren<XProgressSlideBar>())
            .Where(static bar => bar.gameObject.Active).Select(static bar => bar.GetSlideValue()).ToList();
        // Assert.All passes on an empty list, so the number of bars is checked first.
        Assert.True(bars.Count >= 3, $"{bars.Count} bars");
        Assert.All(bars, static value => Assert.InRange(value, 0, 0.1f));
    }

    [Fact]
    public void The_castle_says_how_many_soldiers_march_together()
    {
        Given(static state =>
        {
            foreach (var building in state.GetTree("maincity.building_list").Values.OfType<JsonTree>())
                building["build_lv"] = 20;
        });
        GoHome();
        UICastleBuildingMilitaryInfo.Show("1");
        Settle();
        var before = XUtil.ToFormatString(WorldController.GetDefaultTroopsNums(), 1);
        Assert.True(Reads(before));
        // His castle grows while he reads.
        Do(static cb => City.UpgradeBuilding(EnumBuildName.Castle, "1", cb));
        Wait(City.GetBuildQueueData("1")!.GetInt("time") - Now + 1);
        // The old figure must be gone as well, or a page that shows both would pass.
        Assert.False(Reads(before));
        Assert.True(Reads(XUtil.ToFormatString(WorldController.GetDefaultTroopsNums(), 1)));
        // Enemies come, and wound his soldiers and damage his traps.
        UICityWallStatistics.Show(EnumBuildName.Door, "20");
        Settle();
        Server.Console.Run("attack 5");
        Wait(10);
        Assert.All(["soldier_list", "wall_data.traps_list"], hurt =>
            Assert.True(Reads(XUtil.ToFormatString(Truth.GetSubJsonTreeList(hurt).Sum(static kind => kind.GetInt("hurt")), 1) + "/"), hurt));
    }
}
