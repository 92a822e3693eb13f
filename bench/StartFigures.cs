using System.Diagnostics;

namespace Crownmere.Bench;

/// <summary>How long a player waits from the command to his city, the first time and later.</summary>
sealed class StartFigures : IFigures
{
    /// <summary>Asking for the screen leaves out the newcomer's story.</summary>
    static readonly string[] s_toCity = ["--screen", "MainCityUI", "--do", "quit"];

    readonly string m_folder = Directory.CreateTempSubdirectory("crownmere-").FullName;

    public IEnumerable<Figure> Measure()
    {
        if (FindPlay() is not { } play)
        {
            Console.WriteLine("no ./play here: the times of the start are left out");
            yield break;
        }
        Run(play, "--ready");
        yield return new("from the command to the city, the first time", Run(play, s_toCity), 3, "s");
        yield return new("from the command to the first picture", Best("--do", "wait LogoUI; quit"), 1, "s");
        yield return new("from the command to the city, later", Best(s_toCity), 1.5, "s");
        Directory.Delete(m_folder, recursive: true);

        double Best(params string[] words) => Enumerable.Range(0, 3).Min(_ => Run(play, words));
    }

    static string? FindPlay()
    {
        for (var at = AppContext.BaseDirectory; at is not null && !OperatingSystem.IsWindows(); at = Path.GetDirectoryName(at))
            if (File.Exists(Path.Combine(at, "play")) && File.Exists(Path.Combine(at, "Crownmere.slnx")))
                return Path.Combine(at, "play");
        return null;
    }

    double Run(string play, params string[] words)
    {
        var start = new ProcessStartInfo(play, [.. words, "--verbose"]) { RedirectStandardOutput = true, RedirectStandardError = true };
        foreach (var kind in new[] { "DATA", "CONFIG", "CACHE" })
            start.Environment[$"XDG_{kind}_HOME"] = Path.Combine(m_folder, kind);
        var clock = Stopwatch.StartNew();
        using var process = Process.Start(start)!;
        // Closing the window and the server is no part of the start.
        process.OutputDataReceived += (_, line) =>
        {
            if (line.Data == "quit.")
                clock.Stop();
        };
        process.ErrorDataReceived += static (_, _) => { };
        process.BeginOutputReadLine();
        process.BeginErrorReadLine();
        process.WaitForExit();
        return process.ExitCode == 0 ? clock.Elapsed.TotalSeconds : double.PositiveInfinity;
    }
}
