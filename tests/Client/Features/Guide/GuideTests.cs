namespace Crownmere.Tests.Client;

/// <summary>A newcomer is led by the hand.</summary>
public sealed class GuideTests : RoadTest
{
    /// <summary>Seconds after which the guide must have come to its end.</summary>
    const int Patience = 300;

    readonly List<string> m_diary = [];

    protected override string FirstGuide => "RecordId_0";

    static UIMgr Screens => UIMgr.instance;

    [Fact]
    public void A_newcomer_who_does_as_he_is_told_learns_everything()
    {
        GoToCity();
        Play(Follow);
        Assert.Equal("", string.Join('\n', Errors));
    }

    /// <summary>Plays until the guide is over.</summary>
    void Play(Action act)
    {
        for (var end = Clock.UtcNow.AddSeconds(Patience); TaskController.isGuiding;)
        {
            Assert.True(Clock.UtcNow < end, "The guide doesn't end.\n" + string.Join('\n', m_diary.Concat(Errors)));
            act();
            Run(3);
            Thread.Sleep(1);
        }
    }

    /// <summary>Reads what is said and taps what the guide points at.</summary>
    void Follow()
    {
        if (Screens.GetUI("GuideDlgUI") is { } talk)
            Tap(talk.FindDeep("ui")!);
        else if (Screens.GetUI("ScreenMaskUI")?.GetComponent<UIScreenMask>() is { Target: { } target })
            Tap(target);
    }

    void Tap(GameObject thing)
    {
        var at = Desktop.ToWindow(thing.GetComponentInChildren<Widget>()!.WorldCenter);
        m_diary.Add($"{Clock.UtcNow:mm:ss.f} {thing.Parent?.Name}/{thing.Name} under {Touches.Under(at)?.Name}");
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Run(1);
    }
}
