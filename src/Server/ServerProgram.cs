/*
 * Runs a game server until SIGINT or SIGTERM arrives. Main reads the options, starts the server
 * and prints its address, then waits while a background loop passes typed lines to the server's
 * console. It exits with 0 after help or a signal, 2 for bad options, 1 when starting fails with
 * an IOException.
 */
using System.Runtime.InteropServices;

namespace Crownmere.Server;

/// <summary>The server as a program of its own, which obeys console commands line by line.</summary>
static class ServerProgram
{
    const string Help = """
        The stand-in server of Crownmere

          --port N          where it listens on this machine; without it, at a free port
          --saves FOLDER    where it keeps its players; without it, with your own city

        What you type while it runs are commands; "?" lists them.
        """;

    static async Task<int> Main(string[] words)
    {
        if (words.Any(static word => word is "--help" or "-h"))
        {
            Console.WriteLine(Help);
            return 0;
        }
        ServerOptions options;
        try
        {
            // The log goes to the error stream, which keeps it apart from the address and the
            // answers on standard output.
            options = ServerOptions.Parse(words) with { Log = Console.Error.WriteLine };
        }
        catch (FormatException problem)
        {
            Console.Error.WriteLine(problem.Message);
            return 2;
        }
        await using var server = new GameServer(options);
        try
        {
            await server.Start();
        }
        catch (IOException trouble)
        {
            // Mostly another program has the port.
            Console.Error.WriteLine($"The server can't start: {trouble.Message}");
            return 1;
        }
        Console.WriteLine(server.Url);

        var stop = new TaskCompletionSource();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        // ReadLine blocks, so it must not hold up Main. When input ends, so does this loop, but
        // the server runs on.
        _ = Task.Run(() =>
        {
            while (Console.ReadLine() is { } line)
                Console.WriteLine(server.Console.Run(line));
        });
        await stop.Task;
        return 0;

        void End(PosixSignalContext signal)
        {
            // The process must live until the players are saved.
            signal.Cancel = true;
            // A second signal may find the result already set, where SetResult would throw.
            stop.TrySetResult();
        }
    }
}
