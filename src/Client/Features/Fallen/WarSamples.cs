/*
 * Prepares made-up player data and opens the field hospital and the goddess's window in various
 * states. Each entry of Screens is an action that goes through OpenHospital or OpenGoddess. Both
 * write the player's properties first and show the window last, so that it finds them there, and
 * both take their soldiers from Fallen.
 */
namespace Crownmere;

/// <summary>After hard fights in all wars that there are.</summary>
sealed class WarSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["FieldHospitalUI"] = static () => OpenHospital(end: 0, wakeUp: Now + Span.Day),
        ["FieldHospitalUI curing"] = static () => OpenHospital(end: Now + 5000, wakeUp: Now + Span.Day),
        ["FieldHospitalUI end"] = static () => OpenHospital(end: 0, wakeUp: Now),
        ["ThatGallantHouseUI"] = static () =>
            OpenGoddess(UIThatGallantHouse.ActivityType.type_empire_view, "empireView.pk_end_time", Now - 60),
        ["ThatGallantHouseUI kingdoms"] = static () =>
            OpenGoddess(UIThatGallantHouse.ActivityType.type_cross_war, "crossWarView.end_time", Now - 60),
        ["ThatGallantHouseUI alliances"] = static () =>
            OpenGoddess(UIThatGallantHouse.ActivityType.type_union_battle, "UnionBattle.times.weekNumber", 7),
        ["ThatGallantHouseUI ancient"] = static () =>
        {
            // Reckoned backwards, so that the start plus goddess_time1.1 falls one day from now,
            // whatever the rule says. The calendar must be set before OpenGoddess shows the
            // window.
            var time = JsonTree.Create("startTime", Now - ConfigManager.rules.GetInt("goddess_time1.1") + Span.Day);
            var war = JsonTree.Create("key", "ANCIENT", "activityTime", new List<JsonTree> { time });
            Player.SetSubJsonTree("activityCalendar.data", new() { ["0"] = war }, false);
            OpenGoddess(UIThatGallantHouse.ActivityType.type_ancient, "ancient_sample", 1);
        },
    };

    static JsonTree Fallen => JsonTree.Create("S30", 420, "S28", 1260, "S24", 3100, "S16", 800, "S7", 95);

    /// <summary>
    /// An end of 0 puts nobody in cure; a time above 0 puts half of each kind there, rounded down,
    /// as with S7, where 95 / 2 gives 47.
    /// </summary>
    static void OpenHospital(int end, int wakeUp)
    {
        var beds = new JsonTree();
        foreach (var id in Fallen.GetKeysArray())
            beds[id] = JsonTree.Create("num", Fallen.GetInt(id), "cure", end > 0 ? Fallen.GetInt(id) / 2 : 0);
        Player.SetSubJsonTree("fieldHospitalView", JsonTree.Create("hospital_soldier", beds, "cure_time", end), false);
        Player.SetSubJsonTree("UnionBattle.times",
            JsonTree.Create("league_st", Now - Span.Day, "league_et", Now + 2 * Span.Day, "weekNumber", 6, "battle_week", 6,
            "hospital_wakeup_st", wakeUp, "hospital_show_et", Now + 2 * Span.Day), false);
        UIMgr.instance.ShowUI("FieldHospitalUI");
    }

    /// <summary>
    /// The end is the path of a property, not a time. The number in time is written there, and for
    /// the alliances that is a week, 7, not a moment.
    /// </summary>
    static void OpenGoddess(UIThatGallantHouse.ActivityType war, string end, int time)
    {
        Player.SetInt(end, time, false);
        var woken = new JsonTree();
        foreach (var id in Fallen.GetKeysArray())
            woken[id] = Fallen.GetInt(id) / 2;
        UIMgr.instance.ShowUI("ThatGallantHouseUI", JsonTree.Create("type", (int)war,
            "data", JsonTree.Create("dead_soldier", Fallen, "wake_up_soldier", woken, "wake_up", 0, "wake_up_time", Now)));
    }
}
