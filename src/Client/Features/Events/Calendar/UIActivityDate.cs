namespace Crownmere;

/// <summary>The calendar of events: what goes on, and what the next two weeks bring.</summary>
public sealed partial class UIActivityDate : XUI
{
    const int Days = 14, Row = 0, Header = 1;

    /// <summary>How the tabs of the days look.</summary>
    const string Chosen = "image_rilitianshu_anxia", Other = "image_rilitianshu_moren";

    /// <summary>Tells of the ancient realm before any time is fixed.</summary>
    const string AncientNotice = "ANCIENT_NOTICE";

    /// <summary>The sections in their order, and the groups of events that each holds. What has no group is a bargain.</summary>
    static readonly (string Title, int[] Groups)[] s_sections =
        [("wold_Activity_dz", [3]), ("wold_Activity_cz", [0, 1]), ("wold_Activity_cg", [2])];

    readonly List<Activity> m_activeList = [];

    string m_show_arrow = "";
    Vector3 m_start;

    List<Activity> Today => m_activeList.FindAll(static row => row.IsOn);

    public override void OnStart()
    {
        xSubObject("today").SetListener(_ => ShowToday(true));
        PlayerEvents.SetEventListener("ui_guide_point", this, RefreshSoon);
        RenewOn(cb, NewDay);
    }

    /// <param name="show_arrow">The event to which the guide's arrow points.</param>
    public static void Show(string? show_arrow = null) => Calendar.ActivityCalendar(info => Show(info, show_arrow));

    internal static void Show(JsonTree info, string? show_arrow = null) =>
        UIMgr.instance.ShowUI("ActivityDateUI", JsonTree.Create("data", info.GetSubJsonTree("data"), "show_arrow", show_arrow));

    public override void OnShow(XEvent e)
    {
        m_show_arrow = e.ps.GetString("show_arrow");
        UpdateUI(e.ps);
        // What goes on now comes first, unless it stands above all others in the calendar itself.
        ShowToday(m_show_arrow == "" && m_activeList.Take(Today.Count).Any(static row => !row.IsOn));
        if (m_activeList.Find(row => row.Key == m_show_arrow) is { } row)
            ArrowManager.ShowArrowAtObj(row.Icon, ArrowDirection.LEFT);
    }

    /// <summary>All that goes on now, in place of the next two weeks.</summary>
    void ShowToday(bool isToday)
    {
        foreach (var (area, isShown) in (ReadOnlySpan<(string, bool)>)[("TodayG", isToday), ("DateG", !isToday), ("BtnIconG", !isToday)])
            xSubObject(area).SetActive(isShown);
        xWidget<XList>("TodayXlist").Fill(isToday ? Today : [], static (cell, row) => row.ShowToday(cell));
        var (view, list) = isToday ? ("TodayG/panel", "TodayXlist") : ("DateG/panel", "ContontXlist");
        topFrame!.FitTo(View(view), xWidget<Widget>(list).Height);
        xWidget<Sprite>("today/bg").SetSpriteName(isToday ? Chosen : Other);
        xWidget<XList>("DateXlist")[0].gameObject.GetWidget<Sprite>("bg").SetSpriteName(isToday ? Other : Chosen);
    }

    /// <summary>Something waits in an event, or was fetched.</summary>
    protected override void Refresh() => m_activeList.ForEach(static row => row.CheckPoint());

    /// <summary>Something has begun or ended.</summary>
    void cb() => Calendar.ActivityCalendar(WhileOpen(info =>
    {
        UpdateUI(info);
        ShowToday(xSubObject("TodayG").ActiveSelf);
    }));

    void UpdateUI(JsonTree info)
    {
        UpdateDataList();
        UpdateActivityList(info.GetTree("data"));
        var (names, dates, days) = (View("BtnIconG/panel"), View("DateG/panel"), View("DaysG/panel"));
        ScrollView[] views = [names, dates, days];
        foreach (var view in views)
        {
            view.MoveCallBack = null;
            view.ResetPosition();
        }
        m_start = StartOf(dates);
        Link(dates, names, Vector3.UnitY);
        Link(dates, days, Vector3.UnitX);
        // The others follow the one in which the player has scrolled.
        Array.Find(views, static view => view.IsBrowsed)?.MoveRelative(default);
    }

    /// <summary>The days from today on, as the bars below them count.</summary>
    void UpdateDataList()
    {
        var today = GlobalManager.serverLocalTime;
        xWidget<XList>("DateXlist").Fill(Enumerable.Range(0, Days), (cell, i) =>
        {
            var day = today.AddDays(i);
            cell.GetWidget<Sprite>("bg").SetSpriteName(i == 0 ? Chosen : Other);
            cell.SetListener(_ => ShowToday(false));
            cell.GetWidget<Label>("top").SetText(XDateEx.GetWeekSortDay(day));
            cell.GetWidget<Label>("buttom").SetText(LanguageCulture.WriteDay(day)); // sic
        });
    }

    void UpdateActivityList(JsonTree entries)
    {
        var (names, times) = (xWidget<XListForMultiPrefabs>("BtnIconXlist"), xWidget<XListForMultiPrefabs>("ContontXlist"));
        names.Clear();
        times.Clear();
        m_activeList.Clear();
        foreach (var (title, events) in GetSortDataList(entries))
        {
            names.AddElementByIndex(Header)?.gameObject.GetWidget<Label>("lab_title").SetTextKey(title);
            times.AddElementByIndex(Header);
            foreach (var entry in events)
                if (names.AddElementByIndex(Row) is { } name && times.AddElementByIndex(Row) is { } time)
                    m_activeList.Add(new(this, entry, name.gameObject, time.gameObject));
        }
    }

    /// <summary>What goes on comes first in each section.</summary>
    internal static IEnumerable<(string Title, List<JsonTree> Events)> GetSortDataList(JsonTree entries)
    {
        var groups = ConfigManager.GetTable("activity_calendar").Values.OfType<JsonTree>()
            .ToLookup(static row => row.GetString("type"), static row => row.GetInt("group"));
        var sorted =
            entries.Values.OfType<JsonTree>().Where(static entry => EventKeys.IconOf(entry.GetString("key")) != "" && HasTimes(entry))
            .OrderBy(static entry => IsOn(entry) ? 0 : 1).ThenBy(static entry => entry.GetInt("sort")).ToList();
        return s_sections.Select(section =>
            (section.Title, sorted.FindAll(entry => section.Groups.Contains(groups[entry.GetString("key")].FirstOrDefault()))))
            .Where(static section => section.Item2.Count > 0);
    }

    static bool HasTimes(JsonTree entry) => ActivityController.IsPermanent(entry) || entry.GetSubJsonTreeList("activityTime").Count > 0
        || entry.GetString("key") == AncientNotice || entry.GetString("key") == "EXPEDITION" && GlobalManager.SELF_IN_ANCIENT;

    static bool IsOn(JsonTree entry) => ActivityController.IsPermanent(entry)
        || entry.GetSubJsonTreeList("activityTime").Exists(static time => time.GetInt("status") == 1);

    ScrollView View(string path) => xWidget<ScrollView>(path);

    static Vector3 StartOf(ScrollView view) => view.gameObject.LocalPosition + new Vector3(view.WayToStart, 0);

    /// <summary>From now on, in one direction, neither view moves without the other.</summary>
    static void Link(ScrollView one, ScrollView other, Vector3 way)
    {
        var distance = StartOf(other) - StartOf(one);
        one.MoveCallBack += () => Follow(other, one.gameObject.LocalPosition + distance);
        other.MoveCallBack += () => Follow(one, other.gameObject.LocalPosition - distance);

        void Follow(ScrollView view, Vector3 place)
        {
            var left = (place - view.gameObject.LocalPosition) * way;
            if (left.LengthSquared() > 0.01f)
                view.MoveRelative(left);
        }
    }
}
