/*
 * Reads the command line and then shows help, runs the verifier or plays a game. To play, it
 * claims the home, the door and the log, prepares the game on a worker while this thread opens the
 * window, and joins the two before the loop runs. What is claimed last is disposed first. The exit
 * code is 0, 2 for a refusal, or the window's result.
 */
using System.Runtime.InteropServices;

namespace Crownmere.App;

/// <summary>Opens the game's window.</summary>
static class Program
{
    static int Main(string[] words)
    {
        Housekeeper.MoveIn();
        PlainWords.Begin();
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
            PlainWords.Say(CommandLine.Help, isError: false);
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
        // Claimed before the door and the log, so a visitor's temporary folder is deleted only
        // after both are closed.
        using var home = new Home(options);
        _ = Task.Run(Home.Sweep);
        using var door = ownServer ? new Doorkeeper(home.Saves) : null;
        if (door is { IsTaken: true }) return door.Knock() ? 0 : Refuse(WindowTrouble.Explain("start_runs_already"));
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
        window.IsCalled = door is null ? null : door.Hear;
        // The loop may not step a world that is half built. If Start failed, its own exception is
        // thrown here, not wrapped in another.
        started.GetAwaiter().GetResult();
        GlobalManager.CloseProgram = window.Close;
        // If a signal came while the game was loading, this calls Close at once and Run ends
        // before its first frame.
        leave.Token.Register(window.Close);
        window.Run(game, options.Plan);
        game.End();
        return window.Result;

        // Without Cancel the system's default would end the process before Main reaches game.End.
        void End(PosixSignalContext signal)
        {
            // The city must be saved before the process ends.
            signal.Cancel = true;
            leave.Cancel();
        }
    }

    static int Refuse(string why)
    {
        PlainWords.Say(why);
        return 2;
    }
}
