namespace Crownmere.App;

/// <summary>Shows one layout by itself, without the game behind it.</summary>
sealed class LayoutShow : IGame
{
    public void Start(CommandLine options)
    {
        var root = new GameObject("Desktop");
        root.AddComponent<RootScaler>();
        if (options.Screen is not { } name) return;
        if (Layouts.Find(name) is { } layout) layout.Build(root);
        else Misses.Note("layout", name);
    }

    public void Pause(bool paused) { }

    public void Focus(bool focused) { }
}
