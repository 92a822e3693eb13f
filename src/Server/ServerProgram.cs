using System.Runtime.InteropServices;

namespace Crownmere.Server;

/// <summary>The server as a program of its own: "--port 8080 --saves folder", and console commands line by line.</summary>
static class ServerProgram
{
    static async Task Main(string[] arguments)
    {
        string? Option(string name) => arguments.SkipWhile(argument => argument != name).Skip(1).FirstOrDefault();

        var options = new ServerOptions
        {
            Port = int.Parse(Option("--port") ?? "0"), Log = Console.Error.WriteLine,
        };
        if (Option("--saves") is { } folder)
            options = options with { SaveFolder = folder };
        await using var server = new GameServer(options);
        await server.Start();
        Console.WriteLine(server.Url);

        var stop = new TaskCompletionSource();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        _ = Task.Run(() =>
        {
            while (Console.ReadLine() is { } line)
                Console.WriteLine(server.Console.Run(line));
        });
        await stop.Task;

        void End(PosixSignalContext signal)
        {
            // The process must live until the players are saved.
            signal.Cancel = true;
            stop.TrySetResult();
        }
    }
}
