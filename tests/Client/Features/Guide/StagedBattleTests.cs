/*
 * Starts small battles on the main line and hands GuideManager a script of lines as JSON. In the
 * first test the script changes the fight, and the results are read from the heroes and the camera
 * once the guide is idle again. In the second the script takes arguments and a callback, and the
 * test opens the screen that one of its lines needs. Both go to the city first and then run the
 * game until a condition holds.
 */
namespace Crownmere.Tests;

/// <summary>Battles that the guide directs.</summary>
public sealed class StagedBattleTests : RoadTest
{
    [Fact]
    public void A_staged_battle_goes_by_its_lines()
    {
        GoToCity();
        TestBattle.Start("H1,H2 M1", 1, BattleDisplayType.Normal, static _ => { }, GlobalManager.SN_MAINLINE);
        GuideManager.instance.StartGuide(JsonTree.Parse("""
            { "lines": [
                { "do": "SetTeamAutoUseNormalSkill", "camp": "1", "auto_use_auto_skill": false },
                { "do": "ChangeNcpProp", "hero_id": "M1", "camp": "2", "prop_key": "max_hp", "prop_value": 7 },
                { "do": "WaitSeeAWaveOfMonsters", "spawn": "", "wave": 1 },
                { "do": "WaitPanCameraToObject", "hero_id": "H2", "camp": "1" },
                { "do": "WaitPanCameraToMubi" }
            ] }
            """)!);
        RunUntil(static () => GuideManager.instance.state == GuideManager.STATE.IDLE);
        var (own, monster) = (BattleState.GetHero("H1", "1")!, BattleState.GetHero("M1", "2")!);
        // The script writes max_hp as the integer 7, and it is read back as a float from the
        // monster's own properties.
        Assert.Equal((false, 7f, "FollowObject"), (own.GetBehaviorController().isAutoUseAutoSkill,
            monster.GetCombatController().GetNakedCp()!.GetFloat("max_hp"),
            GlobalManager.mainCamera.gameObject.GetCameraController().current_state_name));
    }

    [Fact]
    public void A_run_goes_home_from_its_battle_and_shows_what_the_player_came_for()
    {
        GoToCity();
        TestBattle.Start("H1,H2 M1", 1, BattleDisplayType.Normal, static _ => { }, GlobalManager.SN_MAINLINE);
        var isOver = false;
        GuideManager.instance.StartGuide(JsonTree.Parse("""
            { "lines": [
                { "do": "PanCameraToObject", "hero_id": "H2", "camp": "1" },
                { "do": "CheckAndGoto", "goto_condition": "is_auto_battle", "line": 4 },
                { "do": "BackToCity" },
                { "do": "ScrollUIWidgetOnView", "ui": "AllHeroListUI", "widget_path": "list.{0}", "widget_path_condition": "hero_id" },
                { "do": "BackToCity" }
            ] }
            """)!, JsonTree.Create("hero_id", "H2"), () => isOver = true);
        // BackToCity has brought him home, but the line that scrolls the hero list has no open
        // list to work on. So arriving must not count as the end, and the callback is still
        // silent.
        RunUntil(IsHome);
        Assert.False(isOver);
        // With the list open, the waiting line can go on, the script runs out and the callback
        // sets isOver.
        UIAllHeroList.Show("");
        RunUntil(() => isOver);
        Assert.Empty(Errors);
    }
}
