namespace Crownmere.Server;

/// <summary>What those with a post do: admit and dismiss, give posts, and speak for the alliance.</summary>
[Answers("GroupAction")]
public sealed class OfficeActions(GameServer server) : ActionGroup(server)
{
    const string NotHim = "msg_code_208", IsFull = "alliance_is_full";

    /// <summary>The entries of the log about posts.</summary>
    const int Raised = 4, Lowered = 5;

    static readonly int[] s_grades = [Alliance.Newcomer, Alliance.Elite, Alliance.Manager, Alliance.Deputy];

    /// <summary>What cities and buildings on the map tell of the alliance whose they are.</summary>
    static readonly string[] s_onMap = ["g_name", "g_s_name", "g_img", "country_code", "s_id"];

    AllianceNews News => Group<AllianceNews>();

    /// <summary>The members of the player's alliance, or of another one.</summary>
    public JsonTree? member(Player player, JsonTree request)
    {
        var alliance = request.OptionalId("gid") is { Length: > 0 } id ? Alliances.Find(id) : Alliances.Of(player);
        return alliance is null ? throw new Refusal(Refusal.BadRequest) : JsonTree.Create("member",
            alliance.Members.GetKeys().ConvertAll(id => News.Describe(alliance, Neighbours.Get(id))));
    }

    public JsonTree? viewJoinList(Player player, JsonTree request) => JsonTree.Create("group_user",
        Alliances.TakeOf(player, Rights.Admit).Applicants.GetKeys().ConvertAll(id => AllianceNews.Applicant(Neighbours.Get(id))));

    /// <summary>
    /// Admits all who still want to come, as long as there is room. "waiting" says how many are left, "gone" how many have changed their
    /// mind.
    /// </summary>
    public JsonTree? agreeJoin(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player, Rights.Admit);
        var (waiting, wasFull, applicants) = (0, alliance.IsFull, Applicants(alliance, request));
        foreach (var applicant in applicants)
            if (alliance.IsFullFor(applicant.Id))
                waiting++;
            else
                Alliances.Enter(alliance, Server.Players.Take(applicant));
        if (wasFull && waiting > 0)
            throw new Refusal(IsFull);
        News.TellOfApplicants(alliance);
        return JsonTree.Create("waiting", waiting, "gone", request.Ids("fid_arr").Count - applicants.Count);
    }

    public void refuseJoin(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player, Rights.Admit);
        foreach (var applicant in Applicants(alliance, request))
        {
            alliance.Applicants.Remove(applicant.Id);
            News.Write(Server.Players.Take(applicant), "alliance_refused", alliance);
        }
        News.TellOfApplicants(alliance);
    }

    /// <summary>Whether who wants to join must wait for approval.</summary>
    public JsonTree? setWait(Player player, JsonTree request) => Set(player, Rights.Admit, "wait", request.Number("wait", 0, 1));

    public JsonTree? getWait(Player player, JsonTree request) => JsonTree.Create("wait", Alliances.TakeOf(player).State["wait"]);

    public JsonTree? powerLimitSetting(Player player, JsonTree request) => Set(player, Rights.Admit, "power_limit", request.Number("num"));

    public void setGrade(Player player, JsonTree request)
    {
        var (alliance, grade) = (Alliances.TakeOf(player), request.Number("grade"));
        var member = Below(alliance, player, request.Id("fid"));
        var before = alliance.PostOf(member.Id);
        if (!s_grades.Contains(grade) || before == 0)
            throw new Refusal(Refusal.BadRequest);
        if (grade >= alliance.PostOf(player.Id))
            throw new Refusal(NotHim);
        if (grade == before)
            return;
        if (!HasRoom(alliance, grade))
            throw new Refusal("alliance_posts_taken");
        // Officers could call for a vote on who takes their posts.
        if (grade < before)
            Alliances.CheckMayEnd(alliance, player, alliance.Since(member.Id));
        GivePost(alliance, player, member, grade);
        News.WriteIfAway(member, "alliance_post", alliance, MailWord.Key($"clan_rank{grade}"));
    }

    /// <summary>Dismisses members; a deputy's post can be kept for his return.</summary>
    public JsonTree? doKick(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        var keepsPost = request.Number("remain_position", 0, 1) == 1;
        // Some may have left while he made his choice.
        var members = request.Ids("fid").ConvertAll(key => Below(alliance, player, key)).FindAll(member => alliance.Has(member.Id));
        if (members.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        members.ForEach(member => Alliances.CheckMayEnd(alliance, player, alliance.Since(member.Id)));
        Group<WonderWar>().CheckIsOver(alliance, members);
        foreach (var member in members)
        {
            Alliances.Leave(alliance, Server.Players.Take(member),
                keepsPost && alliance.PostOf(member.Id) == Alliance.Deputy, isDismissed: true);
            member.Push(ZemMsgNo.ACK_GUILD_KICKED, JsonTree.Create("kick", member.Key));
            News.Log(alliance, 3, player, member);
        }
        return JsonTree.Create("g_sword", Alliances.Power(alliance));
    }

    /// <summary>Gives a post free that was kept for somebody.</summary>
    public void delRemainPosition(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        var member = Below(alliance, player, request.Id("fid"));
        if (alliance.Has(member.Id))
            throw new Refusal(Refusal.BadRequest);
        Alliances.CheckMayEnd(alliance, player, alliance.Since(member.Id));
        GiveUpPost(alliance, member.Id);
        News.Show(alliance);
    }

    /// <summary>Hands the leadership over; the old leader stays as a deputy.</summary>
    public void doTransfer(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player, Rights.HandOver);
        var heir = Alliances.ByKey(request.Id("fid"));
        if (!alliance.Has(heir.Id) || heir.Id == player.Id)
            throw new Refusal(Refusal.BadRequest);
        Group<ImpeachActions>().CheckIsOver(alliance);
        Crown(alliance, heir);
    }

    /// <summary>Takes the place of a leader who has been away for long.</summary>
    public void leaderManager(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        if (Alliances.DaysWithoutLeader(alliance) == 0)
            throw new Refusal("alliance_leader_is_here");
        if (!Alliances.MayLead(alliance, player))
            throw new Refusal(Alliances.NewHere);
        player.PayDiamonds(Rules.GetInt64("replace_cost"));
        Crown(alliance, player);
    }

    /// <summary>The notice for the members ("inner"), or the declaration that everybody reads ("outer").</summary>
    public void setMessage(Player player, JsonTree request)
    {
        var isOuter = request.Text("type") == "outer";
        var most = Server.Tables["text_length"].GetInt((isOuter ? "group_announcement" : "group_announcement_center") + ".length");
        Set(player, isOuter ? Rights.Declaration : Rights.Notice, isOuter ? "outer_message" : "inner_message",
            request.Text("msg", most).Trim());
    }

    /// <summary>A new name (type 2) or short name (type 1) costs an item, which is bought when there is none.</summary>
    public void changeName(Player player, JsonTree request)
    {
        var (type, name) = (request.Number("type", 1, 2), request.Text("name").Trim());
        var (right, key) = type == 1 ? (Rights.ShortName, "g_s_name") : (Rights.Name, "g_name");
        Group<MembershipActions>().Check(player, name, type);
        var alliance = Alliances.TakeOf(player, right);
        Names.GiveUp(alliance, alliance.State.GetString(key), Now);
        Set(player, right, key, name);
        Prices.TakeOrBuy(player, type == 1 ? "CU2" : "CU1", 1);
    }

    public void setGroupImg(Player player, JsonTree request)
    {
        var badge = request.Id("id");
        // Another officer may have chosen the same one just now.
        if (Alliances.TakeOf(player).State.GetString("g_img") == badge)
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(Alliances.PriceOf(badge));
        Set(player, Rights.Badge, "g_img", badge);
    }

    public JsonTree? viewGroupImg(Player player, JsonTree request) => JsonTree.Create("id", Alliances.TakeOf(player).State["g_img"]);

    public JsonTree? setGroupLang(Player player, JsonTree request)
    {
        var language = request.Id("lang");
        Server.Tables.Row("union_language", language);
        return Set(player, Rights.Language, "lang", language);
    }

    public JsonTree? setCountryCode(Player player, JsonTree request)
    {
        var code = request.ContainsKey("takeoff") ? "" : request.Id("code");
        Set(player, Rights.Flag, "country_code", code);
        return JsonTree.Create("code", code);
    }

    /// <summary>Moves the alliance to the kingdom where its leader lives now.</summary>
    public void changeKid(Player player, JsonTree request)
    {
        Alliances.CheckMayEnd(Alliances.TakeOf(player, Rights.HandOver), player);
        foreach (var home in (ReadOnlySpan<string>)["s_id", "cKid"])
            Set(player, Rights.HandOver, home, MoveActions.HomeOf(player));
    }

    /// <summary>What has happened, the latest first.</summary>
    public JsonTree? groupActionLogView(Player player, JsonTree request)
    {
        var log = Alliances.TakeOf(player).Notes.GetSubJsonTreeList("log");
        var entries = new JsonTree();
        foreach (var (i, entry) in log.Index())
            entries[$"{i}"] = entry;
        return entries;
    }

    /// <summary>Calls for members: the whole kingdom reads it, and some lords come. When nobody would, the horn stays silent.</summary>
    public void sendRecruitTip(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player, Rights.Recruit);
        var readers = Server.Players.Present.Where(lord => MoveActions.HomeOf(lord) == MoveActions.HomeOf(player)).ToList();
        if (alliance.IsFull)
            throw new Refusal(IsFull);
        if (Group<AllianceLife>().Listeners(alliance).Count == 0 && readers.TrueForAll(lord => Alliances.Of(lord) is not null))
            throw new Refusal("alliance_nobody_hears");
        Prices.TakeOrBuy(player, "UN_HORN", 1);
        NoticeActions.Publish(readers, NoticeKind.CallForMembers,
            "str", player.Name, "gSName", alliance.State.GetString("g_s_name"), "str", alliance.State.GetString("g_name"),
            "str", alliance.Id);
        Group<AllianceLife>().SpreadWord(alliance);
    }

    [Command("<1, 6, 7, 8 or 9>: everyone gets this post in his alliance")]
    public void post(string arguments)
    {
        foreach (var player in Server.Players.All.Where(player => !Neighbours.Has(player.Id)).ToList())
        {
            if (Alliances.Of(player) is not { } alliance)
                continue;
            alliance = Alliances.Take(alliance.Id);
            if (int.Parse(arguments) == Alliance.Leader)
                Crown(alliance, player);
            else if (alliance.LeaderId != player.Id)
                GivePost(alliance, player, int.Parse(arguments));
        }
    }

    /// <summary>The post above another one, up to the deputy's; 0 when there is none.</summary>
    internal static int NextPost(int post) => s_grades.FirstOrDefault(grade => grade > post);

    /// <summary>
    /// Gives all who belong to an alliance their places in the one with which it becomes one, also those whose post is kept. They keep their
    /// posts, also where as many have them already, and needn't wait anew for what only members of some time may do.
    /// </summary>
    internal void PassOn(Alliance from, Alliance to)
    {
        // Where only lords of the server are, nobody knows him: an old post there makes him no older than the founder of the other one.
        var known = new[] { from, to }.Where(Alliances.HasPlayers).ToList();
        foreach (var id in from.Members.GetKeys())
        {
            var place = from.Members.GetTree(id).Clone();
            place["status"] = Math.Min(Alliance.Deputy, place.GetInt("status"));
            if (TitleActions.HolderOf(to, place.GetString("title")) is not null)
                place.Remove("title");
            if (!Neighbours.Has(id))
                place["join_time"] = known.Select(one => Alliances.SinceOf(one, Neighbours.Get(id))).DefaultIfEmpty(Now).Min();
            if (to.Members.GetSubJsonTree(id) is { } other)
                (other["status"], other["join_time"]) = (Math.Max(place.GetInt("status"), other.GetInt("status")), place["join_time"]);
            else
                to.Members[id] = place;
        }
    }

    internal bool HasRoom(Alliance alliance, int post)
    {
        var most = Server.Tables["union"].GetInt($"member.{post}");
        return most == 0 || alliance.People.Count(id => alliance.PostOf(id) == post) < most;
    }

    /// <summary>Gives a member another post, and writes down who did.</summary>
    internal void GivePost(Alliance alliance, Player officer, Player member, int post)
    {
        var entry = post > alliance.PostOf(member.Id) ? Raised : Lowered;
        GivePost(alliance, member, post);
        News.Log(alliance, entry, officer, member, JsonTree.Create("grade", post));
    }

    /// <summary>Changes what the alliance says of itself, and what the clients of its members know.</summary>
    JsonTree Set(Player player, string right, string key, object value)
    {
        var alliance = Alliances.TakeOf(player, right);
        alliance.State[key] = value;
        News.Renew(player);
        News.Show(alliance);
        if (s_onMap.Contains(key))
            ShowOnMap(alliance);
        return JsonTree.Create(key, value);
    }

    /// <summary>Shows anew whose all is that an alliance holds on the map.</summary>
    void ShowOnMap(Alliance alliance)
    {
        foreach (var kingdom in Kingdoms.Known.ToList())
            Group<Territories>().TellAll(kingdom, alliance.Id);
        Wonders.HeldBy(alliance).ForEach(Wonders.Tell);
        Alliances.Members(alliance).ForEach(Castles.Tell);
    }

    /// <summary>Makes a member the leader; the old one stays as a deputy.</summary>
    internal void Crown(Alliance alliance, Player heir)
    {
        var leader = Neighbours.Get(alliance.LeaderId);
        if (leader.Id == heir.Id)
            return;
        Group<MergerActions>().CallOff(alliance);
        alliance.OldSince = alliance.FreeSince <= Now ? Now : alliance.OldSince;
        alliance.LedSince = Now;
        alliance.FreeSince = heir.HasAccount ? Alliance.Never : Now;
        // Both hear who leads now, so both posts change first.
        alliance.Members.SetInt(leader.Id + ".status", Alliance.Deputy);
        alliance.Members.SetInt(heir.Id + ".status", Alliance.Leader);
        GivePost(alliance, leader, Alliance.Deputy);
        GivePost(alliance, heir, Alliance.Leader);
        News.Log(alliance, 8, leader, heir);
        News.WriteIfAway(heir, "alliance_yours", alliance);
        News.WriteIfAway(leader, "alliance_led", alliance, heir.Name);
        Group<ImpeachActions>().CallOff(alliance);
        Group<MergerActions>().Renew(alliance);
    }

    void GivePost(Alliance alliance, Player member, int post)
    {
        if (post == Alliance.Deputy && alliance.PostOf(member.Id) != post)
            GiveUpOldestPost(alliance);
        alliance.Members.SetInt(member.Id + ".status", post);
        if (post != Alliance.Deputy)
            alliance.Members.GetSubJsonTree(member.Id)!.Remove("title");
        News.Renew(Server.Players.Take(member));
        News.Push(alliance, MemberNews.Changed, member);
        News.TellOfApplicants(alliance);
    }

    /// <summary>A new deputy takes the post that was kept longest for somebody, when all are taken and their leader may give it up.</summary>
    void GiveUpOldestPost(Alliance alliance)
    {
        var members = alliance.Members;
        var most = Server.Tables["union"].GetInt($"member.{Alliance.Deputy}");
        var deputies = members.GetKeys().FindAll(id => members.GetInt(id + ".status") == Alliance.Deputy);
        if (deputies.Count >= most
            && deputies.Where(id => !alliance.Has(id)).MinBy(id => members.GetInt64(id + ".remain_time")) is { } gone
            && Alliances.MayEnd(alliance, Neighbours.Get(alliance.LeaderId), alliance.Since(gone)))
            GiveUpPost(alliance, gone);
    }

    /// <summary>An alliance keeps a post no longer for somebody who has left. He knows it only by a letter.</summary>
    void GiveUpPost(Alliance alliance, string absent)
    {
        alliance.Members.Remove(absent);
        News.Write(Server.Players.Take(absent), "alliance_post_gone", alliance);
    }

    /// <summary>A member over whom the player may decide: officers decide over those below them, never over themselves.</summary>
    Player Below(Alliance alliance, Player player, string key)
    {
        var (member, post) = (Alliances.ByKey(key), alliance.PostOf(player.Id));
        return post >= Alliance.Deputy && post > alliance.Members.GetInt(member.Id + ".status") ? member : throw new Refusal(NotHim);
    }

    /// <summary>Those who still want to come.</summary>
    List<Player> Applicants(Alliance alliance, JsonTree request)
    {
        var named = request.Ids("fid_arr").ConvertAll(Alliances.ByKey);
        // Once a move to another kingdom didn't end what a lord had applied for.
        named.FindAll(player => MoveActions.HomeOf(player) != alliance.State.GetInt("s_id"))
            .ForEach(player => alliance.Applicants.Remove(player.Id));
        return named.FindAll(player => alliance.Applicants.ContainsKey(player.Id));
    }
}
