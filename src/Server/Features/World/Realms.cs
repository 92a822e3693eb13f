namespace Crownmere.Server;

/// <summary>The kingdoms that are open for a time, the ancient realm, the empire and the mines, and what lords are told of them.</summary>
public sealed class Realms(GameServer server) : ActionGroup(server)
{
    const string Ancient = "ANCIENT";

    /// <summary>So many days before, an ancient realm is announced.</summary>
    const int Notice = 5;

    /// <summary>The kingdoms whose lords may come.</summary>
    internal List<int> Homes => [.. Kingdoms.Numbers.Where(k => !IsRealm(k) && Server.Tables["kingdom"].GetInt($"{k}.combine") == 0)];

    [Command("<kingdom>: opens the empire (91), the ancient realm (90) or the mine war (92), or closes it and sends everybody home")]
    public string realm(string arguments)
    {
        var k = Kingdoms.Of(int.Parse(arguments)).Number;
        if (!IsRealm(k))
            return "That is a kingdom like any other.";
        if (Kingdoms.Plan(k) == LandPlan.MineWar)
            return Group<MineWarActions>().mines(IsOpen(k) ? "end" : "start");
        Calendar.events($"{EventOf(k)} {(IsOpen(k) ? "end" : "start")}");
        CloseNow(k);
        Server.Players.TakePresent();
        return "";
    }

    /// <summary>The ancient realms as the player's game lists them.</summary>
    internal List<JsonTree> AncientRealms => Calendar.RoundOf(Ancient) is not { } season ? []
        : [.. Kingdoms.Numbers.Where(k => EventOf(k) == Ancient)
            .Select(k => JsonTree.Create("kid", k, "start_time", season.Start, "end_time", season.End))];

    /// <summary>Writes into a kingdom's record to which ancient realm it belongs, or that there will be one.</summary>
    internal void Describe(JsonTree kingdom)
    {
        if (Homes.IndexOf(kingdom.GetInt("kid")) is not (>= 0 and var place) || Calendar.RoundOf(Ancient) is not { } season)
            return;
        if (season.Start - Span.Day <= Now && Now < season.End)
            (kingdom["ancient_kid"], kingdom["ancient_area"]) = (Kingdoms.Numbers.First(k => EventOf(k) == Ancient), place + 1);
        else
            kingdom["ancient_notice"] = JsonTree.Create(
                "st", season.Start - Notice * Span.Day, "et", season.Start - Span.Day, "day", Notice / 2f);
    }

    /// <summary>Shortly before a season nobody moves into a kingdom that takes part, so that none grows at the last moment.</summary>
    internal bool IsBarred(int k) => Homes.Contains(k) && Calendar.RoundOf(Ancient) is { } season
        && season.Start - Notice * Span.Day / 2 <= Now && Now < season.Start;

    /// <summary>Whether a kingdom is open for a time only.</summary>
    internal bool IsRealm(int k) => EventOf(k) != "";

    /// <summary>The mines open for each round of their war, the others for a whole season.</summary>
    internal bool IsOpen(int k) => IsRealm(k) && SeasonOf(EventOf(k)) is not null
        && (Kingdoms.Plan(k) != LandPlan.MineWar || Group<MineRounds>().Running is not null);

    /// <summary>When the season of a realm ends.</summary>
    internal long EndOf(int k) => SeasonOf(EventOf(k))?.End ?? Now;

    /// <summary>Somebody has come to a realm. Its end brings him home, wherever he is then.</summary>
    internal void AwaitEnd(int k) => Server.Agenda.Add(
        Kingdoms.Plan(k) == LandPlan.MineWar ? Group<MineRounds>().Running!.End : SeasonOf(EventOf(k))!.End, Close,
        JsonTree.Create("k", k));

    /// <summary>Nobody stays where a season has ended without him.</summary>
    public override void Resume()
    {
        foreach (var k in Kingdoms.Numbers.Where(k => IsRealm(k) && !IsOpen(k) && LordsIn(k).Count > 0))
            Server.Agenda.Add(Now, Close, JsonTree.Create("k", k));
    }

    /// <summary>
    /// A season may be over. Each lord goes home in a turn of his own, so that nobody stays there when it fails for another one.
    /// </summary>
    internal void Close(JsonTree about)
    {
        foreach (var lord in LordsIn(about.GetInt("k")))
            Server.Agenda.Add(Now, Group<MoveActions>().BringHome, JsonTree.Create("uid", lord.Id));
        Server.Agenda.Add(Now, Clear, about.Clone());
    }

    /// <summary>Ends a season in this very turn, when somebody does so by hand.</summary>
    internal void CloseNow(int k)
    {
        LordsIn(k).ForEach(lord => Server.Players.Take(lord));
        Clear(JsonTree.Create("k", k));
    }

    /// <summary>The next season begins afresh.</summary>
    internal void Clear(JsonTree about)
    {
        var k = about.GetInt("k");
        if (Kingdoms.Plan(k) != LandPlan.Ancient || IsOpen(k))
            return;
        Wonders.Leave(k);
        Courts.Begin(k, Courts.OfRealm, null);
    }

    List<Player> LordsIn(int k) => [.. Server.Players.All.Where(lord => Castles.Place(lord).K == k)];

    /// <summary>The event that opens a realm; empty for other kingdoms.</summary>
    string EventOf(int k) => Server.Tables["kingdom"].GetString($"{k}.event");

    Round? SeasonOf(string key) =>
        Calendar.RoundOf(key) is { } round && round.Start <= Now && Now < round.End ? round : null;

    /// <summary>Each kingdom's part of the ancient realm.</summary>
    internal JsonTree Areas()
    {
        var areas = new JsonTree();
        foreach (var k in Homes)
            areas[$"{k}"] = areas.Count + 1;
        return areas;
    }
}
