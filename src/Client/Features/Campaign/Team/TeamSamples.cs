/*
 * Opens the team screens with heroes and monsters at hand: the player's own heroes, and the
 * monsters of his latest level where an enemy is needed. The data is read when an entry's action
 * runs, not when Screens is built.
 */
namespace Crownmere;

/// <summary>The player's heroes before the next level.</summary>
sealed class TeamSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["DupTeamUI"] = static () => UIDupTeam.ShowUI(Own(), Monsters(), 5, static _ => { }, enBattleType.mainLine, false,
            Campaign.GetLatestLevel()),
        ["DupTeamUI defence"] = static () => UIDupTeam.ShowUI(Own(), null, 5, static () => { }, enBattleType.wall_define),
        ["AdjustTeamUI"] = static () => UIAdjustTeam.ShowAdjustTeamUIByHeroList(
            Heroes.GetHeroByID("H1") is { } hero ? JsonTree.Create("H1", hero) : null, 5, static () => { }, null, enBattleType.mainLine, 0),
    };

    /// <summary>
    /// The place -1 stands for none, which leaves it to the field's layout to find one for each
    /// hero.
    /// </summary>
    static List<HeroInfo> Own() => Heroes.GetOwnHeros(static _ => true)
        .Take(UIDupTeam.TEAM_HERO_COUNT_MAX).Select(static hero => new HeroInfo(hero, -1)).ToList();

    static List<HeroInfo> Monsters() => MainlineController.GetMainlineMonsterData(Campaign.GetLatestLevel())
        .ConvertAll(static monster => new HeroInfo(monster, -1));
}
