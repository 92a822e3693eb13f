namespace Crownmere;

/// <remarks>Star watching.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Stars = "watchStarActivity";

    const int HasDouble = 2;

    internal static EventView StarGazing { get; } = new("STARGAZING", "starGazingView", "FeedAction.starGazingView");

    public void StarGazingView(UIEventCallback? cb) => StarGazing.Fetch(cb);

    /// <summary>Rubs the lamp.</summary>
    public void StarRubChafe(UIEventCallback? cb) => Ask("FeedAction.starRubChafe", null, cb);

    /// <summary>Opens a chest for energy.</summary>
    public void GetStarGazingBox(string index, UIEventCallback? cb) => AskForRow("getStarGazingBox", index, cb);

    /// <summary>Trades festival coins.</summary>
    public void ConvertStarGazingAward(string index, int num, UIEventCallback? cb) =>
        Ask("FeedAction.convertStarGazingAward", JsonTree.Create("index", index, "num", num), cb);

    /// <param name="index">A task, or "9999" for all that can be claimed.</param>
    public void GetStarTaskReward(string index, UIEventCallback? cb) => AskForRow("getStarTaskReward", index, cb);

    /// <param name="index">A blessing, "9999" for all that can be claimed, or "99" for one beyond the last.</param>
    public void GetStarBlessReward(string index, UIEventCallback? cb) => AskForRow("getStarBlessReward", index, cb);

    /// <summary>Puts up new chests in the hoard.</summary>
    public void ResetStoreSecretBox(UIEventCallback? cb) => Ask("FeedAction.resetStoreSecretBox", null, cb);

    /// <param name="index">A chest of the hoard, from 1, or "99" for all that are closed.</param>
    public void OpenStoreSecretBox(string index, UIEventCallback? cb) => AskForRow("openStoreSecretBox", index, cb);

    /// <summary>Takes a reward for the number of chests that were opened.</summary>
    public void GetStoreSecretReward(string index, UIEventCallback? cb) => AskForRow("getStoreSecretReward", index, cb);

    /// <summary>Trades sun coins.</summary>
    public void GetStoreSkyReward(string index, UIEventCallback? cb) => AskForRow("getStoreSkyReward", index, cb);

    /// <summary>Whether the lamp has rested, and has energy left for today.</summary>
    public static bool CanRubLamp(JsonTree? starGazingView) => starGazingView is not null && Now < starGazingView.GetInt("end_time")
        && Now >= LampRestsUntil(starGazingView) && starGazingView.GetInt("star_gazing_data.today_energy_num") > 0;

    /// <summary>0 when it was never rubbed.</summary>
    internal static int LampRestsUntil(JsonTree view) =>
        view.GetInt("star_gazing_data.lamp_time") is > 0 and var rubbed ? rubbed + ConfigManager.rules.GetInt("lamp_cd") : 0;

    /// <summary>Lights the dots of the hub's tabs.</summary>
    public static void StarGazingViewRedPoint(JsonTree? m_data)
    {
        var view = m_data ?? JsonTree.Empty;
        Light("watchStarFestival", "star_gazing_data", lamp => CanRubLamp(view)
            || IsStepWaiting("star_en_reward", "score", lamp.GetInt("energy_num"), lamp.GetSubJsonTree("star_box")));
        Light("newStarTrial", "star_task_data", static trial => StarTasks(trial).Count > 0);
        Light("fixedStarBless", "star_bless_data", static bless => StarBlessings(bless).Count > 0 || ExtraBlessings(bless) > 0);
        Light("starHoard", "star_secret_data", static hoard =>
            IsStepWaiting("star_secret_num", "num", hoard.GetInt("open_box_num"), hoard.GetSubJsonTree("get_store_secret")));
        Guide.SetHandleState(Stars + ".starStore", false);

        void Light(string node, string section, Predicate<JsonTree> isWaiting) =>
            Guide.SetHandleState($"{Stars}.{node}", view.GetSubJsonTree(section) is { } data && isWaiting(data));
    }

    /// <summary>The tasks of the trial that can be claimed now.</summary>
    internal static List<string> StarTasks(JsonTree trial)
    {
        var rows = ConfigManager.GetTable("star_task");
        return rows.GetKeys().FindAll(id => CanClaim(trial.GetInt("get_star_task." + id), trial,
            trial.GetInt("star_task." + rows.GetString(id + ".task_type")) >= rows.GetInt(id + ".condition")));
    }

    /// <summary>The blessings that can be claimed now.</summary>
    internal static List<string> StarBlessings(JsonTree bless)
    {
        var rows = ConfigManager.GetTable("star_bless");
        return rows.GetKeys().FindAll(id => CanClaim(bless.GetInt("get_star_bless." + id), bless,
            bless.GetInt("asterisk_num") >= rows.GetInt(id + ".need_score")));
    }

    /// <summary>How many rewards wait for the points beyond the last blessing.</summary>
    internal static int ExtraBlessings(JsonTree bless) =>
        (int)StarGifts.Waiting(Tables, bless.GetInt64("asterisk_num"), bless.GetInt64("get_star_bless.99"));

    /// <summary>What is reached can be claimed once, and once more with the doubling pack.</summary>
    static bool CanClaim(int taken, JsonTree section, bool isReached) =>
        taken == 0 && isReached || taken == 1 && section.GetInt("double_status") == HasDouble;

    static bool IsStepWaiting(string table, string column, int reached, JsonTree? taken)
    {
        var rows = ConfigManager.GetTable(table);
        return rows.GetKeys().Exists(id => reached >= rows.GetInt($"{id}.{column}") && (taken?.GetInt(id) ?? 0) == 0);
    }

    static void AskForRow(string action, string index, UIEventCallback? cb) =>
        Ask("FeedAction." + action, JsonTree.Create("index", index), cb);
}
