using System.Runtime.InteropServices;

namespace Crownmere.App;

/// <summary>Opens the game's window.</summary>
static class Program
{
    static int Main(string[] words)
    {
        CommandLine options;
        try
        {
            options = CommandLine.Parse(words);
            if (NameCheck.Complain(options) is { } complaint) return Refuse(complaint);
        }
        catch (FormatException problem)
        {
            return Refuse(problem.Message);
        }
        if (options.ShowHelp)
        {
            Console.WriteLine(CommandLine.Help);
            return 0;
        }
        if (Collector.IsWanted) Collector.Start();
        using var leave = new CancellationTokenSource();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        if (options.Verify is { } reports)
        {
            Verifier.Run(reports, leave);
            return 0;
        }
        var ownServer = !options.ShowsLayout && options.Server is null;
        using var home = new Home(options);
        _ = Task.Run(Home.Sweep);
        var isTaken = false;
        using var saves = ownServer ? Hold(home.Saves, out isTaken) : null;
        if (isTaken) return Refuse("The game is running already. --home DIR plays in another folder.");
        AppDomain.CurrentDomain.UnhandledException += static (_, e) => CrashFile.Write(e.ExceptionObject);
        using var log = new LogBook(home.FileOf("game.log"), options.IsVerbose);
        GlobalManager.LogWriter = log.Write;
        // What is missing in a screen concerns those who work on it, not those who play.
        Misses.Log = line => log.Write(line, isError: options.IsVisit || options.IsVerbose);
        IGame game = options.ShowsLayout ? new LayoutShow() : new ClientGame(home);
        // Opening the window takes as long as preparing the game, so both go on at once.
        var started = Task.Run(() => game.Start(options));
        WindowTrouble.Watch(started);
        using var window = new GameWindow(options.Size ?? (options.Plan.Count > 0 ? (720, 1280) : null), home.FileOf("window.json"));
        WindowTrouble.Unwatch();
        window.FixedRate = options.Rate;
        started.GetAwaiter().GetResult();
        GlobalManager.CloseProgram = window.Close;
        leave.Token.Register(window.Close);
        window.Run(game, options.Plan);
        game.End();
        return window.Result;

        void End(PosixSignalContext signal)
        {
            // The city must be saved before the process ends.
            signal.Cancel = true;
            leave.Cancel();
        }
    }

    /// <summary>
    /// Two games at once would mix up their settings and logs, so the first one keeps a file open. The server guards the saves itself.
    /// </summary>
    static FileStream? Hold(string folder, out bool isTaken)
    {
        var file = Path.Combine(folder, "in-use");
        isTaken = false;
        try
        {
            PrivateFiles.CreateFolder(folder);
            return new(file, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The server tells the player when nothing can be written here.
            isTaken = error is IOException && File.Exists(file);
            return null;
        }
    }

    static int Refuse(string why)
    {
        Console.Error.WriteLine(why);
        return 2;
    }
}
