/*
 * Holds fallen soldiers in dated groups under the player's state until they are saved, dismissed
 * or too old. Admit lays them down as far as there is room and hands back the rest; Settle passes
 * groups that have reached the time limit to the church as souls. In between, a lord revives them
 * for holy water or with the light, or disbands them, and these ways all shrink groups through
 * Take. The time of the oldest group is stored beside the list and decides when Settle has work,
 * so TellStart has to follow each change of the groups.
 */
namespace Crownmere.Server;

/// <summary>
/// The emergency room of the church: for a day the fallen can be saved at half the price. After that only their souls are left.
/// </summary>
[Answers("ChurchAction")]
public sealed class EmergencyActions(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// ChurchActions merges its discounts into this tree as well as its own, so both use the same
    /// field names.
    /// </summary>
    internal const string View = "icuSoliderView"; // sic

    /// <summary>
    /// The first two are paths within the view and Earliest stands beside it in the state, while
    /// Day is kept in the player's notes and holds the midnight until which the count of lights is
    /// valid.
    /// </summary>
    const string Patients = View + ".icu_list", Lights = View + ".revive_num", Day = "church_light_day", Earliest = "icu_start_time";

    JsonTree Soldiers => Server.Tables["soldier"];

    ChurchActions Church => Group<ChurchActions>();

    /// <summary>
    /// The discount is a factor on the price: 1 is the full price, and 20 percent off is stored as
    /// 0.8.
    /// </summary>
    public override void Prepare(Player player) => player.Default(View,
        JsonTree.Create("icu_list", new JsonTree(), "revive_num", 0, "discount", 1, "discount_etime", 0L));

    public override void MakeVeteran(Player player)
    {
        foreach (var (hours, id, count) in new[] { (20, "S13", 260L), (14, "S19", 85L), (6, "S22", 1200L), (1, "S26", 40L),
            (1, "S30", 310L) })
            Lay(player, id, count, Now - hours * Span.Hour);
        // Lay doesn't update the earliest time, so it is set here, without a notice to the client.
        player.State[Earliest] = Start(player);
    }

    /// <summary>Nobody can be saved for longer than a day.</summary>
    public override void Settle(Player player)
    {
        // Zero means that nobody lies here. Comparing the oldest group alone spares a walk through
        // the list while nothing is due.
        if (player.State.GetInt64(Earliest) is not (> 0 and var start) || start + Rules.GetInt64("icu_time_limit") > Now)
            return;
        var (patients, souls) = (player.State.GetSubJsonTree(Patients)!, new JsonTree());
        // The pairs are collected into a list first, because the loop removes groups from the
        // tree.
        foreach (var (id, entry) in patients.GetKeys().ConvertAll(id => (id, patients.GetSubJsonTree(id)!)))
            if (entry.GetInt64("t") + Rules.GetInt64("icu_time_limit") <= Now)
            {
                // Groups of one kind laid down at different times add up to a single count of
                // souls.
                souls.AddInt64(entry.GetString("id"), entry.GetInt64("num"));
                patients.Remove(id);
            }
        Church.Keep(player, souls);
        TellStart(player);
    }

    public JsonTree? getIcuSoldierInfo(Player player, JsonTree request)
    {
        Church.Fill(player);
        ChurchActions.TellWater(player);
        // Only the answer's count starts anew here; the day itself is noted when a light is used,
        // which makes the same check.
        if (player.Notes.GetInt64(Day) != Server.Clock.NextMidnight)
            player.State.SetInt(Lights, 0);
        // The copy keeps the switch, which belongs to the church's settings, out of the stored
        // view.
        var reply = player.State.GetSubJsonTree(View)!.Clone();
        reply["replace_switch"] = ChurchActions.KeepsTheBest(player);
        return reply;
    }

    /// <summary>
    /// Saves a group ("id"), as many of it as the water suffices for, all of them ("all"), or those of some grades and types.
    /// </summary>
    public JsonTree? reviveIcuSoldier(Player player, JsonTree request)
    {
        // Books the well's water up to now, so that what can be afforded is measured against the
        // present amount.
        Church.Fill(player);
        var id = request.OptionalId("id");
        var patients = player.State.GetSubJsonTree(Patients)!;
        var saved = new JsonTree();
        var (discount, buff) = (ChurchRules.Discount(player.State.GetSubJsonTree(View), Now), player.Buff("10_water_cost", Now));
        if (id is not ("" or "all"))
        {
            var entry = patients.GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
            var each = Price(entry);
            // A single group may be saved in part: the count is cut to what the water allows, and
            // only a count below one is refused.
            var count = ChurchRules.Saveable(entry.GetInt64("num"), each, discount, buff, player.State.GetInt64("churchView.water"));
            if (count < 1)
                throw new Refusal(ChurchActions.NoWater);
            Church.Drink(player, ChurchRules.Rescue(count, each, discount, buff));
            Discharge(id, count);
        }
        else
        {
            var (grades, types) = (Numbers(request, "soldier_types"), Numbers(request, "s_type"));
            // Without "all", a group must match both lists, its grade in one and its type in the
            // other.
            var chosen = patients.GetKeys().FindAll(key => id == "all"
                || Soldiers.GetSubJsonTree(patients.GetString(key + ".id")) is { } row && grades.Contains(row.GetInt("grade"))
                && types.Contains(row.GetInt("type")));
            if (chosen.Count == 0)
                throw new Refusal(Refusal.BadRequest);
            // Here it is all or nothing, since Drink refuses before anybody is discharged. The sum
            // goes in as a count at price 1, so discount and buff apply to the total: 10 soldiers
            // at 3 and 5 at 4 make 50.
            var water = chosen.Sum(key => Price(patients.GetSubJsonTree(key)!) * patients.GetInt64(key + ".num"));
            Church.Drink(player, ChurchRules.Rescue(water, 1, discount, buff));
            foreach (var key in chosen)
                Discharge(key, patients.GetInt64(key + ".num"));
        }
        ChurchActions.TellWater(player);
        return Reply(player, saved, "water", player.State.GetInt64("churchView.water"));

        void Discharge(string key, long count) => saved.AddInt64(Take(patients, key, count), count);
    }

    /// <summary>Saves a part of each group. Each use of a day costs more than the one before.</summary>
    public JsonTree? holyLightReviveIcuSoldier(Player player, JsonTree request)
    {
        var patients = player.State.GetSubJsonTree(Patients)!;
        var saved = new JsonTree();
        var used = player.State.GetInt(Lights);
        if (player.Notes.GetInt64(Day) != Server.Clock.NextMidnight)
            (player.Notes[Day], used) = (Server.Clock.NextMidnight, 0);
        // The row depends on the uses so far today, so the first light of a day is looked up with
        // 0.
        var light = ChurchRules.Light(Server.Tables, used)!;
        if (patients.IsEmpty())
            throw new Refusal(Refusal.BadRequest);
        player.Pay(light.GetSubJsonTree("item"));
        foreach (var key in patients.GetKeys())
        {
            var count = ChurchRules.Lit(patients.GetInt64(key + ".num"), light.GetFloat("cure_rate"));
            saved.AddInt64(Take(patients, key, count), count);
        }
        player.State.SetInt(Lights, used + 1);
        return Reply(player, saved, "revive_num", used + 1);
    }

    public JsonTree? disbandICU(Player player, JsonTree request)
    {
        var patients = player.State.GetSubJsonTree(Patients)!;
        var key = request.Id("id");
        var count = request.Count("num");
        if (count > patients.GetInt64(key + ".num"))
            throw new Refusal(Refusal.BadRequest);
        Take(patients, key, count);
        TellStart(player);
        return JsonTree.Create("icu_list", patients);
    }

    /// <summary>Lays the fallen down here, as long as there is room and the room is open to the lord.</summary>
    /// <returns>Those for whom there was none.</returns>
    internal JsonTree Admit(Player player, JsonTree fallen)
    {
        var patients = player.State.GetSubJsonTree(Patients)!;
        // Below the castle level that unlocks the room there are no places, and all the fallen go
        // back to the caller. Otherwise soldiers are counted, not groups: with a limit of 1000 and
        // 990 lying here, 10 places are left.
        var room = CityOf(player).Level(City.Castle) < Server.Tables["f_funtion_unlock_h5"].GetInt("EMERGENCY.build_lv") ? 0
            : Rules.GetInt64("icu_soldier_limit") - patients.GetKeys().Sum(key => patients.GetInt64(key + ".num"));
        var admitted = Healing.InBeds(Server.Tables, fallen, Math.Max(0, room), out var rest);
        foreach (var id in admitted.GetKeys())
            Lay(player, id, admitted.GetInt64(id), Now);
        // The well gives water from the hour on in which they are souls.
        if (!admitted.IsEmpty())
            Group<Dues>().Await(player, Now + Rules.GetInt64("icu_time_limit"));
        TellStart(player);
        return rest;
    }

    static void Lay(Player player, string soldier, long count, long time)
    {
        // Kind and second make the key, so soldiers of one kind who fall in the same second join
        // one group, and later ones get their own group and time limit.
        var path = $"{Patients}.{soldier}-{time}";
        player.Default(path, JsonTree.Create("id", soldier, "num", 0L, "t", time));
        player.State.AddInt64(path + ".num", count);
    }

    /// <summary>Takes some out of a group and gives their kind.</summary>
    static string Take(JsonTree patients, string key, long count)
    {
        // The kind is read first, because a group that has run empty is removed. Callers make sure
        // that the count isn't more than the group holds.
        var soldier = patients.GetString(key + ".id");
        if (patients.AddInt64(key + ".num", -count) <= 0)
            patients.Remove(key);
        return soldier;
    }

    /// <summary>The water for one soldier of a group.</summary>
    long Price(JsonTree entry) => Soldiers.GetInt64(entry.GetString("id") + ".sw");

    JsonTree Reply(Player player, JsonTree saved, string what, object? value)
    {
        // Comes after the groups have changed, so that the new earliest time is stored before the
        // answer goes out.
        TellStart(player);
        return JsonTree.Create("icu_list", player.State.GetSubJsonTree(Patients), what, value,
            "soldier_list", BarracksActions.Welcome(player, saved));
    }

    /// <summary>
    /// An empty list gives 0, which Settle takes as nobody waiting.
    /// </summary>
    static long Start(Player player) =>
        player.State.GetSubJsonTreeList(Patients).Select(static entry => entry.GetInt64("t")).DefaultIfEmpty().Min();

    void TellStart(Player player)
    {
        var start = Start(player);
        // The client hears of it only when the oldest group has changed; taking soldiers from a
        // younger one sends nothing.
        if (start == player.State.GetInt64(Earliest))
            return;
        player.State[Earliest] = start;
        NoticeActions.Publish([player], NoticeKind.PatientsWait, "str", $"{start}");
    }

    /// <summary>Numbers that a request lists by their places.</summary>
    static List<int> Numbers(JsonTree request, string name)
    {
        var list = request.Tree(name);
        return list.GetKeys().ConvertAll(key => list.Number(key));
    }
}
