using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// Lords who covet what the player has. While he is here, one of them now and then sends a scout, and then an army that can be beaten.
/// </summary>
public sealed partial class Rivals(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>Smaller castles aren't worth the way.</summary>
    const int FromCastle = 6;

    /// <summary>
    /// So long lords leave a city alone after one of them has set out against it. Whoever plays each day meets one on every second, more
    /// or less.
    /// </summary>
    const int ShortestRest = 12 * Span.Hour, LongestRest = 60 * Span.Hour;

    /// <summary>Where a city was plundered, its stores must fill again first.</summary>
    const int Recovery = 60 * Span.Hour;

    /// <summary>Of so many who could send a scout, one does. So they come at any time of a visit.</summary>
    const int Doubts = 2;

    /// <summary>What a scout may cost.</summary>
    const int Purse = 1000;

    /// <summary>Until when a player is left alone, and who has seen his city since.</summary>
    const string Peace = "rivals_come", Scouted = "rival";

    AttackActions Attacks => Group<AttackActions>();

    FeverActions Fevers => Group<FeverActions>();

    [Command("<seconds>: a neighbour's army sets out that arrives after a time; cities at peace are left alone")]
    public void attack(string arguments)
    {
        var seconds = long.Parse(arguments);
        foreach (var player in Server.Players.TakePresent().Where(player => !Castles.IsSafe(player)))
            if (Rival(player) is { } rival)
                Marches.ArriveIn(rival, SendAlone(rival, player, Draw(player)), seconds);
    }

    int ILife.Pause(Player player) => Server.Chance.Next(8 * Span.Minute, 16 * Span.Minute);

    /// <summary>Sends a scout, or the army that follows him if he has seen what is worth the way.</summary>
    void ILife.Act(Player player)
    {
        if (player.Notes.GetInt64(Peace) > Now || CityOf(player).Level(City.Castle) < FromCastle || Castles.IsSafe(player))
            return;
        var spy = player.Notes.GetString(Scouted);
        player.Notes.Remove(Scouted);
        if (spy != "" && Rival(player, lord => lord.Id == spy) is { } attacker)
        {
            if (IsWorthIt(attacker, player))
                Attack(attacker, player);
            player.Notes[Peace] = Now + Server.Chance.Next(ShortestRest, LongestRest);
        }
        else if ((spy != "" || Server.Chance.Next(Doubts) == 0)
            && Rival(player, lord => lord.Count("G") >= Purse) is { } curious)
        {
            Marches.Send(curious, MARCH_TP.MARCH_TP_SCOUT, Castles.Place(player), new(), [], false);
            player.Notes[Scouted] = curious.Id;
        }
    }

    /// <summary>A lord's city was taken. Others leave it alone until there is something to win again.</summary>
    internal void Learn(Player lord)
    {
        if (lord.HasAccount)
            lord.Notes[Peace] = Math.Max(lord.Notes.GetInt64(Peace), Now + Recovery);
    }

    /// <summary>A lord about as strong as the player who could come. On the day of the raid opponents come first.</summary>
    Player? Rival(Player player, Func<Player, bool>? isMeant = null)
    {
        var (home, opponents) = (Castles.Place(player), Group<BattleActions>().RaidersOf(player));
        var lords = Neighbours.AtHome(home.K);
        return Choose(lord => opponents?.Has(lord.Id) == true) ?? Choose(static _ => true);

        Player? Choose(Func<Player, bool> isWanted) => Group<Lives>().Choose("attack", lords.Where(isWanted), lord =>
            isMeant?.Invoke(lord) != false && !Marches.AreOut(lord) && !Alliances.AreAllies(lord, player)
                && AttackActions.AtHome(lord).Count > 0 && Wonders.Way(lord, (home.X, home.Y)) is not null, player);
    }
}
