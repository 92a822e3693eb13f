namespace Crownmere.App;

/// <summary>Lets a layout that is saved show at once, when the program runs where it was built.</summary>
static class LayoutSources
{
    public static void Watch()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            if (File.Exists(Path.Combine(at.FullName, "Crownmere.slnx")))
            {
                Layouts.WatchFolder(Path.Combine(at.FullName, "src", "Client"));
                return;
            }
    }
}
