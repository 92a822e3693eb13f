/*
 * Puts a shell script called notify-send first on the PATH, lets DesktopNotifier call it, and
 * reads back the arguments it got. The PATH belongs to the whole process, so it is put back at the
 * end.
 */
using Crownmere.App;

namespace Crownmere.Tests.App;

public sealed class DesktopNotifierTests
{
    [Fact]
    public async Task A_notice_reaches_the_desktop_as_text_and_a_dropped_one_never_does()
    {
        if (!OperatingSystem.IsLinux())
            return;
        var folder = Directory.CreateTempSubdirectory("crownmere-").FullName;
        var path = Environment.GetEnvironmentVariable("PATH");
        var (program, shown) = (Path.Combine(folder, "notify-send"), Path.Combine(folder, "shown"));
        // The bar after each argument shows where it ends. Renaming the finished file keeps the
        // loop below from reading half of it.
        File.WriteAllText(program, "#!/bin/sh\nprintf '%s|' \"$@\" > \"$0.part\" && mv \"$0.part\" \"$(dirname \"$0\")/shown\"\n");
        File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        try
        {
            Environment.SetEnvironmentVariable("PATH", $"{folder}:{path}");
            Assert.True(DesktopNotifier.IsPossible);
            DesktopNotifier.Schedule([new(600, "never")]);
            // Takes the place of the notice due in 600 seconds. Its text looks like an option and
            // holds shell signs, yet must arrive unchanged.
            DesktopNotifier.Schedule([new(0, "--done; $(rm) \"Castle\"")]);
            // Waits 20 seconds at most.
            for (var i = 0; i < 400 && !File.Exists(shown); i++)
                await Task.Delay(50);
            Assert.Equal("--app-name|Crownmere|--|Crownmere|--done; $(rm) \"Castle\"|", File.ReadAllText(shown));
        }
        finally
        {
            Environment.SetEnvironmentVariable("PATH", path);
            Directory.Delete(folder, recursive: true);
        }
    }
}
