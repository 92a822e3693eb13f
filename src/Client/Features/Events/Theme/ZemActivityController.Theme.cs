namespace Crownmere;

/// <remarks>The theme of the season. Its parts are known by numbers, and the game itself counts what the player does for them.</remarks>
public sealed partial class ZemActivityController
{
    const string Theme = "themeActivity", ThemeParts = Theme + ".theme_data.";

    /// <summary>Adds to what the player has done for a part of the theme, while it is played.</summary>
    public void UpdateThemeActivityProgress(string taskId, long deltaNum)
    {
        if (Player.GetSubJsonTree(Theme) is not { } theme || theme.GetString("theme_id") == "" || Now < theme.GetInt("start_time")
            || Now >= theme.GetInt("end_time") || Player.GetSubJsonTree(ThemeParts + taskId) is not { } part)
            return;
        part["num"] = Math.Max(0, part.GetInt64("num") + deltaNum);
        Player.FirePropertyChangeEvent($"{ThemeParts}{taskId}.num");
    }
}
