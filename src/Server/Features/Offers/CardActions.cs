namespace Crownmere.Server;

/// <summary>Cards that a player buys for a month, and that bring a gift each day. The longer he keeps the elite card, the more.</summary>
public sealed class CardActions(GameServer server) : ActionGroup(server), ISellPacks, IKeepsRewards
{
    internal const string Family = "month";

    const string First = "1001", Elite = "1009";
    const string Cards = "cards", Since = "since", End = "end", Taken = "taken", Paid = "paid", Returns = "returns";
    const int Month = 30 * Span.Day;

    JsonTree Packs => Server.Tables["payment_pc_h5"];

    JsonTree Steps => Server.Tables["month_up_reward"];

    string IKeepsRewards.Letter => "card_left";

    /// <summary>A card brings its gift also on days on which its owner isn't here.</summary>
    JsonTree? IKeepsRewards.TakeLeft(Player player)
    {
        var (left, today) = (new JsonTree(), Server.Clock.DayOf(Now));
        foreach (var (id, card) in player.Notes.GetTree(Cards).Rows)
        {
            var day = Math.Max(card.GetInt64(Taken), Server.Clock.DayOf(card.GetInt64(Paid)));
            for (; day < Math.Min(today, card.GetInt64(End)); day += Span.Day)
            {
                left.AddNumberic(GiftOf(card, id, day));
                card[Taken] = day + Span.Day;
            }
        }
        return left;
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed != Deed.Purchase || Packs.GetString(what + ".type") != Family)
            return;
        var card = BookOf(player, what);
        if (card.GetInt64(End) <= Now)
        {
            if (what == Elite)
                Welcome(player, card);
            // The days without a card don't count, but the months before do.
            card[Since] = IsKept(card) ? card.GetInt64(Since) + Now - card.GetInt64(End) : Now;
            card[End] = Now;
        }
        card.AddInt64(End, Month);
        card[Paid] = Now;
        player.Notes.SetSubJsonTree($"{Cards}.{what}", card);
        player.Tell("ViewAccumulateReward.month_card_list", View(player));
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        row.GetString("type") == Family && BookOf(player, pack).GetInt64(End) > Now ? "pack_sold_out" : null;

    /// <summary>A second card adds its month.</summary>
    bool ISellPacks.IsVoid(Player player, string pack, JsonTree row) => false;

    /// <summary>Each card as the client knows it, those too that the player doesn't have.</summary>
    internal JsonTree View(Player player)
    {
        var view = new JsonTree();
        foreach (var id in Packs.Keys.Where(id => Packs.GetString(id + ".type") == Family))
        {
            var card = BookOf(player, id);
            var left = Math.Max(0, card.GetInt64(Taken) - Now);
            var (step, isOn) = (StepOf(card), card.GetInt64(End) > Now);
            view[id] = JsonTree.Create("end_time", card.GetInt64(End), "next_time", left, "is_get", left > 0 ? 1 : 0, "ext_index", step,
                "can_buy", isOn ? 0 : 1, "list", JsonTree.Create("background_key", id == First ? "month1" : "month2"),
                "renew_index", card.GetInt(Returns) + 1, "last_buy_time", card.GetInt64(Paid),
                "update_time", isOn ? card.GetInt64(Since) + step * Month : Now + 12 * Month);
        }
        return view;
    }

    /// <summary>Hands over what a card brings today.</summary>
    internal JsonTree Take(Player player, string id)
    {
        var card = BookOf(player, id);
        if (card.GetInt64(End) <= Now || card.GetInt64(Taken) > Now)
            throw new Refusal(Refusal.BadRequest);
        card[Taken] = Server.Clock.NextMidnight;
        var gift = GiftOf(card, id, Now);
        player.Receive(gift);
        return JsonTree.Create("item_list", gift);
    }

    JsonTree GiftOf(JsonTree card, string id, long time)
    {
        var gift = Packs.GetSubJsonTree(id + ".item")!.Clone();
        if (id == Elite)
            gift.AddNumberic(Steps.GetSubJsonTree($"{StepAt(card, time)}")!);
        return gift;
    }

    static JsonTree BookOf(Player player, string id) => player.Notes.GetSubJsonTree($"{Cards}.{id}") ?? new();

    /// <summary>Whoever buys a card again soon after it has ended goes on where he was.</summary>
    bool IsKept(JsonTree card) =>
        card.GetInt64(Paid) > 0 && (Now - card.GetInt64(Paid)) / Span.Day < Rules.GetInt64("month_extra");

    /// <summary>Each month the gifts grow, until the last row of the table.</summary>
    int StepOf(JsonTree card) => card.GetInt64(End) <= Now && !IsKept(card) ? 1 : StepAt(card, Now);

    int StepAt(JsonTree card, long time) =>
        (int)Math.Min(Steps.Count, 1 + Math.Max(0, Math.Min(time, card.GetInt64(End)) - card.GetInt64(Since)) / Month);

    /// <summary>Who comes back to a card after a while gets something by mail.</summary>
    void Welcome(Player player, JsonTree card)
    {
        var gifts = Server.Tables["month_extra_reward"];
        if (card.GetInt64(Paid) == 0 || IsKept(card) || gifts.GetSubJsonTree($"{card.GetInt(Returns) + 1}.reward") is not { } gift)
            return;
        Mail.Send(player, "card_back", gift);
        card[Returns] = Math.Min(gifts.Count - 1, card.GetInt(Returns) + 1);
    }
}
