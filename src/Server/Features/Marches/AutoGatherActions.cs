namespace Crownmere.Server;

/// <summary>Armies that go to the nearest fields by themselves, again and again, for as long as their lord has bought.</summary>
[Answers("AutoCollectAction")]
public sealed class AutoGatherActions(GameServer server) : ActionGroup(server)
{
    const string Order = "auto_gather", Status = "autocollect", Grades = "autocollect_list";

    const int Idle = 0, Running = 1, Paused = 2;

    const int ItemType = 429;

    /// <summary>How far they look for a field, and how long they rest when there was none.</summary>
    const int Reach = 30, Rest = 10 * 60;

    MarchActions Marches => Group<MarchActions>();

    JsonTree Rules => Server.Tables["tolvar_rule"];

    public override void Prepare(Player player)
    {
        player.Default("ac_unlock", 1);
        player.Default(Status, Idle);
    }

    public override void Settle(Player player)
    {
        if (player.State.GetInt(Status) == Running && player.Notes.GetInt64(Order + ".end") <= Now)
            player.State.SetInt(Status, Idle);
    }

    public JsonTree? view(Player player, JsonTree request) => Describe(player);

    /// <summary>Buys time with an item. The armies leave at once, unless they rest.</summary>
    public JsonTree? useItem(Player player, JsonTree request)
    {
        var item = request.Id("itemId");
        var row = Server.Tables.Row("item", item);
        if (row.GetInt("type") != ItemType)
            throw new Refusal(Refusal.BadRequest);
        var spent = Prices.TakeOrBuy(player, item, 1);
        var left = Left(player) + row.GetInt64("item_time");
        player.Notes.SetInt64(Order + ".total", left);
        Change(player, player.State.GetInt(Status) == Paused ? Paused : Running, left);
        return Describe(player, JsonTree.Create("syncItem", new List<JsonTree> { spent }, "money", player.Money));
    }

    public JsonTree? start(Player player, JsonTree request) => Switch(player, Paused, Running);

    public JsonTree? stop(Player player, JsonTree request) => Switch(player, Running, Paused);

    /// <summary>Says what an army shall gather.</summary>
    public JsonTree? setMarch(Player player, JsonTree request)
    {
        var (army, good) = (request.Number("id", 1, Rules.GetInt("ac_troops")), request.Number("res_id", (int)ResType.R, (int)ResType.G));
        if (March(player, army) is not null)
            throw new Refusal("haveMoved");
        player.Notes.SetInt($"{Order}.goods.{army}", good);
        return Describe(player);
    }

    public JsonTree? setSoldiersGrade(Player player, JsonTree request)
    {
        player.State[Grades] = request.Counts("form_json");
        return Describe(player);
    }

    /// <summary>Lets those leave who are at home, and looks again when the next one may be back.</summary>
    internal void SendOut(JsonTree about)
    {
        var player = Server.Players.Take(about.GetString("uid"));
        player.Notes.Remove(Order + ".entry");
        if (player.State.GetInt(Status) != Running)
            return;
        var idle = Enumerable.Range(1, Rules.GetInt("ac_troops")).Where(army => March(player, army) is null).ToList();
        for (; idle.Count > 0 && Marches.HasFree(player) && Send(player, idle[0], idle.Count) is { } march; idle.RemoveAt(0))
            player.Notes.SetString($"{Order}.marches.{idle[0]}", march.Id);
        var next = Marches.Of(player).Select(march => march.End + 1 - Now).DefaultIfEmpty(Rest).Min();
        Plan(player, Math.Clamp(next, 1, Rest));
    }

    /// <summary>Sends an army to the nearest field of its good that nobody has yet.</summary>
    /// <param name="player">Whose army it is.</param>
    /// <param name="army">Its number.</param>
    /// <param name="share">So many armies share the soldiers at home.</param>
    March? Send(Player player, int army, int share)
    {
        var ((k, x, y), good) = (Castles.Place(player), Good(player, army));
        var taken = Marches.Of(player).Select(static march => march.Target).ToList();
        var field = Group<Kingdoms>().In(new(k, x, y, Reach, 2 * Reach))
            .Where(cell => cell.Tp == (int)MAP_TP.RES && cell.Uid == "" && cell.Info.Id == $"{good}" && !taken.Contains((cell.X, cell.Y)))
            .OrderBy(cell => MarchRules.Distance((x, y), (cell.X, cell.Y))).FirstOrDefault(cell => Group<Wonders>().Way(k, (x, y), (cell.X, cell.Y)) is not null);
        var grades = player.State.GetSubJsonTree(Grades) is { Count: > 0 } chosen ? chosen : Rules.GetSubJsonTree("ac_soldiers_grade")!;
        var allowed = grades.GetKeys().ConvertAll(key => grades.GetInt(key));
        var kinds = player.State.GetSubJsonTreeList("soldier_list")
            .FindAll(kind => allowed.Contains(Server.Tables["soldier"].GetInt(kind.GetString("soldier_id") + ".grade")));
        var home = kinds.Sum(static kind => kind.GetInt64("curnum"));
        return field is null || home < Rules.GetInt64("ac_soldiers") ? null
            : Marches.Send(player, MARCH_TP.MARCH_TP_COLLECT, (k, field.X, field.Y), Marches.Muster(player, (home + share - 1) / share, kinds), [], false);
    }

    JsonTree? Switch(Player player, int from, int to)
    {
        if (player.State.GetInt(Status) == from)
            Change(player, to, Left(player));
        return Describe(player);
    }

    void Change(Player player, int status, long left)
    {
        player.State.SetInt(Status, status);
        player.Notes.SetInt64(Order + ".left", left);
        player.Notes.SetInt64(Order + ".end", Now + left);
        if (status == Running)
            Plan(player, 0);
    }

    void Plan(Player player, long seconds)
    {
        if (player.Notes.GetString(Order + ".entry") is { Length: > 0 } entry)
            Server.Agenda.Cancel(entry);
        player.Notes.SetString(Order + ".entry", Server.Agenda.Add(Now + seconds, SendOut, JsonTree.Create("uid", player.Id)));
    }

    long Left(Player player) => player.State.GetInt(Status) switch
    {
        Running => player.Notes.GetInt64(Order + ".end") - Now,
        Paused => player.Notes.GetInt64(Order + ".left"),
        _ => 0,
    };

    March? March(Player player, int army) => Marches.Find(player.Notes.GetString($"{Order}.marches.{army}"));

    /// <summary>Until its lord says something else, each army gathers another good.</summary>
    int Good(Player player, int army) => player.Notes.GetInt($"{Order}.goods.{army}", (int)ResType.R + (army - 1) % 5);

    JsonTree Describe(Player player, JsonTree? more = null)
    {
        var (answer, armies) = (more ?? new(), new JsonTree());
        for (var army = 1; army <= Rules.GetInt("ac_troops"); army++)
            armies[$"{army}"] = JsonTree.Create("march_id", March(player, army)?.Id ?? "", "res_id", Good(player, army));
        answer.Merge(JsonTree.Create("info", JsonTree.Create("status", player.State.GetInt(Status), "totalTime", player.Notes.GetInt64(Order + ".total"), "leftTime", Left(player)),
            "data", armies, "list", player.State.GetSubJsonTree(Grades) ?? new()));
        return answer;
    }
}
