using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>The whole game without a window, with a server of its own. Both follow the clock that the test moves.</summary>
public abstract class RoadTest : CoreTest
{
    readonly string m_folder = Directory.CreateTempSubdirectory("crownmere-").FullName;

    protected RoadTest()
    {
        ConfigManager.ClearScript();
        GuideManager.IsOff = FirstGuide == EntryActions.GuideOver;
        SecretStore.Keeper = null;
        StartServer();
        BuiltIn.Change("server", Server.ClientSettings);
    }

    protected GameServer Server { get; private set; } = null!;

    /// <summary>What the server did and how that went, a line for each action.</summary>
    protected List<string> Served { get; } = [];

    /// <summary>How much of the guide new players have behind them: all of it, as most tests go their own way.</summary>
    protected virtual string FirstGuide => EntryActions.GuideOver;

    protected static string State => GlobalManager.currentState?.name ?? "";

    public override void Dispose()
    {
        StopServer();
        // No scene of this game is there for the next one.
        ResourceManager.UnloadUnUsedLevelCache(true);
        GlobalManager.currentScene = new();
        base.Dispose();
        Directory.Delete(m_folder, recursive: true);
        Assert.Empty(Server.Unknown);
    }

    /// <summary>Starts the game as the program does.</summary>
    protected static void Begin()
    {
        StartScene.Build();
        GlobalManager.Begin();
    }

    protected void GoToCity()
    {
        Begin();
        RunUntil(static () => IsHome() && !GlobalManager.IsFighting);
        // What happens to all who are here passes over him before that.
        RunUntil(() => Alone(() => Server.Players.Present.Count > 0), "the server sees him");
    }

    protected static bool IsHome() => State == "City" && UIMgr.instance.IsUIActive("MainCityUI");

    /// <summary>Does what leads to a new log-in, and waits for the city.</summary>
    protected void Arrive(Action? leave = null)
    {
        var before = GlobalManager.main_actor;
        (leave ?? (static () => GlobalManager.GotoState("UserPlatformLogin")))();
        RunUntil(() => GlobalManager.main_actor is { } now && now != before && IsHome());
    }

    /// <summary>Starts the server, after a stop at the same address and with the same players.</summary>
    protected void StartServer()
    {
        Server = new(new()
        {
            SaveFolder = Path.Combine(m_folder, "players"), Port = Server?.Port ?? 0, Clock = Clock, Seed = Luck.Of(this),
            Log = line => { lock (Served) Served.Add(line); }, DoNeighboursSleep = true,
        });
        Server.Tables["new_player"].SetString("guide", FirstGuide);
        Server.Start().Wait();
    }

    protected void StopServer() => Server.Stop().Wait();

    /// <summary>The only player. Other lords have no account.</summary>
    protected Player TheLord => Alone(() => Server.Players.WithAccount.Single());

    /// <summary>Changes his data on the server.</summary>
    protected void Given(Action<JsonTree> change) => Server.InTurn(() => change(Server.Players.Take(TheLord).State));

    protected void RunUntilOpen(string screen) => RunUntil(() => UIMgr.instance.IsUIActive(screen), $"{screen} is open");

    /// <summary>Fails unless the game shows what the player really has, as soon as all is said between game and server.</summary>
    protected void AssertInStep()
    {
        var game = GlobalManager.main_actor.GetPropController().__GetJsonTree();
        var lord = Server.Players.Find(game.GetString("lord.uid"))!;
        var differences = "";
        Patience.Until(() => (differences = Alone(() =>
            {
                Server.InTurn(() => Server.Players.Take(lord));
                return string.Join('\n', InStep.Explain(InStep.Differences(game, lord.State, Server.Clock.Now)));
            })) == "", () => Run(1), "the game shows what the server knows", () => differences);
    }

    /// <summary>Looks at the server's records while it changes none of them.</summary>
    T Alone<T>(Func<T> look)
    {
        T seen = default!;
        Server.Alone(() => seen = look());
        return seen;
    }

    /// <summary>Taps a button of an open screen by the text on it.</summary>
    protected void Press(string screen, string text)
    {
        var label = UIMgr.instance.FindUI(screen)!.GetComponentsInChildren<Label>().Find(label => label.Text == text);
        Assert.True(label is not null, $"{screen} has no \"{text}\"");
        var button = label.gameObject.GetComponentInParent<Button>()!.gameObject;
        Listener.Get(button).Click!(button);
        Run(1);
    }
}
