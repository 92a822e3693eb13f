namespace Crownmere.Server;

/// <summary>
/// What lords do in their fights with others counts here, for each who was there with an army, wherever they met. No fight is told that
/// hasn't been counted.
/// </summary>
public sealed class WarDeeds(GameServer server) : ActionGroup(server)
{
    const string DoneToday = "attacked_today";

    internal void Count(FightResult fight)
    {
        Group<MilitaryRanks>().Win(fight.IsWon ? fight.Attackers : fight.Defenders);
        if (fight.AreLent)
            return;
        Count(fight.Attackers, fight.Defenders, fight.Place.K);
        Count(fight.Defenders, fight.Attackers, fight.Place.K);
        foreach (var lord in fight.Attackers.Lords.Where(lord => IsFirstToday(lord, Deed.Attack, fight.Defenders.Lord.Id)))
            Report(lord, Deed.Attack);
        foreach (var lord in fight.Defenders.Lords.Where(lord => IsFirstToday(lord, Deed.Defend, fight.Attackers.Lord.Id)))
            Report(lord, Deed.Defend);
    }

    /// <summary>Those who fought together share whom they have beaten.</summary>
    void Count(FightSide side, FightSide enemy, int k)
    {
        var beaten = enemy.Armies.Sum(static army => ArmyReports.Losses(army.Soldiers));
        foreach (var army in side.Armies)
            if (ArmyReports.ShareOf(side, army.Soldiers, beaten) is > 0 and var own)
            {
                army.Lord.State.AddInt64("lord.kill_num", own);
                Report(army.Lord, Deed.Kill, enemy.Lord.Id, own);
            }
        Group<MeritActions>().Count(side, ArmyReports.Together(enemy with { Hired = JsonTree.Empty }), k);
    }

    /// <summary>
    /// Contests count each enemy once a day, and each wonder, so that two friends don't win them with a few soldiers at each other's gates.
    /// </summary>
    /// <param name="whom">The id of the lord whom he has fought, or of the wonder that he has won.</param>
    internal bool IsFirstToday(Player lord, Deed deed, string whom)
    {
        var midnight = Server.Clock.NextMidnight;
        if (lord.Notes.GetInt64(DoneToday + ".end") != midnight)
            lord.Notes[DoneToday] = JsonTree.Create("end", midnight);
        return lord.Notes.AddInt($"{DoneToday}.{deed}.{whom}", 1) == 1;
    }
}
