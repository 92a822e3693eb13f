namespace Crownmere.Server;

/// <remarks>The mythic call: every other week the stars bring heroes of legend, one above all.</remarks>
public sealed partial class TavernActions : IKeepsRewards
{
    const string Event = "MYTHIC_CALL";

    /// <summary>The call that goes on now, and its row in the tables.</summary>
    (Round Round, string Row)? CallNow => Calendar.RoundOf(Event) is { } round && round.Start <= Now
        ? (round, RowOf(round.Number)) : null;

    JsonTree? MythicPool => PoolOf(CallNow?.Row);

    string IKeepsRewards.Letter => "mythic_left";

    /// <summary>A call is over: the boxes that the player's draws have reached.</summary>
    JsonTree? IKeepsRewards.TakeLeft(Player player)
    {
        if (player.Notes.GetSubJsonTree("tavern.call") is not { } call || CallNow?.Round.Number == call.GetInt("round", -1))
            return null;
        var (left, row) = (new JsonTree(), RowOf(call.GetInt("round")));
        foreach (var (index, box) in Server.Tables["hero_mythic_call_target"].GetTree(row).Rows)
            if (int.Parse(index) <= call.GetInt("num") && call.GetInt("box." + index) != 1)
                left.AddNumberic(MythicCall.Reward(box.GetSubJsonTree("reward"), MythicCall.MainHero(PoolOf(row)),
                    call.GetString("user_hero")));
        player.Notes.GetSubJsonTree("tavern")!.Remove("call");
        return left;
    }

    /// <summary>Chooses the hero who comes most often. For a day nobody else can be chosen.</summary>
    public JsonTree? setMythicCallHero(Player player, JsonTree request)
    {
        var (call, stone) = (TakeCall(player), request.Id("hero_id"));
        if (MythicPool?.Values.Cast<JsonTree>().Any(prize => prize.GetString("item") == stone) != true
            || Server.Tables["item"].GetInt(stone + ".type") != Soulstones.Type || call.GetInt64("user_hero_time") > Now)
            throw new Refusal(Refusal.BadRequest);
        call["user_hero"] = stone;
        call["user_hero_time"] = Now + Rules.GetInt64("mythic_choice_cd");
        return JsonTree.Create("mythic_call", CallOf(player));
    }

    /// <summary>Opens a box that the player's draws have reached.</summary>
    public JsonTree? getMythicCallBox(Player player, JsonTree request)
    {
        var (call, index) = (TakeCall(player), $"{request.Number("index", 1)}");
        var reward = Server.Tables["hero_mythic_call_target"].GetSubJsonTree($"{CallNow?.Row}.{index}.reward");
        if (reward is null || call.GetInt("num") < int.Parse(index) || call.GetInt("box." + index) == 1)
            throw new Refusal(Refusal.BadRequest);
        call.SetInt("box." + index, 1);
        return JsonTree.Create(
            "syncItem", player.Receive(MythicCall.Reward(reward, MythicCall.MainHero(MythicPool), call.GetString("user_hero"))),
            "mythic_call", CallOf(player));
    }

    string RowOf(int round) => $"{round % Server.Tables["hero_mythic_call"].Count + 1}";

    JsonTree? PoolOf(string? row) => Server.Tables["hero_mythic_call"].GetSubJsonTree($"{row}.1");

    /// <summary>What a player has done in the present call; refuses when there is none.</summary>
    JsonTree TakeCall(Player player) =>
        CallNow is not null ? Book(player).GetSubJsonTree("call")! : throw new Refusal("msg_event_end");

    /// <summary>A day has so many draws. The free one isn't among them, whenever it is taken.</summary>
    void CountStars(JsonTree book, int draws, bool isFree)
    {
        if (CallNow is null)
            throw new Refusal("msg_event_end");
        book.AddInt("call.num", draws);
        if (isFree)
            return;
        book.AddInt("call.day_num", draws);
        if (book.GetInt("call.day_num") > Rules.GetInt("luck_turn_limit"))
            throw new Refusal("every_soldier_limit_cs");
    }

    /// <summary>The present call as a player's client knows it.</summary>
    JsonTree? CallOf(Player player)
    {
        if (CallNow is not var (round, row))
            return null;
        var book = Book(player);
        var call = book.GetSubJsonTree("call")!.Clone();
        (call["cfg_index"], call["et"], call["free_num"]) = (row, round.End, book.GetInt("free." + Mythic));
        return call;
    }
}
