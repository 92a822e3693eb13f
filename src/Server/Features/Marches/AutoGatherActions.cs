namespace Crownmere.Server;

/// <summary>Armies that go to the nearest fields by themselves, again and again, for as long as their lord has bought.</summary>
[Answers("AutoCollectAction")]
public sealed class AutoGatherActions(GameServer server) : ActionGroup(server)
{
    const string Order = "auto_gather", Teams = Order + ".teams", Status = "autocollect", Grades = "autocollect_list";

    /// <summary>The armies rest only until their lord has left the mines.</summary>
    const string Waits = Order + ".waits";

    const int ItemType = 429;

    /// <summary>How far they look for a field, and how long they rest when there was none.</summary>
    const int Reach = 30, Rest = 10 * Span.Minute;

    public override void Prepare(Player player)
    {
        player.Default("ac_unlock", 1);
        player.Default(Status, GatherRules.Idle);
    }

    public override void Settle(Player player)
    {
        if (player.State.GetInt(Status) == GatherRules.Running && player.Notes.GetInt64(Order + ".end") <= Now)
            player.State.SetInt(Status, GatherRules.Idle);
        if (!player.Notes.GetBool(Waits) || IsInMines(player))
            return;
        player.Notes.Remove(Waits);
        Switch(player, GatherRules.Paused, GatherRules.Running);
    }

    public override void Resume()
    {
        foreach (var player in Server.Players.All.Where(player => player.State.GetInt(Status) == GatherRules.Running
            && !Server.Agenda.Has(player.Notes.GetString(Order + ".entry"))).ToList())
            Plan(Server.Players.Take(player), 0);
    }

    public JsonTree? view(Player player, JsonTree request) => Describe(player);

    /// <summary>Buys time with an item. The armies leave at once, unless they rest.</summary>
    public JsonTree? useItem(Player player, JsonTree request)
    {
        var item = request.Id("itemId");
        var row = Server.Tables.Row("item", item);
        if (row.GetInt("type") != ItemType)
            throw new Refusal(Refusal.BadRequest);
        CheckLand(player);
        Prices.TakeOrBuy(player, item, 1);
        var left = Left(player) + row.GetInt64("item_time");
        player.Notes.SetInt64(Order + ".total", left);
        Change(player, player.State.GetInt(Status) == GatherRules.Paused ? GatherRules.Paused : GatherRules.Running, left);
        return Describe(player);
    }

    public JsonTree? start(Player player, JsonTree request)
    {
        CheckLand(player);
        return Switch(player, GatherRules.Paused, GatherRules.Running);
    }

    public JsonTree? stop(Player player, JsonTree request) => Switch(player, GatherRules.Running, GatherRules.Paused);

    /// <summary>Says what an army shall gather, and perhaps who goes. Otherwise those go who are at home.</summary>
    public JsonTree? setMarch(Player player, JsonTree request)
    {
        var (army, good) = (request.Number("id", 1, Rules.GetInt("ac_troops")), request.Number("res_id", (int)ResType.R, (int)ResType.G));
        if (March(player, army) is not null)
            throw new Refusal("haveMoved");
        player.Notes.SetInt($"{Order}.goods.{army}", good);
        if (request.Tree("formation") is { Count: > 0 } formation)
            player.Notes.SetSubJsonTree($"{Teams}.{army}", Choose(player, army, formation));
        return Describe(player);
    }

    /// <summary>From now on anybody goes who is at home.</summary>
    public JsonTree? clean(Player player, JsonTree request)
    {
        player.Notes.Remove(Teams);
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
        if (player.State.GetInt(Status) != GatherRules.Running)
            return;
        // His time waits for him until he comes back from there. Then they go on.
        if (IsInMines(player))
        {
            Change(player, GatherRules.Paused, Left(player));
            player.Notes.SetBool(Waits, true);
            return;
        }
        var idle = Enumerable.Range(1, Math.Min(Marches.Limit(player), Rules.GetInt("ac_troops")))
            .Where(army => March(player, army) is null)
            .ToLookup(army => Team(player, army) is not null);
        // Those who were chosen go first, or others would take their soldiers along.
        foreach (var army in idle[true])
            Send(player, army, Chosen(player, Team(player, army)!), Team(player, army)!);
        foreach (var (place, army) in idle[false].Index())
            Send(player, army, Anybody(player, idle[false].Count() - place), JsonTree.Empty);
        var next = Marches.Of(player).Select(march => march.End + 1 - Now).DefaultIfEmpty(Rest).Min();
        Plan(player, Math.Clamp(next, 1, Rest));
    }

    /// <summary>The land of the mine war has no fields, and time that was bought there would bring nothing.</summary>
    void CheckLand(Player player)
    {
        if (IsInMines(player))
            throw new Refusal("wold_diggings_caozuo2");
    }

    bool IsInMines(Player player) => Kingdoms.Plan(Castles.Place(player).K) == LandPlan.MineWar;

    /// <summary>Sends an army to the nearest field of its good that nobody has yet.</summary>
    /// <param name="player">Whose army it is.</param>
    /// <param name="army">Its number.</param>
    /// <param name="soldiers">Who goes. Too few of them stay at home.</param>
    /// <param name="team">Who leads them, and with what talents and outfit.</param>
    void Send(Player player, int army, JsonTree soldiers, JsonTree team)
    {
        if (!Marches.HasFree(player) || Sum(soldiers) < Least)
            return;
        var ((k, x, y), good) = (Castles.Place(player), Good(player, army));
        var taken = Marches.Of(player).Select(static march => march.Target).ToList();
        var field = Kingdoms.In(new(k, x, y, Reach, 2 * Reach))
            .Where(cell => cell.Tp == (int)MAP_TP.RES && cell.Uid == "" && cell.Info.Id == $"{good}" && !taken.Contains((cell.X, cell.Y)))
            .OrderBy(cell => MarchRules.Distance((x, y), (cell.X, cell.Y)))
            .FirstOrDefault(cell => Wonders.Way(player, (cell.X, cell.Y)) is not null);
        if (field is null)
            return;
        var heroes = Leaders(player, team);
        if (team.IsEmpty())
            soldiers = Enough(player, soldiers, Math.Max(1, field.Info.Num) * GatherRules.Weight(Server.Tables, $"{(ResType)good}"));
        var march = Marches.Send(player, MARCH_TP.MARCH_TP_COLLECT, (k, field.X, field.Y), soldiers, heroes,
            heroes.Contains(player.State.GetString("lord.head")), order: JsonTree.Create("formation", team));
        player.Notes.SetString($"{Order}.marches.{army}", march.Id);
    }

    /// <summary>As many of some soldiers as carry all that there is.</summary>
    JsonTree Enough(Player player, JsonTree soldiers, double weight)
    {
        var enough = new JsonTree();
        foreach (var id in soldiers.GetKeys().TakeWhile(_ => weight > 0))
        {
            var each = Server.Tables["soldier"].GetInt(id + ".weight") * (1 + player.Buff(MarchActions.Weight, Now));
            enough[id] = Math.Min(soldiers.GetInt64(id), (long)Math.Ceiling(weight / each));
            weight -= enough.GetInt64(id) * each;
        }
        return enough;
    }

    /// <summary>A share of the soldiers at home whom their lord lets go, the plainest first.</summary>
    JsonTree Anybody(Player player, int armies)
    {
        var grades = player.State.GetSubJsonTree(Grades) is { Count: > 0 } chosen ? chosen : Rules.GetSubJsonTree("ac_soldiers_grade")!;
        var allowed = grades.GetKeys().ConvertAll(key => grades.GetInt(key));
        var kinds = player.State.GetSubJsonTreeList("soldier_list").FindAll(kind => allowed.Contains(GradeOf(kind)))
            .OrderBy(GradeOf).ToList();
        var home = kinds.Sum(static kind => kind.GetInt64("curnum"));
        return home < Least ? new() : Marches.Muster(new(player), (home + armies - 1) / armies, kinds);

        int GradeOf(JsonTree kind) => Server.Tables["soldier"].GetInt(kind.GetString("soldier_id") + ".grade");
    }

    /// <summary>The soldiers of a team, if all of them and their heroes are at home who can still march.</summary>
    JsonTree Chosen(Player player, JsonTree team)
    {
        var (chosen, heroes) = (team.GetSubJsonTree("soldier")!, Leaders(player, team));
        var others = Enumerable.Range(1, Rules.GetInt("ac_troops")).Where(army => Team(player, army) is not null)
            .Select(army => March(player, army)).OfType<March>().ToList();
        var soldiers = chosen.GetKeys().ConvertAll(id => JsonTree.Create("soldier_id", id, "curnum",
            GatherRules.Awaited(player.State.GetSubJsonTree("soldier_list." + id), chosen.GetInt(id),
                others.Sum(march => march.Soldiers.GetInt(id) + march.Wounded.GetInt(id)))));
        var areAllHome = heroes.TrueForAll(id => player.State.GetSubJsonTree($"{HeroActions.Roster}.{id}") is { } hero
            && hero.GetInt("march") == 0) && soldiers.TrueForAll(kind =>
            player.State.GetInt($"soldier_list.{kind.GetString("soldier_id")}.curnum") >= kind.GetInt("curnum"));
        return !areAllHome ? new() : Marches.Muster(ArmyGains.Choose(Server, player, team), long.MaxValue, soldiers, heroes);
    }

    /// <summary>The heroes of a team. They don't wait for a lord who is caught, dead or hidden: nobody knows when he comes.</summary>
    static List<string> Leaders(Player player, JsonTree team) => team.GetStringList("hero")
        .FindAll(id => id != player.State.GetString("lord.head") || !MarchActions.IsLordAbsent(player));

    /// <summary>Reads whom a lord has chosen. A hero can lead one of his armies only.</summary>
    JsonTree Choose(Player player, int army, JsonTree formation)
    {
        var soldiers = MarchActions.Counts(formation, "soldier");
        var heroes = MarchActions.Counts(formation, "hero").GetKeys();
        var others = Enumerable.Range(1, Rules.GetInt("ac_troops")).Where(other => other != army)
            .SelectMany(other => Team(player, other)?.GetStringList("hero") ?? []).ToList();
        if (heroes.Exists(id => others.Contains(id) || !player.State.HaveOwnValue($"{HeroActions.Roster}.{id}"))
            || heroes.Count > CityOf(player).Row(City.Castle)!.GetInt("effect.hero_limit")
            || soldiers.GetKeys().Exists(id => Server.Tables.Row("soldier", id).Count == 0) || Sum(soldiers) < Least)
            throw new Refusal(Refusal.BadRequest);
        // Refuses talents and outfits that he doesn't have.
        ArmyGains.Choose(Server, player, formation);
        return JsonTree.Create("hero", heroes, "soldier", soldiers,
            "geniusPageId", formation.Number("geniusPageId"), "equipPageId", formation.Number("equipPageId"));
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
        if (status == GatherRules.Running)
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
        GatherRules.Running => player.Notes.GetInt64(Order + ".end") - Now,
        GatherRules.Paused => player.Notes.GetInt64(Order + ".left"),
        _ => 0,
    };

    long Least => Rules.GetInt64("ac_soldiers");

    static long Sum(JsonTree soldiers) => soldiers.GetKeys().Sum(id => soldiers.GetInt64(id));

    /// <summary>Whom the lord has chosen for an army; null when anybody may go.</summary>
    JsonTree? Team(Player player, int army) => player.Notes.GetSubJsonTree($"{Teams}.{army}");

    March? March(Player player, int army) => Marches.Find(player.Notes.GetString($"{Order}.marches.{army}"));

    /// <summary>Until its lord says something else, each army gathers another good.</summary>
    int Good(Player player, int army) => player.Notes.GetInt($"{Order}.goods.{army}", (int)ResType.R + (army - 1) % 5);

    JsonTree Describe(Player player)
    {
        var (answer, armies) = (new JsonTree(), new JsonTree());
        for (var army = 1; army <= Rules.GetInt("ac_troops"); army++)
        {
            var march = March(player, army)?.Id ?? "";
            var team = Team(player, army)?.Clone() ?? new();
            var heroes = new JsonTree();
            foreach (var id in team.GetStringList("hero"))
                heroes[id] = player.State.GetInt($"{HeroActions.Roster}.{id}.lv");
            team.Merge(JsonTree.Create("march_id", march, "run", march == "" ? 0 : 1, "res_id", Good(player, army)));
            team["hero"] = heroes;
            armies[$"{army}"] = team;
        }
        answer.Merge(JsonTree.Create("info", JsonTree.Create("status", player.State.GetInt(Status),
            "totalTime", player.Notes.GetInt64(Order + ".total"), "leftTime", Left(player)),
            "data", armies, "list", player.State.GetSubJsonTree(Grades) ?? new()));
        return answer;
    }
}
