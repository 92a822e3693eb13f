/*
 * Moves a player's soldiers between wounded and healthy, or strikes them off. A timed cure spans
 * two requests: cureSoldier takes the price, notes the patients of each kind in "cnum" and sets
 * the building's "curetime"; finishCure later heals whoever "cnum" names and removes "curetime". A
 * cure for diamonds goes straight to Heal and leaves "curetime" alone. Until a cure is collected,
 * its patients still count as "hurt", so fireSoldier has to leave them out.
 */
namespace Crownmere.Server;

/// <summary>The hospital and the dismissal of soldiers.</summary>
[Answers("BuildingAction")]
public sealed class HospitalActions(GameServer server) : ActionGroup(server)
{
    const string StillInBed = "msg_code_4";

    /// <summary>Heals wounded soldiers: for resources and time (type 0), or at once for diamonds (type 1).</summary>
    public JsonTree? cureSoldier(Player player, JsonTree request)
    {
        var hospital = CityOf(player).Building(request.Id("build_idu"));
        var patients = request.Counts("cure_json");
        // A "curetime" that has already passed still blocks a new cure, since only finishCure
        // removes it.
        if (hospital.GetInt64("curetime") > 0 || patients.IsEmpty()
            || patients.Keys.Any(id => patients.GetInt64(id) < 0 || patients.GetInt64(id) > player.State.GetInt64($"soldier_list.{id}.hurt")))
            throw new Refusal(Refusal.BadRequest);

        var (resources, work) = Prices.Mending(patients);
        var cost = new JsonTree();
        // The bonus divides the price instead of being taken off it: with a buff of 0.25, 100
        // becomes 80, not 75.
        foreach (var id in resources.Keys)
            cost[id] = resources.GetDouble(id) / (1 + player.Buff("10_cure_cr", Now));
        var seconds = player.Shorten(work, "10_spd_treat", Now);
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
        Report(player, Deed.Cure);
        return JsonTree.Create("end_time", hospital.GetInt64("curetime"), "money", player.Money);
    }

    /// <summary>Lets the healed soldiers go (type 0); diamonds heal those who aren't yet (type 1).</summary>
    public JsonTree? finishCure(Player player, JsonTree request)
    {
        var hospital = CityOf(player).Building(request.Id("build_idu"));
        if (!hospital.ContainsKey("curetime"))
            throw new Refusal(Refusal.BadRequest);
        Prices.Finish(player, hospital.GetInt64("curetime"), request.Number("type") == 1 ? 1 : 0, "spd_treat", StillInBed);

        // The patients come from "cnum", not from the request. They are gathered in a tree of
        // their own because Heal sets "cnum" to 0, and the reply still needs the numbers.
        var healed = new JsonTree();
        foreach (var (id, soldiers) in player.State.GetSubJsonTree("soldier_list")!)
            if (soldiers is JsonTree kind && kind.GetInt64("cnum") is > 0 and var count)
                healed[id] = count;
        Heal(player, healed);
        hospital.Remove("curetime");
        return JsonTree.Create("cure", healed, "money", player.Money);
    }

    /// <summary>Dismisses soldiers: healthy ones, or wounded ones (type 1).</summary>
    public JsonTree? fireSoldier(Player player, JsonTree request)
    {
        var (id, count) = (request.Id("soldier_id"), request.Count("num_soldier"));
        // With 10 "hurt" and 4 of them in "cnum", at most 6 wounded can be dismissed.
        var place = request.Number("type") == 1 ? "hurt" : "curnum";
        var soldiers = player.State.GetSubJsonTree("soldier_list." + id);
        // Those who are being healed stay.
        if (soldiers is null || count < 1 || soldiers.GetInt64(place) - (place == "hurt" ? soldiers.GetInt64("cnum") : 0) < count)
            throw new Refusal(Refusal.BadRequest);
        soldiers["sum"] = soldiers.GetInt64("sum") - count;
        soldiers[place] = soldiers.GetInt64(place) - count;
        return JsonTree.Create("soldier", JsonTree.Create(id, count));
    }

    /// <summary>
    /// "sum" stays as it is, for the healed only pass from "hurt" to "curnum". Callers must not
    /// pass more than are "hurt", as nothing here stops it from falling below zero.
    /// </summary>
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
