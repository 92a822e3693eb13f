namespace Crownmere.Server;

/// <summary>What things cost in diamonds, and paying for work that shall be done at once.</summary>
/// <param name="hasten">Hears by how many seconds a player's items have cut work short.</param>
public sealed class Prices(GameTables tables, ServerClock clock, Action<Player, long> hasten)
{
    /// <summary>The client's clock may be so many seconds ahead when it says that work is done or free.</summary>
    public const int ClockError = 1;

    /// <summary>Seconds at the end of a build or a research that the player's VIP level makes free.</summary>
    public long FreeSeconds(Player player) => VipRules.FreeSeconds(tables, player.State.GetInt("user_info.vip_lv"));

    public bool IsRestFree(Player player, long seconds) => seconds <= FreeSeconds(player) + ClockError;

    /// <summary>Seconds of a build or a research that must be paid for.</summary>
    public long PaidSeconds(Player player, long seconds) => Math.Max(0, seconds - FreeSeconds(player));

    /// <summary>The price of an item; refuses one that isn't for sale.</summary>
    public long Item(string id) =>
        DiamondPrices.OfItem(tables, id) is > 0 and var price ? price : throw new Refusal(Refusal.NotEnough);

    /// <summary>Pays a cost and a time outright; diamonds stand in for all that is missing.</summary>
    public void PayNow(Player player, JsonTree cost, double times, long seconds)
    {
        var (held, missing) = (new JsonTree(), new List<(string Id, long Amount)>());
        foreach (var id in cost.Keys)
        {
            var amount = WholePrice.Of(cost, id, times);
            held[id] = Math.Min(amount, player.Count(id));
            if (amount > player.Count(id))
                missing.Add((id, amount - player.Count(id)));
        }
        if (missing.Exists(one => DiamondPrices.Of(tables, one.Id, one.Amount) == 0))
            throw new Refusal(Refusal.NotEnough);
        player.PayDiamonds(DiamondPrices.AtOnce(tables, seconds, missing));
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
        return Spend(player, plan, seconds);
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
                player.PayDiamonds(DiamondPrices.Of(tables, DiamondPrices.Time, seconds));
                return (clock.Now, []);
            case 2:
                var plan = Plan(player, effect, seconds, out var left);
                return (left <= ClockError ? clock.Now : clock.Now + left, Spend(player, plan, seconds - left));
            default:
                throw new Refusal(refusal, JsonTree.Create("end_time", end));
        }
    }

    /// <summary>Spends owned items; diamonds buy the missing ones.</summary>
    public void TakeOrBuy(Player player, string item, long count)
    {
        BuyMissing(player, item, count);
        player.Change(item, -count);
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

    /// <summary>Spends a number of one speed-up, as far as the work still needs them, and moves its end. What is free needs none.</summary>
    public long SpeedUp(Player player, Work work, string item, long count, long now)
    {
        var seconds = Hourglasses.Seconds(tables, item, work.Effect);
        if (seconds <= 0)
            throw new Refusal(Refusal.BadRequest);
        var left = work.Kind is WorkKind.Build or WorkKind.Research ? PaidSeconds(player, work.End - now) : work.End - now;
        var used = Math.Min(count, (left + seconds - 1) / seconds);
        if (used < 1)
            return work.End;
        TakeOrBuy(player, item, used);
        var end = Math.Max(now, work.End - seconds * used);
        hasten(player, work.End - end);
        work.SetEnd(end);
        return end;
    }

    /// <summary>The speed-ups of the player's bag that together cover a time; see <see cref="Hourglasses.Plan"/>.</summary>
    public JsonTree Plan(Player player, string effect, long seconds, out long left) =>
        Hourglasses.Plan(tables, player.State.GetSubJsonTree("bagView.item_list")!, effect, seconds, out left);

    /// <summary>Carries a plan out and gives the entries for the reply's "syncItem" list.</summary>
    /// <param name="seconds">What it covers.</param>
    public List<JsonTree> Spend(Player player, JsonTree plan, long seconds)
    {
        hasten(player, seconds);
        return [.. plan.Keys.Select(item => player.Change(item, plan.GetInt64(item)))];
    }
}
