using System.Runtime.InteropServices;

namespace Crownmere.Server;

/// <summary>The server as a program of its own: "--port 8080 --saves folder", and console commands line by line.</summary>
static class ServerProgram
{
    static async Task<int> Main(string[] arguments)
    {
        string? Option(string name) => arguments.SkipWhile(argument => argument != name).Skip(1).FirstOrDefault();

        var options = new ServerOptions
        {
            Port = int.Parse(Option("--port") ?? "0"), Log = Console.Error.WriteLine,
        };
        if (Option("--saves") is { } folder)
            options = options with { SaveFolder = folder };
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
            stop.TrySetResult();
        }
    }
}
