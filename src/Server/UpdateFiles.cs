using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Crownmere.Server;

/// <summary>The files that the client fetches before the log-in: its server settings, the notice, and archives with their lists.</summary>
public sealed class UpdateFiles(GameServer server)
{
    /// <summary>
    /// The version of every archive that ships with the client. The client's own description names the same one, so that it fetches
    /// nothing.
    /// </summary>
    public const string ShippedHash = "00000000000000000000000000000001";

    /// <summary>Whether an address is that of such a file.</summary>
    public static bool IsOne(PathString address) => address.StartsWithSegments("/update") || address.StartsWithSegments("/files");

    /// <summary>The file at an address such as /files/Android/3.9.5/3.9.5_update.json; nothing when there is none.</summary>
    public byte[]? Read(string path) => path[(path.LastIndexOf('/') + 1)..] switch
    {
        "server.json" => Encoding.UTF8.GetBytes(server.ClientSettings.ToString()),
        // Clients take an empty file for a failure and would keep an earlier notice.
        "notice.txt" => Encoding.UTF8.GetBytes(server.Notice + "\n"),
        var name when name.EndsWith("_update.json", StringComparison.Ordinal) => Encoding.UTF8.GetBytes(Manifest().ToString()),
        var name when name.EndsWith("_bundle.json", StringComparison.Ordinal) => """{"index":{},"bundles":{}}"""u8.ToArray(),
        var name => Archives().FirstOrDefault(file => Path.GetFileName(file) == name) is { } file ? File.ReadAllBytes(file) : null,
    };

    /// <summary>
    /// Says which archives there are and which files they hold. One in the server's folder takes the place of a shipped one.
    /// </summary>
    JsonTree Manifest()
    {
        var (index, bundles) = (new JsonTree(), new JsonTree());
        foreach (var name in Languages().Prepend("script"))
            bundles[name] = JsonTree.Create("file", name + ".zip", "hash", ShippedHash, "size", 0);
        foreach (var file in Archives())
        {
            var (name, data) = (Path.GetFileNameWithoutExtension(file), File.ReadAllBytes(file));
            bundles[name] = JsonTree.Create("file", Path.GetFileName(file),
                "hash", Convert.ToHexStringLower(MD5.HashData(data)), "size", data.Length);
            using var zip = new ZipArchive(new MemoryStream(data));
            foreach (var entry in zip.Entries)
                index[Path.GetFileNameWithoutExtension(entry.Name)] = name;
        }
        return new() { ["index"] = index, ["bundles"] = bundles };
    }

    internal static IEnumerable<string> Languages() =>
        Directory.EnumerateDirectories(ContentFolder.Locate("texts")).Select(folder => Path.GetFileName(folder));

    IEnumerable<string> Archives() =>
        Directory.Exists(server.Options.ArchiveFolder) ? Directory.EnumerateFiles(server.Options.ArchiveFolder) : [];
}
