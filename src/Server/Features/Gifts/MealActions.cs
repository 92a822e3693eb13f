/*
 * Keeps two meal flags and their time limits in the player's state. Settle clears the flags for
 * accounts whose stored day end has passed. getDailyStamina chooses the meal by the clock, refuses
 * one already eaten, and has LordActions add the vigour.
 */
namespace Crownmere.Server;

/// <summary>Two meals a day that give vigour back, one until the afternoon and one after it.</summary>
[Answers("FeedAction")]
public sealed class MealActions(GameServer server) : ActionGroup(server)
{
    const string Meals = "daily_stamina", Times = "daily_stamina_time", DayEnd = "meals_until";
    const int Eaten = 2, FirstEnd = 14 * Span.Hour;

    public override void Settle(Player player)
    {
        if (!player.HasAccount || player.Notes.GetInt64(DayEnd) > Now)
            return;
        player.Notes[DayEnd] = Server.Clock.NextMidnight;
        player.State[Meals] = JsonTree.Create("1", 0, "2", 0);
        player.State[Times] = TimesNow;
    }

    public JsonTree? getDailyStamina(Player player, JsonTree request)
    {
        var times = TimesNow;
        // Up to and including e1 it is meal 1, afterwards meal 2; a missed first meal can't be
        // eaten later.
        var meal = $"{Meals}.{(Now <= times.GetInt64("e1") ? 1 : 2)}";
        if (player.State.GetInt(meal) == Eaten)
            throw new Refusal(Refusal.BadRequest);
        player.State.SetInt(meal, Eaten);
        player.State[Times] = times;
        return JsonTree.Create(Times, times, "stamina", Group<LordActions>().AddStamina(player,
            Rules.GetInt64(Meals)), "re_st", player.State["re_st"]);
    }

    /// <summary>
    /// The next midnight less a day is today's start, so e1 falls at 14:00.
    /// </summary>
    JsonTree TimesNow =>
        JsonTree.Create("now_local_time", Now, "e1", Server.Clock.NextMidnight - Span.Day + FirstEnd, "e2", Server.Clock.NextMidnight);
}
