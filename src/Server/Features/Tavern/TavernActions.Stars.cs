namespace Crownmere.Server;

/// <summary>How far the operator has moved the calendar of the mythic calls.</summary>
public sealed class StarCalendar : Record;

/// <remarks>The mythic call: every other week the stars bring heroes of legend, one above all.</remarks>
public sealed partial class TavernActions
{
    const int Week = 7 * 24 * 60 * 60, Round = 2 * Week;

    readonly Records<StarCalendar> m_calendar = new(server, "stars");

    /// <summary>The call that goes on now: when it began, and its row in the tables.</summary>
    (long Start, string Row)? CallNow
    {
        get
        {
            var age = Now + (m_calendar.Find("1")?.State.GetInt64("ahead") ?? 0) - Server.Realm.Born;
            return age % Round < Week ? (Now - age % Round, $"{age / Round % Server.Tables["hero_mythic_call"].Count + 1}") : null;
        }
    }

    JsonTree? MythicPool => Server.Tables["hero_mythic_call"].GetSubJsonTree($"{CallNow?.Row}.1");

    [Command(": the stars begin to call heroes of legend, or fall silent")]
    public string stars(string arguments)
    {
        var calendar = m_calendar.Find("1") is { } known ? m_calendar.Take(known) : m_calendar.Create("1");
        var rest = (Now + calendar.State.GetInt64("ahead") - Server.Realm.Born) % Round;
        calendar.State.SetInt64("ahead", calendar.State.GetInt64("ahead") + (rest < Week ? Week : Round) - rest);
        return CallNow is null ? "The stars are silent." : "The stars call.";
    }

    /// <summary>Chooses the hero who comes most often. For a day nobody else can be chosen.</summary>
    public JsonTree? setMythicCallHero(Player player, JsonTree request)
    {
        var (call, stone) = (TakeCall(player), request.Id("hero_id"));
        if (MythicPool?.Values.Cast<JsonTree>().Any(prize => prize.GetString("item") == stone) != true
            || Server.Tables["item"].GetInt(stone + ".type") != SoulStone || call.GetInt64("user_hero_time") > Now)
            throw new Refusal(Refusal.BadRequest);
        (call["user_hero"], call["user_hero_time"]) = (stone, Now + Server.Tables["tolvar_rule"].GetInt64("mythic_choice_cd"));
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

    /// <summary>What a player has done in the present call; refuses when there is none.</summary>
    JsonTree TakeCall(Player player) =>
        CallNow is not null ? Book(player).GetSubJsonTree("call")! : throw new Refusal("msg_event_end");

    void CountStars(JsonTree book, int draws)
    {
        if (CallNow is null)
            throw new Refusal("msg_event_end");
        if (book.GetInt("call.day_num") + draws > Server.Tables["tolvar_rule"].GetInt("luck_turn_limit"))
            throw new Refusal("every_soldier_limit_cs");
        book.AddInt("call.num", draws);
        book.AddInt("call.day_num", draws);
    }

    /// <summary>The present call as a player's client knows it.</summary>
    JsonTree? CallOf(Player player)
    {
        if (CallNow is not var (start, row))
            return null;
        var book = Book(player);
        var call = book.GetSubJsonTree("call")!.Clone();
        (call["cfg_index"], call["et"], call["free_num"]) = (row, start + Week, book.GetInt("free." + Mythic));
        return call;
    }
}
