namespace Crownmere.Server;

/// <summary>What things cost in diamonds, and paying for work that shall be done at once.</summary>
public sealed class Prices(GameTables tables, ServerClock clock)
{
    /// <summary>The client's clock may be so many seconds ahead when it says that work is done or free.</summary>
    public const int ClockError = 1;

    const int Tiers = 13;
    const string AnyWork = "spd_time";

    /// <summary>The small items that give back the time by which spent speed-ups went too far.</summary>
    static readonly Dictionary<string, string[]> s_change = new()
    {
        ["spd_build"] = ["SPDB1"],
        ["spd_research"] = ["SPDR1"],
        ["spd_soldier"] = ["SPDT1", "SPDT6"],
    };

    /// <summary>Seconds at the end of a build or a research that the player's VIP level makes free.</summary>
    public long FreeSeconds(Player player) =>
        tables["payment_vip_effect"].GetInt64($"{player.State.GetInt("user_info.vip_lv")}.vip_effect.free_time");

    public bool IsRestFree(Player player, long seconds) => seconds <= FreeSeconds(player) + ClockError;

    /// <summary>Seconds of a build or a research that must be paid for.</summary>
    public long PaidSeconds(Player player, long seconds) => Math.Max(0, seconds - FreeSeconds(player));

    /// <summary>The price of an amount of a resource, or of seconds ("T"); rounded as the client shows it.</summary>
    public long Diamonds(string id, long amount)
    {
        var row = tables["f_res_buy"].GetSubJsonTree(id);
        if (row is null || amount <= 0)
            return 0;
        var tier = Enumerable.Range(1, Tiers).FirstOrDefault(tier => row.GetInt64($"limit_num{tier}") >= amount, Tiers);
        var rate = row.GetFloat($"num{tier}") is var own && own > 0 ? own : row.GetFloat($"num{Tiers}");
        return (long)Math.Max(1, 1 / rate * amount);
    }

    /// <summary>The price of an item; refuses one that isn't for sale.</summary>
    public long Item(string id) =>
        tables["item_sell"].GetInt64(id + ".D_purchase") is > 0 and var price ? price : throw new Refusal(Refusal.NotEnough);

    /// <summary>Pays a cost and a time outright; diamonds stand in for all that is missing.</summary>
    public void PayNow(Player player, JsonTree cost, double times, long seconds)
    {
        var diamonds = Diamonds("T", seconds);
        var held = new JsonTree();
        foreach (var id in cost.Keys)
        {
            var amount = Player.Amount(cost, id, times);
            held[id] = Math.Min(amount, player.Count(id));
            if (amount > player.Count(id))
                diamonds += tables["f_res_buy"].ContainsKey(id)
                    ? Diamonds(id, amount - player.Count(id))
                    : Item(id) * (amount - player.Count(id));
        }
        player.PayDiamonds(diamonds);
        player.Pay(held);
    }

    /// <summary>
    /// Pays for work that is done at once, its time with diamonds (type 1) or speed-up items (2), and gives the spent items.
    /// </summary>
    public List<JsonTree> PayNow(Player player, int type, JsonTree cost, double times, long seconds, string effect)
    {
        if (type == 1)
        {
            PayNow(player, cost, times, seconds);
            return [];
        }
        var plan = Plan(player, effect, seconds, out var left);
        if (type != 2 || left > 0)
            throw new Refusal(Refusal.NotEnough);
        player.Pay(cost, times);
        return Spend(player, plan);
    }

    /// <summary>
    /// Ends work that is done (type 0); diamonds (1) or speed-up items (2) pay for the rest of work that isn't. Gives the new end.
    /// </summary>
    public (long End, List<JsonTree> Items) Finish(Player player, long end, int type, string effect, string refusal)
    {
        var seconds = end - clock.Now;
        if (seconds <= ClockError)
            return (clock.Now, []);
        switch (type)
        {
            case 1:
                player.PayDiamonds(Diamonds("T", seconds));
                return (clock.Now, []);
            case 2:
                var plan = Plan(player, effect, seconds, out var left);
                return (left <= ClockError ? clock.Now : clock.Now + left, Spend(player, plan));
            default:
                throw new Refusal(refusal, JsonTree.Create("end_time", end));
        }
    }

    /// <summary>What it takes to heal soldiers or to repair traps.</summary>
    public (JsonTree Cost, double Seconds) Mending(JsonTree units)
    {
        var cost = new JsonTree();
        var seconds = 0.0;
        foreach (var id in units.Keys)
        {
            var row = tables.Row("soldier", id);
            var resources = row.GetSubJsonTree("need_res")!;
            foreach (var resource in resources.Keys)
                cost[resource] = cost.GetDouble(resource)
                    + resources.GetFloat(resource) * row.GetFloat("heal_cost_rate") * units.GetInt64(id);
            seconds += row.GetDouble("train_time") * row.GetFloat("time_cost_rate") * units.GetInt64(id);
        }
        return (cost, seconds);
    }

    /// <summary>Spends owned items; diamonds buy the missing ones.</summary>
    public JsonTree TakeOrBuy(Player player, string item, long count)
    {
        BuyMissing(player, item, count);
        return player.Change(item, -count);
    }

    /// <summary>Buys as many items as the player lacks of a number.</summary>
    public void BuyMissing(Player player, string item, long count)
    {
        if (count is < 1 or > int.MaxValue)
            throw new Refusal(Refusal.BadRequest);
        var missing = count - player.Count(item);
        if (missing <= 0)
            return;
        player.PayDiamonds(Item(item) * missing);
        player.Change(item, missing);
    }

    /// <summary>The seconds that one item takes off a kind of work; 0 for an item of another kind.</summary>
    public long SecondsOf(string item, string effect) => tables["item"].GetSubJsonTree(item + ".effect") is { } effects
        ? Math.Max(effects.GetInt64(effect), effects.GetInt64(AnyWork))
        : 0;

    /// <summary>Spends a number of one speed-up and moves the end of the work.</summary>
    public (long End, JsonTree Item) SpeedUp(Player player, Work work, string item, long count, long now)
    {
        var seconds = SecondsOf(item, work.Effect);
        if (seconds <= 0)
            throw new Refusal(Refusal.BadRequest);
        var spent = TakeOrBuy(player, item, count);
        var end = Math.Max(now, work.End - seconds * count);
        work.SetEnd(end);
        return (end, spent);
    }

    /// <summary>The items of the bag that together cover a time, those made for the work first; the last ones give change.</summary>
    /// <param name="left">The seconds that the bag can't cover.</param>
    public JsonTree Plan(Player player, string effect, long seconds, out long left)
    {
        var plan = new JsonTree();
        var items = player.State.GetSubJsonTree("bagView.item_list")!.Keys
            .Where(item => SecondsOf(item, effect) > 0)
            .OrderBy(item => tables["item"].HaveOwnValue($"{item}.effect.{effect}") ? 0 : 1)
            .ThenByDescending(item => tables["item"].GetInt(item + ".sort"));
        foreach (var item in items.TakeWhile(_ => seconds > 0))
        {
            var each = SecondsOf(item, effect);
            var count = Math.Min(player.Count(item), (seconds + each - 1) / each);
            plan[item] = -count;
            seconds -= count * each;
        }
        left = Math.Max(0, seconds);
        foreach (var item in s_change.GetValueOrDefault(effect, []))
            if (SecondsOf(item, effect) is > 0 and var each && -seconds / each is > 0 and var count)
            {
                plan[item] = plan.GetInt64(item) + count;
                seconds += count * each;
            }
        return plan;
    }

    /// <summary>Carries a plan out and gives the entries for the reply's "syncItem" list.</summary>
    public static List<JsonTree> Spend(Player player, JsonTree plan) =>
        [.. plan.Keys.Select(item => player.Change(item, plan.GetInt64(item)))];
}
