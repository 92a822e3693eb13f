namespace Crownmere.Server;

/// <summary>All alliances: who belongs to which. The first ones are there when somebody first asks.</summary>
public sealed partial class Alliances(GameServer server) : ActionGroup(server)
{
    internal const string NoRight = "msg_code_208";
    const string NoAlliance = "alliance_needed";

    /// <summary>When a member came last, be it that he has joined them again or that his alliance has become one with theirs.</summary>
    const string Came = ".came";

    /// <summary>Beside what a player has fought for, his notes have since when he had belonged to an alliance that he has left.</summary>
    const string Joined = "joined";

    /// <summary>Where the realm notes the last row of the table whose alliance has begun.</summary>
    const string Begun = "alliances";

    const int WindowToLeader = Span.Week;

    /// <summary>With fewer members an alliance helps nobody.</summary>
    internal const int Few = 5;

    readonly Records<Alliance> m_records = new(server, "alliance");

    AllianceNews News => Group<AllianceNews>();

    internal Dictionary<string, Alliance>.ValueCollection All
    {
        get
        {
            if (m_records.All.Count == 0)
                BeginAfter(0);
            return m_records.All;
        }
    }

    /// <summary>A world that is older than the last rows of the table gets their alliances too. Those that have ended stay gone.</summary>
    public override void Resume()
    {
        // Before it was noted, the last one that was left told.
        var last = Server.Realm.State.GetInt(Begun, m_records.All.Where(alliance => Firsts.ContainsKey(alliance.Id))
            .Select(static alliance => int.Parse(alliance.Id)).DefaultIfEmpty().Max());
        if (last > 0)
            BeginAfter(last);
    }

    /// <summary>Who meets them day by day belongs to one of them.</summary>
    public override void MakeVeteran(Player player)
    {
        if (OpenTo(player) is not { } open)
            return;
        const int HalfYear = 180 * Span.Day;
        var alliance = Take(open.Id);
        Enter(alliance, player, Alliance.Deputy);
        alliance.Members.GetTree(player.Id).Merge(JsonTree.Create("join_time", Now - HalfYear, "came", 0));
        News.Renew(player);
    }

    JsonTree Firsts => Server.Tables["neighbour_alliance"];

    /// <summary>One that takes a player at once, as long as there is any.</summary>
    internal Alliance? OpenTo(Player player) =>
        All.FirstOrDefault(alliance => alliance.State.GetInt("wait") == 0 && MembershipActions.WhyNot(alliance, player) is null);

    /// <summary>An alliance to look at.</summary>
    internal Alliance? Find(string id) => All.FirstOrDefault(alliance => alliance.Id == id);

    /// <summary>An alliance to change.</summary>
    internal Alliance Take(string id) => m_records.Take(Find(id) ?? throw new Refusal("alliance_is_gone"));

    /// <summary>The alliance that a player belongs to, if any.</summary>
    internal Alliance? Of(Player player)
    {
        foreach (var alliance in All)
            if (alliance.Has(player.Id))
                return alliance;
        return null;
    }

    /// <summary>The title that a lord has in his alliance; 0 for none.</summary>
    internal int TitleOf(Player lord) => Of(lord)?.Members.GetInt(lord.Id + ".title") ?? 0;

    internal bool AreAllies(Player one, Player other) => Of(one)?.Has(other.Id) == true;

    /// <summary>The members as players, to look at.</summary>
    internal List<Player> Members(Alliance alliance) => alliance.People.ConvertAll(Neighbours.Get);

    /// <summary>Whether anybody belongs to an alliance whom the server doesn't play.</summary>
    internal bool HasPlayers(Alliance alliance) => !alliance.People.TrueForAll(Neighbours.Has);

    internal long Power(Alliance alliance) => Members(alliance).Sum(static member => member.State.GetInt64("lord.sword"));

    /// <summary>What a banner such as "BAN3" costs; refuses one that there isn't.</summary>
    internal long PriceOf(string badge) =>
        Server.Tables["union"].GetInt64("flag_price." + badge) is > 0 and var price ? price : throw new Refusal(Refusal.BadRequest);

    internal Alliance Found(Player leader, JsonTree card)
    {
        // The number follows the clock, so that none is used twice: letters and bookmarks may still name an alliance that is gone.
        var number = 1000 + Now - Server.Realm.Born;
        while (Find($"{number}") is not null)
            number++;
        var alliance = m_records.Create($"{number}");
        Fill(alliance, card);
        foreach (var home in (ReadOnlySpan<string>)["s_id", "cKid"])
            alliance.State.SetInt(home, MoveActions.HomeOf(leader));
        Enter(alliance, leader, Alliance.Leader);
        return alliance;
    }

    /// <summary>A lord whom a client names by his key.</summary>
    internal Player ByKey(string key) => Server.Players.ByKey(key) ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>Makes a player a member, wherever he had applied.</summary>
    /// <param name="from">His alliance until now, when it has become one with this.</param>
    internal void Enter(Alliance alliance, Player player, int post = Alliance.Newcomer, Alliance? from = null)
    {
        if (alliance.Applicants.ContainsKey(player.Id))
            News.WriteIfAway(player, "alliance_admitted", alliance);
        EndApplications(player);
        // An invitation is meant for once.
        alliance.Notes.Remove("invited." + player.Id);
        // Whoever comes back takes the post that was kept for him.
        if (alliance.Members.GetSubJsonTree(player.Id) is { } kept)
            (kept["remain_position"], kept["remain_time"], kept["came"]) = (0, 0, Now);
        else
            alliance.Members[player.Id] = JsonTree.Create("status", post, "join_time", SinceOf(alliance, player), "came", Now);
        if (from is null)
            Group<HelpActions>().Bring(alliance, player);
        else if (player.HasAccount)
            foreach (var shared in Server.Actions.Groups.OfType<ISharedByAllies>())
                shared.GoOver(player, from, alliance);
        if (Neighbours.Has(player.Id))
            Group<HelpActions>().Ask(alliance, player);
        News.Renew(player);
        News.Push(alliance, MemberNews.Joined, player);
        News.Log(alliance, 1, player);
        Castles.Tell(player);
        if (from is null)
        {
            News.Announce(alliance, NoticeKind.MemberJoined, player);
            Group<AllianceGiftActions>().Greet(player);
            if (!Neighbours.Has(player.Id))
                Group<ChatLife>().Comment(player, ChatActions.Allies, "member", player.Name);
            // Where hardly anybody is, he would have joined for nothing.
            if (player.HasAccount && post != Alliance.Leader && alliance.People.Count < Few)
                Group<AllianceLife>().SpreadWord(alliance);
        }
        Rallies.Meet(player, Present(alliance));
        if (player.Gate is null)
            return;
        Group<ChatActions>().Recall(player);
        Group<ImpeachActions>().Meet(alliance, player);
        Group<Bookmarks>().Show(player);
    }

    /// <summary>A lord no longer wants to join those to whom he has applied.</summary>
    internal void EndApplications(Player player)
    {
        foreach (var other in All.Where(other => other.Applicants.ContainsKey(player.Id)).ToList().ConvertAll(other => Take(other.Id)))
        {
            other.Applicants.Remove(player.Id);
            News.TellOfApplicants(other);
        }
    }

    /// <summary>Takes a member out, and keeps his post for him if wanted.</summary>
    /// <param name="isDismissed">He doesn't know it yet.</param>
    internal void Leave(Alliance alliance, Player player, bool keepsPost, bool isDismissed)
    {
        Group<SiteActions>().Withdraw(player);
        NoteParting(player, alliance);
        player.Notes.SetInt64($"{Fought}.{alliance.Id}.{Joined}", alliance.Since(player.Id));
        SeeOff(alliance, [player]);
        News.Push(alliance, MemberNews.Left, player, keepsPost ? 1 : 0, isDismissed ? null : player);
        News.Announce(alliance, NoticeKind.MemberLeft, player);
        if (keepsPost)
            alliance.Members.GetSubJsonTree(player.Id)!.Merge(JsonTree.Create("remain_position", 1, "remain_time", Now));
        else
            alliance.Members.Remove(player.Id);
        alliance.Pleas.Remove(player.Id);
        Group<HelpActions>().TellOfPleas(alliance);
        Part(alliance, player);
        News.Renew(player);
        News.Show(alliance);
        if (isDismissed)
            News.WriteIfAway(player, "alliance_dismissed", alliance);
    }

    /// <summary>Whoever has moved to his allies once knows his way to them.</summary>
    internal void NoteMove(Player player)
    {
        const string Moved = ".moved";
        if (!player.HasAccount || Of(player) is not { } alliance || alliance.Members.GetInt(player.Id + Moved) == 1)
            return;
        var (city, leader) = (Castles.Place(player), Castles.Place(Neighbours.Get(alliance.LeaderId)));
        if (city.K != leader.K || !MapCells.IsAmongAllies((city.X, city.Y), (leader.X, leader.Y)))
            return;
        Take(alliance.Id).Members.SetInt(player.Id + Moved, 1);
        player.Tell("group", JsonTree.Create("first_move_city", 1));
    }

    /// <summary>What players and their allies have reached together stays theirs.</summary>
    /// <param name="leaving">Those who leave. Each still has what all have done, whoever goes first.</param>
    void SeeOff(Alliance alliance, List<Player> leaving)
    {
        var shared = Shared.ToList();
        foreach (var member in Members(alliance).FindAll(static member => member.HasAccount).ConvertAll(Server.Players.Take))
            shared.ForEach(one => one.Keep(member, alliance));
        var players = leaving.FindAll(static player => player.HasAccount);
        players.ForEach(player => shared.ForEach(one => one.Part(player, alliance)));
    }

    /// <summary>Armies that stand by former allies, or wait for them, go home.</summary>
    void Part(Alliance alliance, Player player)
    {
        Group<AidActions>().Part(player);
        Rallies.Part(player, Present(alliance));
        Group<WonderWar>().Part(alliance, player);
        Castles.Tell(player);
        player.Tell((MAIL_RED_TYPE.UNION_JOIN, 0));
        Group<ImpeachActions>().Meet(alliance, player);
    }

    /// <summary>Its members part, and what it has goes with it.</summary>
    /// <param name="into">The alliance with which it becomes one: they stay together there, with all that they have under way.</param>
    internal void Dissolve(Alliance alliance, Alliance? into = null)
    {
        var leader = alliance.LeaderId;
        Group<MergerActions>().CallOffAll(alliance);
        if (into is null)
            Members(alliance).ForEach(member => Group<SiteActions>().Withdraw(Server.Players.Take(member)));
        Promise(alliance);
        SeeOff(alliance, Members(alliance).ConvertAll(Server.Players.Take));
        Group<SiteActions>().GiveUp(alliance);
        Wonders.GiveUp(alliance);
        // Friends still look for each other under its names.
        foreach (var known in MembershipActions.NamesOf(alliance).Concat(Names.FormerOf(alliance, Now)).ToList())
            Names.GiveUp(into ?? (Record)Server.TakeRealm(), known, Now, into is null ? alliance.Members.GetKeys() : []);
        // It goes first, or it would be recommended to those who have just lost it.
        m_records.Remove(alliance);
        foreach (var member in Members(alliance))
        {
            News.Push(alliance, MemberNews.Dissolved, member, into: into);
            if (into is null)
            {
                alliance.Members.Remove(member.Id);
                Part(alliance, Server.Players.Take(member));
            }
            News.Renew(member);
            // Its leader has done it himself, but others wonder where their allies are.
            if (member.Id == leader && member.Gate is not null)
                continue;
            if (into is null)
                News.Write(member, "alliance_ended", alliance);
            else
                News.Write(member, "alliance_united", alliance, into.State.GetString("g_name"));
        }
        foreach (var applicant in alliance.Applicants.GetKeys())
            News.Write(Server.Players.Take(applicant), "alliance_ended", alliance);
        foreach (var absent in alliance.Members.GetKeys().FindAll(id => !alliance.Has(id)))
            if (into is null)
                News.Write(Server.Players.Take(absent), "alliance_post_gone", alliance);
            else
                News.Write(Server.Players.Take(absent), "alliance_post_moved", alliance, into.State.GetString("g_name"));
    }

    /// <summary>The members who play right now.</summary>
    internal IEnumerable<Player> Present(Alliance alliance) => Server.Players.Present.Where(player => alliance.Has(player.Id));

    /// <summary>What has changed for an alliance counts from now on for all its members who play, also for those who are away.</summary>
    internal void RenewPlayers(Alliance alliance) =>
        Server.Players.Renew(Server.Players.WithAccount.Where(player => alliance.Has(player.Id)));

    /// <summary>Whether the leader has been away so long that another one may take his place.</summary>
    internal int DaysWithoutLeader(Alliance alliance) =>
        (Now - Group<Visits>().LastSeen(Neighbours.Get(alliance.LeaderId))) is > WindowToLeader and var away
            ? (int)(away / Span.Day) : 0;

    /// <summary>Founds those of the later rows, unless their lords have gone elsewhere.</summary>
    void BeginAfter(int last)
    {
        var rows = Firsts.GetKeys();
        rows.FindAll(id => int.Parse(id) > last
            && !Firsts.GetStringList(id + ".lords").Exists(lord => m_records.All.Any(alliance => alliance.Has(lord)))).ForEach(Begin);
        Server.TakeRealm().State.SetInt(Begun, rows.Max(static id => int.Parse(id)));
    }

    void Begin(string id)
    {
        var row = GameTables.In(Group<Languages>().OfWorld, Server.Tables.Row("neighbour_alliance", id));
        var alliance = m_records.Create(id);
        Fill(alliance, row);
        // The strongest leads; the next ones help him.
        int[] posts = [Alliance.Leader, Alliance.Deputy, Alliance.Deputy, Alliance.Manager, Alliance.Elite];
        foreach (var (i, lord) in row.GetStringList("lords").AsEnumerable().Reverse().Index())
            alliance.Members[lord] = JsonTree.Create("status", i < posts.Length ? posts[i] : Alliance.Newcomer,
                "join_time", Server.Realm.Born);
        alliance.State.Remove("lords");
    }

    void Fill(Alliance alliance, JsonTree row)
    {
        foreach (var part in (ReadOnlySpan<string>)["members", "applicants", "pleas"])
            alliance.Notes[part] = new JsonTree();
        alliance.State.Merge(JsonTree.Create(
            "s_id", EntryActions.Kingdom, "cKid", EntryActions.Kingdom, "maxmember", Server.Tables["union"].GetInt("maxmember"),
            "country_code", "",
            "wait", 0, "power_limit", 0L, "merge_open", 0, "inner_message", "", "outer_message", ""));
        alliance.State.Merge(row);
    }
}
