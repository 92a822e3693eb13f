namespace Crownmere.App;

/// <summary>Shows one layout by itself, without the game behind it.</summary>
sealed class LayoutShow : IGame
{
    public void Start(CommandLine options)
    {
        var root = new GameObject("Desktop");
        root.AddComponent<RootScaler>();
        Layouts.AddAssembly(typeof(GlobalManager).Assembly);
        Misses.Log = Console.Error.WriteLine;
        var name = options.Screen ?? "GalleryControlsUI";
        if (Layouts.Find(name) is { } layout) layout.Build(root);
        else Misses.Note("layout", name);
    }

    public void Pause(bool paused) { }

    public void Focus(bool focused) { }
}
