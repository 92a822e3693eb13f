namespace Crownmere;

/// <remarks>The theme of the season. Its parts are known by numbers, and the game itself counts what the player does for them.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Theme = "themeActivity", ThemeParts = Theme + ".theme_data.";

    const string ThemeNode = "themeActivities.";

    public void UpdateThemeActivitiesView(UIEventCallback? cb) => ActivityController.AskFor(Theme, "FeedAction.themeActivity", null, cb);

    /// <summary>Adds to what the player has done for a part of the theme, while it is played.</summary>
    public void UpdateThemeActivityProgress(string taskId, long deltaNum)
    {
        if (Player.GetSubJsonTree(Theme) is not { } theme || theme.GetString("theme_id") == "" || Now < theme.GetInt("start_time")
            || Now >= theme.GetInt("end_time") || Player.GetSubJsonTree(ThemeParts + taskId) is not { } part)
            return;
        part["num"] = Math.Max(0, part.GetInt64("num") + deltaNum);
        Player.FirePropertyChangeEvent($"{ThemeParts}{taskId}.num");
    }

    /// <summary>Whether the theme goes on and has a part.</summary>
    static bool HasThemePart(string type) =>
        Now < Game.Player.GetInt(Theme + ".reward_time") && Game.Player.GetSubJsonTree(ThemeParts + type) is { Count: > 0 };

    /// <summary>Asks, and tells the player and the screen also of a refusal.</summary>
    static void AskOrTell(string action, JsonTree request, Action<JsonTree, string> cb, Action<JsonTree> take) =>
        ZemBridge.instance.Request(action, request, (_, _, error, info) =>
        {
            if (error == HttpController.Ok)
                take(info);
            else
                UIMgr.instance.ShowMessage(ZemBridge.Explain(error));
            cb(info, error);
        }, isHandleError: true);

    sealed class GameDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            new(ThemeNode + "25", "THEME_ACTIVITY", $"{Theme} {Board}", HasPuzzleNews),
            new(ThemeNode + "27", "DICE", $"{Theme} {DicePark} maincity.building_list.1.build_lv", HasParkNews),
            new(ThemeNode + "28", "THEME_ACTIVITY", $"{Theme} {FateView}", static () => HasThemePart("28")
                && IsBeforeToday(Game.Player.GetInt(FateView + ".last_time", Game.Player.GetInt(ThemeParts + "28.info.last_time")))),
            new(ThemeNode + "29", "THEME_ACTIVITY", Theme, static () =>
                HasThemePart("29") && PlayerPrefsManager.GetInt(ThemeNode + "29", 0) == 0),
        ];
    }
}
