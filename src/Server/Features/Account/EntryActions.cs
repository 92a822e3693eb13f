namespace Crownmere.Server;

/// <summary>The way into the game: the account log-in, then the player's whole state in two halves.</summary>
[Answers("IndexAction")]
public sealed class EntryActions(GameServer server) : ActionGroup(server)
{
    public const int Kingdom = 2;

    /// <summary>What a newcomer is called; his number follows.</summary>
    const string FirstName = "Lord";

    const string UnknownAccount = "tcp_msg_10011";

    /// <summary>Beyond the last part of the guide.</summary>
    public const string GuideOver = "RecordId_999";

    /// <summary>Cells on a side of the areas in which the client asks for the map.</summary>
    const int MapArea = 20;

    /// <summary>The age of a veteran, and of the world he lives in.</summary>
    internal const long VeteranSeconds = 500L * Span.Day;

    (long Start, long End) m_maintenance;

    public override void Prepare(Player player)
    {
        var (id, key) = (player.Id, $"GU_{Castles.BornIn(player)}_{player.Id}");
        player.Default("id", id);
        player.Default("uidk", key);
        player.Default("name", FirstName + id);
        player.Default("reg_time", player.Notes.GetInt64("created"));
        player.Default("zone", "1");
        player.Default("app_id", "1");
        player.Default("map_x_offset", MapArea);
        player.Default("map_y_offset", MapArea);
        player.Default("dungeonView", JsonTree.Create("chapter", "CP1", "dungeon", ""));
        // Who played before there was a guide knows his way.
        player.Default("client_data.task", GuideOver);
        player.Default("actAuthority", JsonTree.Create("peace", 0, "earth", 0, "group_tech", 1));
        player.Default("lord.uid", id);
        player.Default("lord.uidk", key);
        player.Default("lord.uidk_ec", PlayerKey.Mask(key));
        player.Default("lord.name", player.Name);
        // Whole hours, in most countries.
        player.State["server_timezone"] = Server.Clock.Zone / (double)Span.Hour;
    }

    public override void MakeVeteran(Player player)
    {
        player.State.SetString("client_data.task", GuideOver);
        player.State["reg_time"] = Now - VeteranSeconds;
    }

    public JsonTree? index(JsonTree request)
    {
        // The player reads it before he wonders what is missing, and then logs in anew.
        if (Server.Store.HasUntoldDamage)
        {
            Server.Store.HasUntoldDamage = false;
            throw new StoreException("server_saves_damaged");
        }
        Group<Languages>().Hear(request);
        var player = Server.Players.Enter(Find(request));
        Group<Languages>().Note(player);
        Group<LordTalentActions>().RenewNames(player);
        Group<OutfitActions>().RenewNames(player);
        Group<AllianceNews>().Renew(player);
        var session = new Session(player, request.GetString("c_device_id"));
        Server.Turn.Then(() => Server.Sessions.Open(session));
        return JsonTree.Create(
            "access_token", session.Token,
            // Shops hear of lords who begin.
            "have_lord", player.Notes.GetInt64("created") < Now ? 1 : 0,
            "http_server_url", new List<string> { Server.Url },
            "ws_server_url", new List<string> { session.GateAt(Server.SocketUrl) },
            "is_new_map", 1,
            "pic_server_url", Server.Url + "pictures/{0}");
    }

    /// <summary>Who the player is; <see cref="PossessionActions"/> brings what he has.</summary>
    public JsonTree? run(Player player, JsonTree request)
    {
        var notice = JsonTree.Create("stime", m_maintenance.Start, "etime", m_maintenance.End, "key", "server_pause_notice");
        if (Now >= m_maintenance.Start && Now < m_maintenance.End)
            throw new Refusal("maintenace", JsonTree.Create("maintenace_info", notice)); // sic
        // Nobody reads there, so it only keeps.
        (player.Missed = new(Server)).Close();
        var info = player.Half(ofPossessions: false);
        if (Now < m_maintenance.Start)
            info["maintenace_info"] = notice;
        info["next_day_time"] = Server.Clock.NextMidnight;
        (info["serverInfo"], info["wonderListView"]) = (Kingdoms.List(player), Wonders.List(player.State.GetInt("k")));
        Server.Setbacks.ForAll(player, nameof(Greet), group => group.Greet(player, info));
        return info;
    }

    [Command("<starts in seconds> <lasts seconds>: announces a maintenance")]
    public void maintenance(string arguments)
    {
        var parts = arguments.Split(' ');
        var start = Now + long.Parse(parts[0]);
        m_maintenance = (start, start + long.Parse(parts[1]));
    }

    /// <summary>Whether another lord began with this name, or will.</summary>
    internal static bool IsOfNewcomer(Player player, string name)
    {
        var seen = Names.Seen(name);
        var number = seen.Length < FirstName.Length ? ""
            : seen[FirstName.Length..].Replace('O', '0').Replace('I', '1').Replace('l', '1');
        return number.ToInt() >= Players.FirstId && number != player.Id && Names.AreAlike(seen, Names.Seen(FirstName + number));
    }

    Player Find(JsonTree request)
    {
        if (request.GetString("admintouid") is not { Length: > 0 } id)
            return Group<Accounts>().Admit(request);
        return Server.Options.AllowAdminLogin && Server.Players.Find(id) is { } other ? other : throw new Refusal(UnknownAccount);
    }
}
