namespace Crownmere;

/// <summary>Work in the city that ends while the player looks elsewhere.</summary>
public sealed record DesktopNotice(int Seconds, string Text);

/// <summary>Lets the player's desktop tell him when work in his city is done, if he wants that.</summary>
public static class DesktopNotices
{
    const string Allowed = "desktop_notices", TimesAsked = "NOTIFICATION_COUNT";

    static readonly string[] s_barracks = ["41", "42", "43", "44"], s_batches = ["train", "upgrade"];

    /// <summary>Takes all notices in place of those before. The window sets it where a desktop shows any.</summary>
    public static Action<List<DesktopNotice>>? Schedule { get; set; }

    public static bool IsNotificationIsOpen // sic
    {
        get => PlayerPrefs.GetInt(Allowed) == 1;
        set => PlayerPrefs.SetInt(Allowed, value ? 1 : 0);
    }

    /// <summary>Asks whether to send notices, as soon as nothing else pops up.</summary>
    public static void CheckNotificationState()
    {
        if (Schedule is null || IsNotificationIsOpen)
            return;
        UIMessageBox.ShowInQueue(MessageBoxMode.OK_CANCEL, "notices_question", "notices_title", static answer =>
        {
            PlayerPrefs.SetInt(TimesAsked, PlayerPrefs.GetInt(TimesAsked) + 1);
            IsNotificationIsOpen = answer.GetInt("btnIndex") == 1;
        });
    }

    /// <summary>A growing castle brings the question at the levels of a table, and above them to whoever was never asked.</summary>
    public static void AskAtCastle(int level)
    {
        var levels = ConfigManager.rules.GetTree("notification_tip").Values.Select(Convert.ToInt32).ToList();
        if (levels.Contains(level) || levels.TrueForAll(each => each < level) && PlayerPrefs.GetInt(TimesAsked) <= 0)
            CheckNotificationState();
    }

    /// <summary>The player turns to something else, or comes back.</summary>
    public static void OnFocus(bool isHere)
    {
        if (Schedule is { } schedule && IsNotificationIsOpen && GlobalManager.main_actor.IsAlive())
            schedule(isHere ? [] : [.. Works().Where(static work => work.Seconds > 0)]);
    }

    static IEnumerable<DesktopNotice> Works()
    {
        foreach (var build in City.BuildingQueueList.Values.OfType<JsonTree>().Where(ZemCityController.BuildOnUpgrade))
            yield return Notice(build.GetInt("time"), "notice_built",
                "build_name_" + City.GetBuildByIdu(build.GetString("build_idu"))?.GetString("build_id"));
        if (City.FindInstitute()?.GetSubJsonTree("buildCfg") is { Count: > 0 } study && study.GetString("tech_id") != "")
            yield return Notice(study.GetInt("end_time"), "notice_studied", ZemCityController.FindTechName(study.GetString("tech_id")));
        foreach (var barracks in s_barracks.Select(City.GetBuildByIdu))
            foreach (var batch in s_batches)
                if (barracks?.GetSubJsonTree(batch) is { Count: > 0 } soldiers)
                    yield return Notice(soldiers.GetInt("time"), "notice_trained", "arms_name_" + soldiers.GetString("soldier_id"));
    }

    static DesktopNotice Notice(int end, string text, string subject) => new(end - Now, Localization.Get(text, Localization.Get(subject)));
}
