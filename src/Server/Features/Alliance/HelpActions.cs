namespace Crownmere.Server;

/// <summary>Members of an alliance shorten each other's builds, research and cures.</summary>
[Answers("GroupAction")]
public sealed class HelpActions(GameServer server) : ActionGroup(server)
{
    const string NoAlliance = "msg_code_1";

    /// <summary>What one helper takes off: a share of what is left, and never less than a minute.</summary>
    const double HelpShare = 0.02;
    const int LeastHelp = 60;

    /// <summary>The kinds of work by the numbers that requests for help have.</summary>
    static readonly Dictionary<int, WorkKind> s_work = new() { [1] = WorkKind.Build, [2] = WorkKind.Research, [4] = WorkKind.Cure };

    public JsonTree? askGroupHelp(Player player, JsonTree request)
    {
        var (idu, type) = (request.Id("build_idu"), request.Number("type"));
        if (player.State.GetString("group.gid").Length == 0)
            throw new Refusal(NoAlliance);
        var work = WorkOf(player, idu, type) ?? throw new Refusal(Refusal.BadRequest);
        var pleas = Pleas(player).FindAll(plea => WorkOf(player, plea) is not null);
        if (!pleas.Exists(plea => IsFor(plea, idu, type)))
        {
            var building = CityOf(player).Building(idu);
            pleas.Add(JsonTree.Create("type", type, "idu", idu, "start_time", Now, "end_time", work.End,
                "tech_id", building.GetString("tech_id"), "tech_lv", building.GetInt("tech_lv")));
            // The button doesn't come back.
            (CityOf(player).QueueOf(idu) is { } queue && work.Kind == WorkKind.Build ? queue : building)["help"] = 1;
        }
        player.State.SetSubJsonTreeList(ListOf(player), pleas);
        return JsonTree.Create("help_list", JsonTree.Create(player.Key, pleas));
    }

    public JsonTree checkGroupHelp(Player player, JsonTree request)
    {
        var pleas = Pleas(player).FindAll(plea => WorkOf(player, plea) is not null);
        return pleas.Count > 0 ? JsonTree.Create("help_list", JsonTree.Create(player.Key, pleas)) : new();
    }

    [Command("[name]: a member helps with all that everyone has asked for")]
    public string help(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            foreach (var plea in Pleas(player))
                Help(player, plea, arguments.Length > 0 ? arguments : "Wanderer");
        return "";
    }

    /// <summary>Shortens what a plea is for and tells the player who did it.</summary>
    internal void Help(Player player, JsonTree plea, string helper)
    {
        if (WorkOf(player, plea) is not { } work)
            return;
        var end = Math.Max(Now, work.End - Math.Max(LeastHelp, (long)((work.End - Now) * HelpShare)));
        work.SetEnd(end);
        plea["end_time"] = end;

        var building = CityOf(player).Building(plea.GetString("idu"));
        var news = JsonTree.Create("type", plea["type"], "idu", plea["idu"], "end_time", end, "name", helper,
            "b_id", building["build_id"], "b_lv", building["build_lv"], "t_id", plea["tech_id"], "t_lv", plea["tech_lv"]);
        player.Push(ZemMsgNo.ACK_SYS_NOTICE_HELP, JsonTree.Create("msg", JsonTree.Create("info", news).ToString()));
    }

    static string ListOf(Player player) => $"group.help_list.{player.Key}";

    static List<JsonTree> Pleas(Player player) => player.State.GetSubJsonTreeList(ListOf(player));

    static bool IsFor(JsonTree plea, string idu, int type) => plea.GetString("idu") == idu && plea.GetInt("type") == type;

    Work? WorkOf(Player player, JsonTree plea) => WorkOf(player, plea.GetString("idu"), plea.GetInt("type"));

    Work? WorkOf(Player player, string idu, int type) => s_work.TryGetValue(type, out var kind) && CityOf(player).Buildings.ContainsKey(idu)
        ? CityOf(player).WorkIn(idu).FirstOrDefault(work => work.Kind == kind)
        : null;
}
