/*
 * Turns the deeds that players report into points for the day, mails a gift for each step the
 * points pass, and mails a prize by rank when the day ends. Settle picks the day's section and
 * reward row once and keeps them in the player's book under Today, where Count and the view for
 * the client read them. Ranking and EndDay both go through Rank, which sets the stored points of
 * lords with an account beside computed scores for those without one. TrialRanking only passes a
 * client's request on to Ranking.
 */
namespace Crownmere.Server;

/// <summary>
/// The lord's trial. Each day other deeds bring points, three numbers of them bring gifts by mail, and at midnight the best lords are
/// rewarded.
/// </summary>
[Answers("TaskAction")]
public sealed class TrialActions(GameServer server) : TimedEvent(server, "PERSONAL_ACTIVITY")
{
    const string Score = "score", Section = "section", Level = "rewardID";
    const int Best = 4000;

    public override void MakeVeteran(Player player) => Calendar.Begin("PERSONAL_ACTIVITY");

    /// <summary>Each day is a part of the trial, and who builds on keeps the day's aims till midnight.</summary>
    public override void Settle(Player player)
    {
        base.Settle(player);
        // The section in the day's book marks it as settled, so a castle that grows later in the
        // day does not change the aims under points already counted.
        if (BookOf(player)?.GetSubJsonTree(Today) is not { } today || today.ContainsKey(Section))
            return;
        var day = $"{RoundOf(player)!.DayAt(Now)}";
        // The last row whose castle need is met wins, so the rows have to stand in rising order:
        // with needs 1, 10 and 20, a castle of level 12 gets the second. If none is met, row "1"
        // is used.
        var levels = Server.Tables["personal_activity_reward"].GetTree(day);
        (today[Section], today[Level]) = (day, levels.GetKeys().FindLast(level =>
            levels.GetInt(level + ".castle") <= CityOf(player).Level("1")) ?? "1");
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (PlayOf(player)?.GetSubJsonTree(Today) is not { } today || Aims(today) is not { } aims)
            return;
        var kinds = aims.GetStringList("type_show").Select(kind => Server.Tables.Row("personal_activity_task", kind));
        // Only the kinds shown for this day's row count. If several of them name the same deed,
        // their scores add up: a count of 3 with kinds worth 20 and 5 gives 75 points.
        var points = count * kinds.Where(kind => kind.GetInt("deed") == (int)deed).Sum(static kind => kind.GetInt64("score"));
        if (points == 0)
            return;
        var score = today.AddInt64(Score, points);
        // No list of taken steps is kept, so the old score tells which steps are new. Going from
        // 90 to 210 with targets 100, 200 and 300 mails the first two, and a later count that
        // starts at 210 mails neither again.
        foreach (var step in Steps.Waiting(aims.GetSubJsonTree("target"), null, score).Where(step =>
            aims.GetInt64("target." + step) > score - points))
            Mail.Send(player, "trial_reached", aims.GetSubJsonTree("reward_" + step), aims.GetInt64("target." + step));
    }

    public JsonTree? personActivityView(Player player, JsonTree request)
    {
        var (today, round) = (TakeBook(player).GetSubJsonTree(Today)!, RoundOf(player)!);
        return JsonTree.Create(Section, today[Section], Level, today[Level], "scores", today.GetInt64(Score),
            "endTime", round.StartOf(round.DayAt(Now) + 1));
    }

    /// <summary>How all lords do today.</summary>
    internal JsonTree Ranking(Player player)
    {
        TakeBook(player);
        var end = RoundOf(player)!.StartOf(RoundOf(player)!.DayAt(Now) + 1);
        return Contest.Reply(Rank(end, Now), row => row.GetString("uid") == player.Key);
    }

    protected override void EndDay(Player player, JsonTree book, long end)
    {
        // Rank leaves out a lord with an account and no points, so without this return the Find
        // below would give null and fail.
        if (book.GetInt64(Today + "." + Score) == 0)
            return;
        var prizes = Server.Tables["personal_activity_rank"].GetSubJsonTree(book.GetString($"{Today}.{Section}"));
        // The end stands in for the present time too, so that computed scores are those of the
        // day's close and not of the moment this runs.
        var place = Rank(end, end).Find(row => row.GetString("uid") == player.Key)!.GetInt("rank");
        if (Contest.PrizeOf(prizes, place) is { } prize)
            Mail.Send(player, "trial_rank", prize, $"{place}");
    }

    JsonTree? Aims(JsonTree today) =>
        Server.Tables["personal_activity_reward"].GetSubJsonTree($"{today.GetString(Section)}.{today.GetString(Level)}");

    /// <summary>Lords without any points have no place.</summary>
    List<JsonTree> Rank(long end, long now) => Group<Contest>().Rank(
        Group<Contest>().Lords.Where(lord => !lord.HasAccount || ScoreOf(lord, end, now) > 0), lord => ScoreOf(lord, end, now));

    /// <summary>
    /// A computed score covers the one day before the given end, as far as it has come by the given
    /// time.
    /// </summary>
    long ScoreOf(Player lord, long end, long now) => lord.HasAccount
        ? DayOf(lord, end).GetInt64(Score) : Contest.ScoreOf(lord, Best, end - Span.Day, end, now);
}

/// <summary>The ranking of the lord's trial.</summary>
[Answers("RankingAction")]
public sealed class TrialRanking(GameServer server) : ActionGroup(server)
{
    public JsonTree? personRankView(Player player, JsonTree request) => Group<TrialActions>().Ranking(player);
}
