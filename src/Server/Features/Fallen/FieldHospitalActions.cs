namespace Crownmere.Server;

/// <summary>
/// The field hospital in the battle of the alliances. Those who fall on the day of the raid lie here. They can be healed in the time that
/// it takes; on the day after, all who are left wake up at once.
/// </summary>
[Answers("SoldierAction")]
public sealed class FieldHospitalActions(GameServer server) : ActionGroup(server)
{
    const string View = "fieldHospitalView", Beds = View + ".hospital_soldier", CureTime = View + ".cure_time", Battle = "UnionBattle";

    const string StillInBed = "msg_code_4";

    /// <summary>When the soldiers who lie here go home by themselves.</summary>
    const string Closes = "field_hospital_closes";

    const int HalfDay = 12 * Span.Hour;

    Round Round => Calendar.RoundOf(BattleLeague.Event)!;

    public override void Prepare(Player player) =>
        player.Default(View, JsonTree.Create("hospital_soldier", new JsonTree(), "cure_time", 0L));

    /// <summary>Whoever is forgotten here comes home when the hospital is taken down.</summary>
    public override void Settle(Player player)
    {
        if (player.Notes.GetInt64(Closes) is not (> 0 and var end) || end > Now)
            return;
        player.Notes.Remove(Closes);
        if (Discharge(player, static bed => bed.GetInt64("num")) is { Count: > 0 } healed)
        {
            Mail.Send(player, "cured", MailKind.Cured,
                JsonTree.Create("content", JsonTree.Create("key", "mail_cured", "replace", new List<JsonTree> { healed })));
        }
    }

    public JsonTree? fieldHospitalView(Player player, JsonTree request) => player.State.GetSubJsonTree(View);

    public JsonTree? cureFieldHospital(Player player, JsonTree request)
    {
        var (chosen, beds) = (request.Counts("cure_json"), player.State.GetSubJsonTree(Beds)!);
        if (player.State.GetInt64(CureTime) > 0 || chosen.Keys.Any(id => chosen.GetInt64(id) > beds.GetInt64(id + ".num")))
            throw new Refusal(Refusal.BadRequest);
        foreach (var id in beds.GetKeys())
            beds.SetInt64(id + ".cure", chosen.GetInt64(id));
        var seconds = chosen.Keys.Sum(id =>
            (long)MathF.Ceiling(Server.Tables["soldier"].GetFloat(id + ".cure_time") * chosen.GetInt64(id)));
        player.State.SetInt64(CureTime, Now + seconds);
        return JsonTree.Create("cure_soldier", chosen, "cure_time", Now + seconds);
    }

    public JsonTree? finishFieldHospital(Player player, JsonTree request)
    {
        var end = player.State.GetInt64(CureTime);
        if (end == 0 || end > Now + Prices.ClockError)
            throw new Refusal(StillInBed);
        var healed = Discharge(player, static bed => bed.GetInt64("cure"));
        return JsonTree.Create("cure_soldier", healed, "hospital_soldier", player.State.GetSubJsonTree(Beds),
            "soldier_list", Records(player, healed));
    }

    public JsonTree? wakeUpFieldHospital(Player player, JsonTree request)
    {
        if (Now < WakesUp(Round))
            throw new Refusal(Refusal.BadRequest);
        return JsonTree.Create("soldier_list", Records(player, Discharge(player, static bed => bed.GetInt64("num"))));
    }

    /// <summary>The cure that goes on, for speed-ups.</summary>
    internal Work? WorkOf(Player player)
    {
        var end = player.State.GetInt64(CureTime);
        return end > Now ? new(WorkKind.Cure, "spd_treat", end, sooner => player.State.SetInt64(CureTime, sooner)) : null;
    }

    /// <summary>
    /// Takes in those who have fallen on the day of the raid. Those for whom there is no bed the goddess of war remembers.
    /// </summary>
    /// <returns>The same soldiers on other days.</returns>
    internal JsonTree Admit(Player player, JsonTree fallen)
    {
        var round = Round;
        if (round.DayAt(Now) != BattleRules.RaidDay || Alliances.Of(player) is null)
            return fallen;
        var beds = player.State.GetSubJsonTree(Beds)!;
        var room = Rules.GetInt64("field_hospital_limit") - beds.GetKeys().Sum(id => beds.GetInt64(id + ".num"));
        var admitted = Healing.InBeds(Server.Tables, fallen, Math.Max(0, room), out var rest);
        foreach (var id in admitted.GetKeys())
            beds.AddInt64(id + ".num", admitted.GetInt64(id));
        player.Notes[Closes] = round.Gone;
        var news = new JsonTree();
        Describe(player, news);
        player.Tell(Battle, news);
        return rest.IsEmpty() ? rest
            : Group<WarGoddess>().Mourn(player, War.Alliances, rest, round.StartOf(BattleRules.RaidDay + 1), round.Gone);
    }

    /// <summary>Adds what the client knows of the field hospital to what it knows of the battle.</summary>
    internal void Describe(Player player, JsonTree battle)
    {
        var round = Round;
        battle["hospital_has_soldier"] = player.State.GetSubJsonTree(Beds)!.IsEmpty() ? 0 : 1;
        battle.SetInt("times.battle_week", BattleRules.RaidDay);
        battle.SetInt64("times.hospital_show_st", round.StartOf(BattleRules.RaidDay));
        battle.SetInt64("times.hospital_wakeup_st", WakesUp(round));
        battle.SetInt64("times.hospital_show_et", round.Gone);
    }

    static long WakesUp(Round round) => round.StartOf(BattleRules.RaidDay + 1) + HalfDay;

    /// <summary>Lets some of each kind go home.</summary>
    static JsonTree Discharge(Player player, Func<JsonTree, long> count)
    {
        var (beds, healed) = (player.State.GetSubJsonTree(Beds)!, new JsonTree());
        foreach (var id in beds.GetKeys())
        {
            var (bed, going) = (beds.GetSubJsonTree(id)!, count(beds.GetSubJsonTree(id)!));
            if (going > 0)
                healed[id] = going;
            if (bed.AddInt64("num", -going) <= 0)
                beds.Remove(id);
            else
                bed["cure"] = 0L;
        }
        player.State.SetInt64(CureTime, 0);
        BarracksActions.Welcome(player, healed);
        return healed;
    }

    static JsonTree Records(Player player, JsonTree soldiers)
    {
        var records = new JsonTree();
        foreach (var id in soldiers.GetKeys())
            records[id] = player.State.GetSubJsonTree("soldier_list." + id);
        return records;
    }
}
