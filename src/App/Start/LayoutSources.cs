namespace Crownmere.App;

/// <summary>The layouts' own files, where the program runs in the folder that it was built in.</summary>
static class LayoutSources
{
    public static bool Exist => Folder is not null;

    static string? Folder
    {
        get
        {
            for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
                if (File.Exists(Path.Combine(at.FullName, "Crownmere.slnx")))
                    return Path.Combine(at.FullName, "src", "Client");
            return null;
        }
    }

    public static void Read()
    {
        if (Folder is { } folder) Layouts.ReadFolder(folder);
    }

    /// <summary>Lets a layout that is saved show at once.</summary>
    public static void Watch()
    {
        if (Folder is { } folder) Layouts.WatchFolder(folder);
    }
}
