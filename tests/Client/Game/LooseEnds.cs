namespace Crownmere.Tests;

/// <summary>The names in LooseEnds.txt: what the game asks for before it is built is no fault of the journey that comes by.</summary>
static class LooseEnds
{
    static readonly HashSet<string> s_names = [.. File.ReadAllLines(Path.Combine(FindRoot(), "tests", "LooseEnds.txt"))];

    public static bool Has(string name) => s_names.Contains(name.Replace('/', '.'));

    static string FindRoot()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "Crownmere.slnx")))
            folder = folder.Parent!;
        return folder.FullName;
    }
}
