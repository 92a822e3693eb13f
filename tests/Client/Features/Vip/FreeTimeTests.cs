/*
 * Checks that a rise in VIP level makes work free at once, even while a menu or page is already
 * open. Each test leaves ten minutes of work, which is too much for level 1. It then calls Rise
 * and looks for the free button without opening the page again.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>The last minutes of work are free, and more of them with each VIP level.</summary>
public sealed class FreeTimeTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Chosen between the free time of level 1 and that of level 9, so that the rise alone decides.
    /// </summary>
    const int Rest = 10 * Span.Minute;

    /// <summary>The farm's menu is open when he rises.</summary>
    [Fact]
    public void Whoever_rises_in_VIP_level_finishes_a_build_for_free()
    {
        const string Farm = "61";
        Given(static state =>
        {
            state.SetInt($"maincity.building_list.{Farm}.build_lv", 24);
            state.SetInt("user_info.vip_lv", 1);
        });
        GoHome();
        Do(static then => City.UpgradeBuilding(City.GetBuildByIdu(Farm)!.GetString("build_id"), Farm, then));
        // Waits until just Rest is left: of a build that takes 3,600 seconds, 3,000 pass here.
        Wait(City.GetBuildQueueData(Farm)!.GetInt("time") - Now - Rest);
        UIMainCity.MoveToBuildIdu(Farm, null);
        Step(1);
        Tap($"scenePanel/{Farm}/buildIcon");
        Rise();
        Tap(Localization.Get("word_help"));
        Assert.Equal((25, "Farm has reached level 25."), (City.GetBuildLvByIdu(Farm), Messages[^1]));
    }

    /// <summary>The institute's page is open when he rises, and hourglasses above it.</summary>
    [Fact]
    public void Whoever_rises_in_VIP_level_finishes_a_research_for_free()
    {
        var institute = City.GetBuildIduById(EnumBuildName.Institute);
        Given(state =>
        {
            state.SetInt("user_info.vip_lv", 1);
            // Merged into the institute's entry, so its place, id and level stay as they are while
            // the research is added.
            state.GetSubJsonTree($"maincity.building_list.{institute}")!.Merge(
                JsonTree.Create("tech_id", "BLADES", "tech_lv", 10, "end_time", Now + Rest));
        });
        UIInstituteTech.Show(institute);
        Settle();
        // Shows that the research isn't free at level 1; without this the check after the rise
        // would prove little.
        Assert.False(IsFree());
        UIUseSpeedItem.Show((int)enItemType.RESEARCHER_SPEED_UP, Now + Rest, Rest, institute, null, null, true, false);
        Settle();
        Rise();
        Assert.True(IsFree());
        Assert.True(Reads(Localization.Get("Maincity_256")));

        static bool IsFree() => Screens.GetUI("InstituteTechUI")!.GetElement("FreeTechBtn").ActiveSelf;
    }

    void Rise()
    {
        Server.InTurn(() =>
        {
            // The level is written to the server's state and also told to the client. With the
            // first alone the open page would learn nothing; with the second alone the server
            // would still refuse.
            var lord = Server.Players.Take(TheLord);
            lord.State.SetInt("user_info.vip_lv", 9);
            lord.Tell("user_info", JsonTree.Create("vip_lv", 9));
        });
        Settle();
        Step(1);
        // The congratulation would lie over the page that the test goes on with.
        Screens.CloseUI("VIPLevelUpUI");
        Step(1);
    }
}
