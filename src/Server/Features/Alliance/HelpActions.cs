namespace Crownmere.Server;

/// <summary>Members of an alliance shorten each other's builds, research and cures.</summary>
[Answers("GroupAction")]
public sealed class HelpActions(GameServer server) : ActionGroup(server), ISharedByAllies
{
    const string AllIsDone = "msg_clan_help_done", IsDone = "msg_clan_help_1";

    /// <summary>The coins for each who helps, and how many members make the statue in the camp grow by a level.</summary>
    const int Coins = 1000, MembersForLevel = 10;

    /// <summary>The work that a lord of the server asks help for takes so long.</summary>
    internal const int TheirWork = 2 * Span.Hour;

    /// <summary>What a player who has left his allies had asked them for.</summary>
    const string Taken = "pleas";

    /// <summary>The kinds of work by the numbers that requests for help have.</summary>
    static readonly Dictionary<int, WorkKind> s_work = new() { [1] = WorkKind.Build, [2] = WorkKind.Research, [4] = WorkKind.Cure };

    /// <summary>What one helper takes off of the time that is left.</summary>
    double HelpShare => Server.Tables["building"].GetDouble("B18.1.effect.help_radio"); // sic

    /// <summary>As soon as work is over for which a player has asked help, his allies hear of it, however he has ended it.</summary>
    public override void Adjust(Player player)
    {
        if (!player.HasAccount || Alliances.Of(player) is not { } alliance
            || alliance.Pleas.GetSubJsonTreeList(player.Id) is not { Count: > 0 } pleas)
            return;
        var open = Open(alliance, player.Id);
        open.ForEach(plea => Server.Standing.IsAhead(WorkOf(player, plea.GetString("idu"), plea.GetInt("type"))!.End));
        if (open.Count < pleas.Count)
            Server.Agenda.Add(Now, Finish, JsonTree.Create("gid", alliance.Id));
    }

    public JsonTree? askGroupHelp(Player player, JsonTree request)
    {
        var idu = request.Id("build_idu");
        var type = request.Number("type");
        var alliance = Alliances.TakeOf(player);
        var work = WorkOf(player, idu, type) ?? throw new Refusal(Refusal.BadRequest);
        var pleas = Open(alliance, player.Id);
        if (!pleas.Exists(plea => IsFor(plea, idu, type)))
        {
            var building = CityOf(player).Building(idu);
            var embassy = CityOf(player).Buildings.Values.OfType<JsonTree>()
                .FirstOrDefault(static one => one.GetString("build_id") == EnumBuildName.Embassy);
            var most = Math.Max(Server.Tables["building"].GetInt($"B18.{embassy?.GetInt("build_lv")}.effect.can_help_num"),
                Statue(alliance).GetInt("help_num"));
            pleas.Add(JsonTree.Create("type", type, "idu", idu, "start_time", Now, "end_time", work.End, "current", 0, "max", most,
                "build_id", building.GetString("build_id"), "lv", building.GetInt("build_lv"),
                "tech_id", building.GetString("tech_id"), "tech_lv", building.GetInt("tech_lv"), "helpers", new List<string>()));
            // The button doesn't come back.
            Note(player, idu, work)["help"] = 1;
            Group<AllianceLife>().CallHelpers(player, idu, type);
        }
        alliance.Pleas.SetSubJsonTreeList(player.Id, pleas);
        player.State.SetSubJsonTree("group.help_list", Pleas(alliance, player));
        TellOfPleas(alliance);
        return JsonTree.Create("help_list", JsonTree.Create(player.Key, pleas.ConvertAll(plea => Show(plea, player))));
    }

    public JsonTree checkGroupHelp(Player player, JsonTree request) =>
        Alliances.Of(player) is { } alliance && Pleas(alliance, player) is { Count: > 0 } pleas
            ? JsonTree.Create("help_list", pleas) : new();

    public JsonTree? helpOne(Player player, JsonTree request)
    {
        var (alliance, friend) = (Alliances.TakeOf(player), Alliances.ByKey(request.Id("fid")));
        if (friend.Id == player.Id)
            throw new Refusal(Refusal.BadRequest);
        // Whoever has left his allies takes his pleas along.
        var plea = Open(alliance, friend.Id).Find(plea => IsFor(plea, request.Id("build_idu"), request.Number("type")));
        if (plea is null || !Needs(plea, player.Id))
            throw new Refusal(IsDone);
        Help(alliance, friend, plea, player);
        return Thank(alliance, player, 1);
    }

    public JsonTree? helpAll(Player player, JsonTree request)
    {
        var (alliance, helped) = (Alliances.TakeOf(player), 0);
        foreach (var friend in alliance.People.FindAll(id => id != player.Id).ConvertAll(Neighbours.Get))
            foreach (var plea in Open(alliance, friend.Id).FindAll(plea => Needs(plea, player.Id)))
            {
                Help(alliance, friend, plea, player);
                helped++;
            }
        return helped > 0 ? Thank(alliance, player, helped) : throw new Refusal(AllIsDone);
    }

    [Command("[name]: a member helps with all that everyone has asked for")]
    public void help(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            if (Alliances.Of(player) is { } alliance)
                foreach (var plea in Open(Alliances.Take(alliance.Id), player.Id))
                    Shorten(player, plea, arguments.Length > 0 ? arguments : "Wanderer");
    }

    /// <summary>Nobody can ask twice for the same work, so his next allies hear of it from here.</summary>
    void ISharedByAllies.Part(Player player, Alliance alliance) =>
        player.Notes.SetSubJsonTreeList(Taken, Open(alliance, player.Id));

    void ISharedByAllies.GoOver(Player player, Alliance from, Alliance to) => Bring(to, player);

    /// <summary>Asks a player's new allies for what he had asked others for. Whoever has helped already doesn't do so twice.</summary>
    internal void Bring(Alliance alliance, Player player)
    {
        if (player.Notes.GetSubJsonTreeList(Taken) is not { Count: > 0 } pleas)
            return;
        player.Notes.Remove(Taken);
        alliance.Pleas.SetSubJsonTreeList(player.Id, pleas);
        foreach (var plea in Open(alliance, player.Id))
            Group<AllianceLife>().CallHelpers(player, plea.GetString("idu"), plea.GetInt("type"));
        TellOfPleas(alliance);
    }

    /// <summary>Lets a lord of the server who has just come help the players too; all others may have done so before.</summary>
    internal void Ask(Alliance alliance, Player lord)
    {
        foreach (var player in Alliances.Members(alliance).FindAll(static member => member.HasAccount))
            foreach (var plea in Open(alliance, player.Id).FindAll(plea => Needs(plea, lord.Id)))
                Group<AllianceLife>().CallHelpers(player, plea.GetString("idu"), plea.GetInt("type"));
    }

    /// <summary>
    /// What the members need help with now, by their keys, as a client shows it: the reader's own pleas, and where he can help.
    /// </summary>
    internal JsonTree Pleas(Alliance alliance, Player reader)
    {
        var all = new JsonTree();
        foreach (var member in alliance.Pleas.GetKeys().FindAll(alliance.Has).ConvertAll(Neighbours.Get))
            if (Open(alliance, member.Id).FindAll(plea => member.Id == reader.Id || Needs(plea, reader.Id)) is { Count: > 0 } pleas)
                all[member.Key] = pleas.ConvertAll(plea => Show(plea, member));
        return all;
    }

    /// <summary>How many pleas a player can still help with.</summary>
    internal int CountFor(Alliance alliance, Player player) =>
        alliance.Pleas.GetKeys().Where(id => id != player.Id).Sum(id => Open(alliance, id).Count(plea => Needs(plea, player.Id)));

    /// <summary>Lets a lord of the server help with a plea; false when it needs no more or nobody is left.</summary>
    internal bool HelpBySomebody(Alliance alliance, Player player, string idu, int type)
    {
        var plea = Open(alliance, player.Id).Find(plea => IsFor(plea, idu, type));
        var helpers = alliance.People.FindAll(id => Neighbours.IsActive(id) && plea is not null && Needs(plea, id));
        if (plea is null || helpers.Count == 0)
            return false;
        Help(alliance, player, plea, Neighbours.Get(Server.Chance.Pick(helpers)));
        return helpers.Count > 1;
    }

    internal bool IsPleading(Alliance alliance, string id) => Open(alliance, id).Count > 0;

    /// <summary>Lets a lord of the server ask for help with a building.</summary>
    /// <param name="ago">So many seconds ago.</param>
    internal void Plead(Alliance alliance, Player lord, long ago = 0)
    {
        var city = CityOf(lord);
        var building = city.Building(Server.Chance.Pick(city.Buildings.GetKeys().FindAll(idu => city.Row(idu)?.GetInt("upgrade") > 0)));
        alliance.Pleas.SetSubJsonTreeList(lord.Id, [JsonTree.Create(
            "type", 1, "idu", building["build_idu"], "start_time", Now - ago, "end_time", Now - ago + TheirWork, "current", 0,
            "max", alliance.People.Count,
            "build_id", building["build_id"], "lv", building.GetInt("build_lv") + 1, "helpers", new List<string>())]);
        Server.Agenda.Add(Now - ago + TheirWork, Finish, JsonTree.Create("gid", alliance.Id));
        TellOfPleas(alliance);
    }

    /// <summary>What an ally asked help for is done, and nobody needs to look at it any more.</summary>
    internal void Finish(JsonTree about)
    {
        if (Alliances.Find(about.GetString("gid")) is not { } known)
            return;
        var alliance = Alliances.Take(known.Id);
        foreach (var id in alliance.Pleas.GetKeys())
            if (alliance.Has(id) && Open(alliance, id) is { Count: > 0 } open)
                alliance.Pleas.SetSubJsonTreeList(id, open);
            else
                alliance.Pleas.Remove(id);
        TellOfPleas(alliance);
    }

    void Help(Alliance alliance, Player friend, JsonTree plea, Player helper)
    {
        plea.SetStringList("helpers", [.. plea.GetStringList("helpers"), helper.Id]);
        plea.AddInt("current", 1);
        if (!Neighbours.Has(friend.Id))
            Shorten(Server.Players.Take(friend), plea, helper.Name);
        TellOfPleas(alliance);
    }

    JsonTree Thank(Alliance alliance, Player player, int count)
    {
        Group<AllianceCoins>().Reward(player, count * Coins);
        Report(player, Deed.HelpAlly, count: count);
        player.State.SetSubJsonTree("group.help_list", Pleas(alliance, player));
        return JsonTree.Create("help_num", count, "group_gold", player.State.GetInt64("group.group_gold"),
            "group_gold_cur", player.State.GetInt64("group.group_gold_cur"),
                "tipNum", Group<MembershipActions>().Waiting(alliance, player));
    }

    /// <summary>What an alliance's statue gives at least: "help_num" helpers, who take off "time_reduce" seconds each.</summary>
    JsonTree Statue(Alliance alliance)
    {
        var levels = Server.Tables["union_goddess"];
        return levels.GetTree($"{Math.Min(levels.Count, 1 + alliance.People.Count / MembersForLevel)}");
    }

    /// <summary>Shortens what a plea is for and tells the player who did it.</summary>
    void Shorten(Player player, JsonTree plea, string helper)
    {
        if (WorkOf(player, plea.GetString("idu"), plea.GetInt("type")) is not { } work)
            return;
        var least = Alliances.Of(player) is { } alliance ? Statue(alliance).GetInt64("time_reduce") : 0;
        var end = Math.Max(Now, work.End - Math.Max(least, (long)((work.End - Now) * HelpShare)));
        work.SetEnd(end);
        plea["end_time"] = end;

        var building = CityOf(player).Building(plea.GetString("idu"));
        var news = JsonTree.Create("type", plea["type"], "idu", plea["idu"], "end_time", end, "name", helper,
            "b_id", building["build_id"], "b_lv", building["build_lv"], "t_id", plea["tech_id"], "t_lv", plea["tech_lv"]);
        player.Push(ZemMsgNo.ACK_SYS_NOTICE_HELP, JsonTree.Create("msg", JsonTree.Create("info", news).ToString()));
    }

    /// <summary>Shows each member how many others he can help.</summary>
    internal void TellOfPleas(Alliance alliance)
    {
        foreach (var member in Alliances.Present(alliance))
            member.Tell((MAIL_RED_TYPE.UNION_HELP, CountFor(alliance, member)));
    }

    /// <summary>A member's pleas for work that still runs.</summary>
    List<JsonTree> Open(Alliance alliance, string id) => alliance.Pleas.GetSubJsonTreeList(id).FindAll(plea =>
        plea.GetInt64("end_time") > Now && (Neighbours.Has(id) || IsMeant(Server.Players.Find(id)!, plea)));

    /// <summary>The next work in the same building needs a plea of its own.</summary>
    bool IsMeant(Player player, JsonTree plea)
    {
        var idu = plea.GetString("idu");
        return WorkOf(player, idu, plea.GetInt("type")) is { } work && Note(player, idu, work).GetInt("help") == 1;
    }

    /// <summary>What remembers that help was asked for: the queue of a build, and the building of other work.</summary>
    JsonTree Note(Player player, string idu, Work work) =>
        work.Kind == WorkKind.Build ? CityOf(player).QueueOf(idu)! : CityOf(player).Building(idu);

    static bool Needs(JsonTree plea, string helper) => plea.GetInt("current") < plea.GetInt("max")
        && !plea.GetStringList("helpers").Contains(helper);

    JsonTree Show(JsonTree plea, Player of)
    {
        var shown = plea.Clone();
        shown.Remove("helpers");
        // Items may have shortened the work since.
        if (WorkOf(of, plea.GetString("idu"), plea.GetInt("type")) is { } work)
            shown["end_time"] = work.End;
        shown.Merge(JsonTree.Create("name", of.Name, "head", of.State.GetString("lord.head"), "uid", of.Id,
            "p_head", of.State.GetInt("lord.p_head"),
            "headBox", of.State.GetString("lord.headBox"), "lordShow", of.State.GetString("lord.lordShow")));
        return shown;
    }

    static bool IsFor(JsonTree plea, string idu, int type) => plea.GetString("idu") == idu && plea.GetInt("type") == type;

    Work? WorkOf(Player player, string idu, int type) => s_work.TryGetValue(type, out var kind) && CityOf(player).Buildings.ContainsKey(idu)
        ? CityOf(player).WorkIn(idu).FirstOrDefault(work => work.Kind == kind)
        : null;
}
