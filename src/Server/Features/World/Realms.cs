using System.Globalization;

namespace Crownmere.Server;

/// <summary>The time for which a realm is open. There is none while it is closed.</summary>
public sealed class Season : Record
{
    public int K => int.Parse(Id, CultureInfo.InvariantCulture);

    public long Start => State.GetInt64("start");

    public long End => State.GetInt64("end");
}

/// <summary>The kingdoms that are open for a time, the ancient realm, the empire and the mines, and what lords are told of them.</summary>
[Answers("EmpireWarAction")]
public sealed class Realms(GameServer server) : ActionGroup(server)
{
    const int Length = 14 * 24 * 60 * 60;

    readonly Records<Season> m_seasons = new(server, "season");

    Kingdoms Kingdoms => Group<Kingdoms>();

    /// <summary>The kingdoms whose lords may come.</summary>
    List<int> Homes => [.. Server.Tables["kingdom"].GetKeys().Select(static k => int.Parse(k, CultureInfo.InvariantCulture)).Where(k => !IsRealm(k))];

    /// <summary>Tells a lord when a season begins or ends.</summary>
    public override void Settle(Player player)
    {
        Tell(player, "ancientView", LandPlan.Ancient, season => JsonTree.Create(
            "ancient_kid", season?.K ?? 0, "kid", MoveActions.HomeOf(player),
            "ancient_area_no", Homes.IndexOf(MoveActions.HomeOf(player)) + 1, "kids", Areas()));
        Tell(player, "empireView", LandPlan.Empire, static season => JsonTree.Create("empire_id", season is null ? "" : "1"));
    }

    [Command("<kingdom>: opens the empire (91), the ancient realm (90) or the mine war (92), or closes it and sends everybody home")]
    public string realm(string arguments)
    {
        var kingdom = Kingdoms.Of(int.Parse(arguments, CultureInfo.InvariantCulture));
        if (!IsRealm(kingdom.Number))
            return "That is a kingdom like any other.";
        if (m_seasons.Find(kingdom.Id) is { } season)
        {
            Server.Agenda.Cancel(season.State.GetString("entry"));
            Close(JsonTree.Create("k", kingdom.Number));
            return "";
        }
        season = m_seasons.Create(kingdom.Id);
        // It has begun for all who hear of it now.
        (season.State["start"], season.State["end"]) = (Now - 1, Now + Length);
        season.State["entry"] = Server.Agenda.Add(season.End, Close, JsonTree.Create("k", kingdom.Number));
        Server.Players.TakePresent();
        return "";
    }

    /// <summary>The kingdoms that send their lords to the war for the empire.</summary>
    public JsonTree? getEmpireKids(Player player, JsonTree request) => JsonTree.Create("kids", Homes);

    internal bool IsRealm(int k) => Kingdoms.Plan(k) is var plan && plan != LandPlan.Kingdom && plan != LandPlan.SecondKingdom;

    internal bool IsOpen(int k) => m_seasons.Find($"{k}") is not null;

    /// <summary>Ends a season. Nobody stays behind.</summary>
    internal void Close(JsonTree about)
    {
        var k = about.GetInt("k");
        foreach (var lord in Server.Players.All.Where(lord => Castles.Place(lord).K == k).ToList())
            Group<MoveActions>().Return(Server.Players.Take(lord));
        m_seasons.Remove(m_seasons.Take($"{k}"));
        foreach (var lord in Server.Players.TakePresent())
            Settle(lord);
    }

    /// <summary>Each kingdom's part of the ancient realm.</summary>
    JsonTree Areas()
    {
        var areas = new JsonTree();
        foreach (var k in Homes)
            areas[$"{k}"] = areas.Count + 1;
        return areas;
    }

    void Tell(Player player, string view, LandPlan plan, Func<Season?, JsonTree> describe)
    {
        var season = m_seasons.All.FirstOrDefault(season => Kingdoms.Plan(season.K) == plan);
        if (player.State.GetInt64(view + ".start_time", -1) == (season?.Start ?? 0))
            return;
        var news = describe(season);
        (news["start_time"], news["end_time"]) = (season?.Start ?? 0, season?.End ?? 0);
        player.Default(view, new JsonTree());
        player.State.GetSubJsonTree(view)!.Merge(news);
        player.Push(ZemMsgNo.ACK_NOTICE_KV, JsonTree.Create("kv", new List<JsonTree> { JsonTree.Create("k", view, "v", news.ToString()) }));
    }
}
