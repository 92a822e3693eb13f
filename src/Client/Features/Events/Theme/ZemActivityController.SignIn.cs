/*
 * Asks the server for the theme's day tasks, claims their rewards, and decides whether their tab
 * gets a dot. The requests all name SignInPlace, the same place in the player's record that the
 * dot check and the view read. IsSignInReady serves both the dots of single days and the dot of
 * the whole part.
 */
namespace Crownmere;

/// <remarks>The tasks for the first days of a theme.</remarks>
public sealed partial class ZemActivityController
{
    /// <summary>Their number among the parts of a theme, and the place of their view.</summary>
    internal const string SignInPlace = "signInView";

    /// <summary>
    /// This must equal LastDay in XSevenDayTask, or the tab's dot would count other days than the
    /// view shows.
    /// </summary>
    const int SignInDays = 6;

    public void SignInView(UIEventCallback? cb) => ActivityController.AskFor(SignInPlace, "ActivityAction.signInView", null, cb);

    public void SignInReward(string day, string id, UIEventCallback? cb) =>
        ActivityController.AskIn(SignInPlace, "ActivityAction.signInReward",
            JsonTree.Create("day", day, "id", id), ZemItemController.FlowThen(cb), "point", "get_reward");

    public void SignInBoxReward(string id, UIEventCallback? cb) =>
        ActivityController.AskIn(SignInPlace, "ActivityAction.signInBoxReward", JsonTree.Create("id", id),
            ZemItemController.FlowThen(cb), "box");

    /// <summary>Whether a reward waits for a task of a day.</summary>
    internal static bool IsSignInReady(JsonTree view, int day) =>
        view.GetTree($"cfg.{day}").Values.OfType<JsonTree>()
            .Any(task => view.GetInt64($"task.{day}.{task.GetString("tp")}") >= task.GetInt64("need")
                && view.GetInt($"get_reward.{day}.{task.GetString("id")}") == 0);

    /// <summary>
    /// The part must be running and its record loaded, or there is no news. Then one unclaimed
    /// finished task is enough, or one unopened chest whose condition is reached: a chest at 50
    /// counts from exactly 50 points.
    /// </summary>
    static bool HasSignInNews() => HasThemePart(ThemePart.Days) && Player.GetSubJsonTree(SignInPlace) is { } view
        && (Enumerable.Range(1, SignInDays).Any(day => IsSignInReady(view, day))
            || view.GetTree("box_cfg").Any(chest =>
                chest.Value is JsonTree row && row.GetInt("condition") <= view.GetInt("point")
                && view.GetInt("box." + chest.Key) == 0));

    sealed class SignInDots : IEventDots
    {
        /// <summary>
        /// The dot names both the theme and the day record, since HasSignInNews reads from both.
        /// </summary>
        public IEnumerable<EventDot> Dots => [new(ThemeNode + ThemePart.Days, "THEME_ACTIVITY", $"{Theme} {SignInPlace}", HasSignInNews)];
    }
}
