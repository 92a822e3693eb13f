using ZemPb3;

namespace Crownmere.Server;

/// <summary>What other lords do in the mine war while a player is there: they dig, and fight for mines and the smeltery.</summary>
public sealed class MineLife(GameServer server) : ActionGroup(server)
{
    /// <summary>So many have their camps there.</summary>
    const int Camps = 9;

    /// <summary>Of a hundred armies so many go for the smeltery, and for a mine where a player digs.</summary>
    const int ForSmeltery = 20, ForPlayers = 8, Whole = 100;

    const int NearX = 24, NearY = 48;

    int Mines => Group<MineWarActions>().Mines;

    /// <summary>A player has come. Lords who are about as strong as he come too.</summary>
    internal void Welcome(Player player, MineRound round)
    {
        if (Group<MineRounds>().IsCalm)
            return;
        var castle = CityOf(player).Level(City.Castle);
        var missing = Camps - Here().Count;
        foreach (var lord in Group<MineWarActions>().Rivals(round).OrderBy(lord => Math.Abs(CityOf(lord).Level(City.Castle) - castle))
            .Where(lord => Castles.Place(lord).K != Mines && !Marches.AreOut(lord))
            .Where(lord => Group<MineField>().Raise(new(lord), HeroesOf(lord)).Count > 0)
            .Take(Math.Max(0, missing)).ToList())
            Group<MoveActions>().Enter(Server.Players.Take(lord), Mines);
    }

    /// <summary>One of them sends an army, as soon as the mines are ready.</summary>
    internal void Act(Player player)
    {
        if (Group<MineRounds>().Running is not { } round || round.Ready > Now)
            return;
        Welcome(player, round);
        if (Here().FindAll(lord => !Marches.AreOut(lord)) is { Count: > 0 } idle)
            Send(Server.Players.Take(Server.Chance.Pick(idle)), round);
    }

    List<Player> Here() => Neighbours.Standing(Mines);

    void Send(Player lord, MineRound round)
    {
        var (dice, (k, x, y)) = (Server.Chance.Next(Whole), Castles.Place(lord));
        var isForSmeltery = dice < ForSmeltery && Now >= round.Opening;
        var things = Kingdoms.In(new(k, x, y, 2 * NearX, 2 * NearY));
        var target = things.Where(cell => isForSmeltery ? cell.Tp == (int)MAP_TP.MAP_TP_EVENT_BUILDING
                : cell.Tp == (int)MAP_TP.RES && cell.Info.Num > 0 && (cell.Uid == "" || IsPlayers(cell) && dice >= Whole - ForPlayers))
            .MinBy(cell => (!IsPlayers(cell), MarchRules.Distance((x, y), (cell.X, cell.Y))));
        if (target is not null)
            Marches.Send(lord, isForSmeltery ? MARCH_TP.MARCH_TP_ATK_PLAYER : MARCH_TP.MARCH_TP_COLLECT,
                (k, target.X, target.Y), new(), HeroesOf(lord), false);
    }

    /// <summary>The heroes whom a lord sends, as many as may march together.</summary>
    List<string> HeroesOf(Player lord) => [.. lord.State.GetSubJsonTree(HeroActions.Roster)!.GetKeys()
        .Take(Math.Min(2, CityOf(lord).Row(City.Castle)!.GetInt("effect.hero_limit")))];

    bool IsPlayers(MapCellData cell) => Server.Players.ByKey(cell.Uid)?.HasAccount == true;
}
