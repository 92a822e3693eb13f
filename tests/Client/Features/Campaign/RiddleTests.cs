/*
 * Opens the success screen from a sample, goes on to the riddle and follows the front hero until
 * he has fallen and the player is home.
 */
namespace Crownmere.Tests;

/// <summary>The way from a won battle to the riddle below its field.</summary>
public sealed class RiddleTests : RoadTest
{
    [Fact]
    public void The_foremost_hero_drops_through_a_gate_and_the_player_comes_home()
    {
        GoToCity();
        Samples.Open("LevelCombatSuccessUI before a riddle");
        RunUntilOpen("LevelCombatSuccessUI");
        var hero = GlobalManager.currentBattleState!.aPlayerFormation.GetFrontHero()!;
        var figure = GlobalManager.sceneRoot.Find("model_" + hero.Name)!;
        RunSeconds(3);
        Press("LevelCombatSuccessUI", "Go on");
        var portal = World.Find("/JieMiPortal")!.Find("portal")!;
        Assert.False(portal.Active);

        RunUntil(() => figure.Position.Y < -1);
        Assert.True(portal.Active);
        // Both heights are set to 0, since the figure is already below -1 and only the distance on
        // the ground counts.
        Assert.Equal(0, Vector3.Distance(portal.Position with { Y = 0 }, figure.Position with { Y = 0 }), 0.1f);
        RunUntil(IsHome);
        Assert.Empty(Errors);
    }
}
