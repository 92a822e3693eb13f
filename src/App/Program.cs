namespace Crownmere.App;

/// <summary>Opens the game's window.</summary>
static class Program
{
    static void Main() => Console.WriteLine("Crownmere");
}
