namespace Crownmere.Server;

/// <summary>The wheel of gems. It turns for lords who buy: for so many diamonds once, and a few times in all.</summary>
[Answers("FeedAction")]
public sealed class GemWheelActions(GameServer server) : ActionGroup(server), IKeepsRewards
{
    const string View = "gemLotteryView", Book = "gem_wheel", Start = Book + ".start", Bought = Book + ".bought", Draws = Book + ".draws";
    const int Days = 14;

    string IKeepsRewards.Letter => "gem_wheel_left";

    List<JsonTree> Prizes => [.. Server.Tables["gem_wheel"].Values.OfType<JsonTree>()];

    public override void MakeVeteran(Player player)
    {
        Settle(player);
        player.Notes.AddInt64(Bought, 2 * Price(player));
    }

    /// <summary>It stands there from the first day on which the player could see it.</summary>
    public override void Settle(Player player)
    {
        if (player.HasAccount && player.Notes.GetInt64(Start) == 0)
            player.Notes.SetInt64(Start, Server.Clock.DayOf(Now));
    }

    public override void Greet(Player player, JsonTree info) => info[View] = gemLotteryView(player, info);

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed != Deed.Purchase || IsOver(player) || !HasDraws(player))
            return;
        player.Notes.AddInt64(Bought, count);
        player.Tell(View, JsonTree.Create("divine_num", player.Notes.GetInt64(Bought)));
    }

    public JsonTree? gemLotteryView(Player player, JsonTree request)
    {
        var start = player.Notes.GetInt64(Start);
        return JsonTree.Create("is_see", 1, "start_time", start, "end_time", start + Days * Span.Day,
            "divine_num", player.Notes.GetInt64(Bought), "divine_num_add", Price(player),
            "draw_num", player.Notes.GetInt(Draws), "max_draw_num", Rules.GetInt("gem_wheel_draws"),
            "config_list", Prizes.ConvertAll(static prize => JsonTree.Create("reward", prize["reward"], "extra", prize["extra"])));
    }

    /// <summary>Turns the wheel. What comes on top of each prize stands in the first row of the table.</summary>
    public JsonTree? gemLotteryDraw(Player player, JsonTree request)
    {
        if (IsOver(player) || !MayTurn(player))
            throw new Refusal(Refusal.BadRequest);
        var prize = Turn(player);
        return JsonTree.Create("id", Prizes.IndexOf(prize) + 1,
            "syncItem", player.Receive(prize.GetSubJsonTree("reward")).Concat(player.Receive(Prizes[0].GetSubJsonTree("extra"))).ToList());
    }

    /// <summary>The wheel goes, and turns once more for each time that the player had left.</summary>
    JsonTree? IKeepsRewards.TakeLeft(Player player)
    {
        if (player.Notes.GetInt64(Start) == 0 || !IsOver(player) || !MayTurn(player))
            return null;
        var left = new JsonTree();
        while (MayTurn(player))
        {
            left.AddNumberic(Turn(player).GetTree("reward"));
            left.AddNumberic(Prizes[0].GetTree("extra"));
        }
        return left;
    }

    JsonTree Turn(Player player)
    {
        player.Notes.AddInt(Draws, 1);
        return Lots.Draw(Prizes, Server.Chance);
    }

    bool IsOver(Player player) => Now > player.Notes.GetInt64(Start) + Days * Span.Day;

    bool HasDraws(Player player) => player.Notes.GetInt(Draws) < Rules.GetInt("gem_wheel_draws");

    bool MayTurn(Player player) => HasDraws(player) && player.Notes.GetInt64(Bought) >= Price(player);

    /// <summary>What the player must have bought in all before the wheel turns again.</summary>
    long Price(Player player) => (player.Notes.GetInt(Draws) + 1) * Rules.GetInt64("gem_wheel_price");
}
