namespace Crownmere;

/// <summary>
/// An event with tasks for each of its days, and chests for what was done in all. The layout is the part "day_tasks". Wire it with
/// <see cref="Begin"/>, choose a day with <see cref="Choose"/>, and fill it when it asks for that.
/// </summary>
public sealed class DayTasks : XUIBehaviour
{
    Action<int>? m_open;

    /// <summary>The chosen day, 1 being the first.</summary>
    public int Day => int.TryParse(Tabs.currentTab?.gameObject.Name, out var day) ? day : 1;

    /// <summary>Tells how long it goes on.</summary>
    public XCountdown Clock => xWidget<XCountdown>("clock");

    UIToggleEx Tabs => xWidget<UIToggleEx>("days");

    /// <param name="days">How many there are, seven at most.</param>
    /// <param name="open">Shows the tasks of a day.</param>
    public void Begin(int days, Action<int> open)
    {
        m_open = open;
        foreach (var tab in Tabs.gameObject.Children.Where(static tab => int.TryParse(tab.Name, out _)))
        {
            var day = int.Parse(tab.Name);
            tab.SetActive(day <= days);
            tab.GetWidget<Label>("Label").SetText(Localization.Get("word_manyday", day));
        }
        Tabs.SetListener(() => m_open(Day));
        xWidget<XBoxProgressBar>("chests").Explain = static (chest, isOpened) =>
            UIMgr.instance.ShowMessage(Localization.Get(isOpened ? "msg_code_712" : "Sdaytask_tips6", chest.score));
    }

    public void Choose(int day) => Tabs.SetTab($"{day}", true);

    /// <summary>Shows the same day as it is now.</summary>
    public void Renew() => m_open?.Invoke(Day);

    public void ShowDots(Func<int, bool> hasDot)
    {
        for (var day = 1; day <= 7; day++)
            xSubObject($"days/{day}").SetGuidePoint(hasDot(day));
    }

    /// <param name="chests">By their ids: the score that opens each ("point"), and what is in it ("reward").</param>
    /// <param name="opened">Holds 1 for each that was opened.</param>
    public void ShowChests(JsonTree chests, string point, int score, JsonTree? opened, Action<string> open)
    {
        var bar = xWidget<XBoxProgressBar>("chests");
        bar.NeedInit = true;
        bar.InitBox([.. chests.Where(static chest => chest.Value is JsonTree).Select(chest => new BoxItem
        {
            id = chest.Key, score = ((JsonTree)chest.Value!).GetInt(point),
            reward = ((JsonTree)chest.Value!).GetSubJsonTree("reward") ?? new(),
        })]);
        bar.SetProgress(score, opened, id =>
        {
            UIMgr.instance.PlayClaim();
            open(id);
        });
        xLabel("score").SetText(Localization.Get("day_tasks_score", score));
    }

    /// <summary>Says that a day has not come yet.</summary>
    public void Close(int day)
    {
        xSubObject("tasks").SetActive(false);
        xWidget<EmptyState>("notYet").Show(true);
        xLabel("notYetText").SetText(Localization.Get("activity_tips8", day));
    }

    public void Fill<T>(IEnumerable<T> tasks, Action<EventTask, T> show)
    {
        xSubObject("tasks").SetActive(true);
        xWidget<EmptyState>("notYet").Show(false);
        var list = xWidget<XList>("taskList");
        list.Fill(tasks, (cell, task) => show(cell.GetComponent<EventTask>()!, task));
        list.Layout(false);
    }
}
