/*
 * Lets a team of five lose at BR3_26 and checks what the defeat screen tells the player. The
 * heroes he lacks are called first, then his progress is put on the level before, and the fight
 * begins with isSkipBattle. At the end the button about the spoils must lead to HangupUI.
 */
namespace Crownmere.Tests;

/// <summary>What a player reads after a defeat.</summary>
public sealed class DefeatTests : GameTest
{
    /// <summary>Here monsters in strong armour wait, whom only magic hurts.</summary>
    const string Before = "BR3_25", Level = "BR3_26";

    static readonly string[] s_team = ["H1", "H4", "H6", "H9", "H2"];

    static HeroController Heroes => Game.Heroes;

    [Fact]
    public void Whoever_loses_is_told_whom_to_take_and_where_heroes_learn()
    {
        // Heroes he already owns are left out; for the others the soulstones must be there before
        // SummonHero is called.
        foreach (var hero in s_team.Where(static hero => !Heroes.IsOwnHero(hero)))
        {
            Give(hero + "S", Soulstones.ToCall(Game.Tables, ConfigManager.GetRow("hero", hero)));
            Do(then => Heroes.SummonHero(hero, then));
        }
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 8);
            state.SetString("dungeonView.dungeon", Before);
            state.SetInt("user_info.score.HEP", 0);
        });
        GoHome();
        var team = new JsonTree();
        foreach (var (place, hero) in s_team.Index())
            team[$"{place}"] = JsonTree.Create("heroidu", hero, "hero_pos", place);
        Game.Campaign.AttackPreInfo(Level, 4, 1, 1, team, isSkipBattle: true, null, false);
        StepUntil(static () => Screens.IsUIActive("LevelCombatFailUI"), "He doesn't lose.");
        Settle();
        Assert.False(Reads(Localization.Get("battle_late")));
        // H3 has to be the newcomer, and just one of the five may be named as the one who leaves:
        // advice about two would fail as surely as none.
        Assert.Single(s_team, static hero => Reads(Localization.Get("lineup_change", HeroController.NameOf("H3"), HeroController.NameOf(hero))));
        Tap(Localization.Get("spoils_teach"));
        StepUntil(static () => Screens.IsUIActive("HangupUI"), "The spoils don't show.");
    }
}
