namespace Crownmere.App;

/// <summary>
/// Frees what nobody holds again and again, and lets all pictures be painted anew. What native code still reads by then makes the program
/// crash within minutes, and not once in many hours of play: "COLLECT=always ./play --tour shots".
/// </summary>
static class Collector
{
    public static bool IsWanted { get; } = Environment.GetEnvironmentVariable("COLLECT") == "always";

    public static void Start() => new Thread(Run) { IsBackground = true, Name = "Collector" }.Start();

    static void Run()
    {
        for (var round = 0; ; round++)
        {
            // What is made for one call is young. Looking through all each time would leave the game none.
            GC.Collect(round % 256 == 0 ? GC.MaxGeneration : 1);
            Thread.Sleep(1);
        }
    }
}
