/*
 * Takes a research from its start to the bonus it brings, through windows and with a server that
 * answers in its own time. The institute and the needed items are written into the state first,
 * and the client is made to enter the city anew to see them. After that the test mostly runs until
 * a condition holds, because the moment of an answer isn't known.
 */
namespace Crownmere.Tests;

public sealed class ResearchJourneyTests : RoadTest
{
    const string Institute = "20", BatchSize = "10_train_scaling";

    /// <summary>
    /// Fetched anew on each use, so no controller is kept from before the kick.
    /// </summary>
    static ZemBuffController Buffs => GlobalManager.main_actor.GetZemBuffController();

    [Fact]
    public void More_soldiers_train_at_once_after_a_research_that_was_sped_up()
    {
        GoToCity();
        Given(static state =>
        {
            state.SetSubJsonTree($"maincity.building_list.{Institute}",
                JsonTree.Create("build_idu", Institute, "build_id", "B19", "build_lv", 5));
            state.SetInt("techView.tech.DRILL", 1);
            state.SetInt("bagView.item_list.SPDR1", 5);
        });
        Server.Console.Run("kick");
        GlobalManager.requestMgr.Request("ChatAction.setChatLang", JsonTree.Create("lang", "en"));
        // Waits for the city to be left before waiting for it to return. The institute was only
        // just written into the state, so finding it shows that the new state has arrived.
        RunUntil(() => State != "City");
        RunUntil(() => IsHome() && GlobalManager.main_actor.GetZemCityController().GetBuildByIdu(Institute) is not null);
        Assert.Equal(0, Buffs.GetTotalBuffValue(BatchSize));
        // Forgets what was reported while the client was kicked, since the list must be empty at
        // the end.
        Errors.Clear();

        UIInstituteTech.Show(Institute);
        Run(20);
        Press("InstituteTechUI", "Army");
        Run(20);
        Press("TechnologyTechUI", "More Bunks");
        Run(20);
        Press("TechnologyTechItemUI", "Research");
        RunUntil(() => !UIMgr.instance.IsUIActive("TechnologyTechItemUI"));
        Run(5);
        // Starting the research alone gives no bonus yet.
        Assert.Equal(0, Buffs.GetTotalBuffValue(BatchSize));

        Press("InstituteTechUI", "Finish now");
        RunUntilOpen("UseTrainSpeedUpItemUI");
        Run(20);
        Press("UseTrainSpeedUpItemUI", "Use");
        var begun = Clock.UtcNow;
        // No faster than in life: the server needs its time to answer, and a frame moves the clock of both.
        // The bonus and the answer come over two lines, whichever is faster.
        Patience.Until(static () => Buffs.GetTotalBuffValue(BatchSize) > 0
            && GlobalManager.main_actor.GetZemCityController().IsStudyTech("BUNKS"), () =>
        {
            Thread.Sleep(20);
            Run(1);
        }, "more soldiers train at once", () => string.Join('\n', Errors));
        // The limit tells an end by hourglass from a research that simply ran out.
        Assert.True((Clock.UtcNow - begun).TotalSeconds < 40, "The research took its whole time.");
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }
}
