namespace Crownmere.Server;

/// <summary>The hospital and the dismissal of soldiers.</summary>
[Answers("BuildingAction")]
public sealed class HospitalActions(GameServer server) : ActionGroup(server)
{
    const string StillInBed = "msg_code_4";

    /// <summary>Heals wounded soldiers: for resources and time (type 0), or at once for diamonds (type 1).</summary>
    public JsonTree? cureSoldier(Player player, JsonTree request)
    {
        var city = CityOf(player);
        var hospital = city.Building(request.Id("build_idu"));
        var patients = request.Counts("cure_json");
        // All hospitals share one list of those who are being healed.
        if (hospital.GetString("build_id") != EnumBuildName.Hospital
            || city.Positions(EnumBuildName.Hospital).Any(idu => city.Building(idu).GetInt64("curetime") > 0) || patients.IsEmpty()
            || patients.Keys.Any(id =>
                patients.GetInt64(id) < 0 || patients.GetInt64(id) > player.State.GetInt64($"soldier_list.{id}.hurt")))
            throw new Refusal(Refusal.BadRequest);

        var isInEmpire = Server.Tables["kingdom"].GetString($"{Castles.Place(player).K}.event") == "CROSS_EMPIRE";
        var rate = WarRules.CureRate(Server.Tables, player.State, Now, isInEmpire, out _);
        var cost = Healing.Price(Server.Tables, patients, rate, player.Buff("10_cure_cr", Now));
        var seconds = Healing.Seconds(Server.Tables, patients, player.Buff("10_spd_treat", Now));
        if (request.Number("type") == 1)
        {
            Prices.PayNow(player, cost, 1, seconds);
            Heal(player, patients);
        }
        else
        {
            player.Pay(cost);
            foreach (var id in patients.Keys)
                player.State.SetInt64($"soldier_list.{id}.cnum", patients.GetInt64(id));
            hospital["curetime"] = Now + seconds;
            hospital["help"] = 0;
        }
        Report(player, Deed.Cure, count: patients.Keys.Sum(id => patients.GetInt64(id)));
        return JsonTree.Create("end_time", hospital.GetInt64("curetime"));
    }

    /// <summary>Lets the healed soldiers go (type 0); diamonds heal those who aren't yet (type 1).</summary>
    public JsonTree? finishCure(Player player, JsonTree request)
    {
        var hospital = CityOf(player).Building(request.Id("build_idu"));
        if (!hospital.ContainsKey("curetime"))
            throw new Refusal(Refusal.BadRequest);
        Prices.Finish(player, hospital.GetInt64("curetime"), request.Number("type") == 1 ? 1 : 0, "spd_treat", StillInBed);

        var healed = new JsonTree();
        foreach (var (id, kind) in player.State.GetSubJsonTree("soldier_list")!.Rows)
            if (kind.GetInt64("cnum") is > 0 and var count)
                healed[id] = count;
        Heal(player, healed);
        hospital.Remove("curetime");
        return JsonTree.Create("cure", healed);
    }

    /// <summary>Dismisses soldiers: healthy ones, or wounded ones (type 1).</summary>
    public JsonTree? fireSoldier(Player player, JsonTree request)
    {
        var (id, count) = (request.Id("soldier_id"), request.Count("num_soldier"));
        var place = request.Number("type") == 1 ? "hurt" : "curnum";
        var soldiers = player.State.GetSubJsonTree("soldier_list." + id);
        // Those who are being healed stay.
        if (soldiers is null || count < 1 || soldiers.GetInt64(place) - (place == "hurt" ? soldiers.GetInt64("cnum") : 0) < count)
            throw new Refusal(Refusal.BadRequest);
        soldiers["sum"] = soldiers.GetInt64("sum") - count;
        soldiers[place] = soldiers.GetInt64(place) - count;
        return JsonTree.Create("soldier", JsonTree.Create(id, count));
    }

    [Command("<soldier> <count>: so many of everybody's soldiers of that kind fall at home, and find no bed")]
    public void fall(string arguments)
    {
        var words = arguments.Split(' ');
        foreach (var player in Server.Players.TakePresent())
        {
            var count = Math.Min(long.Parse(words[1]), player.State.GetInt64($"soldier_list.{words[0]}.curnum"));
            player.State.AddInt64($"soldier_list.{words[0]}.curnum", -count);
            Bury(player, JsonTree.Create(words[0], JsonTree.Create("dead", count)));
        }
    }

    /// <summary>Takes those who have fallen at home out of the city's books.</summary>
    /// <returns>What has become of each kind: "sum", "hurt" and "dead".</returns>
    internal JsonTree Lose(Player player, JsonTree soldiers, JsonTree fallen)
    {
        var losses = Sort(player, soldiers, fallen);
        foreach (var id in fallen.GetKeys())
        {
            player.State.AddInt64($"soldier_list.{id}.curnum", -fallen.GetInt64(id));
            player.State.AddInt64($"soldier_list.{id}.hurt", losses.GetInt64(id + ".hurt"));
        }
        Bury(player, losses);
        return losses;
    }

    /// <summary>Says who of the fallen is wounded and who is dead: as long as the hospitals have beds they are wounded.</summary>
    internal JsonTree Sort(Player player, JsonTree soldiers, JsonTree fallen)
    {
        var losses = new JsonTree();
        var wounded = Healing.InBeds(Server.Tables, fallen, FreeBeds(player), out var dead);
        foreach (var id in soldiers.GetKeys())
            losses[id] = JsonTree.Create("sum", soldiers.GetInt64(id), "hurt", wounded.GetInt64(id), "dead", dead.GetInt64(id));
        return losses;
    }

    /// <summary>
    /// Takes the dead out of the army's books. For a day the emergency room can save them, and after that the church keeps their souls.
    /// </summary>
    internal void Bury(Player player, JsonTree losses)
    {
        var dead = new JsonTree();
        Group<EmpireWar>().CountFallen(player, losses);
        foreach (var id in losses.GetKeys().Where(id => losses.GetInt64(id + ".dead") > 0))
        {
            player.State.AddInt64($"soldier_list.{id}.sum", -losses.GetInt64(id + ".dead"));
            dead[id] = losses.GetInt64(id + ".dead");
        }
        // The lords whom the server plays get new soldiers anyway.
        if (!dead.IsEmpty() && player.HasAccount)
            Group<ChurchActions>().Keep(player, Group<EmergencyActions>().Admit(player, Group<WarGoddess>().Admit(player,
                Group<EmpireWar>().Admit(player, Group<FieldHospitalActions>().Admit(player, dead)))));
        BarracksActions.TellWhoIsHome(player);
    }

    /// <summary>Beds of all hospitals.</summary>
    internal long Beds(Player player)
    {
        var city = CityOf(player);
        return city.Positions(EnumBuildName.Hospital).Where(idu => city.Level(idu) > 0)
            .Sum(idu => (long)Healing.Beds(city.Row(idu)!, player.Buff("10_contain_ws_s", Now)));
    }

    /// <summary>Beds that are left, also for the wounded who are still on their way.</summary>
    internal long FreeBeds(Player player)
    {
        var taken = player.State.GetSubJsonTreeList("soldier_list").Sum(static kind => kind.GetInt64("hurt"))
            + Marches.Of(player).Sum(static march => march.Wounded.GetKeys().Sum(id => march.Wounded.GetInt64(id)));
        return Math.Max(0, Beds(player) - taken);
    }

    static void Heal(Player player, JsonTree patients)
    {
        foreach (var id in patients.Keys)
        {
            var soldiers = player.State.GetSubJsonTree("soldier_list." + id)!;
            soldiers["hurt"] = soldiers.GetInt64("hurt") - patients.GetInt64(id);
            soldiers["curnum"] = soldiers.GetInt64("curnum") + patients.GetInt64(id);
            soldiers["cnum"] = 0;
        }
    }
}
