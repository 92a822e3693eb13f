namespace Crownmere.App;

/// <summary>Finds out before a window opens whether the screen or layout that somebody asks for exists.</summary>
static class NameCheck
{
    const int MostNames = 5;

    /// <summary>What is wrong with the names on the command line; null when nothing is.</summary>
    public static string? Complain(CommandLine options)
    {
        if ((options.Screen ?? options.Layout) is not { } name) return null;
        Layouts.AddAssembly(typeof(Samples).Assembly);
        LayoutSources.Read();
        var (kind, known) = options.Screen is null ? ("layout", Layouts.Names) : ("screen", Samples.Names);
        if (known.Any(one => one == name || Samples.ScreenOf(one) == name)) return null;
        var near = known.Select(Samples.ScreenOf).Distinct()
            .OrderByDescending(one => Likeness(one, name)).ThenBy(static one => one).Take(MostNames);
        return $"There is no {kind} \"{name}\". These come near: {string.Join(", ", near)}. {CommandLine.Program} --gallery shows all screens.";
    }

    /// <summary>How many pairs of neighbouring letters two names share, in proportion to their lengths.</summary>
    static float Likeness(string one, string other)
    {
        var (pairs, others) = (PairsOf(one), PairsOf(other));
        return (float)pairs.Intersect(others).Count() / (pairs.Count + others.Count);

        static HashSet<string> PairsOf(string name) =>
            [.. Enumerable.Range(0, Math.Max(name.Length - 1, 0)).Select(at => name.Substring(at, 2).ToLowerInvariant())];
    }
}
