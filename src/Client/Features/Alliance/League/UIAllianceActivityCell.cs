/*
 * Draws one task in a list and passes what happens to it back to the owner through three
 * callbacks: finish, hurry and over. The task's state picks the visible parts from a table, and
 * the clock runs only in the two waiting states.
 */
using static Crownmere.AllianceTask;

namespace Crownmere;

/// <summary>A task among those of the alliance, and how long it takes until something can be done with it.</summary>
public sealed class UIAllianceActivityCell : XUIBehaviour
{
    /// <summary>What shows beside the ground.</summary>
    static readonly Dictionary<State, string[]> s_parts = new()
    {
        [State.ACCEPTED] = ["bg_2", "label3"], [State.UNACCEPT] = ["ownTask", "ownTaskState"], [State.FINISHED] = ["bg_2", "finish"],
        [State.ACCEPTABLE] = ["zuanshu", "bg_2", "label3"], [State.WAIT_FOR_REFRESH] = ["sp_countdown", "waiting"],
        [State.UPDATE_CD] = ["sp_countdown", "waiting"],
    };

    internal void Show(AllianceTask task, Action finish, Action hurry, Action over)
    {
        var state = task.GetState();
        // The table needs an entry for each State, or the lookup throws. The ground "bg" isn't
        // listed there because it shows in all of them.
        foreach (var part in gameObject.Children)
            part.SetActive(part.Name == "bg" || s_parts[state].Contains(part.Name));
        task.ShowPicture(gameObject);
        xSubObject("exclusiveFlag").SetActive(task.IsExclusive && state is State.ACCEPTED or State.FINISHED or State.ACCEPTABLE);
        // Rounded because a float rate such as 1.2 may not give exactly 120.
        xLabel("lblFlag").SetText($"{MathF.Round(task.Rate * 100)}%");
        xLabel("label3").SetText($"+{task.Score}");
        xLabel("zuanshu").SetText(task.IsExclusive ? Localization.Get("wold_Exclusive") : "");
        var clock = xWidget<XCountdown>("label_countdown");
        // Stopped in any state, so that a clock started for a task shown here before can't run on
        // and call its callback.
        clock.StopCountDown();
        if (state is State.WAIT_FOR_REFRESH or State.UPDATE_CD)
            clock.StartCountdown(task.Left, () => over());
        // CanHurry holds only in UPDATE_CD, so the button never shows for a task on the alliance's
        // board that waits by "time" alone.
        xSubObject("btnUpdate").SetActive(task.CanHurry);
        xWidget<PriceTag>("btnUpdate").Show("D", ConfigManager.rules.GetInt("union_actvt_exc_refresh_d"));
        xButton("btnUpdate").SetListener(_ => hurry());
        xButton("finishBtn").SetListener(_ => finish());
    }
}
