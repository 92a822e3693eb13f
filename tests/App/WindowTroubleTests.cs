/*
 * Starts the game as a process of its own with a display that doesn't exist, and checks the German
 * sentence on its error stream and its exit code 2. On systems other than Linux the test returns
 * at once and passes.
 */
using System.Diagnostics;

namespace Crownmere.Tests.App;

public sealed class WindowTroubleTests
{
    [Fact]
    public async Task Who_has_no_screen_reads_it_in_his_language_and_the_program_ends()
    {
        if (!OperatingSystem.IsLinux())
            return;
        string Of(string file) => Path.Combine(AppContext.BaseDirectory, file);
        // The game brings a runtime of its own, which doesn't lie here.
        using var game = Process.Start(new ProcessStartInfo("dotnet", ["exec", "--runtimeconfig", Of("Crownmere.Tests.runtimeconfig.json"),
            "--depsfile", Of("Crownmere.Tests.deps.json"), Of("crownmere.dll"), "--shot", Of("never.png")])
        {
            RedirectStandardError = true, Environment = { ["DISPLAY"] = ":none", ["LC_ALL"] = "de_AT.UTF-8" },
        })!;
        // The stream is read to its end before the wait, since a process blocks when its pipe is
        // full.
        Assert.Equal("Das Spiel findet keinen Bildschirm für sein Fenster.", (await game.StandardError.ReadToEndAsync()).Trim());
        await game.WaitForExitAsync();
        Assert.Equal(2, game.ExitCode);
    }
}
