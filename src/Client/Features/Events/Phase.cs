namespace Crownmere;

/// <summary>A part of an event's course.</summary>
/// <param name="Key">What the player reads while it lasts.</param>
/// <param name="End">When it ends.</param>
/// <param name="IsCounted">Whether a clock runs to its end.</param>
/// <param name="IsEndPart">Whether the second of its end still belongs to it.</param>
public readonly record struct Stage(string Key, int End, bool IsCounted = true, bool IsEndPart = false);

/// <summary>How far an event is: in words, with the time that is left. Each event names its phases and their ends.</summary>
public static class Phase
{
    /// <summary>The first phase whose end lies ahead, such as play and then prizes; none when all is over.</summary>
    public static (string Key, int Until) Next(params ReadOnlySpan<(string Key, int Until)> phases)
    {
        foreach (var phase in phases)
            if (Now < phase.Until)
                return phase;
        return ("", 0);
    }

    /// <param name="text">Shows the state while nothing counts.</param>
    /// <param name="clock">Shows it before the time that is left.</param>
    /// <param name="left">In seconds.</param>
    /// <param name="then">Runs when the time has come. What is over already isn't waited for.</param>
    public static void Show(Label? text, XCountdown? clock, string state, int left, StdCallbackFunc then)
    {
        text.SetText(left > 0 ? "" : state);
        if (clock is null)
            return;
        clock.gameObject.SetActive(left > 0);
        clock.before_string = state == "" ? "" : state + " ";
        if (left > 0)
            clock.StartCountdown(left, XCountdown.MODE.D_H_M_S, then);
    }

    /// <summary>
    /// Counts to the end of the present phase, whose words stand before the time. When all is over the clock stands still.
    /// </summary>
    public static void Count(XCountdown clock, StdCallbackFunc? then, params ReadOnlySpan<(string Key, int Until)> phases)
    {
        var (key, until) = Next(phases);
        clock.StopCountDown();
        clock.before_string = key == "" ? "" : Localization.Get(key) + " ";
        clock.StartCountdown(Math.Max(0, until - Now), XCountdown.MODE.D_H_M_S, until > Now ? then : null);
        // The screen may write something else in its place.
        if (until <= Now)
            clock.StopCountDown();
    }

    /// <summary>Tells in a line, the part "phase_line", which stage an event has reached, and how long that still lasts.</summary>
    /// <param name="over">What the line says after the last stage.</param>
    /// <param name="then">Runs when the stage is over. Without it the line goes on to the next one by itself.</param>
    public static void Tell(GameObject line, string over, StdCallbackFunc? then, params ReadOnlySpan<Stage> course)
    {
        var stage = new Stage(over, 0, IsCounted: false);
        foreach (var next in course)
            if (Now < next.End + (next.IsEndPart ? 1 : 0))
            {
                stage = next;
                break;
            }
        var clock = line.GetWidget<XCountdown>("label_remain_time");
        var left = stage.IsCounted ? stage.End - Now : 0;
        line.GetWidget<Label>("label_time_state").SetTextKey(stage.Key);
        clock.StopCountDown();
        clock.gameObject.SetActive(left > 0);
        if (left > 0)
        {
            var stages = course.ToArray();
            var next = then ?? (() => Tell(line, over, null, stages));
            clock.StartCountdown(left, XCountdown.MODE.D_H_M_S);
            // The clock doesn't call: what comes when a stage ends may draw the line anew before it has counted to the end.
            var page = line.GetComponentInParent<XUI>();
            TimerMgr.instance.SetEndTimeTimer(page, $"{page?.uiName}/{line.Name} {stage.End}", stage.End + (stage.IsEndPart ? 1 : 0),
                () => XCountdown.RunOut(next));
        }
        line.LayRow();
    }
}
