using System.Diagnostics;

namespace Crownmere.App;

/// <summary>Starts the game itself in the window.</summary>
sealed class ClientGame : IGame
{
    const string Gallery = "GalleryControlsUI";

    public void Start(CommandLine options)
    {
        Misses.Log = Console.Error.WriteLine;
        WebPages.Launch = static address => Process.Start(new ProcessStartInfo(address) { UseShellExecute = true })?.Dispose();
        StartScene.Build();
        if (SourceFolder() is { } sources) Layouts.WatchFolder(sources);
        GlobalManager.root.AddComponent<AssetBundleManager>();
        GlobalManager.root.AddComponent<ResourceManager>();
        LocalizationMgr.LoadDictionary(LocalizationMgr.DEFAULT_LANGUAGE);
        GlobalManager.root.AddComponent<UIMgr>().ShowUI(options.Screen ?? Gallery);
    }

    public void Pause(bool paused) { }

    public void Focus(bool focused) { }

    /// <summary>The client's sources, when the program runs where it was built: a saved layout then shows at once.</summary>
    static string? SourceFolder()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
            if (File.Exists(Path.Combine(at.FullName, "Crownmere.slnx"))) return Path.Combine(at.FullName, "src", "Client");
        return null;
    }
}
