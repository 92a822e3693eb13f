using System.Globalization;
using System.Reflection;
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>
/// Plays the game as a player does, with the real server behind it. A journey is a few taps and what they lead to:
/// <code>
/// Give("W", 5000);
/// GoHome();
/// Tap("PACK");
/// Tap("Use");
/// Wait(Span.Hour);
/// Assert.Equal("3", Text("count"));
/// </code>
/// What players do every day has a word, such as <see cref="SendArmy"/> and <see cref="Arrival"/>.
/// Each tap waits until the server has said all. Time passes only in <see cref="Wait"/> and <see cref="ScreenTest.Step"/>. A test
/// fails on every reported error and on all that the game looks for in vain, see <see cref="ScreenTest.Expect"/>.
/// </summary>
public abstract partial class GameTest : ScreenTest
{
    /// <summary>So many frames without a word between game and server mean that all is said.</summary>
    const int Silence = 4;

    const int MostFrames = 3000;

    /// <summary>So long a window grows when it opens, and shrinks when it closes.</summary>
    const float Opening = 0.3f;

    /// <summary>What a developer reads above what a page says too late.</summary>
    const string StaleAdvice = """
        An open page shows what was. "RefreshOn" names the parts of the player's data that it follows, and "RenewOn" asks for what only the
        server knows. A page that the test itself has filled it closes again.
        """;

    /// <summary>Screens that the model opens and that have no layout.</summary>
    static readonly string[] s_screens = ["LordLevelUpUI", "CompensationUI"];

    readonly string m_folder = Path.Combine(Path.GetTempPath(), "crownmere-" + Guid.NewGuid().ToString("N"));
    readonly Wire m_wire;

    /// <summary>What the test has set on one side only, by its path.</summary>
    readonly HashSet<string> m_byHand = [];

    /// <param name="asVeteran">The player has played for years.</param>
    /// <param name="byDay">A test that would begin late in the evening, when the day's rounds are over, begins at the next noon.</param>
    protected GameTest(bool asVeteran = false, bool byDay = false)
    {
        var hour = Clock.GetLocalNow().TimeOfDay.TotalHours;
        if (byDay && hour > 20)
            Clock.Advance((36 - hour) * Span.Hour);
        foreach (var name in s_screens.Where(name => !Layouts.Has(name)))
            Layouts.Add(name, $"""<screen name="{name}" class="BareScreen"/>""");
        Layouts.AddAssembly(typeof(BareScreen).Assembly);
        Server = new(new()
        {
            SaveFolder = m_folder, Clock = Clock, Log = Note, Veterans = asVeteran, Seed = Luck.Of(this), DoNeighboursSleep = true,
        });
        // The newcomer's guide, and the hints after it, would lead each test their own way.
        GuideManager.IsOff = true;
        WeakGuideManager.guideHero.Clear();
        Server.Tables["new_player"].SetString("guide", EntryActions.GuideOver);
        m_wire = Wire.Lay(Server);
        var settings = JsonTree.Parse(BuiltIn.Find<TextAsset>("server")!.text)!;
        settings.Replace(Server.ClientSettings);
        ResourceManager.SetCurrentServerConfig(settings);
        LocalizationMgr.Start();
        UserPlatformMgr.instance.SelectPayPlatformAdapter();
        GlobalManager.instance.StartRoutine(GlobalManager.LateInit());
        NetLinks.ServerRefused = (code, reply) =>
        {
            Refused.Add(code);
            GlobalManager.currentState?.OnServerReturnError(code, reply);
        };
        (CityLinks.MoveTo, CityLinks.CloseUp) = ((_, arrived) => arrived?.Invoke(), (_, _, ready) => ready());
        Screens.eventService.SetEventListener("ui_show.AutoHiddenMessageUI", GlobalManager.instance,
            e => Messages.Add(e.ps.GetString("msg")));
        LogIn();
        m_wire.BeLate();
    }

    /// <summary>Whether the end of each journey compares what the game and the server know, where somebody is in the game.</summary>
    protected virtual bool EndsInStep => true;

    protected GameServer Server { get; }

    /// <summary>So many frames all that the server says takes.</summary>
    protected int Lag { set => (m_wire.NewsLag, m_wire.AnswerLag) = (value, value); }

    /// <summary>What the server tells by itself comes so many frames later than what it answers; the other way round below 0.</summary>
    protected int LateNews { set => (m_wire.NewsLag, m_wire.AnswerLag) = (Math.Max(0, value), Math.Max(0, -value)); }

    /// <summary>So often the answer to each request is lost before one arrives.</summary>
    protected int Losses { set => m_wire.Losses = value; }

    /// <summary>Says with which code the server refuses an action that it would do; "" for none.</summary>
    protected Func<string, string>? Refusing { set => m_wire.Refuse = value; }

    /// <summary>Nothing gets through between game and server, and the lines that were open are lost.</summary>
    protected bool IsCut { set => m_wire.IsCut = value; }

    /// <summary>What the server did and how that went, a line for each action.</summary>
    protected List<string> Log { get; } = [];

    /// <summary>What the player was told, and what the server refused.</summary>
    protected List<string> Messages { get; } = [];

    protected List<string> Refused { get; } = [];

    protected static GameObject Actor => GlobalManager.main_actor;

    protected static ZemCityController City => Actor.GetZemCityController();

    protected static int Now => TimeMgr.instance.GetTimeStamp();

    /// <summary>The player as the server knows him.</summary>
    protected Player TheLord => Session!.Player;

    protected JsonTree Truth => TheLord.State;

    Session? Session => Server.Sessions.ByToken(GlobalManager.requestMgr.access_token);

    /// <summary>The open screens, the foremost first.</summary>
    protected static IEnumerable<GameObject> FrontToBack => GlobalManager.uiRoot.Children
        .Where(static screen => screen.Active && screen.GetComponent<XUI>() is not null).OrderByDescending(UIMgr.GetDepth);

    static IEnumerable<Label> Labels => FrontToBack.SelectMany(static screen => screen.GetComponentsInChildren<Label>());

    public override void Dispose()
    {
        if (EndsInStep && Session is not null && GlobalManager.main_actor.IsAlive())
        {
            Errors.AddRange(Differences());
            Errors.AddRange(Untold());
            Errors.AddRange(Stale());
            Errors.AddRange(TheLord.State.Keys.Concat(TheLord.Notes.Keys).Where(static key => key.Contains('.'))
                .Select(static key => $"\"{key}\" is a key with a dot in it. SetInt and its like write to the path."));
        }
        // Screens still speak to the player when they close.
        Screens.ResetAllUI();
        Step();
        // No scene of this game is there for the next one.
        ResourceManager.UnloadUnUsedLevelCache(true);
        GlobalManager.currentScene = new();
        Server.Stop().Wait();
        if (Directory.Exists(m_folder))
            Directory.Delete(m_folder, recursive: true);
        base.Dispose();
    }

    /// <summary>
    /// What open pages say that they wouldn't if they were drawn anew: they don't follow the player's data. What comes and goes by itself is
    /// left out, and so is what the clock changes.
    /// </summary>
    List<string> Stale()
    {
        // The main screen takes a few frames to tell its news.
        Step(Opening);
        Settle();
        var before = Words();
        var stale = Anew().Where(now => before.TryGetValue(now.Key, out var said) && said != now.Value).ToList();
        if (stale.Count == 0)
            return [];
        // What the clock alone changes, it changes again.
        Time.Rest(Span.Minute + 1);
        Clock.Advance(Span.Minute + 1);
        var later = Anew();
        stale.RemoveAll(one => later.GetValueOrDefault(one.Key) != one.Value);
        return stale.Count == 0 ? []
            : [StaleAdvice, .. stale.Select(one => $"{one.Key} says \"{before[one.Key]}\", and drawn anew \"{one.Value}\"")];

        Dictionary<string, string> Anew()
        {
            Screens.ShowAllAnew();
            Step();
            Step();
            return Words();
        }

        static Dictionary<string, string> Words() => Labels.Where(static label => label.gameObject.Active
                && label.gameObject.GetComponentInParent<XUI>() is { } page && IsDrawnAnew(page)
                && label.gameObject.GetComponentInParent<XCountdown>() is null
                && label.gameObject.GetComponentInParent<XCounter>() is not { m_state: XCounter.STATE.RUN })
            .GroupBy(static label => PathOf(label.gameObject)).Where(static same => same.Count() == 1)
            .ToDictionary(static same => same.Key, static same => Markup.Strip(same.Single().Text));

        // One without a "Refresh" plays what it was opened with.
        static bool IsDrawnAnew(XUI page) => page is not XOverlayUI && !UIMgr.IsSpecial(page.uiName)
            && page.GetType().GetMethod("Refresh", BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(XUIBehaviour);

        static string PathOf(GameObject thing) =>
            thing.Parent is { } parent && parent != GlobalManager.uiRoot ? $"{PathOf(parent)}/{thing.Name}" : thing.Name;
    }

    protected override void BringToLife() => GlobalManager.BringToLife();

    /// <summary>Enters the game, again or for the first time: the player's object is made anew from what the server knows.</summary>
    /// <param name="device">Another one brings a new player.</param>
    protected void LogIn(string device = "device-1")
    {
        // In the game it stands in line behind all that was asked before, and so brings what that has given.
        Settle();
        Screens.ResetAllUI();
        m_byHand.Clear();
        // The log-in itself shows the sign of waiting, which is built then.
        NetLinks.ShowLoading(true);
        Step();
        NetLinks.ShowLoading(false);
        var entry = new OtherLord(Server, device);
        GlobalManager.userInfo = JsonTree.Create("userID", device, "login_platform_id", "mobile");
        GlobalManager.requestMgr.access_token = entry.Token;
        ResourceManager.SetServerUrl(entry.Entry);
        var data = entry.Do("IndexAction.run", "lord", "1001");
        data.Merge(entry.Do("ZovozirAction.run"));
        var arrival = CityMgr.instance.StartCoroutine<GameObject>(CityMgr.instance.Arrive(data));
        StepUntil(() => arrival.isOver, "The player doesn't arrive.");
        Settle();
    }

    /// <summary>Goes to the city, where a player begins.</summary>
    protected void GoHome()
    {
        // Nobody leaves a battle that only begins.
        StepUntil(static () => GlobalManager.currentState is not { isStartOK: false }, "The battle doesn't begin.");
        (CityLinks.MoveTo, CityLinks.CloseUp) = (UIMainCity.MoveToBuildIdu, ScreenshotsManager.GetBuildingShots);
        if (GlobalManager.currentState?.name == GlobalManager.SN_CITY)
            Screens.ShowUI("MainCityUI");
        else
            CityMgr.instance.EnterCity();
        StepUntil(() => Screens.IsUIActive("MainCityUI") && GlobalManager.currentState!.isStartOK && !Screens.IsUIActive("CloudLoadingUI"),
            "The city doesn't show.");
        Settle();
    }

    /// <summary>Goes through the city's gate to the world map.</summary>
    protected void GoIntoTheWorld()
    {
        GoHome();
        Tap("World");
        StepUntil(static () => UIWorldMap.isCastleShow && !Screens.IsUIActive("CloudLoadingUI"), "The world doesn't show.");
        Settle();
    }

    /// <summary>
    /// Taps what the player sees, by its name, by a path such as "list/2/Use", or by the text on it. The foremost screen that has
    /// it counts, and lists are scrolled.
    /// </summary>
    protected void Tap(string what)
    {
        var target = FrontToBack.Select(screen => Elements.Find(screen, what)).FirstOrDefault(static found => found is { Active: true })
            ?? Labels.FirstOrDefault(label => Markup.Strip(label.Text) == what)?.gameObject;
        Assert.True(target is not null,
            $"Nothing here is called \"{what}\". There is: {string.Join(", ", Labels.Select(static label => label.Text).Distinct())}");
        var (good, price) = PriceOn(target);
        var owned = price < 0 ? 0 : TheLord.Count(good);
        Tap(target);
        Step(Opening);
        Settle();
        // It may be less, when some of the same is won.
        if (price >= 0 && owned - TheLord.Count(good) is var paid && paid > price)
            Errors.Add($"\"{what}\" says {price} {good}, and {paid} were taken.");
    }

    /// <summary>What a button says that it costs; below 0 for nothing.</summary>
    static (string Good, long Price) PriceOn(GameObject button) =>
        button.GetComponentInParent<PriceTag>() is { Number: { gameObject.ActiveSelf: true } number, Sign: { } sign }
            ? (sign.SpriteName, long.TryParse(number.Text.Split(' ')[^1], NumberStyles.AllowThousands, CultureInfo.InvariantCulture,
                out var price) ? price : 0)
            : ("", -1);

    /// <summary>Keeps a finger on something for a while.</summary>
    protected void Hold(string what, float seconds)
    {
        var (at, _) = Reach(FrontToBack.Select(screen => Elements.Find(screen, what)).First(static found => found is { Active: true })!);
        Touches.Down(0, at.X, at.Y);
        Step(seconds);
        Touches.Up(0, at.X, at.Y);
        Step(Opening);
        Settle();
    }

    /// <summary>What a label says, by its name or path; that of the foremost screen that has it.</summary>
    protected static string Text(string name) =>
        FrontToBack.Select(screen => Text(screen, name)).FirstOrDefault(static text => text != "") ?? "";

    /// <summary>Whether the player can read a text anywhere.</summary>
    protected static bool Reads(string text) => Labels.Any(label => Markup.Strip(label.Text).Contains(text));

    /// <summary>Writes into a field in place of what it holds.</summary>
    protected void Type(string field, string text)
    {
        Tap(field);
        Keys.Press(Key.SelectAll);
        Keys.Type(text);
        Keys.Press(Key.Enter);
        Step();
        Settle();
    }

    /// <summary>Gives the player goods or items.</summary>
    protected void Give(string item, int count)
    {
        Assert.Equal("", Server.Console.Run($"gift {item} {count}"));
        Settle();
    }

    /// <summary>
    /// Fails unless the game shows the goods, items, soldiers and work that the player really has. Many replies are booked by the
    /// game itself: what is booked twice, or never, comes out here. Each journey ends with it by itself.
    /// </summary>
    protected void AssertInStep() => Assert.Equal("", string.Join('\n', Differences()));

    /// <summary>
    /// Lets the server look after the player and tell him, and says what the game knows otherwise. Some work may end just now, which one
    /// side sees a moment before the other, so what differs must do so still when that is over.
    /// </summary>
    protected List<string> Differences()
    {
        if (Compare().Count == 0)
            return [];
        Step(InStep.ClockError);
        return Compare();
    }

    List<string> Compare()
    {
        Settle();
        Server.InTurn(() => Server.Players.Take(TheLord));
        Settle();
        // Whoever comes back from the mines sees first what he has earned there.
        if (Screens.IsUIActive("MiningAreaEndShowRewardUI"))
            SetsByHand("x", "y", "mapId", "lord.k", "lord.x", "lord.y");
        return InStep.Explain(Against(Truth));
    }

    /// <summary>What the game knows otherwise than something that the server says, and the test hasn't set by hand.</summary>
    IEnumerable<(string Path, string Line)> Against(JsonTree truth) =>
        InStep.Differences(Player.__GetJsonTree(), truth, Server.Clock.Now)
            .Where(one => !m_byHand.Any(path => $"{one.Path}.".StartsWith(path + ".", StringComparison.Ordinal)));

    /// <summary>The test sets these by hand on one side only, so they may differ until the player enters again.</summary>
    protected void SetsByHand(params string[] paths) => m_byHand.UnionWith(paths);

    /// <summary>Some fields of what the game last asked for by an action or a message, as they went over the wire.</summary>
    protected string Asked(string name, params ReadOnlySpan<string> fields)
    {
        var said = new List<string>();
        foreach (var field in fields)
            said.Add(m_wire.Asked[name].ContainsKey(field) ? m_wire.Asked[name].ToJsonString(field) : "-");
        return string.Join(' ', said);
    }

    /// <summary>The names of all actions and messages that the game has asked for so far.</summary>
    protected IReadOnlyCollection<string> AllAsked => m_wire.Asked.Keys;

    /// <summary>The frame in which game and server have last spoken.</summary>
    protected int LastWord => m_wire.LastFrame;

    /// <summary>Another player on the same server.</summary>
    protected OtherLord Join(string device = "device-2") => new OtherLord(Server, device).Listen();

    /// <summary>Lets the game talk with the server until all is said, and gives what the last callback was told.</summary>
    protected JsonTree? Do(Action<UIEventCallback> ask)
    {
        JsonTree? answer = null;
        ask(info => answer = info);
        Settle();
        return answer;
    }

    /// <summary>Lets the game talk with the server until all is said, or until it tells the player that it can't.</summary>
    protected override void Settle()
    {
        var start = Time.Frame;
        StepUntil(() => m_wire.IsIdle && Time.Frame - Math.Max(start, m_wire.LastFrame) >= Silence
                && (GlobalManager.requestMgr.IsIdle || Screens.IsUIActive("CommonTipUI")),
            "Game and server don't come to an end.");
    }

    /// <summary>Lets time pass for the game and the server, and what was waiting for it happen.</summary>
    protected void Wait(int seconds)
    {
        Clock.Advance(seconds);
        Server.Tick();
        Step(1);
        Settle();
    }

    /// <summary>The neighbours begin to act of their own accord, as they do for all who play.</summary>
    protected void WakeNeighbours()
    {
        Server.Options.DoNeighboursSleep = false;
        Server.InTurn(() => Server.Actions.Group<Lives>().Welcome(Server.Players.Take(TheLord)));
    }

    /// <summary>The same as <see cref="Wait"/> for whoever looks on meanwhile. Only so he meets the neighbours.</summary>
    protected void Watch(int seconds)
    {
        const int Moment = 30;
        for (; seconds > Moment; seconds -= Moment)
        {
            Clock.Advance(Moment);
            Server.Tick();
        }
        Wait(seconds);
    }

    /// <summary>Changes the player's data on the server, which tells his game.</summary>
    protected void Change(Action<JsonTree> change) => Server.InTurn(() =>
    {
        var state = Server.Players.Take(TheLord).State;
        var before = state.Clone();
        change(state);
        m_byHand.UnionWith(InStep.Differences(before, state, Server.Clock.Now).Select(static difference => difference.Path));
    });

    /// <summary>The same behind his back: his game goes on with what it knows.</summary>
    protected void Conceal(Action<JsonTree> change) => m_wire.Conceal(() => Change(change));

    /// <summary>The same, and enters again.</summary>
    protected void Given(Action<JsonTree> change)
    {
        Change(change);
        LogIn();
    }

    protected static JsonTree Row(string kind, int level) => ZemCityController.GetBuildingCfg(kind, level)!;

    /// <summary>An action that throws, or that nobody answers, is a fault, whatever the player is told.</summary>
    void Note(string line)
    {
        Log.Add(line);
        if (line.Contains(" failed: ") || line.StartsWith("Nobody answers "))
            Errors.Add(line);
    }

    protected void StepUntil(Func<bool> happened, string complaint)
    {
        for (var i = 0; !happened(); i++)
        {
            Assert.True(i < MostFrames, complaint + "\n" + string.Join('\n', Errors.Concat(Log.TakeLast(10))));
            Step();
        }
    }
}

public sealed class BareScreen : XUI;
