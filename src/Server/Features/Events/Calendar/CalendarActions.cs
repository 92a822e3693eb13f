namespace Crownmere.Server;

/// <summary>How far each event was moved ahead, in seconds. The notes say which round alone was moved so, and by how much.</summary>
public sealed class EventShifts : Record;

/// <summary>When events take place. The table "event_schedule" has a row for each that there is.</summary>
[Answers("AttackAction")]
public sealed class CalendarActions(GameServer server) : ActionGroup(server)
{
    const int DaysShown = 14;

    /// <summary>
    /// Events that come more rarely, such as wars and seasons, stay where they were moved: others are reckoned from them.
    /// </summary>
    const int MostDaysBetween = 14;

    /// <summary>What a player can't join yet stands behind all others.</summary>
    const int LastInSort = 1000;

    const string Seen = "events_seen", Number = "number", By = "by";

    readonly Records<EventShifts> m_shifts = new(server, "event");

    JsonTree Schedule => Server.Tables["event_schedule"];

    public override void Greet(Player player, JsonTree info) =>
        (info["activityCalendar"], info["open_zero_time"]) = (activityCalendar(player, info), World);

    /// <summary>All that happens within the next two weeks.</summary>
    public JsonTree? activityCalendar(Player player, JsonTree request)
    {
        var entries = new JsonTree();
        foreach (var key in Schedule.Keys.Where(key => Schedule.GetInt(key + ".hidden") == 0))
            if (Rounds(player, key) is { Count: > 0 } rounds)
            {
                entries[key] = Entry(player, key, rounds);
                EventOf(key)?.DescribeEntry(player, entries.GetSubJsonTree(key)!);
            }
        return JsonTree.Create("data", entries);
    }

    /// <summary>The events that go on now and have a card among the activities.</summary>
    public JsonTree? activityView(Player player, JsonTree request)
    {
        var cards = (
            from key in Server.Tables["f_activity_reward"].Keys
            where Schedule.ContainsKey(key)
            let round = RoundOf(player, key)
            where round?.Start <= Now
            select JsonTree.Create(
                "key", key, "open", MayJoin(player, key) ? 1 : 0, "fn", Now < round.End ? 2 : 3, "stamp", round.End,
                "last_time", round.End - Now,
                "start_time", round.Start, "end_time", round.End, "endTime", round.End,
                "act_open_time", round.Start, "reward_time", round.End, "act_end_time", round.Gone)).ToList();
        foreach (var card in cards)
            EventOf(card.GetString("key"))?.Describe(player, card);
        // What has no rounds, such as the arena, is always open.
        cards.AddRange(Server.Tables["f_activity_reward"].Keys.Where(key => !Schedule.ContainsKey(key))
            .Select(static key => JsonTree.Create("key", key, "open", 1, "fn", 1)));
        return JsonTree.Create("data", cards);
    }

    [Command("<event> start|claim|end: begins an event's next round, ends its play, or ends the round; alone it tells the calendar")]
    public string events(string arguments)
    {
        if (arguments.Split(' ') is not [var key, var stage] || !Schedule.ContainsKey(key))
            return string.Join('\n', Schedule.Keys.Select(key => $"{key} {At(key, World, Now)}"));
        if (At(key, World, Now) is not { } round)
            return "It won't come again.";
        var time = stage switch
        {
            "claim" => round.End,
            "end" => round.Gone,
            _ => round.Start > Now ? round.Start : At(key, World, round.Gone)?.Start ?? Now,
        };
        Advance(key, Math.Max(0, time - Now));
        return $"{At(key, World, Now)}";
    }

    /// <summary>Begins an event's next round at once, unless one goes on. For those who shall see everything.</summary>
    internal void Begin(string key)
    {
        if (At(key, World, Now) is { } round && round.Start > Now)
            Hasten(key, round, round.Start - Now);
    }

    /// <summary>Moves an event ahead of the clock.</summary>
    internal void Advance(string key, long seconds) => TakeShifts().State.AddInt64(key, seconds);

    /// <summary>Moves one round of an event ahead. The next one comes on its own day, so that not all stay in step for ever.</summary>
    void Hasten(string key, Round round, long seconds)
    {
        var (row, shifts) = (Schedule.GetTree(key), TakeShifts());
        var guest = shifts.Notes.GetSubJsonTree(key);
        if (guest is not null && guest.GetInt(Number) < round.Number)
        {
            Advance(key, -guest.GetInt64(By));
            shifts.Notes.Remove(key);
            guest = null;
        }
        Advance(key, seconds);
        var every = row.GetInt("every");
        if (every <= MostDaysBetween && every > row.GetInt("play") + row.GetInt("claim") && !row.ContainsKey("from"))
            shifts.Notes[key] = JsonTree.Create(Number, round.Number, By, seconds + (guest?.GetInt64(By) ?? 0));
    }

    /// <summary>Begins an event's next round, unless one is played now.</summary>
    internal void Bring(string key)
    {
        if (RoundOf(key) is { } over && over.End <= Now)
            Advance(key, over.Gone - Now);
        Begin(key);
    }

    /// <summary>Begins an event's next round, and lets two days of it pass, in which other lords have done something.</summary>
    internal void BringOthersFirst(string key)
    {
        Bring(key);
        if (RoundOf(key) is { } round && round.DayAt(Now) == 1)
            Hasten(key, round, 2 * Span.Day);
    }

    /// <summary>The round of an event that goes on, or the next one, where it is the same for all players.</summary>
    internal Round? RoundOf(string key) => At(key, World, Now);

    /// <summary>The one that went on at an earlier time, or the first after it.</summary>
    internal Round? RoundOf(string key, long time) => At(key, World, time);

    /// <summary>The round that goes on for one player, or the first after it.</summary>
    internal Round? RoundOf(Player player, string key) => At(key, SinceOf(player, key), Now);

    /// <summary>
    /// Whether a player has come far enough for an event. Who is in a round already stays in it, and whoever had the event when it began to
    /// ask for a higher castle keeps it.
    /// </summary>
    internal bool MayJoin(Player player, string key) => IsIn(player, key) || WaitsUntil(player, key) == 0
        && (CityOf(player).Level("1") >= Schedule.GetInt(key + ".castle") || player.State.GetInt($"function_unlock.{key}.kept") == 1)
        && player.State.GetInt("lord.lv") >= Schedule.GetInt(key + ".lord");

    /// <summary>Until when a contest of a kingdom is closed to a player who has just moved there; 0 when it isn't.</summary>
    long WaitsUntil(Player player, string key)
    {
        var end = MoveActions.MovedAt(player) + Span.Day;
        return Schedule.GetInt(key + ".contest") == 1 && !IsIn(player, key) && end > Now ? end : 0;
    }

    static bool IsIn(Player player, string key) => player.Notes.HaveOwnValue(TimedEvent.PathOf(key));

    /// <summary>The player has seen that a round has begun.</summary>
    internal void See(Player player, string key)
    {
        if (Schedule.ContainsKey(key))
            player.Notes.SetInt($"{Seen}.{key}", RoundOf(player, key)?.Number + 1 ?? 0);
    }

    TimedEvent? EventOf(string key) => Server.Actions.Groups.OfType<TimedEvent>().FirstOrDefault(one => one.Key == key);

    long World => Server.Clock.DayOf(Server.Realm.Born);

    long SinceOf(Player player, string key) =>
        Schedule.GetString(key + ".from") == "player" ? Server.Clock.DayOf(player.State.GetInt64("reg_time")) : World;

    /// <summary>An event without a row never comes.</summary>
    Round? At(string key, long since, long time)
    {
        var (shifts, name) = (m_shifts.Find("1"), Schedule.GetString(key + ".part_of") is { Length: > 0 } whole ? whole : key);
        var ahead = shifts?.State.GetInt64(name) ?? 0;
        if (Schedule.GetSubJsonTree(key) is not { } row || Round.At(row, since, time + ahead) is not { } round)
            return null;
        if (shifts?.Notes.GetSubJsonTree(name) is not { } guest || round.Number <= guest.GetInt(Number))
            return round.Earlier(ahead);
        ahead -= guest.GetInt64(By);
        // The day may still come on which the one that was moved would have begun.
        for (round = Round.At(row, since, time + ahead)!; round.Number <= guest.GetInt(Number);)
            round = Round.At(row, since, round.Gone)!;
        return round.Earlier(ahead);
    }

    EventShifts TakeShifts() => m_shifts.Find("1") is { } known ? m_shifts.Take(known) : m_shifts.Create("1");

    List<Round> Rounds(Player player, string key)
    {
        var (rounds, since) = (new List<Round>(), SinceOf(player, key));
        for (var round = At(key, since, Now); round?.Start < Now + DaysShown * Span.Day; round = At(key, since, round.Gone))
            rounds.Add(round);
        return rounds;
    }

    JsonTree Entry(Player player, string key, List<Round> rounds)
    {
        var (row, isOn, mayJoin) = (Schedule.GetSubJsonTree(key)!, rounds[0].Start <= Now, MayJoin(player, key));
        // A dot calls to what can be done there. What waits to be fetched has dots of its own.
        var isNews = isOn && Now < rounds[0].End && mayJoin && row.GetInt("at_once") == 1
            && player.Notes.GetInt($"{Seen}.{key}") != rounds[0].Number + 1
            && (EventOf(key) is not ISharedByAllies { NeedsAllies: true } || Alliances.Of(player) is not null);
        var waits = WaitsUntil(player, key);
        return JsonTree.Create(
            "key", key, "open", 1, "unLockLevel", mayJoin ? 0 : row.GetInt("lord"), "unLockBuildLv", mayJoin ? 0 : row.GetInt("castle"),
            "exp_time", waits, "cross_k_locked", waits,
            "sort", row.GetInt("sort") + (mayJoin ? 0 : LastInSort),
            "permanent", row.GetInt("permanent"), "countDown", isOn ? rounds[0].Gone - Now : 0, "redTip", isNews ? 1 : 0,
            "activityTime", rounds.ConvertAll(round => JsonTree.Create(
                "startTime", round.Start, "endTime", round.End, "showEndTime", round.Gone, "preTime", Span.Day, "now", Now,
                "status", round.Start <= Now ? 1 : 0)));
    }
}

/// <summary>Remembers which events a player has looked at.</summary>
[Answers("UserAction")]
public sealed class CalendarNews(GameServer server) : ActionGroup(server)
{
    public void updateCalendarRedTips(Player player, JsonTree request) => Calendar.See(player, request.Id("id"));
}
