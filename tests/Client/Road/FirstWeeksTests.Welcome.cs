/*
 * Claims one waiting newcomer reward per call. TakeWelcome joins its sources with ||, so the first
 * that finds something sends its request through Take, and the later ones aren't looked at until
 * the next call. Each source compares a config table with the player's state and passes the id it
 * finds to both the diary and the request.
 */
namespace Crownmere.Tests;

/// <remarks>What a newcomer gets for being here and growing, from the button "Welcome".</remarks>
public sealed partial class FirstWeeksTests
{
    const int TakenGift = 2, ReadyPrize = 2;

    static ZemActivityController Events => Game.Activities;

    /// <summary>Takes the next gift of the first days, races and weeks.</summary>
    bool TakeWelcome() => Game.Features.CheckFeatureIsUnlock("CELEBRATION") && (TakeGift() || TakePrize() || TakeWeek(1) || TakeWeek(2));

    bool TakeGift()
    {
        var view = Game.Player.GetTree("noobView");
        // When no row fits, the pattern finds no id and the answer is false.
        return ConfigManager.GetTable("payment_login_novice").Rows.FirstOrDefault(gift => view.GetInt("state." + gift.Id) != TakenGift
            && gift.Row.GetInt("condition") <= view.GetInt("login_days")) is { Id: { } id }
            && Take("the gift of day " + id, then => Events.GetNoobReward(int.Parse(id), then));
    }

    bool TakePrize()
    {
        // FirstOrDefault gives 0 when no target is ready, hence "> 0".
        foreach (var race in (int[])[1, 2, 3])
            if (Events.CheckCelRankOpenState(race) != 3 && ConfigManager.GetRow("celebration", $"{race}").GetKeysArray().Select(int.Parse)
                .FirstOrDefault(target => ZemActivityController.GetCelTakeState(race, target) == ReadyPrize) is > 0 and var reached)
                return Take($"prize {reached} of race {race}", then => Events.GetCelebrationReward(race, reached, then));
        return false;
    }

    bool TakeWeek(int week)
    {
        if (!Events.SevenDayIsOpen(week) || Game.Lord.GetSevenTaskView(week) is not { } view)
            return false;
        // Week 1 runs from day 1 to 7, week 2 from 8 to 14, and neither beyond today.
        for (var day = 7 * week - 6; day <= Math.Min(Events.TodayOf(week), 7 * week); day++)
            if (ConfigManager.GetRow("payment_sevenday_task", $"{day}").Rows.FirstOrDefault(task =>
                ZemActivityController.IsSevenTaskReady(view, day, task.Id, task.Row)) is { Id: { } id })
                return Take($"task {id} of day {day}", then => Events.GetSevenTask(week, day, id, then));
        // Reached only when no task is ready, so chests come last.
        return ConfigManager.GetRow("payment_sevenday_total", $"{week}").Rows.FirstOrDefault(box =>
            box.Row.GetInt("point") <= view.GetInt("score") && view.GetInt("box." + box.Id) == 0) is { Id: { } full }
            && Take($"chest {full} of week {week}", then => Events.OpenBox(week, full, then));
    }

    bool Take(string what, Action<UIEventCallback> ask)
    {
        // Noted before the request, so the diary names it even if the request throws.
        Note("takes " + what);
        Do(ask);
        return true;
    }
}
