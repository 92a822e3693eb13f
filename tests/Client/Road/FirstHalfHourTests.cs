namespace Crownmere.Tests;

/// <summary>
/// Somebody who has never played taps his way through the first half hour. Nothing fails, nothing that he can reach leads nowhere,
/// and he always finds something to do.
/// </summary>
public sealed class FirstHalfHourTests : RoadTest
{
    const int HalfHour = 30 * Span.Minute, LongestWay = Span.Day, LongestIdle = 2 * Span.Minute, Pause = 10, MostTaps = 20000;

    /// <summary>So many things a child tries before it has had enough. There are more than can be tried in a minute.</summary>
    const int Curiosity = 1500;

    /// <summary>The button for whatever was chosen before.</summary>
    const string Use = "/tip_useBtn/Use";

    /// <summary>Buttons of screens that bring a player on.</summary>
    static readonly string[] s_buttons = ["UpgradeBtn", "TrainingBtn", "FinishBtn", "buildBtn", "UseBtn", "AddResBtn", "OK",
        "takeBtn", "OnceBtn"];

    /// <summary>What has been tapped without any effect since the last thing that had one.</summary>
    HashSet<string> m_tried = [];

    readonly List<string> m_diary = [];

    /// <summary>For so long he goes away when there is nothing to do. A newcomer stays.</summary>
    int m_absence;

    DateTime m_start;

    /// <summary>How often a finger comes down at once.</summary>
    int m_taps = 1;

    int m_curiosity;

    static UIMgr Screens => UIMgr.instance;

    static GameObject Map => Screens.FindUI("MainCityUI")!;

    static GameObject Main => Screens.FindUI(UIMain.Name)!;

    /// <summary>What lies over the city: a screen, or the menu of a building.</summary>
    static GameObject? Front => Screens.alreadyShowPanel() && Screens.GetFrontUI() is { uiName: not ("UIMainUI" or "MainCityUI") } screen
        ? screen.gameObject : null;

    /// <summary>He watches a battle, or clouds pass by.</summary>
    static bool IsOnTheWay => !Screens.IsUIActive("LevelCombatSuccessUI") && !Screens.IsUIActive("LevelCombatFailUI")
        && (State != "City" || !GlobalManager.currentState!.isStartOK || Screens.IsUIActive("CloudLoadingUI"));

    /// <summary>An answer or a scene is on its way. The end of a fight is told without the sign of waiting.</summary>
    static bool IsLoading => UINetworkLoading.IsVisible() || Screens.IsUIActive("CloudLoadingUI")
        || !GlobalManager.requestMgr.IsIdle && !Screens.IsUIActive("CommonTipUI") || GlobalManager.currentState is not { isStartOK: true };

    int Seconds => (int)(Clock.UtcNow - m_start).TotalSeconds;

    [Fact]
    public void A_newcomer_always_finds_something_to_do()
    {
        Enter();
        Play(HalfHour);
        Assert.True(GlobalManager.main_actor.GetZemCityController().castleLevel >= 4,
            "The castle has hardly grown.\n" + string.Join('\n', m_diary));
    }

    [Fact]
    public void His_castle_grows_to_level_7()
    {
        Enter();
        m_absence = 10 * Span.Minute;
        while (GlobalManager.main_actor.GetZemCityController().castleLevel < 7)
        {
            Assert.True(Seconds < LongestWay, "The castle has stopped growing.\n" + string.Join('\n', m_diary.TakeLast(80)));
            Play(5 * Span.Minute);
            TrainHeroes();
        }
    }

    [Fact]
    public void A_curious_child_taps_everything()
    {
        Enter();
        Explore();
        Play(HalfHour / 2);
        ComeHome();
        Explore();
    }

    public override void Dispose()
    {
        Misses.Log = null;
        base.Dispose();
    }

    void Enter()
    {
        Server.Options.DoNeighboursSleep = false;
        GoToCity();
        Misses.Clear();
        Misses.Log = Errors.Add;
        m_start = Clock.UtcNow;
        Look(1);
    }

    /// <summary>Plays as the game leads: after the arrow, then whatever calls.</summary>
    void Play(int seconds)
    {
        var achieved = Seconds;
        for (var end = Seconds + seconds; Seconds < end;)
        {
            var known = m_diary.Count;
            if (Follow() || Front is { } screen && (Try(Buttons(screen)) || Leave(screen)) || Try(Calls()))
                Look(0.7f);
            else
            {
                Clock.UtcNow = Clock.UtcNow.AddSeconds(m_absence);
                Look(Pause, 0.5f);
                m_tried.Clear();
            }
            // To look at something isn't yet to do something.
            var deeds = m_diary.Skip(known)
                .Where(static line => line.Contains("Action.") && !line.Contains("View") && !line.Contains("getUserSoldier")).ToList();
            if (deeds.Count > 0)
                achieved = Seconds;
            // After a fight he looks for something else, or he would lose the same one for ever. A refusal is nothing new either.
            if (deeds.Exists(static line => line.Contains(": ok ") && !line.Contains("AttackAction")))
                m_tried.Clear();
            Assert.True(m_absence > 0 || Seconds - achieved < LongestIdle,
                "There is nothing to do.\n" + string.Join('\n', m_diary.TakeLast(40)));
        }
    }

    /// <summary>Between fights he spends on his heroes what they brought home.</summary>
    void TrainHeroes()
    {
        if (State != "City")
            return;
        Game.HangUp.GetHangUpReward(null);
        Look(1);
        foreach (var id in Game.Heroes.ownHero.GetKeysArray())
        {
            UIHero.Show(id, null, true);
            do
                Look(0.7f);
            while (Game.Heroes.HeroCanUpLV(Game.Heroes.GetHeroByID(id)!, false)
                && Tap(Elements.Find(Screens.FindUI("HeroUI")!, "UpgradeBtn")!));
            Screens.CloseUI("HeroUI");
            Look(0.7f);
        }
    }

    /// <summary>Taps all that can be tapped: on the main screen, on each place of the city, and on whatever opens.</summary>
    void Explore()
    {
        (m_taps, m_tried, m_curiosity) = (2, [], Curiosity);
        while (Try(Tappable(Main)))
            LookInto();
        var kinds = new HashSet<string>();
        foreach (var place in ConfigManager.GetConfig("building_pos")!.GetKeysArray())
        {
            // The menus of all buildings stand in the same place.
            if (kinds.Add(GlobalManager.main_actor.GetZemCityController().GetBuildByIdu(place)?.GetString("build_id") ?? ""))
                m_tried.RemoveWhere(static path => path.StartsWith("building_btnG", StringComparison.Ordinal));
            do
            {
                ComeHome();
                UIMainCity.MoveToBuildIdu(place, null);
                Look(1);
                Tap(Map.GetComponentInChildren<XMainCityMap>()!.GetBuildByIdu(place)!.Find("buildIcon")!);
            }
            while (LookInto());
        }
        m_taps = 1;
    }

    /// <summary>What he has tapped may have led him out of the city.</summary>
    void ComeHome()
    {
        for (var tries = 0; !Screens.IsUIActive("MainCityUI"); tries++)
        {
            Assert.True(tries < 20, "He doesn't find home.\n" + string.Join('\n', m_diary.TakeLast(40)));
            // After a battle its result leads back to the city.
            if (State == "City")
                UIMainCity.Show();
            LookInto();
        }
    }

    /// <summary>Goes through open screens until all are closed; false when there was nothing new.</summary>
    bool LookInto()
    {
        var isNew = false;
        Look(0.7f);
        while (Front is { } screen)
        {
            // What tabs and lists choose stands below or beside them and is tried first. Another language would start the game anew.
            if (screen.Name != "SelectLanguageUI" && Try(Tappable(screen).Where(static thing => thing.Name != "Close").Reverse()))
            {
                isNew = true;
                if (!m_diary[^1].EndsWith(Use, StringComparison.Ordinal))
                    m_tried.RemoveWhere(static path => path.EndsWith(Use, StringComparison.Ordinal));
            }
            else
                Leave(screen);
            Look(0.5f);
        }
        return isNew;
    }

    /// <summary>Listens to whoever talks with him, and goes where an arrow points.</summary>
    bool Follow() => Screens.GetUI("NpcDlgUI") is { } talk && Tap(Elements.Find(talk, "btn")!) ||
        GlobalManager.uiRoot.GetComponentInChildren<ArrowGuidePre>()?.targetObj is { } target && Try([target.Find("buildIcon") ?? target]);

    /// <summary>What brings the player on, on a screen or in the menu of a building.</summary>
    static IEnumerable<GameObject> Buttons(GameObject screen)
    {
        var all = Tappable(screen).ToList();
        return s_buttons.SelectMany(name => all.Where(button => button.Name == name))
            .Concat(all.Where(static button => button.Find("point") is { Active: true }))
            .Concat(screen.Name == "CityMenuUI" ? Enumerable.Reverse(all)
                .OrderBy(static button => !PathOf(button).EndsWith("/Upgrade")) : []);
    }

    /// <summary>What calls the player in the city: bubbles, work that wants him, his task, and people without work.</summary>
    static IEnumerable<GameObject> Calls() =>
        Tappable(Map).Where(static bubble => bubble.Name == "TipBg")
            .Concat(Tappable(Main).Where(static button => button.Name is "Btn_Queue_Cell"))
            .Append(Elements.Find(Main, "task")!)
            .Concat(Elements.Find<XList>(Main, "BuildQueueList")!.Select(static row => row.gameObject));

    static IEnumerable<GameObject> Tappable(GameObject screen) =>
        screen.GetComponentsInChildren<Listener>().Where(static one => one.Click is not null).Select(static one => one.gameObject);

    /// <summary>Taps the first of these that wasn't tapped before.</summary>
    bool Try(IEnumerable<GameObject> things)
    {
        Assert.True(m_diary.Count < MostTaps,
            $"He taps in circles, with {Game.Player.GetTree("user_info.score")}.\n" + string.Join('\n', m_diary.TakeLast(40)));
        if (m_taps > 1 && m_curiosity <= 0)
            return false;
        var hasTried = things.ToArray().Any(thing => !m_tried.Contains(PathOf(thing)) && Tap(thing) && m_tried.Add(PathOf(thing)));
        m_curiosity -= hasTried ? 1 : 0;
        return hasTried;
    }

    /// <summary>Puts a finger on a thing, unless something lies over it or it is out of sight.</summary>
    bool Tap(GameObject thing)
    {
        if (!thing.IsAlive() || thing.GetComponentInChildren<Widget>() is not { IsVisible: true } widget)
            return false;
        var corners = widget.WorldCorners;
        var at = Desktop.ToWindow((corners[0] + corners[2]) / 2);
        if (Touches.Under(at) is not { } under || !under.IsInside(thing))
            return false;
        m_diary.Add($"{Seconds / 60}:{Seconds % 60:00} {PathOf(thing)}");
        // The menus of all buildings stand in the same place, and so do the buttons behind them. Who explores keeps account himself.
        if (thing.Name == "buildIcon" && m_taps == 1)
            m_tried.RemoveWhere(static path => path.StartsWith("building_btnG", StringComparison.Ordinal) || path.Contains("UpgradeBtn"));
        for (var i = 0; i < m_taps; i++)
        {
            Touches.Down(0, at.X, at.Y);
            Touches.Up(0, at.X, at.Y);
        }
        return true;
    }

    bool Leave(GameObject screen)
    {
        m_diary.Add("leaves " + screen.Name);
        Keys.Press(Key.Escape);
        Run(1);
        Keys.Release(Key.Escape);
        return true;
    }

    /// <summary>Lets time pass, and the server answer. A battle is watched to its end.</summary>
    void Look(float seconds, float frame = 0.1f)
    {
        for (var left = seconds; left > 0 || UINetworkLoading.IsVisible() || IsOnTheWay; left -= frame)
        {
            // A busy machine is slow to answer and to load. That time isn't the player's.
            Patience.Until(static () => !IsLoading, () => World.Step(frame), "the server or the way to " + State, Latest);
            Assert.True(left > -Span.Hour, $"He stays for ever in {State}.\n" + Latest());
            Clock.UtcNow = Clock.UtcNow.AddSeconds(frame);
            World.Step(frame);
        }
        lock (Served)
        {
            m_diary.AddRange(Served.Select(static line => "  " + line));
            Served.Clear();
        }
        Assert.True(Errors.Count == 0, string.Join('\n', Errors.Concat(m_diary.TakeLast(12))));

        string Latest() => string.Join('\n', m_diary.TakeLast(40));
    }

    /// <summary>
    /// Where a thing is, with what is written on it, as different things may stand in the same place. Numbers don't count: a button
    /// whose time runs down is no new one.
    /// </summary>
    static string PathOf(GameObject thing)
    {
        var path = string.Concat((thing.GetComponentInChildren<Label>()?.Text ?? "").Where(static letter => !char.IsDigit(letter)));
        for (var at = thing; at?.Parent?.Parent is not null; at = at.Parent)
            path = at.Name + "/" + path;
        return path;
    }
}
