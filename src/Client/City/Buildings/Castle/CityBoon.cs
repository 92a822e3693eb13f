namespace Crownmere;

/// <summary>Something that works on the whole city for a time, as a row of the overview shows it.</summary>
sealed record CityBoon(string Icon, string Name, string Text)
{
    /// <summary>When it ends, and how long it lasts in all; 0 while it doesn't work.</summary>
    public int End { get; init; }

    public int Seconds { get; init; }

    /// <summary>The text key of the button, and what it does; without them there is none.</summary>
    public string Button { get; init; } = "word_use";

    public Action? Act { get; init; }

    /// <param name="ended">Called when its time is over.</param>
    public void Show(GameObject row, Action ended)
    {
        row.GetWidget<Sprite>("Icon").SetSpriteName(Icon);
        row.GetWidget<Label>("Name").SetText(Name);
        var button = row.GetElement("UseBtn");
        button.SetActive(Act is not null);
        button.SetListener(_ => Act?.Invoke());
        Elements.Find<Label>(button, "Label").SetTextKey(Button);

        var left = End - Now;
        var bar = row.GetElement("ProgressBar");
        bar.SetActive(left > 0);
        var text = row.GetElement("Desc");
        text.SetActive(left <= 0);
        text.GetComponent<Label>().SetText(Text);
        if (left <= 0)
            return;
        bar.GetComponent<XProgressSlideBar>()!.StartProgress(left, Math.Max(left, Seconds), false);
        bar.GetWidget<XCountdown>("xcountDown").StartCountdown(left, () => ended(), false);
    }
}
