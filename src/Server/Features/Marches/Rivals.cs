namespace Crownmere.Server;

/// <summary>
/// Lords who covet what the player has. While he is here, one of them now and then sends a scout, and then an army that can be beaten.
/// </summary>
public sealed class Rivals(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>Smaller castles aren't worth the way.</summary>
    const int FromCastle = 6;

    /// <summary>
    /// So long lords leave a city alone that one of them has attacked. Whoever plays each day meets one on every second.
    /// </summary>
    const int Rest = 40 * Span.Hour;

    /// <summary>What a scout may cost.</summary>
    const int Purse = 1000;

    /// <summary>Until when a player is left alone, and who has seen his city since.</summary>
    const string Peace = "rivals_come", Scouted = "rival";

    MarchActions Marches => Group<MarchActions>();

    [Command("<seconds>: a neighbour's army sets out that arrives after a time; cities at peace are left alone")]
    public string attack(string arguments)
    {
        var seconds = long.Parse(arguments);
        foreach (var player in Server.Players.TakePresent().Where(player => !Group<Castles>().IsSafe(player)))
            if (Rival(player) is { } rival)
                Marches.ArriveIn(rival, Send(rival, player, MARCH_TP.MARCH_TP_ATK_PLAYER), seconds);
        return "";
    }

    int ILife.Pause(Player player) => Server.Chance.Next(8 * Span.Minute, 16 * Span.Minute);

    /// <summary>Sends a scout, or the army that follows him.</summary>
    void ILife.Act(Player player)
    {
        if (player.Notes.GetInt64(Peace) > Now || CityOf(player).Level(City.Castle) < FromCastle || Group<Castles>().IsSafe(player))
            return;
        var spy = player.Notes.GetString(Scouted);
        player.Notes.Remove(Scouted);
        if (spy != "" && Rival(player, lord => lord.Id == spy) is { } attacker)
        {
            Send(attacker, player, MARCH_TP.MARCH_TP_ATK_PLAYER);
            player.Notes[Peace] = Now + Rest;
        }
        else if (Rival(player, static lord => lord.Count("G") >= Purse) is { } curious)
        {
            Send(curious, player, MARCH_TP.MARCH_TP_SCOUT);
            player.Notes[Scouted] = curious.Id;
        }
    }

    /// <summary>A lord about as strong as the player who could come. On the day of the raid opponents come first.</summary>
    Player? Rival(Player player, Func<Player, bool>? isMeant = null)
    {
        var (home, opponents) = (Castles.Place(player), Group<BattleActions>().RaidersOf(player));
        var lords = Group<Neighbours>().AtHome(home.K);
        return Choose(lord => opponents?.Has(lord.Id) == true) ?? Choose(static _ => true);

        Player? Choose(Func<Player, bool> isWanted) => Group<Lives>().Choose("attack", lords.Where(isWanted), lord =>
            isMeant?.Invoke(lord) != false && !Marches.AreOut(lord) && !Group<Alliances>().AreAllies(lord, player)
                && ArmyOf(lord, player).Count > 0 && Group<Wonders>().Way(lord, (home.X, home.Y)) is not null, player);
    }

    /// <summary>Lets a lord's army set out against a player's city.</summary>
    internal void Attack(Player rival, Player player) => Send(rival, player, MARCH_TP.MARCH_TP_ATK_PLAYER);

    March Send(Player rival, Player player, MARCH_TP kind)
    {
        var isScout = kind == MARCH_TP.MARCH_TP_SCOUT;
        return Marches.Send(rival, kind, Castles.Place(player), isScout ? new() : ArmyOf(rival, player),
            isScout ? [] : [.. rival.State.GetSubJsonTree(HeroActions.Roster)!.GetKeys().Take(1)], false);
    }

    /// <summary>A third of what the player has at home, as far as the rival has so many and may lead them.</summary>
    JsonTree ArmyOf(Player rival, Player player)
    {
        var soldiers = rival.State.GetSubJsonTreeList("soldier_list").Find(static kind => kind.GetInt64("curnum") > 0);
        var defenders = player.State.GetSubJsonTreeList("soldier_list").Sum(static kind => kind.GetInt64("curnum"));
        var count = Math.Min(soldiers?.GetInt64("curnum") ?? 0, defenders / 3 + 1);
        var most = CityOf(rival).Row(City.Castle)!.GetInt64("effect.soldier_limit");
        return count > 0 ? JsonTree.Create(soldiers!.GetString("soldier_id"), Math.Min(count, most)) : new();
    }
}
