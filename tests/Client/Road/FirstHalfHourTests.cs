namespace Crownmere.Tests.Client;

/// <summary>
/// A newcomer plays the first half hour by tapping what the game shows: the arrow, work that can be begun, gifts, and the line with
/// his task. He never waits long for something to do, and nothing goes wrong.
/// </summary>
public sealed class FirstHalfHourTests : RoadTest
{
    const int HalfAnHour = 30 * 60, Patience = 2 * 60;

    /// <summary>Buttons of screens that bring a newcomer on.</summary>
    static readonly string[] s_buttons = ["UpgradeBtn", "TrainingBtn", "FinishBtn", "FreeBtn", "buildBtn", "UseBtn", "AddResBtn"];

    readonly HashSet<string> m_tried = [];

    [Fact]
    public void A_newcomer_always_finds_something_to_do()
    {
        Misses.Clear();
        Misses.Log = Errors.Add;
        GoToCity();
        RunSeconds(2);
        Served.Clear();
        var (start, since) = (Clock.UtcNow, Clock.UtcNow);
        while ((Clock.UtcNow - start).TotalSeconds < HalfAnHour)
        {
            var tapped = TapNext();
            RunSeconds(0.7f);
            WaitForServer();
            if (Served.Count > 0) { since = Clock.UtcNow; m_tried.Clear(); }
            File.AppendAllText("/tmp/player/diary", $"{(Clock.UtcNow - start).TotalSeconds:0000} {tapped}   {string.Join(", ", Served.Distinct())}" + "\n");
            Served.Clear();
            Assert.True((Clock.UtcNow - since).TotalSeconds < Patience, "Nothing to do");
            Assert.True(Errors.Count == 0, string.Join("\n", Errors));
        }
    }

    void WaitForServer()
    {
        for (var i = 0; i < 3; i++) { Thread.Sleep(2); Run(2); }
    }

    string TapNext()
    {
        if (GlobalManager.uiRoot.Children.FirstOrDefault(it => it.GetComponent<ArrowGuidePre>() is not null)?.GetComponent<ArrowGuidePre>()?.targetObj is { } pointed && Tap(pointed)) return "arrow at " + pointed.Name;
        if (UIMgr.instance.IsUIActive("CityMenuUI"))
        {
            foreach (var word in new[] { "Train", "Research", "Upgrade" })
                if (UIMgr.instance.FindUI("CityMenuUI")!.GetComponentsInChildren<Label>().Find(label => label.Text == word) is { } label && m_tried.Add("menu " + word) && Tap(label.gameObject.Parent!))
                    return word;
        }
        else if (UIMgr.instance.alreadyShowPanel())
        {
            var screen = UIMgr.instance.GetLastCurShowUI()!;
            foreach (var name in s_buttons)
                foreach (var (i, button) in screen.GetComponentsInChildren<Button>().Where(b => b.gameObject.Name == name).Index())
                    if (m_tried.Add(screen.Name + name + i) && Tap(button.gameObject)) return $"{name} of {screen.Name}";
            foreach (var dot in screen.GetComponentsInChildren<Sprite>().Where(s => s.gameObject.Name == "point"))
                if (m_tried.Add(screen.Name + dot.gameObject.Parent!.Name) && Tap(dot.gameObject.Parent!)) return $"dot of {dot.gameObject.Parent.Name} on {screen.Name}";
            var texts = string.Join("|", screen.GetComponentsInChildren<Label>().Select(l => l.Text));
            Keys.Press(Key.Escape);
            Run(1);
            Keys.Release(Key.Escape);
            return "leave " + screen.Name + " " + texts;
        }
        foreach (var bubble in UIMgr.instance.FindUI("MainCityUI")!.GetComponentsInChildren<Sprite>().Where(s => s.gameObject.Name == "TipBg"))
            if (m_tried.Add("bubble " + bubble.gameObject.Parent!.Name) && Tap(bubble.gameObject)) return "bubble of " + bubble.gameObject.Parent!.Name;
        var main = UIMgr.instance.FindUI("UIMainUI")!;
        var task = Elements.Find(main, "task")!;
        if (m_tried.Add("task") && Tap(task)) return Elements.Find<Label>(main, "desc")!.Text;
        foreach (var row in Elements.Find<XList>(main, "BuildQueueList")!)
        {
            var name = row.gameObject.GetWidget<Label>("name")!.Text;
            if (row.gameObject.Find("Btn_Queue_Cell") is { Active: true } button)
            {
                if (m_tried.Add("queue " + name + button.GetComponent<Sprite>()!.SpriteName) && Tap(button)) return "button of " + name;
            }
            else if (m_tried.Add(name) && Tap(row.gameObject)) return name;
        }
        Run(1);
        for (var i = 0; i < 5; i++) { Clock.UtcNow = Clock.UtcNow.AddSeconds(1); World.Step(1); }
        m_tried.Clear();
        return "wait";
    }

    bool Tap(GameObject target)
    {
        if (!target.Active || (target.GetComponent<Widget>() ?? target.GetComponentInChildren<Widget>()) is not { } widget) return false;
        if (target.Find("buildIcon") is { } icon) widget = icon.GetComponent<Widget>()!;
        var corners = widget.WorldCorners;
        var at = Desktop.ToWindow((corners[0] + corners[2]) / 2);
        if (Touches.Under(at)?.IsInside(target) != true) return false;
        Touches.Down(0, at.X, at.Y);
        Run(1);
        Touches.Up(0, at.X, at.Y);
        Run(1);
        return true;
    }
}
