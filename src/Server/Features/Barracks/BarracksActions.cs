namespace Crownmere.Server;

/// <summary>The barracks: training and upgrading soldiers.</summary>
[Answers("BuildingAction")]
public sealed class BarracksActions(GameServer server) : ActionGroup(server)
{
    const string StillTraining = "msg_code_412";
    const int VeteranSoldiers = 20_000, VeteranWounded = 300;

    /// <summary>Soldiers of all kinds; some of them lie in hospital.</summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var id in Server.Tables["soldier"].Keys.Where(static id => id.StartsWith('S')))
        {
            AddSoldiers(player, id, VeteranSoldiers);
            player.State.AddInt($"soldier_list.{id}.curnum", -VeteranWounded);
            player.State.AddInt($"soldier_list.{id}.hurt", VeteranWounded);
        }
    }

    public override long Power(Player player) =>
        player.State.GetSubJsonTree("soldier_list")!.Sum(pair => Strength(pair.Key, (JsonTree)pair.Value!));

    /// <summary>Trains a batch: for resources and time (quick 0), or at once with diamonds (1) or speed-up items (2).</summary>
    public JsonTree? trainSoldier(Player player, JsonTree request)
    {
        var city = CityOf(player);
        var barracks = city.Building(request.Id("build_idu"));
        var id = request.Id("soldier_id");
        var count = request.Count("num_soldier");
        CheckBatch(player, city, barracks, id, count);

        var cost = TrainingRules.Price(Server.Tables, id, Saved(player, id));
        var batch = JsonTree.Create("soldier_id", id, "num", count,
            "total_time", TrainingRules.Seconds(Server.Tables, id, count, Faster(player)));
        return StartBatch(player, barracks, "train", batch, cost, request.Number("quick"));
    }

    /// <summary>Turns soldiers into better ones of their kind, paid like a training; the old ones leave at once.</summary>
    public JsonTree? upgradeSoldier(Player player, JsonTree request)
    {
        var city = CityOf(player);
        var from = request.Id("soldier_id");
        var to = request.Id("up_soldier_id");
        var count = request.Count("soldier_num");
        var (old, better) = (Soldier(from), Soldier(to));
        // The request doesn't name the barracks: it is the one that trains the better soldiers.
        var barracks = city.Buildings.Values.OfType<JsonTree>().FirstOrDefault(building => Trains(city, building, to))
            ?? throw new Refusal(Refusal.BadRequest);
        CheckBatch(player, city, barracks, to, count);
        if (old.GetInt("type") != better.GetInt("type") || old.GetInt("grade") >= better.GetInt("grade")
            || player.State.GetInt64($"soldier_list.{from}.curnum") < count)
            throw new Refusal(Refusal.BadRequest);

        var cost = TrainingRules.RisePrice(Server.Tables, from, to, Saved(player, to));
        var batch = JsonTree.Create("old_soldier_id", from, "soldier_id", to, "num", count,
            "total_time", TrainingRules.RiseSeconds(Server.Tables, from, to, count, Faster(player)));
        var info = StartBatch(player, barracks, "upgrade", batch, cost, request.Number("quick"));
        AddSoldiers(player, from, -count);
        return info;
    }

    /// <summary>Collects a batch that is done (type 0), or finishes it first with diamonds (1) or speed-up items (2).</summary>
    public JsonTree? finishTrain(Player player, JsonTree request) => FinishBatch(player, request, "train");

    public JsonTree? finishSoldierUp(Player player, JsonTree request) => FinishBatch(player, request, "upgrade");

    /// <summary>Adds or takes soldiers who are in the city.</summary>
    internal static void AddSoldiers(Player player, string id, long count)
    {
        player.Default("soldier_list." + id, JsonTree.Create("soldier_id", id, "sum", 0L, "hurt", 0L, "curnum", 0L, "cnum", 0L));
        var soldiers = player.State.GetSubJsonTree("soldier_list." + id)!;
        soldiers["sum"] = soldiers.GetInt64("sum") + count;
        soldiers["curnum"] = soldiers.GetInt64("curnum") + count;
    }

    /// <summary>Adds soldiers who have come back to life, and gives their records for the reply.</summary>
    internal static JsonTree Welcome(Player player, JsonTree soldiers)
    {
        var records = new JsonTree();
        foreach (var id in soldiers.GetKeys())
        {
            AddSoldiers(player, id, soldiers.GetInt64(id));
            records[id] = player.State.GetSubJsonTree("soldier_list." + id);
        }
        return records;
    }

    /// <summary>Tells the client, which has asked for nothing, how the lord is and how many soldiers are in the city.</summary>
    /// <param name="to">Where the heroes go, if any do.</param>
    internal static void TellWhoIsHome(Player player, MarchTo to = MarchTo.MARCH_TO_NULL, params List<string> heroes)
    {
        // The client reckons who is in the city from the other three, and knows nothing here of those in the refuge.
        var soldiers = player.State.GetSubJsonTreeList("soldier_list").ConvertAll(static kind => JsonTree.Create(
            "id", kind.GetString("soldier_id"), "hurt", kind.GetInt64("hurt"), "march", kind.GetInt64("march"),
            "sum", kind.GetInt64("curnum") + kind.GetInt64("hurt") + kind.GetInt64("march")));
        player.Push(ZemMsgNo.ACK_UPDATE_USER_INFO, JsonTree.Create("to", (int)to, "lord", player.State.GetInt("lord.lordState"),
            "hero", heroes.ConvertAll(static hero => JsonTree.Create("k", hero, "v", "0")), "soldier", soldiers));
    }

    /// <summary>The combat power of the healthy soldiers of one kind.</summary>
    long Strength(string id, JsonTree soldiers) =>
        (soldiers.GetInt64("sum") - soldiers.GetInt64("hurt")) * Server.Tables["soldier"].GetInt64(id + ".strength");

    JsonTree Soldier(string id) => Server.Tables.Row("soldier", id);

    static bool Trains(City city, JsonTree building, string soldier) =>
        city.Row(building.GetString("build_idu"))?.GetStringList("effect.soldier_id").Contains(soldier) ?? false;

    /// <summary>Refuses a batch in a busy barracks, one that is too large, and soldiers who aren't unlocked yet.</summary>
    void CheckBatch(Player player, City city, JsonTree barracks, string id, long count)
    {
        var (soldier, level) = (Soldier(id), city.Row(barracks.GetString("build_idu")) ?? JsonTree.Empty);
        if (barracks.ContainsKey("train") || barracks.ContainsKey("upgrade")
            || count < 1 || count > TrainingRules.Most(level, player.Buff("10_train_scaling", Now))
            || !Trains(city, barracks, id)
            || player.State.GetInt("techView.tech." + soldier.GetString("need_tech")) < soldier.GetInt("tech_lv"))
            throw new Refusal(Refusal.BadRequest);
    }

    float Saved(Player player, string soldier) => player.Buff(TrainingRules.Saving(Server.Tables, soldier), Now);

    float Faster(Player player) => player.Buff("10_spd_train", Now);

    /// <summary>Pays for a batch and lets it run, or hands the soldiers out when it was paid to be done at once.</summary>
    JsonTree StartBatch(Player player, JsonTree barracks, string name, JsonTree batch, JsonTree cost, int quick)
    {
        var id = batch.GetString("soldier_id");
        var count = batch.GetInt64("num");
        var seconds = batch.GetInt64("total_time");
        var items = new List<JsonTree>();
        var end = 0L;
        if (quick == 0)
        {
            player.Pay(cost, count);
            end = Now + seconds;
        }
        else if (quick == 2)
        {
            // Too few items only shorten the work.
            var plan = Prices.Plan(player, "spd_soldier", seconds, out var left);
            if (plan.IsEmpty())
                throw new Refusal(Refusal.NotEnough);
            player.Pay(cost, count);
            items = Prices.Spend(player, plan, seconds - left);
            end = left > Prices.ClockError ? Now + left : 0;
        }
        else
        {
            items = Prices.PayNow(player, quick, cost, count, seconds, "spd_soldier");
        }
        if (end > 0)
        {
            batch["time"] = end;
            barracks[name] = batch;
        }
        else
        {
            AddSoldiers(player, id, count);
        }
        Report(player, Deed.Train, id, count);
        return JsonTree.Create("end_time", end, "total_time", seconds, "syncItem", items);
    }

    JsonTree FinishBatch(Player player, JsonTree request, string name)
    {
        var barracks = CityOf(player).Building(request.Id("build_idu"));
        var batch = barracks.GetSubJsonTree(name) ?? throw new Refusal(Refusal.BadRequest);
        var (end, items) = Prices.Finish(player, batch.GetInt64("time"), request.Number("type"), "spd_soldier", StillTraining);
        batch["time"] = end;
        var (id, count) = (batch.GetString("soldier_id"), batch.GetInt64("num"));
        if (end <= Now)
        {
            AddSoldiers(player, id, count);
            barracks.Remove(name);
        }
        return JsonTree.Create("soldier_id", id, "num", count, "end_time", end, "syncItem", items);
    }
}
