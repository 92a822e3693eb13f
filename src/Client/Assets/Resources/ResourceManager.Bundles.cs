namespace Crownmere;

/// <remarks>Which archive holds which asset, as the servers' lists say.</remarks>
public sealed partial class ResourceManager
{
    static readonly Dictionary<string, string> m_bundleIndex = [];
    static readonly Dictionary<string, JsonTree> m_bundleMap = [];

    /// <summary>An archive's file, version, size and the archives that it needs.</summary>
    public static JsonTree? GetBundleInfo(string bundle_name) => m_bundleMap.GetValueOrDefault(bundle_name);

    /// <summary>The archive that holds an asset; "" for one that came with the program. Only the last part of the path counts.</summary>
    public static string GetBundleNameByResPath(string path) =>
        m_bundleIndex.GetValueOrDefault(Path.GetFileNameWithoutExtension(path), "");

    public static List<JsonTree>? GetAllBundleInfo() => m_bundleMap.Count == 0 ? null : [.. m_bundleMap.Values];

    public static int GetTotalSize(List<string> bundles) => bundles.Sum(name => GetBundleInfo(name)?.GetInt("size") ?? 0);

    /// <summary>The word for this kind of device in the servers' addresses. All desktops use the one of the phones.</summary>
    public static string GetBundleType() => "Android";

    /// <summary>Takes in a list of archives. False when the text is none.</summary>
    static bool ApplyManifest(string text)
    {
        if (JsonTree.Parse(text) is not { } manifest || manifest.GetSubJsonTree("index") is not { } index
            || manifest.GetSubJsonTree("bundles") is not { } bundles)
            return false;
        foreach (var name in index.GetKeysArray())
            m_bundleIndex[name] = index.ToJsonString(name);
        foreach (var (name, info) in bundles.Rows)
            m_bundleMap[name] = info;
        return true;
    }
}
