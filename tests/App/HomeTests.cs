/*
 * Checks what Home and its helpers keep on disk: the guest's key, the folders of visits, the lock
 * that tells a second start from the first, and the log. MoveIn opens a Home for some typed words
 * and returns the device's key, which the tests compare before and after files are lost or moved.
 * Moving in changes state that the whole process shares, so each test works in its own temporary
 * folder and leaves it at the end.
 */
using Crownmere.App;

namespace Crownmere.Tests.App;

/// <summary>A guest has nothing but a key, and it never gets lost as long as he has his city.</summary>
public sealed class HomeTests : IDisposable
{
    readonly string m_folder = Directory.CreateTempSubdirectory("crownmere-").FullName;

    public void Dispose()
    {
        // Moves the game into a visit's folder first, so that it no longer lives in the one
        // deleted next.
        MoveIn("--shot", "a.png");
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void With_the_saves_alone_a_guest_is_in_his_city()
    {
        var (old, other) = (Path.Combine(m_folder, "old"), Path.Combine(m_folder, "other"));
        var key = MoveIn("--home", old);
        // Writes the settings out, so that the loop looks at them too.
        PlayerPrefs.Save();
        foreach (var file in Directory.GetFiles(old, "*", SearchOption.AllDirectories))
            Assert.True(OperatingSystem.IsWindows()
                || File.GetUnixFileMode(file) == (UnixFileMode.UserRead | UnixFileMode.UserWrite), file);
        // The temporary folder was made for its owner only, so it serves as the measure for the
        // folder that Home made.
        Assert.True(OperatingSystem.IsWindows() || File.GetUnixFileMode(old) == File.GetUnixFileMode(m_folder), "Others may look into it.");

        // The settings are lost, or damaged.
        foreach (var settings in (string[])["", "{\"device_id"])
        {
            // Neither an empty file nor one cut off in the middle can give the key, so it has to
            // come from what else is in the folder.
            File.WriteAllText(Path.Combine(old, "settings.json"), settings);
            Assert.Equal(key, MoveIn("--home", old));
        }

        // Another machine, on which the game has been played before.
        var stranger = MoveIn("--home", other);
        Assert.NotEqual(key, stranger);
        // This machine's settings still name the stranger, but the saves now belong to the first
        // guest, and the saves must win.
        Directory.Delete(Path.Combine(other, "players"), recursive: true);
        Directory.Move(Path.Combine(old, "players"), Path.Combine(other, "players"));
        Assert.Equal(key, MoveIn("--home", other));
        // With a server named, the saves no longer decide, and the machine's own key comes back.
        // Moving in just before must therefore not have overwritten it.
        Assert.Equal(stranger, MoveIn("--home", other, "--server", "http://127.0.0.1:1"));
    }

    [Fact]
    public void What_a_crashed_visit_left_behind_goes_at_the_next_start()
    {
        using var visit = new Home(CommandLine.Parse(["--shot", "a.png"]));
        var (open, left) = (Path.GetDirectoryName(visit.Saves)!, Directory.CreateTempSubdirectory("crownmere-visit-").FullName);
        File.WriteAllText(Path.Combine(left, "settings.json"), "{}");
        // Comes after the writing, which would make the folder new again. Both look an hour old,
        // so age alone can't tell them apart; the visit still open has to be spared.
        foreach (var folder in (string[])[open, left])
            Directory.SetLastWriteTimeUtc(folder, DateTime.UtcNow.AddHours(-1));
        Home.Sweep();
        Assert.Equal((true, false), (Directory.Exists(open), Directory.Exists(left)));
    }

    [Fact]
    public async Task Whoever_starts_the_game_again_calls_the_first_one()
    {
        using var first = new Doorkeeper(m_folder);
        using var second = new Doorkeeper(m_folder);
        Assert.Equal((false, true), (first.IsTaken, second.IsTaken));

        // Knock waits for an answer, so it runs beside the loop that listens. The loop also ends
        // when Knock gives up, so the test can't hang.
        var answer = Task.Run(second.Knock);
        while (!first.Hear() && !answer.IsCompleted) await Task.Delay(10);
        Assert.True(await answer);
        // A knock is heard once only.
        Assert.False(first.Hear());
    }

    [Fact]
    public void Nobody_else_reads_the_log_in_a_folder_that_was_there_before()
    {
        var file = Path.Combine(m_folder, "game.log");
        // The file is there before the log opens it, and others may read it, so opening alone
        // would not make it private.
        File.WriteAllText(file, "");
        if (!OperatingSystem.IsWindows())
            File.SetUnixFileMode(file, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.OtherRead);
        using var log = new LogBook(file, isVerbose: false);
        foreach (var kept in Directory.GetFiles(m_folder))
            Assert.True(OperatingSystem.IsWindows() || File.GetUnixFileMode(kept) == (UnixFileMode.UserRead | UnixFileMode.UserWrite), kept);
    }

    static string MoveIn(params string[] words)
    {
        // Moving in changes where secrets are kept; both values are put back at once, so that the
        // next call starts with the same ones.
        var (keeper, secrets) = (SecretStore.Keeper, SecretStore.Home);
        using var home = new Home(CommandLine.Parse(words));
        home.MoveIn();
        (SecretStore.Keeper, SecretStore.Home) = (keeper, secrets);
        return Device.Id;
    }
}
