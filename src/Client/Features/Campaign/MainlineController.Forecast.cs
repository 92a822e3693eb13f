namespace Crownmere;

/// <remarks>What a team can expect of a level.</remarks>
public sealed partial class MainlineController
{
    /// <summary>So many times as well another team must do, or luck counts for more than the change.</summary>
    const float Clearly = 1.15f;

    /// <summary>Whom to take into a level, and instead of whom; none when no such change would help clearly.</summary>
    public static (JsonTree Newcomer, JsonTree Leaver)? BestChange(string level, List<JsonTree> team, List<JsonTree> others)
    {
        var monsters = GetMainlineMonsterData(level);
        var changes =
            from leaver in team
            from newcomer in others
            select (newcomer, leaver, Hope: Hope([.. team.Where(hero => hero != leaver), newcomer], monsters));
        var best = changes.DefaultIfEmpty().MaxBy(static change => change.Hope);
        return best.Hope > Clearly * Hope(team, monsters) ? (best.newcomer, best.leaver) : null;
    }

    /// <summary>So many times as long as it needs a team could hold out.</summary>
    static float Hope(List<JsonTree> team, List<JsonTree> monsters) => TimeToBeat(team, monsters) / TimeToBeat(monsters, team);

    static float TimeToBeat(List<JsonTree> victims, List<JsonTree> strikers) =>
        victims.Sum(victim => victim.GetFloat("n_cp.max_hp") / strikers.Sum(striker => Blow(striker, victim)));

    static float Blow(JsonTree striker, JsonTree victim)
    {
        var attack = striker.GetFloat("n_cp.attack");
        var defence = victim.GetFloat(HeroController.HasWits(striker) ? "n_cp.magical_defense" : "n_cp.physical_defense");
        return attack * DamageObject.ShareThrough(attack, defence);
    }
}
