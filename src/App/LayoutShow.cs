/*
 * Builds the start scene and puts on the root object the managers it adds here, then opens the
 * layout named in the options; Program picks this game only when the options ask for a layout.
 */
namespace Crownmere.App;

/// <summary>Shows one layout by itself, without the game behind it.</summary>
sealed class LayoutShow : IGame
{
    public void Start(CommandLine options)
    {
        StartScene.Build();
        LayoutSources.Watch();
        GlobalManager.root.AddComponent<AssetBundleManager>();
        GlobalManager.root.AddComponent<ResourceManager>();
        GlobalManager.root.AddComponent<UIObjectPool>();
        LocalizationMgr.LoadDictionary(LocalizationMgr.DEFAULT_LANGUAGE);
        GlobalManager.root.AddComponent<UIMgr>();
        Samples.Open(options.Layout!);
    }

    public void Pause(bool paused) { }

    public void Focus(bool focused) { }

    public void End() { }
}
