namespace Crownmere;

/// <remarks>The war reserve.</remarks>
public sealed partial class ActivityController
{
    internal static EventView WarReserve { get; } = new("ARMS", "warReserveView", "TaskAction.warReserve");

    public static void WarReserveView(UIEventCallback? cb) => WarReserve.Fetch(cb);

    /// <summary>Brings new crates.</summary>
    public static void WarReserveResetStart(UIEventCallback? cb) => Ask("TaskAction.reserveStart", null, cb);

    /// <param name="buy_type">1 for one ticket, 2 for ten.</param>
    public static void WarReserveBuyBoxes(UIEventCallback? cb, int buy_type) =>
        Ask("TaskAction.reserveBuyBoxes", JsonTree.Create("buy_type", buy_type), cb);

    /// <param name="site">A crate, or "all".</param>
    /// <param name="df">Which crates the player sees, so that none of the next ones is opened by mistake.</param>
    public static void WarReserveOpenBoxes(UIEventCallback? cb, string site, int df) =>
        Ask("TaskAction.reserveOpen", JsonTree.Create("site", site, "df", df), cb);

    /// <summary>Takes the tickets of a task.</summary>
    public static void WarReserveGetReward(UIEventCallback? cb, string id) =>
        Ask("TaskAction.reserveGetReward", JsonTree.Create("id", id), cb);

    /// <summary>Whether a task is done and its tickets wait.</summary>
    public static bool WarReserveTaskRedPoint(JsonTree data) => ConfigManager.GetTable("arms_task").Any(task =>
        task.Value is JsonTree row && data.GetInt("task_reward." + task.Key) == 0
        && data.GetInt64("task." + row.GetString("task_type")) >= row.GetInt64("condition"));
}
