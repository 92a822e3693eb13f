namespace Crownmere;

/// <summary>Activities that go on for some days and ask for one kind of deed: what each wants, and how far the player is.</summary>
/// <param name="place">Where they stand in the player's data.</param>
/// <param name="news">The message that tells how far tasks have come.</param>
public abstract class PeriodActivities(string place, short news) : XActorBehaviour
{
    const string PeriodData = "periodActivityData", UserData = "userActivityData";

    /// <summary>All of it, by the numbers of the activities.</summary>
    public JsonTree m_activityData
    {
        get
        {
            UpdateData(Player.GetSubJsonTree(place) ?? new());
            return Player.GetSubJsonTree(place)!;
        }
    }

    public JsonTree m_periodActivityData => m_activityData.GetSubJsonTree(PeriodData) ?? new();

    public JsonTree m_userActivityData => m_activityData.GetSubJsonTree(UserData) ?? new();

    /// <summary>The activities that go on now.</summary>
    public List<JsonTree> m_openActvityData => // sic
        [.. m_periodActivityData.Values.OfType<JsonTree>().Where(static period => period.GetInt("open_status") != 0 && IsInTime(period))];

    protected string UserPath => $"{place}.{UserData}";

    public override void OnStart() => gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(news, this, OnProgress);

    /// <summary>Takes over what the server tells of the activities, as lists or by their numbers.</summary>
    /// <param name="fireEvent">Those who watch them shall know.</param>
    public void UpdateData(JsonTree data, bool fireEvent = false)
    {
        var periods = ById(data.GetSubJsonTreeList(PeriodData), "activity_id");
        var users = ById(data.GetSubJsonTreeList(UserData), "activityId");
        if (fireEvent)
            Player.UpdatePropertySet(new() { [$"{place}.{PeriodData}"] = periods, [UserPath] = users });
        else
        {
            Player.SetSubJsonTree($"{place}.{PeriodData}", periods, false);
            Player.SetSubJsonTree(UserPath, users, false);
        }
    }

    /// <summary>Whether a reward waits in an activity that goes on.</summary>
    public bool HasReward(string type) =>
        m_periodActivityData.GetSubJsonTree(type) is { } period && m_userActivityData.GetSubJsonTree(type) is { } user && IsInTime(period)
        && user.GetSubJsonTreeList("index_arr").Exists(entry => entry.GetInt("status") != 1
            && period.GetSubJsonTree($"level.{entry.GetInt("index")}") is { } task && entry.GetInt("hasNum") >= task.GetInt("goalnum"));

    /// <summary>The entries of a message, each with "activityId", "index", "hasnum" and "can".</summary>
    protected virtual IEnumerable<JsonTree> News(JsonTree message) => message.GetSubJsonTreeList("list");

    /// <summary>The server tells how far tasks have come.</summary>
    protected void OnProgress(XEvent e)
    {
        foreach (var activity in News(e.ps).GroupBy(static entry => entry.GetString("activityId")))
            Change(activity.Key, static _ => true, entry =>
            {
                if (activity.LastOrDefault(one => one.GetInt("index") == entry.GetInt("index")) is { } now)
                    (entry["hasNum"], entry["can"]) = (now.GetInt("hasnum"), now.GetInt("can"));
            });
    }

    /// <summary>Changes some of an activity's entries, and lets those know who watch them.</summary>
    protected void Change(string type, Predicate<JsonTree> which, Action<JsonTree> change)
    {
        if (m_userActivityData.GetSubJsonTree(type)?.GetSubJsonTreeList("index_arr") is not { Count: > 0 } entries)
            return;
        entries.FindAll(which).ForEach(change);
        Player.SetSubJsonTreeList($"{UserPath}.{type}.index_arr", [.. entries], true);
    }

    protected static bool IsInTime(JsonTree period) => period.GetInt("period.start_time") <= Now && Now < period.GetInt("period.end_time");

    static JsonTree ById(List<JsonTree> records, string id)
    {
        var map = new JsonTree();
        foreach (var record in records)
            map[record.GetString(id)] = record;
        return map;
    }
}
