using Crownmere.App;

namespace Crownmere.Tests.App;

/// <summary>A guest has nothing but a key, and it never gets lost as long as he has his city.</summary>
public sealed class HomeTests : IDisposable
{
    readonly string m_folder = Directory.CreateTempSubdirectory("crownmere-").FullName;

    public void Dispose()
    {
        MoveIn("--shot", "a.png");
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void With_the_saves_alone_a_guest_is_in_his_city()
    {
        var (old, other) = (Path.Combine(m_folder, "old"), Path.Combine(m_folder, "other"));
        var key = MoveIn("--home", old);
        PlayerPrefs.Save();
        foreach (var file in Directory.GetFiles(old, "*", SearchOption.AllDirectories))
            Assert.True(OperatingSystem.IsWindows()
                || File.GetUnixFileMode(file) == (UnixFileMode.UserRead | UnixFileMode.UserWrite), file);
        Assert.True(OperatingSystem.IsWindows() || File.GetUnixFileMode(old) == File.GetUnixFileMode(m_folder), "Others may look into it.");

        // The settings are lost, or damaged.
        foreach (var settings in (string[])["", "{\"device_id"])
        {
            File.WriteAllText(Path.Combine(old, "settings.json"), settings);
            Assert.Equal(key, MoveIn("--home", old));
        }

        // Another machine, on which the game has been played before.
        var stranger = MoveIn("--home", other);
        Assert.NotEqual(key, stranger);
        Directory.Delete(Path.Combine(other, "players"), recursive: true);
        Directory.Move(Path.Combine(old, "players"), Path.Combine(other, "players"));
        Assert.Equal(key, MoveIn("--home", other));
        Assert.Equal(stranger, MoveIn("--home", other, "--server", "http://127.0.0.1:1"));
    }

    static string MoveIn(params string[] words)
    {
        var (keeper, secrets) = (SecretStore.Keeper, SecretStore.Home);
        using var home = new Home(CommandLine.Parse(words));
        home.MoveIn();
        (SecretStore.Keeper, SecretStore.Home) = (keeper, secrets);
        return Device.Id;
    }
}
