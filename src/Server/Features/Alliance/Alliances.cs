namespace Crownmere.Server;

/// <summary>
/// All alliances: who belongs to which, and what members hear of each other. Other features ask <see cref="Of"/> and
/// <see cref="Push"/>. The first ones are there when somebody first asks.
/// </summary>
public sealed class Alliances(GameServer server) : ActionGroup(server)
{
    /// <summary>What has happened to a member, as the message about it says.</summary>
    internal enum News { Joined = 1, Changed, Left, Dissolved }

    internal const string NoRight = "msg_code_208";
    const string NoAlliance = "alliance_needed";
    const string Purse = "alliance_coins";

    /// <summary>Where the realm notes the last row of the table whose alliance has begun.</summary>
    const string Begun = "alliances";

    const int MostCoins = 50000, LongestLog = 100, WindowToLeader = Span.Week;

    readonly Records<Alliance> m_records = new(server, "alliance");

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
        player.Notes.SetInt64(Purse, MostCoins);
        if (OpenOne is not { } open)
            return;
        const int HalfYear = 180 * Span.Day;
        var alliance = Take(open.Id);
        Enter(alliance, player, Alliance.Deputy);
        alliance.Members.SetInt64(player.Id + ".join_time", Now - HalfYear);
        Renew(player);
    }

    /// <summary>Much may have happened to the alliance while the player was away.</summary>
    public override void Greet(Player player, JsonTree info) => Renew(player);

    public override void Settle(Player player)
    {
        // What changes is written to the disk, so this doesn't change each second.
        if (player.Gate is not null && Now - player.Notes.GetInt64("seen") >= Span.Minute)
            player.Notes.SetInt64("seen", Now);
    }

    public override void Welcome(Player player)
    {
        if (Of(player) is { } alliance)
            Push(alliance, News.Changed, player);
    }

    JsonTree Firsts => Server.Tables["neighbour_alliance"];

    /// <summary>One that takes everybody, as long as there is any.</summary>
    Alliance? OpenOne => All.FirstOrDefault(static alliance => !alliance.IsFull && alliance.State.GetInt("wait") == 0
        && alliance.State.GetInt64("power_limit") == 0 && alliance.State.GetInt("s_id") == EntryActions.Kingdom);

    /// <summary>An alliance to look at.</summary>
    internal Alliance? Find(string id) => All.FirstOrDefault(alliance => alliance.Id == id);

    /// <summary>An alliance to change.</summary>
    internal Alliance Take(string id) => m_records.Take(Find(id) ?? throw new Refusal("alliance_is_gone"));

    /// <summary>The alliance for which a player has fought until a time: whoever joins later has no share in what it won by then.</summary>
    internal Alliance? HomeOf(Player player, long time) =>
        Of(player) is { } alliance && alliance.Members.GetInt64(player.Id + ".join_time") < time ? alliance : null;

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

    /// <summary>The player's own alliance, to change.</summary>
    internal Alliance TakeOf(Player player) => Take((Of(player) ?? throw new Refusal(NoAlliance)).Id);

    /// <summary>
    /// The same for something that only some posts may do, by the right's number in the table that the client's menu reads.
    /// </summary>
    internal Alliance TakeOf(Player player, string right)
    {
        var alliance = TakeOf(player);
        return MayDo(alliance, player, right) ? alliance : throw new Refusal(NoRight);
    }

    internal bool MayDo(Alliance alliance, Player player, string right) =>
        Server.Tables["tolvar_clan_power_show"].GetSubJsonTree(right) is not { } row
        || row.GetString("need_g_lv").Contains($"{alliance.PostOf(player.Id)}", StringComparison.Ordinal);

    /// <summary>The members as players, to look at.</summary>
    internal List<Player> Members(Alliance alliance) => alliance.People.ConvertAll(Group<Neighbours>().Get);

    /// <summary>Whether anybody belongs to an alliance whom the server doesn't play.</summary>
    internal bool HasPlayers(Alliance alliance) => !alliance.People.TrueForAll(Group<Neighbours>().Has);

    internal long Power(Alliance alliance) => Members(alliance).Sum(static member => member.State.GetInt64("lord.sword"));

    /// <summary>What everybody may read of an alliance.</summary>
    internal JsonTree Card(Alliance alliance, Player reader)
    {
        var (card, leader) = (alliance.State.Clone(), Group<Neighbours>().Get(alliance.LeaderId));
        card.Merge(JsonTree.Create(
            "gid", alliance.Id, "cu_name", leader.Name, "cuid", leader.Key,
            "member", alliance.TakenFor(reader.Id), "g_sword", Power(alliance),
            "join", alliance.Applicants.ContainsKey(reader.Id) ? 1 : 0,
            "merge_open_tips", Group<MergerActions>().WouldJoin(alliance, reader) ? 1 : 0));
        card.Remove("inner_message");
        return card;
    }

    /// <summary>What a member knows besides.</summary>
    JsonTree RecordOf(Alliance alliance, Player member)
    {
        var record = Card(alliance, member);
        record.Merge(JsonTree.Create(
            "status", alliance.PostOf(member.Id), "join_time", alliance.Members.GetInt64(member.Id + ".join_time"),
            "inner_message", alliance.State.GetString("inner_message"), "group_title_id", alliance.Members.GetInt(member.Id + ".title"),
            "first_move_city", alliance.Members.GetInt(member.Id + ".moved")));
        return record;
    }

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
        foreach (var other in All.Where(other => other.Applicants.ContainsKey(player.Id)).ToList().ConvertAll(other => Take(other.Id)))
        {
            other.Applicants.Remove(player.Id);
            TellOfApplicants(other);
        }
        // An invitation is meant for once.
        alliance.Notes.Remove("invited." + player.Id);
        // Whoever comes back takes the post that was kept for him.
        if (alliance.Members.GetSubJsonTree(player.Id) is { } kept)
        {
            (kept["remain_position"], kept["remain_time"], kept["join_time"]) = (0, 0, Now);
        }
        else
        {
            alliance.Members[player.Id] = JsonTree.Create("status", post, "join_time", Now);
        }
        if (from is null)
            Group<HelpActions>().Bring(alliance, player);
        else if (player.HasAccount)
            foreach (var shared in Server.Actions.Groups.OfType<ISharedByAllies>())
                shared.GoOver(player, from, alliance);
        if (Group<Neighbours>().Has(player.Id))
            Group<HelpActions>().Ask(alliance, player);
        Renew(player);
        Push(alliance, News.Joined, player);
        Log(alliance, 1, player);
        Group<Castles>().Tell(player);
        if (from is null)
        {
            Announce(alliance, NoticeKind.MemberJoined, player);
            Group<AllianceGiftActions>().Greet(player);
            if (!Group<Neighbours>().Has(player.Id))
                Group<ChatLife>().Comment(player, ChatActions.Allies, "member", player.Name);
        }
        if (player.Gate is null)
            return;
        Group<ChatActions>().Recall(player);
        Group<ImpeachActions>().Tell(alliance, player);
        Group<Bookmarks>().Show(player);
    }

    /// <summary>Takes a member out, and keeps his post for him if wanted.</summary>
    /// <param name="isDismissed">He doesn't know it yet.</param>
    internal void Leave(Alliance alliance, Player player, bool keepsPost, bool isDismissed)
    {
        SeeOff(alliance, player);
        Push(alliance, News.Left, player, keepsPost ? 1 : 0, isDismissed ? null : player);
        Announce(alliance, NoticeKind.MemberLeft, player);
        if (keepsPost)
            alliance.Members.GetSubJsonTree(player.Id)!.Merge(JsonTree.Create("remain_position", 1, "remain_time", Now));
        else
            alliance.Members.Remove(player.Id);
        alliance.Pleas.Remove(player.Id);
        Part(alliance, player);
        Renew(player);
        Show(alliance);
        player.Tell((MAIL_RED_TYPE.UNION_JOIN, 0));
        if (isDismissed)
            WriteIfAway(player, "alliance_dismissed", alliance);
    }

    /// <summary>Whoever has moved to his allies once knows his way to them.</summary>
    internal void NoteMove(Player player)
    {
        const string Moved = ".moved";
        if (!player.HasAccount || Of(player) is not { } alliance || alliance.Members.GetInt(player.Id + Moved) == 1)
            return;
        var (city, leader) = (Castles.Place(player), Castles.Place(Group<Neighbours>().Get(alliance.LeaderId)));
        if (city.K != leader.K || !MapCells.IsAmongAllies((city.X, city.Y), (leader.X, leader.Y)))
            return;
        Take(alliance.Id).Members.SetInt(player.Id + Moved, 1);
        player.Tell("group", JsonTree.Create("first_move_city", 1));
    }

    /// <summary>Armies that stand for an alliance go home, and what the player and his allies have reached together stays theirs.</summary>
    void SeeOff(Alliance alliance, Player player)
    {
        Group<SiteActions>().Withdraw(player);
        var shared = Server.Actions.Groups.OfType<ISharedByAllies>().ToList();
        foreach (var member in Members(alliance).FindAll(static member => member.HasAccount).ConvertAll(Server.Players.Take))
            shared.ForEach(one => one.Keep(member, alliance));
        if (player.HasAccount)
            shared.ForEach(one => one.Part(player, alliance));
    }

    /// <summary>Armies that stand by former allies, or wait for them, go home.</summary>
    void Part(Alliance alliance, Player player)
    {
        Group<AidActions>().Part(player);
        Group<RallyActions>().Part(player, Present(alliance));
        Group<WonderWar>().Part(alliance, player);
        Group<Castles>().Tell(player);
    }

    /// <param name="into">The alliance with which it has become one.</param>
    internal void Dissolve(Alliance alliance, Alliance? into = null)
    {
        var leader = alliance.LeaderId;
        Group<MergerActions>().CallOffAll(alliance);
        // All are still there, so each sees what they have reached together.
        Members(alliance).ForEach(member => SeeOff(alliance, Server.Players.Take(member)));
        Group<SiteActions>().GiveUp(alliance);
        Group<Wonders>().GiveUp(alliance);
        // It goes first, or it would be recommended to those who have just lost it.
        m_records.Remove(alliance);
        foreach (var member in Members(alliance))
        {
            Push(alliance, News.Dissolved, member);
            alliance.Members.Remove(member.Id);
            Part(alliance, Server.Players.Take(member));
            Renew(member);
            // Its leader has done it himself, but others wonder where their allies are.
            if (member.Id == leader && member.Gate is not null)
                continue;
            if (into is null)
                Write(member, "alliance_ended", alliance);
            else
                Write(member, "alliance_united", alliance, into.State.GetString("g_name"));
        }
    }

    /// <summary>Whoever plays right now has seen it.</summary>
    internal void WriteIfAway(Player member, string text, Alliance alliance, params List<MailWord> others)
    {
        if (member.Gate is null)
            Write(member, text, alliance, others);
    }

    void Write(Player member, string text, Alliance alliance, params List<MailWord> others) =>
        Group<MailActions>().Send(member, text, null, [alliance.State.GetString("g_name"), .. others]);

    /// <summary>The members who play right now.</summary>
    internal IEnumerable<Player> Present(Alliance alliance) => Server.Players.Present.Where(player => alliance.Has(player.Id));

    /// <summary>Tells all members who are here.</summary>
    /// <param name="without">One who knows already.</param>
    internal void Push(Alliance alliance, short number, JsonTree message, Player? without = null)
    {
        foreach (var member in Present(alliance).Where(player => player.Id != without?.Id))
            member.Push(number, message);
    }

    /// <summary>Lets the pages of all others who are here show what one of them has brought, or spent.</summary>
    internal void TellPages(Alliance alliance, Player? by = null)
    {
        foreach (var member in Present(alliance).Where(member => member.Id != by?.Id))
            member.Tell("allies_deeds", JsonTree.Create("time", Now));
    }

    void Announce(Alliance alliance, NoticeKind notice, Player about) =>
        NoticeActions.Publish(Present(alliance), notice, "str", about.Name);

    internal void Push(Alliance alliance, News news, Player about, int keepsPost = 0, Player? without = null)
    {
        var member = Describe(alliance, about);
        // These few are called otherwise than in the list of members.
        member.Merge(JsonTree.Create("gid", int.Parse(alliance.Id), "remainPosition", keepsPost,
            "nickName", member["nickname"],
            "killNum", member["kill_num"], "lastLoginTime", member["last_login_time"]));
        member.Remove("remain_position");
        var message = JsonTree.Create("type", (int)news, "memberData", member);
        Push(alliance, ZemMsgNo.ACK_GROUP_MEMBERS_SYNC, message, without);
        if (news is News.Joined or News.Changed)
            Show(alliance);
    }

    /// <summary>Lets the members who are here know what their alliance is like now, and what they are in it.</summary>
    internal void Show(Alliance alliance)
    {
        foreach (var member in Present(alliance))
        {
            var record = RecordOf(alliance, member);
            // The game learns otherwise that he has another alliance.
            record.Remove("gid");
            member.Tell("group", record);
        }
    }

    /// <summary>Shows those who may admit how many want to come, and nobody else.</summary>
    internal void TellOfApplicants(Alliance alliance)
    {
        foreach (var member in Present(alliance))
            member.Tell((MAIL_RED_TYPE.UNION_JOIN, MayDo(alliance, member, Rights.Admit) ? alliance.Applicants.Count : 0));
    }

    /// <summary>A lord as the list of those who want to come shows him.</summary>
    internal static JsonTree Applicant(Player player) => JsonTree.Create(
        "uid", player.Key, "name", player.Name, "nickname", player.State.GetString("lord.nickName"),
        "head", player.State.GetString("lord.head"),
        "sword", player.State.GetInt64("lord.sword"), "kill_num", player.State.GetInt64("lord.kill_num"));

    /// <summary>A member as the list of members shows him.</summary>
    internal JsonTree Describe(Alliance alliance, Player member)
    {
        var place = alliance.Members.GetTree(member.Id);
        var lord = member.State.GetSubJsonTree("lord")!;
        return JsonTree.Create(
            "uid", member.Key, "name", member.Name, "nickname", lord.GetString("nickName"), "b1_lv", CityOf(member).Level(City.Castle),
            "status", place.GetInt("status"),
            "remain_position", place.GetInt("remain_position"), "remain_time", place.GetInt64("remain_time"),
            "online", IsHere(member) ? 1 : 0, "last_login_time", LastSeen(member), "sword", lord.GetInt64("sword"),
            "kill_num", lord.GetInt64("kill_num"),
            "group_title_id", place.GetInt("title"), "titleId", lord.GetInt("titleId"), "ancientTitle", lord.GetInt("ancientTitle"),
            "tarotKnightsTitle", lord.GetInt("tarotKnightsTitle"), "head", lord.GetString("head"),
            "p_head", lord.GetInt("p_head"),
            "headBox", lord.GetString("headBox"), "lordShow", lord.GetString("lordShow"),
            "k", member.State.GetInt("k"), "x", member.State.GetInt("x"), "y", member.State.GetInt("y"),
            "perKid", MoveActions.HomeOf(member));
    }

    /// <summary>Writes down what happened; the client's table of log entries has a sentence for each kind.</summary>
    internal void Log(Alliance alliance, int kind, Player who, Player? whom = null, JsonTree? more = null)
    {
        var entry = JsonTree.Create("id", $"{kind}", "time", Now, "uidk_name", who.Name,
            "fuidk_name", whom?.Name ?? "", "params", more ?? new());
        alliance.Notes.SetSubJsonTreeList("log", [entry, .. alliance.Notes.GetSubJsonTreeList("log").Take(LongestLog - 1)]);
    }

    /// <summary>Puts together anew what a player's client knows of his alliance. Lords whom the server plays have none.</summary>
    internal void Renew(Player player)
    {
        if (Group<Neighbours>().Has(player.Id))
            return;
        if (Of(player) is not { } alliance)
        {
            player.State.Remove("group");
            // What the main screen proposes to him, once he may join one.
            if (CityOf(player).Level(City.Castle) >= Server.Tables["f_funtion_unlock_h5"].GetInt("UNION.build_lv")
                && OpenOne is { } open)
                player.State["recommend_group"] = Card(open, player);
            return;
        }
        player.State.Remove("recommend_group");
        var group = RecordOf(alliance, player);
        group.Merge(JsonTree.Create(
            "tipNum", Group<MembershipActions>().Waiting(alliance, player),
            "group_gold", player.Notes.GetInt64(Purse), "group_gold_cur", CoinsToday(player), "group_gold_max", MostCoins,
            "reset_time", Server.Clock.NextMidnight, "help_list", Group<HelpActions>().Pleas(alliance, player),
                "wonder", Group<Wonders>().ListOf(alliance, player)));
        player.State["group"] = group;
    }

    /// <summary>Thanks a player for his help with coins, as far as he may still earn some today.</summary>
    internal void Reward(Player player, long coins)
    {
        coins = Math.Min(coins, MostCoins - CoinsToday(player));
        player.Notes[Purse + "_today"] = CoinsToday(player) + coins;
        player.Notes[Purse + "_reset"] = Server.Clock.NextMidnight;
        Earn(player, coins);
        player.State.SetInt64("group.group_gold_cur", CoinsToday(player));
    }

    /// <summary>Gives a player coins that no day's limit counts.</summary>
    internal void Earn(Player player, long coins)
    {
        player.Notes.AddInt64(Purse, coins);
        player.State.SetInt64("group.group_gold", player.Notes.GetInt64(Purse));
    }

    internal void Spend(Player player, long coins)
    {
        if (player.Notes.GetInt64(Purse) < coins)
            throw new Refusal(Refusal.NotEnough);
        player.Notes.AddInt64(Purse, -coins);
        player.State.SetInt64("group.group_gold", player.Notes.GetInt64(Purse));
    }

    /// <summary>Whether the leader has been away so long that another one may take his place.</summary>
    internal int DaysWithoutLeader(Alliance alliance) =>
        (Now - LastSeen(Group<Neighbours>().Get(alliance.LeaderId))) is > WindowToLeader and var away ? (int)(away / Span.Day) : 0;

    internal bool IsHere(Player player) =>
        Group<Neighbours>().Has(player.Id) ? LastSeen(player) > Now - Neighbours.Visit : player.Gate is not null;

    long CoinsToday(Player player) =>
        player.Notes.GetInt64(Purse + "_reset") == Server.Clock.NextMidnight ? player.Notes.GetInt64(Purse + "_today") : 0;

    /// <summary>When a lord was here last.</summary>
    internal long LastSeen(Player player) => Group<Neighbours>().Has(player.Id) ? Group<Neighbours>().LastVisit(player.Id)
        : player.Gate is not null ? Now : player.Notes.GetInt64("seen");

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
