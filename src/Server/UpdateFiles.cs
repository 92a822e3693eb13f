namespace Crownmere.Server;

/// <summary>The small files that the client reads before the log-in: its server settings, the lists of archives and the notice.</summary>
public sealed class UpdateFiles(GameServer server)
{
    /// <summary>The version of every archive. The client's own description names the same one, so that it downloads nothing.</summary>
    public const string ShippedHash = "00000000000000000000000000000001";

    static readonly string[] s_archives = ["script", "English"];

    /// <summary>The file at an address such as /files/Android/3.9.5/3.9.5_update.json; nothing when there is none.</summary>
    public string? Read(string path) => path[(path.LastIndexOf('/') + 1)..] switch
    {
        "server.json" => server.ClientSettings.ToString(),
        "notice.txt" => server.Notice,
        var name when name.EndsWith("_update.json", StringComparison.Ordinal) => Manifest(s_archives),
        var name when name.EndsWith("_bundle.json", StringComparison.Ordinal) => Manifest([]),
        _ => null,
    };

    static string Manifest(string[] archives)
    {
        var bundles = new JsonTree();
        foreach (var name in archives)
            bundles[name] = JsonTree.Create("file", name + ".zip", "hash", ShippedHash, "size", 0);
        return JsonTree.Create("index", new JsonTree(), "bundles", bundles).ToString();
    }
}
