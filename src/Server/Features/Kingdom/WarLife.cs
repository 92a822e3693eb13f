namespace Crownmere.Server;

/// <summary>
/// Lords who fight where a player is: for the wonders of his kingdom in their contests, and in wars that have a land of their own or lead
/// into that of others. There lords about as strong as he come after him, take places, lose them and try again, until the war is over.
/// </summary>
public sealed class WarLife(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>So many lords follow a player to a war, allies and others.</summary>
    const int Allies = 3, Strangers = 6;

    /// <summary>So long after one army the next one sets out.</summary>
    const int Between = 2 * Span.Minute;

    /// <summary>So long a place is left to those who hold it, and a bridge at home.</summary>
    const int Rest = 20 * Span.Minute, BridgeRests = 4 * Span.Hour;

    /// <summary>In a war between kingdoms a city has so much peace at home, where its lord may have other things to do.</summary>
    const int HomeRests = 3 * Span.Hour;

    /// <summary>When somebody last went for a place, and for a player's city.</summary>
    const string Attacked = "attacked", Invaded = "invaded";

    /// <summary>In the mines all goes faster.</summary>
    int ILife.Pause(Player player) => Kingdoms.Plan(Castles.Place(player).K) == LandPlan.MineWar
        ? Server.Chance.Next(Span.Minute / 5, Span.Minute / 2) : Server.Chance.Next(Span.Minute, 3 * Span.Minute);

    void ILife.Act(Player player)
    {
        var k = Castles.Place(player).K;
        if (Group<CrossWarActions>().IsAtWar(k))
            Invade(player);
        if (Kingdoms.Plan(k) == LandPlan.MineWar)
        {
            if (Group<Lives>().IsFirst(player, other => Castles.Place(other).K == k))
                Group<MineLife>().Act(player);
            return;
        }
        if (Group<Realms>().IsOpen(k))
            Gather(player);
        Fight(player, k);
    }

    /// <summary>
    /// Brings a player's allies to a realm, and lords of other kingdoms who are about as strong as he, unless enough are there already.
    /// </summary>
    internal void Gather(Player player)
    {
        var (k, here) = (Castles.Place(player).K, Neighbours.Standing(Castles.Place(player).K));
        var (allies, strangers) = (Allies - here.Count(IsAlly), Strangers - here.Count(IsStranger));
        if (allies <= 0 && strangers <= 0)
            return;
        var idle = Neighbours.Everywhere.FindAll(lord => MoveActions.HomeOf(lord) == Castles.Place(lord).K
            && Neighbours.IsActive(lord.Id) && !Marches.AreOut(lord));
        foreach (var lord in idle.Where(IsAlly).TakeLast(allies).Concat(Peers(player, idle.Where(IsStranger)).Take(strangers)).ToList())
            Group<MoveActions>().Enter(Server.Players.Take(lord), k);

        bool IsAlly(Player lord) => Alliances.AreAllies(lord, player);

        // Only with allies a lord can hold what he wins.
        bool IsStranger(Player lord) => MoveActions.HomeOf(lord) != MoveActions.HomeOf(player) && Alliances.Of(lord) is not null;
    }

    /// <summary>Somebody goes for the place that was left in peace for longest.</summary>
    void Fight(Player player, int k)
    {
        var places = Wonders.Of(Kingdoms.Of(k)).ToList();
        if (places.Exists(place => place.Notes.GetInt64(Attacked) + Between > Now)
            || places.Where(place => IsWanted(place, k)).MinBy(static place => place.Notes.GetInt64(Attacked)) is not { } place)
            return;
        Wonders.Take(k, place.Id).Notes[Attacked] = Now;
        Group<WonderWar>().Attack(place, player);
    }

    /// <summary>At home a bridge matters to others only when a player has it. In a realm all fight for all.</summary>
    bool IsWanted(Wonder place, int k) => place.IsContested && place.Notes.GetInt64(Attacked) + Rest <= Now
        && (!place.IsCheckPoint || Group<Realms>().IsRealm(k) || Wonders.HolderOf(place) is { HasAccount: true }
            && Math.Max(place.Notes.GetInt64("since"), place.Notes.GetInt64(Attacked)) + BridgeRests <= Now);

    /// <summary>
    /// In a war between kingdoms lords of the other one who are about as strong come for a player's city, if there are soldiers to beat.
    /// </summary>
    void Invade(Player player)
    {
        var (war, rivals) = (Group<CrossWarActions>(), Group<Rivals>());
        if (player.Notes.GetInt64(Invaded) + (war.IsAbroad(player) ? Rest : HomeRests) > Now || Castles.IsSafe(player)
            || Group<Lives>().Choose("invade", Peers(player, war.Enemies(player)), enemy => !Marches.AreOut(enemy)
                && AttackActions.AtHome(enemy).Count > 0 && rivals.IsDefended(player, enemy)) is not { } enemy)
            return;
        // His allies have to be there when he calls them.
        foreach (var lord in rivals.NeedsHelp(enemy, player) ? Party(enemy) : [enemy])
            war.Follow(Server.Players.Take(lord), player);
        rivals.Attack(enemy, player);
        player.Notes[Invaded] = Now;
    }

    /// <summary>A lord and the greatest of his allies who can go with him.</summary>
    List<Player> Party(Player leader) =>
        [leader, .. Rallies.Idle(leader).OrderByDescending(lord => CityOf(lord).Level(City.Castle)).Take(Allies)];

    /// <summary>Those of some lords who are about as strong as a player.</summary>
    IEnumerable<Player> Peers(Player player, IEnumerable<Player> lords)
    {
        var castle = CityOf(player).Level(City.Castle);
        return lords.OrderBy(lord => Math.Abs(CityOf(lord).Level(City.Castle) - castle)).Take(Strangers);
    }
}
