namespace Crownmere;

/// <summary>
/// Lets the next fight begin by itself after some seconds, unless the player has opened something before it or has a finger on the screen.
/// </summary>
static class AutoStart
{
    /// <summary>Seconds until then, unless the rules say otherwise.</summary>
    const int Seconds = 6;

    /// <param name="clock">A label of the screen that starts it.</param>
    public static void Begin(XCountdown clock, StdCallbackFunc start)
    {
        clock.stringFormatStr = Localization.Get("autoDraStart");
        clock.StartCountdown(ConfigManager.rules.GetInt("barrier_auto_time", Seconds), XCountdown.MODE.SS, () =>
        {
            if (Touches.Count > 0 || IsCovered(clock.gameObject))
                Begin(clock, start);
            else
                start();
        });
    }

    static bool IsCovered(GameObject label) =>
        Touches.Under(Desktop.ToWindow(label.GetComponent<Widget>()!.WorldCenter))?.GetComponentInParent<XUI>() is { } front
            && front != label.GetComponentInParent<XUI>();
}
