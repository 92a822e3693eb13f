/*
 * Lets a lord spend evenings with the lovers he has won, and keeps the energies for calls,
 * searches and luck. An energy is stored as a count and a start time in the player's state, and
 * what he has now is reckoned from both through Recovery; so the code asks Left before it decides
 * anything, and spending and refilling both write through Change. Random evenings take CALL energy
 * and a chosen one takes diamonds, but they all end in Meet, which adds hearts, draws gifts, asks
 * for children and builds the reply.
 */
namespace Crownmere.Server;

/// <summary>Evenings with the lovers, and the energies that evenings and visits take.</summary>
[Answers("LadyAction")]
public sealed class LoverCallActions(GameServer server) : ActionGroup(server)
{
    const int HeartsOfCall = 10, CharmOfHeart = 20, Diamonds = 10;

    /// <summary>Where each energy is kept, by its row in "lord_power".</summary>
    static readonly Dictionary<string, (string Count, string Start)> s_places = new()
    {
        ["CALL"] = ("CallNum", "CallCDStartTime"), ["SEARCH"] = ("FindNum", "FindCDStartTime"), ["LUCK"] = ("LuckyNum", "LuckyCDStartTime"),
    };

    /// <summary>
    /// LUCK begins at 0 and has to be filled with items, while the others begin at "power_restore",
    /// the same number that Left hands to Recovery.
    /// </summary>
    public override void Prepare(Player player)
    {
        foreach (var (energy, (count, start)) in s_places)
        {
            player.Default($"{LoverActions.Info}.{count}", energy == "LUCK" ? 0 : Row(energy).GetInt("power_restore"));
            player.Default($"{LoverActions.Info}.{start}", Now);
        }
    }

    public JsonTree? CallRecoverTimes(Player player, JsonTree request) => Refill(player, request, "CALL", "LOVE_DAN", "call");

    public JsonTree? FindRecoverTimes(Player player, JsonTree request) => Refill(player, request, "SEARCH", "SEARCH_DAN", "search");

    public JsonTree? FindAddLucky(Player player, JsonTree request) => Refill(player, request, "LUCK", "LUCK_DAN", "luck");

    public JsonTree? CallRand(Player player, JsonTree request)
    {
        // A player without lovers is refused here, before any energy is taken.
        var lovers = Lovers(player);
        Spend(player, "CALL", 1);
        return Meet(player, [Server.Chance.Pick(lovers)]);
    }

    /// <summary>An evening with a chosen one costs diamonds, the more the closer they are. It brings them closer still.</summary>
    public JsonTree? CallOne(Player player, JsonTree request)
    {
        var id = request.Id("id");
        // The price is read before the intimacy rises: at intimacy 5 this evening costs 15
        // diamonds and the next one 16. No CALL energy is taken.
        player.PayDiamonds(LoverActions.Lover(player, id).GetInt64(LoverActions.Intimacy) + Diamonds);
        Group<LoverActions>().Raise(player, id, LoverActions.Intimacy, 1);
        return Meet(player, [id]);
    }

    public JsonTree? CallAll(Player player, JsonTree request)
    {
        // The number of calls is fixed before Spend lowers the energy, since the draws below need
        // it.
        var (lovers, calls) = (Lovers(player), Left(player, "CALL"));
        if (CityOf(player).Level(City.Castle) < Rules.GetInt("call_a"))
            throw new Refusal(Refusal.BadRequest);
        // With no energy left this asks for 1, so that Spend refuses; asking for 0 would pass and
        // give an empty round of evenings.
        Spend(player, "CALL", Math.Max(1, calls));
        return Meet(player, [.. Enumerable.Range(0, calls).Select(_ => Server.Chance.Pick(lovers))]);
    }

    /// <summary>How much there is of an energy now.</summary>
    internal int Left(Player player, string energy)
    {
        var (stored, start) = Stored(player, energy);
        return Recovery.Count(stored, start, Now, Row(energy).GetInt("power_restore"), Row(energy).GetInt("time"));
    }

    internal void Spend(Player player, string energy, int count)
    {
        if (Left(player, energy) < count)
            throw new Refusal(energy == "CALL" ? "lover_summon_tip1" : "street_tired");
        Change(player, energy, -count);
    }

    /// <summary>What a reply says of an energy.</summary>
    internal static void Tell(Player player, string energy, JsonTree reply)
    {
        // Gives the stored pair as it stands, without reckoning what has recovered since the start
        // time.
        var (count, start) = s_places[energy];
        reply[count] = player.State.GetInt($"{LoverActions.Info}.{count}");
        reply[start] = player.State.GetInt64($"{LoverActions.Info}.{start}");
    }

    static List<string> Lovers(Player player) => LoverActions.Won(player) is { Count: > 0 } lovers ? lovers : throw new Refusal("lover_20");

    JsonTree Row(string energy) => Server.Tables["lord_power"].GetSubJsonTree(energy)!;

    static (int Count, long Start) Stored(Player player, string energy)
    {
        var (count, start) = s_places[energy];
        return (player.State.GetInt($"{LoverActions.Info}.{count}"), player.State.GetInt64($"{LoverActions.Info}.{start}"));
    }

    void Change(Player player, string energy, int difference)
    {
        // Left must be read before either value is written, because it is reckoned from both. What
        // has recovered so far thus goes into the new count, and StartAfter sets the time from
        // which recovery goes on.
        var ((count, start), before, row) = (s_places[energy], Left(player, energy), Row(energy));
        player.State.SetInt64($"{LoverActions.Info}.{start}",
            Recovery.StartAfter(before, Stored(player, energy).Start, Now, row.GetInt("power_restore"), row.GetInt("time")));
        player.State.SetInt($"{LoverActions.Info}.{count}", before + difference);
    }

    /// <summary>Turns items into energy; diamonds pay for those that the player lacks.</summary>
    JsonTree Refill(Player player, JsonTree request, string energy, string item, string effect)
    {
        var count = Math.Max(1, request.Number("item_num"));
        var gain = Server.Tables["item"].GetInt64($"{item}.effect.{effect}") * count;
        if (request.Id("item_id") != item)
            throw new Refusal(Refusal.BadRequest);
        // Filling up to "power_max" exactly is allowed: with 4 left and a most of 10, a gain of 6
        // passes and 7 is refused. This comes before the items are taken, and it also keeps the
        // gain small enough for the cast to int below.
        if (Left(player, energy) + gain > Row(energy).GetInt("power_max"))
            throw new Refusal("lover_rested");
        Prices.TakeOrBuy(player, item, count);
        Change(player, energy, (int)gain);
        var reply = new JsonTree();
        Tell(player, energy, reply);
        return reply;
    }

    /// <summary>Lovers whom the lord has called give him their hearts, and now and then something to take along.</summary>
    JsonTree Meet(Player player, List<string> called)
    {
        var gains = new JsonTree();
        foreach (var id in called)
        {
            var lover = LoverActions.Lover(player, id);
            // Whole division drops the rest: a charm of 50 gives 10 + 2 = 12 hearts. A lover who
            // is called twice gets this twice.
            lover.AddInt64(LoverActions.Hearts, HeartsOfCall + lover.GetInt64(LoverActions.Charm) / CharmOfHeart);
            // The draw is a position among the rows, and a position past the last row means no
            // gift. The number of rows is therefore the chance in percent: with 30 rows, 30 draws
            // of 100 bring something.
            if (Server.Tables["girl_evening"].Values.OfType<JsonTree>().ElementAtOrDefault(Server.Chance.Next(100)) is not { } gift)
                continue;
            var item = gift.GetString("item");
            if (!Group<Exchange>().IsKept(player, item))
                gains.AddInt64(item, 1);
        }
        Report(player, Deed.LoverCall, count: called.Count);
        var reply = Group<LoverActions>().Reply(player);
        Tell(player, "CALL", reply);
        // Her hearts have been added up; with the number of her evenings the game finds what each of them brought.
        var evenings = called.CountBy(static id => id).ToDictionary();
        // Each evening may bring a child, however many there are at once.
        var children = called.ConvertAll(id => Group<ChildBirths>().Bear(player, id));
        if (children.OfType<JsonTree>().ToArray() is { Length: > 0 } born)
            ChildActions.Tell(reply, born);
        // The children stand in the same order as the calls, with null where none was born, so Zip
        // pairs them rightly. There is one entry for each evening, not for each lover: calls of A,
        // B, A give "Num" 2, 1, 2.
        reply["CallIds"] = called.Zip(children, (id, child) =>
            JsonTree.Create("Id", id, "Num", evenings[id], "Qual", child?.GetInt("Qual") ?? 0)).ToList();
        reply["syncItem"] = player.Receive(gains);
        return reply;
    }
}
