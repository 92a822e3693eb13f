namespace Crownmere.Tests;

/// <summary>
/// The server refuses what a tap asks for first, as it does when others were faster. The player reads so, and nothing else; he sees no
/// prize that he hasn't got, and his next try is heard.
/// </summary>
public sealed class RefusalTests() : TapTest(asVeteran: true)
{
    const int Shares = 8;

    /// <summary>So many seconds later a window that shrinks is gone, and whatever comes of an answer has shown.</summary>
    const float Afterwards = 0.6f;

    /// <summary>They show what the player has won.</summary>
    static readonly string[] s_prizes = ["TaskRewardUI", "SpecialRewardUI"];

    readonly List<string> m_faults = [], m_prizes = [];
    readonly HashSet<string> m_tapped = [];
    string m_refused = "";

    public static TheoryData<int> Parts => [.. Enumerable.Range(0, Shares)];

    [Theory]
    [MemberData(nameof(Parts))]
    public void What_is_refused_is_told_once_and_can_be_tried_again(int part)
    {
        foreach (var prize in s_prizes)
            Screens.eventService.SetEventListener("ui_show." + prize, GlobalManager.instance, _ => m_prizes.Add(prize));
        foreach (var sample in Samples.Names.GroupBy(Samples.ScreenOf).Where(static one => !s_gates.Contains(one.Key))
            .Where((_, i) => i % Shares == part).SelectMany(static one => one))
        {
            Screens.ResetAllUI();
            while (Next(sample) is { } button)
                Try(button, Samples.ScreenOf(sample));
        }
        Assert.True(m_faults.Count == 0, string.Join('\n', m_faults));
        Assert.True(m_tapped.Count > 50, $"Only {m_tapped.Count} buttons do something.");
    }

    /// <summary>A button that does something and wasn't tapped yet. Those in the rows of a list are alike.</summary>
    GameObject? Next(string sample)
    {
        var page = Samples.ScreenOf(sample);
        if (HasLeftTheGame || !Screens.IsUIActive(page))
        {
            Screens.ResetAllUI();
            GoBack();
            Show(sample);
        }
        GoBack(page);
        return Screens.GetUI(page) is not { } screen ? null : Tappable(screen).FirstOrDefault(one => IsDeed(one) && Cover(one) is null
            && m_tapped.Add(page + string.Concat(PathOf(one).Where(static letter => !char.IsDigit(letter)))));
    }

    void Try(GameObject button, string page)
    {
        if (Refuse(button) is not { Length: > 0 } action)
            return;
        var what = $"{page}{PathOf(button)}, {action}:";
        if (Messages.Count != 1)
            m_faults.Add($"{what} he reads \"{string.Join("\" and \"", Messages)}\"");
        if (m_prizes.Count > 0)
            m_faults.Add($"{what} he sees {m_prizes[0]}");
        if (!GlobalManager.requestMgr.IsIdle || !Touches.Enabled)
            m_faults.Add($"{what} he waits for ever");
        GoBack(page);
        if (button.IsAlive() && button.Active && Cover(button) is null && Refuse(button) != action)
            m_faults.Add($"{what} his next try isn't heard");
    }

    /// <summary>Taps it and gives the action that was refused; "" for none.</summary>
    string Refuse(GameObject button)
    {
        m_refused = "";
        Messages.Clear();
        m_prizes.Clear();
        Refusing = action =>
        {
            if (m_refused != "" || GlobalManager.requestMgr.curReq is not { IsQuiet: false, HearsRefusals: false })
                return "";
            m_refused = action;
            return Crownmere.Server.Refusal.BadRequest;
        };
        Touches.Click(button);
        Step(Afterwards);
        Settle();
        Refusing = null;
        Step(Afterwards);
        Settle();
        return m_refused;
    }
}
