namespace Crownmere.Server;

/// <summary>What the members of an alliance hear of it and of each other, and what others may know of them.</summary>
public sealed class AllianceNews(GameServer server) : ActionGroup(server)
{
    const int LongestLog = 100;

    const string Proposed = "recommend_group";

    /// <summary>Much may have happened to the alliance while the player was away.</summary>
    public override void Greet(Player player, JsonTree info) => Renew(player);

    public override void Welcome(Player player)
    {
        if (Alliances.Of(player) is { } alliance)
            Push(alliance, MemberNews.Changed, player);
    }

    /// <summary>What everybody may read of an alliance.</summary>
    internal JsonTree Card(Alliance alliance, Player reader)
    {
        var (card, leader) = (alliance.State.Clone(), Neighbours.Get(alliance.LeaderId));
        card.Merge(JsonTree.Create(
            "gid", alliance.Id, "cu_name", leader.Name, "cuid", leader.Key,
            "member", alliance.TakenFor(reader.Id), "g_sword", Alliances.Power(alliance),
            "join", alliance.Applicants.ContainsKey(reader.Id) ? 1 : 0,
            "merge_open_tips", Group<MergerActions>().WouldJoin(alliance, reader) ? 1 : 0));
        card.Remove("inner_message");
        // Alliances of two kingdoms can't become one.
        if (Alliances.Of(reader) is { } own && own.State.GetInt("s_id") != alliance.State.GetInt("s_id"))
            card["merge_open"] = 0;
        return card;
    }

    /// <summary>A member as the list of members shows him.</summary>
    internal JsonTree Describe(Alliance alliance, Player member)
    {
        var place = alliance.Members.GetTree(member.Id);
        var lord = member.State.GetSubJsonTree("lord")!;
        return JsonTree.Create(
            "uid", member.Key, "name", member.Name, "nickname", lord.GetString("nickName"), "b1_lv", CityOf(member).Level(City.Castle),
            "status", place.GetInt("status"),
            "remain_position", place.GetInt("remain_position"), "remain_time", place.GetInt64("remain_time"),
            "online", Group<Visits>().IsHere(member) ? 1 : 0, "last_login_time", Group<Visits>().LastSeen(member),
            "sword", lord.GetInt64("sword"), "kill_num", lord.GetInt64("kill_num"),
            "group_title_id", place.GetInt("title"), "titleId", lord.GetInt("titleId"), "ancientTitle", lord.GetInt("ancientTitle"),
            "tarotKnightsTitle", lord.GetInt("tarotKnightsTitle"), "head", lord.GetString("head"),
            "p_head", lord.GetInt("p_head"),
            "headBox", lord.GetString("headBox"), "lordShow", lord.GetString("lordShow"),
            "k", member.State.GetInt("k"), "x", member.State.GetInt("x"), "y", member.State.GetInt("y"),
            "perKid", MoveActions.HomeOf(member));
    }

    /// <summary>A lord as the list of those who want to come shows him.</summary>
    internal static JsonTree Applicant(Player player) => JsonTree.Create(
        "uid", player.Key, "name", player.Name, "nickname", player.State.GetString("lord.nickName"),
        "head", player.State.GetString("lord.head"),
        "sword", player.State.GetInt64("lord.sword"), "kill_num", player.State.GetInt64("lord.kill_num"));

    /// <summary>Puts together anew what a player's client knows of his alliance. Lords whom the server plays have none.</summary>
    internal void Renew(Player player)
    {
        if (Neighbours.Has(player.Id))
            return;
        if (Alliances.Of(player) is not { } alliance)
        {
            player.State.Remove("group");
            // What the main screen proposes to him, once he may join one.
            if (CityOf(player).Level(City.Castle) >= Server.Tables["f_funtion_unlock_h5"].GetInt("UNION.build_lv")
                && Alliances.OpenTo(player) is { } open)
                player.State[Proposed] = Card(open, player);
            else
                player.State.Remove(Proposed);
            return;
        }
        player.State.Remove(Proposed);
        var group = RecordOf(alliance, player);
        group.Merge(JsonTree.Create(
            "tipNum", Group<MembershipActions>().Waiting(alliance, player),
            "group_gold", AllianceCoins.Of(player), "group_gold_cur", Group<AllianceCoins>().Today(player),
            "group_gold_max", AllianceRules.MostCoins, "reset_time", Server.Clock.NextMidnight,
            "help_list", Group<HelpActions>().Pleas(alliance, player),
            "wonder", Wonders.ListOf(alliance, player)));
        player.State["group"] = group;
    }

    /// <summary>Tells all members who are here.</summary>
    /// <param name="without">One who knows already.</param>
    internal void Push(Alliance alliance, short number, JsonTree message, Player? without = null)
    {
        foreach (var member in Hearing(alliance).Where(player => player.Id != without?.Id))
            member.Push(number, message);
    }

    /// <param name="into">The alliance with which it has become one.</param>
    internal void Push(Alliance alliance, MemberNews news, Player about, int keepsPost = 0, Player? without = null, Alliance? into = null)
    {
        var member = Describe(alliance, about);
        // These few are called otherwise than in the list of members.
        member.Merge(JsonTree.Create("gid", int.Parse(alliance.Id), "remainPosition", keepsPost,
            "into", into?.State.GetString("g_name") ?? "",
            "nickName", member["nickname"],
            "killNum", member["kill_num"], "lastLoginTime", member["last_login_time"]));
        member.Remove("remain_position");
        var message = JsonTree.Create("type", (int)news, "memberData", member);
        Push(alliance, ZemMsgNo.ACK_GROUP_MEMBERS_SYNC, message, without);
        if (news is MemberNews.Joined or MemberNews.Changed)
            Show(alliance);
    }

    /// <summary>Lets the members who are here know what their alliance is like now, and what they are in it.</summary>
    internal void Show(Alliance alliance)
    {
        foreach (var member in Hearing(alliance))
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
        foreach (var member in Hearing(alliance))
            member.Tell((MAIL_RED_TYPE.UNION_JOIN, Alliances.MayDo(alliance, member, Rights.Admit) ? alliance.Applicants.Count : 0));
    }

    /// <summary>Lets the pages of all others who are here show what one of them has brought, or spent.</summary>
    internal void TellPages(Alliance alliance, Player? by = null)
    {
        foreach (var member in Alliances.Present(alliance).Where(member => member.Id != by?.Id))
            member.Tell("allies_deeds", JsonTree.Create("time", Now));
    }

    internal void Announce(Alliance alliance, NoticeKind notice, Player about) =>
        NoticeActions.Publish(Alliances.Present(alliance), notice, "str", about.Name);

    /// <summary>Writes down what happened; the client's table of log entries has a sentence for each kind.</summary>
    internal void Log(Alliance alliance, int kind, Player who, Player? whom = null, JsonTree? more = null)
    {
        var entry = JsonTree.Create("id", $"{kind}", "time", Now, "uidk_name", who.Name,
            "fuidk_name", whom?.Name ?? "", "params", more ?? new());
        alliance.Notes.SetSubJsonTreeList("log", [entry, .. alliance.Notes.GetSubJsonTreeList("log").Take(LongestLog - 1)]);
    }

    /// <summary>Whoever plays right now has seen it.</summary>
    internal void WriteIfAway(Player member, string text, Alliance alliance, params List<MailWord> others)
    {
        if (member.Gate is null)
            Write(member, text, alliance, others);
    }

    internal void Write(Player member, string text, Alliance alliance, params List<MailWord> others) =>
        Mail.Send(member, text, null, [alliance.State.GetString("g_name"), .. others]);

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

    /// <summary>The members who can be told. One whose line is gone for a moment would else know of it only after the next log-in.</summary>
    List<Player> Hearing(Alliance alliance) => [.. Server.Players.Hearing.Where(player => alliance.Has(player.Id))];
}
