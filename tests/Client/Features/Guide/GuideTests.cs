namespace Crownmere.Tests.Client;

/// <summary>A newcomer is led by the hand, and nobody who goes his own way gets stuck.</summary>
public sealed class GuideTests : RoadTest
{
    /// <summary>Game seconds after which the guide must have come to its end.</summary>
    const int LongestGuide = 600;

    /// <summary>So often a player looks around before he leaves a screen on which nothing leads him.</summary>
    const int Boredom = 12;

    /// <summary>What is read, and how one goes on.</summary>
    static readonly (string Screen, string Button)[] s_pages =
    [
        ("GuideDlgUI", "ui"), ("GuideHeroDlgUI", "ui"), ("HistoricalBackgroundUI", "Next"), ("WantedPosterUI", "Next"),
        ("LevelCombatSuccessUI", "OK"), ("ArenaCombatSuccessUI", "OK"),
    ];

    readonly List<string> m_diary = [];

    protected override string FirstGuide => "RecordId_0";

    static UIMgr Screens => UIMgr.instance;

    /// <summary>What the guide wants the player to tap now.</summary>
    static GameObject? Wanted =>
        s_pages.Select(static page => Screens.GetUI(page.Screen)?.FindDeep(page.Button))
            .FirstOrDefault(static button => button is { Active: true })
            ?? Screens.GetUI("ScreenMaskUI")?.GetComponent<UIScreenMask>()?.Target;

    [Fact]
    public void A_newcomer_who_does_as_he_is_told_learns_everything()
    {
        Play(static _ => { });
        var city = GlobalManager.main_actor.GetZemCityController();
        var campaign = GlobalManager.main_actor.GetMainlineController();
        Assert.Equal(("B7", true, "BR1_1"),
            (city.GetBuildByIdu("41")?.GetString("build_id"), city.IsSoldierTraining("41", false), campaign.GetCurrentLevel()));

        // The server hears of it with the next request.
        GlobalManager.requestMgr.Request("ChatAction.setChatLang", JsonTree.Create("lang", "en"));
        RunUntil(() => Server.Players.Find("1001")!.State.GetString("client_data.task") == "RecordId_7");
    }

    [Fact]
    public void The_first_battle_can_be_skipped()
    {
        Begin();
        RunUntilOpen("HistoricalBackgroundUI");
        Press("HistoricalBackgroundUI", Localization.Get("word_skip"));
        Press("MessageBox", Localization.Get("word_ok"));
        RunUntilOpen("GuideDlgUI");
        Assert.True(IsHome());
    }

    [Fact]
    public void A_restart_in_the_middle_goes_on_from_there()
    {
        var (seen, posters) = (new HashSet<string>(), 0);
        Play(wanted =>
        {
            posters += wanted.Parent?.Name == "WantedPosterUI" ? 1 : 0;
            if (!seen.Add(wanted.Name) || seen.Count % 3 != 0)
                return;
            StartAnew();
        });
        // He was in his first battle then, and nobody misses how it all began.
        Assert.Equal(2, posters);
    }

    /// <summary>The replies come late while he first sees the world, and he sends his army himself.</summary>
    [Fact]
    public void A_slow_line_keeps_nobody_from_being_led()
    {
        var led = new List<string>();
        Play(wanted =>
        {
            led.Add(wanted.Name);
            if (wanted.Name == "World")
                Server.Console.Run("slow 0.2 12");
        });
        Assert.Contains("CollectBtn", led);
    }

    /// <summary>An army stops on the field to which he shall send his own.</summary>
    [Fact]
    public void Whoever_passes_by_hides_nothing()
    {
        var led = new List<string>();
        Play(wanted =>
        {
            led.Add(wanted.Name);
            if (!wanted.Name.StartsWith("item_") || wanted.Parent!.Find("army") is not null)
                return;
            var army = new GameObject("army", wanted.Parent) { LocalPosition = wanted.LocalPosition };
            var picture = army.AddComponent<Sprite>();
            (picture.Width, picture.Height, picture.Depth) = (200, 200, 21000);
            army.AddComponent<Collider>();
            Run(60);
        });
        Assert.Contains("CollectBtn", led);
    }

    [Fact]
    public void Who_taps_elsewhere_and_closes_screens_comes_through()
    {
        var chance = new Random(1);
        Play(wanted =>
        {
            for (var i = 0; i < 5; i++)
            {
                Tap(new Vector2(chance.Next(640), chance.Next(1138)));
                Keys.Press(Key.Escape);
                Run(3);
                Keys.Release(Key.Escape);
            }
        });
    }

    [Fact]
    public void Who_played_before_there_was_a_guide_is_left_in_peace()
    {
        Begin();
        RunUntilOpen("HistoricalBackgroundUI");
        Given(static state => state.Remove("client_data"));
        StartAnew();
        RunUntil(IsHome);
        Assert.False(TaskController.isGuiding);
    }

    [Fact]
    public void Who_is_thrown_out_of_it_can_leave_a_closed_server()
    {
        Begin();
        RunUntilOpen("HistoricalBackgroundUI");
        Server.Console.Run("maintenance 0 3600");
        ThrowOut();
        RunUntilOpen("MaintenanceUI");
        Press("UpdateUI", "Quit");
        Assert.True(Screens.IsUIActive("MessageBox"));
    }

    [Fact]
    public void Who_has_nothing_to_pay_with_is_let_go()
    {
        Server.Tables["new_player"].SetInt("score.W", 0);
        Server.Tables["new_player"].SetSubJsonTree("items", []);
        Play(static _ => { });
        Assert.Null(GlobalManager.main_actor.GetZemCityController().GetBuildByIdu("41"));
    }

    /// <summary>Plays until the guide is over.</summary>
    /// <param name="stray">What the player does before he follows a new step.</param>
    void Play(Action<GameObject> stray)
    {
        Begin();
        RunUntil(static () => TaskController.isGuiding);
        var (last, idle) = ((GameObject?)null, 0);
        for (var end = Clock.UtcNow.AddSeconds(LongestGuide); TaskController.isGuiding; Thread.Sleep(1))
        {
            Assert.True(Clock.UtcNow < end, $"The guide doesn't end: {Screens.GetCurrentUI()?.gameObject.Name} lies in front.\n"
                + string.Join('\n', m_diary.Concat(Errors).Concat(Served.TakeLast(5))));
            if (Wanted is { } wanted)
            {
                if (wanted != last)
                {
                    (last, idle) = (wanted, 0);
                    stray(wanted);
                }
                else if (++idle > 5 * Boredom)
                {
                    // Something has opened in front of it.
                    Keys.Press(Key.Escape);
                    Run(1);
                    Keys.Release(Key.Escape);
                    idle = 0;
                }
                if (Wanted is { } still)
                    Tap(still);
            }
            else if (++idle > Boredom && Screens.GetCurrentUI()?.gameObject is { } left
                && (Elements.Find(left, "Close") ?? (left.Name == "UIMainUI" && !UIMain.inWorld
                    ? null
                    : Elements.Find(left, "World/Icon"))) is { Active: true } wayOut)
            {
                Tap(wayOut);
                idle = 0;
            }
            Run(5);
        }
        Assert.Equal("", string.Join('\n', Errors));
    }

    void StartAnew()
    {
        m_diary.Add("starts anew");
        var before = GlobalManager.main_actor;
        ThrowOut();
        RunUntil(() => GlobalManager.main_actor is { } now && now != before);
    }

    /// <summary>He notices it with the next request.</summary>
    void ThrowOut()
    {
        Server.Console.Run("kick");
        GlobalManager.requestMgr.Request("ChatAction.setChatLang", JsonTree.Create("lang", "en"));
    }

    void Tap(GameObject thing)
    {
        m_diary.Add($"{Clock.UtcNow:mm:ss} {thing.Parent?.Name}/{thing.Name}");
        // What stands on the map may not be drawn yet.
        if (thing.GetComponentInChildren<Widget>() is { } widget)
            Tap(Desktop.ToWindow(widget.WorldCenter));
    }

    void Tap(Vector2 at)
    {
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Run(1);
    }
}
