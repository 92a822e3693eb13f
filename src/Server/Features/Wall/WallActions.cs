namespace Crownmere.Server;

/// <summary>The city wall and its traps.</summary>
[Answers("BuildingAction")]
public sealed class WallActions(GameServer server) : ActionGroup(server)
{
    const int VeteranKinds = 6, VeteranTraps = 300;

    internal const string Wall = "2";

    /// <summary>How much of the wall stood after the last damage or repair, and of how much; and what its level gives.</summary>
    const string Left = "wall_left", Plain = "wall_plain";

    const string WallNotReady = "msg_code_4";
    const string TrapsInWork = "Maincity_193";
    const string RepairInWork = "Maincity_186";

    /// <summary>The best traps, of which some were needed lately.</summary>
    public override void MakeVeteran(Player player)
    {
        var traps = Data(player).GetSubJsonTree("traps_list")!;
        foreach (var id in Effect(player).GetStringList("trap_id").TakeLast(VeteranKinds))
            traps[id] = JsonTree.Create("sum", VeteranTraps, "hurt", VeteranTraps / 10);
    }

    /// <summary>The city shows from its first frame on whether the wall is whole.</summary>
    public override void Greet(Player player, JsonTree info) => Data(player);

    public JsonTree? wallView(Player player, JsonTree request) => JsonTree.Create("wall_data", Data(player));

    /// <summary>Mends a part of the wall; then the masons rest.</summary>
    public JsonTree? wallRepair(Player player, JsonTree request)
    {
        var wall = Data(player).GetSubJsonTree("wall_info")!;
        if (wall.GetInt64("repair_time") > Now || wall.GetInt64("hp") >= wall.GetInt64("max_hp"))
            throw new Refusal(WallNotReady);
        var effect = Effect(player);
        Mend(player, effect.GetInt64("durability"));
        wall["repair_time"] = Now + effect.GetInt64("service_cd");
        return JsonTree.Create("hp", wall["hp"], "max_hp", wall["max_hp"], "repair_time", wall["repair_time"]);
    }

    /// <summary>Adds durability and gives the new value.</summary>
    internal long Mend(Player player, long amount)
    {
        var wall = Data(player).GetSubJsonTree("wall_info")!;
        var durability = Math.Min(wall.GetInt64("max_hp"), wall.GetInt64("hp") + amount);
        wall["hp"] = durability;
        return durability;
    }

    /// <summary>Builds traps of one kind: for resources and time (quick 0), or at once for diamonds (1).</summary>
    public JsonTree? trainTraps(Player player, JsonTree request)
    {
        var data = Data(player);
        var (id, count) = (request.Id("id"), request.Count("num"));
        if (data.GetSubJsonTree("train_data") is { } running)
            throw new Refusal(TrapsInWork, JsonTree.Create("end_time", running.GetInt64("end_time")));
        var effect = Effect(player);
        if (count < 1 || TrapCount(data) + count > effect.GetInt64("trap_num") || !effect.GetStringList("trap_id").Contains(id))
            throw new Refusal(Refusal.BadRequest);

        var trap = Server.Tables.Row("soldier", id);
        var cost = trap.GetSubJsonTree("need_res")!;
        var seconds = TrainingRules.Seconds(Server.Tables, id, count, player.Buff("10_spd_trap", Now));
        if (request.Number("quick") == 1)
        {
            PayAtOnce(player, cost, count, seconds);
            seconds = 0;
        }
        else
            player.Pay(cost, count);
        data["train_data"] = JsonTree.Create("traps_list", JsonTree.Create(id, count), "num", count,
            "start_time", Now, "end_time", Now + seconds);
        // Races ask when they were ready, and not when he came to see them.
        Group<Dues>().Await(player, Now + seconds);
        return WithWork(player, JsonTree.Create("train_data", data["train_data"]));
    }

    /// <summary>Goods of which the player has too little stay with him; see <see cref="TrainingRules.TrapDiamonds"/>.</summary>
    void PayAtOnce(Player player, JsonTree cost, long count, long seconds)
    {
        var goods = cost.GetKeys().ConvertAll(id => (Id: id, Amount: WholePrice.Of(cost, id, count)));
        player.PayDiamonds(TrainingRules.TrapDiamonds(Server.Tables, goods, seconds, player.Count));
        foreach (var (id, amount) in goods.FindAll(good => player.Count(good.Id) >= good.Amount))
            player.Change(id, -amount);
    }

    /// <summary>Stops the work on traps; half of their price comes back.</summary>
    public void cancelTrainTraps(Player player, JsonTree request)
    {
        var data = Data(player);
        var traps = data.GetSubJsonTree("train_data.traps_list") ?? throw new Refusal(Refusal.BadRequest);
        foreach (var trap in traps.Keys)
            if (Server.Tables.Row("soldier", trap).GetSubJsonTree("need_res") is { } cost)
                foreach (var resource in cost.Keys)
                    player.Change(resource, WholePrice.Of(cost, resource, traps.GetInt64(trap)) / 2);
        data.Remove("train_data");
    }

    public JsonTree? delTraps(Player player, JsonTree request) => DropTraps(player, request, "sum");

    public JsonTree? delRepairTraps(Player player, JsonTree request) => DropTraps(player, request, "hurt");

    /// <summary>Repairs damaged traps: for resources and time (quick 0), or at once for diamonds, as new ones are built (1).</summary>
    public JsonTree? trapsRepair(Player player, JsonTree request)
    {
        var data = Data(player);
        var traps = request.Counts("traps_list");
        if (data.GetSubJsonTree("repair_data") is { } running)
            throw new Refusal(RepairInWork, JsonTree.Create("end_time", running.GetInt64("end_time")));
        if (traps.Keys.Any(id => traps.GetInt64(id) < 1 || traps.GetInt64(id) > data.GetInt64($"traps_list.{id}.hurt")))
            throw new Refusal(Refusal.BadRequest);

        var (seconds, cost) = (Healing.Seconds(Server.Tables, traps), Healing.TrapPrice(Server.Tables, traps));
        if (request.Number("quick") == 1)
        {
            PayAtOnce(player, cost, 1, seconds);
            seconds = 0;
        }
        else
            player.Pay(cost);
        data["repair_data"] = JsonTree.Create("traps_list", traps, "num", traps.Keys.Sum(id => traps.GetInt64(id)),
            "total_time", seconds, "end_time", Now + seconds);
        return WithWork(player, JsonTree.Create("traps_list", data["traps_list"], "repair_data", data["repair_data"],
            "train_data", data["train_data"]));
    }

    /// <summary>A reply tells of the work that has begun. What was paid for at once is done right after it.</summary>
    JsonTree WithWork(Player player, JsonTree reply)
    {
        reply = reply.Clone();
        Settle(player);
        return reply;
    }

    /// <summary>Stops the repair; half of its price comes back.</summary>
    public void cancelTrapsRepair(Player player, JsonTree request)
    {
        var data = Data(player);
        var traps = data.GetSubJsonTree("repair_data.traps_list") ?? throw new Refusal(Refusal.BadRequest);
        var price = Healing.TrapPrice(Server.Tables, traps);
        foreach (var good in price.Keys)
            player.Change(good, price.GetInt64(good) / 2);
        data.Remove("repair_data");
    }

    /// <summary>The traps that wait before the wall; they fight as well.</summary>
    internal Host Traps(Player player)
    {
        var (traps, ready) = (Data(player).GetSubJsonTree("traps_list")!, new JsonTree());
        foreach (var id in traps.GetKeys().Where(id => traps.GetInt64(id + ".sum") > 0))
            ready[id] = traps.GetInt64(id + ".sum");
        return new(ready, static _ => 0);
    }

    /// <summary>Traps that have done their work can be mended.</summary>
    internal void Damage(Player player, JsonTree fallen)
    {
        var traps = Data(player).GetSubJsonTree("traps_list")!;
        foreach (var id in fallen.GetKeys())
        {
            traps.AddInt64(id + ".sum", -fallen.GetInt64(id));
            traps.AddInt64(id + ".hurt", fallen.GetInt64(id));
        }
    }

    /// <summary>Work on traps that speed-ups can shorten.</summary>
    /// <param name="which">"train" for a build, "repair" for a repair.</param>
    internal IEnumerable<Work> WorkOf(Player player, string which)
    {
        if (Data(player).GetSubJsonTree(which + "_data") is not { } work)
            yield break;
        var end = work.GetInt64("end_time");
        if (end > Now)
            yield return new(WorkKind.Train, which == "train" ? "spd_trap" : "spd_wall_restore", end, sooner =>
            {
                work["end_time"] = sooner;
                Group<Dues>().Await(player, sooner);
            }, $"wall_data.{which}_data.end_time", which == "train" ? "10_spd_trap" : "");
    }

    /// <summary>The rest of the masons, which speed-ups can shorten too.</summary>
    internal IEnumerable<Work> RestOf(Player player)
    {
        var wall = Data(player).GetSubJsonTree("wall_info")!;
        var end = wall.GetInt64("repair_time");
        if (end > Now)
            yield return new(WorkKind.Train, "spd_wall_restore", end, sooner => wall["repair_time"] = sooner);
    }

    /// <summary>Hands over the traps that are built or mended.</summary>
    public override void Settle(Player player)
    {
        var data = player.State.GetSubJsonTree("wall_data");
        if (data is null)
            return;
        Finish("train_data", damaged: false);
        Finish("repair_data", damaged: true);

        void Finish(string work, bool damaged)
        {
            if (data.GetSubJsonTree(work) is not { } done || done.GetInt64("end_time") > Now)
                return;
            var traps = done.GetSubJsonTree("traps_list")!;
            data.Remove(work);
            foreach (var id in traps.Keys)
            {
                data.AddInt64($"traps_list.{id}.sum", traps.GetInt64(id));
                if (damaged)
                    data.AddInt64($"traps_list.{id}.hurt", -traps.GetInt64(id));
                else
                    Report(player, Deed.BuildTraps, id, traps.GetInt64(id));
            }
        }
    }

    /// <summary>The wall is as high as its level, research and the lord's clothes make it, and as damaged as it was.</summary>
    public override void Adjust(Player player)
    {
        if (player.State.GetSubJsonTree("wall_data.wall_info") is not { } wall)
            return;
        var (hp, before) = (wall.GetInt64("hp"), wall.GetInt64("max_hp"));
        var (known, plain) = (player.Notes.GetInt64(Plain), Effect(player).GetInt64("wall_durability"));
        if (plain != known)
            player.Notes.SetInt64(Plain, plain);
        var height = (long)(plain * (1 + player.Buff("10_wall_hp_scaling", Now)));
        if (height == before)
            return;
        // The share that stands is reckoned from the last damage or repair: no change of clothes adds to it or takes from it.
        var (left, of) = (player.Notes.GetInt64(Left + ".hp"), player.Notes.GetInt64(Left + ".of"));
        if (known > 0 && plain > known)
            // The masons who raise the wall build no ruins.
            (left, of) = (hp + height - before, height);
        else if (of == 0 || hp != Standing(before))
            (left, of) = (hp, before);
        player.Notes.SetSubJsonTree(Left, JsonTree.Create("hp", left, "of", of));
        wall["hp"] = before == 0 ? height : Standing(height);
        wall["max_hp"] = height;

        // What still stands doesn't fall with a helmet that is taken off.
        long Standing(long whole) => (left * whole + of - 1) / of;
    }

    /// <summary>The wall's record.</summary>
    internal JsonTree Data(Player player)
    {
        player.Default("wall_data",
            JsonTree.Create("wall_info", JsonTree.Create("hp", 0L, "max_hp", 0L, "repair_time", 0L), "traps_list", new JsonTree()));
        Adjust(player);
        var data = player.State.GetSubJsonTree("wall_data")!;
        var heroes = Group<FormationActions>().OnWall(player);
        data["formation"] = heroes;
        return data;
    }

    internal JsonTree Effect(Player player) => CityOf(player).Row(Wall)?.GetSubJsonTree("effect") ?? new();

    JsonTree? DropTraps(Player player, JsonTree request, string state)
    {
        var path = $"traps_list.{request.Id("id")}.{state}";
        var data = Data(player);
        var count = request.Count("num");
        // Those that are being repaired stay.
        var left = data.GetInt64(path) - (state == "hurt" ? data.GetInt64($"repair_data.traps_list.{request.Id("id")}") : 0);
        if (count < 1 || count > left)
            throw new Refusal(Refusal.BadRequest);
        data.AddInt64(path, -count);
        return null;
    }

    internal static long TrapCount(JsonTree data) =>
        data.GetSubJsonTree("traps_list")!.Values.OfType<JsonTree>().Sum(trap => trap.GetInt64("sum") + trap.GetInt64("hurt"));
}
