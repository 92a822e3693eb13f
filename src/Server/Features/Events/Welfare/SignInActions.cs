/*
 * Keeps a calendar of signed days in the player's book for the round, with the targets taken and
 * the number of days made up for. getDailyCheckReward is the way to all gifts: the chosen branch
 * checks the request, marks the book and returns the gift, which is handed over last. When the
 * round ends, EndRound mails what was reached and left. Steps and Ladder both work on the plain
 * list that TargetDays makes from the table.
 */
namespace Crownmere.Server;

/// <summary>The sign-in calendar: a gift for each day of four weeks, and more for those who miss few of them.</summary>
[Answers("TaskAction")]
public sealed class SignInActions(GameServer server) : ShownEvent(server, "SIGNIN_DAILY", "daily_check")
{
    const int VeteranMissed = 5;
    const string Signed = "list", Targets = "reward", MadeUp = "re_num";

    JsonTree Days => Server.Tables["signin_everyday"];

    /// <summary>He has been here on most days.</summary>
    public override void MakeVeteran(Player player)
    {
        Settle(player);
        if (BookOf(player) is not { } book)
            return;
        // Every fifth day counts as missed and today stays open: on day 12, days 1 to 11 without 5
        // and 10 make nine signed days. On day 1 the range is empty.
        foreach (var day in Enumerable.Range(1, RoundOf(player)!.DayAt(Now) - 1).Where(static day => day % VeteranMissed != 0))
            Part(book, Signed)[$"{day}"] = 1;
        // The last target reached is left untaken, so that there is still one to collect.
        foreach (var target in Steps.Waiting(TargetDays, null, Part(book, Signed).Count).SkipLast(1))
            Part(book, Targets)[target] = 1;
    }

    public JsonTree? dailyCheckView(Player player, JsonTree request) => View(player, TakeBook(player));

    /// <summary>Signs today, makes up for a missed day, which costs more each time, or gives what so many signed days bring.</summary>
    public JsonTree? getDailyCheckReward(Player player, JsonTree request)
    {
        var (book, index) = (TakeBook(player), request.Id("index"));
        // The index is a day for the first two types and a key of the target table for the third.
        // A request to sign today must name the round's current day.
        var gift = request.Number("type") switch
        {
            SignInRules.Today => Sign(book, index, index == $"{RoundOf(player)!.DayAt(Now)}"),
            SignInRules.Missed => MakeUp(player, book, index),
            SignInRules.Target => TakeTarget(book, index),
            _ => throw new Refusal(Refusal.BadRequest),
        };
        // Built after the branch has changed the book, so the reply already shows the new mark.
        var reply = View(player, book);
        reply["syncItem"] = player.Receive(gift);
        return reply;
    }

    /// <summary>Targets that were reached and not taken come by mail.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var left = new JsonTree();
        // Passing the taken targets leaves only the others, and their gifts are added up into a
        // single mail.
        foreach (var target in Steps.Waiting(TargetDays, Part(book, Targets), Part(book, Signed).Count))
            left.AddNumberic(Server.Tables["signin_target"].GetSubJsonTree(target + ".reward")!);
        if (!left.IsEmpty())
            Mail.Send(player, "signin_rest", left);
    }

    /// <summary>How many signed days each target asks for.</summary>
    JsonTree TargetDays
    {
        get
        {
            var (days, table) = (new JsonTree(), Server.Tables["signin_target"]);
            // Flattens each row to its number of days: a target "1" whose row has day 3 becomes
            // "1": 3.
            foreach (var target in table.Keys)
                days[target] = table[$"{target}"] is JsonTree row ? row["day"] : null;
            return days;
        }
    }

    /// <summary>
    /// Needs a player who already has a book, as it does not make one.
    /// </summary>
    internal override JsonTree View(Player player) => View(player, BookOf(player)!);

    JsonTree View(Player player, JsonTree book)
    {
        var round = RoundOf(player)!;
        return JsonTree.Create("start_time", round.Start, "end_time", round.Gone, "day", round.DayAt(Now), "num", Part(book, Signed).Count,
            Signed, Part(book, Signed), Targets, Part(book, Targets), MadeUp, book.GetInt(MadeUp));
    }

    JsonTree? Sign(JsonTree book, string day, bool isPossible)
    {
        // The caller decides whether the day itself is allowed; a day signed before is refused
        // here for both callers, before anything is written.
        if (!isPossible || Part(book, Signed).ContainsKey(day))
            throw new Refusal(Refusal.BadRequest);
        Part(book, Signed)[day] = 1;
        return Server.Tables.Row("signin_everyday", day);
    }

    JsonTree? MakeUp(Player player, JsonTree book, string day)
    {
        var today = RoundOf(player)!.DayAt(Now);
        // The table is asked first, so that only a known day is parsed. On day 10, day 9 can be
        // made up for, but day 10 has to be signed as today. The day then counts towards the
        // targets like any other.
        var gift = Sign(book, day, Days.ContainsKey(day) && int.Parse(day) < today);
        // The price follows from the days made up for so far, so it is taken before the number
        // goes up: the first one is priced with 0.
        player.PayDiamonds(SignInRules.Price(Server.Tables, book.GetInt(MadeUp)));
        book.AddInt(MadeUp, 1);
        return gift;
    }

    JsonTree? TakeTarget(JsonTree book, string target)
    {
        // Ladder gets the needs, the taken targets and the signed days, and the gift is looked up
        // only once it has returned.
        Ladder.Take(TargetDays, Part(book, Targets), target, Part(book, Signed).Count);
        return Server.Tables.Row("signin_target", target).GetSubJsonTree("reward");
    }
}
