/*
 * Connects the game to this machine and sees it through start, pause, commands and end. Start sets
 * the hooks and folders first, then either points the game at the chosen server or starts a
 * built-in one in the background, and only then begins the game. The built-in server is kept in a
 * field that Command and End share.
 */
using System.Diagnostics;
using System.Net.WebSockets;
using Crownmere.Server;

namespace Crownmere.App;

/// <summary>Runs the game itself, and a server beside it unless the player chose another one.</summary>
sealed class ClientGame(Home home) : IGame
{
    /// <summary>
    /// Set by the background task, so it is null until that has got there, and stays null when the
    /// player chose another server.
    /// </summary>
    GameServer? m_server;

    /// <summary>
    /// Without a current state the name matches neither, and the progress alone decides.
    /// </summary>
    public bool IsLoading => GlobalManager.currentState?.name is GlobalManager.SN_UPDATE or GlobalManager.SN_PLATFORM_LOGIN
        || LoadingMgr.instance.GetLoadProgress() < 1;

    public void Start(CommandLine options)
    {
        home.MoveIn();
        ArchiveCache.Folder = Path.Combine(UserFolders.Cache, "archives");
        WebPages.Launch = static address => Process.Start(new ProcessStartInfo(address) { UseShellExecute = true })?.Dispose();
        PhotoMgr.Choose = FileChooser.Choose;
        if (DesktopNotifier.IsPossible) DesktopNotices.Schedule = DesktopNotifier.Schedule;
        // Trimming first leaves exactly one slash at the end, whether the address came with one or
        // not.
        if (options.Server is { } address) BuiltIn.Change("server", GameServer.SettingsFor(address.TrimEnd('/') + "/"));
        else ResourceManager.Preparation = Task.Run(() => StartServer(options.ShowsVeteran));

        StartScene.Build();
        LayoutSources.Watch();
        GlobalManager.Begin();
        // The guide stays on only when none of these four options is given.
        GuideManager.IsOff = options is not { Screen: null, Battle: null, Shot: null, Tour: null };
        CityMgr.IsVisit = options.IsVisit;
        if (options.Battle is { } teams) GlobalManager.instance.StartRoutine(TestBattle.RunAtHome(teams));
        if (options.Screen is not { } screen) return;
        if (options.With.IsEmpty()) Samples.OpenAtHome(screen);
        else UIOpenRecordMgr.instance.AddWaitOpenUI(screen, options.With);
    }

    public void Pause(bool paused) => GlobalManager.instance.OnApplicationPause(paused);

    public void Focus(bool focused) => GlobalManager.instance.OnApplicationFocus(focused);

    public string? Command(string line)
    {
        // The console answers whatever it doesn't know with its help.
        const string Help = "?";
        if (m_server?.Console is not { } console)
            return null;
        // An unknown line gets the same answer as "?", which becomes null here, so the caller can
        // tell it from a known command with an empty answer.
        var answer = console.Run(line);
        return line == Help || answer != console.Run(Help) ? answer : null;
    }

    public void End()
    {
        GlobalManager.AppQuit();
        // Blocks until the server has stopped, after the game has quit.
        m_server?.Stop().Wait();
    }

    /// <summary>No mail leaves this machine, so the game itself shows the player what he would find in his mailbox.</summary>
    static void ShowLetter(string to, string code) =>
        ThreadManager.RunOnMainThread(_ => UIMgr.instance.ShowMessageBox(Localization.Get("code_letter", to, code),
            MessageBoxMode.CUSTOM_CLOSE, ["chat_copy"], _ => OtherManager.getInstance().SetSystemCopyContent(code, false)));

    async Task StartServer(bool veterans)
    {
        m_server = new(new()
        {
            SaveFolder = home.Saves, DoubtsLeaps = true, ShowsFolder = true, Veterans = veterans, Deliver = ShowLetter,
            Log = static line => GlobalManager.Log("Server: " + line),
        });
        // The settings are handed to the game only after listening has begun.
        await m_server.Listen();
        BuiltIn.Change("server", m_server.ClientSettings);
        // This method runs on a pool thread, so the routine is passed to the main one.
        ThreadManager.RunOnMainThread(_ => GlobalManager.instance.StartRoutine(ClockQuestion.Ask(m_server.Clock)));
        // Neither this nor the rehearsal is awaited, so the preparation ends without them.
        _ = Task.Run(m_server.Expect);
        _ = Rehearse(m_server);
    }

    /// <summary>The first download and the first socket take a tenth of a second more than all others, so they are made early.</summary>
    static async Task Rehearse(GameServer server)
    {
        _ = new Download(server.Url + "update/notice.txt");
        using var socket = new ClientWebSocket();
        await socket.ConnectAsync(new(server.SocketUrl), CancellationToken.None);
        var greeting = NetFrame.Write(ZemMsgNo.REQ_GATE_HEARTBEAT_1, "{}");
        await socket.SendAsync(greeting, WebSocketMessageType.Binary, endOfMessage: true, CancellationToken.None);
        await socket.CloseAsync(WebSocketCloseStatus.NormalClosure, null, CancellationToken.None);
    }
}
