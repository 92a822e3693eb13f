using System.Security.Cryptography;
using System.Text;
using Crownmere.Server;

namespace Crownmere.App;

/// <summary>
/// Where a player's saves and settings are: in the user's own folders, in one that he names, or in a fresh one that goes with
/// the program.
/// </summary>
sealed class Home : IDisposable
{
    const string Visits = "crownmere-visit-";

    static readonly TimeSpan s_moment = TimeSpan.FromMinutes(1);

    readonly string? m_folder;
    readonly bool m_isFresh, m_hasServer;

    /// <summary>Shows others that somebody is in.</summary>
    readonly FileStream? m_light;

    public Home(CommandLine options)
    {
        (m_isFresh, m_hasServer) = (options.IsVisit, options.Server is null);
        m_folder = m_isFresh ? Directory.CreateTempSubdirectory(Visits).FullName : options.Home;
        if (m_isFresh) m_light = Light(m_folder!);
    }

    public string Saves => m_folder is null ? new ServerOptions().SaveFolder : Path.Combine(m_folder, "players");

    /// <summary>Removes what visits have left behind that ended in a crash.</summary>
    public static void Sweep()
    {
        foreach (var folder in Directory.EnumerateDirectories(Path.GetTempPath(), Visits + "*"))
            try
            {
                // Whoever comes in just now may not have lit up yet.
                if (DateTime.UtcNow - Directory.GetLastWriteTimeUtc(folder) < s_moment) continue;
                Light(folder).Dispose();
                Directory.Delete(folder, recursive: true);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Somebody is in, or it is another user's.
            }
    }

    /// <summary>A file beside the settings. A visitor has none.</summary>
    public string? FileOf(string name) =>
        m_isFresh ? null : Path.Combine(m_folder ?? Path.GetDirectoryName(PlayerPrefs.UserFile)!, name);

    /// <summary>Takes up what the client remembers. A visitor's settings and secrets are never written.</summary>
    public void MoveIn()
    {
        PlayerPrefs.Open(FileOf(Path.GetFileName(PlayerPrefs.UserFile)));
        Device.Kept = null;
        if (m_isFresh)
        {
            SecretStore.Keeper = null;
            return;
        }
        if (m_hasServer) Device.Kept = KeyOfCity();
        if (m_folder is not null)
            SecretStore.Home = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Device.Id)))[..16];
    }

    public void Dispose()
    {
        m_light?.Dispose();
        if (m_isFresh) Directory.Delete(m_folder!, recursive: true);
    }

    static FileStream Light(string folder) => new(Path.Combine(folder, "in-use"), FileMode.OpenOrCreate, FileAccess.Write, FileShare.None);

    /// <summary>A guest's only key lies with his city too, so the saves alone are enough to go on with new settings or elsewhere.</summary>
    string? KeyOfCity()
    {
        var file = Path.Combine(Saves, "device.key");
        try
        {
            if (File.Exists(file) && File.ReadAllText(file).Trim() is { Length: > 0 } key) return key;
            PrivateFiles.Write(file, Device.Id);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            GlobalManager.LogError($"The key to the city can't be kept beside it: {error.Message}");
        }
        return null;
    }
}
