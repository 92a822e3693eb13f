using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// What the lords of the server do out in the world, but only where somebody looks: they gather, hunt, camp, and scout each other.
/// </summary>
public sealed class MarchLife(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>So many armies are on their way around whoever looks at the map.</summary>
    const int Armies = 5;

    /// <summary>So many camp on open land.</summary>
    const int Camps = 4;

    /// <summary>The fields and monsters so near to a player's city are his.</summary>
    const int Respect = 8;

    /// <summary>Of so many ways the nearest one is taken.</summary>
    const int Choices = 12;

    /// <summary>What a scout may cost.</summary>
    const int Purse = 1000;

    /// <summary>What fits on a screen, in cells from its middle.</summary>
    const int SeenX = 6, SeenY = 12;

    /// <summary>When the player last began to look around.</summary>
    const string Looked = "looked_around";

    [Command(": lords send their armies out where players look at the map")]
    public void roam(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            if (Kingdoms.ViewOf(player) is { } view)
                Fill(view);
    }

    int ILife.Pause(Player player) => Server.Chance.Next(Span.Minute / 4, Span.Minute);

    void ILife.Act(Player player)
    {
        if (Kingdoms.ViewOf(player) is not { } view)
            return;
        Camp(view);
        Fill(view);
    }

    /// <summary>A player looks at the map. He shall not find it empty.</summary>
    internal void Wake(Player player)
    {
        if (player.Notes.GetInt64(Looked) + Span.Minute > Now)
            return;
        player.Notes[Looked] = Now;
        Server.Agenda.Add(Now + 1, Settle, JsonTree.Create("uid", player.Id));
        Group<Lives>().Hurry(this, player);
    }

    internal void Settle(JsonTree about)
    {
        if (Kingdoms.ViewOf(Server.Players.Take(about.GetString("uid"))) is { } view)
            Camp(view);
    }

    void Fill(MapView view)
    {
        var missing = Armies - Marches.Moving(view with { Width = SeenX, Height = SeenY });
        if (missing <= 0)
            return;
        var things = Kingdoms.In(view);
        var players = things.FindAll(cell => cell.Tp == (int)MAP_TP.CITY && Server.Players.ByKey(cell.Uid)!.HasAccount);
        var targets = things.FindAll(cell => (MAP_TP)cell.Tp is MAP_TP.RES or MAP_TP.NPC or MAP_TP.CITY && !players.Contains(cell)
            && (cell.Tp == (int)MAP_TP.CITY || cell.Uid == ""
                && players.TrueForAll(player => MarchRules.Distance((player.X, player.Y), (cell.X, cell.Y)) > Respect)));
        var lords = Idle(view);
        for (; missing > 0 && lords.Count > 0 && targets.Count > 0; missing--)
        {
            var (lord, target) = Enumerable.Range(0, Choices)
                .Select(_ => (Lord: Server.Chance.Pick(lords), Target: Server.Chance.Pick(targets)))
                .MinBy(way => Away(Castles.Place(way.Lord)) + Away((view.K, way.Target.X, way.Target.Y)));
            lords.Remove(lord);
            targets.Remove(target);
            Send(Server.Players.Take(lord), target);
        }

        int Away((int K, int X, int Y) place) => MarchRules.Distance((place.X, place.Y), (view.X, view.Y));
    }

    /// <summary>The lords in a part of the map whose soldiers are all at home.</summary>
    List<Player> Idle(MapView view) => Neighbours.AtHome(view.K)
        .FindAll(lord => view.Has(Castles.Place(lord).X, Castles.Place(lord).Y) && !Marches.AreOut(lord)
            && !Neighbours.IsOnJourney(lord.Id));

    /// <summary>Some hold land beside their cities, and did so before anybody looked.</summary>
    void Camp(MapView view)
    {
        foreach (var idle in Idle(view).Take(Camps - Marches.Of(MARCH_TP.MARCH_TP_OCCUPY).Count()))
        {
            var (lord, (k, x, y)) = (Server.Players.Take(idle), Castles.Place(idle));
            if (ArmyOf(lord) is var (army, heroes))
            {
                var place = Castles.Nearest(k, x, y);
                var march = Marches.Send(lord, MARCH_TP.MARCH_TP_OCCUPY, (k, place.X, place.Y), army, heroes, false);
                Marches.ArriveIn(lord, march, 1);
            }
        }
    }

    /// <summary>Some of a lord's soldiers and one of his heroes, if he has any.</summary>
    (JsonTree Soldiers, List<string> Heroes)? ArmyOf(Player lord)
    {
        var soldiers = lord.State.GetSubJsonTreeList("soldier_list").Find(static kind => kind.GetInt64("curnum") > 0);
        var heroes = lord.State.GetSubJsonTree(HeroActions.Roster)!.GetKeys().Take(1).ToList();
        return soldiers is null || heroes.Count == 0 ? null : (JsonTree.Create(soldiers.GetString("soldier_id"),
            Math.Min(soldiers.GetInt64("curnum"), Rules.GetInt64("heros_soldiers"))), heroes);
    }

    void Send(Player lord, MapCellData seen)
    {
        var home = Castles.Place(lord);
        // An army that arrived meanwhile may hold the place, or another monster may live there.
        if (Kingdoms.At(home.K, seen.X, seen.Y) is not { } target || (target.Tp, target.Uid) != (seen.Tp, seen.Uid)
            || ArmyOf(lord) is not var (army, heroes) || Wonders.Way(lord, (target.X, target.Y)) is null
            || (home.X, home.Y) == (target.X, target.Y))
            return;
        var place = (home.K, target.X, target.Y);
        switch ((MAP_TP)target.Tp)
        {
            case MAP_TP.RES:
                Marches.Send(lord, MARCH_TP.MARCH_TP_COLLECT, place, army, heroes, false);
                break;
            case MAP_TP.NPC when target.Lv <= lord.State.GetInt("monster_lock_lv"):
                Group<LordActions>().AddEnergy(lord, short.MaxValue);
                Marches.Send(lord, MARCH_TP.MARCH_TP_MONSTER, place, army, heroes, false);
                break;
            case MAP_TP.CITY when lord.Count("G") >= Purse && !Castles.IsSafe(Server.Players.ByKey(target.Uid)!)
                && !Alliances.AreAllies(lord, Server.Players.ByKey(target.Uid)!):
                Marches.Send(lord, MARCH_TP.MARCH_TP_SCOUT, place, new(), [], false);
                break;
        }
    }
}
