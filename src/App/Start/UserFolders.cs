/*
 * Works out once per run where cached files go; nothing here creates the folder.
 */
namespace Crownmere.App;

/// <summary>Where this system keeps what a program can make again.</summary>
static class UserFolders
{
    /// <summary>
    /// A non-empty XDG_CACHE_HOME wins on Windows and macOS too; Linux without it gets
    /// .cache/crownmere under the home folder.
    /// </summary>
    public static string Cache { get; } = Path.Combine(
        Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } folder ? folder
        : OperatingSystem.IsWindows() ? Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData)
        : Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile),
            OperatingSystem.IsMacOS() ? "Library/Caches" : ".cache"),
        "crownmere");
}
