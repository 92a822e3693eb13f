namespace Crownmere;

/// <summary>How captured lords are shown.</summary>
static class Captives
{
    /// <summary>The server's clock may be so much behind when it ends a captive's time.</summary>
    const int ClockError = 1;

    /// <summary>A lord's name after the short one of his alliance.</summary>
    public static string NameOf(JsonTree lord) => XPlayerName.WithTag(lord.GetString("gSName"), lord.GetString("name"));

    /// <summary>What awaits a captive, and when.</summary>
    /// <param name="place">Holds the bar, its text and the countdown.</param>
    public static void ShowTime(GameObject place, JsonTree captive, StdCallbackFunc over)
    {
        var (end, left) = (captive.GetInt("eTime"), captive.GetInt("eTime") - Now);
        ZemCityController.UpdateJailState(captive.GetInt("state"), out var color, out var state);
        place.GetWidget<Label>("LordState").SetTextKey(state);
        if (color != "")
            place.GetWidget<Sprite>("fill").SetSpriteName(color);
        if (left <= 0)
            return;
        place.GetWidget<XProgressSlideBar>("ProgressBar").StartProgress(left, end - captive.GetInt("sTime"), true);
        place.GetWidget<XCountdown>("RemainingTime").StartCountdown(left + ClockError, over);
    }
}
