/*
 * Loads the sign-in calendar, claims its gifts and tells when its dot is due. DailyCheckView
 * stores the reply in the player's data under SignIn. The dots read the calendar from that place,
 * and claims name it too.
 */
namespace Crownmere;

/// <remarks>The sign-in calendar.</remarks>
public sealed partial class ActivityController
{
    internal const string SignIn = "daily_check";

    public void DailyCheckView(UIEventCallback? cb) => Ask("TaskAction.dailyCheckView", null, info =>
    {
        // Stored before the check and the callback, so that both can find the new calendar.
        Player.SetSubJsonTree(SignIn, info, false);
        CheckActCalendarRed();
        cb?.Invoke(info);
    });

    /// <param name="type">1 to sign today, 2 to make up for a missed day, 3 for what so many signed days bring.</param>
    /// <param name="index">The day or the target.</param>
    public void GetDailyCheckReward(int type, string index, UIEventCallback? cb) =>
        AskIn(SignIn, "TaskAction.getDailyCheckReward", JsonTree.Create("type", type, "index", index), ZemItemController.FlowThen(cb),
            "reward", "list", "num", "re_num");

    sealed class SignInDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            new("dailySignIn", "SIGNIN_DAILY", SignIn, static () => Player.GetSubJsonTree(SignIn) is { } view
                && (CanSignToday(view) || IsTargetReached(view))),
        ];

        static bool CanSignToday(JsonTree view) =>
            ConfigManager.GetTable("signin_everyday").ContainsKey(view.GetString("day"))
            && view.GetInt("list." + view.GetString("day")) == 0;

        /// <summary>
        /// A target counts once enough days are signed and its reward isn't marked as taken: with 7
        /// signed days, targets of 3 and 7 pass, 14 doesn't.
        /// </summary>
        static bool IsTargetReached(JsonTree view) => ConfigManager.GetTable("signin_target")
            .Any(target => target.Value is JsonTree row && row.GetInt("day") <= view.GetInt("num")
                && view.GetInt("reward." + target.Key) == 0);
    }
}
