namespace Crownmere;

/// <summary>The folder of what a publisher ships: tables, texts, maps. It lies beside the program or, in development, further up.</summary>
public static class ContentFolder
{
    static readonly string s_root = Find();

    /// <summary>Where a file or folder of the content is, if it exists.</summary>
    public static string Locate(string path) => Path.Combine(s_root, path);

    static string Find()
    {
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = Path.GetDirectoryName(folder))
        {
            var content = Path.Combine(folder, "content");
            if (Directory.Exists(Path.Combine(content, "tables")))
                return content;
        }
        return "content";
    }
}
