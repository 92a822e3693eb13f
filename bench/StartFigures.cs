using System.Diagnostics;

namespace Crownmere.Bench;

/// <summary>How long a player waits from the command to his city, the first time and later.</summary>
sealed class StartFigures : IFigures
{
    const string Display = "DISPLAY";

    readonly string m_folder = Directory.CreateTempSubdirectory("crownmere-").FullName;
    string? m_screen;

    public IEnumerable<Figure> Measure()
    {
        if (FindPlay() is not { } play)
        {
            Console.WriteLine("no ./play here: the times of the start are left out");
            yield break;
        }
        Run(play, "--ready");
        using var screen = OpenScreen();
        yield return new("from the command to the city, the first time", Run(play, ToCity("newcomer")), 3, "s");
        yield return new("from the command to the first picture", Best("--do", "wait LogoUI; quit"), 1, "s");
        // His story comes before his city once, and the game asks whether he means to skip it.
        Run(play, [.. HomeOf("newcomer"), "--do", "wait HistoricalBackgroundUI; tap Skip; tap 0; wait 1; quit"]);
        yield return new("from the command to the city, later", Best(BackToCity("newcomer")), 1.5, "s");
        string[] asVeteran = ["--as", "veteran", .. BackToCity("veteran")];
        Run(play, asVeteran);
        yield return new("from the command to the city of a veteran, later", Best(asVeteran), 1.5, "s");
        screen?.Kill();
        Directory.Delete(m_folder, recursive: true);

        double Best(params string[] words) => Enumerable.Range(0, 3).Min(_ => Run(play, words));
    }

    /// <summary>Asking for the screen leaves out the newcomer's story.</summary>
    string[] ToCity(string player) => [.. HomeOf(player), "--screen", "MainCityUI", "--do", "quit"];

    string[] BackToCity(string player) => [.. HomeOf(player), "--do", "wait MainCityUI; quit"];

    string[] HomeOf(string player) => ["--home", Path.Combine(m_folder, player)];

    static string? FindPlay()
    {
        for (var at = AppContext.BaseDirectory; at is not null && !OperatingSystem.IsWindows(); at = Path.GetDirectoryName(at))
            if (File.Exists(Path.Combine(at, "play")) && File.Exists(Path.Combine(at, "Crownmere.slnx")))
                return Path.Combine(at, "play");
        return null;
    }

    /// <summary>
    /// A virtual screen where there is no display. Without it ./play would start one each time, which is no part of the game's start.
    /// </summary>
    Process? OpenScreen()
    {
        if (!OperatingSystem.IsLinux() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(Display)))
            return null;
        var screen = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 1600x1400x24 -nolisten tcp")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        screen.BeginErrorReadLine();
        m_screen = ":" + screen.StandardOutput.ReadLine();
        return screen;
    }

    double Run(string play, params string[] words)
    {
        var start = new ProcessStartInfo(play, [.. words, "--verbose"]) { RedirectStandardOutput = true, RedirectStandardError = true };
        foreach (var kind in new[] { "DATA", "CONFIG", "CACHE" })
            start.Environment[$"XDG_{kind}_HOME"] = Path.Combine(m_folder, kind);
        if (m_screen is not null)
            start.Environment[Display] = m_screen;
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
