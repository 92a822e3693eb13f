namespace Crownmere.Tests.Client;

/// <summary>A newcomer is led by the hand, and nobody who goes his own way gets stuck.</summary>
public sealed class GuideTests : RoadTest
{
    /// <summary>Game seconds after which the guide must have come to its end.</summary>
    const int Patience = 600;

    /// <summary>What is read, and how one goes on.</summary>
    static readonly (string Screen, string Button)[] s_pages =
        [("GuideDlgUI", "ui"), ("GuideHeroDlgUI", "ui"), ("HistoricalBackgroundUI", "Next"), ("WantedPosterUI", "Next")];

    readonly List<string> m_diary = [];

    protected override string FirstGuide => "RecordId_0";

    static UIMgr Screens => UIMgr.instance;

    /// <summary>What the guide wants the player to tap now.</summary>
    static GameObject? Wanted => s_pages.Select(static page => Screens.GetUI(page.Screen)?.FindDeep(page.Button)).FirstOrDefault(static button => button is { Active: true })
        ?? Screens.GetUI("ScreenMaskUI")?.GetComponent<UIScreenMask>()?.Target;

    [Fact]
    public void A_newcomer_who_does_as_he_is_told_learns_everything()
    {
        Play(static _ => { });
        var (city, campaign) = (GlobalManager.main_actor.GetZemCityController(), GlobalManager.main_actor.GetMainlineController());
        Assert.Equal(("B7", true, "BR1_1"), (city.GetBuildByIdu("41")?.GetString("build_id"), city.IsSoldierTraining("41", false), campaign.GetCurrentLevel()));
        Assert.Equal("RecordId_6", Server.Players.All.Single().State.GetString("client_data.task"));
    }

    /// <summary>Plays until the guide is over.</summary>
    /// <param name="stray">What the player does before he follows a new step.</param>
    void Play(Action<GameObject> stray)
    {
        Begin();
        RunUntil(static () => TaskController.isGuiding);
        GameObject? last = null;
        for (var end = Clock.UtcNow.AddSeconds(Patience); TaskController.isGuiding; Thread.Sleep(1))
        {
            Assert.True(Clock.UtcNow < end, "The guide doesn't end.\n" + string.Join('\n', m_diary.Concat(Errors)));
            if (Wanted is { } wanted)
            {
                if (wanted != last)
                    stray(last = wanted);
                if (Wanted is { } still)
                    Tap(still);
            }
            Run(5);
        }
        Assert.Equal("", string.Join('\n', Errors));
    }

    void Tap(GameObject thing)
    {
        m_diary.Add($"{Clock.UtcNow:mm:ss} {thing.Parent?.Name}/{thing.Name}");
        Tap(Desktop.ToWindow(thing.GetComponentInChildren<Widget>()!.WorldCenter));
    }

    void Tap(Vector2 at)
    {
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Run(1);
    }
}
