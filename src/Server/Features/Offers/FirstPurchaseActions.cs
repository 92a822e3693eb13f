namespace Crownmere.Server;

/// <summary>A hero and some items, once, for whoever has bought his first pack.</summary>
[Answers("FeedAction")]
public sealed class FirstPurchaseActions(GameServer server) : ActionGroup(server)
{
    const string Gift = "first_pay_gift";
    const int Waits = 0, Taken = 1;

    JsonTree Row => Server.Tables["payment_first_giving"];

    /// <summary>Purchases from before there was a gift count too.</summary>
    public override void Prepare(Player player)
    {
        if (PackActions.PaymentsOf(player) > 0)
            player.Default(Gift, Waits);
    }

    public override void MakeVeteran(Player player) => player.State[Gift] = Taken;

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed == Deed.Purchase)
            player.Default(Gift, Waits);
    }

    /// <summary>The reply tells how strong the hero is, or that soul stones came for him.</summary>
    public JsonTree? getFirstPayReward(Player player, JsonTree request)
    {
        if (player.State.GetInt(Gift, -1) != Waits)
            throw new Refusal(Refusal.BadRequest);
        player.State[Gift] = Taken;
        foreach (var (part, value) in Row.GetSubJsonTree("reward")!)
            if (part != "0" && value is JsonTree items)
                player.Receive(items);
        var id = Row.GetSubJsonTree("reward.0")!.Keys.First();
        if (Group<HeroActions>().Join(player, id) is { } hero)
            return JsonTree.Create("to_soul", false, "sword", hero["sword"]);
        player.Change(id + "S", Row.GetInt64("to_ss_num"));
        return JsonTree.Create("to_soul", true);
    }
}
