/*
 * Runs essences through slots kept in the player's state under "1" to "3", each a tree with an id
 * and, once started, an end_time. Settle fills free slots from the bag, alchemyRun starts one
 * slot, and getAlchemy pays out a ripe one, empties its slot and logs the reward in the player's
 * notes. Kinds, ripening times and rewards come from the table tolvar_lair_de.
 */
namespace Crownmere.Server;

/// <summary>
/// The alchemist: three slots for essences, which come from the lairs of the world and ripen one at a time. What finds no free slot waits
/// in the bag.
/// </summary>
[Answers("BuildingAction")]
public sealed class AlchemyActions(GameServer server) : ActionGroup(server)
{
    const string StillRipening = "Maincity_172";
    const int EssenceSlots = 3;
    const int EssenceRecords = 20;

    public override void MakeVeteran(Player player)
    {
        // Without an end_time this essence lies ready to be started, not ripening.
        Essences(player)["1"] = JsonTree.Create("id", "ESSENCE2");
        player.Notes.SetSubJsonTreeList("alchemy", [Record("ESSENCE1", Now - 2 * Span.Hour), Record("ESSENCE3", Now - 25 * Span.Hour)]);

        JsonTree Record(string id, long time) => JsonTree.Create("time", time, "rewardList", Reward(id));
    }

    public JsonTree? alchemyView(Player player, JsonTree request) =>
        JsonTree.Create("alchemy_data", Essences(player), "logList", player.Notes.GetSubJsonTreeList("alchemy"));

    public JsonTree? alchemyRun(Player player, JsonTree request)
    {
        var (place, slot) = Essence(player, request);
        // Another slot blocks only while its end_time is still ahead, so a ripe essence left there
        // doesn't. The chosen slot must have no end_time at all, or a ripe one could be started
        // again.
        if (Essences(player).Values.OfType<JsonTree>().Any(other => other.GetInt64("end_time") > Now) || slot.ContainsKey("end_time"))
            throw new Refusal("Maincity_422");
        var id = slot.GetString("id");
        slot["end_time"] = Now + Server.Tables["tolvar_lair_de"].GetInt64(id + ".change_time");
        Report(player, Deed.Alchemy);
        return JsonTree.Create("pos", place, "id", id, "end_time", slot["end_time"]);
    }

    /// <summary>Throws an essence away, also while it ripens.</summary>
    public void delAlchemy(Player player, JsonTree request) => Essences(player).Remove(Essence(player, request).Place);

    public JsonTree? getAlchemy(Player player, JsonTree request)
    {
        var (place, slot) = Essence(player, request);
        // An essence that was never started counts as ending at the far end of time, so it is
        // refused like one still ripening. An end up to ClockError ahead of Now is accepted.
        var end = slot.GetInt64("end_time", long.MaxValue);
        if (end > Now + Prices.ClockError)
            throw new Refusal(StillRipening, JsonTree.Create("end_time", slot.GetInt64("end_time")));
        var reward = Reward(slot.GetString("id"));
        Essences(player).Remove(place);
        // The newest record goes first; with 19 older ones kept, the log stays at 20.
        player.Notes.SetSubJsonTreeList("alchemy",
            [JsonTree.Create("time", Now, "rewardList", reward), .. player.Notes.GetSubJsonTreeList("alchemy").Take(EssenceRecords - 1)]);
        return JsonTree.Create("item_list", reward, "syncItem", player.Receive(reward));
    }

    [Command("[1 to 5]: everyone brings an essence home from a lair")]
    public string essence(string arguments)
    {
        var id = $"ESSENCE{(arguments.Length > 0 ? arguments : "1")}";
        if (!Server.Tables["tolvar_lair_de"].ContainsKey(id))
            return $"There is no {id}";
        foreach (var player in Server.Players.TakePresent())
        {
            player.Change(id, 1);
            Settle(player);
        }
        return "";
    }

    /// <summary>Brings essences from the bag to free slots, the best first: small ones come in faster than they ripen.</summary>
    public override void Settle(Player player)
    {
        var slots = Essences(player);
        // The highest lv goes first and may take all free slots before a lower kind gets one.
        foreach (var (id, _) in Server.Tables["tolvar_lair_de"].Rows.OrderByDescending(static kind => kind.Row.GetInt("lv")))
            while (slots.Count < EssenceSlots && player.Count(id) > 0)
            {
                // Takes the lowest free number: with "1" and "3" in use, it is 2.
                var place = Enumerable.Range(1, EssenceSlots).First(place => !slots.ContainsKey($"{place}"));
                slots[$"{place}"] = JsonTree.Create("id", id);
                player.Change(id, -1);
            }
    }

    /// <summary>
    /// The copy keeps the shared table apart from what the log and the player receive.
    /// </summary>
    JsonTree Reward(string id) => Server.Tables["tolvar_lair_de"].GetSubJsonTree(id + ".reward")!.Clone();

    /// <summary>
    /// Callers add and remove slots directly in the returned tree.
    /// </summary>
    static JsonTree Essences(Player player)
    {
        player.Default("alchemy_data", new JsonTree());
        return player.State.GetSubJsonTree("alchemy_data")!;
    }

    static (string Place, JsonTree Slot) Essence(Player player, JsonTree request)
    {
        var place = request.Id("pos_id");
        return Essences(player).GetSubJsonTree(place) is { } slot ? (place, slot) : throw new Refusal(Refusal.BadRequest);
    }
}
