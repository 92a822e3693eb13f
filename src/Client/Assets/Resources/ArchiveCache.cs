using System.Security.Cryptography;
using System.Text;

namespace Crownmere;

/// <summary>Keeps downloaded archives on this device, one file for each address and version.</summary>
public static class ArchiveCache
{
    /// <summary>Until it is set, nothing is kept.</summary>
    public static string? Folder { get; set; }

    public static bool Has(string url, string version) => File.Exists(FileOf(url, version));

    internal static byte[]? Read(string url, string version)
    {
        try
        {
            return Has(url, version) ? File.ReadAllBytes(FileOf(url, version)!) : null;
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    internal static void Keep(string url, string version, byte[] data)
    {
        if (FileOf(url, version) is not { } file)
            return;
        try
        {
            // Under its own name only when it is whole; two downloads of the same archive don't meet.
            Directory.CreateDirectory(Folder!);
            var half = $"{file}.{Guid.NewGuid():N}.new";
            File.WriteAllBytes(half, data);
            File.Move(half, file, overwrite: true);
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            GlobalManager.LogError($"An archive could not be kept: {ex.Message}");
        }
    }

    // Names and versions come from the server, so a hash stands in for them on the disk.
    static string? FileOf(string url, string version) => Folder is null ? null
        : Path.Combine(Folder, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes($"{url}\n{version}"))));
}
