namespace Crownmere;

/// <summary>
/// A task of an event: what it asks for, how far it is, what it brings, and what can be done now. A row grows with its rewards, so lay the
/// list out when all rows are filled. The layout is the part "event_task".
/// </summary>
public sealed class EventTask : XUIBehaviour
{
    /// <param name="what">In words.</param>
    /// <param name="progress">The same; see <see cref="Progress"/>.</param>
    public void Show(string what, string progress, JsonTree? reward)
    {
        xLabel("buyDesc").SetText(what);
        xLabel("buyProgress").SetText(progress);
        RewardRow.Wrap(gameObject, "rewardList", reward);
    }

    /// <summary>How much is done, green when it is enough. What isn't done yet is no fault, so it stays as it is.</summary>
    public static string Progress(long done, long goal) => XUtil.OutOf(done, goal, "", Tints.Better);

    /// <summary>Tells for how long what is offered can still be done.</summary>
    public void Limit(int seconds)
    {
        xSubObject("timeLeft").SetActive(true);
        xWidget<XCountdown>("timeLeft").StartCountdown(seconds, null, false);
    }

    /// <summary>Offers something to do.</summary>
    /// <param name="text">What, as a text key.</param>
    /// <param name="click">None while it can't be done yet.</param>
    /// <param name="style">The button's colour: teal takes a reward, sky leads to where the task is done.</param>
    public void Offer(string text, Action? click, string style = "teal")
    {
        End(null);
        var button = xButton("TakeBtn");
        button.SetButtonSpriteName("button_" + style);
        button.SetTextKey(text);
        button.IsEnabled = click is not null;
        // Whoever collects row after row doesn't mean the first that leads him away.
        button.MustBeSeen = style != "teal";
        button.SetListener(_ => click?.Invoke());
    }

    /// <summary>Leads to where a deed is done. One that comes by itself is only awaited.</summary>
    /// <param name="leave">Closes what shows the task.</param>
    /// <param name="text">What the button says, as a text key.</param>
    public void Lead(Deed deed, Action leave, string text = "word_goTo")
    {
        if (TaskManager.HasPlace(deed))
            Offer(text, () => TaskManager.Lead(deed, leave), "sky");
        else
            Wait();
    }

    /// <summary>
    /// Leads to where a task of the day or of a kingdom is done, by its "deed". Its "rule" may ask for one kind of soldiers.
    /// </summary>
    public void Lead(JsonTree task, Action leave)
    {
        if (task.GetString("rule").Split('_') is not [_, var soldiers, ..])
            Lead((Deed)task.GetInt("deed"), leave);
        else
            Offer("word_goTo", () =>
            {
                TaskManager.Leave(leave);
                UITrainingSoldier.ShowFirst(soldiers);
            }, "sky");
    }

    /// <summary>The reward was taken, and something follows from it.</summary>
    /// <param name="text">What, as a text key.</param>
    public void Follow(string text, Action click)
    {
        Offer(text, click, "amber");
        xSubObject("Done").SetActive(true);
    }

    /// <summary>Nothing can be done but wait.</summary>
    public void Wait()
    {
        End(null);
        xSubObject("TakeBtn").SetActive(false);
    }

    /// <summary>Nothing more can be done: the reward was taken, or the time is over.</summary>
    public void Close(bool isTaken) => End(isTaken);

    void End(bool? isTaken)
    {
        xSubObject("TakeBtn").SetActive(isTaken is null);
        xSubObject("Hook").SetActive(isTaken == true);
        xSubObject("TaskEnd").SetActive(isTaken == false);
        xSubObject("Done").SetActive(false);
        xSubObject("timeLeft").SetActive(false);
    }
}
