using System.Collections.Concurrent;

namespace Crownmere.Engine;

/// <summary>
/// Counts what was asked for and doesn't exist: a sprite, a text, a table, a layout, an element of a screen.
/// Loud where we work, silent where people play.
/// </summary>
public static class Misses
{
    static readonly ConcurrentDictionary<(string Kind, string Name, string Where), int> s_counts = [];

    /// <summary>Told of each miss when it happens for the first time.</summary>
    public static Action<string>? Log { get; set; }

    public static IReadOnlyDictionary<(string Kind, string Name, string Where), int> All => s_counts;

    public static void Note(string kind, string name, GameObject? where) => Note(kind, name, ScreenOf(where));

    public static void Note(string kind, string name, string where = "")
    {
        if (s_counts.AddOrUpdate((kind, name, where), 1, static (_, n) => n + 1) == 1)
            Log?.Invoke($"no {kind} \"{name}\"{(where == "" ? "" : " in " + where)}");
    }

    public static void Clear() => s_counts.Clear();

    /// <summary>The name of the screen that holds an object: the one right below the root of the interface.</summary>
    static string ScreenOf(GameObject? at)
    {
        while (at?.Parent?.Parent is not null) at = at.Parent;
        return at?.Name ?? "";
    }
}
