namespace Crownmere;

/// <summary>One thing that a work needs, as its row or box shows it.</summary>
sealed class Requirement(string icon, string text)
{
    /// <summary>
    /// The parts of the player's data that decide whether needs are met, and how much of a work is free. A page that lists some refreshes
    /// on them.
    /// </summary>
    public static readonly string[] Sources =
        ["maincity.building_list", "maincity.queue", "techView", "user_info.score", "bagView.item_list", "lord.lv", "update_buff",
            "user_info.vip_lv"];

    /// <summary>An amount of goods beside what the player has.</summary>
    /// <param name="fetch">Brings more of it.</param>
    /// <param name="paid">Diamonds can replace it.</param>
    public static Requirement Good(string id, long amount, Action fetch, bool paid = true) =>
        new(id, "") { IsMet = Cost.Owned(id) >= amount, IsGood = true, Paid = paid, Amount = amount, Act = fetch };

    /// <summary>Its place in the order in which conditions are checked; the row is named after it.</summary>
    public int Number { get; set; }

    public bool IsMet { get; init; }

    /// <summary>Goods stand as prices below the rows.</summary>
    public bool IsGood { get; init; }

    public long Amount { get; init; }

    /// <summary>Diamonds can replace it.</summary>
    public bool Paid { get; init; }

    /// <summary>Stays where it is while other unmet conditions come to the top.</summary>
    public bool KeepsPlace { get; init; }

    public string Color { get; init; } = Tints.Worse;

    /// <summary>The text key of the button that brings what is missing, and what it does.</summary>
    public string Button { get; init; } = "";

    public Action? Act { get; init; }

    /// <summary>By what name the newcomer's guide knows the button; empty for most.</summary>
    public string Target { get; init; } = "";

    /// <summary>Seconds that run beside it; the screen is drawn anew when no more than the second number are left.</summary>
    public int Countdown { get; init; }

    public int CountdownEnd { get; init; }

    public void Show(GameObject element, Action? refresh = null)
    {
        element.Name = $"{Number}";
        element.GetElement("red").SetActive(false);
        if (IsGood)
        {
            element.GetComponent<Cost>()!.Show(icon, Amount, Act);
            return;
        }
        element.GetWidget<Sprite>("icon").SetSpriteName(icon);
        element.GetWidget<Label>("need").SetText(IsMet ? text : $"{Color}{text}[-]");
        element.FindDeep("done")?.SetActive(IsMet);

        var button = element.GetElement("AddResBtn");
        button.SetActive(!IsMet && Act is not null);
        button.SetListener(_ => Act?.Invoke());
        Elements.Find<Label>(button, "Label").SetTextKey(Button);
        if (Target != "")
        {
            GuideActionManager.ForceAddClickRect(Target, button);
            GuideManager.Tell("RegisteredControl", Target);
        }
        if (element.Find("time")?.GetComponent<XCountdown>() is { } time)
        {
            time.StopCountDown();
            time.Label.SetText("");
            if (Countdown > 0)
                time.StartCountdownSpecial(Countdown, CountdownEnd, XCountdown.GetModeBySeconds(Countdown), () => refresh?.Invoke());
        }
    }
}
