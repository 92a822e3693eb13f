/*
 * Calls the research functions of the city mostly without windows and compares the client's view
 * with Truth. The constructor provides an institute and goods in plenty, so that a refusal can't
 * come from a lack of them. A research is begun with StudyTech and ends by FreeStudyTech after its
 * time, by ImmediatelyStudyTech for diamonds, or by itself. The later facts let something happen
 * while a page is open or an answer is under way.
 */
namespace Crownmere.Tests;

public sealed class ResearchTests : GameTest
{
    const string Institute = "20", Drill = "DRILL";

    public ResearchTests() => Given(state =>
    {
        state.SetSubJsonTree($"maincity.building_list.{Institute}",
            JsonTree.Create("build_idu", Institute, "build_id", "B19", "build_lv", 5));
        state.SetSubJsonTree("user_info.score",
            JsonTree.Create("W", 900000, "R", 900000, "S", 900000, "I", 900000, "G", 900000, "D", 90000));
    });

    [Fact]
    public void A_research_counts_when_its_time_is_over()
    {
        Assert.True(City.CheckTechTypeRed("1"));
        // Asked before the start, because it is the time for the level that is about to be
        // studied.
        var seconds = City.GetTechUpgradeTime("1", Drill);
        Do(cb => City.StudyTech(1, Drill, Institute, cb));
        // TechLv already tells the level that is being studied, so IsStudyTech is what shows
        // whether it counts yet. The red mark goes out while the institute is busy.
        Assert.Equal((1, false, true, false),
            (City.TechLv(Drill), City.IsStudyTech(Drill), City.TechOnUpgrade(Drill), City.CheckTechTypeRed("1")));
        Assert.Equal(Drill, City.FindInstitute()!.GetString("buildCfg.tech_id"));
        Assert.True(City.HelpJoinUnionFlag);

        // Too early: the client learns the true end and tells the player.
        Do(cb => City.FreeStudyTech(1, Drill, Institute, cb));
        Assert.False(City.IsStudyTech(Drill));
        Wait(seconds + 1);
        Assert.True(City.TechCanFree());
        Do(cb => City.FreeStudyTech(1, Drill, Institute, cb));
        Assert.Equal((true, 1, true), (City.IsStudyTech(Drill), City.GetTechCountsByLv(1), City.CheckTechCanUpgrade("1", Drill)));
    }

    [Fact]
    public void Diamonds_end_a_research_or_buy_a_level()
    {
        Do(cb => City.StudyTech(1, Drill, Institute, cb));
        // The same call does two things: with a research running it ends it, which gives level 1;
        // with none it buys the next level, which gives 2.
        Do(cb => City.ImmediatelyStudyTech(1, Drill, Institute, 1, cb));
        Assert.Equal((1, true), (City.TechLv(Drill), City.IsStudyTech(Drill)));
        Do(cb => City.ImmediatelyStudyTech(1, Drill, Institute, 1, cb));
        Assert.Equal((2, null), (City.TechLv(Drill), City.GetInstituteBuildingInfo()));
        // After a new login the level comes from the server, so it wasn't only the client that
        // counted it.
        LogIn();
        Assert.Equal(2, City.TechLv(Drill));
    }

    [Fact]
    public void The_page_of_a_study_follows_a_boon_from_its_beginning_to_its_end()
    {
        const int Hour = 3600;
        GoHome();
        UITechnologyTechItem.Show(1, Drill, ConfigManager.GetConfig("tolvar_technology")!.GetSubJsonTree($"1.{Drill}"), Institute);
        Step(1);
        var usual = Text("RealTime");
        Server.InTurn(() =>
        {
            var (player, boon) = (Server.Players.Take(TheLord), JsonTree.Create("add", 1, "endTime", Now + Hour));
            player.State.SetSubJsonTreeList("time_buff.10_spd_technology", [boon]);
            // Changing the state alone would not reach the open page; the client has to be told as
            // well.
            player.Tell("time_buff", player.State.GetSubJsonTree("time_buff")!);
        });
        Settle();
        Step(1);
        Assert.NotEqual(usual, Text("RealTime"));
        Wait(Hour + 1);
        Assert.Equal(usual, Text("RealTime"));
    }

    [Fact]
    public void A_research_that_ends_by_itself_meanwhile_is_all_that_the_player_gets_and_costs_nothing()
    {
        Given(static state => state.SetSubJsonTree("bagView.item_list", new()));
        GoHome();
        Do(cb => City.StudyTech(1, Drill, Institute, cb));
        UITechnologyTechItem.Show(1, Drill, ConfigManager.GetConfig("tolvar_technology")!.GetSubJsonTree($"1.{Drill}"), Institute);
        Step(1);
        // A copy, taken after the research was paid for, because the tree itself may change until
        // it is compared.
        var goods = Truth.GetTree("user_info.score").Clone();
        Tap("SpeedDiamondBtn");
        // The research ends while the question about the diamonds is still open, so the tap that
        // follows confirms something already done.
        Wait(Left + 1);
        Tap("btn");
        Assert.Equal((1, 1), (City.TechLv(Drill), Truth.GetInt("techView.tech." + Drill)));
        Assert.Equal(goods.ToString(), Truth.GetTree("user_info.score").ToString());
        Assert.Empty(Refused);

        // The answer comes when the game has seen the end already.
        Do(cb => City.StudyTech(1, Drill, Institute, cb));
        // Stops one second before the end, so the request below still goes out for a running
        // research. The clock then passes the end before the late answer comes, and the level must
        // rise once, to 2, and not to 3.
        Clock.Advance(Left - 1);
        Step();
        Lag = 20;
        City.ImmediatelyStudyTech(1, Drill, Institute, 1, null);
        Step();
        Clock.Advance(2);
        Settle();
        Assert.Equal((2, 2), (City.TechLv(Drill), Truth.GetInt("techView.tech." + Drill)));
    }

    /// <summary>
    /// Seconds until the end that Truth holds; meaningful only while a research runs.
    /// </summary>
    int Left => Truth.GetInt($"maincity.building_list.{Institute}.end_time") - Now;

    [Fact]
    public void Unknown_technologies_do_no_harm()
    {
        // An unknown id gives no name, no permission and the longest possible time instead of an
        // exception.
        Assert.Equal(("", false, int.MaxValue),
            (ZemCityController.FindTechName("X"), City.CheckTechCanUpgrade("1", "X"), City.GetTechUpgradeTime("1", "X")));
        Assert.Equal("1", ZemCityController.FindInstituteTechData(Drill).GetString("tech_type"));
    }
}
