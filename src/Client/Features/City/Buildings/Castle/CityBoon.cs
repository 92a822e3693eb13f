namespace Crownmere;

/// <summary>Something that works on the whole city for a time, as a row of the overview shows it.</summary>
sealed record CityBoon(string Icon, string Name, string Text)
{
    /// <summary>When it ends, and how long it lasts in all; 0 while it doesn't work.</summary>
    public int End { get; init; }

    public int Seconds { get; init; }

    /// <summary>It works as long as its cause does.</summary>
    public bool IsLasting { get; init; }

    /// <summary>When it can be had again, after a pause.</summary>
    public int RestsUntil { get; init; }

    /// <summary>The text key of the button, and what it does; without them there is none.</summary>
    public string Button { get; init; } = "word_use";

    public Action? Act { get; init; }

    /// <summary>Otherwise a click on the button only says what is missing.</summary>
    public bool IsPossible { get; init; } = true;

    /// <summary>Stands in the place of the button for what the player can't begin himself.</summary>
    public string State { get; init; } = "";

    /// <param name="ended">Called when its time is over.</param>
    public void Show(GameObject row, Action ended)
    {
        var (left, pause) = (End - Now, RestsUntil - Now);
        row.GetWidget<Sprite>("Icon").SetSpriteName(Icon);
        row.GetWidget<Label>("Name").SetText(Name);
        var button = row.GetElement("UseBtn");
        button.SetActive(Act is not null && pause <= 0 && !IsLasting);
        button.SetListener(_ => Act?.Invoke());
        button.SetPossible(IsPossible);
        Elements.Find<Label>(button, "Label").SetTextKey(Button);
        row.GetWidget<Label>("label_state").SetText(State);
        var rest = row.GetElement("Cd");
        rest.SetActive(pause > 0);
        if (pause > 0)
            rest.GetComponent<XCountdown>()!.StartCountdown(pause, XCountdown.MODE.D_H_M_S, () => ended());

        var runs = left > 0 || IsLasting;
        row.GetElement("Desc").SetActive(!runs);
        row.GetElement("running").SetActive(runs);
        row.GetElement(runs ? "Item" : "Desc").GetComponent<Label>().SetText(Text);
        if (!runs)
            return;
        var (bar, time) = (row.GetElement("ProgressBar"), row.GetWidget<XCountdown>("xcountDown"));
        if (IsLasting)
        {
            bar.GetComponent<XProgressSlideBar>()!.Stop(true);
            time.StopCountDown();
            time.Label.SetTextKey("title_forever");
            return;
        }
        bar.GetComponent<XProgressSlideBar>()!.StartProgress(left, Math.Max(left, Seconds), false);
        time.StartCountdown(left, () => ended(), false);
    }
}
