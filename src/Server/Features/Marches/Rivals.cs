using System.Globalization;

namespace Crownmere.Server;

/// <summary>
/// Lords who covet what the player has. While he is here, one of them now and then sends a scout, and then an army that can be beaten.
/// </summary>
public sealed class Rivals(GameServer server) : ActionGroup(server)
{
    /// <summary>Smaller castles aren't worth the way.</summary>
    const int FromCastle = 6;

    const int Minute = 60;

    /// <summary>What a scout may cost.</summary>
    const int Purse = 1000;

    const string Next = "rivals_come", Scouted = "rival";

    MarchActions Marches => Group<MarchActions>();

    [Command("<seconds>: a neighbour's army sets out that arrives after a time; cities at peace are left alone")]
    public string attack(string arguments)
    {
        var seconds = long.Parse(arguments, CultureInfo.InvariantCulture);
        foreach (var player in Server.Players.TakePresent().Where(player => !Group<Castles>().IsSafe(player)))
            if (Rival(player) is { } rival)
                Marches.ArriveIn(rival, Send(rival, player, MARCH_TP.MARCH_TP_ATK_PLAYER), seconds);
        return "";
    }

    public override void Welcome(Player player)
    {
        if (player.Notes.GetInt64(Next) < Now)
            Plan(player, Server.Chance.Next(20, 60) * Minute);
    }

    internal void SetOut(JsonTree about)
    {
        var player = Server.Players.Take(about.GetString("uid"));
        // Who is away, or was until now, has peace.
        if (player.Gate is null || Server.Clock.Present > Now + Minute)
            return;
        var isScouted = CityOf(player).Level(City.Castle) >= FromCastle && !Group<Castles>().IsSafe(player) && Come(player);
        Plan(player, (isScouted ? 10 : Server.Chance.Next(60, 120)) * Minute);
    }

    void Plan(Player player, long seconds)
    {
        player.Notes[Next] = Now + seconds;
        PlanDeed(Now + seconds, SetOut, JsonTree.Create("uid", player.Id));
    }

    /// <summary>Sends a scout, or the army that follows him.</summary>
    /// <returns>Whether it was a scout.</returns>
    bool Come(Player player)
    {
        var spy = player.Notes.GetString(Scouted);
        player.Notes.Remove(Scouted);
        if (Rival(player, spy) is not { } rival || spy == "" && rival.Count("G") < Purse)
            return false;
        Send(rival, player, spy == "" ? MARCH_TP.MARCH_TP_SCOUT : MARCH_TP.MARCH_TP_ATK_PLAYER);
        if (spy == "")
            player.Notes[Scouted] = rival.Id;
        return spy == "";
    }

    /// <summary>
    /// The nearest lord who could come, or the one who has seen the city already. On the day of the raid opponents come first.
    /// </summary>
    Player? Rival(Player player, string id = "")
    {
        var (home, opponents) = (Castles.Place(player), Group<BattleActions>().RaidersOf(player));
        var nearest = Group<Neighbours>().In(home.K).ConvertAll(Group<Neighbours>().Get)
            .Where(lord => (id == "" || lord.Id == id) && !Marches.AreOut(lord) && !Group<Alliances>().AreAllies(lord, player)
                && ArmyOf(lord, player).Count > 0 && Group<Wonders>().Way(lord, (home.X, home.Y)) is not null)
            .MinBy(lord =>
                (opponents?.Has(lord.Id) != true, MarchRules.Distance((Castles.Place(lord).X, Castles.Place(lord).Y), (home.X, home.Y))));
        return nearest is null ? null : Server.Players.Take(nearest);
    }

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
