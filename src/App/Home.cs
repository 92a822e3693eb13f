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
    readonly string? m_folder;
    readonly bool m_isFresh, m_hasServer;

    public Home(CommandLine options)
    {
        (m_isFresh, m_hasServer) = (options.IsVisit, options.Server is null);
        m_folder = m_isFresh ? Directory.CreateTempSubdirectory("crownmere-").FullName : options.Home;
    }

    public string Saves => m_folder is null ? new ServerOptions().SaveFolder : Path.Combine(m_folder, "players");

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
        if (m_isFresh) Directory.Delete(m_folder!, recursive: true);
    }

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
